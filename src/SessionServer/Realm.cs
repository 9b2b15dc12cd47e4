using System.Security.Cryptography;

namespace Brightoak.Server;

/// <summary>
/// The server's shared state. Everything that reads or writes it runs inside <see cref="Transact{T}"/>, one transaction at
/// a time, and sees one fixed moment.
/// </summary>
internal sealed class Realm(ServerOptions options) : IDisposable
{
    private readonly Lock _lock = new();
    private readonly Dictionary<string, PlayerRecord> _loaded = [];
    private readonly List<Action> _afterCommit = [];
    private long _day = -1;

    public ServerOptions Options => options;

    public IServerContent Content => options.Content;

    public Database Db { get; } = new(options.DatabaseFile);

    public Random Random => options.Random;

    public Sessions Sessions => field ??= new(Db);

    public ChatRooms ChatRooms => field ??= new(this);

    public ByteString MapPackDigest => field ??= ByteString.CopyFrom(SHA1.HashData(options.Content.MapPack));

    public Limits Limits { get; } = new(options.Clock);

    public BattleTimes BattleTimes { get; } = new(options.Clock);

    public Matchmaker Matchmaker => field ??= new(this);

    public InhabitantActivity InhabitantActivity => field ??= new(this);

    private Deadlines Deadlines => field ??= new(this);

    /// <summary>Unix seconds at which the running transaction began.</summary>
    public long Now { get; private set; }

    public PublishedConfiguration Published { get; private set; } = null!;

    public GameConfiguration Config => Published.Message;

    public SpecialEvents Events { get; private set; } = null!;

    public Proto.LiveOps.AdBanners Banners { get; private set; } = null!;

    /// <summary>Commits the work and every player that it loaded, or nothing if it throws.</summary>
    public T Transact<T>(Func<T> work)
    {
        lock (_lock)
        {
            ReadClock();
            Db.Execute($"BEGIN IMMEDIATE");
            try
            {
                Deadlines.CatchUp();
                var result = work();
                SavePlayers();
                Db.Commit();
                foreach (var action in _afterCommit)
                    action();
                return result;
            }
            finally
            {
                Db.RollBackIfOpen();
                _loaded.Clear();
                _afterCommit.Clear();
            }
        }
    }

    public void Transact(Action work) =>
        Transact(() =>
        {
            work();
            return true;
        });

    /// <summary>
    /// Runs part of a transaction. If that part is refused, its changes are undone and the rest stays; players must then be
    /// loaded again.
    /// </summary>
    public Error Attempt(Action work)
    {
        SavePlayers();
        Db.Execute($"SAVEPOINT attempt");
        var earlierActions = _afterCommit.Count;
        try
        {
            work();
            return Error.Ok;
        }
        catch (Refusal refusal)
        {
            Db.Execute($"ROLLBACK TO attempt");
            _loaded.Clear();
            _afterCommit.RemoveRange(earlierActions, _afterCommit.Count - earlierActions);
            return refusal.Error;
        }
    }

    /// <summary>For state that lives in memory only.</summary>
    public void Locked(Action work)
    {
        lock (_lock)
            work();
    }

    /// <summary>For what others may see only once it is stored. The action must not block.</summary>
    public void AfterCommit(Action action) => _afterCommit.Add(action);

    /// <summary>Returns the same record each time within one transaction; null for an unknown id.</summary>
    public PlayerRecord? FindPlayer(string id)
    {
        if (!_loaded.TryGetValue(id, out var player) && (player = AccountStore.Load(this, id)) is not null)
            _loaded[id] = player;
        return player;
    }

    public PlayerRecord Player(string id) => FindPlayer(id) ?? throw new InvalidOperationException($"Player {id} has no account.");

    /// <summary>Writes the loaded players, so that queries see them as they are now.</summary>
    public void SavePlayers()
    {
        foreach (var player in _loaded.Values)
            AccountStore.Save(player);
    }

    public void Dispose()
    {
        lock (_lock)
            Db.Dispose();
    }

    private void ReadClock()
    {
        Now = options.Clock.GetUtcNow().ToUnixTimeSeconds();
        if (GameCalendar.DayNumber(Now) == _day)
            return;
        if (Published?.Month.IsInRange(Now) != true)
            Published = new(Content, Now);
        Events = Content.Events(Now);
        Banners = Content.Banners(Now);
        _day = GameCalendar.DayNumber(Now);
    }
}
