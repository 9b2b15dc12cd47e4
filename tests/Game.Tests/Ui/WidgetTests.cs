/*
 * Drives UI widgets the way a player does: the constructor sets up a pointer module and a canvas
 * with a camera, each test builds its widgets on that shared page, then simulated mouse input and
 * stepped frames make them react. Clicks, holds and drags go through the mouse helper, while
 * badge, timer and image tests call the widget directly and wait for the outcome. Frames lets a
 * fixed number of frames pass and Until waits for a condition, so assertions follow the frames in
 * which the widgets do their work.
 */
using Brightoak.UI;
using static LocalizationEntries;

public sealed class WidgetTests : GameTest
{
    private readonly UiRect _page;

    public WidgetTests()
    {
        New("Pointer").Add<PointerModule>();
        _page = UiCanvas.Make("Page", null, New("Camera").Add<Camera>()).Object.Rect;
    }

    /// <summary>
    /// The button sits between a spacer of 400 and one of 3000, so the list has something to scroll
    /// and a drag that starts on the button can become a scroll. The exact event list also rules
    /// out extra events.
    /// </summary>
    [Fact]
    public void A_button_in_a_list_tells_clicks_from_holds_and_drags()
    {
        var events = new List<string>();
        _page.ScrollList(out var rows);
        rows.Spacer(400);
        var button = rows.Button(ButtonRole.Confirm, UI_OK, () => events.Add("click"));
        button.OnHold.Add(() => events.Add("hold"));
        rows.Spacer(3000);
        Frames(2);

        Click(button);
        Mouse.Press(TestMouse.CenterOf(button));
        // The hold has to arrive while the mouse is still down. The 60 frames after it would
        // reveal a repeated hold, and the release must not add a click.
        Until(() => events.Count > 1);
        Frames(60);
        Mouse.Release();
        // A drag of 60 that begins on the button must leave no event at all, neither on the way
        // nor in the frames after it.
        Mouse.Drag(TestMouse.CenterOf(button), TestMouse.CenterOf(button) + new Vec2(0, 60));
        Frames(60);
        Assert.Equal(["click", "hold"], events);
    }

