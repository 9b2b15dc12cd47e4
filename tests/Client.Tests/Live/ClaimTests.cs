/*
 * Collects rewards from their various screens and compares the client's state with the server's.
 * StartEdited changes the stored player before the client loads it. ClaimAtThirdTry then runs a
 * click against replies made by Refusal, against a timeout, and finally against the server. Settle
 * waits for the client to come to rest and compares the wallets, so a reward booked on one side
 * only fails there. Some tests collect with plain clicks and Settle, where the retry is not the
 * point.
 */
using Brightoak.Server;
using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Session;

/// <summary>Every reward is first refused, then times out, and is granted when the player retries. The client must agree with the server after each.</summary>
public sealed class ClaimTests : CollectionTest
{
    /// <summary>
    /// Looked up again at each use, so it needs a launched client whose menu scene exists.
    /// </summary>
    private static GameModePanel Hub => MainMenuScene.Instance!.Object.GetInChildren<GameModePanel>(true)!;

    [Fact]
    public void The_login_bonus_opens_by_itself_and_again_offers_a_day_after_midnight()
    {
        // A time of 0 is long past, so the bonus is due as soon as the client starts.
        StartEdited(static player => player.Inventory.Rewards.DailyBonusCanCollectAt = 0);
        var modal = WaitForModal<DailyLoginBonusModal>();
        var gems = Player.Inventory.Wallet.Gems;

        ClaimAtThirdTry(() => Press("Collect"));
        // The account stands at index 1, so this claim pays the second prize. It moves the index
        // to 2, and the chest below moves it to the 3 checked at the end.
        Assert.Equal(gems + Player.MetaGameSetup.DailyLoginBonus.Prizes[1].Gems, Player.Inventory.Wallet.Gems);
        Assert.DoesNotContain("Collect", Shown<Label>(modal).Select(static label => label.Text));

        // The third day holds a chest.
        Server.Clock.Advance(TimeSpan.FromHours(13));
        // The modal was left open, so the button has to come back in it without a new visit.
        Until(() => Shown<Label>(modal).Any(static label => label.Text == "Collect"));
        Wait(1);
        Press("Collect");
        Settle();
        Assert.Equal(3, Server.Player().Inventory.Rewards.DailyBonusCollectIndex);
    }

    [Fact]
    public void A_quest_gives_points_that_unlock_a_checkpoint_until_the_next_day()
    {
        Start(SampleAccount.Veteran);
        Press("Quests");
        Wait(1);
        var panel = (QuestsPanel)MainMenuScene.Instance!.GetCurrentPanel();
        var points = Shown<QuestPointsProgressBar>().Single();

        ClaimAtThirdTry(() => Click(panel.Bars[0].Button));
        Until(() => points.CurrentPointCount == 40);
        // A collected quest moves from the front of the list to its end, so the bar clicked at
        // index 0 is now the last.
        Assert.Equal(QuestState.RewardCollected, panel.Bars[^1].QuestState);

        ClaimAtThirdTry(() => Click(points.Checkpoints[1]));
        // Collected checkpoints are stored by their points and not by their index: a click on
        // index 1 records 40.
        Assert.Equal([40], Player.MetaGame.GetQuestInfo(QuestCategory.Daily)!.RewardsCollected);

        // Two seconds before midnight any reply brings the next day's quests.
        Server.Clock.Advance(TimeSpan.FromHours(12) - TimeSpan.FromSeconds(2));
        // The request serves only to get some reply from the server after the clock was moved.
        Player.RequestUpdateMiniEventProgress();
        Until(() => points.CurrentPointCount == 0);
        Assert.All(panel.Bars, static bar => Assert.Equal(QuestState.Active, bar.QuestState));
    }

