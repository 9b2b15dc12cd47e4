/*
 * Decides which aim assists a bot uses for a spell or a hero's special. The constructor sorts the
 * personality's entries into two dictionaries by type and a list of patterns. A lookup tries the
 * dictionary first, then the patterns in their order, and stores what it found, so the patterns
 * are searched once per type. Where nothing applies, the spell's or ability's own aim assists are
 * returned.
 */
using Proto.Config;
using Override = Proto.Config.BotGameplayPersonality.Types.AimAssistOverride;
using Pattern = Proto.Config.BotGameplayPersonality.Types.AimAssistOverride.Types.OverridePattern;

namespace Bots;

/// <summary>A personality's own rules of aiming: by spell, by hero, or for whatever fits a pattern. Of two for the same thing the first counts.</summary>
public sealed class ActionAimAssistOverrides : ActionPickerModuleBase
{
    // Filled by the personality and by lookups. Null marks a type that is known to have no override.
    private readonly Dictionary<Proto.CharacterTypeId, AimAssistDef[]?> _heroAimAssistOverrides = [];
    private readonly Dictionary<Proto.SpellTypeId, AimAssistDef[]?> _spellAimAssistOverrides = [];
    private readonly List<(Pattern Pattern, AimAssistDef[] AimAssists)> _patternOverrides = [];

    public ActionAimAssistOverrides(string id, BotGameplayPersonality personality)
        : base(id)
    {
        foreach (var entry in personality.AimAssistOverrides)
        {
            var aimAssists = ConvertAimAssists(entry.AimAssists);
            // An entry that names a spell or a hero is filed only under that id; its pattern is
            // read only when it names neither. TryAdd keeps the earlier entry for a repeated id.
            if (entry.AppliesToCase == Override.AppliesToOneofCase.SpellId)
                _spellAimAssistOverrides.TryAdd(entry.SpellId, aimAssists);
            else if (entry.AppliesToCase == Override.AppliesToOneofCase.HeroId)
                _heroAimAssistOverrides.TryAdd(entry.HeroId, aimAssists);
            else if (entry.OverridePattern is { } pattern)
                _patternOverrides.Add((pattern, aimAssists));
        }
    }

    public static AimAssistDef[] ConvertAimAssists(IEnumerable<Proto.AimAssistDef> protoAimAssists) =>
        [.. protoAimAssists.Select(static def => new AimAssistDef(def))];

    /// <summary>Patterns and aim filters number the teams alike.</summary>
    public static CombatMaths.TargetTeam ConvertTargetTeam(Pattern.Types.TargetTeam team) =>
        ActionTargetHierarchy.ConvertTargetTeam((BotGameplayPersonality.Types.BotAimFilterEntry.Types.TargetTeam)team);

    /// <summary>
    /// Only the spell's first aim assist is compared, and a spell without one fits no pattern.
    /// </summary>
    public static bool SpellFitsOverridePattern(SpellDef spell, Pattern pattern) =>
        pattern.AppliesToSpells
        && TeamFitsPattern(spell.TeamFilter, pattern)
        && Targeting.GetSpellAimAssists(spell, CatchArea.None) is [var first, ..]
        && AimAssistFitsPattern(first, pattern);

    /// <summary>
    /// A special without aim filters passes whatever team the pattern asks for. It still needs at
    /// least one aim assist, of which the first is compared.
    /// </summary>
    public static bool HeroFitsOverridePattern(CharacterGo hero, Pattern pattern) =>
        pattern.AppliesToHeroAbilities
        && hero.SpecialAbility is { AimAssist: [var first, ..] } special
        && (special.AimFilters is null || TeamFitsPattern(special.AimFilters.TeamFilter, pattern))
        && AimAssistFitsPattern(first, pattern);

    /// <summary>
    /// A 0 in the pattern matches anything, so a pattern with both at 0 accepts every aim assist.
    /// </summary>
    public static bool AimAssistFitsPattern(AimAssistDef aimAssist, Pattern pattern) =>
        (
            pattern.PatternTargetSelectionType == 0
            || AimAssistDef.ConvertTargetSelectionType(pattern.PatternTargetSelectionType) == aimAssist.Selection
        ) && (pattern.PatternSortingType == 0 || AimAssistDef.ConvertSortingType(pattern.PatternSortingType) == aimAssist.Prioritize);

    public AimAssistDef[]? GetSpellAimAssist(SpellDef spell)
    {
        // When no pattern fits, Find returns a default tuple whose array is null, and that null is
        // stored as the answer.
        if (!_spellAimAssistOverrides.TryGetValue(spell.Id, out var found))
            _spellAimAssistOverrides[spell.Id] = found = _patternOverrides
                .Find(entry => SpellFitsOverridePattern(spell, entry.Pattern))
                .AimAssists;
        // Only null falls back to the spell's own aim assists; an empty override array is returned
        // as it is.
        return found ?? spell.AimAssist;
    }

    public AimAssistDef[]? GetHeroAimAssist(CharacterGo hero)
    {
        // The answer is kept by type, so the first hero looked up decides for later ones of the
        // same type.
        if (!_heroAimAssistOverrides.TryGetValue(hero.TypeId, out var found))
            _heroAimAssistOverrides[hero.TypeId] = found = _patternOverrides
                .Find(entry => HeroFitsOverridePattern(hero, entry.Pattern))
                .AimAssists;
        return found ?? hero.SpecialAbility?.AimAssist;
    }

    private static bool TeamFitsPattern(CombatMaths.TargetTeam team, Pattern pattern) =>
        pattern.TargetTeam == 0 || ConvertTargetTeam(pattern.TargetTeam) == team;
}
