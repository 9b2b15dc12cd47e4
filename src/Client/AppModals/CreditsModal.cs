/*
 * Rolls a column of titles and texts upward over a fading backdrop. OnStart places the column
 * below the view at zero opacity, and OnUpdate then moves and fades it on each frame. The sign of
 * _fadeVel is the state they share: a tap, the back key or the end of the roll turns it negative,
 * and OnUpdate closes the modal once the fade has run out.
 */
using Brightoak.UI;

/// <summary>Rolls the credits up the screen. A tap fades them out, and a second one closes them at once.</summary>
public class CreditsModal : Modal, ITemplate, IPointerDown
{
    private const float UnitsPerSecond = 180;

    private static readonly string[] s_sections = ["game", "art", "software", "thanks"];

    private UiImage _backgroundImage = null!;
    private UiRect _content = null!;
    private UiGroup _canvasGroup = null!;
    /// <summary>
    /// Linear progress from 0 to 1; the opacity is its square, so half way through it is 0.25.
    /// </summary>
    private float _fade;
    private float _fadeVel = 1;

    public static CreditsModal Open() => OpenModal<CreditsModal>();

    public void Build(UiRect root)
    {
        var panel = BareFrame();
        _canvasGroup = root.Group();
        _backgroundImage = panel.Background("bg_night");
        _backgroundImage.CatchesPointer = true;
        panel.Wash(Theme.Ink.WithAlpha(0.45f));

        _content = panel.Column(Theme.Gap).Width(680).At(Anchor.Top);
        _content.Image("logo", 560, 350);
        foreach (var section in s_sections)
        {
            _content.Spacer(50);
            _content.Title(AppTexts.General($"credits:{section}_title")).Tinted(Theme.Gold);
            _content.Body(AppTexts.General($"credits:{section}"));
        }
    }

    public void AddHeadline(string text) => _content.Literal(TextRole.Title, text).FontSize(50).Height(100);

    public void AddText(string text) => _content.Literal(TextRole.Body, text).FontSize(30);

    public void OnPointerDown(PointerEvent e) => OnBackPressed();

    public override void OnBackPressed()
    {
        // A negative speed means that the fade-out is already running, so this second request
        // closes without waiting for it.
        if (_fadeVel < 0)
            OnClosePressed();
        else
            _fadeVel = -1;
    }

    // The credits don't slide, so the base class's start and update are left out.
    protected override void OnStart()
    {
        _content.AnchoredPosition = new Vec2(0, -1.1f * _backgroundImage.Object.Rect.Size.y);
        _canvasGroup.Alpha = 0;
    }

    protected override void OnUpdate()
    {
        // Caps the step, so that one long frame moves the column by at most 18 units and the fade
        // by 0.1.
        var dt = MathF.Min(Clock.UnscaledDelta, 0.1f);
        _fade = Math.Clamp(_fade + dt * _fadeVel, 0, 1);
        _canvasGroup.Alpha = _fade * _fade;
        _content.AnchoredPosition += new Vec2(0, UnitsPerSecond * dt);
        if (_content.AnchoredPosition.y >= _content.Size.y)
            _fadeVel = -1;

        // The sign has to be tested too, because _fade is also near 0 in the first frames of the
        // fade-in.
        if (_fadeVel < 0 && _fade < 0.01f)
            OnClosePressed();
        else
            HandleBackKey();
    }
}
