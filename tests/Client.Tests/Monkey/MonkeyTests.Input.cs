using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Server;
using Gesture = TutorialUI.HandAnim.Gesture;

public sealed partial class MonkeyTests
{
    private const int InputsPerBattle = 8;
    private const int InputsPerSample = 50;

    private static readonly Vec2i[] s_screenSizes =
    [
        new(540, 960),
        new(360, 640),
        new(405, 900),
        new(1080, 1920),
        new(300, 1000),
        new(608, 1080),
    ];
    private static readonly string[] s_words = ["Oak", "Bright Oaks", "<b>{0}", " ", "12", "Åsa ☃", new('w', 300)];

    private readonly Dictionary<string, int> _uses = [];
    private int _inputsInBattle;
    private int _nextJump;

    private void Act()
    {
        switch (_random.Next(200))
        {
            case < 2:
                var hours = _random.Next(4) == 0 ? _random.Next(24, 200) : _random.Next(1, 9);
                Note($"{hours} hours pass");
                Server.Clock.Advance(TimeSpan.FromHours(hours));
                _isClientBehind = true;
                break;
            case < 4:
                var size = ((NoRenderDevice)EngineHost.Device).ScreenSize = s_screenSizes[_random.Next(s_screenSizes.Length)];
                Note($"resize to {size}");
                break;
            case < 12:
                Note("Escape");
                Mouse.Tap(Key.Escape);
                break;
            case < 18:
                Note("tap anywhere");
                Mouse.Click(AnyPoint());
                break;
            case < 28:
                Mouse.Drag(Aim("drag"), _random.Next(2) == 0 ? AnyPoint() : Aim("to"));
                break;
            case < 34:
                Mouse.Press(Aim("hold"));
                Pass(_random.Next(15, 50));
                Mouse.Release();
                break;
            case < 42 when PickTarget() is { } target:
                Note($"wheel over {PathOf(target)}");
                Mouse.Scroll(target, _random.Next(-12, 7));
                break;
            case < 50:
                var point = Aim("double tap");
                Mouse.Click(point);
                Pass(_random.Next(4));
                Mouse.Click(point);
                break;
            case < 120 when TutorialUI.TutorialUI.Instance is not null && Hand.CurrentGesture != Gesture.None:
                Note("follow the tutorial's hand");
                var (from, to) = (Hand.From, Hand.To);
                Mouse.Press(from);
                Pass(Hand.CurrentGesture == Gesture.Hold ? 60 : 1);
                Mouse.MoveTo(to);
                Mouse.Release();
                break;
            default:
                Tap();
                break;
        }
    }

    private void Fidget()
    {
        if (_random.Next(2) == 0)
        {
            Note("Escape while waiting");
            Mouse.Tap(Key.Escape);
        }
        else
        {
            Mouse.Click(Aim("tap while waiting"));
        }
    }

    /// <summary>Now and then opens a sample state from the menu, because chance alone seldom finds the screens that lie deepest.</summary>
    private void JumpToSample(SampleAccount account)
    {
        if (_input < _nextJump || !IsIdleInMenu || TutorialRunner.Instance.TutorialInProgress())
            return;
        _nextJump = _input + InputsPerSample;
        var samples = AppSamples
            .All.Where(sample =>
                Enum.Parse<SampleAccount>(sample.Account) is var needed
                && needed >= SampleAccount.MidGame
                && needed <= account
                && PlayerScreens().IsMatch(sample.Name)
                // The menu leads to friendly matches only from the chat of the player's clan.
                && (Player.IsClanMember || !sample.Name.StartsWith("friendly-"))
            )
            .ToList();
        if (samples.Count == 0)
            return;
        var (name, _, open) = samples[_random.Next(samples.Count)];
        Note($"open the sample {name}");
        try
        {
            open();
        }
        catch (Exception exception)
        {
            // Some samples need an event or an offer that the calendar has passed.
            Note($"the sample fails: {exception.Message}");
            Restart();
        }
        Pass(20);
        WaitForTurn();
    }

    // Samples that open a screen as the game would, without made-up data.
    [GeneratedRegex(
        "^(world-map|area-map|dungeon|expeditions|arena|friendly-list|friendly-setup|wave-challenge|bot-battle|mega-boss|inventory-(stones|souls)|gear-slot|shop-(voucher|event|pedlar|out-of-energy))$"
    )]
    private static partial Regex PlayerScreens();

    private void Tap()
    {
        var point = Aim("tap");
        Mouse.Click(point);
        if (Ui.Hit(point)?.Object.GetInParents<InputField>() is null)
            return;
        Mouse.Type(s_words[_random.Next(s_words.Length)]);
        if (_random.Next(2) == 0)
            Mouse.Tap(Key.Enter);
    }

    private Vec2 AnyPoint() => new(_random.Next(Screen.Width), _random.Next(Screen.Height));

    private Vec2 Aim(string gesture)
    {
        if (PickTarget() is not { } target)
        {
            Note($"{gesture} anywhere");
            return AnyPoint();
        }
        var path = PathOf(target);
        _uses[path] = _uses.GetValueOrDefault(path) + 1;
        Note($"{gesture} {path}");
        return TestMouse.CenterOf(target);
    }

    /// <summary>Draws a widget that a click can reach. Those used least are the most likely, which leads into the deep screens.</summary>
    private Component? PickTarget()
    {
        List<Component> parts = [];
        FindAll(parts);
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        return parts
            .Where(part =>
                part is IPointerClick and not SecretKnockButton && part.Transform is UiRect && screen.Contains(TestMouse.CenterOf(part))
            )
            .OrderBy(part => -Math.Log(1 - _random.NextDouble()) * (1 + _uses.GetValueOrDefault(PathOf(part))))
            .FirstOrDefault(TestMouse.CanReach);
    }

    private static string PathOf(Component widget)
    {
        var path = widget.Object.Name;
        for (var parent = widget.Transform.Parent; parent?.Parent is not null; parent = parent.Parent)
        {
            if (parent.Object.Name is not ("Row" or "Column" or "Panel" or "Face" or "Content" or "Viewport"))
                path = $"{parent.Object.Name}/{path}";
        }
        return path;
    }

    /// <summary>Ends a battle after a few inputs, so that the time goes into the menus. Half of the local ones are won, for their rewards.</summary>
    private void LeaveLongBattle()
    {
        if (ClientLevelScene.FindCurrentClientScene() is not { LevelGo.GameMode.IsGameOver: false } scene)
        {
            _inputsInBattle = 0;
            return;
        }
        if (++_inputsInBattle % InputsPerBattle != 0)
            return;
        if (
            ServerLevelScene.Instance?.LevelGo?.GameMode is { IsGameOver: false } mode
            && scene.LocalPlayer is { } player
            && _random.Next(2) == 0
        )
        {
            Note("win");
            mode.EndGame(player.Team, "Won by the test", false, GameOverProperties.ReasonType.Completed);
        }
        else if (!scene.IsObserver)
        {
            Note("concede");
            scene.LocalPlayer?.ConcedeDefeat();
        }
    }
}
