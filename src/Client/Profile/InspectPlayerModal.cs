/*
 * Fills the profile from a server reply and runs the actions offered on it. Either Setup overload
 * ends in RequestStats, which settles whose profile this is and sends the request;
 * OnPlayerStatsSuccess then writes the reply into the widgets. The overload with roles first draws
 * the clan and decides which of kick, promote and demote are visible. Those actions send their own
 * requests, pass the returned clan info to the player model and close the modal, while a new icon
 * goes to the inventory and leaves the modal open.
 */
using Brightoak.Rules;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;

/// <summary>The profile of a player. One's own icon can be changed here, and a clan's officers manage its members.</summary>
public partial class InspectPlayerModal : Modal
{
    /// <summary>
    /// Both spans are in seconds, the unit of the server time they are compared with.
    /// </summary>
    private const long Hour = 3600;
    private const long Day = 86400;

    private Label _playerNameText = null!;
    private PlayerIcon _playerIcon = null!;
    private UiImage _editPlayerIconIndicatorImage = null!;
    private Label _playerTrophyCountText = null!;
    private Label _playedSinceText = null!;
    private Label _campaignLevelsCompletedText = null!;
    private Label _heroesUnlockedText = null!;
    private Label _spellsUnlockedText = null!;
    private LocalizedRichText _lastLoginText = null!;
    private CardBasic _strongestHeroCard = null!;
    private CardBasic _strongestSpellCard = null!;
    private UiImage _heroGlow = null!;
    private UiImage _spellGlow = null!;
    private LocalizedRichText _clanNameText = null!;
    private UiAmount _clanTrophiesParent = null!;
    private UiImage _clanBannerImage = null!;
    private ScalingButton _promoteButton = null!;
    private ScalingButton _demoteButton = null!;
    private ScalingButton _kickButton = null!;
    private Label _bannedText = null!;
    private bool _playerIsLocalPlayer;
    private ClanMemberRole _role;
    private ClanMemberRole _roleOfLocalPlayer;
    /// <summary>
    /// Roles offered for a promotion, computed once in Setup because the list is filtered there by
    /// name as well as by role.
    /// </summary>
    private List<ClanMemberRole> _promotions = [];
    /// <summary>
    /// The resolved key: the local player's own id replaces an empty argument, so later requests
    /// can use this field directly.
    /// </summary>
    private string _playerDbKey = "";
    /// <summary>
    /// Null when the profile was opened without a clan context. The reply's clan is shown in that
    /// case, and the clan actions, which read this field without a check, stay hidden.
    /// </summary>
    private ClanShortInfo? _clanInfo;

    private static Player Player => Init.Instance.Player;

    public static InspectPlayerModal Open() => OpenModal<InspectPlayerModal>();

    /// <param name="playerDbKey">Empty for the local player.</param>
    public void Setup(string nameOfMember, string playerDbKey) => RequestStats(nameOfMember, playerDbKey, true);

    /// <summary>Shows a member of a clan, or an applicant, with the actions that the viewer's role allows.</summary>
    public void Setup(
        string nameOfMember,
        string playerDbKey,
        ClanMemberRole role,
        ClanShortInfo clanInfo,
        ClanMemberRole roleOfLocalPlayer
    )
    {
        _role = role;
        _clanInfo = clanInfo;
        _roleOfLocalPlayer = roleOfLocalPlayer;
        // An applicant is shown as being in no clan, yet _clanInfo stays set, which also keeps the
        // later reply from redrawing this row.
        ShowClan(role == ClanMemberRole.NotMember ? null : clanInfo);
        _kickButton.SetShown(Player.MetaGame.CanKickMember(roleOfLocalPlayer, role));
        // Must be filled and filtered before the promote button is decided: if Leader was the only
        // role on offer, the list is empty and the button stays hidden.
        _promotions = Player.MetaGame.GetPromotionRoles(role, roleOfLocalPlayer);
        // Computer players don't lead humans.
        if (NameRules.LooksComputerRun(nameOfMember))
            _promotions.Remove(ClanMemberRole.Leader);
        _promoteButton.SetShown(Player.MetaGame.CanPromoteMember(roleOfLocalPlayer, role) && _promotions.Count > 0);
        _demoteButton.SetShown(Player.MetaGame.CanDemoteMember(roleOfLocalPlayer, role));
        // The caller supplied the clan, so the reply need not include it.
        RequestStats(nameOfMember, playerDbKey, false);
    }

