/*
 * Draws one row of a leaderboard and answers taps on it. Build lays out the highlight, rank,
 * icons, texts and score once; Setup then fills them for one entry and hands over to ShowClan or
 * ShowPlayer by member type. Setup also keeps the entry and the type, because OnMemberClick needs
 * them later to choose which modal to open. Clan rows need SetupBoardParams as well, since the
 * contribution modal asks for a board id.
 */
using Brightoak.UI;
using Proto;

/// <summary>The row of a player, which opens the profile, or of a clan, which opens its members' contributions.</summary>
public class LeaderboardMember : Component, ITemplate
{
    public enum EMemberType
    {
        Player = 0,
        Clan = 1,
    }

    public sealed class MemberLayoutOptions
    {
        public bool ShowIcon { get; init; } = true;
        public bool MedalColors { get; init; } = true;
        public bool ShowClanForPlayer { get; init; } = true;
    }

    public const float Height = 100;

    private UiImage _goldOutlineImage = null!;
    private RankBadge _rankImage = null!;
    private UiRect _iconBackground = null!;
    private UiImage _clanImage = null!;
    private PlayerIcon _playerIcon = null!;
    private Label _nameText = null!;
    private Label _detailText = null!;
    private Label _scoreText = null!;
    /// <summary>
    /// Starts empty rather than null, so a tap before Setup finds neither a clan nor a player and
    /// does nothing.
    /// </summary>
    private LeaderboardEntry _entry = new();
    private EMemberType _memberType;
    private LeaderboardModal.Params? _boardParams;

    public int Rank { get; private set; }

    public void Build(UiRect root)
    {
        var face = root.Sized(580, Height).Wide().Tappable(OnMemberClick).Stretch().Face();
        face.AsRow(12).Backed(PanelStyle.Paper).Padding(12, 4, 22, 8);
        _goldOutlineImage = face.Background("panel_highlight");
        _rankImage = face.Widget<RankBadge>();
        // Both icons share this box, and Setup shows the one that fits the member type.
        _iconBackground = face.Box("Icon").Sized(78, 78);
        _playerIcon = _iconBackground.Widget<PlayerIcon>().Sized(78, 78);
        _clanImage = _iconBackground.Image(null, 66, 80);
        var names = face.Column(0, Anchor.Left).Grow();
        _nameText = names.PlayerText(TextRole.Heading).FontSize(30).Left();
        _detailText = names.PlayerText(TextRole.Caption).Left().Fitted().Height(30);
        _scoreText = face.Number().FontSize(34);
    }

    /// <summary>
    /// The list reuses rows for other entries, so the icons and the highlight are set both on and
    /// off here; a value set only one way would linger from the entry before.
    /// </summary>
    public void Setup(int rank, LeaderboardEntry entry, EMemberType memberType, MemberLayoutOptions options)
    {
        Rank = rank;
        _entry = entry;
        _memberType = memberType;
        _rankImage.Show(rank, options.MedalColors);
        _scoreText.Text = entry.Score.ToString();
        _iconBackground.SetShown(options.ShowIcon);
        _playerIcon.SetShown(memberType == EMemberType.Player);
        _clanImage.SetShown(memberType == EMemberType.Clan);
        // An entry that lacks its clan or player part is drawn from an empty message instead of
        // failing on null.
        if (memberType == EMemberType.Clan)
            ShowClan(entry.ClanEntry ?? new(), options);
        else
            ShowPlayer(entry.PlayerEntry ?? new(), options);
    }

    public void SetupBoardParams(LeaderboardModal.Params boardParams) => _boardParams = boardParams;

    public void OnMemberClick()
    {
        // A clan row without board params falls through to the second test, which opens a profile
        // only if the entry holds a player.
        if (_memberType == EMemberType.Clan && _entry.ClanEntry is { } clan && _boardParams is not null)
            LeaderboardClanContributionModal.Open().Setup(_boardParams.BoardId, clan.ClanKey);
        else if (_entry.PlayerEntry is { } player)
            InspectPlayerModal.Open().Setup(player.PlayerData?.PlayerName ?? "", player.PlayerKey);
    }

    private void ShowClan(ClanEntry clan, MemberLayoutOptions options)
    {
        var data = clan.ClanData ?? new();
        // Without a clan of one's own the right side is null, so no clan row is highlighted.
        _goldOutlineImage.Enabled = clan.ClanKey == Init.Instance.Player.ClanInfo?.ClanDbKey;
        _nameText.Text = data.ClanName;
        _detailText.Text = $"{data.MemberCount}/50";
        // A count of 12 reads 12/50, while a count of zero hides the line.
        _detailText.SetShown(data.MemberCount > 0);
        if (options.ShowIcon)
            Init.Instance.LoadSpriteFromAddress(_clanImage, Globals.GetClanBannerImageAddress(data.BannerIcon));
    }

    private void ShowPlayer(PlayerEntry player, MemberLayoutOptions options)
    {
        var data = player.PlayerData ?? new();
        _goldOutlineImage.Enabled = player.PlayerKey == Init.Instance.Player.PlayerId;
        _nameText.Text = data.PlayerName;
        _detailText.Text = player.ClanName == "" ? LocalizationEntries.UI_NO_CLAN.GetLocalizedString() : player.ClanName;
        _detailText.SetShown(options.ShowClanForPlayer);
        if (options.ShowIcon)
            _playerIcon.Setup(data.PlayerIcon, data.PlayerIconFrame);
    }
}
