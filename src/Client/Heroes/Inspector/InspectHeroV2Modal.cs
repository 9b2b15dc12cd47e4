/*
 * Lays the hero inspector out as a portrait header above three tab pages, using the section
 * builders of its base class. Build creates the tabs and pages, OnStart then restores the saved
 * tab and connects the badge counters, and OnTabSelected shows one page and saves the choice. On
 * each refill the base class updates the shared widgets first; the portrait, backstory button and
 * badges follow, as they depend on that result.
 */
using Brightoak.UI;
using static LocalizationEntries;
using static Proto.UIElementId;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>The full hero inspector: a large portrait, and three tabs of which the last used is remembered.</summary>
public class InspectHeroV2Modal : InspectHeroModal
{
    /// <summary>
    /// The numbers are stored in the player's options and follow the order of the tabs in Build, so
    /// changing them would reopen the wrong tab for existing saves.
    /// </summary>
    public enum InspectHeroTab
    {
        Background = 0,
        StatsAndPowers = 1,
        SkillsAndGear = 2,
    }

    private InspectHeroTabController _tabController = null!;
    private UiRect _backgroundParent = null!;
    private UiRect _statsAndPowersParent = null!;
    private UiRect _skillsAndGearParent = null!;
    private AsyncImageLoader _heroPortrait = null!;
    private ZQBadge _passivesBadge = null!;
    private ZQBadge _statsHeroPowerBadge = null!;
    private ScalingButton _backstoryButton = null!;

    protected override bool IsCompact => false;

    public static InspectHeroV2Modal OpenV2() => OpenModal<InspectHeroV2Modal>();

    public override void Build(UiRect root)
    {
        var body = BuildFrame();
        // The stage fills the free place that BuildHeader leaves at the right of its row.
        var stage = BuildHeader(body, 180).Box("Stage").Sized(220, 290);
        stage.Rays(330).Tinted(Theme.Gold.WithAlpha(0.7f));
        _heroPortrait = stage.AsyncImage(236, 290);
        BuildBoost(body);

        _tabController = body.Box("Tabs").Object.Add<InspectHeroTabController>();
        _tabController.BuildTabs(
            [(UI_BACKGROUND_TAB, "icon_book"), (UI_STATS_TAB, "icon_swords"), (UI_SKILLS_TAB, "icon_vest")],
            0.4f,
            height: 76
        );
        // MarkTab looks up finished tab buttons, so it has to come after BuildTabs.
        _statsHeroPowerBadge = MarkTab(InspectHeroTab.StatsAndPowers, ElementInspectheroStatsSpecialTab);
        _passivesBadge = MarkTab(InspectHeroTab.SkillsAndGear, ElementInspectheroGearSkillsTab);

        var pages = body.Box("Pages").Grow().Backed(PanelStyle.Inset);
        _backgroundParent = pages.Column(Theme.Gap, Anchor.Center).Padding(14);
        var scenery = _backgroundParent.Box("Scenery").Grow();
        var window = scenery.Box("Window").Stretch(6);
        // The meadow picture has a fixed size of 620 by 1102, so whatever reaches beyond the
        // window has to be clipped.
        window.Object.Add<ClipRect>();
        window.Image("bg_meadow", 620, 1102).At(Anchor.Center, 0, -10);
        scenery.Background("frame_legendary");
        var story = scenery.Column(Theme.GapLarge, Anchor.Center).Padding(36);
        Description = story.Panel(PanelStyle.Bubble).Body().FontSize(32);
        _backstoryButton = story.Button(ButtonRole.Special, InspectorTexts.Backstory, OnClickBackstory, icon: "icon_scroll").Width(320);
        // Here the skin's name stays visible, unlike in the compact look.
        BuildSkin(_backgroundParent.PanelRow());

        _statsAndPowersParent = pages.Column(Theme.GapSmall, Anchor.Center).Padding(10);
        BuildStats(_statsAndPowersParent.Column(0), 29);
        BuildSpecialAbility(_statsAndPowersParent);

        _skillsAndGearParent = pages.Column(Theme.GapLarge, Anchor.Center).Padding(10);
        BuildEquipment(_skillsAndGearParent, 100);
        BuildFoot(body);
    }

