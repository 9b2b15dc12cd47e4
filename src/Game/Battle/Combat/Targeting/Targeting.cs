using Morrowen.Utils;

/// <summary>Finds, filters and aims at characters, on the server and on clients.</summary>
public static partial class Targeting
{
    /// <summary>A caller's own veto on a candidate.</summary>
    public delegate bool TargetValidityFn(CharacterGo target);

    public struct TargetSortingData(Vec2 referencePos, Vec2 referenceDir)
    {
        public Vec2 referencePos = referencePos;
        public Vec2 referenceDir = referenceDir;
    }

    // Spare lists. A validity callback can start another search, so each search takes lists of its own.
    internal static readonly LazyPool<List<CharacterGo>> CharacterLists = new(static list => list.Clear(), 4, 1);
    private static readonly LazyPool<List<TargetCluster>> s_clusterLists = new(static list => list.Clear(), 1, 1);
    private static readonly LazyPool<List<SortEntry>> s_sortLists = new(static list => list.Clear(), 1, 1);

    private static readonly Dictionary<Type, TargetingFilter> _filters = [];

    static Targeting() => EngineHost.OnReset(_filters.Clear);

    private static float EnteringSlack => CombatMaths.SLACK_RANGES[CombatMaths.SlackType.Entering];

    private static CombatMaths.TeamId TeamMaskOf(CharacterGo source, CombatMaths.TargetTeam filter) =>
        source.LevelScene.GameMode.GetTeamMaskFromFilter(source, filter);

    /// <summary>How far from the source's rim automatic aiming looks.</summary>
    private static float DetectionRange(
        AimFilterDef aimFilter,
        in CatchArea catchArea,
        float targetDetectRangeOrZero,
        bool useManualAimRange
    ) => MathF.Max(targetDetectRangeOrZero, aimFilter.GetAutoAimRange(useManualAimRange) + catchArea.GetMaxSize());
}
