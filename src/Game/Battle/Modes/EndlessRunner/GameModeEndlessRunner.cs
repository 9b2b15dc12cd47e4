/*
 * Chains generated maps into one endless campaign battle. On the server, Update draws a seed,
 * loads the next map in a coroutine and, once a trigger has asked for it, switches over;
 * PackUpdate sends the current and the next link. A client builds the same maps from those links
 * and switches when the server's current link has moved on to its prepared map. Both sides share
 * the state machine in _mapLoadingState, and ActivateNextMap returns it to Idle.
 */
using System.Collections;
using LevelData;
using LevelData.Tiled;
using Network;
using Proto;
using static CombatMaths;

/// <summary>
/// A campaign battle whose map never ends. Each side builds the next map in the background from a seed that the server draws, and a
/// trigger near the end of the current one switches to it.
/// </summary>
public sealed class GameModeEndlessRunner : GameModeCampaign, IChainedMapMode
{
    /// <summary>
    /// The normal round is Idle, StartLoading, Loading, Ready and back to Idle. Failed leads to
    /// another attempt after RetrySeconds.
    /// </summary>
    private enum MapLoadState
    {
        Idle = 0,
        StartLoading = 1,
        Loading = 2,
        Failed = 3,
        Ready = 4,
    }

    /// <summary>A map of the chain, and the number of switches that lead to it.</summary>
    private readonly record struct Link(int LevelInc, string LevelId, int Seed);

    private const float LoadSecondsPerFrame = 0.01f;
    private const float RetrySeconds = 3;

    private MapLoadState _mapLoadingState;
    private Link _current;
    /// <summary>
    /// Both sides start with the same link, so an update sent before the server has drawn a seed
    /// makes the client load nothing.
    /// </summary>
    private Link _next = new(0, "", 0);
    private Map? _chainNextMap;
    private AStar? _chainNextPathfinder;
    private bool _switchRequested;
    private float _retryTime;

    public GameModeEndlessRunner(
        LevelGo levelGo,
        CampaignModeDescriptor descriptor,
        GameplayConfig gameplayConfig,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, false, clientFlow) =>
        _current = new Link(0, gameplayConfig.LevelPath, gameplayConfig.MapLoaderConfig?.Seed ?? 0);

    /// <summary>How many maps lie behind the heroes.</summary>
    public int CurrentLevelInc => _current.LevelInc;

    private string Side => _levelGo.IsServer ? "server" : "client";

