using static LocalizationGlobals;

namespace Brightoak.UI;

public static partial class Kit
{
    public const float CardAspect = 1.25f;

    /// <summary>A drawing that is part of the template. Without one the image is transparent until code loads a sprite into it.</summary>
    /// <param name="height">0 for a square.</param>
    public static UiImage Image(this UiRect parent, string? art, float width = 64, float height = 0) =>
        AddImage<UiImage>(parent, art, width, height);

    /// <summary>An image that code fills by address.</summary>
    public static AsyncImageLoader AsyncImage(this UiRect parent, float width, float height = 0) =>
        parent.Image(null, width, height).Object.Add<AsyncImageLoader>();

    /// <summary>An image that shows one of several drawings; at first the first.</summary>
    public static ImageHost Images(this UiRect parent, float width, float height, params string[] arts)
    {
        var host = AddImage<ImageHost>(parent, arts[0], width, height);
        host.Sprites.AddRange(arts.Select(UiArt.Get));
        return host;
    }

    /// <summary>An image of which <c>Fill</c> shows a part: from the left, or clockwise from the top.</summary>
    public static UiImage FilledImage(this UiRect parent, string art, float width, float height = 0, bool radial = false)
    {
        var image = parent.Image(art, width, height);
        image.Type = ImageType.Filled;
        image.PreserveAspect = false;
        image.FillKind = radial ? FillKind.Radial360 : FillKind.Horizontal;
        image.FillOrigin = radial ? FillOrigin.Top : FillOrigin.Left;
        return image;
    }

    /// <summary>A drawing stretched over the whole parent. Add it before what lies on it.</summary>
    public static UiImage Background(this UiRect parent, string art)
    {
        var image = parent.Image(art).Stretch();
        image.PreserveAspect = false;
        return art.StartsWith("bg_") ? image.CoveringScreen() : image;
    }

    /// <summary>Keeps the proportions of a full-screen image in a tall window, where it loses its sides instead.</summary>
    public static UiImage CoveringScreen(this UiImage image)
    {
        image.Object.Add<CoverScreen>();
        return image;
    }

    /// <summary>A plain colour over the whole parent.</summary>
    public static UiImage Wash(this UiRect parent, Color color) => parent.Image(null).Named("Wash").Stretch().Tinted(color);

    /// <summary>Darkens scenery toward the parent's top or bottom edge, so that what lies on it there can be read.</summary>
    public static UiImage EdgeShade(this UiRect parent, Anchor edge, float height)
    {
        var shade = parent.Image(edge == Anchor.Top ? "fade_top" : "fade_bottom", Theme.ScreenWidth, height).At(edge);
        shade.PreserveAspect = false;
        return shade;
    }

    public static UiImage Divider(this UiRect parent) => parent.Image("divider", 64, 6).Wide();

    /// <summary>Slowly turning rays, to put behind a reward.</summary>
    public static UiImage Rays(this UiRect parent, float size)
    {
        var rays = parent.Image("rays", size).Tinted(Theme.Gold).At(Anchor.Center);
        rays.Object.Add<Spin>();
        return rays;
    }

    public static UiRect Ribbon(this UiRect parent, LocalizedKey? key, Tone tone = Tone.Red, float width = 560) =>
        parent.Ribbon(key, out _, tone, width);

    public static UiRect Ribbon(this UiRect parent, LocalizedKey? key, out LocalizedRichText label, Tone tone = Tone.Red, float width = 560)
    {
        var ribbon = parent.Image(tone.In("ribbon"), width, 104).Object.Rect;
        label = ribbon.Title(key).Stretch(78, 14, 78, 24);
        return ribbon;
    }

    /// <summary>A small coloured plate with a word on it, such as "New". The plate is the label's parent.</summary>
    public static LocalizedRichText Tag(this UiRect parent, LocalizedKey? key, out UiRect plate, Tone tone = Tone.Red)
    {
        plate = parent.Row().Named("Tag").Hug().Height(38).Padding(14, 2, 14, 2);
        plate.Background(tone.In("tag"));
        return plate.Text(TextRole.Number, key).FontSize(Theme.CaptionSize);
    }

    /// <summary>The sunken place of a card, with an image for the card in it.</summary>
    public static UiRect CardSlot(this UiRect parent, out AsyncImageLoader card, float width = 128)
    {
        var slot = parent.Image("slot", width, width * CardAspect).Object.Rect;
        card = slot.AsyncImage(width).Stretch();
        return slot;
    }

    /// <summary>An icon and a number. With a plate it looks like the purses of the top bar.</summary>
    public static UiAmount Amount(this UiRect parent, string? icon, float size = 48, bool plate = false)
    {
        var root = parent.Box("Amount");
        return root.Object.Add<UiAmount>().BuildIn(root, icon, size, plate);
    }