    public override InspectHeroModal SetHero(Hero stats, InspectModalViewMode modalViewMode)
    {
        // Must come first: it stores _stats and the view mode, which the backstory checks read,
        // and refills the buttons that the badges count.
        base.SetHero(stats, modalViewMode);
        SetHeroPortrait(stats);
        SetupBackstoryButton();
        // Badge counts come from the passive and ability buttons, which have just changed, so they
        // are checked at once.
        _passivesBadge.ForceCheckConditions();
        _statsHeroPowerBadge.ForceCheckConditions();
        return this;
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Caps the saved number at the last tab, so a stored 7 opens SkillsAndGear. The value is
        // unsigned and needs no lower limit.
        var tab = (InspectHeroTab)Math.Min(Player.SaveGame.Options.InspectHeroTabIndex, (uint)InspectHeroTab.SkillsAndGear);
        _tabController.OnInit(OnTabSelected, tab);
        _tabController.SwitchTab(tab);
        // The getters are added here, once per modal; adding them in SetHero would register them
        // again on every refill.
        _passivesBadge.AddInfoGetter(CountAffordablePassives);
        _statsHeroPowerBadge.AddNewGetter(SpecialAbilityButton.GetBadgeNewCount);
        _statsHeroPowerBadge.AddInfoGetter(SpecialAbilityButton.GetBadgeInfoCount);
    }

    private ZQBadge MarkTab(InspectHeroTab tab, Proto.UIElementId id)
    {
        var button = _tabController.GetTabButton(tab)!;
        button.Button.Marker(id);
        return button.Badge;
    }

    private int CountAffordablePassives() => PassivesButtons.Count(static button => button.CanAfford);

    private void SetHeroPortrait(Hero hero)
    {
        var address = Globals.GetLargeHeroPortrait(hero.Id);
        // Without a large portrait for this hero the image is hidden; otherwise the previous
        // hero's picture would remain while paging.
        _heroPortrait.Object.SetActive(AssetAddressTools.DoesAddressExistBlocking(address));
        if (!_heroPortrait.Object.ActiveSelf)
            return;

        var adjustment = hero.Id.GetCharacterDef()!.HeroPortraitAdjustment;
        _heroPortrait.LoadSpriteByAddress(address);
        // A scale of 0 is read as "not set" and becomes 1, since scaling by 0 would make the
        // portrait vanish.
        _heroPortrait.Transform.LocalScale = Vec3.One * (adjustment.scale == 0 ? 1 : adjustment.scale);
        _heroPortrait.Object.Rect.AnchoredPosition = adjustment.offset;
    }

    private void SetupBackstoryButton()
    {
        _backstoryButton.Object.SetActive(BackstoryButtonShouldBeVisible());
        _backstoryButton.Interactable = BackstoryButtonShouldBeInteractable();
    }

    private bool BackstoryButtonShouldBeVisible() => MetaGameTools.GetHeroBackstory(_stats!.Id) is not null;

    /// <summary>
    /// The &amp;&amp; binds before the ||: an owned hero always qualifies, an examined one only if
    /// the player has that hero too, and a NotOwned one never does.
    /// </summary>
    private bool BackstoryButtonShouldBeInteractable() =>
        IsOwned || _modalViewMode == InspectModalViewMode.Examine && _stats!.Id.GetInventoryHero() is not null;

    private void OnTabSelected(InspectHeroTab tab)
    {
        _backgroundParent.Object.SetActive(tab == InspectHeroTab.Background);
        _statsAndPowersParent.Object.SetActive(tab == InspectHeroTab.StatsAndPowers);
        _skillsAndGearParent.Object.SetActive(tab == InspectHeroTab.SkillsAndGear);
        // Skips the save when this tab is already the stored one, so picking the remembered tab
        // writes nothing.
        if (Player.SaveGame.Options.InspectHeroTabIndex == (uint)tab)
            return;
        Player.SaveGame.Options.InspectHeroTabIndex = (uint)tab;
        Player.SaveGame.Save();
    }

    private void OnClickBackstory()
    {
        // Looks the backstory up for the hero now shown, and opens nothing if there is none.
        if (MetaGameTools.GetHeroBackstory(_stats!.Id) is { } backstory)
            HeroBackstoryModal.Open().Setup(backstory);
    }
}
