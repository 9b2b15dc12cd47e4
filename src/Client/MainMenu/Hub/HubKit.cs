namespace Brightoak.UI;

public static class HubKit
{
    public const float TileWidth = 228;
    public const float TileHeight = 112;

    /// <summary>Makes a widget one of the three tiles in the hub's middle row, and returns its button.</summary>
    public static ScalingButton HubTile(
        this Component widget,
        string icon,
        LocalizationGlobals.LocalizedKey caption,
        ButtonRole role = ButtonRole.Neutral
    ) => widget.HubTile(icon, caption, role, out _);

    public static ScalingButton HubTile(
        this Component widget,
        string icon,
        LocalizationGlobals.LocalizedKey caption,
        ButtonRole role,
        out UiImage iconImage
    )
    {
        var button = widget.Object.Rect.Sized(TileWidth, TileHeight).Tappable().Stretch();
        var face = button.Face();
        face.Background("button_" + ((Tone)role).ToString().ToLowerInvariant());
        button.DimmedOverlay = face.Background("button_grey").Hidden().Object;
        iconImage = face.Image(icon, 64).At(Anchor.Top, 0, -3);
        face.Text(TextRole.Number, caption).FontSize(29).Sized(TileWidth - 24, 36).At(Anchor.Bottom, 0, 12);
        return button;
    }

    /// <summary>A slim bar above a mode's button, with its goal clear of that button and of the tiles.</summary>
    public static GameProgressBar HubProgressBar(this UiRect button, float width)
    {
        const float scale = 0.72f;
        var bar = button.Widget<GameProgressBar>().Width(width / scale).At(Anchor.Top, 0, 52);
        bar.Transform.LocalScale = Vec3.One * scale;
        return bar;
    }
}
