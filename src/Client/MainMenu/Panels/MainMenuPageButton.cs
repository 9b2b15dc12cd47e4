using Brightoak.UI;

/// <summary>A column's button in the bottom bar. The scene places, scales and lifts it.</summary>
public class MainMenuPageButton : InvisibleButton, ITemplate
{
    private const float PressedScale = 0.85f;

    public LocalizedRichText Caption = null!;
    public UiImage Image = null!;
    public UiRect Hitbox = null!;
    public UiRect ScalingRoot = null!;
    public Sprite? Icon;
    public LocalizationGlobals.LocalizedKey? Title;

    private ZQBadge _badge = null!;
    private float _selectionScale = 1;
    private float _downScale = 1;

    public void Build(UiRect root)
    {
        root.Sized(140, Theme.BottomBarHeight).At(Anchor.Left).Pivot = new Vec2(0.5f, 0.5f);
        Hitbox = root.Blocker().Sized(140, Theme.BottomBarHeight).Object.Rect;
        ScalingRoot = root.Box("Face").Sized(96, 96);
        Image = ScalingRoot.Image("icon_swords", 92).At(Anchor.Center, 0, -2);
        _badge = ScalingRoot.Badge(size: 38);
        Caption = root.Text(TextRole.Number).FontSize(34).Sized(190, 44).At(Anchor.Bottom, 0, 4);
        SetClickSfx(Sfx.Tab);
    }

    public void Setup() => SetOriginal();

    /// <summary>Shows the column's own icon and caption, in place of those for going back.</summary>
    public void SetOriginal()
    {
        Image.Sprite = Icon;
        Caption.SetLocalizationReference(Title);
    }

    public void AddBadgeCondition(ZQBadgeCountGetter newGetter, ZQBadgeCountGetter infoGetter)
    {
        _badge.AddNewGetter(newGetter);
        _badge.AddInfoGetter(infoGetter);
    }

    public void SetSelectionScale(float scale)
    {
        _selectionScale = scale;
        SetDownScale(_downScale);
    }

    public void SetSelectionOffset(float offset) => ScalingRoot.AnchoredPosition = new Vec2(0, offset);

    public override void OnPointerDown(PointerEvent e)
    {
        if (!Interactable)
            return;

        base.OnPointerDown(e);
        SetDownScale(PressedScale);
    }

    // Also when not interactable: the focus may have come to rest on this button while it was held.
    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        SetDownScale(1);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (Interactable)
            base.OnPointerClick(e);
    }

    private void SetDownScale(float scale)
    {
        _downScale = scale;
        ScalingRoot.LocalScale = Vec3.One * (_downScale * _selectionScale);
    }
}
