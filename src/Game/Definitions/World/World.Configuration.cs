/*
 * Answers lookups into whichever game configuration is current, which the Configuration property
 * decides anew on each access. Heroes and spells are indexed by id, and each index remembers the
 * section object it was built from, so that it is rebuilt when another section takes its place.
 * The remaining lookups scan their lists and return the first match. Missing sections lead to
 * null, empty or neutral results rather than exceptions.
 */
using Proto;
using Proto.Config;

public static partial class World
{
    /// <summary>
    /// Shared by all callers as the last resort, so it must stay empty.
    /// </summary>
    private static readonly GameConfiguration s_noConfiguration = new();

    private static Heroes? _heroByIdSrc;
    private static OrderedDictionary<CharacterTypeId, Hero> _heroById = [];
    private static Spells? _spellByIdSrc;
    private static Dictionary<SpellTypeId, Spell> _spellById = [];

    /// <summary>Replaces the player model's configuration in a process that has none, such as a battle server.</summary>
    public static GameConfiguration? StandAloneConfiguration { get; set; }

    /// <summary>
    /// The stand-alone configuration wins even when a player model exists. The null checks let
    /// lookups run before Init or the player is there.
    /// </summary>
    private static GameConfiguration Configuration =>
        StandAloneConfiguration ?? Init.Instance?.Player?.GameConfiguration ?? s_noConfiguration;

    private static OrderedDictionary<CharacterTypeId, Hero> HeroById
    {
        get
        {
            var source = Configuration.Heroes;
            // Compares object identity, not content: a replaced section is noticed, but heroes
            // added to the same section object are not.
            if (ReferenceEquals(source, _heroByIdSrc))
                return _heroById;
            _heroByIdSrc = source;
            // A new dictionary instead of a cleared one, so keys already handed out by
            // GetAllHeroIds are not changed during a loop.
            _heroById = [];
            foreach (var hero in source?.Heroes_ ?? [])
                _heroById[hero.Id] = hero;
            return _heroById;
        }
    }

    public static Campaign GetMainCampaign() => Configuration.Campaign ?? new Campaign();

    public static Campaign.Types.Level? GetLevel(string fullLevelRef) =>
        GetMainCampaign().Pois.SelectMany(static area => area.Levels).FirstOrDefault(level => level.FullLevelRef == fullLevelRef);

    public static Campaign.Types.Area? GetAreaDef(string id) => GetMainCampaign().Pois.FirstOrDefault(area => area.Id == id);

    /// <summary>
    /// Generated protobuf messages compare by content, so an equal copy of a level finds its area
    /// as well.
    /// </summary>
    public static Campaign.Types.Area? GetLevelArea(Campaign.Types.Level? level) =>
        level is null ? null : GetMainCampaign().Pois.FirstOrDefault(area => area.Levels.Contains(level));

    public static ElementalType GetElementOfDungeon(uint dungeonId) =>
        Configuration.ElementalDungeons?.DungeonSets.FirstOrDefault(set => set.Id == dungeonId)?.ElementalType ?? ElementalType.Neutral;

    public static Chest? GetChestDef(string id) => Configuration.Chests?.Chests.FirstOrDefault(chest => chest.Id == id);

    /// <summary>The contents with the highest level that the player has reached; the first of equals.</summary>
    public static Chest.Types.ChestContents? FindChestContentForPlayerLevel(Chest chest, int playerLevel, out int chestLevel)
    {
        // With contents for levels 1, 5 and 10, a player at level 7 gets those for 5 and
        // chestLevel is 5. If none is reached, MaxBy gives null and chestLevel is 0.
        var best = chest
            .Contents.Where(contents => contents.AvailableAtPlayerLevel <= playerLevel)
            .MaxBy(static contents => contents.AvailableAtPlayerLevel);
        chestLevel = best?.AvailableAtPlayerLevel ?? 0;
        return best;
    }

    public static Hero? GetHeroDef(CharacterTypeId id) => HeroById.GetValueOrDefault(id);

    public static IEnumerable<CharacterTypeId> GetAllHeroIds() => HeroById.Keys;

    public static Spell? GetSpellDef(SpellTypeId id)
    {
        var source = Configuration.Spells;
        if (!ReferenceEquals(source, _spellByIdSrc))
        {
            _spellByIdSrc = source;
            _spellById = [];
            foreach (var spell in source?.Spells_ ?? [])
                _spellById[spell.TypeId] = spell;
        }
        return _spellById.GetValueOrDefault(id);
    }

    /// <summary>
    /// Runs lazily, so the configuration is read when the loop starts and not when this is called.
    /// </summary>
    public static IEnumerable<SpellTypeId> GetAllSpellIds()
    {
        foreach (var spell in Configuration.Spells?.Spells_ ?? [])
            yield return spell.TypeId;
    }

    public static HeroSoul? GetHeroSoulDef(HeroSoulId id) => Configuration.HeroSouls?.HeroSouls_.FirstOrDefault(soul => soul.Id == id);

    public static Stone? GetStoneDef(StoneType stoneType) => Configuration.Stones?.Stones_.FirstOrDefault(stone => stone.Type == stoneType);
}
