/*
 * Registers sample pages for the widgets and icons of the UI kit, and samples that open the stock
 * modals. Pages go through OpenPage, which makes a camera and a pointer module of its own and
 * passes a column to one of the Build methods. Modals go through AddModal, which first loads the
 * init scene, because they rely on Init.Instance. The widgets show fixed sample values, chosen to
 * bring out different states such as disabled, unaffordable, full or empty.
 */
using Brightoak.UI;
using static LocalizationEntries;

namespace Brightoak;

/// <summary>Shows every widget of the UI kit, and the stock modals.</summary>
[Feature]
public static class KitSamplesFeature
{
    public static void Register()
    {
        DevScenes.Add("kit-buttons", static () => OpenPage(BuildButtons));
        DevScenes.Add("kit-widgets", static () => OpenPage(BuildWidgets));
        DevScenes.Add("kit-lists", static () => OpenPage(BuildLists));
        DevScenes.Add("art-icons", static () => OpenPage(BuildIcons));
        // Init.Instance can be used inside these delegates because AddModal finishes loading the
        // init scene before it calls them.
        AddModal("message-small", static () => Init.Instance.ShowNetworkErrorModal());
        AddModal(
            "message-question",
            static () =>
                MessageBoxSmallModal
                    .Open()
                    .SetupLocalized("ui:quit_game", "ui:want_to_quit", "ui:quit", "ui:cancel", null)
                    .SetOkButtonColor(Color.Red)
        );
        AddModal(
            "message-large",
            static () => MessageBoxLargeModal.Open().SetLocalizedMessage("arena_info_title", "arena_info_description")
        );
        AddModal("message-error", static () => ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IapPurchaseError, 3, "A sample"));
        // Added through AppSamples and not AddModal, because it reads the inventory of the current
        // player, which AddModal does not provide. The guest's side is made up: level 2 with the
        // player's first five heroes, or fewer if there are fewer. The other side is the player's
        // real inventory.
        AppSamples.Add(
            "two-accounts",
            static () =>
                MultipleAccountsModal
                    .Open()
                    .SetDocuments(
                        new()
                        {
                            GuestInventory = new()
                            {
                                Player = new() { Level = 2 },
                                Heroes = { Init.Instance.Player.Inventory.Heroes.Take(5) },
                            },
                            GameserviceInventory = Init.Instance.Player.Inventory,
                        }
                    )
        );
        AddModal("busy", static () => Init.Instance.BusySpinner.Show("sample", true));
    }

    /// <summary>Adds the sample of a modal that needs no player, and so no login.</summary>
    public static void AddModal(string name, Action open) =>
        DevScenes.Add(
            name,
            () =>
            {
                // The order matters: the scene must be registered under its path before it can be
                // loaded, and the load must be finished before the lines below take the camera
                // from Init.Instance and open the modal.
                Scenes.Register(Globals.INIT_SCENE_PATH, static () => InitScene.Build(false));
                Scenes.Load(Globals.INIT_SCENE_PATH, true).FinishNow();
                var page = NewUi("Page").Rect;
                page.MakeCanvas().Camera = Init.Instance.UICamera;
                page.Background("bg_valley");
                open();
            }
        );

    /// <summary>
    /// Also used by ArtSamplesFeature. It does not load the init scene, so page builders get only
    /// what is made here and must not count on Init.Instance. The builder receives a column inset
    /// by 24 within the canvas, over the menu background.
    /// </summary>
    internal static void OpenPage(Action<UiRect> build)
    {
        var camera = New("Camera").Add<Camera>();
        camera.Clear = Theme.Ink;
        New("Pointer").Add<PointerModule>();
        Build(
            "Page",
            null,
            root =>
            {
                root.Rect.MakeCanvas().Camera = camera;
                root.Rect.Background("bg_menu");
                build(root.Rect.Column(Theme.GapLarge).Stretch(24));
            },
            true
        );
    }

    /// <summary>
    /// Puts the button roles side by side, with sizes, icons, badges and a disabled button, then
    /// adds tabs and form controls.
    /// </summary>
    private static void BuildButtons(UiRect page)
    {
        page.Ribbon(UI_BATTLE);
        page.Button(ButtonRole.Primary, UI_PLAY, size: ButtonSize.Large, icon: "icon_swords").Pulsing();
        var grid = page.Grid(280, 92, 2);
        // Badges ask a delegate for their count; a constant serves as the sample here and below.
        grid.Button(ButtonRole.Confirm, UI_COLLECT).Face().Badge().AddNewGetter(static () => 3);
        grid.Button(ButtonRole.Neutral, UI_LEADERBOARDS);
        grid.Button(ButtonRole.Danger, UI_LEAVE);
        grid.Button(ButtonRole.Confirm, UI_LEVEL_UP).Interactable = false;

        // PriceButton hands back its price display through the out parameter, so the amounts are
        // set afterwards. The gems are marked as not affordable to show that look beside the
        // normal one.
        var prices = page.Row();
        prices.PriceButton(UI_LEVEL_UP, "icon_coin", out var gold);
        prices.PriceButton(null, "icon_gem", out var gems, role: ButtonRole.Special, size: ButtonSize.Small);
        prices.ToggleButton(UI_YES, UI_NO);
        gold.Set(12480);
        gems.Set(350, affordable: false);

        var icons = page.Row();
        icons.IconButton("icon_gear");
        icons.IconButton("icon_info", size: 56);
        icons.IconButton("icon_add", ButtonRole.Confirm, 56);
        icons.IconButton("icon_chest", ButtonRole.Primary, 110).Face().Badge(false).AddInfoGetter(static () => 1);
        icons.IconButton("icon_letter", null, 96);
        icons.Button(ButtonRole.Neutral, UI_VIEW, size: ButtonSize.Small);

        // Index 2 is the third tab, UI_GEARS.
        page.Tabs(UI_HEROES, UI_SPELLS, UI_GEARS).Tabs[2].Badge.AddNewGetter(static () => 12);
        var form = page.Panel(PanelStyle.Framed).Grow();
        form.Input(UI_ENTER_TEXT);
        var options = form.Row();
        options.Toggle(UI_MUSIC).Grow().IsOn = true;
        options.Toggle(UI_SOUND).Grow();
        options.DropDown(230).AddOptions("Level", "Rarity", "Name");
        form.Slider().Value = 0.6f;
    }

    private static void BuildWidgets(UiRect page)
    {
        var purses = page.Row(Theme.GapLarge);
        // Written straight to the label, since "24/30" is a text and not a single amount such as
        // Set takes.
        purses.Amount("icon_bolt", 60, true).Label.Text = "24/30";
        purses.Amount("icon_coin", 60, true).Set(12480);
        purses.Amount("icon_gem", 60, true).Set(350);

        // The same contents on a light and a dark panel, so that text styles can be compared on
        // both.
        foreach (var style in (PanelStyle[])[PanelStyle.Paper, PanelStyle.Dark])
        {
            var panel = page.Panel(style, Theme.GapSmall);
            panel.Title(UI_REWARDS);
            panel.Heading(UI_YOUR_HEROES);
            panel.Body(MSG_CONNECTION_ERROR);
            panel.Caption(UI_TAP_TO_CONTINUE);
            panel.Divider();
            panel.Stat(UI_HEALTH, "icon_heart").Text = "1,240";
        }

        // 124 of 200 fills the bar to 62 percent.
        page.Bar().Set(124, 200);
        var timers = page.Row();
        // The times are in seconds: 5400 is an hour and a half, and 200000 is 2 days, 7 hours, 33
        // minutes and 20 seconds, long enough to give the style with three units something to
        // show.
        timers.Timer().UpdateTimerEveryFrame(5400);
        timers.Timer(UI_ENDS_IN, ClockTimerStyle.ETimeStyle.THREE_TIME_UNITS, 260).UpdateTimerEveryFrame(200000);
        timers.Tag(UI_NEW, out _);
        timers.Tag(UI_FREE, out _, Tone.Green);

        var cards = page.PanelRow(PanelStyle.Inset);
        // Each name becomes an address in the card atlas, such as "Cards[otho_rarity]". The slot
        // added after the loop stays empty on purpose, to show it without a card.
        foreach (var name in (string[])["otho", "raol", "adaline"])
        {
            cards.CardSlot(out var card);
            card.LoadSpriteByAddress($"Cards[{name}_rarity]");
        }
        cards.CardSlot(out _);
    }

    private static void BuildLists(UiRect page)
    {
        page.Ribbon(UI_QUESTS, Tone.Green);
        page.ScrollRow(out var chests, 150, style: PanelStyle.Shade);
        foreach (var icon in (string[])["chest", "key", "cup", "ticket", "potion", "crown", "star"])
            chests.Image("icon_" + icon, 120);

        page.Panel(PanelStyle.Framed).Grow().ScrollList(out var rows, style: PanelStyle.Inset);
        // The rows run through the stages of progress: the first has 8 of 8 and the last 1 of 8.
        // Only the full row is highlighted and has a button that can be pressed.
        for (var i = 0; i < 8; i++)
        {
            var row = rows.PanelRow(i == 0 ? PanelStyle.Highlight : PanelStyle.Paper);
            row.Image("icon_swords", 80);
            var text = row.Column(Theme.GapSmall).Grow();
            text.Heading(UI_ENEMIES_DEFEATED).Left();
            text.Bar(Tone.Blue, height: 32).Set(8 - i, 8);
            row.Button(ButtonRole.Confirm, UI_COLLECT, size: ButtonSize.Small).Interactable = i == 0;
        }
        page.Panel(PanelStyle.Paper).EmptyNote(UI_INBOX_EMPTY, "icon_letter");
    }

    /// <summary>
    /// The list is kept by hand, so a new icon shows up only when its name is added, without the
    /// "icon_" prefix. Each piece of the string except the last must end in a space; otherwise
    /// "web" and "amulet" would fuse into one name.
    /// </summary>
    private static void BuildIcons(UiRect page)
    {
        const string Names =
            "air aim arrow arrows aura axe bag bolt bomb bone book boomerang boot burst castle chain chest chest_open clock coin cross "
            + "crown cup drop eye fist flag flame gear gem golem hammer heart key leaf letter lock moon mushroom people plus potion "
            + "scroll shield skull snow star stars stone sun swords ticket tornado trap wave web "
            + "amulet belt cards cloak crystal gift harp helmet horn knight medal token orb ring vest close check left right up down back "
            + "minus add menu pause play fast stop refresh search info question warning sound mute music edit share swap filter chat";
        var grid = page.Grid(80, 106, 9, 0);
        foreach (var name in Names.Split(' '))
        {
            var cell = grid.Column(0);
            cell.Image("icon_" + name, 78);
            cell.Number(name).FontSize(15);
        }
    }

    /// <summary>
    /// Counts from the given seconds down to 0 over just as many seconds. The easing must be linear
    /// for the clock to lose one second per second. The cast drops fractions, so 5399.9 is shown as
    /// 5399.
    /// </summary>
    private static void UpdateTimerEveryFrame(this ClockTimer timer, long seconds) =>
        Tween.To(() => seconds, left => timer.UpdateTimer((long)left), 0, seconds).Eased(Ease.Linear).On(timer);
}
