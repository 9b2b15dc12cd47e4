using static LocalizationGlobals;

namespace Brightoak.UI;

public static partial class Kit
{
    public static ScalingButton Button(
        this UiRect parent,
        ButtonRole role,
        LocalizedKey? caption,
        Action? onClick = null,
        ButtonSize size = ButtonSize.Normal,
        string? icon = null
    ) => parent.Tappable<ScalingButton>(onClick, caption?.Entry).Styled(role, caption, size, icon);

    /// <summary>A square button with an icon; without a role, the icon alone.</summary>
    public static ScalingButton IconButton(
        this UiRect parent,
        string icon,
        ButtonRole? role = ButtonRole.Neutral,
        float size = 76,
        Action? onClick = null
    )
    {
        var button = parent.Tappable<ScalingButton>(onClick, icon).Sized(size, size);
        var face = button.Face();
        if (role is { } known)
            AddPlate(button, known);
        else
            button.DimmedOverlay = face.Image(icon, size).Tinted(Theme.Ink.WithAlpha(0.55f)).At(Anchor.Center).Object;
        var image = role is null ? face.Image(icon, size).At(Anchor.Center) : face.Image(icon, size * 0.66f).At(Anchor.Center, 0, 3);
        if (role is null)
            image.Transform.SiblingIndex = 0;

        var margin = MathF.Max(0, Theme.MinHitSize - size) / 2;
        button._hitBoxLeftTopMargin = button._hitBoxRightBottomMargin = new Vec2(margin, margin);
        return button;
    }

    /// <summary>A button that shows what it costs, below its caption if it has one.</summary>
    public static ScalingButton PriceButton(
        this UiRect parent,
        LocalizedKey? caption,
        string? currencyIcon,
        out UiAmount price,
        Action? onClick = null,
        ButtonRole role = ButtonRole.Confirm,
        ButtonSize size = ButtonSize.Normal
    )
    {
        var button = parent.Tappable<ScalingButton>(onClick, caption?.Entry ?? "Price");
        var (width, height, fontSize) = Measures(size);
        AddPlate(button.Sized(width, caption is null ? height : height + 22), role);
        var face = button.Face().AsColumn(-6, Anchor.Center).Padding(16, 4, 16, 12);
        if (caption is not null)
            face.Text(TextRole.Number, caption).FontSize(fontSize * 0.82f);
        price = face.Amount(currencyIcon, fontSize * (caption is null ? 1.35f : 1.15f));
        return button;
    }

    /// <summary>A button with two looks, which <c>SetToggle</c> switches: green when on, and by default grey when off.</summary>
    public static ScalingButton ToggleButton(
        this UiRect parent,
        LocalizedKey on,
        LocalizedKey off,
        Action? onClick = null,
        ButtonSize size = ButtonSize.Small,
        Tone offTone = Tone.Grey
    )
    {
        var (width, height, fontSize) = Measures(size);
        var button = parent.Tappable<ScalingButton>(onClick, on.Entry).Sized(width, height);
        button.ToggleGroupOn = Look(Tone.Green, on);
        button.ToggleGroupOff = Look(offTone, off);
        button.SetToggle(false);
        return button;

        SceneObject Look(Tone tone, LocalizedKey caption)
        {
            var plate = button.Face().Background(tone.In("button")).Object;
            plate.Rect.Text(TextRole.Number, caption).FontSize(fontSize).Stretch(16, 4, 16, 12);
            return plate;
        }
    }

    /// <summary>A button without art, for rows, cards and tiles. Build its look in <see cref="Face"/>; it is as large as that.</summary>
    public static ScalingButton Tappable(this UiRect parent, Action? onClick = null, string? name = null) =>
        parent.Tappable<ScalingButton>(onClick, name);

    public static T Tappable<T>(this UiRect parent, Action? onClick = null, string? name = null)
        where T : ScalingButton, new()
    {
        var button = parent.Box(name ?? "Button").Object.Add<T>();
        button.Face();
        button._downScale = 0.96f;
        if (onClick is not null)
            button.OnClick.Add(onClick);
        return button;
    }

    /// <summary>The part of a button that holds its art and sinks when pressed. The first call builds it, after the hit box.</summary>
    public static UiRect Face(this ScalingButton button)
    {
        if (button.ScaledRoot is { } existing)
            return existing.Rect;

        var root = button.Object.Rect.AsColumn(0, Anchor.Center);
        button.HitboxOverride = root.Blocker();
        var face = root.Box("Face");
        face.Values().FlexibleHeight = 1;
        root.Values().FlexibleHeight = 0;
        root.Values().FlexibleWidth = MathF.Max(0, root.Values().FlexibleWidth);
        button.ScaledRoot = face.Object;
        return face;
    }

