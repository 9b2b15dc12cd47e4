using Brightoak.Server;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The base of tests that go from a mode's screen through a battle and back.</summary>
public abstract class ModeFlowTest : BattleSceneTest
{
    protected static MainMenuPanelBase TopPanel => MainMenuScene.Instance!.GetCurrentPanel();

    protected static T Show<T>()
        where T : MainMenuPanelBase
    {
        var panel = Brightoak.MenuPanels.Show<T>();
        Frames(40);
        return panel;
    }

    protected void StartWithoutGuidance(SampleAccount account)
    {
        DebugGlobals.EnableTutorials = false;
        Start(account);
    }

    protected void ConfirmLoadout() => Click(WaitForModal<LoadoutV2Modal>().PlayLevelButton);

    protected static void WaitForBattle(GameModeType mode)
    {
        WaitForScene(Globals.LEVEL_SCENE_PATH);
        Until(() => Phase == LevelPhase.Phase.Running);
        Assert.Equal(mode, Scene.GameplayConfig!.Mode);
    }

    protected static void EndBattle(bool won)
    {
        var loser = BattleServer.GameMode is GameModeRace or GameModeCastleConquest
            ? CombatMaths.TeamId.HeroesB
            : CombatMaths.TeamId.Enemies;
        BattleServer.GameMode.EndGame(won ? CombatMaths.TeamId.HeroesA : loser, "Test", false, GameOverProperties.ReasonType.Completed);
        Until(() => Scenes.Active.Path != Globals.LEVEL_SCENE_PATH);
    }

    /// <summary>Leaves every screen until only the menu is left. Returns the modals on the way.</summary>
    protected List<Type> BackToMenu()
    {
        List<Type> modals = [];
        Until(
            () =>
            {
                if (Root.IsLoadingScene() || Root.LoadingScreen.IsVisible)
                    return false;
                var top = Root.GetTopModal(true);
                var inMenu = Scenes.Active.Path == Globals.MAINMENU_SCENE_PATH;
                if (top is not null && modals.LastOrDefault() != top.GetType())
                    modals.Add(top.GetType());
                if (top is ErrorMessageModal { InputEnabled: true, IsClosing: false } error)
                    Click(error.OKButton);
                else if (top is null ? !inMenu && !Root.GameActions.IsRunning : top.InputEnabled)
                    Mouse.Tap(Key.Escape);
                return inMenu && top is null && !Root.GameActions.IsRunning;
            },
            6000
        );
        return modals;
    }
}
