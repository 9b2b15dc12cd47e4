/// <summary>A button that places its caption and hit box by the name of its background sprite.</summary>
public class SmartButton : ScalingButton
{
    /// <param name="TextRect">The caption's anchored position and size delta.</param>
    /// <param name="HitboxMargin">The minimum holds the left and top margins, the maximum the right and bottom ones.</param>
    public sealed record DefaultButtonSetting(Vec2i ImageSize, Rect TextRect, Rect HitboxMargin);

    private static readonly DefaultButtonSetting s_blue = new(new Vec2i(292, 65), new Rect(0, 4.5f, -20, -19), new Rect(0, 0, 0, -8));
    private static readonly DefaultButtonSetting s_green = new(new Vec2i(352, 84), new Rect(0, 5, -20, -20), new Rect(0, 0, 0, -8));

    public static readonly IReadOnlyDictionary<string, DefaultButtonSetting> DefaultButtonSettings = new Dictionary<
        string,
        DefaultButtonSetting
    >
    {
        ["BlueSmall"] = new(new Vec2i(300, 100), new Rect(-5, 1.5f, -90, -53), new Rect(-19, -14, -10, -4)),
        ["blue_button"] = s_blue,
        ["buildin_blue_button"] = s_blue,
        ["blue_large_button"] = s_blue,
        ["green_button"] = s_green,
        ["buildin_green_button"] = s_green,
        ["green_button_down"] = s_green,
    };

    protected override void OnStart()
    {
        base.OnStart();
        if (Object.GetInChildren<Label>()?.Object.Rect is not { } text)
            return;
        text.AnchorMin = Vec2.Zero;
        text.AnchorMax = Vec2.One;

        var sprite = Object.GetInChildren<UiImage>()?.Sprite?.Name ?? "";
        if (!DefaultButtonSettings.TryGetValue(sprite, out var setting))
        {
            EngineLog.Write(LogLevel.Warning, $"SmartButton is using unknown sprite: \"{sprite}\"");
            return;
        }

        text.AnchoredPosition = setting.TextRect.Min;
        text.SizeDelta = setting.TextRect.Size;
        var margin = setting.HitboxMargin;
        SetHitboxMargins(margin.xMin, margin.yMin, margin.xMax, margin.yMax);
    }
}