    [Fact]
    public void A_slow_press_clicks_a_button_that_has_nothing_to_hold()
    {
        var clicks = 0;
        var button = _page.Button(ButtonRole.Confirm, UI_OK, () => clicks++);
        Frames(2);

        Mouse.Press(TestMouse.CenterOf(button));
        // With no OnHold handler, even 120 frames of pressing end in a click on release. In the
        // test above, the handler is what turns a long press into a hold.
        Frames(120);
        Mouse.Release();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_dimmed_button_still_clicks_but_a_disabled_one_does_not()
    {
        var clicks = 0;
        var button = _page.Button(ButtonRole.Confirm, UI_OK, () => clicks++);
        Frames(2);

        button.SetDimmed(true);
        Click(button);
        button.SetDimmed(false);
        button.Interactable = false;
        Click(button);
        Assert.Equal(1, clicks);
        // The overlay is active although SetDimmed(false) came last, so a button that isn't
        // interactable shows it too.
        Assert.True(button.DimmedOverlay!.ActiveSelf);

        button.SetHitboxEnabled(false);
        Assert.False(TestMouse.CanReach(button));
    }

    [Fact]
    public void A_sideways_list_hands_upright_drags_to_the_list_around_it()
    {
        var outer = _page.ScrollList(out var rows);
        rows.Spacer(400);
        var inner = rows.ScrollRow(out var cells, 200);
        cells.Spacer(3000);
        rows.Spacer(3000);
        // Without inertia the lists stop with the drag, so the positions can be compared right
        // after it.
        outer.Inertia = inner.Inertia = false;
        Frames(2);

        // The larger component decides who scrolls: (-160, 20) moves the row and its 20 upright
        // units are dropped, while (-20, 160) moves the outer list and leaves the row exactly
        // where it was.
        Mouse.Drag(TestMouse.CenterOf(inner), TestMouse.CenterOf(inner) + new Vec2(-160, 20));
        Assert.True(cells.AnchoredPosition.x < 0 && rows.AnchoredPosition.y == 0);
        var scrolled = cells.AnchoredPosition;
        Mouse.Drag(TestMouse.CenterOf(inner), TestMouse.CenterOf(inner) + new Vec2(-20, 160));
        Assert.True(cells.AnchoredPosition == scrolled && rows.AnchoredPosition.y > 0);
    }

    [Fact]
    public void Tabs_toggles_and_drop_downs_take_real_clicks()
    {
        var form = _page.Column();
        var tabs = form.Tabs(UI_HEROES, UI_SPELLS);
        var toggle = form.Toggle(UI_MUSIC);
        var dropDown = form.DropDown();
        dropDown.AddOptions("a", "b");
        Frames(2);

        Click(tabs.Tabs[1]);
        Click(toggle);
        Click(dropDown);
        Frames();
        var options = new List<Label>();
        FindAll(options);
        // Single demands exactly one label reading "b" once the list is open. The click goes to
        // the button above that label in the hierarchy.
        Click(options.Single(label => label.Text == "b").Object.GetInParents<Button>()!);
        Assert.Equal((1, true, 1), (tabs.Selected, toggle.IsOn, dropDown.Value));
    }

    [Fact]
    public void A_badge_prefers_new_to_info_and_fades_out_at_zero()
    {
        // The getters capture these locals, so changing a number is enough: the badge has to
        // notice by itself in later frames.
        int news = 2,
            infos = 5;
        var badge = _page.Badge();
        badge.AddNewGetter(() => news);
        badge.AddInfoGetter(() => infos);
        Assert.Equal("2", badge._badgeText.Text);

        news = 0;
        Until(() => badge._badgeText.Text == "5", 30);
        infos = 0;
        Until(() => !badge._badgeImage.Object.ActiveSelf, 90);
    }

    [Fact]
    public void A_timer_notices_a_change_of_units_and_survives_a_show_during_its_hide()
    {
        var timer = _page.Timer();
        var text = ((LocalizedRichText)timer._timerText).StringReference;
        // 2 days 5 hours, then 2 hours 5 minutes: both show the numbers 2 and 5, so a timer that
        // compared just the numbers would keep the old units.
        timer.UpdateTimer(2 * 86400 + 5 * 3600);
        timer.UpdateTimer(2 * 3600 + 5 * 60);
        Assert.Equal(TIME_HOURS_MINUTES.Entry, text.Entry);

        timer.Hide(true);
        Frames(20);
        // The show comes 20 frames into the hide. After 90 more frames the interrupted hide must
        // have neither deactivated the object nor left the bar scaled down.
        timer.Show(false);
        Frames(90);
        Assert.True(timer.Object.ActiveSelf);
        Assert.Equal(Vec3.One, timer._timerBar.LocalScale);

        timer.AutoHideAfterFinnish = true;
        timer.UpdateTimer(2);
        timer.UpdateTimer(1);
        // No update with zero follows the 1, yet the timer has to go away.
        Until(() => !timer.Object.ActiveSelf, 90);
    }

    [Fact]
    public void An_image_shows_its_latest_request_and_keeps_it_when_the_root_lets_go()
    {
        Catalogue.Add("Atlas", static () => new Atlas("Atlas", static name => Sprite.Of(new Texture(1, 1) { Name = name })));
        var root = TestRoot.Make();
        var image = _page.Image(null);
        var loader = _page.AsyncImage(64);
        // Loading this sprite beforehand makes it ready, so the later request for it can overtake
        // the slow one.
        root.LoadSpriteFromAddress(image, "Atlas[cached]");
        loader.LoadSpriteByAddress("Atlas[cached]");
        Frames(3);

        foreach (var address in (string[])["Atlas[slow]", "Atlas[cached]"])
        {
            root.LoadSpriteFromAddress(image, address);
            loader.LoadSpriteByAddress(address);
        }
        Frames(3);
        // The slow sprite was asked for first and must not replace the later choice when it
        // arrives.
        Assert.Equal(("cached", "cached"), (image.Sprite!.Name, loader.Image.Sprite!.Name));

        Destroy(loader.Object);
        root.ReleaseAssets();
        Frames(3);
        // With the loader destroyed and the root's assets released, the image alone still keeps
        // the sprite alive. It goes when the image is destroyed.
        Assert.True(Exists(image.Sprite));
        Assert.Equal(1, image.Color.a * image.RenderAlpha);

        Destroy(image.Object);
        Frames(3);
        Assert.False(Exists(image.Sprite));
    }
}
