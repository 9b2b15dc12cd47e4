/*
 * Chooses the next action for auto-play. PickBotAction_Old first asks each squad member whether
 * its special is due, and turns to OldSpellPicker only if none is. The waits live in a
 * BotData.HeroInfo per hero type and advance by Clock.Delta on each call, so the method has to be
 * called once per frame. AimSpecial leaves its result in the same HeroInfo, from where the action
 * is built.
 */
using GameplayQuery;
using Proto;
using AutoEncounterState = HeroSquad.AutoEncounterState;

namespace Bots;

// The hand-written algorithm, which auto-play uses: a special once a random wait has run out, else the spell with most value for its mana.
public sealed partial class BotActionPicker
{
    private const float SpecialCooldown = 2;
    private const float TargetCheckInterval = 0.2f;

    /// <summary>
    /// The clone keeps the area filter out of the caller's query, which is used again for other
    /// searches.
    /// </summary>
    public static Query GetAllCharactersInArea(Query validTargets, Vec2 center, float radius, CombatMaths.TeamId includeTeamMask) =>
        validTargets.Clone().AddSpatialFilter(new CircleFilter(center, radius).Precise(true)).OnTeam(includeTeamMask);

    public BotAction PickBotAction_Old(PlayerGo player, bool allowSpecials, bool allowSpells, Rect visibleRect)
    {
        var validTargets = player
            .LevelScene.Registry.QueryAllCharacters()
            .Living()
            .AddSpatialFilter(new RectFilter(visibleRect))
            .Bake()
            .Protect();
        var data = player.BotData!;
        if (allowSpecials)
        {
            // The first hero that is due wins and ends the loop, so the timers of those after it
            // do not advance in this call.
            foreach (var hero in player.Squad.Members)
            {
                if (!Exists(hero))
                    continue;
                if (!data.HeroInfos.TryGetValue(hero.TypeId, out var info))
                    data.HeroInfos[hero.TypeId] = info = new BotData.HeroInfo();
                if (IsTimeForSpecial(hero, info, player.Squad.CurrentCombatHeuristic, validTargets))
                    return BotAction.HeroSpecialAbility(hero, info.AimResult);
            }
        }
        // Spells also need a living hero to act as caster and the spell cooldown to have passed.
        return allowSpells && Clock.Time >= data.SpellCoolDownTo && player.Squad.AnyAliveHero is { } caster
            ? new OldSpellPicker(player, caster, validTargets).Pick(data)
            : BotAction.None;
    }

    private static bool IsTimeForSpecial(CharacterGo hero, BotData.HeroInfo info, AutoEncounterState combat, Query validTargets)
    {
        info.SpecialCoolDownTimer += Clock.Delta;
        if (
            hero.IsDead()
            || hero.IsSpecialAbilityRunning()
            || info.SpecialCoolDownTimer < SpecialCooldown
            || !hero.CanTriggerSpecialAbilityNow()
        )
        {
            info.SpecialTriggerTimer = 0;
            return false;
        }
        info.SpecialTriggerTimer += Clock.Delta;

        var isQuick = hero.TypeId is CharacterTypeId.Raebert or CharacterTypeId.Marthe or CharacterTypeId.Emani or CharacterTypeId.Fena;
        // The random wait is drawn once per charge; WasCharged stays set until the special is
        // released, so later calls count the same wait down.
        if (!info.WasCharged)
            info.FuzzyTimer = MathTools.RandomGauss(1, isQuick ? 3 : 7);
        info.WasCharged = true;
        // Quick heroes may also act in a lull, the others only in active combat. The random wait
        // does not run down while this returns.
        if (combat != AutoEncounterState.ActiveCombat && !(isQuick && combat == AutoEncounterState.CombatLull))
            return false;

        info.NextTargetCheckTimer -= Clock.Delta;
        // Aiming is repeated only every 0.2 seconds; in between, the last answer in HasFuzzyTarget
        // stands.
        if (info.NextTargetCheckTimer <= 0)
        {
            info.NextTargetCheckTimer = TargetCheckInterval;
            info.HasFuzzyTarget = AimSpecial(hero, info, validTargets);
        }
        if (!info.HasFuzzyTarget)
            return false;
        // Reached only with a target, so the wait measures time with something to hit.
        info.FuzzyTimer -= Clock.Delta;
        if (info.FuzzyTimer > 0)
            return false;

        // Both resets come before the last aim, so if that fails the hero still starts a new
        // cooldown of two seconds and draws a new wait.
        info.SpecialCoolDownTimer = 0;
        info.WasCharged = false;
        // The stored aim can be up to 0.2 seconds old, so it is renewed right before use.
        return info.HasFuzzyTarget = AimSpecial(hero, info, validTargets);
    }

    private static bool AimSpecial(CharacterGo hero, BotData.HeroInfo info, Query validTargets)
    {
        if (hero.SpecialAbility is not { } special)
            return false;
        Targeting.DoAimAssist(hero, special, 0, ref info.AimResult, true, null, validTargets, false);
        return info.AimResult.IsValid();
    }
}
