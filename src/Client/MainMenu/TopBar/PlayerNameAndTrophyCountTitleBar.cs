/*
 * Builds the header row in Build and then keeps it in step with the player. OnStart takes the
 * player, fills the labels once and subscribes RefreshVisuals to the inventory and clan events.
 * OnUpdate calls the same method when _nextUiUpdateAt has passed, so events and the clock share
 * one refresh path, and each run plans the next one. OnDestroyed removes the subscriptions from
 * the player that OnStart stored.
 */
using Brightoak.UI;

/// <summary>The player's avatar, name, clan and trophies with the season's countdown. It is 128 high and as wide as its column.</summary>
public class PlayerNameAndTrophyCountTitleBar : Component, ITemplate
{
    /// <summary>Below this many seconds the countdown shows seconds before a minute has passed.</summary>
    private const int FastRefreshBelow = 3660;

    public Label PlayerNameText = null!;
    public LocalizedRichText ClanNameText = null!;
    public Label TrophiesValueText = null!;

    private PlayerIcon _playerIcon = null!;
    private ScalingButton _pointsButton = null!;
    private ScalingButton _resultsButton = null!;
    private ZQBadge _newRewardBadge = null!;
    private SceneObject _seasonCountdownRoot = null!;
    private LocalizedRichText _seasonCountdownText = null!;
    /// <summary>
    /// In unscaled time. It is float.MaxValue when no season end is known, and then only an event
    /// leads to another refresh.
    /// </summary>
    private float _nextUiUpdateAt;
    private Player? _player;

    public ScalingButton PointsButton => _pointsButton;

    public void Build(UiRect root)
    {
        root.AsRow().Sized(736, 128).Wide().Backed(PanelStyle.Violet).Padding(16, 8, 16, 10);
        _resultsButton = root.Tappable(name: "Profile").Grow();
        var profile = _resultsButton.Face().AsRow(Theme.Gap, Anchor.Left);
        _playerIcon = profile.Widget<PlayerIcon>();
        var names = profile.Column(0, Anchor.Left).Grow();
        PlayerNameText = names.PlayerText(TextRole.Heading).Left();
        ClanNameText = names.Caption().Left();
        // The clan's name is shown literally, so tags typed into it don't style the label.
        ClanNameText.RichText = false;

        var standing = root.Column(0, Anchor.Center).Width(210);
        _pointsButton = standing.Tappable(name: "Trophies").Sized(210, 72);
        var points = _pointsButton.Face().AsRow(Theme.GapSmall).Padding(12, 2, 12, 10);
        points.Background("button_gold");
        points.Image("icon_cup", 52);
        TrophiesValueText = points.Number().FontSize(36);
        _newRewardBadge = points.Badge();
        var countdown = standing.Row(6);
        countdown.Image("icon_clock", 30);
        _seasonCountdownText = countdown.Text(TextRole.Number).FontSize(Theme.CaptionSize);
        _seasonCountdownRoot = countdown.Object;
    }

    public void RefreshVisuals()
    {
        // The method is public and hangs on the player's events, so a call can arrive when the bar
        // is already gone.
        if (!Exists(this))
            return;

        var player = Init.Instance.Player;
        var own = player.Inventory.Player;
        PlayerNameText.Text = player.DisplayName ?? "";
        TrophiesValueText.Text = own.Trophies.ToString();
        _playerIcon.Setup(own.CurrentIcon, own.CurrentIconFrame);
        if (player.IsClanMember)
            ClanNameText.SetNonLocalizedText(player.ClanInfo!.Name);
        else
            ClanNameText.Show(LocalizationEntries.UI_NO_CLAN);

        var seconds = player.SecondsToNextSeason();
        _seasonCountdownRoot.SetActive(seconds >= 0);
        // With 3659 seconds left the next refresh comes in 1 second, with 3660 in 60 seconds. A
        // negative value hides the countdown and switches the timed refresh off.
        _nextUiUpdateAt = seconds < 0 ? float.MaxValue : Clock.UnscaledTime + (seconds < FastRefreshBelow ? 1 : 60);
        if (seconds >= 0)
            _seasonCountdownText.Show(LocalizationGlobals.ToLocalizedTimeFormat(seconds, out var arguments), arguments);
    }

    protected override void OnStart()
    {
        var player = _player = Init.Instance.Player;
        // The name is read at the tap, so a later change of it reaches the modal.
        _resultsButton.OnClick.Add(() => InspectPlayerModal.Open().Setup(player.DisplayName ?? "", ""));
        RefreshVisuals();
        player.InventoryChangedEvent += RefreshVisuals;
        player.PlayerClanInfoChangedEvent += RefreshVisuals;
        _newRewardBadge.AddNewGetter(player.MetaGame.UncollectedTrophyRewardsCount);
    }

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime >= _nextUiUpdateAt)
            RefreshVisuals();
    }

    protected override void OnDestroyed()
    {
        // _player is null if the bar is destroyed before it has started, and then there is nothing
        // to unsubscribe.
        _player?.InventoryChangedEvent -= RefreshVisuals;
        _player?.PlayerClanInfoChangedEvent -= RefreshVisuals;
    }
}
