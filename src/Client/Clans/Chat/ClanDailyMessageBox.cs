/*
 * Shows a message on one unwrapped line behind a clipping mask and slides it back and forth in
 * time when it does not fit. SetMessage and Adjust just raise a flag; the next OnUpdate calls
 * AdjustText, which measures the text against the mask and rebuilds the looping tween.
 */
using Brightoak.UI;

/// <summary>The clan's message in one line, which scrolls when it is too long.</summary>
public class ClanDailyMessageBox : Component, ITemplate
{
    /// <summary>
    /// Seconds per unit of overflow, so the pace is the same for any length: 300 units too many
    /// take 3 seconds.
    /// </summary>
    private const float ScrollSpeed = 0.01f;
    private const float PauseSeconds = 2;

    private UiRect _clanMessageMask = null!;
    private Label _clanMessageText = null!;
    private Tween? _scrollTextSequence;
    private float _textOverflowWidth;
    private bool _adjustmentPending;

    public void Build(UiRect root)
    {
        root.Backed(PanelStyle.Highlight).Image("icon_scroll", 48).At(Anchor.Left, 12, 2);
        _clanMessageMask = root.Box("Mask").Stretch(70, 0, 18, 4);
        _clanMessageMask.Object.Add<ClipRect>();
        _clanMessageText = _clanMessageMask.PlayerText().FontSize(26).Left();
        _clanMessageText.Wrap = false;
        // With the pivot on the left, position 0 shows the start of the text and -overflow its
        // end.
        _clanMessageText.Object.Rect.Pivot = new Vec2(0, 0.5f);
    }

    public void SetMessage(string newMessage)
    {
        _clanMessageText.Text = newMessage.ReplaceLineEndings(" ");
        Adjust();
    }

    public void Adjust() => _adjustmentPending = true;

    public void AdjustText()
    {
        var overflow = _clanMessageText.PreferredSize().x - _clanMessageMask.Size.x;
        // The same overflow needs no new tween, so a running scroll is not thrown back to its
        // start.
        if (overflow == _textOverflowWidth)
            return;
        _textOverflowWidth = overflow;
        var label = _clanMessageText.Object.Rect;
        label.SizeDelta = new Vec2(MathF.Max(0, overflow), 0);
        label.AnchoredPosition = Vec2.Zero;
        // Stopped before a new one is made, or two tweens would move the same label.
        _scrollTextSequence?.Kill();
        if (overflow <= 0)
            return;
        _scrollTextSequence = new Sequence()
            .AppendInterval(PauseSeconds)
            .Append(Tween.AnchoredPosition(label, new Vec2(-overflow, 0), overflow * ScrollSpeed).Eased(Ease.Linear))
            .AppendInterval(PauseSeconds)
            .Loops(-1);
    }

    protected override void OnUpdate()
    {
        if (!_adjustmentPending)
            return;
        _adjustmentPending = false;
        AdjustText();
    }

    protected override void OnDestroyed() => _scrollTextSequence?.Kill();
}
