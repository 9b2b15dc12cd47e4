using System.Collections.Concurrent;

namespace Brightoak.Server;

/// <summary>A server on a temporary database, with a clock that stands still and one sample account.</summary>
public sealed class SampleServer : IDisposable
{
    /// <summary>A Wednesday noon, far from the end of a day, a week and a month.</summary>
    public static readonly DateTimeOffset StartTime = new(2027, 1, 13, 12, 0, 0, TimeSpan.Zero);

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("brightoak-server-");
    private readonly ConcurrentQueue<string> _errors = new();
    private readonly Guest _guest;
    private readonly ServerOptions _options;
    private byte[]? _firstData;

    private SampleServer(IServerContent content, SampleAccount account, Func<ServerOptions, ServerOptions>? configure)
    {
        var options = new ServerOptions(content, _folder.FullName)
        {
            Clock = Clock,
            Random = new StepRandom(),
            BotWait = TimeSpan.FromSeconds(0.5),
            LogError = LogError,
        };
        _options = configure?.Invoke(options) ?? options;
        Server = LocalServer.Start(_options);
        _guest = AddGuest(account);
    }

    public LocalServer Server { get; private set; }

    public ManualClock Clock { get; } = new(StartTime);

    public string Url => Server.Url;

    public string PlayerId => _guest.PlayerId;

    public string GuestId => _guest.GuestId;

    public string GuestAuthCode => _guest.AuthCode;

    /// <summary>What the server has logged. A test should find it empty.</summary>
    public IReadOnlyCollection<string> Errors => _errors;

    /// <param name="configure">Changes the options, as in <c>options => options with { Developer = true }</c>.</param>
    public static SampleServer Start(IServerContent content, SampleAccount account, Func<ServerOptions, ServerOptions>? configure = null) =>
        new(content, account, configure);

    /// <summary>Creates a further account, for a second client.</summary>
    public Guest AddGuest(SampleAccount account) => SampleAccounts.Create(Server, account);

    /// <summary>Returns a copy of what is stored for the sample account, or for another player.</summary>
    public DbPlayer Player(string? playerId = null) => Server.Realm.Transact(() => Server.Realm.Player(playerId ?? PlayerId).Doc.Clone());

    /// <summary>Changes what is stored. A client that is logged in sees it with its next reply.</summary>
    public void Edit(Action<DbPlayer> change, string? playerId = null) =>
        Server.Realm.Transact(() => change(Server.Realm.Player(playerId ?? PlayerId).Doc));

    /// <summary>Adds a prize as a reward would, with uids, marks and chests drawn.</summary>
    public void Grant(Prize prize, string? playerId = null) =>
        Server.Realm.Transact(() => Server.Realm.Player(playerId ?? PlayerId).Grant(prize, ChestSource.Cheat));

    /// <summary>Gives every stored match an empty recording, with which it can be shared but not watched.</summary>
    public void AddEmptyRecordings() =>
        Server.Realm.Transact(() =>
        {
            foreach (var token in Server.Realm.Db.Query($"SELECT token FROM matches", row => row.GetString(0)))
            {
                var file = new FileInfo(Playbacks.FileOf(Server.Realm, token));
                file.Directory!.Create();
                file.Create().Dispose();
            }
        });

    /// <summary>Stops the server and starts it again, on another port.</summary>
    public void Restart()
    {
        Server.Dispose();
        Server = LocalServer.Start(_options);
    }

    /// <summary>
    /// Restarts with the data and at the time of the first call. For tests that need the same account again and again: to build one takes longer.
    /// </summary>
    public void StartOver()
    {
        Server.Dispose();
        if (_firstData is null)
            _firstData = File.ReadAllBytes(_options.DatabaseFile);
        else
            File.WriteAllBytes(_options.DatabaseFile, _firstData);
        Clock.Advance(StartTime - Clock.GetUtcNow());
        Server = LocalServer.Start(_options);
    }

    public void Dispose()
    {
        Server.Dispose();
        _folder.Delete(recursive: true);
    }

    private void LogError(string line)
    {
        _errors.Enqueue(line);
        Console.Error.WriteLine(line);
    }

    public sealed record Guest(string PlayerId, string GuestId, string AuthCode);
}