    /// <summary>Gives any button, also one of a derived class, the standard plate and caption.</summary>
    public static T Styled<T>(
        this T button,
        ButtonRole role,
        LocalizedKey? caption,
        ButtonSize size = ButtonSize.Normal,
        string? icon = null
    )
        where T : ScalingButton
    {
        var (width, height, fontSize) = Measures(size);
        AddPlate(button.Sized(width, height), role);
        var face = button.Face().AsRow(Theme.GapSmall).Padding(18, 4, 18, 12);
        if (icon is not null)
            face.Image(icon, height * 0.56f);
        face.Text(TextRole.Number, caption).Named("Caption").FontSize(fontSize);
        return button;
    }

    public static LocalizedRichText CaptionLabel(this ScalingButton button) => button.Object.GetInChildren<LocalizedRichText>(true)!;

    public static void SetRole(this ScalingButton button, ButtonRole role) =>
        button.Object.GetInChildren<UiImage>(true)?.SetArt(((Tone)role).In("button")).Tinted(Color.White);

    /// <summary>Tints a button. Its plate turns white first, because a tint can only darken.</summary>
    public static void SetColor(this ScalingButton button, Color color)
    {
        // Pure red is harsher than anything else on a screen.
        if (color == Color.Red)
            button.SetRole(ButtonRole.Danger);
        else
            button.Object.GetInChildren<UiImage>(true)?.SetArt("button_white").Tinted(color);
    }

    public static T WithSound<T>(this T button, ButtonBase.Sfx sound)
        where T : ButtonBase
    {
        button.SetClickSfx(sound);
        return button;
    }

    /// <summary>A row of equally wide tabs, with the first selected.</summary>
    public static UiTabs Tabs(this UiRect parent, params LocalizedKey[] captions)
    {
        var row = parent.Row(6).Named("Tabs");
        var tabs = row.Object.Add<UiTabs>();
        foreach (var caption in captions)
            tabs.Add(row.Tab(caption));
        tabs.Select(0);
        return tabs;
    }

    /// <summary>One tab, for a row that has a controller of its own.</summary>
    public static UiTab Tab(this UiRect parent, LocalizedKey? caption, string? icon = null)
    {
        var tab = parent.Tappable<UiTab>(null, caption?.Entry).Height(72).Wide().WithSound(ButtonBase.Sfx.Tab);
        var face = tab.Face().AsRow(Theme.GapSmall).Padding(12, 4, 12, 4);
        tab.Background = face.Images(0, 0, "panel_dark", "tab_active").Stretch();
        if (icon is not null)
            face.Image(icon, 48);
        tab.Caption = face.Text(TextRole.Number, caption).FontSize(28);
        tab.Badge = face.Badge(size: 38).At(Anchor.TopRight, 2, 12);
        return tab;
    }

    /// <summary>An icon button with a caption across its lower edge.</summary>
    public static ScalingButton CaptionedButton(
        this UiRect parent,
        string icon,
        LocalizedKey caption,
        Action onClick,
        ButtonRole role = ButtonRole.Neutral
    )
    {
        var button = parent.IconButton(icon, role, 96, onClick);
        button.Face().Text(TextRole.Number, caption).FontSize(24).Stretch(-14, 76, -14, -14);
        return button;
    }

    /// <summary>Replaces whatever the button did before.</summary>
    public static void SetOnClick(this ButtonBase button, Action action)
    {
        button.OnClick.Clear();
        button.OnClick.Add(action);
    }

    public static void SetAvailable(this ScalingButton button, bool available)
    {
        button.Interactable = available;
        button.SetDimmed(!available);
    }

    private static (float Width, float Height, float FontSize) Measures(ButtonSize size) =>
        size switch
        {
            ButtonSize.Small => (180, 68, 28),
            ButtonSize.Large => (380, 116, 52),
            _ => (280, 92, 38),
        };

    private static void AddPlate(ScalingButton button, ButtonRole role)
    {
        button._downScale = 0.9f;
        button.Face().Background(((Tone)role).In("button"));
        button.DimmedOverlay = button.Face().Background("button_grey").Hidden().Object;
    }
}
