/*
 * Shows a clan member's invitation to a friendly match and lets others join it. Setup fills the
 * box and decides whether the local player may join. OnJoinMatchClicked then starts the
 * matchmaking flow from the host's config and cookie. A deletion message and the passing of
 * HideTimestamp both end in OnMessageDeleted, which swaps the invitation for a "deleted" line.
 */
using Brightoak.UI;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>An invitation to a friendly match, until it lapses or is withdrawn.</summary>
public class ChatFriendlyMatchMessage : ChatMessage, ITemplate
{
    private Label _displayNameText = null!;
    private LocalizedRichText _wantsToPlayText = null!;
    private LocalizedRichText _deletedMessage = null!;
    private ScalingButton _joinButton = null!;
    private Proto.Plinx.ChatFriendlyMatchMessage? _message;

    /// <summary>
    /// Null before Setup, and also when the cookie has no signed data; Setup then treats the match
    /// as not playable.
    /// </summary>
    private Proto.GameplayConfig? Config => _message?.MatchData.Cookie.SignedData?.OwnerGameplayConfig;

    public void Build(UiRect root)
    {
        var row = root.Sized(BoxWidth, 140).At(Anchor.Top).PanelRow(PanelStyle.Highlight).Stretch(0, 0, 0, 18);
        row.Image("icon_swords", 76);
        var texts = row.Column(0, Anchor.Left).Grow();
        _displayNameText = texts.PlayerText(TextRole.Heading).FontSize(30).Left().Height(38);
        _wantsToPlayText = texts.Body().FontSize(24).Left().Fitted().Height(52);
        _deletedMessage = texts.Caption(CHAT_FRIENDLY_DELETED).Left();
        _joinButton = row.Button(ButtonRole.Confirm, ClanText("join"), OnJoinMatchClicked, ButtonSize.Small).Width(150);
    }

    public ChatFriendlyMatchMessage Setup(Proto.Plinx.ChatFriendlyMatchMessage message, long messageId)
    {
        _message = message;
        SetMsgId(messageId);
        var host = message.MatchData.PlayerInfo;
        Describe(new ChatPlayerInfo(host.PlayerId, host.DisplayName));
        _displayNameText.Text = host.DisplayName;
        // The mode must also be known to this client's game mode list. If it isn't, the box falls
        // back to a general title and offers no join button.
        var isPlayable = Config is { } config && Init.Instance.GameModeList.GetDescriptor(config.Mode) is not null;
        _wantsToPlayText.Show(
            isPlayable
                ? ClanText("wants_to_play").CopyWithArguments(LocalizationGlobals.GetLocalizedKey(Config!.Mode).GetLocalizedString())
                : CHAT_FRIENDLY_TITLE
        );
        // Has to come before the next line: it shows the join button unconditionally, and the next
        // line hides it again for the host and for unplayable modes.
        ShowInvitation(true);
        _joinButton.SetShown(isPlayable && host.PlayerId != LocalPlayer.PlayerId);
        return this;
    }

    public override void OnMessageDeleted() => ShowInvitation(false);

    /// <summary>
    /// Relies on Setup: the button is shown only when Config was found, so the null-forgiving
    /// operators here hold.
    /// </summary>
    public void OnJoinMatchClicked()
    {
        var match = _message!.MatchData;
        Init.Instance.GameModeList.TriggerStartFlow(
            true,
            new GameModeClientFlow
            {
                // A copy, because the cookie goes back to the server with its signature.
                GameplayConfig = Config!.Clone(),
                Pvp = new()
                {
                    MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType.ClanFriendly,
                    FriendlyMatchParams = new()
                    {
                        Cookie = match.Cookie,
                        OwnerPlayerId = match.PlayerInfo.PlayerId,
                        JoinMsgId = MsgId,
                    },
                },
            }
        );
    }

    protected override void OnPlayerChanged(ChatPlayerInfo newInfo) => _displayNameText.Text = newInfo.displayName;

    protected override void OnUpdate()
    {
        // The base call handles pending resizes, so leaving it out would stop the box from
        // reporting height changes.
        base.OnUpdate();
        // The invitation has lapsed at the very moment of HideTimestamp. This repeats on each
        // later update, which does no harm because ShowInvitation only sets visibility.
        if (_message is not null && LocalPlayer.ServerTimeRaw >= _message.HideTimestamp)
            OnMessageDeleted();
    }

    private void ShowInvitation(bool isOpen)
    {
        _joinButton.SetShown(isOpen);
        _displayNameText.SetShown(isOpen);
        _wantsToPlayText.SetShown(isOpen);
        _deletedMessage.SetShown(!isOpen);
    }
}
