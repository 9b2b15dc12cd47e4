using static CombatMaths;
using static PassiveDef;

/// <summary>
/// Runs the passives of one battle on the server. Gameplay events offer each passive of the matching trigger an attempt; an attempt
/// that gets through the gate performs the passive's effect.
/// </summary>
public sealed partial class PassiveBonuses
{
    /// <summary>An effect can raise the event that fires its own passive again.</summary>
    private const int MaxNestedFirings = 8;

    // Indexed by trigger type, in the order of registration. A list is replaced when it grows, because an effect may register
    // passives (those of a summon) while it is being walked.
    private readonly PassiveEntry[][] _passiveEntries =
    [
        .. Enum.GetValues<PassiveDef.TriggerType>().Select(_ => Array.Empty<PassiveEntry>()),
    ];
    private readonly ServerLevelScene _scene;
    private int _passivesTriggered;

    public PassiveBonuses(ServerLevelScene scene)
    {
        _scene = scene;
        scene.GameplayEvents.AddOnHealed(OnCharacterHealed);
        scene.GameplayEvents.AddOnTakeDamage(OnCharacterTakeDamage);
        scene.GameplayEvents.AddOnSideEffectStart(OnSideEffectStartHandler);
        scene.GameplayEvents.AddOnCharacterRevived(OnCharacterRevived);
    }

    /// <summary>Registers a passive for the rest of the battle.</summary>
    public void AddBonus(CharacterGo owner, PassiveDef def, int passiveLevel)
    {
        // A character overrides its special ability by itself, when it is assigned the passive.
        if ((def.EnableWhen == EnableType.Leader && !owner.IsLeader) || def.Effect == EffectType.OverrideSpecialAbility)
            return;
        _passiveEntries[(int)def.Trigger] = [.. EntriesOf(def.Trigger), new PassiveEntry(owner, def, Math.Max(0, passiveLevel - 1))];
    }

    /// <summary>Returns the number of firings since the last call.</summary>
    public int ConsumePassivesTriggered()
    {
        var count = _passivesTriggered;
        _passivesTriggered = 0;
        return count;
    }

    public void Tick()
    {
        foreach (var entries in _passiveEntries)
        {
            foreach (var entry in entries)
                entry.TickTimers();
        }
        foreach (var entry in EntriesOf(PassiveDef.TriggerType.ContinuousWhileTeamHeroHPBelow))
        {
            if (entry.ContinuousTriggerTimer <= 0)
                TriggerForWoundedHeroes(entry);
        }
    }

    private PassiveEntry[] EntriesOf(PassiveDef.TriggerType trigger) => _passiveEntries[(int)trigger];

    private void TriggerForWoundedHeroes(PassiveEntry entry)
    {
        foreach (var hero in _scene.Registry.GetAllHeroes())
        {
            if (
                hero != entry.Owner
                && hero.IsActiveAndNotDead()
                && hero.Team == entry.OwnerTeam
                && hero.HealthNormalised < entry.TriggerValue
            )
                TriggerPassive(entry, hero, hero, Combat.PowerTags.None);
        }
    }

    private void TriggerPassive(PassiveEntry entry, CharacterGo? source, CharacterGo? target, Combat.PowerTags powerTags)
    {
        if (!PassiveCanTrigger(entry, source, powerTags) || !CheckPassiveTriggerAttempts(entry) || IsNestedTooDeep(entry))
            return;
        entry.NestedFirings++;
        try
        {
            if (Perform(entry, source, target))
                OnPassiveTriggered(entry);
        }
        finally
        {
            entry.NestedFirings--;
        }
    }

    // The chance is drawn before stock and cooldown are tested. Seeded battles depend on that order.
    private static bool PassiveCanTrigger(PassiveEntry entry, CharacterGo? source, Combat.PowerTags powerTags) =>
        PassiveIsAllowedForVariation(entry)
        && (entry.TriggerPowerTagsRequired == 0 || (powerTags & entry.TriggerPowerTagsRequired) != 0)
        && (powerTags & entry.TriggerPowerTagsForbidden) == 0
        && (entry.TriggerChance >= 1 || Rng.Value() <= entry.TriggerChance)
        && entry.TriggerStock != 0
        && entry.CooldownTimer <= 0
        && (!Exists(source) || IsTeamInMask(source.Team, entry.SourceTeamMask));

    private static bool PassiveIsAllowedForVariation(PassiveEntry entry) =>
        entry.Def.AllowForVariations is not { Length: > 0 } allowed
        || (Exists(entry.Owner) && entry.Owner.GetCurVariation() is { } variation && allowed.Contains(variation.Id));

    private static bool CheckPassiveTriggerAttempts(PassiveEntry entry) => ++entry.TriggerAttemptCounter >= entry.TriggerEveryCount;

    private static bool IsNestedTooDeep(PassiveEntry entry)
    {
        if (entry.NestedFirings < MaxNestedFirings)
            return false;
        if (!entry.ReportedNesting)
            Log.Characters.Error($"The passive {entry.Def.Id} of character SID {entry.Owner.SyncedObjectId} keeps triggering itself");
        entry.ReportedNesting = true;
        return true;
    }

    /// <summary>Returns whether this counts as a firing. A whole squad counts once.</summary>
    private bool Perform(PassiveEntry entry, CharacterGo? source, CharacterGo? target)
    {
        if (entry.Def.EffectAppliesTo != AppliesTo.Squad)
            return TriggerPassiveSingle(entry, source, target);
        if (source?.GetSquad() is not HeroSquad squad)
            return false;
        var fired = false;
        foreach (var member in squad.Members.ToArray())
            fired |= TriggerPassiveSingle(entry, source, member);
        return fired;
    }

    private void OnPassiveTriggered(PassiveEntry entry)
    {
        _passivesTriggered++;
        if (entry.TriggerStock > 0)
            entry.TriggerStock--;
        entry.TriggerAttemptCounter = 0;
        entry.RestartTimers();
    }
}
