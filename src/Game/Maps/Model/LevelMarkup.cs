/*
 * Keeps the current map's enemy paths and their options in two dictionaries under the same keys.
 * BuildFromMap has to run first and replaces everything from the map before; until then lookups
 * find nothing. The LevelSetup methods take a path's plain name and add the prefix, while the
 * other two expect the full key.
 */
using LevelData;

/// <summary>The paths of the current map, ready to be walked.</summary>
public sealed class LevelMarkup
{
    public sealed class PathOptions
    {
        public static readonly PathOptions Default = new();

        public PathAi PathAi { get; init; } = PathAi.AiMode;
    }

    private const string LevelPrefix = "__level__";
    private const float UsualWidth = 200;

    private Dictionary<string, PathSequence> _precomputedPaths = [];
    private Dictionary<string, PathOptions> _precomputedPathOptions = [];

    public List<Map.EnvironmentMarkup> NarrowMarkup { get; private set; } = [];

    public void BuildFromMap(Map map)
    {
        _precomputedPaths = [];
        _precomputedPathOptions = [];
        foreach (var path in map.enemyPaths)
        {
            // A path named "north" is stored as "__level__north", and a later path of that name
            // replaces it. Width 0 becomes 200; width 350 stays.
            _precomputedPaths[LevelPrefix + path.Name] = new PathSequence(path.Points, path.Width > 0 ? path.Width : UsualWidth);
            _precomputedPathOptions[LevelPrefix + path.Name] = new PathOptions { PathAi = path.PathAi };
        }
        NarrowMarkup = [.. map.environmentMarkup.Values.Where(static area => area.Narrow != Bool3.None)];
    }

    public PathSequence? GetEnemyPathFromLevelSetup(string name) => GetPreComputedPath(LevelPrefix + name);

    /// <summary>
    /// Null for an unknown name, whereas the options lookup falls back to PathOptions.Default.
    /// </summary>
    public PathSequence? GetPreComputedPath(string name) => _precomputedPaths.GetValueOrDefault(name);

    public PathOptions GetEnemyPathOptionsFromLevelSetup(string name) => GetPrecomputedPathOptions(LevelPrefix + name);

    public PathOptions GetPrecomputedPathOptions(string name) => _precomputedPathOptions.GetValueOrDefault(name, PathOptions.Default);
}
