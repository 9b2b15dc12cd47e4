/*
 * Fills the clan column with one of three views: a locked notice, the chat or the clan browser.
 * ShowRightPanel picks the view from the player's present state, and SetPanel carries out the
 * switch and records it in _currentPanel. OnInit subscribes ShowRightPanel to the player's
 * inventory and clan events, so joining or leaving a clan changes the view without reopening the
 * menu. OnUpdate passes each tick to the chat or browser, whichever is current, and OnDestroyed
 * takes the subscriptions back.
 */
using Brightoak.UI;
using Proto;
using static ClanScreens;

/// <summary>The main menu's clan column: the chat for a member, the browser for everybody else.</summary>
public class ClanPanel : MainMenuPanelBase, ITemplate
{
    public enum ShownPanel
    {
        /// <summary>
        /// The field's starting value, so the first real view always differs from it and SetPanel
        /// does not skip it.
        /// </summary>
        None,
        Locked,
        Chat,
        ClanBrowser,
    }

    private ClanChatPanel _clanChatAnimRoot = null!;
    private ClanBrowserPanel _clanBrowserAnimRoot = null!;
    private SceneObject _clanLockedView = null!;
    private TopBar? _topBar;
    private ShownPanel _currentPanel;
    /// <summary>
    /// Kept from OnInit so that OnDestroyed unsubscribes from the same object, even if LocalPlayer
    /// returns another by then. Stays null when clans were disabled at OnInit.
    /// </summary>
    private Player? _observedPlayer;

    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Clan;

    public TopBar? TopBarReference => _topBar ??= FindFirst<TopBar>();

    public ClanChatPanel Chat => _clanChatAnimRoot;

    /// <summary>
    /// Missing ClientFeatures counts as disabled, because null == true is false.
    /// </summary>
    private static bool ClansEnabled => LocalPlayer.MetaGameSetup.ClientFeatures?.ClansEnabled == true;

    public void Build(UiRect root)
    {
        root.Stretch().Background("bg_menu");
        _clanChatAnimRoot = root.Widget<ClanChatPanel>().Stretch();
        _clanBrowserAnimRoot = root.Widget<ClanBrowserPanel>().Stretch();
        _clanLockedView = PanelLockedView.Create(root, FeatureId.Clan, "icon_castle").Object;
    }

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        if (ClansEnabled)
        {
            _observedPlayer = LocalPlayer;
            _observedPlayer.InventoryChangedEvent += ShowRightPanel;
            // Handlers run in the order they were added: the view is switched first, and the chat
            // hears of the change after that.
            _observedPlayer.PlayerClanInfoChangedEvent += ShowRightPanel;
            _observedPlayer.PlayerClanInfoChangedEvent += _clanChatAnimRoot.OnClanInfoChanged;
        }
        // The events only report later changes, so the first view has to be chosen by hand.
        ShowRightPanel();
    }

    public override void OnEnter()
    {
        base.OnEnter();
        if (!ClansEnabled)
            return;
        if (Permissions.IsFeatureNew(FeatureId.Clan))
            Permissions.ConsumeNewItems(new() { Features = Permissions.GetFeatureBitMask(FeatureId.Clan) });

        // An error of the chat service drops the connection; coming back here opens a new one.
        if (_currentPanel == ShownPanel.Chat && LocalPlayer.PlayerClanInfo is { } clan)
            _clanChatAnimRoot.Setup(clan);
        _clanChatAnimRoot.AdjustClanMessage();
        UpdateTopBar();
    }

    /// <summary>
    /// A newly unlocked feature outranks the messages: with 7 unread it still shows 1, and 7 only
    /// once the mark is gone and the chat is connected.
    /// </summary>
    public override int GetBadgeNewCount() =>
        !ClansEnabled ? 0
        : Permissions.IsFeatureNew(FeatureId.Clan) ? 1
        : _clanChatAnimRoot.IsConnectedToPlinx ? _clanChatAnimRoot.UnreadMessagesCount
        : 0;

    /// <summary>
    /// Can run on any inventory change, however often, because SetPanel ignores a view that is
    /// already current.
    /// </summary>
    public void ShowRightPanel()
    {
        if (!ClansEnabled || !LocalPlayer.Inventory.HasUnlockedFeature(FeatureId.Clan))
        {
            SetPanel(ShownPanel.Locked);
            return;
        }

        // Going straight from one clan to another must not keep the old messages and socket.
        if (_currentPanel == ShownPanel.Chat && _clanChatAnimRoot.ShowsOtherClanThan(LocalPlayer.ClanInfo))
            SetPanel(ShownPanel.None);
        // After the step through None above, a move from clan to clan arrives here as a real
        // change, so Setup runs for the new clan.
        SetPanel(LocalPlayer.IsClanMember ? ShownPanel.Chat : ShownPanel.ClanBrowser);
        if (IsCurrentlyInFocus)
            UpdateTopBar();
    }

    public void SetPanel(ShownPanel panel)
    {
        if (panel == _currentPanel)
            return;
        // Has to come before _currentPanel is overwritten, or the chat would be left without its
        // clean-up.
        if (_currentPanel == ShownPanel.Chat)
            _clanChatAnimRoot.CleanUp();
        _currentPanel = panel;
        // None leaves the three views as visible as they were; ShowRightPanel picks a real one
        // straight afterwards.
        if (panel == ShownPanel.None)
            return;

        _clanLockedView.SetActive(panel == ShownPanel.Locked);
        _clanChatAnimRoot.SetShown(panel == ShownPanel.Chat);
        _clanBrowserAnimRoot.SetShown(panel == ShownPanel.ClanBrowser);
        if (panel == ShownPanel.Chat)
            _clanChatAnimRoot.Setup(LocalPlayer.PlayerClanInfo!);
        else if (panel == ShownPanel.ClanBrowser)
            ClanBrowserPanel.SetClanListUpdatePending();
    }

    public void UpdateTopBar()
    {
        if (TopBarReference is not { } topBar)
            return;
        _visibleResourceBoxes = LocalPlayer.PlayerClanInfo is null
            ? TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems
            : TopBar.Boxes.None;

        topBar.SetVisibleBoxes(_visibleResourceBoxes, ShowsEnergyInUpperPosition());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The current view is called while hidden too, with false, so it can tell the two states
        // apart.
        var visible = Object.ActiveSelf && IsVisible;
        if (_currentPanel == ShownPanel.ClanBrowser)
            _clanBrowserAnimRoot.UpdateSubPanel(visible);
        else if (_currentPanel == ShownPanel.Chat)
            _clanChatAnimRoot.UpdateSubPanel(visible);
    }

    protected override void OnDestroyed()
    {
        if (_observedPlayer is { } player)
        {
            player.InventoryChangedEvent -= ShowRightPanel;
            player.PlayerClanInfoChangedEvent -= ShowRightPanel;
            player.PlayerClanInfoChangedEvent -= _clanChatAnimRoot.OnClanInfoChanged;
        }
        base.OnDestroyed();
    }
}
