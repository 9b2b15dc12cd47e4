/*
 * Fades a title and a level number in and out on one timeline that drives the alpha of their
 * common group. Show sets the texts and starts the timeline, which OnUpdate advances through
 * UpdateUi. Build has to come first, because the timeline's callback writes to the group created
 * there.
 */
using Brightoak.UI;

/// <summary>The level's title and number, which fade in and out at the start of a battle.</summary>
public sealed class LevelInfoUi : LevelUi.LevelUiBase, ITemplate
{
    private readonly TimelineAnim _levelTitleAnim;
    private Label _levelTitleText = null!;
    private Label _levelTitleLevelText = null!;
    private UiGroup _group = null!;

    public LevelInfoUi()
    {
        _levelTitleAnim = new TimelineAnim(anim => _group.Alpha = anim.GetValue(0));
        // Stays invisible for half a second, fades in until 2.5, holds until 5.5 and is gone at
        // 6.5.
        _levelTitleAnim.AddKey(0, 0.5f, 0);
        _levelTitleAnim.AddKey(0, 2.5f, 1);
        _levelTitleAnim.AddKey(0, 5.5f, 1);
        _levelTitleAnim.AddKey(0, 6.5f, 0);
    }

    public void Build(UiRect root)
    {
        root.Sized(Theme.ScreenWidth, 124).At(Anchor.Top, 0, -190).AsColumn(-4, Anchor.Center).Padding(80, 0, 80, 0);
        root.Background("hud_sheen").Tinted(Theme.Ink.WithAlpha(0.7f));
        _levelTitleLevelText = root.Number().FontSize(28).Tinted(Theme.Gold);
        _levelTitleText = root.Literal(TextRole.Title);
        _group = root.Group();
        _group.Alpha = 0;
    }

    public void Show(string title, int level)
    {
        _levelTitleAnim.Start();
        // A level below 1 leaves the number empty and shows the title alone.
        _levelTitleLevelText.Text = level >= 1 ? $"Level {level}" : "";
        _levelTitleText.Text = title;
    }

    public void UpdateUi() => _levelTitleAnim.Update();

    protected override void OnUpdate() => UpdateUi();
}
