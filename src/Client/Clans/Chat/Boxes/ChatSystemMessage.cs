/*
 * Shows a message from the chat service itself in a reddish bubble under a fixed "system" heading.
 * Setup picks one of two texts from the error code, and Resize fits the bubble to that text.
 */
using Brightoak.UI;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>The chat service's own word, such as why a line was not sent.</summary>
public class ChatSystemMessage : ChatMessage, ITemplate
{
    private const float MinHeight = 70;

    private static readonly Color systemBubbleColor = Color.FromHex("FFC6CB");
    private static readonly Color systemMessageColor = Theme.Bad;
    private static readonly Color systemNameColor = Color.FromHex("96363F");

    private LocalizedRichText _messageText = null!;

    public override float SpacingY => 30;

    public void Build(UiRect root)
    {
        root.Sized(BoxWidth, MinHeight)
            .At(Anchor.Top)
            .Backed(PanelStyle.Bubble)
            .Object.Get<UiImage>()!
            .SetArt("rounded")
            .Tinted(systemBubbleColor);
        root.Heading(ClanText("system")).FontSize(26).Tinted(systemNameColor).Sized(400, 36).At(Anchor.Top, 0, -12);
        _messageText = root.Body().Aligned(TextAlign.Top).Tinted(systemMessageColor).Stretch(22, 50, 22, 0);
    }

    public ChatSystemMessage Setup(Proto.Plinx.ChatSystemMessage message)
    {
        // An undefined code is only logged; the message still appears, with the general error
        // text.
        if (!Enum.IsDefined(message.ErrorCode))
            Log.Plinx.Error($"Unhandled system error code {message.ErrorCode}");
        // Profanity is the one code with its own text; all others share UI_ERROR.
        var isProfanity = message.ErrorCode == Proto.Plinx.ChatSystemMessage.Types.ChatErrorCode.ProfanityDetected;
        _messageText.Show(isProfanity ? CHAT_PROFANITY_DETECTED : UI_ERROR);
        // The two texts can differ in height, so the box is measured again on the next update.
        _pendingResize = true;
        return this;
    }

    protected override void Resize() => FitTo(_messageText, MinHeight);
}
