/*
 * Builds the flat key-value record that describes a finished battle from the local player's side.
 * GenerateBattleEndAnalyticsEvent first checks that the scene has what it needs, then writes the
 * general keys and passes the same dictionary to AddHeroes and AddSpells, which add numbered keys
 * and totals. The play-time counters and SpellsUsed are only read here, so they have to be kept up
 * to date while the battle runs.
 */
using CharacterAssets;
using Proto;
using Proto.Player;
using Record = System.Collections.Generic.Dictionary<string, object?>;

public sealed partial class ClientLevelScene
{
    /// <summary>
    /// The limit is applied to the player's own spell order, before the spells are sorted by name.
    /// </summary>
    private const int ReportedSpellCount = 5;

    /// <summary>Unscaled seconds in which the player could act: in total, with auto-play on, and at double speed.</summary>
    public float PlayDuration { get; set; }
    /// <summary>
    /// Both partial times must run on the same clock as PlayDuration, because they are reported as
    /// a share of it.
    /// </summary>
    public float AutomodeDuration { get; set; }
    public float DoubleSpeedModeDuration { get; set; }

    /// <summary>The casts that the local player has sent.</summary>
    public Dictionary<SpellTypeId, int> SpellsUsed { get; set; } = [];

    /// <summary>Whether the scene has seen too little of the battle to describe it.</summary>
    public bool LateJoinSafetyTestFailed() =>
        !_asyncInitDone
        || IsObserver
        || _localPlayer?.Squad is null
        || _startArgs?.GameplayConfig is null
        || _levelGo is null
        || Init.Instance?.Player?.Inventory is null;

    /// <summary>The "battle_end" record, in which the mode fills in its own keys. Null if the scene cannot describe the battle.</summary>
    public Record? GenerateBattleEndAnalyticsEvent(string result)
    {
        // This test must come first: the null-forgiving accesses below, and those in AddHeroes and
        // AddSpells, rely on it.
        if (LateJoinSafetyTestFailed())
            return null;
        var player = Init.Instance.Player;
        var options = player.SaveGame.Options;
        var record = new Record
        {
            ["game_mode"] = "",
            ["result"] = result,
            ["dev"] = GameplayConfig.Dev is not null,
            ["level_ref"] = GameplayConfig.LevelRef,
            ["level_path"] = GameplayConfig.LevelPath,
            ["play_id"] = _uniqueMatchId,
            ["play_count"] = 0,
            ["difficulty"] = 0,
            ["resurrection_stones_used"] = _levelGo!.ResurrectionStonesUsed,
            ["play_time_duration"] = PlayDuration,
            ["last_encounter"] = 0,
            ["auto_enabled_pct"] = PercentOfPlayTime(AutomodeDuration),
            ["double_speed_enabled_pct"] = PercentOfPlayTime(DoubleSpeedModeDuration),
            ["mode"] = "",
            ["progression_id"] = "",
            ["replay"] = null,
            ["triggered_inactivity_forfeit"] = _localPlayer!.TriggeredInactivityForfeit,
            ["lowres_gfx"] = options.UseLowresHeroSprites || options.UseLowresLevelSprites,
        };
        AddHeroes(record, player.Inventory!);
        AddSpells(record, player.Inventory!);
        return record;
    }

    /// <summary>
    /// Truncates instead of rounding: 20 of 30 seconds gives 66. Without the test for zero, a
    /// battle with no play time would divide by zero and cast a meaningless float to int.
    /// </summary>
    private int PercentOfPlayTime(float seconds) => PlayDuration > 0 ? (int)(seconds / PlayDuration * 100) : 0;

