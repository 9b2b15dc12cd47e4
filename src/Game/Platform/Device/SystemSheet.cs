using System.Collections;
using Brightoak.UI;

/// <summary>
/// Stands in for the operating system's alerts. It lies above the busy spinner, outside the list of modals, and works while game
/// time stands still. Every button closes the sheet and then runs its action.
/// </summary>
public sealed class SystemSheet : Component
{
    /// <param name="IsCancel">Whether Escape chooses it.</param>
    public sealed record Choice(string Text, Action? OnChosen = null, bool IsCancel = false);

    private const int SortingOrder = BusySpinner.SortingOrder + 1000;
    private const float MaxMessageHeight = 760;

    private static readonly List<SystemSheet> s_open = [];

    private readonly List<ScalingButton> _buttons = [];
    private UiRect _panel = null!;
    private Label _message = null!;
    private Choice? _cancel;

    static SystemSheet() => EngineHost.OnReset(s_open.Clear);

    /// <summary>The topmost sheet, or null.</summary>
    public static SystemSheet? Current => s_open.LastOrDefault();

    public static bool IsShowing => s_open.Count > 0;

    public string Message => _message.Text;

    /// <summary>In the order of the choices.</summary>
    public IReadOnlyList<ScalingButton> Buttons => _buttons;

    /// <param name="choices">The first is the primary one.</param>
    public static SystemSheet Show(string title, string message, params Choice[] choices)
    {
        var sheet = Open(title, message);
        sheet.AddButtons(choices);
        return sheet;
    }

    /// <summary>Asks for a line of text. Cancelling calls nothing.</summary>
    public static SystemSheet Prompt(string title, string message, string confirmText, Action<string> onConfirmed)
    {
        var sheet = Open(title, message);
        var input = sheet._panel.Input();
        var confirm = new Choice(confirmText, () => onConfirmed(input.Text));
        sheet.AddButtons([confirm, new(LocalizationEntries.UI_CANCEL.GetLocalizedString(), IsCancel: true)]);
        input.Submitted.Add(_ => sheet.Close(confirm.OnChosen));
        Ui.Select(input.Object);
        return sheet;
    }

    /// <summary>Closes the sheet and runs the action after some real seconds, unless a button is pressed first.</summary>
    public SystemSheet CloseAfter(float seconds, Action onElapsed)
    {
        Run(Countdown());
        return this;

        IEnumerator Countdown()
        {
            yield return Wait.RealSeconds(seconds);
            Close(onElapsed);
        }
    }

    protected override void OnUpdate()
    {
        if (_cancel is null || Current != this || !Keys.Down(Key.Escape))
            return;
        // Otherwise the same press would also reach what lies below.
        Keys.Swallow();
        Close(_cancel.OnChosen);
    }

    protected override void OnDestroyed() => s_open.Remove(this);

    private static SystemSheet Open(string title, string message)
    {
        var root = NewUi(nameof(SystemSheet), Init.Instance?.Transform).Rect;
        var canvas = root.MakeCanvas(Layers.UiModal);
        canvas.Camera = Init.Instance?.UIModalCamera ?? Camera.Main;
        canvas.SortingOrder = SortingOrder + s_open.Count;
        root.Blocker();
        root.Wash(Theme.Ink.WithAlpha(0.7f));

        var sheet = root.Object.Add<SystemSheet>();
        sheet._panel = root.Panel(PanelStyle.Framed, Theme.Gap).Width(Theme.ModalWidth).Padding(48, 92, 48, 48).At(Anchor.Center);
        sheet._panel.Ribbon(null, out var titleLabel, Tone.Blue, Theme.ModalWidth - 130).At(Anchor.Top, 0, 38);
        titleLabel.SetNonLocalizedText(title);
        sheet._panel.ScrollList(out var content).FitContent(MaxMessageHeight);
        sheet._message = content.PlayerText();
        sheet._message.Text = message;
        s_open.Add(sheet);
        return sheet;
    }

    private void AddButtons(Choice[] choices)
    {
        _cancel = choices.FirstOrDefault(static choice => choice.IsCancel);
        var row = _panel.Row(Theme.GapLarge);
        foreach (var choice in choices)
        {
            var button = row.Button(_buttons.Count == 0 ? ButtonRole.Confirm : ButtonRole.Neutral, null, () => Close(choice.OnChosen));
            button.CaptionLabel().SetNonLocalizedText(choice.Text);
            // The primary button stands rightmost, as in the message boxes.
            button.Transform.SiblingIndex = 0;
            _buttons.Add(button);
        }
    }

    private void Close(Action? then)
    {
        if (!s_open.Remove(this))
            return;
        Destroy(Object);
        then?.Invoke();
    }
}