    public override void OnBackPressed() => OnClosePressed();

    private void RequestStats(string name, string playerDbKey, bool addClanInfo)
    {
        // An empty key and the player's own id both mean the local player, so opening oneself from
        // a member list also allows editing the icon.
        _playerIsLocalPlayer = playerDbKey == "" || playerDbKey == Player.PlayerId;
        _playerDbKey = _playerIsLocalPlayer ? Player.PlayerId ?? "" : playerDbKey;
        _playerNameText.Text = name;
        this.Send(
            Player.SessionClient.GetInspectPlayerStats(new() { PlayerKey = _playerDbKey, AddClanInfo = addClanInfo }),
            show: OnPlayerStatsSuccess
        );
    }

    private void OnPlayerStatsSuccess(PlayerStatsResponse stats)
    {
        // The reply can arrive while the modal is closing, and then nothing is drawn.
        if (IsClosing)
            return;

        _playerTrophyCountText.Text = stats.Trophies.ToString();
        _playerIcon.Setup(stats.PlayerIcon, stats.PlayerIconFrame);
        _playerIcon.ShowPlayerLevel(stats.Level);
        if (_playerIsLocalPlayer)
        {
            _editPlayerIconIndicatorImage.SetShown(true);
            _playerIcon.SetCallback(OnIconClicked);
        }

        // A login time of zero or less shows no text. Otherwise the age picks the unit, with both
        // limits inclusive: 3600 seconds is still under an hour, 7200 gives 2 hours, 86400 gives
        // 24 hours and 172800 gives 2 days. A negative age, from clocks that disagree, falls into
        // the first case.
        _lastLoginText.Show(
            stats.LastLoginTime <= 0
                ? EMPTY
                : (Player.ServerTimeRaw - stats.LastLoginTime) switch
                {
                    <= Hour => TIME_LT_HOUR,
                    <= Day and var ago => TIME_HOURS.CopyWithArguments(ago / Hour),
                    var ago => TIME_DAYS.CopyWithArguments(ago / Day),
                }
        );
        _playedSinceText.Text = AppTexts.Date(stats.CreatedTimeUnix);
        _campaignLevelsCompletedText.Text = stats.CampaignLevelsCompleted.ToString();
        _heroesUnlockedText.Text = stats.HeroesUnlocked.ToString();
        _spellsUnlockedText.Text = stats.SpellsUnlocked.ToString();
#pragma warning disable CS0612 // Deprecated, but still the only place where a reply names a ban.
        _bannedText.SetShown(stats.Banned);
#pragma warning restore CS0612

        // A type id of 0 means there is no strongest hero, so the card and its glow stay hidden as
        // built. The spell below follows the same rule.
        if (stats.StrongestHeroTypeId != 0)
            ShowCard(
                _strongestHeroCard,
                _heroGlow,
                CardSetup.CreateHeroCard(stats.StrongestHeroTypeId, stats.StrongestHeroLevel, stats.StrongestHeroPowerUpgradeLevel)
            );
        if (stats.StrongestSpellTypeId != 0)
            ShowCard(_strongestSpellCard, _spellGlow, CardSetup.CreateSpellCard(stats.StrongestSpellTypeId, stats.StrongestSpellLevel, 0));
        // Only for a profile opened without a clan; otherwise Setup has already drawn the row and
        // the request asked for no clan info.
        if (_clanInfo is null)
            ShowClan(stats.ClanInfo);
    }

    /// <summary>
    /// Does nothing when no card could be created, which leaves both widgets hidden.
    /// </summary>
    private static void ShowCard(CardBasic widget, UiImage glow, CardSetup? card)
    {
        if (card is null)
            return;

        glow.SetShown(true);
        widget.SetShown(true);
        widget.Setup(card);
    }