    private void AddHeroes(Record record, Inventory inventory)
    {
        // The squad can contain null members, which are dropped before sorting.
        var heroes = AnalyticsToolsForGameplay.SortHeroListForAnalytics(_localPlayer!.Squad.Members.Where(static hero => hero is not null));
        var number = 0;
        var totalPower = 0f;
        foreach (var hero in heroes)
        {
            // A hero that the inventory lacks gets no keys and uses up no number, so the hero
            // numbers have no gaps. The heroes_key below is still made from the whole sorted list.
            if (inventory.FindHero(hero.TypeId) is not { } owned)
                continue;
            var element = World.GetHeroDef(hero.TypeId)?.ElementalType ?? default;
            // The elemental modifier counts towards power only; the level key reports the owned
            // level. At hero level 10 with a modifier of 2, power is calculated for level 12.
            var level = hero.Level + GameMode.GetElementalModifier(element);
            var power = MetaGameTools.CalcHeroPower(
                hero.Def,
                level,
                owned.SpecialAbilityLevel,
                element,
                owned.Gear,
                owned.PassivesOwned,
                1,
                null
            );
            totalPower += power;
            var stats = hero.Analytics;
            // The number rises only here, after the ownership test, so the first reported hero
            // gets "hero_1_".
            var prefix = $"hero_{++number}_";
            record[prefix + "id"] = hero.Def.CharTypeId;
            record[prefix + "level"] = owned.Level;
            record[prefix + "power_upgrade_level"] = owned.SpecialAbilityLevel;
            record[prefix + "health"] = (int)stats.MaxHitpoints;
            record[prefix + "defense"] = stats.Defense;
            record[prefix + "protection"] = stats.Protection;
            record[prefix + "crit_chance"] = stats.CritChance;
            record[prefix + "damage_dealt_total"] = (int)stats.DamageDealt;
            record[prefix + "damage_dealt_special"] = (int)stats.DamageDealtAbilities;
            record[prefix + "damage_dealt_critical"] = (int)stats.DamageDealtCritical;
            record[prefix + "gear_count"] = owned.Gear.Count(static piece => piece.Id != 0);
            // The two counters are added up, so 3 used and 2 auto-aimed are reported as 5
            // specials, 2 of them auto-aimed.
            record[prefix + "specials_count"] = stats.SpecialsUsed + stats.SpecialsAutoAimed;
            record[prefix + "specials_auto_aimed_count"] = stats.SpecialsAutoAimed;
            record[prefix + "damage_received"] = (int)stats.DamageReceived;
            record[prefix + "last_death_at_encounter"] = stats.EncounterNumberOnDeath;
            record[prefix + "alive"] = !hero.IsDead();
            record[prefix + "soul_id"] = Globals.GetSoulAnalyticsString(stats.HeroSoulId);
            record[prefix + "soul_tier"] = stats.HeroSoulTier;
            record[prefix + "power"] = (int)power;
        }
        record["heroes_key"] = AnalyticsToolsForGameplay.CreateHeroKeyStringForAnalytics(heroes);
        // Sums the exact powers and truncates once, so the total can exceed the sum of the
        // reported ones: two heroes of 10.6 are reported as 10 each, but as 21 together.
        record["heroes_power_total"] = (int)totalPower;
    }

    private void AddSpells(Record record, Inventory inventory)
    {
        List<string> names = [];
        var totalPower = 0f;
        // Takes the first spells in the player's order and only then sorts them, so the numbering
        // follows the names and not the order in which the spells were picked.
        foreach (
            var id in _localPlayer!
                .GetInitialSpells()
                .Take(ReportedSpellCount)
                .OrderBy(static id => id.ToString(), StringComparer.InvariantCultureIgnoreCase)
        )
        {
            if (inventory.FindSpell(id) is not { } owned || NewCharacterAssets.Instance!.GetSpellAsset(id) is not { } spell)
                continue;
            var power = MetaGameTools.CalcSpellPower(spell.Def, owned.Level, owned.AspectLevel);
            totalPower += power;
            // Added before the prefix is built, because the length of the list serves as the
            // spell's number. Spells skipped above leave no gap.
            names.Add(id.ToString().ToLowerInvariant());
            var prefix = $"spell_{names.Count}_";
            record[prefix + "id"] = names[^1];
            // A spell that was brought along but not cast has no entry and is reported as 0.
            record[prefix + "count"] = SpellsUsed.GetValueOrDefault(id);
            record[prefix + "level"] = owned.Level;
            record[prefix + "power"] = (int)power;
        }
        // Joined in sorted order, so the key tells which spells were reported, not how they were
        // arranged. With no reported spell it is empty and the total is 0.
        record["spells_key"] = string.Join(',', names.Order());
        record["spells_power_total"] = (int)totalPower;
    }
}
