using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Desktop;
using Brightoak.Server;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proto;
using Proto.Player;
using Session;

/// <summary>
/// Reads the sample screens, presses everything on them twice, and compares all that with a text file. After a change that is meant, run
/// <c>ACCEPT=1 ./test Client Presses</c> and look at the difference before you commit it.
/// </summary>
public abstract partial class PressTest : AppTest
{
    /// <summary>The developers' own screens, those in a battle, and those that wait for an answer or for art.</summary>
    [GeneratedRegex(
        "^(qa|dev|bot[12]|animations|research|performance|skeleton|split|watch|panel|soak|hud|menu-widgets|two-accounts|cloud"
            + "|(card|spell)-level-up|battle|loading|map-download|menu-newcomer)"
    )]
    private static partial Regex LeftOut { get; }

    /// <summary>So long that an animation takes few frames.</summary>
    private const float FrameTime = 0.1f;

    /// <summary>After so many frames without a change every animation has ended, and lists that fill over several frames are full.</summary>
    private const int FramesToSettle = 10;

    /// <summary>What no other file takes is in Menu.txt.</summary>
    private static readonly (string File, string Samples)[] s_files =
    [
        ("Clans.txt", "clan"),
        ("Events.txt", "event|wave|bot-battle|mega-boss|quests|trophy|bonus"),
        ("Gear.txt", "gear|inventory"),
        ("Heroes.txt", "inspect|soul|collection"),
        ("Loadouts.txt", "loadout"),
        ("Modes.txt", "world-map|area-map|dungeon|expeditions|almanac|arena|friendly|matchmaking|replay"),
        ("Offers.txt", "shop-(popup|pack|plan|deal|event|pedlar)"),
        ("Rewards.txt", "chest|prize|player-level|card|spell-level|result|level-"),
        ("Shop.txt", "shop"),
    ];

    private readonly RecordingOutput _sound = new();
    private readonly StepRandom _random = new();
    private readonly List<string> _lines = [];

    /// <summary>What the server and the device have stored when a sample opens.</summary>
    private DbPlayer _account = new();
    private SaveGame _save = new();

    /// <summary>The last line of all clans' chats, and how far the player had read.</summary>
    private (long LastLine, long Read) _chatAtFirst;

    /// <summary>The account that the server was started for.</summary>
    private string? _served;

    /// <summary>Whether the server has more to forget than an account.</summary>
    private bool _isServerSpent;
    private (string Name, string Account, Action Open) _sample;

    private Realm Realm => Server.Server.Realm;

    protected PressTest()
    {
        EngineHost.Start(new SteppedClock(FrameTime), Mouse, new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), _sound);
        EngineHost.SkipsDrawing = true;
        SessionClient.Transport = _network = new HeldTransport(SessionClient.Transport);
        AppSamples.PrepareAccount = static _ => { };
        LoseReply = (path, body) =>
        {
            NoteCall(path, body);
            return false;
        };
    }

    /// <param name="file">The accepted text, beside the tests.</param>
    protected void PressEverything(string file)
    {
        // Those of one account share a server.
        var samples = AppSamples.All.Where(sample => FileOf(sample.Name) == file).OrderBy(static sample => sample.Account).ToList();
        foreach (var sample in samples)
        {
            _sample = sample;
            _lines.Add($"# {sample.Name}");
            PressAll();
            _lines.Add("");
        }
        PressAppeared();
        foreach (var state in s_states)
            SeeInState(state, samples);
        Assert.DoesNotContain(ClaimErrors(), static error => !ExpectedError.IsMatch(error));
        AcceptedText.Check(file, _lines);
        AcceptedText.Check($"Layouts/{file}", _layouts);
    }

    /// <summary>Null for a sample that is left out.</summary>
    internal static string? FileOf(string sample) =>
        LeftOut.IsMatch(sample) ? null : s_files.FirstOrDefault(entry => Regex.IsMatch(sample, $"^({entry.Samples})")).File ?? "Menu.txt";

    /// <summary>Restarts the game with what the account and the device had stored at first.</summary>
    private void OpenAfresh()
    {
        if (_served != _sample.Account || _isServerSpent)
        {
            _random.Begin(_sample.Account);
            if (_served != _sample.Account)
            {
                if (_served is not null)
                    Server.Dispose();
                StartServer(
                    Enum.Parse<SampleAccount>(_sample.Account),
                    // Nobody is there to play a match.
                    options => options with { Random = _random, BotWait = TimeSpan.FromHours(1) }
                );
            }
            Server.StartOver();
            Server.Clock.Advance(_daysBefore);
            _served = _sample.Account;
            _chatAtFirst = Realm.Transact(() =>
                (
                    Realm.Db.Number($"SELECT max(id) FROM chat"),
                    Realm.Db.Number($"SELECT chat_read FROM accounts WHERE id = {Server.PlayerId}")
                )
            );
            _isServerSpent = false;
            _account = Server.Player();
            if (_save.Version == 0)
                _save = SaveGame.Load().Clone();
        }
        else
        {
            Server.Edit(stored => Overwrite(stored, _account));
        }
        TakeState();
        Overwrite(SaveGame.Load(), _save);
        SampleLogin.Use(Server);

        _random.Begin(_sample.Name);
        Rng.Seed(1);
        var last = Init.Instance;
        last?.ShutDown();
        Scenes.CancelLoads();
        Assert.True(DevScenes.TryOpen(_sample.Name));
        Until(() => Init.Instance is { } root && root != last && Init.IsItSasfe && Player.IsLoggedIn);
        WaitForMenu();
        WaitUntilIdle();
        HoldBanners();
        Settle();
        _storedAtFirst = Server.Player();
        _savedAtFirst = Saved();
    }

    /// <summary>Puts back what a press has changed in the inventory or in the save, which most of them leave at. Returns false if there is more.</summary>
    private bool RestoreInPlace()
    {
        var stored = Server.Player();
        stored.Inventory = _storedAtFirst.Inventory;
        if (!stored.Equals(_storedAtFirst))
            return false;
        Server.Edit(player => Overwrite(player.Inventory, _storedAtFirst.Inventory));
        Player.UpdateInventoryByServer(_storedAtFirst.Inventory.Clone(), "Restored");
        var saved = _savedAtFirst.Clone();
        saved.PlayTime = SaveGame.Load().PlayTime.Clone();
        saved.Analytics = SaveGame.Load().Analytics.Clone();
        Overwrite(SaveGame.Load(), saved);
        return true;
    }

    /// <summary>Keeps the parts of the message, because the game holds on to them.</summary>
    private static void Overwrite(IMessage target, IMessage source)
    {
        foreach (var field in target.Descriptor.Fields.InDeclarationOrder())
        {
            if (
                field is { IsRepeated: false, FieldType: FieldType.Message }
                && field.Accessor.GetValue(target) is IMessage part
                && field.Accessor.GetValue(source) is IMessage wanted
            )
                Overwrite(part, wanted);
            else
                field.Accessor.Clear(target);
        }
        var rest = source.Descriptor.Parser.ParseFrom(source.ToByteString());
        foreach (var field in target.Descriptor.Fields.InDeclarationOrder())
        {
            if (field is { IsRepeated: false, FieldType: FieldType.Message } && field.Accessor.GetValue(target) is IMessage)
                field.Accessor.Clear(rest);
        }
        target.MergeFrom(rest.ToByteString());
    }
}
