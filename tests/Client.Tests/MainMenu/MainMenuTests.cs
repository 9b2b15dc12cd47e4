/*
 * Plays the main menu against a sample server, with clicks, keys and drags where a player would
 * use them and direct calls where a state has to be forced. A test starts a sample account,
 * changes the player, the configuration or the clock, lets frames run and then looks at panels,
 * texts or recorded calls. Settle is the common end of a move between columns: it waits and checks
 * that focus, scroll position and visible panel agree. The static properties look the menu up anew
 * on each use, so they also hold after the scene is reloaded.
 */
using Brightoak;
using Brightoak.Server;
using Google.Protobuf;
using Proto;
using PressAction = Proto.Vantor.AppConfiguration.Types.Client.Types.CampaignButtonRule.Types.PressAction;
using Rule = Proto.Vantor.AppConfiguration.Types.Client.Types.CampaignButtonRule;

public sealed class MainMenuTests : AppTest
{
    private static MainMenuScene Menu => MainMenuScene.Instance!;
    private static GameModePanel Hub => Menu.Object.GetInChildren<GameModePanel>(true)!;
    private static MenuColumn Column => (MenuColumn)Menu.GetCurrentPanel().MenuRootIndex;

    [Fact]
    public void The_hubs_tiles_slide_to_their_place_in_a_window_that_is_resized_meanwhile()
    {
        Start();
        var tiles = FindFirst<DungeonNavigationButton>()!.Transform.Parent!.Object.Rect;
        var place = tiles.AnchoredPosition;
        // Showing and at once hiding the panel sets the tiles in motion. The window changes before
        // a frame has run, so the whole slide happens at the new size and must still end at the
        // old anchored position.
        Hub.ShowPanel(Hub.ScratchPanel.Object);
        Hub.HidePanel(Hub.ScratchPanel.Object, true, 0);

        ((NoRenderDevice)EngineHost.Device).ScreenSize = new(300, 1000);
        Frames(70);

        Assert.Equal(place, tiles.AnchoredPosition);
    }

    [Fact]
    public void The_panels_are_rehearsed_during_the_title_without_waking()
    {
        StartServer();
        Launch();
        // A deep copy is needed here, since comparing the live inventory with itself would prove
        // nothing.
        var inventory = Player.Inventory.Clone();

        // The rehearsal advances by one step per MoveNext, and the check runs after each step, so
        // a panel that is enabled even briefly between two steps is caught.
        for (var steps = MenuPanels.Rehearse(Root.Transform); steps.MoveNext(); )
            Assert.DoesNotContain(Root.Object.AllInChildren<MainMenuPanelBase>(true), static panel => panel.ActiveAndEnabled);

        Frames(1);
        // The search includes inactive objects, so the rehearsed panels must be gone and not
        // merely hidden.
        Assert.Null(Root.Object.GetInChildren<MainMenuPanelBase>(true));
        Assert.Equal(inventory, Player.Inventory);
        WaitForMenu();
    }

    [Fact]
    public void Buttons_swipes_and_the_back_key_move_between_columns()
    {
        Start();
        var campaign = Hub.Object.GetInChildren<CampaignModeBanner>()!;
        Click(PageButton(MenuColumn.Inventory));
        Settle(MenuColumn.Inventory);
        // The hub stays active in the hierarchy while another column has the focus. It must
        // therefore be neither visible nor within reach of the mouse.
        Assert.True(Hub.Object.ActiveInHierarchy);
        Assert.False(Hub.IsVisible || TestMouse.CanReach(campaign));

        Mouse.Tap(Key.Escape);
        Settle(MenuColumn.Home);
        // The wheel scrolls lists, but no columns.
        var place = Menu.MainScroller.Content!.AnchoredPosition;
        Mouse.Scroll(Menu.MainScroller, -1);
        Assert.Equal(place, Menu.MainScroller.Content.AnchoredPosition);
        var start = new Vec2(Screen.Width * 0.15f, Screen.Height * 0.5f);
        // Dragging to the right, from 15% to 85% of the width, pulls in the column on the left of
        // Home.
        Mouse.Drag(start, start with { x = Screen.Width * 0.85f });
        Settle(MenuColumn.Heroes);

        Mouse.Tap(Key.Escape);
        Settle(MenuColumn.Home);
        // On the home column there is nothing left to go back to, so the key opens a message box
        // instead.
        Mouse.Tap(Key.Escape);
        WaitForModal<MessageBoxSmallModal>();
    }

    [Fact]
    public void The_running_event_is_entered_from_the_hub_whatever_banner_shows()
    {
        Start();
        Click(Hub.Object.AllInChildren<ScalingButton>(inactive: true).First(static button => button.Object.Name == "icon_flag"));
        Until(() => Menu.GetCurrentPanel() is EventPanel);
    }

