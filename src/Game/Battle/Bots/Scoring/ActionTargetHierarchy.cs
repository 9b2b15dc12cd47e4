/*
 * Offers a personality's ordered target filters for spells and hero specials, and tests whether a
 * character fits one of them. CharacterPassesBotAimFilter hands each entry of a filter to
 * PassesEntry, which joins all conditions of that entry with "and". The two Convert methods
 * translate between the enums of the game and those of the configuration. No state changes here.
 */
using Proto.Config;
using static CombatMaths;
using BotAimFilter = Proto.Config.BotGameplayPersonality.Types.BotAimFilter;
using Entry = Proto.Config.BotGameplayPersonality.Types.BotAimFilterEntry;
using EntrySlot = Proto.Config.BotGameplayPersonality.Types.BotAimFilterEntry.Types.FormationSlotType;
using EntryTeam = Proto.Config.BotGameplayPersonality.Types.BotAimFilterEntry.Types.TargetTeam;

namespace Bots;

/// <summary>The kinds of target that a personality prefers, best first.</summary>
public sealed class ActionTargetHierarchy(string id, BotGameplayPersonality personality, BotGameplay config) : ActionPickerModuleBase(id)
{
    public IReadOnlyList<BotAimFilter> SpellHierarchy => personality.SpellTargetFilterHierarchy;
    public IReadOnlyList<BotAimFilter> HeroSpecialHierarchy => personality.HeroSpecialTargetFilterHierarchy;

    /// <summary>
    /// Characters without a formation slot come out as Invalid, which PassesEntry reads as "skip
    /// the slot condition".
    /// </summary>
    public static EntrySlot ConvertHeroFormationSlot(Formations.SlotType? slotType) =>
        slotType switch
        {
            Formations.SlotType.Front => EntrySlot.Front,
            Formations.SlotType.Middle => EntrySlot.Middle,
            Formations.SlotType.Back => EntrySlot.Back,
            _ => EntrySlot.Invalid,
        };

    /// <summary>
    /// PassesEntry deals with EntryTeam.Invalid before it calls this, so an unset team never gets
    /// as far as the fallback there.
    /// </summary>
    public static TargetTeam ConvertTargetTeam(EntryTeam targetTeam) =>
        targetTeam switch
        {
            EntryTeam.OpponentTeam => TargetTeam.OpponentTeam,
            EntryTeam.SameTeam => TargetTeam.SameTeam,
            EntryTeam.HeroesOnSameTeam => TargetTeam.HeroesOnSameTeam,
            EntryTeam.EnemiesOnSameTeam => TargetTeam.EnemiesOnSameTeam,
            _ => TargetTeam.Everyone,
        };

    /// <summary>One entry of the filter is enough, but it must hold as a whole.</summary>
    public bool CharacterPassesBotAimFilter(CharacterGo c, BotAimFilter filter, PlayerGo player, TeamId referenceTeam) =>
        filter.Entries.Any(entry => PassesEntry(c, entry, player.LevelScene.GameMode, referenceTeam));

    /// <summary>
    /// An empty included list admits every value, and exclusion wins when a value is in both lists.
    /// SkillGate.Enables decides that case the other way round.
    /// </summary>
    private static bool IsAllowed<T>(T value, ICollection<T> included, ICollection<T> excluded) =>
        (included.Count == 0 || included.Contains(value)) && !excluded.Contains(value);

    private bool PassesEntry(CharacterGo c, Entry entry, GameModeBase mode, TeamId referenceTeam)
    {
        // Conditions on the role and the slot say nothing about characters that have none.
        var role = World.GetHeroDef(c.TypeId)?.RoleType ?? 0;
        var slot = ConvertHeroFormationSlot(c.Def.HeroFormation?.SlotType);
        // Being a hero is decided by the team, not by having a hero definition, so the role above
        // and this flag are independent.
        var isHero = IsTeamInMask(c.Team, TeamId.AllHeroes);
        var isSpecial = mode.CharacterIsSpecialNpc(c) || config.SpecialNpcs.Contains(c.TypeId);
        // Both health bounds are inclusive, and 0 isn't read as "no limit": a MaxHealthFraction of
        // 0 rejects every character with health left.
        return IsAllowed(c.TypeId, entry.IncludedCharacters, entry.ExcludedCharacters)
            && (role == 0 || IsAllowed(role, entry.IncludedRoles, entry.ExcludedRoles))
            && (slot == EntrySlot.Invalid || IsAllowed(slot, entry.IncludedFormationSlots, entry.ExcludedFormationSlots))
            && (!entry.MustBeHero || isHero)
            && (!entry.MustBeSpecialNpc || isSpecial)
            && (!entry.MustBeCommonNpc || !(isHero || isSpecial))
            && c.HealthNormalised >= entry.MinHealthFraction
            && c.HealthNormalised <= entry.MaxHealthFraction
            && (
                entry.TargetTeam == EntryTeam.Invalid
                || IsTeamInMask(c.Team, mode.GetTeamMaskFromFilter(referenceTeam, ConvertTargetTeam(entry.TargetTeam)))
            );
    }
}
