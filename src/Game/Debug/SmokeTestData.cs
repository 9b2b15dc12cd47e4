/*
 * Keeps the state of an endless run through the campaign: the iteration, the loadout in use and
 * the pool figures gathered so far. The constructor picks the first loadout, and AdvanceSmokeTest
 * then moves to the next level, reloads the scene and picks again. OnLoadClientLevelScene and
 * OnDestroyClientLevelScene bracket one level's pool measurement, so they must be called in that
 * order.
 */
using Brightoak.ZelPooling;
using Proto;

/// <summary>A soak test: plays the campaign's levels one after another, each with another loadout, for as long as it is the root's current one.</summary>
public sealed class SmokeTestData
{
    // One hero more than a squad usually has, which the battle must bear.
    private const int MaxHeroes = 6;
    private const int MaxSpells = 5;

    public int SmokeTestIteration = 1;
    public bool FlushCaches;
    public bool SwitchLoadout = true;
    public bool SwitchLevel = true;
    public bool MeasurePoolUsage;

    /// <summary>
    /// A copy taken at construction: Init and its MetaGame must be there by then, and heroes that
    /// become known later do not join the rotation.
    /// </summary>
    private readonly List<CharacterTypeId> _heroes = [.. Init.Instance.MetaGame.KnownHeroes];
    private LevelLoadout? _currentLoadout;
    private int _nextHeroIndex;
    /// <summary>
    /// This and the maximum span all measured levels, while the pool manager's own figures are
    /// reset for each level.
    /// </summary>
    private ZQPoolStats? _averagePoolUsage;
    private ZQPoolStats? _maxPoolUsage;

    /// <summary>
    /// Runs before an object initializer can clear SwitchLoadout, so the first loadout always comes
    /// from the rotation. Clearing the switch afterwards keeps the loadout held at that moment.
    /// </summary>
    public SmokeTestData() => SelectLoadout();

    public int CurrentRestarts { get; set; }

    public LevelLoadout? GetLoadout() => _currentLoadout;

    /// <summary>Heroes take turns, beginning with the last one of the previous loadout. Spells are drawn at random.</summary>
    public void SelectLoadout()
    {
        if (!SwitchLoadout)
        {
            _currentLoadout ??= LevelLoadout.GenerateRandomLoadout(Init.Instance.MetaGame.GetLoadoutFilterById("default")!);
            return;
        }
        _currentLoadout = new LevelLoadout();
        // Copied because the loop overwrites the field it counts from.
        var first = _nextHeroIndex;
        for (var i = 0; i < Math.Min(_heroes.Count, MaxHeroes); i++)
        {
            // With 8 heroes the first loadout takes 0 to 5 and leaves 5 here; the next takes 5, 6,
            // 7, 0, 1, 2 and leaves 2. With no heroes the loop never runs, so there is no division
            // by zero.
            _nextHeroIndex = (first + i) % _heroes.Count;
            _currentLoadout.Heroes.Add(_heroes[_nextHeroIndex]);
        }
        _currentLoadout.SpellIds.Add(
            DevRandom.Draw(Init.Instance.Player.GameConfiguration!.Spells.Spells_.Select(static spell => spell.TypeId), MaxSpells)
        );
    }

    public void AdvanceSmokeTest()
    {
        if (FlushCaches)
            Init.FlushCaches();
        SmokeTestIteration++;
        CurrentRestarts = 0;
        var scene = ClientLevelScene.FindCurrentClientScene()!;
        // Must come before the reload, since it writes the next level into the configuration of
        // the scene that is reloaded.
        if (SwitchLevel)
            MoveToNextLevel(scene.GameplayConfig);
        scene.ReloadScene();
        SelectLoadout();
    }

    public void OnLoadClientLevelScene()
    {
        if (!MeasurePoolUsage)
            return;
        _averagePoolUsage ??= new ZQPoolStats();
        _maxPoolUsage ??= new ZQPoolStats();
        // Clears what was counted before this level, so that the figures read at its end are its
        // own.
        ZQPoolManager.Instance?.Stats.Reset();
    }

    public void OnDestroyClientLevelScene(ILevelScene scene)
    {
        // A level that was loaded before measuring was first switched on finds no totals and
        // reports nothing.
        if (!MeasurePoolUsage || _averagePoolUsage is null || _maxPoolUsage is null || ZQPoolManager.Instance?.Stats is not { } stats)
            return;
        _averagePoolUsage.CombineAsZeroExcludingAverage(stats);
        _maxPoolUsage.CombineAsMax(stats);
        // These three figures are for the level just ended; the CSV dumps below cover all levels
        // measured so far.
        Log.SmokeTest.Log(
            $"Level Pooling Stats:\nMax pool size={stats.GetTotalPoolSize()}\nExtended pool fraction={stats.GetExtendedPoolFraction() * 100}%\nPool oversize fraction={stats.GetPoolOversizeFraction() * 100}%"
        );
        Log.SmokeTest.Log($"Average Stats CSV Dump:\n{_averagePoolUsage.GetCsvDataDump()}");
        Log.SmokeTest.Log($"Max Stats CSV Dump:\n{_maxPoolUsage.GetCsvDataDump()}");
        Log.SmokeTest.Log($"Character GO Pool: {scene.SyncedObjectPool.GetDebugStats(SyncedObjectTypes.Type.Character)}");
        Log.SmokeTest.Log($"Player Magic GO Pool: {scene.SyncedObjectPool.GetDebugStats(SyncedObjectTypes.Type.PlayerMagic)}");
        Log.SmokeTest.Log($"Other Magic GO Pool: {scene.SyncedObjectPool.GetDebugStats(SyncedObjectTypes.Type.OtherMagic)}");
        stats.Reset();
    }

    /// <summary>The last level is repeated.</summary>
    private static void MoveToNextLevel(GameplayConfig config)
    {
        var levels = Init.Instance.MetaGame.IterateAllMainThreadLevels(config.DifficultyOfLevel, skipCompleted: false).Prepend("");
        // Takes the entry after the current one: with A, B, C and B current, SkipWhile leaves B, C
        // and index 1 is C. With C current, or a level that is not in the list, there is no such
        // entry and the configuration stays as it is.
        if (levels.SkipWhile(level => level != config.LevelRef).ElementAtOrDefault(1) is not { } next)
            return;
        // Path and reference change together, as the next step searches the list by the reference.
        config.LevelPath = World.GetLevel(next)!.LevelPath;
        config.LevelRef = next;
    }
}
