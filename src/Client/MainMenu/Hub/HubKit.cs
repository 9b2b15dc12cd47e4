namespace Brightoak.UI;

public static class HubKit
{
    public const float TileWidth = 232;
    public const float TileHeight = 116;

    /// <summary>Makes a widget one of the three tiles in the hub's middle row, and returns its button.</summary>
    public static ScalingButton HubTile(
        this Component widget,
        string icon,
        LocalizationGlobals.LocalizedKey caption,
        ButtonRole role = ButtonRole.Neutral
    )
    {
        var button = widget.Object.Rect.Sized(TileWidth, TileHeight).Tappable().Stretch();
        var face = button.Face();
        face.Background("button_" + ((Tone)role).ToString().ToLowerInvariant());
        button.DimmedOverlay = face.Background("button_grey").Hidden().Object;
        face.Image(icon, 92).At(Anchor.Top, 0, 26);
        face.Text(TextRole.Number, caption).FontSize(31).Sized(TileWidth - 24, 40).At(Anchor.Bottom, 0, 13);
        return button;
    }
}
