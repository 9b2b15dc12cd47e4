/*
 * Shows a time as minutes and seconds, and rewrites the label when the whole second changes, not
 * on each call.
 */
using Brightoak.UI;

namespace LevelUi;

public sealed class LevelTimerUi : LevelUiBase, ITemplate
{
    /// <summary>
    /// Null until the first call, so that a time of 0 is written too.
    /// </summary>
    private int? _shownSeconds;

    public Label TimerText { get; private set; } = null!;

    public void Build(UiRect root)
    {
        root.Sized(190, 60).At(Anchor.Top, 0, -18);
        root.Background("purse").Stretch(24, 4, 0, 4);
        root.Image("icon_clock", 60).At(Anchor.Left);
        TimerText = root.Number().FontSize(34).Stretch(60, 4, 12, 4);
    }

    public void SetTimeMMSS(float seconds)
    {
        // The cast drops the fraction: 125.9 shows as 02:05. Minutes aren't split into hours, so
        // 3600 shows as 60:00.
        var whole = (int)seconds;
        if (whole == _shownSeconds)
            return;

        _shownSeconds = whole;
        TimerText.Text = $"{whole / 60:00}:{whole % 60:00}";
    }
}