    /// <summary>
    /// Null stands for no clan: the trophies are hidden and a localized text takes the place of the
    /// name. The name of a real clan bypasses localization.
    /// </summary>
    private void ShowClan(ClanShortInfo? clan)
    {
        Init.Instance.LoadSpriteFromAddress(_clanBannerImage, Globals.GetClanBannerImageAddress(clan?.BannerIcon));
        _clanTrophiesParent.Set(clan?.TrophyCount ?? 0).SetShown(clan is not null);
        if (clan is null)
            _clanNameText.Show(UI_NOT_IN_CLAN);
        else
            _clanNameText.SetNonLocalizedText(clan.Name);
    }

    private void OpenArenaHistory()
    {
        Close();
        ArenaHistoryModal.Open().Setup(_playerDbKey, false);
    }

    private void OnIconClicked() =>
        SelectPlayerIconModal.Open().Setup(_playerIcon.ShownPlayerIconId, _playerIcon.ShownPlayerIconFrameId, StoreIcon);

    /// <summary>
    /// Called by the icon picker on confirmation. An unchanged pair sends nothing; otherwise the
    /// icon on this profile changes only once the server has answered.
    /// </summary>
    private void StoreIcon(PlayerIconId icon, PlayerIconFrameId frame)
    {
        if (icon == _playerIcon.ShownPlayerIconId && frame == _playerIcon.ShownPlayerIconFrameId)
            return;

        // The inventory update is static and touches only the player model, while the redraw needs
        // this modal and is therefore kept in the show step.
        this.Send(
            Player.SessionClient.SetPlayerIcon(new() { PlayerIconId = icon, PlayerIconFrameId = frame }),
            apply: static reply => Player.UpdateInventoryByServer(reply.NewInventory, "Set new player icon"),
            show: _ => _playerIcon.Setup(icon, frame)
        );
    }

    /// <summary>
    /// Relies on _clanInfo being set, which holds because only the Setup overload with a clan can
    /// show this button.
    /// </summary>
    private void OnKickButtonClicked() =>
        this.Send(
            Player.SessionClient.KickClanMember(new() { TargetClanKey = _clanInfo!.ClanDbKey, TargetPlayerKey = _playerDbKey }),
            apply: static reply => Player.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Player kicked"),
            show: _ => Close()
        );

    private void OnPromoteButtonClicked() => PickRole(_promotions, StatusChangeType.Promote);

    /// <summary>
    /// Demotion roles need no filtering by name, so they are asked for at the click instead of
    /// being stored like the promotions.
    /// </summary>
    private void OnDemoteButtonClicked() => PickRole(Player.MetaGame.GetDemotionRoles(_role, _roleOfLocalPlayer), StatusChangeType.Demote);

    /// <summary>
    /// The picker gets the current role, the choices and the viewer's role. The request starts only
    /// when it calls back with the chosen role.
    /// </summary>
    private void PickRole(List<ClanMemberRole> roles, StatusChangeType type) =>
        ChangeClanRoleModal.Open().Setup(_role, roles, _roleOfLocalPlayer, role => StartStatusChangeRequest(type, role));

    /// <summary>
    /// Serves both directions: the direction travels as IsPromotion next to the target role, and
    /// also selects the reason passed along with the clan update.
    /// </summary>
    private void StartStatusChangeRequest(StatusChangeType type, ClanMemberRole targetRole)
    {
        var isPromotion = type == StatusChangeType.Promote;
        var request = new ChangeClanMemberRoleRequest
        {
            TargetClanKey = _clanInfo!.ClanDbKey,
            TargetPlayerKey = _playerDbKey,
            TargetRole = targetRole,
            IsPromotion = isPromotion,
        };
        this.Send(
            Player.SessionClient.ChangeClanMemberRole(request),
            apply: reply => Player.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, isPromotion ? "Player promoted" : "Player Demoted"),
            show: _ => Close()
        );
    }
}