    /// <summary>
    /// Enemies gain one level per switch: after three switches a level 5 enemy fights at level 8.
    /// Other teams keep their level.
    /// </summary>
    public override int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) =>
        team == TeamId.Enemies ? characterLevel + _current.LevelInc : characterLevel;

    /// <summary>The switch follows outside the trigger's own step, as soon as the next map is ready.</summary>
    public void ActivateNextChainedMap() => _switchRequested = true;

    public override void Update(LevelGo.PauseMode pauseMode)
    {
        base.Update(pauseMode);
        switch (_mapLoadingState)
        {
            // Only the server leaves Idle by itself, because it alone draws seeds. A client waits
            // here until UnpackUpdate brings a link.
            case MapLoadState.Idle when _levelGo.IsServer:
                Prepare(_current with { LevelInc = _current.LevelInc + 1, Seed = DrawSeed() });
                break;
            case MapLoadState.StartLoading:
                // The state changes before the coroutine starts, so it can't overwrite the Ready
                // or Failed that the coroutine sets.
                _mapLoadingState = MapLoadState.Loading;
                _levelGo.Run(ChainLoadNextMap(_next.LevelId, _next.Seed));
                break;
            case MapLoadState.Failed when Clock.Time >= _retryTime:
                // The server goes back to draw a new seed, which the next update passes on. A
                // client must retry the same link, since its map has to match the server's.
                _mapLoadingState = _levelGo.IsServer ? MapLoadState.Idle : MapLoadState.StartLoading;
                break;
            case MapLoadState.Ready when _switchRequested && pauseMode == LevelGo.PauseMode.NotPaused:
                ActivateNextMap();
                break;
        }
    }

    public override void PackUpdate(TypedBinaryWriter writer)
    {
        base.PackUpdate(writer);
        Pack(writer, _current);
        Pack(writer, _next);
    }

    /// <summary>
    /// Reads the links in the order in which PackUpdate writes them, after the base data.
    /// </summary>
    public override void UnpackUpdate(TypedBinaryReader reader)
    {
        base.UnpackUpdate(reader);
        var current = Unpack(reader);
        var next = Unpack(reader);
        // A different seed is the sign that the server has switched. The client can follow only if
        // the map it has ready is exactly that link; otherwise it logs and catches up below.
        if (current.Seed != _current.Seed)
        {
            if (_mapLoadingState == MapLoadState.Ready && _next == current)
                ActivateNextMap();
            else
                Log.GameMode.Warning($"[chain:client] received updated current level id, but in wrong state: {_mapLoadingState}");
        }
        // A client that has fallen behind first needs the map on which the server already plays.
        var wanted = current.Seed != _current.Seed ? current : next;
        // A running load is never interrupted. As the links are compared on each update, a link
        // skipped now is picked up by an update after the load has ended.
        if (wanted != _next && _mapLoadingState != MapLoadState.Loading)
            Prepare(wanted);
    }

    private static void Pack(TypedBinaryWriter writer, Link link)
    {
        writer.WriteUInt((uint)link.LevelInc);
        writer.WriteString(link.LevelId);
        writer.WriteUInt((uint)link.Seed);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so the reads follow the order of the writes in
    /// Pack.
    /// </summary>
    private static Link Unpack(TypedBinaryReader reader) => new((int)reader.ReadUInt(), reader.ReadString(), (int)reader.ReadUInt());

    private int DrawSeed()
    {
        int seed;
        // Repeating the current seed would hide the switch from clients, which compare nothing but
        // seeds to detect it.
        do seed = Rng.Range(0, int.MaxValue);
        while (seed == _current.Seed);
        return seed;
    }

    private void Prepare(Link link)
    {
        _next = link;
        _mapLoadingState = MapLoadState.StartLoading;
    }

    private IEnumerator ChainLoadNextMap(string mapId, int seed)
    {
        Log.GameMode.Warning($"[chain:{Side}] loading {mapId}");
        // A map still held here was never activated: its path finder failed, or another link
        // replaced it. It is destroyed before the new one is built.
        if (Exists(_chainNextMap))
            Destroy(_chainNextMap.Object);
        var loader = new TiledMapLoader(mapId, new MapLoaderConfig { Seed = seed }, _levelGo.LevelScene is ClientLevelScene);
        yield return loader.CreateMap(Park, LoadSecondsPerFrame);
        _chainNextMap = loader.Map;
        // Nothing touches the parked map while the worker reads it.
        var worker = _chainNextMap is null ? null : Task.Run(_chainNextMap.CreatePathFinderFromCollisionMap);
        // Polling once per frame keeps the game running while the path finder is built. A map that
        // failed to load has no worker and falls through to the failure branch.
        while (worker is { IsCompleted: false })
            yield return null;
        if (worker is not { IsCompletedSuccessfully: true })
        {
            _mapLoadingState = MapLoadState.Failed;
            _retryTime = Clock.Time + RetrySeconds;
            Log.GameMode.Error($"Failed to load chain map {mapId} {worker?.Exception?.InnerException}".TrimEnd());
            yield break;
        }
        _chainNextPathfinder = worker.Result;
        _mapLoadingState = MapLoadState.Ready;
        Log.GameMode.Warning($"[chain:{Side}] loading {mapId} done");
    }

    private void Park(Map map)
    {
        map.Object.SetActive(false);
        map.Transform.SetParent(_levelGo.Transform, false);
    }

    private void ActivateNextMap()
    {
        // The link moves first, so whatever asks for the level increment during the switch already
        // gets the new map's value.
        _current = _next;
        _levelGo.ActivateNextMap(_chainNextMap!, _chainNextPathfinder!);
        // The map is now in play. Dropping the reference keeps the next load from destroying it.
        _chainNextMap = null;
        _chainNextPathfinder = null;
        _switchRequested = false;
        _mapLoadingState = MapLoadState.Idle;
    }
}
