using Proto.Player;

namespace Brightoak.Server.Tests;

/// <summary>
/// Compares what happens to two players within eleven days, and five weeks later, with Diary.txt. After a change that is meant, run this class with
/// ACCEPT=1 and check the lines that differ against the rules before you commit them.
/// </summary>
public sealed partial class DiaryTests : ServerTest
{
    private readonly StepRandom _random = new();
    private readonly FakeLauncher _battles = new();
    private Diary _diary = null!;
    private Deeds _deeds = null!;
    private TestClient _anna = null!;
    private TestClient _ben = null!;

    /// <summary>She is in another clan.</summary>
    private TestClient _cleo = null!;

    [Fact]
    public void Anna_and_Ben_live_by_the_rules()
    {
        // To Thursday noon, four days before both a week and a month end. In Ben's time zone it is nine in the evening.
        Advance(15 * GameCalendar.Day);
        _diary = new(Server, _random);
        _diary.Lines.AddRange([
            "Anna is a veteran. Ben has played for some days, and his clock is nine hours ahead. Cleo is in another clan. Times are UTC.",
            "Behind a colon stands what the reply tells; behind a bar, or in the lines below, what has changed since the player's last step.",
            "Of most numbers that is the difference.",
            "",
        ]);
        _deeds = new(Server, _diary, _battles);
        _anna = _diary.Enter("Anna", SampleAccount.Veteran);
        _ben = _diary.Enter("Ben", SampleAccount.MidGame, 9 * GameCalendar.Hour);
        _cleo = _diary.Enter("Cleo", SampleAccount.MidGame);

        FoundClan();
        PlayLevels();
        UpgradeCards();
        _deeds.GiveProduct(_ben, "gems_1");
        Pass(hours: 4);
        CollectDailyRewards(_ben);
        CollectDailyRewards(_anna);
        CollectOtherRewards(_ben);
        CollectOtherRewards(_anna);
        Pass(20);
        // For Ben it is the same day, for Anna the next.
        CollectDailyRewards(_ben);
        CollectDailyRewards(_anna);
        BuyThings();
        Pass(24);
        PlayEvent();
        Pass(24);
        ChangeGear();
        BindSouls();
        ExploreDungeon();
        // A new week and a new month begin, and the event ends during a battle. The server has been started again.
        var late = _deeds.StartEventLevel(_anna, CampaignTable.LevelRef(CampaignTable.EventArea, 1), difficulty: 1);
        Server.Restart();
        Pass(13);
        _deeds.EndEventLevel(_anna, late);
        ReadMail();
        BuyDealsAgain();
        Pass(24);
        FightInArena();
        // Past Ben's midnight.
        Pass(15);
        _deeds.Fight("castle", _anna, _ben);
        Pass(2 * 24 + 9);
        PlayWithFriends();
        ChangeLooks();
        Pass(3 * 24);
        OpenClanChest();
        ChangeRoles();
        // To the first hours of another event, in the next season.
        Pass(5 * 7 * 24);
        ComeBack();

        _diary.Lines.AddRange(["", $"Answered without an error record: {string.Join(", ", _diary.WithoutErrorRecord)}"]);
        AcceptedText.Check("Diary.txt", _diary.Lines);
    }

    protected override ServerOptions Configure(ServerOptions options) =>
        options with
        {
            Random = _random,
            Clock = new CalendarClock(options.Clock),
            Launcher = _battles,
            BotWait = TimeSpan.Zero,
        };

    private void Pass(int hours)
    {
        Advance(hours * GameCalendar.Hour);
        _diary.Lines.Add("");
        _cleo.LogIn();
        _diary.Skip(_cleo);
        _deeds.LogIn(_anna);
        _deeds.LogIn(_ben);
    }

    private void Do(TestClient player, string path, IMessage? request = null, string? about = null) =>
        _diary.Call(player, path, request, about);
}
