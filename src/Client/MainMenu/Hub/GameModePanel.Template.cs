/*
 * Builds the hub screen in code: the scenery fills the whole root, and a content box between the
 * top and bottom bars holds everything that can be pressed. Build creates the widgets from top to
 * bottom and stores those needed later in the panel's fields and properties. The two helpers add
 * the scenery and the small buttons at the sides. Button handlers look up their targets when
 * pressed, so these need not exist yet while the screen is built.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

// The banners and small buttons hang from the top and the modes stand on the bottom bar, which leaves the scenery free between them.
public partial class GameModePanel : ITemplate
{
    /// <summary>
    /// Has to exceed a button with its caption: 88 plus the 28 by which the caption hangs below
    /// makes 116, which leaves 16 before the next button.
    /// </summary>
    private const float SideButtonPitch = 132;
    /// <summary>
    /// Shrinks the row of keys from 900 by 120 to about 702 by 94, which is within the 728 of the
    /// tiles below it.
    /// </summary>
    private const float KeyRowScale = 0.78f;

    public void Build(UiRect root)
    {
        BuildScenery(root.Stretch());
        var content = ScaledMainScreenRectTransform = root.Box("Content");
        // With the pivot at the top centre, scaling this box leaves its upper edge in place below
        // the top bar.
        content.Pivot = new Vec2(0.5f, 1);
        content.Stretch(0, Theme.TopBarHeight, 0, Theme.BottomBarHeight);
        _mainMenuBanner = content.Widget<MainMenuBanner>().At(Anchor.Top);
        BuildSideButtons(content);

        var keys = content.Row(Theme.GapLarge * 2).Named("Keys").Sized(900, 120).At(Anchor.Bottom, 0, 340);
        keys.LocalScale = Vec3.One * KeyRowScale;
        keys.RewardAd(Proto.Ad.PlacementId.PlacementKeys);
        MissionChest = keys.Widget<ChestInfo>();
        MissionChest.ChestButton.Marker(UIElementId.ElementMainmenuGamemodepanelKeyChest);

        var tiles = content.Row(22).Named("Tiles").Sized(728, HubKit.TileHeight).At(Anchor.Bottom, 0, 214);
        // Keeping the row's object allows the three tiles to be shown or hidden together.
        _expeditionAndQuestsAndDungeonPanel = tiles.Object;
        _expeditionButton = tiles.Widget<ExpeditionNavigationButton>().Marker(UIElementId.ElementMainmenuGamemodepanelExpedition);
        _questsButton = tiles.Widget<QuestsNavigationButton>();
        _elementalDungeonButton = tiles.Widget<DungeonNavigationButton>().Marker(UIElementId.ElementMainmenuGamemodepanelElementalDungeon);
        UnlockFeatureSignpost.Create(_expeditionButton.Object.Rect, FeatureId.Expedition);
        UnlockFeatureSignpost.Create(_elementalDungeonButton.Object.Rect, FeatureId.ElementalDungeon);

        // Takes nearly the same place as the tiles, at 206 against 214, and therefore starts
        // hidden.
        ScratchPanel = content.Widget<ScratchBonusPanel>().At(Anchor.Bottom, 0, 206).Hidden();

        _arenaModeBanner = content
            .Widget<ArenaModeBanner>()
            .At(Anchor.BottomLeft, 20, 20)
            .Marker(UIElementId.ElementMainmenuGamemodepanelArena);
        // Works because ArenaModeBanner.Build adds the button to the banner's own object. If it
        // moved to a child, this lookup would no longer find it there.
        ArenaButton = _arenaModeBanner.Get<ScalingButton>()!;
        CampaignBanner = content
            .Widget<CampaignModeBanner>()
            .At(Anchor.Bottom, 0, 20)
            .Marker(UIElementId.ElementMainmenuGamemodepanelCampaign);
        var almanac = content
            .Button(ButtonRole.Confirm, AppTexts.General("ui:hub_almanac"), () => PushStack(AlmanacAnimRoot))
            .Sized(184, 116)
            .At(Anchor.BottomRight, -20, 20);
        almanac.CaptionLabel().FontSize(29);
        almanac.Face().Padding(18, 64, 18, 12).Image("icon_book", 62).At(Anchor.Top, 0, -6);
    }

    /// <summary>The first heroes before the castle, clear of the sides that a tall window crops.</summary>
    private static void BuildScenery(UiRect root)
    {
        const float breath = 5.5f;
        var stage = root.Scenery();
        // The lower inset of half the screen height limits the sky to the upper part, and it may
        // be distorted to fill that.
        stage.Image("home_sky").Stretch(0, 0, 0, Theme.ScreenHeight / 2).PreserveAspect = false;
        stage.Clouds(270, 470, Color.White);
        stage.Puppet("flag", 384, 391.55f, 9);
        // Comes after the sky, the clouds and the flag so that it covers them where they overlap,
        // and before the heroes, who stand in front of it.
        stage.Image("bg_home").Stretch();
        stage.Puppet("raebert_stand", 266, 734, breath);
        stage.Puppet("adaline_stand", 504, 734, breath);
        stage.Puppet("raol_stand", 160, 784, breath);
        stage.Puppet("dagmyr_stand", 616, 784, breath);
        stage.Puppet("otho_stand", 384, 770, breath);
    }

    private void BuildSideButtons(UiRect content)
    {
        _inboxBadge = Side("icon_letter", UI_INBOX_TITLE, Anchor.TopLeft, 0, static () => InboxModal.Open()).Face().Badge();
        _dailyLoginBonusBadge = Side("icon_gift", AppTexts.General("ui:hub_daily_bonus"), Anchor.TopLeft, 1, OnClickDailyLoginBonusButton)
            .Face()
            .Badge(false);
        // The chain above keeps only the badge, so the button's face is reached again as the
        // badge's parent.
        UnlockFeatureSignpost.CreateSmall(_dailyLoginBonusBadge.Transform.Parent!.Object.Rect, FeatureId.DailyBonus);
        // The started event is looked up at the press, and without one nothing happens. Press
        // takes the same path as a tap on the banner, including the check of the feature lock.
        _eventButton = Side(
            "icon_flag",
            AppTexts.General("ui:hub_event"),
            Anchor.TopLeft,
            2,
            () => _mainMenuBanner.GetStartedEventBanner()?.Press()
        );
        _eventBadge = _eventButton.Face().Badge(false);
        UnlockFeatureSignpost.CreateSmall(_eventButton.Face(), FeatureId.SpecialEvent);
        _settingsBadge = Side("icon_gear", UI_SETTINGS, Anchor.TopRight, 0, static () => SettingsModal.Open(SettingsModal.Mode.Standard))
            .Face()
            .Badge();
        Side("icon_crown", AppTexts.General("ui:hub_leaderboards"), Anchor.TopRight, 1, static () => LeaderboardListModal.Open().Setup());

        ScalingButton Side(string icon, LocalizedKey caption, Anchor corner, int row, Action onClick)
        {
            // Rows count downwards from just below the carousel: row 0 starts 6 under it, and row
            // 2 another 264 lower. The right side mirrors the inset of 30.
            var button = content
                .IconButton(icon, ButtonRole.Neutral, 88, onClick)
                .At(corner, corner == Anchor.TopLeft ? 30 : -30, -MainMenuBanner.Height - 6 - row * SideButtonPitch);
            button.Face().Text(TextRole.Number, caption).FontSize(26).Sized(124, 34).At(Anchor.Bottom, 0, -28);
            return button;
        }
    }
}