    [Fact]
    public void A_refresh_that_brings_no_new_quests_is_not_repeated()
    {
        Start();
        OpenPanel<QuestsPanel>().SetTab(QuestCategory.Daily, false);
        Calls.Clear();
        // Answers any call with an empty body, which Protobuf reads as a message with no field
        // set, and so without quests. It must be in place before the refresh falls due.
        Intercept = static _ => new HttpReply(200, []) { Headers = { ["format"] = "raw" } };
        // Second 1 is long past, so a refresh is due at once and stays due if the reply brings no
        // new time. Exactly one call in two seconds shows that the client does not ask again every
        // frame.
        Player.MetaGame.GetQuestInfo(QuestCategory.Daily)!.RefreshTime = 1;
        Wait(2);
        Assert.Single(Calls);
    }

    [Fact]
    public void The_inbox_keeps_a_refused_item_and_closes_after_the_last()
    {
        Start(SampleAccount.Veteran);
        Press("Inbox");
        var inbox = WaitForModal<InboxModal>();
        Until(() => inbox.Rows.Count == 3);

        ClaimAtThirdTry(() => Click(inbox.Rows[0].OpenButton));
        Assert.Equal(2, Player.InboxItemCount);
        // Takes the first row afresh in each round, because the collected one has left the list.
        for (var left = 2; left > 0; left--)
        {
            Assert.Equal(left, inbox.Rows.Count);
            Click(inbox.Rows[0].OpenButton);
            Settle();
        }

        Until(() => !Exists(inbox));
        Assert.Empty(Server.Player().Inbox);
    }

    [Fact]
    public void A_long_inbox_has_only_the_rows_in_view()
    {
        StartEdited(static player =>
        {
            player.Inbox.Clear();
            // Messages have 1, 6 or 11 sentences: id 3 gives 0 × 5 + 1 = 1, id 4 gives 6 and id 5
            // gives 11. Rows thus differ in height, which the list must allow for when it places
            // them. Even ids carry a prize and odd ones none.
            for (var id = 1; id <= 1000; id++)
                player.Inbox.Add(
                    new Proto.InboxItem
                    {
                        Id = id,
                        Title = "Letter",
                        // Now and then one of several lines.
                        Message = string.Join(' ', Enumerable.Repeat($"Number {id}.", id % 3 * 5 + 1)),
                        Prize = id % 2 == 0 ? new() { Gold = id } : null,
                    }
                );
        });
        Press("Inbox");
        var inbox = WaitForModal<InboxModal>();
        Until(() => inbox.Items.Count == 1000);
        Settle();
        // Only a handful of row objects may exist for the thousand items.
        Assert.InRange(inbox.Rows.Count, 3, 10);
        Assert.Equal(1, inbox.Rows[0].Item.Id);

        // Position 0 is the bottom of the list, so the last row must be the last letter.
        Shown<ScrollView>(inbox).Single().VerticalPosition = 0;
        Settle();
        Assert.Equal(1000, inbox.Rows[^1].Item.Id);
        // The upper edge of a row is its lower edge plus its height, so this measures the space
        // between neighbours: 10 units, whatever their heights.
        foreach (var (above, below) in inbox.Rows.Zip(inbox.Rows.Skip(1)))
            Assert.Equal(10, LowerEdge(above) - LowerEdge(below) - below.Object.Rect.Size.y, 0.1);

        // With a prize and without one, the list stays where it is.
        foreach (var id in new[] { 1000, 999 })
        {
            // Removes the last letter, so the one before it has to become the last row. Had the
            // list jumped, its end would no longer be in view. The full stop in the text check
            // keeps a longer number from matching.
            Click(inbox.Rows[^1].OpenButton);
            Settle();
            Until(() => inbox.Items.Count == id - 1);
            Settle();
            Assert.Equal(id - 1, inbox.Rows[^1].Item.Id);
            Assert.Contains(ShownTexts(), text => text.StartsWith($"Number {id - 1}.", StringComparison.Ordinal));
        }

        // The anchored position marks the pivot, so the part of the height below the pivot is
        // taken off. At position 0, with height 100 and pivot 1, the lower edge is at -100.
        static float LowerEdge(InboxItem row) => row.Object.Rect.AnchoredPosition.y - row.Object.Rect.Size.y * row.Object.Rect.Pivot.y;
    }

