/*
 * Runs the clan column: it fills the header and chest from LocalPlayer, holds the chat connection
 * and passes on what the player writes or shares. Setup opens the connection and CleanUp or
 * destruction closes it; a second Setup does nothing until then. In between, the owner has to keep
 * calling UpdateSubPanel, which drives the connection, carries out layout work that other methods
 * have only flagged, and picks up the result of the text entry.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>What a clan's member sees in the clan column: the clan, its weekly chest and its chat.</summary>
public partial class ClanChatPanel : Component
{
    public const int MessageCharacterLimit = 200;

    /// <summary>
    /// Upper limit handed to the connection's backoff while the panel is visible, so a player who
    /// is looking at the chat does not sit through a longer wait.
    /// </summary>
    private const float LongestWait = 10;

    private const Proto.Player.Inventory.Types.ClientStickyBitsType LeaderboardSeen = Proto
        .Player
        .Inventory
        .Types
        .ClientStickyBitsType
        .ClanTrophyLeaderBoardInfoSeen;

    private ClanTotalizerChest _clanTotalizerChest = null!;
    private Label _clanNameText = null!;
    private Label _clanTrophyCount = null!;
    private LeaderboardButton _trophyBannerButton = null!;
    private SceneObject _trophyBannerHint = null!;
    private UiImage _clanBannerIcon = null!;
    private ScalingButton _chatInputButton = null!;
    private ScalingButton _shareButton = null!;
    private ScalingButton _communityButton = null!;
    private RoutingScrollRect _scrollRect = null!;
    private Label _chatDisabledText = null!;
    private ClanDailyMessageBox _clanDailyMessageBox = null!;
    /// <summary>
    /// Key of the clan whose chat is open. Empty means that none is, which ShowsOtherClanThan
    /// relies on.
    /// </summary>
    private string _clanDbKey = "";
    /// <summary>
    /// The entry in progress, or null. While it is set, the write button opens no second one.
    /// </summary>
    private TextEntry? _touchScreenKeyboard;
    private string _unsentText = "";
    private PlinxConnection? _plinxConnection;
    /// <summary>
    /// Server time from which sharing is allowed again. It starts at 0, so the first share does not
    /// wait.
    /// </summary>
    private long _nextShareAllowedAt;

    public bool IsConnectedToPlinx => _plinxConnection is { IsConnectedToPlinx: true };

    private static string CommunityUrl => LocalPlayer.MetaGameSetup.Discord?.DiscordGlobalUrl ?? "";

    /// <summary>Opens the chat, unless it is open.</summary>
    public void Setup(PlayerClanInfo playerClanInfo)
    {
        // An open connection marks the panel as set up. To switch to another clan, call CleanUp
        // first, or the new clan is ignored.
        if (_plinxConnection is not null)
            return;
        _clanDbKey = playerClanInfo.ClanInfo.ClanDbKey;
        // Reads LocalPlayer rather than the argument, so LocalPlayer must already hold the clan's
        // data.
        OnClanInfoChanged();
        // Old messages go before the new connection can deliver any through OnRecv.
        ClearMessages();
        _plinxConnection = new PlinxConnection(OnRecv);

        var hasLeaderboard = Permissions.CurrentOrPreviousSeasonHasLeaderboard();
        _trophyBannerButton.SetShown(hasLeaderboard);
        _trophyBannerHint.SetActive(hasLeaderboard && !LocalPlayer.Inventory.HasStickyBit(LeaderboardSeen));
        if (!hasLeaderboard)
            return;
        _trophyBannerButton.SetupSeasonButton(LeaderboardModal.ELeaderboardTabs.Clans);
        _trophyBannerButton.AddOnClickCallback(OnTrophyBannerButtonPressed);
    }

    public void CleanUp()
    {
        _clanDbKey = "";
        ClearMessages();
        _unreadMessages = 0;
        _unreadMessageMarker = 0;
        CloseConnection();
    }

    /// <summary>
    /// False while no chat is open. With a chat open, a null clan counts as another one, so leaving
    /// the clan is noticed too.
    /// </summary>
    public bool ShowsOtherClanThan(ClanShortInfo? clan) => _clanDbKey != "" && _clanDbKey != clan?.ClanDbKey;

    public void UpdateSubPanel(bool isVisible)
    {
        // Applies before Update, so that the shorter wait counts in this same pass.
        if (isVisible)
            _plinxConnection?.LimitBackoff(LongestWait);
        _plinxConnection?.Update();
        if (_repositionMessages)
            RepositionMessages();
        if (_resizeMessagesRect)
            ResizeMessagesRect();
        // Messages count as read once the panel is visible and connected. Otherwise the count
        // stays and a later call tries again.
        if (_unreadMessages > 0 && isVisible && IsConnectedToPlinx)
        {
            _plinxConnection!.MarkAllMessageRead();
            _unreadMessages = 0;
        }

        // Leaves when there is no entry or it is still on screen. Past this point it has closed,
        // and whatever its status, it is dropped so that the write button can open a new one.
        if (_touchScreenKeyboard is not { IsVisible: false } keyboard)
            return;
        if (keyboard.Status == TextEntryStatus.Done)
            OnChatInput(keyboard.Text);
        _touchScreenKeyboard = null;
        _resizeMessagesRect = true;
    }

    public void OnClanInfoChanged()
    {
        if (LocalPlayer.PlayerClanInfo is not { ClanInfo: { } clan } info)
            return;
        _clanTrophyCount.Text = clan.TrophyCount.ToString();
        _clanNameText.Text = clan.Name;
        _clanBannerIcon.ShowBanner(clan.BannerIcon);
        _clanTotalizerChest.Setup(info.ChestInfo);

        var message = info.ClanMessageInfo?.Message ?? "";
        // Compares with the box's state before SetShown changes it, so the layout is told only
        // when the box appears or disappears. Going from "" to "Hi" calls OnHeightChanged; going
        // from "Hi" to "Hello" does not.
        if (_clanDailyMessageBox.Object.ActiveSelf != (message != ""))
            OnHeightChanged();
        _clanDailyMessageBox.SetShown(message != "");
        _clanDailyMessageBox.SetMessage(message);
    }

    public void AdjustClanMessage() => _clanDailyMessageBox.Adjust();

    public void OnInputButtonPressed() => _touchScreenKeyboard ??= TextEntry.Open(BuildEntryBar, _unsentText, MessageCharacterLimit);

    /// <summary>The text shows when the service delivers it back. Without a connection it is kept for the next entry.</summary>
    public void OnChatInput(string text)
    {
        // Set before the check for empty text, so confirming an empty entry also discards an
        // earlier draft.
        _unsentText = IsConnectedToPlinx ? "" : text;
        if (text == "")
            return;
        if (!IsConnectedToPlinx)
        {
            ZQFloatingTextManager.ShowToastText("chat_offline", ClanText("offline"));
            return;
        }

        _plinxConnection!.SendMessage(text);
        // Jumps to the newest messages at the lower end, where the sent text will appear.
        _scrollRect.VerticalPosition = 0;
    }

    public void ShowClanInfo()
    {
        if (LocalPlayer.ClanInfo is not { } clan)
            return;
        InspectClanModal
            .Open()
            .SetCallback(
                (_, change) =>
                {
                    // The callback can come after this panel is gone, hence the Exists check.
                    if (change == StatusChangeType.Leave && Exists(this))
                        ClearMessages();
                }
            )
            .Setup(clan.ClanDbKey);
    }

    public void OnTrophyBannerButtonPressed()
    {
        if (LocalPlayer.Inventory.HasStickyBit(LeaderboardSeen) || !Permissions.CurrentOrPreviousSeasonHasLeaderboard())
            return;
        LocalPlayer.SetStickyBit(LeaderboardSeen);
        _trophyBannerHint.SetActive(false);
    }

    public void OnDiscordButtonPressed()
    {
        App.OpenUrl(CommunityUrl);
        var save = LocalPlayer.SaveGame;
        save.Options ??= new();
        // The hours are turned into seconds to match server time: 2 hours add 7200.
        save.Options.HideDiscordButtonAtTimestamp =
            LocalPlayer.ServerTimeRaw + (long)(LocalPlayer.MetaGameSetup.Discord.HoursToKeepButtonShown * 3600);
        save.Save();
    }

    protected override void OnStart()
    {
        _communityButton.SetShown(CommunityUrl != "");
        var isEnabled = LocalPlayer.IsClanChatEnabled;
        _chatDisabledText.SetShown(!isEnabled);
        _scrollRect.SetShown(isEnabled);
        _chatInputButton.SetShown(isEnabled);
        _shareButton.SetShown(isEnabled);
    }

    /// <summary>
    /// Just sets a flag; UpdateSubPanel does the resizing on its next call, however many changes
    /// came before it.
    /// </summary>
    protected override void OnRectChanged() => _resizeMessagesRect = true;

    protected override void OnDestroyed() => CloseConnection();

    private static void OnLookForMatchPressed() =>
        FriendlyMatchListModal.Open().Setup(StartMatchmakingRequest.Types.MatchType.ClanFriendly);

    private void OnShareButtonPressed()
    {
        // Seconds left of the cool-down. With the next share allowed at 130 and the time at 100,
        // the toast says 30; at 130 or later the modal opens.
        var wait = _nextShareAllowedAt - LocalPlayer.ServerTimeClientBehind;
        if (wait > 0)
        {
            ZQFloatingTextManager.ShowToastText("share_chat", MSG_SHARE_WAIT, wait);
            return;
        }
        var modal = ShareInChatModal.Open();
        modal.Setup();
        // Runs when a share succeeds, not when the modal opens, so closing it unused costs no
        // wait. Without a chat configuration the cool-down is 0 seconds.
        modal.SetOnShareSuccessAction(() =>
            _nextShareAllowedAt = LocalPlayer.ServerTimeClientBehind + (LocalPlayer.MetaGameSetup.Chat?.SecondsShareTimeout ?? 0)
        );
    }

    private void CloseConnection()
    {
        _plinxConnection?.Close();
        _plinxConnection = null;
        // Cancelled and dropped before UpdateSubPanel can look at it again, so a half-written text
        // is not sent to the next clan.
        _touchScreenKeyboard?.Cancel();
        _touchScreenKeyboard = null;
    }
}
