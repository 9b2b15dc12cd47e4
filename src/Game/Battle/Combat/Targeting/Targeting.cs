/// <summary>
/// Finds, filters and aims at characters, on the server and on clients. All operations share the scratch lists below, so none is
/// re-entrant: a validity callback or a filter must not call back into this class.
/// </summary>
public static partial class Targeting
{
    /// <summary>A caller's own veto on a candidate.</summary>
    public delegate bool TargetValidityFn(CharacterGo target);

    public struct TargetSortingData(Vec2 referencePos, Vec2 referenceDir)
    {
        public Vec2 referencePos = referencePos;
        public Vec2 referenceDir = referenceDir;
    }

    private static readonly List<CharacterGo> s_candidates = new(50);
    private static readonly List<CharacterGo> _matchesCache = new(10);
    private static readonly List<SortEntry> SortingMatches = new(50);
    private static readonly List<TargetCluster> ReusableClusterResults = new(10);
    private static readonly Dictionary<Type, TargetingFilter> _filters = [];

    static Targeting() =>
        EngineHost.OnReset(static () =>
        {
            s_candidates.Clear();
            _matchesCache.Clear();
            SortingMatches.Clear();
            ReusableClusterResults.Clear();
            _filters.Clear();
        });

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
