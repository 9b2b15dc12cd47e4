public static class RichTextExtension
{
    public static TextLinkClickHandler GetOrAddTextLinkClickHandler(this Label label)
    {
        label.CatchesPointer = true;
        return label.Get<TextLinkClickHandler>() ?? label.Object.Add<TextLinkClickHandler>();
    }

    /// <summary>Makes text that a player wrote safe for a label that reads tags.</summary>
    public static string EscapeRichText(this string? text) => Label.Escape(text ?? "");
}
