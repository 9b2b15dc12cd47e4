using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using Google.Protobuf.Reflection;
using Proto.Player;
using Proto.Plinx;

namespace Brightoak.Server.Tests;

/// <summary>Plays a story through a server's calls, and writes down what each step has changed for each of its players.</summary>
internal sealed partial class Diary(SampleServer server, StepRandom random)
{
    private const int MaxLineLength = 250;

    private readonly List<(string Name, TestClient Client)> _players = [];
    private readonly Dictionary<string, int> _repeats = [];
    private readonly Dictionary<string, (byte[] Bytes, DbPlayer Stored)> _records = [];
    private List<State> _states = [];

    private sealed record State(DbPlayer Stored, PlayerClanInfo Clan, ClanMemberRole Role);

    public List<string> Lines { get; } = [];

    /// <summary>The calls after which a client would take a record that says OK for a failure.</summary>
    public SortedSet<string> WithoutErrorRecord { get; } = [];

    private Realm Realm => server.Server.Realm;

    /// <summary>Inhabitants, whose order may change, and ids that are new in each run.</summary>
    [GeneratedRegex(@"[A-Z][a-z]+( \d+)? \(CPU\)|(u_)?[0-9a-f]{32}")]
    private static partial Regex Nameless { get; }

    /// <summary>A chest brings many, which share a line.</summary>
    [GeneratedRegex(@"(?<=^\w+) cards (?=[+-]\d+$)")]
    private static partial Regex Cards { get; }

    /// <param name="utcOffset">In seconds.</param>
    public TestClient Enter(string name, SampleAccount account, int utcOffset = 0)
    {
        random.Begin(name);
        var guest = server.AddGuest(account);
        Realm.Transact(() => Realm.Db.Execute($"UPDATE accounts SET name = {name}, utc_offset = {utcOffset} WHERE id = {guest.PlayerId}"));
        var client = new TestClient(server, guest);
        _players.Add((name, client));
        _states = ReadAll();
        return client;
    }

    /// <summary>Leaves out what has happened to a player since the last step.</summary>
    public void Skip(TestClient player)
    {
        var index = _players.FindIndex(entry => entry.Client == player);
        _states[index] = ReadAll()[index];
    }

    /// <summary>A call that is refused goes into the diary like any other.</summary>
    /// <param name="about">In place of the request's fields.</param>
    public IMessage Call(TestClient player, string path, IMessage? request = null, string? about = null) =>
        Call<IMessage>(player, path, request, null, about);

    /// <param name="tell">What the reply says beyond what is stored.</param>
    public TReply Call<TReply>(TestClient player, string path, IMessage? request, Func<TReply, string>? tell, string? about = null)
        where TReply : IMessage
    {
        request ??= new EmptyRequest();
        IMessage reply = request;
        Step(
            player,
            $"{path} {about ?? Describe(request)}".TrimEnd(),
            () =>
            {
                reply = TestClient.Read(player.Post(path, request), Endpoints.ByPath[path].Reply.Parser);
                if (Endpoints.ByPath[path].CanRefuse && TestClient.ErrorOf(reply) is null)
                    WithoutErrorRecord.Add(path);
                return TestClient.ErrorOf(reply) is { } error and not Error.Ok and not Error.MatchMakerPoll
                    ? $"refused, {error} {Describe(News(reply, player))}".TrimEnd()
                    : tell?.Invoke((TReply)reply) ?? Describe(News(reply, player));
            }
        );
        return (TReply)reply;
    }

    /// <summary>Leaves out what the reply only copies from the player's record, which must be the record as it is now.</summary>
    private IMessage News(IMessage reply, TestClient player)
    {
        var news = reply.Descriptor.Parser.ParseFrom(reply.ToByteArray());
        var stored = player.Stored;
        var records = new HashSet<IMessage>();
        void Collect(IMessage record)
        {
            if (record is Prize || !records.Add(record))
                return;
            foreach (var field in MessageFields(record))
            foreach (var part in Parts(field, record))
                Collect(part);
        }
        Collect(stored);
        Collect(Realm.Transact(() => Read(player.Id).Clan));
        foreach (var field in MessageFields(news))
            if (field.IsRepeated)
            {
                var list = (IList)field.Accessor.GetValue(news);
                foreach (var copy in Parts(field, news).Where(records.Contains))
                    list.Remove(copy);
            }
            else if (field.Accessor.GetValue(news) is IMessage part && (records.Contains(part) || part is ResponseError))
                field.Accessor.Clear(news);
        foreach (var field in news.Descriptor.Fields.InDeclarationOrder())
            if (field.Accessor.GetValue(news) is Error)
                field.Accessor.Clear(news);
        return news;
    }

    private static IEnumerable<FieldDescriptor> MessageFields(IMessage message) =>
        message.Descriptor.Fields.InDeclarationOrder().Where(field => field.FieldType == FieldType.Message && !field.IsMap);

    private static IMessage[] Parts(FieldDescriptor field, IMessage message) =>
        field.Accessor.GetValue(message) switch
        {
            IList list => [.. list.Cast<IMessage>()],
            IMessage part => [part],
            _ => [],
        };

