using Brightoak.Server;
using Session;

/// <summary>
/// Random input over an unreliable network. <c>BRIGHTOAK_MONKEY=inputs,seed[,account[,oneIn]]</c> sets up a longer run. A fault does not end
/// the run: the game is restarted if need be, and each fault is reported once, with the steps that led to it.
/// </summary>
public sealed partial class MonkeyTests : GuidedTest
{
    private const int ShortRun = 150;
    private const int TrailLength = 60;

    private static readonly string[] s_setting = Environment.GetEnvironmentVariable("BRIGHTOAK_MONKEY")?.Split(',') ?? [];

    private readonly Queue<string> _trail = [];
    private readonly HashSet<string> _faults = [];
    private readonly SortedSet<string> _visited = [];
    private Random _random = null!;
    private UnreliableTransport _network = null!;
    private int _input;

    public static TheoryData<SampleAccount> Accounts =>
        s_setting is [_, _, var account, ..] ? [Enum.Parse<SampleAccount>(account)] : [SampleAccount.MidGame, SampleAccount.Veteran];

    [Theory]
    [MemberData(nameof(Accounts))]
    public void RandomInputBreaksNothing(SampleAccount account)
    {
        var inputs = s_setting is [var count, ..] ? int.Parse(count) : ShortRun;
        var seed = s_setting is [_, var number, ..] ? int.Parse(number) : 1;
        // The short run makes so few calls that one in twenty would seldom hit any.
        var oneIn = s_setting switch
        {
            [] => 3,
            [_, _, _, var rate] => int.Parse(rate),
            _ => 20,
        };
        _random = new Random(seed);
        Start(account);
        _bookedMatches.UnionWith(BookedMatches());
        SessionClient.Transport = _network = new UnreliableTransport(
            SessionClient.Transport,
            Server,
            new Random(seed),
            oneIn,
            Note,
            OnReply
        );
        EngineLog.Received += OnLogLine;

        for (_input = 0; _input < inputs; _input++)
        {
            WaitForTurn();
            CheckProgress();
            CheckInventory();
            CheckScreen();
            LeaveLongBattle();
            if (s_setting.Length > 0)
                JumpToSample(account);
            Act();
            Pass(_random.Next(4) == 0 ? _random.Next(3) : _random.Next(8, 24));
        }

        EngineLog.Received -= OnLogLine;
        ClaimErrors();
        if (s_setting.Length > 0)
        {
            Console.WriteLine($"Visited: {string.Join(' ', _visited)}\nCalled: {string.Join(' ', Calls.Distinct().Order())}");
            foreach (var (excuse, times) in _excused)
                Console.WriteLine($"Excused {times} times: {excuse}");
        }
        Assert.True(_faults.Count == 0, $"Seed {seed} found:\n{string.Join('\n', _faults)}");
    }

    private void Pass(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            _network.Update();
            EngineHost.Step();
        }
    }

    private void Note(string step)
    {
        _trail.Enqueue($"{_input}: {step}");
        if (_trail.Count > TrailLength)
            _trail.Dequeue();
    }

    private void Report(string fault, string details = "")
    {
        if (_faults.Add(fault))
            Console.WriteLine($"FAULT {fault}\n{details}\n  in {Place}, after\n    {string.Join("\n    ", _trail)}");
    }
}
