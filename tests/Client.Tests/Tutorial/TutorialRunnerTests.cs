/*
 * Tests the runners that guide a player: tutorials, dialogues and reminders, along with the
 * triggers that start them. The constructor puts two buttons and a scroll list on a canvas of
 * their own, and each press adds a word to _pressed, which shows what got through while a runner
 * was at work. The tutorial tests start a single step with Run, end it in some way and mostly
 * finish with AssertEverythingWorks, which tries every control again. The dialogue and reminder
 * tests remove the tutorials first, so that only their own runner reacts.
 */
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Tutorial;
using State = Proto.Trigger.Types.State;

public sealed class TutorialRunnerTests : GuidedTest
{
    private const UIElementId TargetId = UIElementId.ElementMainmenuClanpanelDiscord;

    private readonly ScalingButton _target;
    private readonly ScalingButton _other;
    private readonly ScrollView _list;
    /// <summary>
    /// Does not hold, as the player is far below level 99. A test can make it hold by clearing its
    /// states, because a trigger without conditions is met; this works only as long as the runner
    /// keeps this very object.
    /// </summary>
    private readonly Trigger _done = new() { State = { new State { PlayerAtLevel = new() { Level = 99 } } } };
    private readonly List<string> _pressed = [];

    public TutorialRunnerTests()
    {
        Start(SampleAccount.AfterIntro);
        Player.Inventory.TutorialsSeen = 0;
        var root = NewUi("Buttons").Rect;
        var canvas = root.MakeCanvas();
        canvas.Camera = Root.UICamera;
        canvas.SortingOrder = 400;
        _target = root.Button(ButtonRole.Primary, null, () => _pressed.Add("target")).Marker(TargetId);
        _target.Transform.SiblingIndex = 0;
        _target.OnHold.Add(() => _pressed.Add("hold"));
        _other = root.Button(ButtonRole.Primary, null, () => _pressed.Add("other")).At(Anchor.Center, 0, 200);
        // The row is 900 high in a list of 200, so there is something to scroll.
        _list = root.Box("List").Sized(200, 200).At(Anchor.Center, 0, -250).ScrollList(out var rows);
        rows.Box("Row").Height(900);
    }

    private static TutorialRunner Runner => TutorialRunner.Instance;

    [Fact]
    public void A_click_step_lets_only_its_target_through_and_is_reported_once()
    {
        Run(ClickStep());
        Click(_other);
        Click(_target);
        Until(() => !Runner.TutorialInProgress());
        // Leaves time for a second report to the server, which the check for a single call would
        // then catch.
        Frames(10);

        Assert.Equal(["target"], _pressed);
        Assert.Single(Calls, call => call.Contains("tutorial"));
        AssertEverythingWorks();
    }

    [Fact]
    public void The_hand_comes_before_it_presses()
    {
        var step = ClickStep();
        step.Hand = new() { Target = new() { Id = TargetId } };
        Run(step);
        List<string> sprites = [];
        // Looks at every frame, as the pressed hand may show only for a moment. Distinct keeps the
        // order of first appearance, so the comparison proves that the open hand came first and
        // that no other sprite was used.
        for (var frame = 0; frame < 70; frame++)
        {
            Frames(1);
            sprites.AddRange(PartsOf<UiImage>(Hand).Select(static image => image.Sprite!.Name));
        }
        Assert.Equal(["tutorial_hand", "tutorial_hand_down"], sprites.Distinct());
    }

    [Fact]
    public void A_system_sheet_can_be_answered_during_a_tutorial()
    {
        Run(ClickStep());
        var sheet = SystemSheet.Show("No Connection", "", new SystemSheet.Choice("Retry", () => _pressed.Add("retry")));
        Frames(2);
        Click(sheet.Buttons[0]);
        Until(() => !SystemSheet.IsShowing);

        Assert.Equal(["retry"], _pressed);
    }

