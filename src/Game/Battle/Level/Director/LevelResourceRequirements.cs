using CharacterAssets;
using LevelData;
using Morrowen.Utils.Runtime;
using Proto;
using SummonCounts = System.Collections.Generic.Dictionary<Proto.CharacterTypeId, int>;

/// <summary>Works out which effects a battle can show, so that clients can fill their pools before it starts.</summary>
public static class LevelResourceRequirements
{
    private static NewCharacterAssets Catalogue => NewCharacterAssets.Instance!;

    public static void ScrapeLevelForResourceRequirements(ILevelScene scene, ref LevelResourceSet set)
    {
        foreach (var player in scene.Registry.AllPlayers)
            ScrapePlayerForResourceRequirements(player, ref set);
        foreach (var character in scene.Registry.AllCharacters)
            ScrapeCharacterForResourceRequirements(character.TypeId, ref set, 1);
        ScrapeSummons(CollectAllSummons(scene), ref set);
        var map = scene.LevelGo!.Map;
        foreach (var entity in map.entities)
            ScrapeEntityForResourceRequirements(entity, ref set);
        foreach (var effect in map.triggers.SelectMany(static trigger => trigger.effects ?? []))
        {
            if (effect is { EffectType: EffectType.TriggerVfx or EffectType.TriggerVfxOnCharacters, Parameter: not null })
                set.AddVfxPath(effect.Parameter, Math.Max(1, CountPlaces(map, effect)));
        }
    }

    public static void ScrapePlayerForResourceRequirements(PlayerGo player, ref LevelResourceSet set)
    {
        foreach (var spell in player.GetSpells())
            ScrapeSpellForResourceRequirements(spell.Def.Id, ref set);
    }

    public static void ScrapeSpellForResourceRequirements(SpellTypeId spellTypeId, ref LevelResourceSet set)
    {
        foreach (var path in Catalogue.GetSpellAsset(spellTypeId)?.UsedVfxPaths ?? [])
            set.AddVfxPath(path, 1);
        var summons = new SummonCounts();
        CollectAllSummons(spellTypeId, summons);
        ScrapeSummons(summons, ref set);
    }

    public static void ScrapeCharacterForResourceRequirements(CharacterTypeId charId, ref LevelResourceSet set, int characterCount)
    {
        foreach (var path in Catalogue.GetCharacterAsset(charId, true)?.UsedVfxPaths ?? [])
            set.AddVfxPath(path, characterCount);
    }

    public static void ScrapeCharacterAndSummonsForResourceRequirements(
        CharacterTypeId charId,
        ref LevelResourceSet set,
        int characterCount
    )
    {
        if (Catalogue.GetCharacterAsset(charId, true) is not { } asset)
            return;
        var summons = new SummonCounts();
        CollectAllSummons(asset.Def, summons);
        ScrapeSummons(summons, ref set);
        ScrapeCharacterForResourceRequirements(charId, ref set, characterCount);
    }

    public static void ScrapeEntityForResourceRequirements(Entity entity, ref LevelResourceSet set)
    {
        if (!string.IsNullOrEmpty(entity.appearEffect))
            set.AddVfxPath(entity.appearEffect, 1);
    }

    public static SummonCounts CollectAllSummons(ILevelScene scene)
    {
        var summons = new SummonCounts();
        foreach (var character in scene.Registry.AllCharacters)
            CollectAllSummons(character, summons);
        return summons;
    }

    public static void CollectAllSummons(CharacterGo character, SummonCounts summons)
    {
        CollectAllSummons(character.Def, summons);
        character.SummonComponent?.CollectAllPossibleSummons(summons);
    }

    public static void CollectAllSummons(CharacterDef def, SummonCounts summons)
    {
        foreach (var ability in (AbilityDef?[])[def.RegularAttack, def.SpecialAbility, .. def.Actions ?? []])
            CollectAllSummons(ability, summons);
    }

    public static void CollectAllSummons(AbilityDef? ability, SummonCounts summons)
    {
        foreach (var power in ability?.GetAllPowerDefs() ?? [])
            CollectAllSummons(power, summons);
    }

    public static void CollectAllSummons(PowerDef? power, SummonCounts summons) => Collect(power, summons, []);

    public static void CollectAllSummons(SpellTypeId spellId, SummonCounts summons) => Collect(spellId, summons, []);

    private static void Collect(PowerDef? power, SummonCounts summons, HashSet<SpellTypeId> enclosingSpells)
    {
        if (power is null)
            return;
        if (power.Summon is { } summon)
            Add(summons, summon.CharacterId, summon.Count);
        Collect(power.SpellId, summons, enclosingSpells);
    }

    private static void Collect(SpellTypeId spellId, SummonCounts summons, HashSet<SpellTypeId> enclosingSpells)
    {
        // A spell may cast itself again through one of its powers.
        if (Catalogue.GetSpellAsset(spellId)?.Def is not { } spell || !enclosingSpells.Add(spellId))
            return;
        foreach (var power in spell.GetAllPowerDefs())
            Collect(power, summons, enclosingSpells);
        if (spell.Summon is { } summon)
            Add(summons, EnumTools.Parse(summon.CharacterId, CharacterTypeId.None), summon.CharacterCount);
        enclosingSpells.Remove(spellId);
    }

    private static void Add(SummonCounts summons, CharacterTypeId id, int count)
    {
        if (id != CharacterTypeId.None)
            summons[id] = summons.GetValueOrDefault(id) + count;
    }

    private static void ScrapeSummons(SummonCounts summons, ref LevelResourceSet set)
    {
        foreach (var (id, count) in summons)
            ScrapeCharacterForResourceRequirements(id, ref set, count);
    }

    private static int CountPlaces(Map map, TriggerEffect effect) =>
        effect.EffectType == EffectType.TriggerVfx
            ? map.effectMarkers.Count(marker => marker.Tag == effect.TargetTag)
            : map.entities.Count(entity => StringTools.Undelimit(entity.tags).Contains(effect.TargetTag));
}
