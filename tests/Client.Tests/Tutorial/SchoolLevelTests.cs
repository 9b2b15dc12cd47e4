/*
 * Plays the school level with its tutorial, once by obeying the guide and once by resisting it.
 * Both tests begin in the battle that the constructor opens, with auto-play saved as on. The first
 * lets FollowTheGuide act until the game is over and compares the list of its actions. The second
 * stops at a forced spell, tries wrong casts there and then skips the lesson.
 */
using Brightoak.Desktop;
using Brightoak.Server;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class SchoolLevelTests : GuidedTest
{
    private static ClientLevelScene Scene => ClientLevelScene.FindCurrentClientScene()!;

    public SchoolLevelTests()
    {
        Start(SampleAccount.AfterIntro);

        // Who repeats the lessons may have left auto-play on, and should still be asked to do everything.
        Init.Instance.Player.SaveGame.Options.AutoPlayEnabled = true;
        new DevBattle(GameModeType.SchoolLevel).Start();
        WaitForScene(Globals.LEVEL_SCENE_PATH);
    }

    [Fact]
    public void Following_the_guide_casts_taps_and_aims_and_wins_within_three_minutes()
    {
        var start = Clock.UnscaledTime;
        List<string> done = [];
        Until(
            () =>
            {
                if (FollowTheGuide() is { } action)
                    done.Add(action);
                return Scene.GameMode.IsGameOver || done.Count > 10;
            },
            12000
        );

        Assert.Equal(["ok", "Tap", "Drag", "ok", "Drag", "Tap", "ok", "ok"], done);
        Assert.True(Scene.LocalPlayer!.Squad.NumberAlive > 0);
        Assert.False(Scene.LocalPlayer.CurrentAutoPlayEnabled);
        Assert.True(Init.Instance.Player.SaveGame.Options.AutoPlayEnabled, "The next battle should begin as the player left the last.");
        Assert.InRange(Clock.UnscaledTime - start, 0, 180);
        CheckLessons("School");
    }

    [Fact]
    public void A_lesson_waits_refuses_other_casts_and_can_be_skipped()
    {
        // The || stops at its first true side, so the guide is no longer followed once a
        // ForcedSpell is the current step, and that step stays unanswered for the casts below.
        Until(() => Scene.LevelTutorialRunner.CurrentTutorialStep is Tutorial.ForcedSpell || FollowTheGuide() == "", 6000);
        Until(() => Hand.CurrentGesture == TutorialUI.HandAnim.Gesture.Drag);
        Frames(40);
        var (card, target) = (Hand.From, Hand.To);

        Mouse.Drag(TestMouse.CenterOf(Scene.GetBottomLayoutDef.SpellCardSlots[1]), target);
        Mouse.Drag(card, target with { x = 5 });
        Frames(1500);
        Assert.Empty(Scene.SpellsUsed);
        Assert.IsType<Tutorial.ForcedSpell>(Scene.LevelTutorialRunner.CurrentTutorialStep);

        Click(Scene.LevelUi!.SkipTutorialButton);
        // A scene that is already gone counts as over too: the ?. then gives null, and null !=
        // false is true.
        Until(() => ClientLevelScene.FindCurrentClientScene()?.GameMode.IsGameOver != false);
        Until(() => Hand.CurrentGesture == TutorialUI.HandAnim.Gesture.None && GameTimeManager.Instance.Current == 1);
    }
}