    [Theory]
    [InlineData("trigger")]
    [InlineData("stop")]
    [InlineData("vanished target")]
    [InlineData("trigger that never holds")]
    public void However_a_click_step_ends_the_gate_reopens(string end)
    {
        var step = ClickStep();
        step.ContinueTrigger = _done;
        Run(step);
        // The step has a continue trigger that does not hold. The first case makes it hold without
        // a press, while the last one presses the target although the trigger still fails.
        switch (end)
        {
            case "trigger":
                _done.State.Clear();
                break;
            case "stop":
                Runner.StopTutorial();
                break;
            case "vanished target":
                _target.Object.SetActive(false);
                break;
            default:
                Click(_target);
                break;
        }

        Until(() => !Runner.TutorialInProgress());
        // The other two ends leave the player with a step that can't be finished, and the runner
        // has to give up with an error rather than keep the screen blocked.
        if (end is not ("trigger" or "stop"))
            ExpectError("leaves nothing to press");
        // Only the vanished target needs this, but the check below presses the button in every
        // case.
        _target.Object.SetActive(true);
        AssertEverythingWorks();
    }

    [Fact]
    public void A_tutorial_whose_target_never_appears_fails_and_does_not_restart()
    {
        _target.Object.SetActive(false);
        Run(ClickStep());
        // Asks for another check while the tutorial is still waiting for its target. If the failed
        // tutorial could start again, it would be in progress at the final check.
        Runner.SetTutorialCheckPending();
        Frames(70);

        ExpectError("inactive UiClickHold element");
        _target.Object.SetActive(true);
        AssertEverythingWorks();
    }

    [Theory]
    [InlineData(MessageBox.Types.Style.FullBody, false)]
    [InlineData(MessageBox.Types.Style.FullBody, true)]
    [InlineData(MessageBox.Types.Style.Head, true)]
    public void Only_a_speaker_who_should_stands_before_the_box(MessageBox.Types.Style style, bool isInFront)
    {
        var message = new MessageBox
        {
            Style = style,
            CharacterImage = "otho_standing",
            CharacterInFront = isInFront,
        };
        var box = TutorialUI.TutorialUI.Instance!.NewMessageBoxV2(default, default, 500, new TutorialMessageBoxConfig(message, null, null));

        var speaker = Assert.Single(PartsOf<AsyncImageLoader>(box));
        // Only a bubble directly under the box will do, as sibling indices can be compared only
        // among children of the same parent. The higher index is drawn later and so stands in
        // front.
        var paper = PartsOf<UiImage>(box).First(image => image.Object.Name == "bubble" && image.Transform.Parent == box.Transform);
        Assert.Equal(isInFront, speaker.Transform.SiblingIndex > paper.Transform.SiblingIndex);
    }

    [Fact]
    public void A_dialogue_takes_a_press_for_each_line_and_is_then_marked_by_the_server()
    {
        // Works on copies, because the trigger is replaced by one that always holds and the
        // configuration should keep its own. The shorter dialogue comes first, and the loop below
        // expects them in this order.
        var both = Player
            .GameConfiguration.Dialogues.Take(2)
            .OrderBy(static dialogue => dialogue.Steps.Count)
            .Select(static dialogue => dialogue.Clone())
            .ToList();
        both.ForEach(static dialogue => dialogue.TriggerCondition = new Trigger());
        // The server and the client each have their own record of what was seen, and both must be
        // empty. The client's record is then filled again only when a dialogue has ended.
        Server.Edit(player => player.Inventory.DialoguesSeenBitmask.Clear());
        Player.Inventory.DialoguesSeenBitmask.Clear();
        Runner.SetTutorials([]);
        var dialogues = DialogueRunner.Instance!;
        dialogues.SetDialogues(both);
        foreach (var dialogue in both)
        {
            dialogues.SetDialogueCheckPending();
            Until(() => dialogues.IsShowingDialogue);

            foreach (var _ in dialogue.Steps)
            {
                Assert.True(dialogues.IsShowingDialogue);
                // The press lands where the other button is, yet it only moves the dialogue on by
                // one line. That _pressed is empty at the end shows that the button never got it.
                Mouse.Click(TestMouse.CenterOf(_other));
            }

            Until(() => Player.Inventory.HasSeenDialogue(dialogue.Id));
            Assert.False(dialogues.IsShowingDialogue);
        }
        Assert.Empty(_pressed);
    }

