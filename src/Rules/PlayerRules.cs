namespace Brightoak.Rules;

/// <summary>
/// Answers every question about costs, unlocks and progress from the live state of one player. Only lookup tables over the
/// configuration are cached. Lookups return the first match, and the stored message itself rather than a copy.
/// </summary>
public partial class PlayerRules
{
    public const int DifficultyLocked = -1;
    public const int DifficultyUnlocked = 0;
    public const int DifficultyNormal = 1;
    public const int DifficultyHard = 2;
    public const int DifficultyExpert = 3;
    public const int DifficultyNightmare = 4;
    public const int NominalLevelsPerRewardPeak = 5;

    /// <summary>A price that can never be paid, or a level that is never reached.</summary>
    public const int Impossible = int.MaxValue;

    public readonly List<CharacterTypeId> KnownHeroes = [];

    private readonly List<SpellTypeId> _knownSpells = [];
    private readonly IPlayerState? _state;
    private readonly ICatalogue? _catalogue;
    private readonly Action<string>? _logError;
    private readonly Dictionary<string, int> _analyticsProgressionIdByLevelRef = [];
    private readonly Dictionary<string, Campaign.Types.AreaThread> _areaThreadsByLevelRef = [];
    private readonly Dictionary<string, Level> _levelByLevelRef = [];
    private readonly Dictionary<string, Area> _areaById = [];
    private readonly HashSet<string> _introPoiLevels = [];
    private readonly Campaign _campaign;
    private Campaign.Types.AreaThread _mainThread = new();
    private int _collectableDailyBonusCount = -1;

    /// <param name="logError">Receives a line whenever a table of the configuration lacks what a rule needs.</param>
    public PlayerRules(IPlayerState state, ICatalogue catalogue, Action<string>? logError = null)
        : this(state.GameConfiguration.FillAbsentTables().Campaign)
    {
        _state = state;
        _catalogue = catalogue;
        _logError = logError;
        KnownHeroes.AddRange(Config.Heroes.Heroes_.Select(hero => hero.Id));
        _knownSpells.AddRange(Config.Spells.Spells_.Select(spell => spell.TypeId));
        CacheIntroPoiStuff();
    }

    /// <summary>Creates rules without a player, which can only look up and navigate the campaign.</summary>
    protected PlayerRules(Campaign campaign)
    {
        _campaign = campaign;
        CacheCampaignStuff(campaign);
    }

    protected GameConfiguration Config => State.GameConfiguration;
    protected DynamicMetaGameSetup Setup => Config.DynamicMetaGameSetup;
    protected Inventory Inventory => State.Inventory;
    protected GameProgress Progress => State.GameProgress;
    protected long Now => State.ServerTimeRaw;

    private IPlayerState State => _state ?? throw new InvalidOperationException("These rules were created without a player.");
    private ICatalogue Catalogue => _catalogue ?? throw new InvalidOperationException("These rules were created without a player.");

    private void CacheCampaignStuff(Campaign campaign)
    {
        foreach (var area in campaign.Pois)
        {
            _areaById[area.Id] = area;
            foreach (var level in area.Levels)
                _levelByLevelRef[level.FullLevelRef] = level;
        }
        foreach (var thread in campaign.Threads)
        {
            if (thread.MainProgression)
                _mainThread = thread;
            foreach (var level in AreasOf(thread).SelectMany(area => area.Levels))
            {
                _areaThreadsByLevelRef[level.FullLevelRef] = thread;
                _analyticsProgressionIdByLevelRef[level.FullLevelRef] = level.AnalyticsProgressionId;
            }
        }
    }

    private void CacheIntroPoiStuff()
    {
        if (GetIntroPoi() is { } intro)
            _introPoiLevels.UnionWith(intro.Levels.Select(level => level.FullLevelRef));
    }

    private IEnumerable<Area> AreasOf(Campaign.Types.AreaThread thread) => thread.Pois.Select(GetAreaById).OfType<Area>();

    /// <summary>Reports a gap in the configuration and returns the answer that stands in for the missing one.</summary>
    private T Missing<T>(string message, T neutralAnswer)
    {
        _logError?.Invoke(message);
        return neutralAnswer;
    }
}
