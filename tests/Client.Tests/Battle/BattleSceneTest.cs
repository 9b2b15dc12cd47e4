using Brightoak.Desktop;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The base of tests that show a battle in the whole game.</summary>
public abstract class BattleSceneTest : GuidedTest
{
    protected static ClientLevelScene Scene => ClientLevelScene.FindCurrentClientScene()!;
    protected static ServerLevelScene BattleServer => ServerLevelScene.Instance!;
    protected static LevelPhase.Phase? Phase => ClientLevelScene.FindCurrentClientScene()?.LevelGo?.GameMode.LevelPhase.CurrentPhase;

    /// <summary>Starts a campaign level from the menu and returns when it runs.</summary>
    protected static void Enter(string level = "intro/a")
    {
        new DevBattle(GameModeType.Campaign, level).Start();
        WaitForScene(Globals.LEVEL_SCENE_PATH);
        Until(() => Phase == LevelPhase.Phase.Running);
    }

    /// <summary>Waits for the menu, and closes the note on the outcome that follows a developer's battle.</summary>
    protected static void WaitUntilBack()
    {
        Until(() => Scenes.Active.Path == Globals.MAINMENU_SCENE_PATH, 20000);
        WaitForMenu();
        Until(() =>
        {
            if (Root.GetTopModal(true) is { InputEnabled: true } modal)
                modal.Close();
            // The menu knows neither pauses nor slow motion.
            return !Root.IsModalOpen() && !Root.GameActions.IsRunning && GameTimeManager.Instance.Current == 1;
        });
    }

    protected static void Seconds(float seconds) => Frames(TestBattle.StepsFor(seconds));

    protected static List<T> All<T>()
        where T : Component
    {
        List<T> found = [];
        FindAll(found, true);
        return found;
    }
}
