/*
 * Shows one win as a star. Build makes a faint and a full image, and SetCompleted enables just one
 * of the two.
 */
using Brightoak.UI;

/// <summary>One of the wins that an opponent takes.</summary>
public class BotBattleCompletionTick : Component, ITemplate
{
    private UiImage _empty = null!;
    private UiImage _completed = null!;

    public void Build(UiRect root)
    {
        root.Sized(40, 40);
        _empty = root.Image("icon_star", 40).Tinted(Theme.Ink.WithAlpha(0.3f));
        _completed = root.Image("icon_star", 40);
    }

    public void SetCompleted(bool completed)
    {
        _empty.Enabled = !completed;
        _completed.Enabled = completed;
    }
}
