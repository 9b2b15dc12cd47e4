/*
 * Shows a written chat line as a bubble with the author's name, an icon beside it and a small
 * arrow. The first Setup reads the author and text from the message and registers the author for
 * renames; the second lays everything out. The local player's lines mirror the others: right
 * instead of left, with other colours. The height follows the wrapped text through Resize.
 */
using Brightoak.UI;
using Morrowen.LocalizationExtension;
using Proto;
using Proto.Plinx;
using static ClanScreens;

/// <summary>A line that a member wrote: the player's own on the right, all others on the left.</summary>
public class ChatSpeechBubble : ChatMessage, ITemplate
{
    /// <summary>
    /// Also the margin that Resize adds to the text: 50 above it for the name and 20 below.
    /// </summary>
    private const float MinHeight = 70;
    private const float IconRoom = 100;

    private static readonly Color themNickNameColor = Color.FromHex("2097E4");
    private static readonly Color themBubbleColor = Color.White;
    private static readonly Color youNickNameColor = Color.FromHex("365F96");
    private static readonly Color youBubbleColor = Color.FromHex("C5EBFF");

    private PlayerIcon _playerIcon = null!;
    private Label _nickNameText = null!;
    private LocalizedRichText _messageText = null!;
    private UiImage _bubbleBg = null!;
    private UiImage _arrow = null!;

    public override float SpacingY => 30;

    public void Build(UiRect root)
    {
        root.Sized(BoxWidth, MinHeight).At(Anchor.TopLeft);
        _playerIcon = root.Widget<PlayerIcon>().Sized(80, 80);
        _arrow = root.Image("white", 22);
        // Turning the small square by 45 degrees makes a diamond, whose outer corner looks like
        // the bubble's arrow.
        _arrow.Transform.LocalRotation = Rotation.FromEuler(0, 0, 45);
        _bubbleBg = root.Box("Bubble").Backed(PanelStyle.Bubble).Object.Get<UiImage>()!.SetArt("rounded");
        // 476 wide: the bubble's 520 less 22 on each side, in line with the message text below.
        _nickNameText = _bubbleBg.Object.Rect.PlayerText(TextRole.Heading).FontSize(26).Left().Sized(BoxWidth - IconRoom - 44, 36);
        _nickNameText.At(Anchor.Top, 0, -12);
        _messageText = _bubbleBg.Object.Rect.Body().Aligned(TextAlign.TopLeft).Stretch(22, 50, 22, 0);
        _messageText._emojiSupport = true;
        _messageText.Sprites = EmojiSpriteAsset.Instance;
    }

    public ChatSpeechBubble Setup(Proto.Plinx.Message message, ChatUserMessageData? data)
    {
        var author = new ChatPlayerInfo(message.AuthorInfo, data);
        Describe(author);
        return Setup(author.displayName, message.Text, author.iconId, author.frameId, author.id == LocalPlayer.PlinxPlayerUId);
    }

    public ChatSpeechBubble Setup(
        string nickName,
        string message,
        PlayerIconId playerIconId,
        PlayerIconFrameId playerIconFrameId,
        bool isYou
    )
    {
        SetAlignment(isYou ? ChatMessageAlignment.Right : ChatMessageAlignment.Left);
        // "inwards" is the sign that points from the chosen corner towards the middle, so the same
        // offsets serve both sides.
        var (corner, inwards) = isYou ? (Anchor.TopRight, -1) : (Anchor.TopLeft, 1);
        // An icon id of 0 is unknown, so the icon is hidden until OnPlayerChanged brings a real
        // one.
        _playerIcon.At(corner).SetShown(playerIconId != 0);
        _playerIcon.Setup(playerIconId, playerIconFrameId);
        _bubbleBg.Stretch(isYou ? 0 : IconRoom, 0, isYou ? IconRoom : 0, 0).Tinted(isYou ? youBubbleColor : themBubbleColor);
        // The arrow's centre lies 102 from the side, 2 inside the bubble's edge at 100, so most of
        // one half sticks out. The pivot is set after At, so that the position refers to the
        // centre.
        _arrow.At(corner, inwards * (IconRoom + 2), -40).Tinted(_bubbleBg.Color).Object.Rect.Pivot = new Vec2(0.5f, 0.5f);
        _nickNameText.Tinted(isYou ? youNickNameColor : themNickNameColor).Text = nickName;

        // Line breaks would let one message fill everybody's screen.
        _messageText.SetNonLocalizedText(message.ReplaceLineEndings(" ").EscapeRichText());
        // Measured at once, so that the panel places the next box below the real height. The flag
        // repeats it on the next update, when the layout may have changed the width.
        Resize();
        _pendingResize = true;
        return this;
    }

    protected override void OnPlayerChanged(ChatPlayerInfo newInfo)
    {
        _nickNameText.Text = newInfo.displayName;
        // With only part of the picture known, the name changes but the icon stays as it is.
        if (newInfo.iconId == 0 || newInfo.frameId == 0)
            return;
        _playerIcon.SetShown(true);
        _playerIcon.Setup(newInfo.iconId, newInfo.frameId);
    }

    protected override void Resize() => FitTo(_messageText, MinHeight);
}