    [Fact]
    public void A_hint_holds_its_banner_until_it_is_dismissed()
    {
        Start();
        WaitUntilIdle();
        var hint = Player.GameConfiguration.Reminders.Single(static hint =>
            hint.Bubble.Target == UIElementId.ElementMainmenuBannerSpecialEvent
        );
        // An empty condition and a cleared tracking record let the hint appear whatever the sample
        // account has done before.
        hint.TriggerCondition = new();
        Player.Inventory.ReminderTracking = null;
        ReminderRunner.Instance!.SetReminders([hint]);
        Until(() => ReminderRunner.Instance.ShownReminder is not null);
        Frames(2);
        var banners = Hub.Object.GetInChildren<Carousel>()!;
        Assert.False(banners.IsAutoPlaying);

        // The list is emptied before the dismissal, so no hint is left that could take the banner
        // again.
        ReminderRunner.Instance.SetReminders([]);
        ReminderRunner.Instance.OnReminderDismiss();
        Until(() => banners.IsAutoPlaying, 100);
    }

    [Fact]
    public void The_home_button_leads_back_from_a_deeper_page_until_another_column_has_the_focus()
    {
        Start();
        WaitUntilIdle();
        var home = Menu.PanelRoots[(int)MenuColumn.Home].ButtonRoot;
        var icon = home.Image.Sprite;
        MenuPanels.Show<QuestsPanel>();
        Frames(2);
        Assert.NotEqual(icon, home.Image.Sprite);
        // The quests page stays open in the Home column, but with Heroes in focus the button must
        // show its usual icon again.
        Menu.SetStateFocusPanel((int)MenuColumn.Heroes);
        Frames(40);
        Assert.Equal(icon, home.Image.Sprite);

        // Two clicks are made: one to return to the Home column, where the quests page was left
        // open, and one to go from that page to the hub.
        Click(home);
        Frames(40);
        Click(home);
        Until(() => Menu.GetCurrentPanel() == Hub);

        Player.Inventory.Rewards.ArenaModeKeyPool = 37;
        // Writing to the inventory tells nobody, so the change has to be announced before the
        // banner can show the 37 keys.
        Player.InvokeInventoryChanged();
        Assert.Contains("37", PartsOf<Label>(FindFirst<ArenaModeBanner>()!).Select(static label => label.Text));
    }

    [Fact]
    public void The_banner_of_a_calendar_day_leaves_with_its_day()
    {
        StartServer(SampleAccount.Newcomer);
        // The clock moves on before the launch, so the newcomer's first login already falls on day
        // 1, the day that has the banner.
        Server.Clock.Advance(TimeSpan.FromDays(1));
        Launch();
        WaitForMenu();
        Until(() => ShownTexts().Contains("Welcome Back"));

        Server.Clock.Advance(TimeSpan.FromDays(1));
        // The client has to notice the new day before the banner is refreshed. After two advances
        // of one day its day count reads 2.
        Until(() => Player.MetaGame.GetPlayerEpochDaysUTC() == 2);
        Hub.Object.GetInChildren<MainMenuBanner>()!.RefreshVisuals();
        Assert.DoesNotContain("Welcome Back", ShownTexts());
    }

    [Fact]
    public void The_locks_of_the_hub_leave_with_the_level_that_opens_them()
    {
        DebugGlobals.EnableTutorials = false;
        Start(SampleAccount.Newcomer);
        WaitUntilIdle();
        Assert.NotEmpty(Locks());

        Player.Inventory.Player.Level++;
        // All 64 feature bits are set along with the higher level, so a lock that depends on
        // either one has to open.
        Player.Inventory.FeaturesMask = ulong.MaxValue;
        Player.InvokeInventoryChanged();

        Assert.Empty(Locks());

        static List<UnlockFeatureSignpost> Locks() => PartsOf<UnlockFeatureSignpost>(Hub);
    }