    /// <param name="action">Returns what there is to tell beyond the changes.</param>
    public void Step(TestClient player, string what, Func<string> action)
    {
        var time = server.Clock.GetUtcNow().ToString("ddd dd HH:mm", CultureInfo.InvariantCulture);
        var step = $"{time} {NameOf(player)} {Clean(what)}";
        _repeats[step] = _repeats.GetValueOrDefault(step) + 1;
        random.Begin($"{step} {_repeats[step]}");

        var lastEntry = Realm.Transact(() => Realm.Db.Number($"SELECT max(id) FROM chat"));
        if (action() is not "" and var told)
            step += ": " + told;
        var before = _states;
        _states = ReadAll();
        var facts = new List<string>();
        foreach (var (entry, earlier, current) in _players.Zip(before, _states).OrderBy(state => state.First.Client != player))
            facts.AddRange(Changes(earlier, current).Select(change => entry.Client == player ? change : $"{entry.Name}: {change}"));
        facts.AddRange(ChatSince(lastEntry).Select(entry => "chat: " + entry));
        Write(step, facts);
    }

    /// <summary>Empty without a clan.</summary>
    public string ClanOf(TestClient player) => Realm.Transact(() => ClanStore.ClanIdOf(Realm.Db, player.Id)) ?? "";

    public string NameOf(TestClient player) => _players.Find(entry => entry.Client == player).Name;

    public string Describe(IMessage? message) =>
        message is null ? "" : new MessageText(server.Clock.UnixTime, withDetails: true).Describe(message);

    /// <summary>Logs the player in, and returns how the reply differs from that of the last login.</summary>
    public IEnumerable<string> LogIn(TestClient player)
    {
        var before = player.Login;
        return new MessageText(server.Clock.UnixTime, withDetails: true)
            .Changes(WithoutLists(before), WithoutLists(player.LogIn()))
            .ToList();
    }

    /// <summary>The rest of a login's reply is in the player's record, or is the same for all players.</summary>
    private static LoginResponse WithoutLists(LoginResponse reply) =>
        new()
        {
            ClanMegaBossProgress = { reply.ClanMegaBossProgress },
            Features = reply.Features,
            ElementalDungeonInfo = reply.ElementalDungeonInfo,
            AdPlacementStatus = reply.AdPlacementStatus,
            InboxItemCount = reply.InboxItemCount,
            DisplayName = reply.DisplayName,
            CreateTime = reply.CreateTime,
            UtcOffset = reply.UtcOffset,
        };

    private IEnumerable<string> Changes(State before, State after)
    {
        var text = new MessageText(server.Clock.UnixTime, withDetails: true);
        var changes = text.Changes(before.Stored, after.Stored)
            .Concat(text.Changes(before.Clan, after.Clan))
            .ToLookup(change => Cards.IsMatch(change));
        if (changes[true].Any())
            yield return "cards " + string.Join(", ", changes[true].Select(change => Cards.Replace(change, " ")));
        foreach (var change in changes[false])
            yield return change;
        if (before.Role != after.Role)
            yield return $"{before.Role} > {after.Role}";
    }

    private List<State> ReadAll() => Realm.Transact(() => _players.ConvertAll(entry => Read(entry.Client.Id)));

    private State Read(string id)
    {
        var record = Realm.Db.Bytes($"SELECT record FROM accounts WHERE id = {id}")!;
        // Most steps change one player, and parsing takes longest.
        if (!_records.TryGetValue(id, out var known) || !known.Bytes.AsSpan().SequenceEqual(record))
            _records[id] = known = (record, DbPlayer.Parser.ParseFrom(record));
        // The clan is stored elsewhere.
        var member = new PlayerRecord(Realm, id, [])
        {
            Name = "",
            IsCpu = false,
            CreateTimeUtc = 0,
            UtcOffset = 0,
            LastLogin = 0,
        };
        return new(known.Stored, ClanStore.InfoFor(member), ClanStore.ClanOf(member)?.RoleOf(id) ?? ClanMemberRole.NotMember);
    }

    /// <summary>Only in clans that have humans in them.</summary>
    private List<string> ChatSince(long lastEntry) =>
        Realm.Transact(() =>
            Realm.Db.Query(
                $"SELECT entry FROM chat WHERE id > {lastEntry} AND clan IN (SELECT clan FROM members JOIN accounts ON id = player WHERE NOT is_cpu) ORDER BY id",
                row => Describe(PlinxClientMessage.Parser.ParseFrom(row.GetFieldValue<byte[]>(0)))
            )
        );

    /// <summary>Many facts get a line each, so that one that changes leaves the others as they are.</summary>
    private void Write(string step, List<string> facts)
    {
        var line = facts.Count == 0 ? step : $"{step} | {string.Join(", ", facts)}";
        if (line.Length <= MaxLineLength)
            Lines.Add(Clean(line));
        else
            Lines.AddRange([Clean(step), .. facts.Select(fact => "    " + Clean(fact))]);
    }

    private string Clean(string text)
    {
        foreach (var (name, client) in _players)
            text = text.Replace("u_" + client.Id, name).Replace(client.Id, name);
        return Nameless.Replace(text, "*");
    }
}
