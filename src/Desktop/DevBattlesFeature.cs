/*
 * Registers developer samples that start a campaign battle and then watch it from a coroutine. The
 * panel samples show a DebugPanel over each battle in turn, and the soak test plays level after
 * level and logs the memory in use. Both coroutines wait for DevBattle.UntilReady, work with the
 * scene found then, and wait for it to vanish before they look for the next one.
 */
using System.Collections;
using Brightoak.UI;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Desktop;

/// <summary>The developer tools that need a battle.</summary>
[Feature]
public static class DevBattlesFeature
{
    public static void Register()
    {
        AddPanel("panel-help", DebugScreen.HelpInfo);
        AddPanel("panel-stats", DebugScreen.CharacterStats);
        AddPanel("panel-cheats", DebugScreen.EnabledCheatsInfo);
        AddPanel("panel-mode", DebugScreen.GameModeInfo);
        AppSamples.Add("soak", StartSoakTest, "Veteran");
    }

    public static void StartSoakTest()
    {
        // Supervise runs for as long as this very object is the current test, so replacing it ends
        // the old loop.
        var test = Init.Instance.CurrentSmokeTest = new SmokeTestData { FlushCaches = true, MeasurePoolUsage = true };
        new DevBattle(GameModeType.Campaign).Start();
        Init.Instance.Run(Supervise(test));
    }

    /// <summary>Keeps the battles going without a player: auto-play fights, and a lost level counts as played.</summary>
    private static IEnumerator Supervise(SmokeTestData test)
    {
        while (Init.Instance.CurrentSmokeTest == test)
        {
            yield return DevBattle.UntilReady();
            var scene = ClientLevelScene.FindCurrentClientScene()!;
            // Read before the level is played, to tell afterwards whether something has already
            // advanced the test.
            var iteration = test.SmokeTestIteration;
            test.OnLoadClientLevelScene();
            scene.SetNewAutoPlayState(true);
            yield return Wait.Until(() => !Exists(scene) || scene.GameMode.IsGameOver);
            // The scene can vanish before its end is seen; then there is nothing to record.
            if (!Exists(scene))
                continue;
            test.OnDestroyClientLevelScene(scene);
            // The forced collection keeps garbage out of the figure, and the shift turns bytes
            // into MB: 209,715,200 becomes 200.
            Log.SmokeTest.Log($"Level {iteration} is over; {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB in use");
            // A lost level that offers to continue does not move the test on by itself here. The
            // comparison prevents the same level from counting twice.
            if (scene.GameMode.CanContinueFromGameOver && test.SmokeTestIteration == iteration)
                test.AdvanceSmokeTest();
            // Otherwise UntilReady could return at once with the finished scene, which would be
            // handled again.
            yield return Wait.Until(() => !Exists(scene));
        }
    }

    private static void AddPanel(string sample, DebugScreen screen) =>
        AppSamples.Add(
            sample,
            () =>
            {
                new DevBattle(GameModeType.Campaign, AutoPlay: true).Start();
                Init.Instance.Run(ShowPanel(screen));
            }
        );

    private static IEnumerator ShowPanel(DebugScreen screen)
    {
        // One panel serves all battles; it is hidden while none is on.
        var panel = NewUi(nameof(DebugPanel)).Add<DebugPanel>();
        panel.Build(panel.Object.Rect);
        while (true)
        {
            yield return DevBattle.UntilReady();
            var scene = ClientLevelScene.FindCurrentClientScene()!;
            panel.Object.SetActive(true);
            panel.AssignGameMode(scene.GameMode);
            // Only the server knows all of a hero's bonuses.
            var shown = ServerLevelScene.Instance?.Registry.GetAllHeroes().FirstOrDefault();
            if (shown is not null)
                panel.ShowCharacterStats(shown);
            // Only the first battle sets the screen, so one chosen later survives into the next
            // battle.
            if (panel.CurrentScreen == DebugScreen.None)
                panel.SetScreen(screen);
            while (Exists(scene))
            {
                if (panel.CurrentScreen == DebugScreen.CharacterStats)
                    shown = Inspect(panel, shown);
                yield return null;
            }
            panel.Object.SetActive(false);
        }
    }

    /// <summary>Tab shows the next character, and B stops the shown one or lets it go on. Returns the character that is shown.</summary>
    private static CharacterGo? Inspect(DebugPanel panel, CharacterGo? shown)
    {
        if (Keys.Down(Key.Tab) && ServerLevelScene.Instance is { } server)
        {
            var living = server.Registry.AllCharacters.FindAll(static character => character.IsActiveAndNotDead());
            // With A, B, C living, B leads to C, and C leads past the end and so back to A. If the
            // shown one is dead or null, FindIndex gives -1 and the first is taken. If nobody
            // lives, the result is null.
            shown = living.ElementAtOrDefault(living.FindIndex(character => character == shown) + 1) ?? living.FirstOrDefault();
            if (shown is not null)
                panel.ShowCharacterStats(shown);
        }
        // The shown character is remembered across frames and may have been destroyed since.
        if (Keys.Down(Key.B) && Exists(shown))
            shown.SetBrainDebugState(!shown.IsDebuggingBrain);
        return shown;
    }
}