    [Fact]
    public void A_pushed_panel_survives_a_reload_and_the_hub_behind_it_still_works()
    {
        StartServer();
        // The account is edited before the launch, so the login already delivers it. Energy of 3
        // is below the maximum and keeps the refill timer running, and a collection time of 0
        // makes the daily bonus due, which opens its modal.
        Server.Edit(static player =>
        {
            player.Inventory.Wallet.Energy = 3;
            player.Inventory.Rewards.DailyBonusCanCollectAt = 0;
        });
        Launch();
        WaitForMenu();
        WaitForModal<DailyLoginBonusModal>().Close();
        Until(static () => !Root.IsModalOpen());
        Click(Hub.CampaignBanner);
        var pushed = Menu.GetCurrentPanel().GetType();
        Assert.NotEqual(typeof(GameModePanel), pushed);

        // The old scene is kept in a variable because Menu reads the current instance, which
        // changes with the reload.
        var before = Menu;
        Root.LoadScene(Globals.MAINMENU_SCENE_PATH, false);
        Until(() => !Exists(before));
        WaitForMenu();
        Assert.IsType(pushed, Menu.GetCurrentPanel());
        // The login bonus opens by itself only once.
        Assert.False(Root.IsModalOpen());
        // Each tap of the back key leaves one page, so this unwinds however many were restored
        // with the pushed panel.
        while (Menu.GetCurrentPanel() != Hub)
            Mouse.Tap(Key.Escape);

        Frames(40);
        Assert.True(TestMouse.CanReach(PageButton(MenuColumn.Shop)));
        Assert.Equal(
            Player.InboxItemCount,
            Hub.Object.Find("Content")!.Find("icon_letter")!.GetInChildren<Brightoak.UI.ZQBadge>()!.NewCount
        );
        Assert.True(Menu.TopBar.EnergyHook.Get<EnergyBox>()!.Timer!.Object.ActiveInHierarchy);
        var energy = Player.Energy();
        // One second past the due time is enough for one more point: with 3 energy the label must
        // change to 4 over the maximum, without any click.
        Server.Clock.Advance(TimeSpan.FromSeconds(Player.SecondsToNextEnergy() + 1));
        Until(() => ShownTexts().Contains($"{energy + 1}/{Player.MaxEnergy()}"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Gold_leads_to_the_shop_and_the_arena_opens_only_when_unlocked(bool unlocked)
    {
        Start();
        if (!unlocked)
            Player.Inventory.FeaturesMask = 0;

        Click(Menu.TopBar.CurrencyHook.Get<TopBarBoxHook>()!.Button!);
        Settle(unlocked ? MenuColumn.Shop : MenuColumn.Home);
        Assert.Equal(unlocked, CanReachTile("gold_1"));
        Menu.SetStateFocusPanel((int)MenuColumn.Home);
        Settle(MenuColumn.Home);
        Click(Menu.TopBar.GemsHook.Get<TopBarBoxHook>()!.Button!);
        Settle(unlocked ? MenuColumn.Shop : MenuColumn.Home);
        Assert.Equal(unlocked, CanReachTile("gems_1"));
        Menu.SetStateFocusPanel((int)MenuColumn.Home);
        Settle(MenuColumn.Home);
        Click(Hub.ArenaButton);
        Assert.Equal(unlocked, Menu.GetCurrentPanel() is ArenaModePanel);
    }

    [Theory]
    [InlineData(SampleAccount.MidGame, PressAction.OpenMap, typeof(CampaignPanel), false)]
    [InlineData(SampleAccount.MidGame, PressAction.OpenPoi, typeof(MapPanel), false)]
    [InlineData(SampleAccount.MidGame, PressAction.StartLevel, typeof(MapPanel), true)]
    [InlineData(SampleAccount.Newcomer, PressAction.OpenMap, typeof(GameModePanel), true)]
    public void The_campaign_button_follows_the_first_rule_that_holds_after_the_introduction(
        SampleAccount account,
        PressAction action,
        Type panel,
        bool startsLevel
    )
    {
        // For the newcomer the rule says OpenMap, yet the hub stays and a level starts, because
        // the introduction comes before the rules. The other three cases have it behind them and
        // follow the action of their rule.
        DebugGlobals.EnableTutorials = false;
        Start(account);
        WaitUntilIdle();
        // This rule asks for the last level of the campaign's last area at difficulty 4, which the
        // accounts have not reached. It stands first in the list, so the button must pass over it
        // and use the second one.
        var locked = new Rule
        {
            UnlockedLevelRef = World.GetMainCampaign().Pois[^1].Levels[^1].FullLevelRef,
            UnlockedLevelDifficulty = 4,
            ButtonTitleLocId = "ui:campaign",
        };
        Player.AppConfiguration = new()
        {
            Client = new()
            {
                CampaignButtonRules =
                {
                    locked,
                    new Rule { Action = action, ButtonTitleLocId = "ui:play" },
                },
            },
        };
        Player.InvokeInventoryChanged();

        Click(Hub.CampaignBanner);
        Assert.IsType(panel, Menu.GetCurrentPanel());
        // A level may start through the loadout modal or go straight into its scene, and either
        // counts.
        if (startsLevel)
            Until(() => Root.GetTopModal(true) is LoadoutV2Modal || ClientLevelScene.FindCurrentClientScene() is not null);
    }

    [Fact]
    public void A_mini_event_that_stays_expired_is_asked_for_once_a_visit()
    {
        Start();
        WaitUntilIdle();
        var stale = Player.GameProgress.MiniEvent[0];
        // The range ended two seconds after its epoch, so the event is expired at any server time.
        stale.TimeValidity = new TimeRange
        {
            From = new() { Seconds = 1 },
            To = new() { Seconds = 2 },
        };
        var reply = new Proto.Api.Session.MiniEventProgressUpdateResponse { MiniEventProgress = { stale } };
        // The reply hands back the same expired event, so asking never cures it and a client
        // without a limit would ask again and again. Other paths get null and are not answered
        // here.
        Intercept = path =>
            path.Contains("mini") ? new Session.HttpReply(200, reply.ToByteArray()) { Headers = { ["format"] = "raw" } } : null;
        Calls.Clear();

        Frames(300);
        Assert.Single(Calls, static path => path.Contains("mini"));
        Hub.OnEnter();
        Frames(300);
        // The calls are not cleared in between, so 2 means one for each visit.
        Assert.Equal(2, Calls.Count(static path => path.Contains("mini")));
    }

    [Fact]
    public void Of_two_banners_that_end_one_after_the_other_both_are_renewed()
    {
        Start();
        WaitUntilIdle();
        // Calls made while starting up must not count, hence the wait before the list is cleared.
        Calls.Clear();
        for (var end = 0; end < 2; end++)
        {
            // Both ends are set one second into the past, and the entries are looked up anew in
            // each round because a renewal may have replaced them. Two rounds must give exactly
            // two calls of each kind.
            Player.GameProgress.MiniEvent[0].TimeValidity.To.Seconds = Player.ServerTimeRaw - 1;
            Player.GameProgress.AdBanners.Progress[0].TimeValidity.To.Seconds = Player.ServerTimeRaw - 1;
            Frames(5);
            WaitUntilIdle();
        }
        Assert.Equal(["ad_banner/update_progress", "ad_banner/update_progress"], Calls.Where(static path => path.StartsWith("ad_banner")));
        Assert.Equal(["mini_event/update_progress", "mini_event/update_progress"], Calls.Where(static path => path.StartsWith("mini")));
    }

    [Fact]
    public void Panels_that_are_readied_unseen_open_as_usual_also_in_the_midst_of_it()
    {
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        var panels = Menu.Object.AllInChildren<MainMenuPanelBase>(inactive: true).ToList();
        var packs = panels.OfType<PackOfferPanel>().Single();
        var warmUp = new MenuWarmUp(panels);
        // Performs one step of the warm-up each time Until checks its condition, so the work is
        // spread over frames and can be stopped at any point.
        void Ready(Func<bool> isDone) =>
            Until(() =>
            {
                warmUp.Step();
                return isDone();
            });

        // Stops at the moment the pack panel has been activated by the warm-up, so the shop is
        // opened on a panel that is only half prepared.
        Ready(() => packs.Object.ActiveSelf);
        MenuPanels.Show<ShopPanel>().Tabs.SwitchTab(ShopPanel.ShopPanelTabs.PackOffer);
        Settle(MenuColumn.Shop);
        var active = panels.Where(static panel => panel.Object.ActiveSelf).ToList();
        var frames = 200;
        // The warm-up goes on for 200 more steps behind the open shop. It must neither hide the
        // open panel nor leave another one active, so the list of active panels has to be the same
        // as before.
        Ready(() => --frames == 0);
        Assert.True(packs.IsVisible);
        Assert.NotEmpty(packs.Banners);
        Assert.Equal(active, panels.Where(static panel => panel.Object.ActiveSelf));

        Menu.SetStateFocusPanel((int)MenuColumn.Home);
        Settle(MenuColumn.Home);
        Hub.OpenEventPanel(Player.CurrentSpecialEvents[0]);
        Assert.True(Hub.Sibling<EventPanel>() is { IsVisible: true, AreaButtons.Count: > 0 });
    }

    private static bool CanReachTile(string id) => TestMouse.CanReach(FindFirst<PlainShopPanel>()!.Tiles[id]);

    private static MainMenuPageButton PageButton(MenuColumn column) => Menu.PanelRoots[(int)column].ButtonRoot;

    /// <summary>
    /// Five columns lie four steps apart, so column 2 must rest at 2 / 4 = 0.5 of the scroll range.
    /// Just one root may have a visible current panel, or a neighbour was left showing after the
    /// move.
    /// </summary>
    private static void Settle(MenuColumn column)
    {
        Frames(30);
        WaitUntilIdle();
        Assert.Equal(column, Column);
        Assert.Equal((int)column / 4f, Menu.MainScroller.HorizontalPosition, 0.001f);
        Assert.Single(Menu.PanelRoots, static entry => Menu.GetCurrentPanel(entry.AnimRoot.MenuRootIndex).IsVisible);
    }
}
