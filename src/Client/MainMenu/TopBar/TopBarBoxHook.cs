using Brightoak.UI;

/// <summary>The parts of one resource box, for a <see cref="TopBarBoxInstance"/> to drive. A box has only those that it needs.</summary>
public class TopBarBoxHook : Component
{
    public const float BoxHeight = 56;

    public Label? PrimaryText;
    public Label? SecondaryText;
    public Label? IconText;
    public ScalingButton? Button;
    public UiImage? ProgressBar;
    public UiImage? IconImage;

    public ClockTimer? Timer { get; protected set; }

    public UiRect? PrimaryTextRectTransform => PrimaryText?.Object.Rect;

    /// <summary>Fills the hook's rectangle with an icon and a count, and returns the part that holds them.</summary>
    /// <param name="canAdd">Makes the box a button with a plus sign.</param>
    public UiRect BuildPurse(string? icon, bool canAdd = false)
    {
        var face = canAdd ? BuildButton() : Object.Rect;
        face.Background("purse").Stretch(BoxHeight / 2, 6, 0, 6);
        IconImage = face.Image(icon, 62).At(Anchor.Left, -3);
        if (canAdd)
            face.Image("tag_green", 38).At(Anchor.Right, -4).Object.Rect.Image("icon_add", 26);
        PrimaryText = face.Number().FontSize(28).Stretch(54, 6, canAdd ? 46 : 12, 6);
        return face;
    }

    /// <summary>A level badge with the bar of experience beside it.</summary>
    public void BuildLevel()
    {
        var face = BuildButton();
        var frame = face.Background("bar_frame").Stretch(44, 7, 0, 7).Object.Rect;
        ProgressBar = frame.Box("Track").Stretch(4).Background("bar_blue");
        ProgressBar.Object.Rect.Pivot = new Vec2(0, 0.5f);
        PrimaryText = frame.Number().FontSize(24).Stretch(26, 0, 10, 0);
        IconImage = face.Image("button_gold", 68, 70).At(Anchor.Left, 0, -2);
        IconText = IconImage.Object.Rect.Number().FontSize(38).Stretch(8, 2, 8, 10);
    }

    public virtual void SetOnButtonClicked(Action callback) => Button?.OnClick.Add(callback);

    public virtual void SetEnableModifierUI(bool enable) { }

    private UiRect BuildButton()
    {
        Button = Object.Rect.Tappable().Stretch();
        return Button.Face();
    }
}