    [Fact]
    public void A_trophy_reward_is_in_view_and_can_be_collected()
    {
        // What was reached once stays earned.
        StartEdited(static player => player.Inventory.Player.Trophies = 0, SampleAccount.Veteran);
        // Picks the last available entry and clicks it without scrolling, so the panel must have
        // brought it into view by itself.
        var entry = OpenPanel<TrophyProgressPanel>()
            .Entries.Last(static entry => entry.CollectionState == TrophyProgressEntry.State.Available);

        ClaimAtThirdTry(() => Click(entry.Button));
        Assert.Equal(TrophyProgressEntry.State.Consumed, entry.CollectionState);
        Assert.Contains(entry.Id, Server.Player().Inventory.ConsumedTrophyRewardIds);
    }

    [Fact]
    public void The_calendar_gives_today_and_counts_down_to_tomorrow()
    {
        Start();
        BonusCalendarModal.Open();
        var days = WaitForModal<BonusCalendarModal>().Items;
        // Labels count from 1 and indices from 0, so index 1 reads "Day 2", and collecting the
        // first day stores index 0.
        Assert.Equal("Day 2", Shown<Label>(days[1])[0].Text);

        ClaimAtThirdTry(() => Click(days[0]));
        Assert.Equal(
            [BonusCalendarItem.EItemState.Collected, BonusCalendarItem.EItemState.NextBonus, BonusCalendarItem.EItemState.Disabled],
            days.Take(3).Select(static day => day.State)
        );
        Assert.Equal([0u], Player.GameProgress.DailyBonusProgress.ConsumedRewardDayIndex);
    }

    [Fact]
    public void Three_scratches_give_keys_and_uncover_the_tiles()
    {
        StartEdited(static player => player.Inventory.Rewards.ScratchBonusState = 0);
        var panel = Hub.ScratchPanel;
        var keys = Player.Inventory.Rewards.DailyModeKeys;
        // The button to the quests appears only after the scratches; Press("Quests") below relies
        // on it.
        Assert.Empty(Shown<QuestsNavigationButton>());

        foreach (var slot in new[] { 4, 0 })
            ClaimAtThirdTry(() => Click(panel.Buttons[slot]));
        // A refusal would have the next keys looked up again.
        Click(panel.Buttons[2]);
        Settle();
        Wait(4);

        // Each scratched slot sets the bit of its index: slots 4, 0 and 2 give 16 + 1 + 4, which
        // is 0b10101.
        Assert.Equal(0b10101, Server.Player().Inventory.Rewards.ScratchBonusState);
        Assert.Equal(keys + 6, Player.Inventory.Rewards.DailyModeKeys);
        // Nothing may be held back once the tiles are uncovered, so the label must show the full
        // new count.
        Assert.False(Player.Pending.ScratchKeys.Has());
        Assert.Contains($"{keys + 6}/{Player.MetaGameSetup.KeyRewards.KeysPerChest}", ShownTexts());
        Press("Quests");
        Assert.IsType<QuestsPanel>(MainMenuScene.Instance!.GetCurrentPanel());

        // New quests come every night, also while the game runs.
        foreach (var (nights, hours) in new[] { (1, 13), (2, 23.5) })
        {
            Server.Clock.Advance(TimeSpan.FromHours(hours));
            Wait(3);
            // Calls is not cleared, so the count runs from the launch: one refresh after the first
            // night and two after the second. The second step of 23.5 hours passes just one more
            // midnight.
            Assert.Equal(nights, Calls.Count(static path => path == "refresh_quests"));
        }
    }

    [Fact]
    public void A_totalizer_hides_once_its_last_prize_is_collected()
    {
        StartServer();
        // Granted before Launch, so the client loads a progress that can already be collected.
        Server.Grant(new() { Gold = 2000 });
        Launch();
        WaitForMenu();
        var progress = Player.GameProgress.MiniEvent.First(static item =>
            item.Category == Proto.Player.Progress.MiniEventCategory.NewPlayer
        );
        var banner = Hub.Root.Widget<MiniEventTimedBanner>().At(Anchor.Center);
        banner.Setup(progress);
        Frames(3);
        var totalizer = Shown<MiniEventTotalizer>(banner).Single();

        ClaimAtThirdTry(() => Click(totalizer.CollectButton));
        Assert.False(totalizer.Object.ActiveSelf);
    }

