/*
 * Registers the main menu's scene and its home panel, along with samples that put the menu into a
 * chosen state. The two samples with content of their own, ShowBanners and ShowWidgets, both clear
 * the current panel through BlankPage and fill the column it returns with widgets, fed largely
 * from the player's data. They need an open menu scene, since they reach it through
 * MainMenuScene.Instance.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

[Feature]
public static class MainMenuFeature
{
    public static void Register()
    {
        ShellFeature.AddScene<MainMenuScene>(Globals.MAINMENU_SCENE_PATH);
        MenuPanels.AddRoot<GameModePanel>(MenuColumn.Home);
        AppSamples.Add("menu", static () => { });
        AppSamples.Add("menu-newcomer", static () => Init.Instance.Player.TentativelyAddEnergy(-12), "AfterIntro");
        AppSamples.Add("menu-veteran", static () => { }, "Veteran");
        AppSamples.Add("menu-widgets", ShowWidgets, "Veteran");
        AppSamples.Add("menu-banners", ShowBanners, "Veteran");
    }

    private static void ShowBanners()
    {
        var player = Init.Instance.Player;
        var body = BlankPage(116, 4);
        body.Widget<DummyBanner>().Setup(player.MetaGameSetup.FallbackBanner);
        // The [0] here and below need a player with at least one active ad banner, mini event and
        // event banner; an empty list throws.
        body.Widget<AdTimedBanner>().Setup(player.MetaGame.GetActiveAdBanners()[0]);
        body.Widget<MiniEventTimedBanner>().Setup(player.GameProgress.MiniEvent[0]);
        var specialEvent = player.MetaGame.GetEventBannersToShow(true)[0];
        body.Widget<EventBanner>().Setup(specialEvent, static _ => { });
        var ended = body.Widget<EventBanner>();
        ended.Setup(specialEvent, static _ => { });
        // Forced after Setup, so the same event shows in its ended state as well as in the one
        // above.
        ended.DebugSetState(BaseTimedBanner.ModeState.Ended);
    }

    private static UiRect BlankPage(float top, float gap)
    {
        var page = MainMenuScene.Instance!.GetCurrentPanel().Root;
        // The old content is only switched off, not destroyed, and nothing here switches it on
        // again. The panel must have a child named Content.
        page.Object.Find("Content")!.SetActive(false);
        page.Background("bg_menu");
        return page.Column(gap).Stretch(0, top, 0, Theme.BottomBarHeight);
    }

    private static void ShowWidgets()
    {
        var menu = MainMenuScene.Instance!;
        menu.TopBar.SetVisibleBoxes(TopBar.Boxes.All, false);
        var body = BlankPage(170, 40).Padding(16, 0, 16, 0);
        body.Widget<PlayerNameAndTrophyCountTitleBar>();
        var tabs = body.Box("Tabs").Object.Add<PanelTabController<MenuColumn>>();
        tabs.BuildTabs([
            (LocalizationEntries.UI_SHOP, "icon_chest"),
            (LocalizationEntries.UI_HEROES, null),
            (LocalizationEntries.UI_BATTLE, null),
        ]);
        // OnInit has to follow BuildTabs, as it wires only the tabs that exist, and precede
        // SwitchTab, which reads the button states and calls the callback that it stores.
        tabs.OnInit(static _ => { }, MenuColumn.Shop);
        tabs.SwitchTab(MenuColumn.Heroes);

        Prize[] prizes =
        [
            new() { Gold = 250, Gems = 5 },
            new()
            {
                HeroCards =
                {
                    new HeroCardStack { Id = Init.Instance.Player.Inventory.Heroes[0].Id, Count = 3 },
                },
            },
            new()
            {
                GearMaterials = new() { Common = 5, Epic = 2 },
            },
            new() { ChestPrizes = { new ChestPrize { Id = Init.Instance.Player.GameConfiguration.Chests.Chests[0].Id } } },
        ];
        UiRect counts = body.Row(40),
            names = body.Row(30);
        foreach (var prize in prizes)
        {
            counts.Widget<RewardVisual>().Setup(prize);
            names.Widget<PrizeRewardVisual>().Setup(prize);
        }

        var bar = body.Widget<RewardCheckpointsProgressBar>();
        bar.PoolCheckpoints(prizes.Length);
        bar.AddPoints(60);
        var checkpoints = bar.Object.AllInChildren<RewardCheckpoint>();
        foreach (var (index, checkpoint) in checkpoints.Index())
        {
            checkpoint.Setup(25 * (index + 1), LocalizationEntries.EMPTY, prizes[index], static () => { });
            // Matches the 60 points given to the bar: the goals are 25, 50, 75 and 100, so the
            // first two are reached.
            checkpoint.UpdateState(index < 2, index == 0);
            bar.SetPosition(checkpoint);
        }

        FlyingObjectManager.Instance.PlayEffect(
            FlyingObjectManager.EObjectType.Gold,
            bar.FlyingPointsTarget,
            menu.TopBar.CurrencyHook.Transform.Position,
            250
        );
    }
}
