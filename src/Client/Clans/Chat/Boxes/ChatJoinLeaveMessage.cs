/*
 * Shows a coloured strip saying that a member joined, left or was kicked. The three public setup
 * methods choose the text and colour and pass them to the private Setup, which registers the
 * player for later renames and fills the widgets.
 */
using Brightoak.UI;
using Proto.Plinx;
using static LocalizationEntries;

/// <summary>Tells that a member joined, left or was kicked.</summary>
public class ChatJoinLeaveMessage : ChatMessage, ITemplate
{
    private static readonly Color s_joinColor = Color.FromHex("4CCC7C");
    private static readonly Color s_leaveColor = Color.FromHex("E07982");

    private LocalizedRichText _text = null!;
    private UiImage _bgImage = null!;

    public override float SpacingY => 15;

    public void Build(UiRect root)
    {
        _bgImage = root.Sized(BoxWidth, 50).At(Anchor.Top).Background("rounded");
        _text = root.Text(TextRole.Number).FontSize(25).Stretch(16, 2, 16, 2);
    }

    public ChatJoinLeaveMessage SetupJoinMessage(UserInfo user) => Setup(user, UI_CLAN_MESSAGE_JOINED, s_joinColor);

    public ChatJoinLeaveMessage SetupLeaveMessage(UserInfo user) => Setup(user, UI_CLAN_MESSAGE_LEFT, s_leaveColor);

    public ChatJoinLeaveMessage SetupKickMessage(UserInfo user) => Setup(user, UI_CLAN_MESSAGE_KICKED, s_leaveColor);

    /// <summary>
    /// Replaces only the argument, so the sentence chosen in Setup stays. The name is escaped so
    /// that markup in it appears as plain text.
    /// </summary>
    protected override void OnPlayerChanged(ChatPlayerInfo newInfo) => _text.SetArguments(newInfo.displayName.EscapeRichText());

    private ChatJoinLeaveMessage Setup(UserInfo user, LocalizationGlobals.LocalizedKey text, Color color)
    {
        Describe(new ChatPlayerInfo(user));
        _bgImage.Color = color;
        _text.Show(text, user.Nickname.EscapeRichText());
        return this;
    }
}
