using System.Text.RegularExpressions;
using Brightoak.UI;

/// <summary>Reads the screen as a player does: the texts and pictures in sight, a line for each row or button.</summary>
internal static partial class ScreenReader
{
    private const float RowHeight = 0.012f;

    /// <summary>Tags in a text, of which only a picture is read, and what the asset loader adds to a name.</summary>
    [GeneratedRegex(@"<sprite( name)?=""?(?<picture>\w+)""?>|<[^>]*>|_rarity|\(Clone\)")]
    private static partial Regex Markup { get; }

    /// <summary>Pictures that only decorate.</summary>
    [GeneratedRegex(
        "^(panel|bar|button|ribbon|bg|tile|tag|tab_bar|card_blank|clock|scroll|puppet|cloud|rounded|outline|divider|purse|white|shade|rays|circle|slot|stud|spinner)"
    )]
    private static partial Regex Decoration { get; }

    /// <summary>What can be pressed stands in brackets, in braces while it can't be.</summary>
    /// <param name="root">Null reads everything.</param>
    public static IEnumerable<string> Read(Component? root)
    {
        var parts = new List<UiGraphic>();
        if (root is null)
            FindAll(parts);
        else
            root.Object.AllInChildren(parts);

        var line = new List<string>();
        (ScalingButton? Button, float Y) row = default;
        foreach (var part in parts)
        {
            if (Content(part) is not { Length: > 0 } text || !IsInSight(part, out var y))
                continue;
            var button = part.Object.GetInParents<ScalingButton>();
            if (line.Count > 0 && (button != row.Button || (button is null && MathF.Abs(y - row.Y) > RowHeight * Screen.Height)))
            {
                yield return Join(line, row.Button);
                line.Clear();
            }
            row = (button, y);
            line.Add(text);
        }
        if (line.Count > 0)
            yield return Join(line, row.Button);
    }

    private static string Join(List<string> line, ScalingButton? button)
    {
        var text = string.Join(" | ", line);
        return button switch
        {
            null => text,
            { Interactable: true, IsDimmed: true } => $"(dimmed {text})",
            { Interactable: true } => $"[{text}]",
            _ => $"{{{text}}}",
        };
    }

    private static string? Content(UiGraphic part) =>
        part switch
        {
            Label label when Markup.Replace(label.Text, PictureIn).Replace('\n', ' ').Trim() is { Length: > 0 } text => WithHue(
                text,
                label.Color
            ),
            UiImage { Material: { } look } image when look.HasKeyword("GREYSCALE") => $"<{$"grey {NameOf(image)}".Trim()}>",
            UiImage image when image.Object.GetInParents<UiBar>() is { } bar && bar.Front == image => $"<{Length(image):P0}>",
            UiImage { Type: ImageType.Filled, Fill: < 1 } image => $"<{image.Fill:P0} {NameOf(image)}>",
            UiImage image when NameOf(image) is { Length: > 0 } name => $"<{WithHue(name, image.Color)}>",
            UiImage image when HueOf(image.Color) is { Length: > 0 } hue => $"<{hue}>",
            _ => null,
        };

    private static string PictureIn(Match tag) => tag.Groups["picture"] is { Success: true, Value: var name } ? $"<{name}>" : "";

    /// <summary>Empty for a decoration.</summary>
    private static string NameOf(UiImage image) =>
        image.Sprite?.Name is { } name && !Decoration.IsMatch(name) ? Markup.Replace(name.Split('/')[^1], "") : "";

    private static float Length(UiImage bar) => bar.Object.Rect.Size.x / ((UiRect)bar.Transform.Parent!).Size.x;

    private static string WithHue(string text, Color color) => HueOf(color) is { Length: > 0 } hue ? $"{hue} {text}" : text;

    /// <summary>The colours that tell good from bad. All others are a matter of taste.</summary>
    private static string HueOf(Color color)
    {
        var (r, g, b) = (color.r, color.g, color.b);
        return r > 0.7f && g < 0.6f * r && b < 0.6f * r ? "red"
            : g > 0.5f && r < 0.75f * g && b < 0.6f * g ? "green"
            : "";
    }

    private static bool IsInSight(UiGraphic part, out float y)
    {
        y = 0;
        if (!part.ActiveAndEnabled || part.Color.a < 0.1f || part.Object.GetInParents<UiCanvas>()?.Camera is not { } camera)
            return false;
        Vec2 center = part.Object.Rect.WorldBounds.Center;
        Vec2 onScreen = camera.WorldToScreen((Vec3)center);
        y = onScreen.y;
        if (!new Rect(0, 0, Screen.Width, Screen.Height).Contains(onScreen))
            return false;
        for (var at = part.Transform; at is not null; at = at.Parent)
        {
            if (at.Object.Get<UiGroup>() is { Enabled: true, Alpha: < 0.1f })
                return false;
            if (at != part.Transform && at.Object.Get<ClipRect>() is { Enabled: true } && !at.Object.Rect.WorldBounds.Contains(center))
                return false;
        }
        return true;
    }
}