    [Fact]
    public void The_last_of_the_most_urgent_reminders_shows_until_a_press_starts_its_cooldown()
    {
        Runner.SetTutorials([]);
        Player.Inventory.ReminderTracking = null;
        var reminders = Player.GameConfiguration.Reminders.Select(reminder => reminder.Clone()).ToList();
        // Zip stops at the shorter side, so only the first three reminders get a new priority and
        // an open trigger. The first two tie at 5, the highest, and the second of them is expected
        // to show.
        foreach (var (reminder, priority) in reminders.Zip([5, 5, 2]))
        {
            reminder.Priority = priority;
            reminder.TriggerCondition = new Trigger();
        }

        var runner = ReminderRunner.Instance!;
        runner.SetReminders(reminders);
        Until(() => runner.ShownReminder is not null);
        // A press right after the reminder appears must not close it. The same press 40 frames
        // later does, and starts the cooldown.
        Click(_other);
        Assert.Same(reminders[1], runner.ShownReminder);

        Frames(40);
        Click(_other);
        Until(() => runner.ShownReminder is null);
        Assert.True(Root.MetaGame.IsReminderOnCooldown(reminders[1]));

        // The next one is another, and stays as long.
        Player.Inventory.ReminderTracking!.GlobalCooldownEnds = 0;
        // With the shared cooldown lifted, the reminder just closed is still on its own, so the
        // other one with priority 5 follows. It too must survive an early press.
        Until(() => runner.ShownReminder is not null);
        Click(_other);
        Frames(20);
        Assert.Same(reminders[0], runner.ShownReminder);
    }

    [Fact]
    public void Trigger_states_follow_the_player()
    {
        // A range from the level to itself holds, so both ends are included. Unknown names and the
        // misspelt operator "=>" have to give false instead of throwing.
        var level = Player.Inventory.Player.Level;
        (State State, bool Holds)[] cases =
        [
            (
                new()
                {
                    PlayerAtLevelRange = new() { MinLevel = level, MaxLevel = level },
                },
                true
            ),
            (
                new()
                {
                    HeroOwned = new() { Id = CharacterTypeId.Otho, LevelRequirement = 99 },
                },
                false
            ),
            (new() { LevelIsUnlocked = new() { LevelRef = "nowhere" } }, false),
            (
                new()
                {
                    EnergyOwnedState = new() { Operator = ">=", Value = 0 },
                },
                true
            ),
            (
                new()
                {
                    EnergyOwnedState = new() { Operator = "=>", Value = 0 },
                },
                false
            ),
            (new() { PlayerClanState = new() { Role = ClanMemberRole.NotMember } }, true),
            (
                new()
                {
                    PassiveState = new() { Hero = CharacterTypeId.Otho, State = PassiveStateTrigger.Types.PassiveState.Activated },
                },
                false
            ),
            (new() { LoadoutNotHasAllHeroes = new() }, false),
            (new() { SpecialEventState = new() { State = SpecialEventStateTrigger.Types.SpecialEventState.Live } }, true),
            (new() { SpecialEventWaveChallenge = new() { OriginId = "unknown" } }, false),
        ];
        Assert.All(cases, row => Assert.Equal(row.Holds, TutorialHelper.IsTriggerTrue(new Trigger { State = { row.State } })));
    }

    private static Step ClickStep() => new() { ContinueAction = new() { UiClick = new() { Element = new() { Id = TargetId } } } };

    /// <summary>
    /// Replaces all tutorials with one that has an empty trigger, so it starts at the next check.
    /// That relies on the constructor having cleared TutorialsSeen. The assertion keeps a test from
    /// passing just because its tutorial never began.
    /// </summary>
    private static void Run(Step step)
    {
        Runner.SetTutorials([
            new()
            {
                Id = TutorialId.Test,
                Trigger = new(),
                Steps = { step },
            },
        ]);
        Runner.SetTutorialCheckPending();
        Frames(4);
        Assert.True(Runner.TutorialInProgress());
    }

    /// <summary>
    /// Proves that nothing is blocked any more, so the target must be active when this is called. A
    /// click gives "target", holding for 60 frames gives "hold" without a second "target" on
    /// release, and the other button gives "other". The scroll must then bring the list below 0.99,
    /// so a position still at 1 would fail.
    /// </summary>
    private void AssertEverythingWorks()
    {
        _pressed.Clear();
        Frames(2);
        Click(_target);
        Mouse.Press(TestMouse.CenterOf(_target));
        Frames(60);
        Mouse.Release();
        Click(_other);
        Assert.Equal(["target", "hold", "other"], _pressed);
        Mouse.Scroll(_list, -3);
        Frames(2);
        Assert.InRange(_list.VerticalPosition, 0, 0.99f);
        Assert.False(Runner.TutorialInProgress());
    }
}