    [Fact]
    public void A_totalizer_leads_through_three_prizes_to_a_chest()
    {
        StartServer();
        Server.Clock.Advance(TimeSpan.FromDays(1));
        Launch();
        WaitForMenu();
        WaitForModal<DailyLoginBonusModal>().Close();
        Wait(1);
        var progress = Player.GameProgress.MiniEvent.Single();
        var banner = Hub.Root.Widget<MiniEventTimedBanner>().At(Anchor.Center);
        banner.Setup(progress);
        Frames(3);
        var totalizer = Shown<MiniEventTotalizer>(banner).Single();
        // The targets are the three stages in order. In each, the button must be off before the
        // gold is granted and on after it, so a stage cannot be collected on the strength of the
        // one before.
        foreach (var target in new[] { 1000, 2000, 4000 })
        {
            Assert.Equal(target, totalizer.GetQuestProgress().Target);
            Assert.False(totalizer.CollectButton.Interactable);
            Server.Grant(new() { Gold = target });
            // The gold is granted on the server only, so the client has to ask before it can know
            // of the progress.
            Player.RequestUpdateMiniEventProgress(null);
            Until(() => totalizer.CollectButton.Interactable);
            Wait(3);
            Click(totalizer.CollectButton);
            Settle();
        }
        Assert.False(totalizer.Object.ActiveSelf);
    }

    [Fact]
    public void An_event_mission_pays_medals()
    {
        // Marks the mission as done but not collected, which spares the test from playing it.
        StartEdited(static player =>
            player.Inventory.QuestInfo.Single(static info => info.Category == QuestCategory.Event).Quests[0].State =
                QuestState.PendingCollect
        );
        Hub.OpenEventPanel(Player.CurrentSpecialEvents[0]);
        Wait(1);
        Press("Daily missions");
        Wait(1);
        var medals = Player.MetaGame.GetEventCurrencyOwned(EventCurrencyType.Generic);
        ClaimAtThirdTry(() => Click(Shown<DailyMissionBar>()[0]));
        Assert.Equal(medals + 40, Player.MetaGame.GetEventCurrencyOwned(EventCurrencyType.Generic));
        Assert.Equal(2, Shown<DailyMissionBar>().Count);
    }

    [Fact]
    public void The_inbox_opens_only_web_links_and_lets_items_expire_or_vanish()
    {
        StartServer();
        // Sets up four cases: a web link, a file link, a prize that will vanish, and a message
        // that expires in 60 seconds.
        Server.Edit(player =>
        {
            player.Inbox.Clear();
            player.Inbox.Add([
                new Proto.InboxItem { Id = 1, Url = "https://example.org/news" },
                new Proto.InboxItem { Id = 2, Url = "file:///etc/passwd" },
                new Proto.InboxItem
                {
                    Id = 3,
                    Prize = new() { Gold = 5 },
                },
                new Proto.InboxItem
                {
                    Id = 4,
                    ExpireAt = Server.Clock.UnixTime + 60,
                    Title = "inbox:clan_chest_title",
                    Message = "msg:leaderboard_place",
                    MessageArgs = { "3", "[A/B]" },
                },
            ]);
        });
        Launch();
        WaitForMenu();
        Press("Inbox");
        var inbox = WaitForModal<InboxModal>();
        Until(() => inbox.Rows.Count == 4);
        // Index 2 is the item with Id 3. It goes from the server after the client has listed it,
        // so the client opens something that no longer exists.
        Server.Edit(static player => player.Inbox.RemoveAt(2));
        // Clicking the first row three times works only if each item leaves the list, also the one
        // with the unopened link and the vanished one.
        for (var i = 0; i < 3; i++)
        {
            Click(inbox.Rows[0].OpenButton);
            Settle();
        }
        Assert.Equal([new Uri("https://example.org/news")], ((HeadlessPlatform)App.Platform).OpenedUrls);
        // The argument must appear as it was sent, brackets included, inside the quotation marks
        // of the message.
        Assert.Contains(ShownTexts(), static text => text.Contains("\"[A/B]\""));

        Server.Clock.Advance(TimeSpan.FromMinutes(1));
        Frames(2);
        // The expired message stays as the only row but can no longer be opened.
        Assert.False(inbox.Rows.Single().OpenButton.Object.ActiveSelf);
    }

