using static LocalizationGlobals;

namespace Brightoak.UI;

public static partial class Kit
{
    public static LocalizedRichText Title(this UiRect parent, LocalizedKey? key = null) => parent.Text(TextRole.Title, key);

    public static LocalizedRichText Heading(this UiRect parent, LocalizedKey? key = null) => parent.Text(TextRole.Heading, key);

    public static LocalizedRichText Body(this UiRect parent, LocalizedKey? key = null) => parent.Text(TextRole.Body, key);

    public static LocalizedRichText Caption(this UiRect parent, LocalizedKey? key = null) => parent.Text(TextRole.Caption, key);

    /// <summary>A label that follows a key. Text that is set on it directly is replaced when it is enabled.</summary>
    public static LocalizedRichText Text(this UiRect parent, TextRole role, LocalizedKey? key = null) =>
        AddLabel<LocalizedRichText>(parent, role).Show(key);

    public static Label Number(this UiRect parent, string text = "") => parent.Literal(TextRole.Number, text);

    /// <summary>A plain label whose <c>Text</c> is set by code.</summary>
    public static Label Literal(this UiRect parent, TextRole role, string text = "")
    {
        var label = AddLabel<Label>(parent, role);
        label.Text = text;
        return label;
    }

    /// <summary>A plain label that shows tags instead of obeying them, for what other players wrote.</summary>
    public static Label PlayerText(this UiRect parent, TextRole role = TextRole.Body)
    {
        var label = parent.Literal(role);
        label.RichText = false;
        return label;
    }

    /// <summary>A name on the left and its value on the right. Returns the value's label; the row is its parent.</summary>
    public static Label Stat(this UiRect parent, LocalizedKey? name, string? icon = null)
    {
        var row = parent.Row(Theme.GapSmall);
        if (icon is not null)
            row.Image(icon, 44);
        row.Body(name).Left().Grow();
        return row.Literal(TextRole.Heading).FontSize(Theme.BodySize).Right();
    }

    /// <summary>Says why a list is empty.</summary>
    public static UiRect EmptyNote(this UiRect parent, LocalizedKey key, string icon = "icon_scroll")
    {
        var note = parent.Column(Theme.Gap, Anchor.Center).Padding(40).Named("Empty");
        note.Image(icon, 120).Tinted(Color.White.WithAlpha(0.75f));
        note.Body(key);
        return note;
    }

    /// <summary>Shows a key's text with the given arguments, or without any with the key's own.</summary>
    public static LocalizedRichText Show(this LocalizedRichText label, LocalizedKey? key, params object[] arguments)
    {
        label.SetLocalizationReference(key, arguments.Length > 0 ? arguments : key?.Arguments);
        return label;
    }

    public static T Left<T>(this T label)
        where T : Label => label.Aligned(TextAlign.Left);

    public static T Right<T>(this T label)
        where T : Label => label.Aligned(TextAlign.Right);

    public static T Aligned<T>(this T label, TextAlign align)
        where T : Label
    {
        label.Align = align;
        return label;
    }

    public static T FontSize<T>(this T label, float size)
        where T : Label
    {
        label.FontSize = size;
        label.MaxSize = size;
        label.MinSize = MathF.Min(size, MathF.Max(18, size * 0.55f));
        return label;
    }

    /// <summary>Wraps, and shrinks until it fits its rectangle. For labels of a fixed size.</summary>
    public static T Fitted<T>(this T label)
        where T : Label
    {
        label.Wrap = true;
        label.AutoSize = true;
        return label;
    }

    /// <summary>White with a dark outline, which can be read on anything.</summary>
    public static T Outlined<T>(this T label)
        where T : Label
    {
        label.Material = Theme.Outline;
        return label.Tinted(Color.White);
    }

    public static T Tinted<T>(this T graphic, Color color)
        where T : UiGraphic
    {
        graphic.Color = color;
        return graphic;
    }

    private static T AddLabel<T>(UiRect parent, TextRole role)
        where T : Label, new()
    {
        var label = parent.Box(role.ToString()).Object.Add<T>();
        var isRunningText = role is TextRole.Body or TextRole.Caption;
        label.Font = isRunningText ? Font.Text : Font.Title;
        label.Wrap = isRunningText;
        label.BalancesLines = true;
        label.AutoSize = !isRunningText;
        label.RichText = true;
        label.CatchesPointer = false;
        label.Align = TextAlign.Center;
        label.FontSize(
            role switch
            {
                TextRole.Title => Theme.TitleSize,
                TextRole.Heading => Theme.HeadingSize,
                TextRole.Number => Theme.NumberSize,
                TextRole.Body => Theme.BodySize,
                _ => Theme.CaptionSize,
            }
        );

        return (role, parent.Object.GetInParents<Surface>()?.IsLight) switch
        {
            (TextRole.Heading, true) => label.Tinted(Theme.Violet),
            (TextRole.Body, true) => label.Tinted(Theme.Text),
            (TextRole.Caption, true) => label.Tinted(Theme.Muted),
            (TextRole.Body, false) => label,
            (TextRole.Caption, false) => label.Tinted(Theme.MutedOnDark),
            _ => label.Outlined(),
        };
    }
}
