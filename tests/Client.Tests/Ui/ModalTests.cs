/*
 * Drives modal windows in a running client and checks how they stack, close, take keys, report
 * errors and talk to the server. The constructor starts a mid-game account and clears its pop-ups,
 * so a test opens its own windows on an empty stack. From there a test opens a modal, waits for it
 * with WaitForModal, sends input through Mouse, and polls with Until for results that take frames
 * or a server answer. Root, Player and Mouse are state of the running app, so what one step leaves
 * open affects the next.
 */
using Brightoak.Server;
using Brightoak.UI;
using Proto.Api.Session;

public sealed class ModalTests : AppTest
{
    /// <summary>
    /// xUnit builds a new instance for each test, so this start and clean-up runs before each of
    /// them.
    /// </summary>
    public ModalTests()
    {
        Start(SampleAccount.MidGame);
        WaitUntilIdle();
        // Pop-ups opened by the start would shift the sorting orders and catch the keys meant for
        // a test's own window. The loop ends once closing has left no top modal.
        while (Root.GetTopModal(true) is { } popUp)
            Root.CloseModal(popUp);
    }

    /// <summary>
    /// The lowest modal has no close button, so Escape has to be tried both with other windows
    /// above it and with it alone.
    /// </summary>
    [Fact]
    public void Modals_stack_and_Escape_closes_only_the_top_one_that_has_a_close_button()
    {
        var locked = MessageBoxSmallModal.Open().SetShowCloseButton(false);
        var middle = MessageBoxLargeModal.Open();
        var top = MessageBoxSmallModal.Open();
        // The backdrop of the lowest modal has 500 and its window 501. Further windows go up in
        // steps of two, to 503 and 505, which leaves a free order below each for a backdrop.
        Assert.Equal(
            [500, 501, 503, 505],
            new[] { locked.fadeOutCanvas!, locked.Canvas, middle.Canvas, top.Canvas }.Select(canvas => canvas.SortingOrder)
        );

        WaitForModal<MessageBoxSmallModal>();
        Mouse.Tap(Key.Escape);
        Until(() => !Exists(top));
        // Checked once the top modal has gone, so a single Escape that closed two windows would
        // show up here.
        Assert.False(middle.IsClosing);

        Click(middle.CloseButton!);
        Until(() => !Exists(middle));
        Mouse.Tap(Key.Escape);
        Assert.False(locked.IsClosing);
    }

    /// <summary>
    /// The list of events records order as well as number: a handler that ran twice, or a closing
    /// reported before the click, would fail the last comparison.
    /// </summary>
    [Fact]
    public void OK_runs_its_handler_and_closes_but_the_second_button_never_closes()
    {
        var events = new List<string>();
        var box = MessageBoxSmallModal.Open().SetClickHandler(() => events.Add("ok")).ShowButton2("Other", () => events.Add("other"));
        box.OnClosedCallback = () => events.Add("closed");
        WaitForModal<MessageBoxSmallModal>();

        Click(box.Button2);
        Assert.False(box.IsClosing);
        Click(box.OKButton);
        Until(() => !Exists(box));
        Assert.Equal(["other", "ok", "closed"], events);
    }

    /// <summary>
    /// The count of agreements tells a window that closed by consent from one that was merely
    /// dismissed.
    /// </summary>
    [Fact]
    public void Enter_agrees_to_a_message_but_not_to_what_cannot_be_undone()
    {
        var agreed = 0;
        MessageBoxSmallModal.Open().SetClickHandler(() => agreed++);
        WaitForModal<MessageBoxSmallModal>();
        Mouse.Tap(Key.Enter);
        Until(() => !Root.IsModalOpen());
        Assert.Equal(1, agreed);

        MessageBoxSmallModal.Open().RequireClick().SetClickHandler(() => agreed++);
        var question = WaitForModal<MessageBoxSmallModal>();
        Mouse.Tap(Key.Enter);
        // Twenty frames give a wrongly accepted Enter time to show. Waiting with Until would not
        // work, because the expected result is that nothing happens.
        Frames(20);
        Assert.Equal((1, false), (agreed, question.IsClosing));
        // Escape still closes a box that requires a click, but without running its handler, so the
        // count stays at 1.
        Mouse.Tap(Key.Escape);
        Until(() => !Root.IsModalOpen());
        Assert.Equal(1, agreed);
    }

