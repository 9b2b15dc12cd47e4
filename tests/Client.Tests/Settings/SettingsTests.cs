/*
 * Works the settings screens as a player would and checks what comes of it: options in the save
 * game, credits that close by themselves, and a battle given up. The options are read back from
 * the disk, because the point is when they are written.
 */
using Brightoak.Desktop;
using Brightoak.Saving;
using Proto;

public sealed class SettingsTests : AppTest
{
    /// <summary>
    /// A new store for each read, so the answer comes from the file and not from options held in
    /// memory.
    /// </summary>
    private static Proto.Options Saved => new SaveStore(App.DataFolder, new DurableFiles()).Read().Options;

    [Fact]
    public void Options_reach_the_save_game()
    {
        Start();
        Press("Settings", MainMenuScene.Instance!);
        var settings = WaitForModal<SettingsModal>();
        Press("Music", settings);
        // The switch alone writes nothing yet. The muted music is found in the file further down,
        // after the advanced switches.
        Assert.False(Saved.MuteMusic);

        Press("Advanced", settings);
        var advanced = WaitForModal<SettingsModal>();
        (string Caption, Func<Proto.Options, bool> IsChanged)[] switches =
        [
            ("Show immunities", static options => options.HideSideEffectImmunityFloatingText),
            ("Show effect names", static options => options.HideSideEffectFloatingText),
            ("Effect icons on portraits", static options => options.HideSideEffectIconOnHeroPortrait),
            ("Effect icons on health bars", static options => options.HideSideEffectIconOnHeroHealthBar),
            ("Remember the compact hero view", static options => options.InspectHeroStickyCompact),
        ];
        // The switches are clicked from top to bottom, and each click must be saved at once. After
        // the second, the file has true, true, false, false, false, so no switch changes another's
        // option.
        foreach (var (index, (caption, _)) in switches.Index())
        {
            Click(Text(caption, advanced).Transform.Parent!.Object.GetInChildren<ScalingButton>()!);
            Assert.Equal(switches.Select((_, other) => other <= index), switches.Select(static other => other.IsChanged(Saved)));
        }
        Assert.True(Saved.MuteMusic);

        Mouse.Tap(Key.Escape);
        Until(() => !Exists(advanced));
        Press("Music", settings);
        // Closing the settings writes the music option, which the second press has turned back.
        Mouse.Tap(Key.Escape);
        Assert.False(Saved.MuteMusic);
    }

    [Fact]
    public void The_credits_run_to_their_end()
    {
        Start();
        var credits = CreditsModal.Open();
        HashSet<string> read = [];
        // Nobody taps here: the credits must close by themselves, and the frame limit fails the
        // test if they don't.
        for (var frame = 0; Exists(credits); frame++)
        {
            Assert.InRange(frame, 0, 5000);
            // Reading the screen every 30 frames is enough as long as a line stays on show for
            // longer than that.
            if (frame % 30 == 0)
                read.UnionWith(ScreenReader.Read(credits));
            EngineHost.Step();
        }
        Assert.Contains("And You", read);
    }

    [Fact]
    public void Leaving_a_battle_concedes_it()
    {
        Start();
        new DevBattle(GameplayConfig.Types.GameModeType.Campaign, "blasted_woods/b").Start();
        // The settings of the level need a local player and a battle that is no longer behind the
        // loading screen.
        Until(() => ClientLevelScene.FindCurrentClientScene()?.LocalPlayer is not null && !Root.LoadingScreen.IsVisible);
        var scene = ClientLevelScene.FindCurrentClientScene()!;
        Init.ClientInterface.ShowSettingsModalLevelMode();
        Press("Give up (counts as a defeat)", WaitForModal<SettingsModal>());
        Until(() => scene.GameMode.IsGameOver);
        // It isn't enough that the battle ends: the win must go to another team than the player's.
        Assert.NotEqual(scene.LocalPlayer!.Team, scene.GameMode.WinningTeam);
    }

    private static Label Text(string text, Component screen) => screen.Object.AllInChildren<Label>().Single(label => label.Text == text);
}