    /// <summary>The builder of an amount, for one that code copies.</summary>
    public static UiAmount BuildIn(this UiAmount amount, UiRect root, string? icon, float size, bool plate = false)
    {
        var row = root.AsRow(6).Hug();
        if (plate)
            row.Padding(0, 0, 22, 0).Background("purse").Stretch(size / 3, size / 10, 0, size / 10);
        amount.Icon = row.Image(icon, size);
        amount.Label = row.Number().FontSize(MathF.Max(Theme.CaptionSize, size * (plate ? 0.52f : 0.68f)));
        return amount;
    }

    /// <param name="width">0 takes the free width.</param>
    public static UiBar Bar(this UiRect parent, Tone tone = Tone.Green, float width = 0, float height = 38)
    {
        var frame = parent.Image("bar_frame", width > 0 ? width : 400, height).Object.Rect;
        if (width <= 0)
            frame.Wide();
        var bar = frame.Object.Add<UiBar>();
        bar.Front = frame.Box("Track").Stretch(4).Background(tone.In("bar"));
        bar.Front.Object.Rect.Pivot = new Vec2(0, 0.5f);
        bar.Label = frame.Number().FontSize(Math.Clamp(height * 0.68f, 20, Theme.NumberSize)).Stretch(8, -4, 8, -4);
        return bar;
    }

    /// <summary>A notification dot on the parent's upper right corner; hidden until one of its getters counts something.</summary>
    public static ZQBadge Badge(this UiRect parent, bool showCount = true, float size = 42) =>
        Objects.Build("Badge", parent, root => BuildBadge(root.Rect, showCount, size)).Get<ZQBadge>()!;

    /// <summary>A countdown with a clock. With an info key it has a second line, such as "Ends in".</summary>
    public static ClockTimer Timer(
        this UiRect parent,
        LocalizedKey? info = null,
        ClockTimerStyle.ETimeStyle units = default,
        float width = 210
    ) => Objects.Build("Timer", parent, root => BuildTimer(root.Rect, info, units, width)).Get<ClockTimer>()!;

    internal static void BuildTimer(UiRect root, LocalizedKey? info = null, ClockTimerStyle.ETimeStyle units = default, float width = 210)
    {
        var height = info is null ? 52 : 72;
        var timer = root.Sized(width, height).Object.Add<ClockTimer>();
        timer._timerBarImage = root.Background("purse").Stretch(height / 2f, 4, 0, 4);
        timer._timerBar = timer._timerBarImage.Object.Rect;
        timer._timerBar.Pivot = new Vec2(0, 0.5f);
        timer._timerBar.Stretch(height / 2f, 4, 0, 4);

        var inset = height / 2f + 2;
        timer._infoText = timer._timerBar.Text(TextRole.Number, info).FontSize(Theme.CaptionSize).Stretch(inset, 1, 12, height / 2f - 6);
        timer._timerText = timer._timerBar.Text(TextRole.Number).FontSize(26).Stretch(inset, info is null ? 2 : 28, 12, 1);
        timer._clock = root.Image("clock_face", height).At(Anchor.Left).Object.Rect;
        timer._clockHand = timer._clock.Image("clock_hand", height).Object.Rect;
        timer.ApplyStyle(
            new ClockTimerStyle
            {
                TimerTextColor = Color.White,
                InfoTextColor = Theme.MutedOnDark,
                ShowInfoText = info is not null,
                TimeUnits = units,
            }
        );
    }

    private static void BuildBadge(UiRect root, bool showCount, float size)
    {
        root.Sized(size, size).At(Anchor.TopRight, size / 4, size / 4);
        var badge = root.Object.Add<ZQBadge>();
        badge._showCountInBadge = showCount;
        badge._canvasGroup = root.Group();
        badge._newIcon = UiArt.Get("dot_red");
        badge._infoIcon = UiArt.Get("dot_green");
        badge._badgeImage = root.Background("dot_red").Hidden();
        badge._badgeText = badge._badgeImage.Object.Rect.Number("!").FontSize(size * 0.62f).Stretch(4, 0, 4, 0);
        badge._badgeText.MinSize = 12;
    }

    private static T AddImage<T>(UiRect parent, string? art, float width, float height)
        where T : UiImage, new()
    {
        var image = Child(parent, art ?? "Image").Sized(width, height > 0 ? height : width).Object.Add<T>();
        image.CatchesPointer = false;
        image.PreserveAspect = true;
        return art is null ? image.Tinted(Color.White.WithAlpha(0)) : image.SetArt(art);
    }

    private sealed class Spin : Component
    {
        protected override void OnUpdate() => Transform.LocalRotation = Rotation.FromEuler(0, 0, Clock.UnscaledTime * -12);
    }
}