    /// <summary>
    /// The edit has to fall between StartServer and Launch, because the client takes its copy of
    /// the player when it starts.
    /// </summary>
    private void StartEdited(Action<Proto.Player.DbPlayer> edit, SampleAccount account = SampleAccount.MidGame)
    {
        StartServer(account);
        Server.Edit(edit);
        Launch();
        WaitForMenu();
        Wait(1);
    }

    /// <summary>
    /// Runs the click twice, and the third try is the retry button of the system sheet. The action
    /// must therefore look up its target anew, as rows may have been rebuilt after the refusal.
    /// </summary>
    private void ClaimAtThirdTry(Action click)
    {
        Intercept = path => Refusal(path) is { } reply ? Reply(reply) : null;
        click();
        WaitForModal<ErrorMessageModal>();
        // No floating "+" text may appear, since a refused claim must not look like a gain.
        Assert.DoesNotContain(Shown<ZQFloatingText>(ZQFloatingTextManager.Instance), static text => text.Text.Text.StartsWith('+'));
        DismissError();
        // Taken away before Settle, so that whatever the client fetches after the error comes from
        // the server.
        Intercept = null;
        Settle();

        // Refusal serves here only to tell whether the path is a claim; other calls still go
        // through.
        Intercept = static path => Refusal(path) is null ? null : HttpReply.Timeout();
        click();
        Until(() => SystemSheet.IsShowing);
        // Must be cleared before the sheet's button is clicked, or the retry would time out as
        // well.
        Intercept = null;
        Frames(2);
        Click(SystemSheet.Current!.Buttons[0]);
        Settle();
    }

    /// <summary>
    /// Gives the refusal in the response type that belongs to the path, or null for a path that is
    /// no claim. A claim on a new path needs a line here, or ClaimAtThirdTry waits in vain for the
    /// error. "point" is tested before "quest", because a path with both words is about quest
    /// points.
    /// </summary>
    private static IMessage? Refusal(string path)
    {
        var error = new ResponseError { Error = Proto.Error.NotUnlocked };
        return path switch
        {
            "collect_daily_login" => new CollectDailyLoginBonusRewardResponse { Error = error },
            "scratch_reward" => new CollectScratchRewardResponse { Error = error },
            "inbox/accept" => new InboxAcceptResponse { Error = error },
            "bonuses/consume" => new ConsumeDailyBonusRewardResponse { Error = error },
            "tp/consume" => new ConsumeTrophyProgressRewardResponse { Error = error },
            _ when path.Contains("point") => new ConsumeQuestPointsRewardResponse { Error = error },
            _ when path.Contains("quest") => new ConsumeQuestResponse { Error = error },
            _ => null,
        };
    }

    /// <summary>Taps through any chest, then compares the wallets.</summary>
    private void Settle()
    {
        // Lets the click start its action first; otherwise the wait below could find nothing
        // running and end too early.
        Frames(3);
        Until(() =>
        {
            // The condition is checked repeatedly, so a chest gets another tap each time until it
            // has closed and its action is over.
            if (Root.GetTopModal(true) is OpenChestModal)
                TapScreen();
            return !Root.GameActions.IsRunning && !Root.BusySpinner.IsBusy;
        });
        Wait(0.5f);
        var stored = Server.Player().Inventory.Wallet;
        Assert.Equal((stored.Gold, stored.Gems), (Player.Inventory.Wallet.Gold, Player.Inventory.Wallet.Gems));
    }
}