    [Fact]
    public void Enter_presses_the_button_of_a_lesson_unless_a_window_lies_above()
    {
        var presses = 0;
        var lesson = Init.ClientInterface.NewMessageBoxWithButton(
            "action_tap",
            new Vec2(200, 200),
            Vec2.Zero,
            "action_tap",
            () => presses++,
            300,
            -1,
            0
        );
        // RequireClick keeps this box open when Enter is pressed, so the same window still covers
        // the lesson when the second Enter is sent.
        MessageBoxSmallModal.Open().RequireClick();
        WaitForModal<MessageBoxSmallModal>();
        Mouse.Tap(Key.Enter);
        Assert.Equal(0, presses);

        var overlay = TutorialUI.TutorialUI.Instance!;
        // Raising the tutorial overlay is the one change between the two key presses, so it alone
        // explains why the count goes from 0 to 1.
        overlay.ShowTutorialAboveModals(true);
        Mouse.Tap(Key.Enter);
        Assert.Equal(1, presses);

        // An error window lies even above the raised overlay: it takes Enter and closes, and the
        // lesson's count stays at 1.
        ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.GenericError, "");
        WaitForModal<ErrorMessageModal>();
        Mouse.Tap(Key.Enter);
        Until(() => Root.GetTopModal(true) is not ErrorMessageModal);
        Assert.Equal(1, presses);
        overlay.ShowTutorialAboveModals(false);
        Destroy(lesson!);
    }

    /// <summary>
    /// No frame passes between closing the first modal and opening the second, which is what lets
    /// the backdrop be handed straight on.
    /// </summary>
    [Fact]
    public void A_backdrop_that_is_lent_again_in_the_same_frame_works_for_its_new_modal()
    {
        var closings = 0;
        var first = MessageBoxSmallModal.Open();
        first.OnClosedCallback = () => closings++;
        first.Close();
        // The second call must do nothing, or the closing callback would be counted twice.
        first.Close();
        var second = MessageBoxSmallModal.Open().SetTapOutsideToClose(true);
        WaitForModal<MessageBoxSmallModal>();

        // This point near the corner lies outside the box, so the click lands on the backdrop. It
        // must close the second modal and leave the first one's callback count at 1.
        Mouse.Click(new Vec2(10, 10));
        Assert.True(second.IsClosing);
        Assert.Equal(1, closings);
    }

    [Fact]
    public void An_error_shows_its_code_above_all_else_and_hides_the_reason_from_players()
    {
        var modal = ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.IapPurchaseError, 3, "the reason");
        WaitForModal<ErrorMessageModal>();

        // The order 901 lies far above the 500s that ordinary modals start from. The 3 passed
        // above comes back as the last part of the shown code.
        Assert.Equal(901, modal.Canvas.SortingOrder);
        Assert.Contains("Error code: C17-3", ShownTexts());
        Assert.DoesNotContain(ShownTexts(), text => text.Contains("the reason"));
        Mouse.Tap(Key.Escape);
        Until(() => !Exists(modal));
    }

    [Fact]
    public void A_call_blocks_input_and_reaches_the_model_even_if_its_screen_has_gone()
    {
        var events = new List<string>();
        var screen = MessageBoxSmallModal.Open();
        WaitForModal<MessageBoxSmallModal>();

        // The first callback applies the answer to the model and the second shows it on the
        // screen. With the screen closed before the answer arrives, only "apply" may be recorded.
        screen.Send(Player.SessionClient.RatedTheGame(new RatedTheGameRequest()), _ => events.Add("apply"), _ => events.Add("show"));
        Assert.False(TestMouse.CanReach(screen.OKButton));
        // Closed through Root, because the pending call keeps the mouse from reaching the screen's
        // own buttons.
        Root.CloseModal(screen);
        Until(() => !Root.BusySpinner.IsBusy);
        Assert.Equal(["apply"], events);
    }

    [Fact]
    public void A_refused_call_clears_its_pending_state_and_reports_the_error()
    {
        var events = new List<string>();
        var screen = MessageBoxSmallModal.Open();
        // The server refuses this empty request, so "done" must run without "apply". A screen can
        // therefore clear its waiting state in "done" whatever the outcome.
        screen.Send(Player.SessionClient.PurchaseProduct(new()), _ => events.Add("apply"), done: () => events.Add("done"));

        WaitForModal<ErrorMessageModal>();
        Assert.Equal(["done"], events);
    }

    [Fact]
    public void The_input_box_hands_over_what_was_typed_up_to_its_limit()
    {
        string? typed = null;
        DevInputBoxModal.Open().SetInputCharacterLimit(5).SetOnClick(text => typed = text);
        WaitForModal<DevInputBoxModal>();

        // The limit of 5 cuts the text while it is typed, so Enter hands over "Gobli".
        Mouse.Type("Goblin slayers");
        Mouse.Tap(Key.Enter);
        Assert.Equal("Gobli", typed);
    }

    [Fact]
    public void Declining_to_rate_is_counted_by_the_server()
    {
        // An account that was never asked may have no record yet, which counts as zero.
        var asked = Player.RateTheGame?.NumTimesAsked ?? 0;
        RateTheGameModal.Open(null, null);
        WaitForModal<RateTheGameModal>();

        Mouse.Tap(Key.Escape);
        // The count rises only after the server has answered, hence the polling.
        Until(() => Player.RateTheGame?.NumTimesAsked == asked + 1);
        Assert.False(Player.RateTheGame!.HasRated);
    }

    /// <summary>
    /// Each case starts from settings that are met exactly, then spoils one of them by a small
    /// step. A comparison that is off by one would therefore fail.
    /// </summary>
    [Fact]
    public void A_rating_is_asked_for_only_if_nothing_speaks_against_it()
    {
        var minutes = Player.GetSecondsSinceLogin() / 60;
        var (won, ahead) = (
            World.GetMainCampaign().Pois[0].Levels[0].FullLevelRef,
            World.GetMainCampaign().Pois[^1].Levels[^1].FullLevelRef
        );
        // For example, one more time asked reaches the maximum of 2, and one more login at the
        // last ask leaves 2 logins since then where 3 are needed. The time case asks for 0.1
        // minute, or 6 seconds, more.
        Assert.All(
            (Action<Proto.DynamicMetaGameSetup.Types.RateTheGameSettings, Proto.Player.RateTheGame>[])
                [
                    static (_, record) => record.HasRated = true,
                    static (_, record) => record.NumTimesAsked++,
                    static (_, record) => record.TotalLoginsAtLastAsk++,
                    static (settings, _) => settings.MinSessionTimeMinutes += 0.1f,
                    static (settings, _) => settings.MinTotalLogins++,
                    (settings, _) => settings.CampaignLevelRef = ahead,
                ],
            spoil =>
            {
                // Built anew for each case, so that an earlier spoiling does not carry over.
                var settings = Player.MetaGameSetup.RateTheGame = new()
                {
                    MaxNumTimesToAsk = 2,
                    MinLoginsSinceLastAsk = 3,
                    MinSessionTimeMinutes = minutes,
                    MinTotalLogins = Player.TotalNumLogins,
                    CampaignLevelRef = won,
                };
                var record = Player.RateTheGame = new() { NumTimesAsked = 1, TotalLoginsAtLastAsk = Player.TotalNumLogins - 3 };
                // Without this check a later refusal could come from the starting values and not
                // from the spoiled one.
                Assert.True(RateTheGameModal.ShouldOpen());
                spoil(settings, record);
                Assert.False(RateTheGameModal.ShouldOpen());
            }
        );
    }
}
