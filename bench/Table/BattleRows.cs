/*
 * Plays battles inside a MeteredGame and prints rows on frame cost and memory. MeasureSeries and
 * MeasureModes go into a battle through Enter and out through Leave, while MeasureCrowd starts one
 * battle and fills it with characters. Hurries is on while battle time is run through, which drops
 * the drawing, and off for a step or a run that must really draw. Each measuring method owns its
 * game and disposes it at the end.
 */
using System.Diagnostics;
using Brightoak.Desktop;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using Phase = LevelPhase.Phase;

namespace Brightoak.Bench;

/// <summary>Battles in the whole game: embedded server, client, effects and HUD.</summary>
internal static class BattleRows
{
    private const int Battles = 20;
    private const int CrowdSize = 100;
    private const float SecondsPerBattle = 25;
    private const int SecondsPerMode = 180;

    /// <summary>
    /// Without a client scene the comparison has null on its left and gives false, so a missing
    /// level counts as over, just like a phase from GameOver on.
    /// </summary>
    private static bool IsFighting => ClientLevelScene.FindCurrentClientScene()?.GameMode.LevelPhase.CurrentPhase < Phase.GameOver;

    /// <summary>Goes from the menu into a battle and back, over and over, through the first level of five areas.</summary>
    public static void MeasureSeries(bool withDriver)
    {
        using var game = new MeteredGame(withDriver);
        var suffix = withDriver ? "" : ", without the driver";
        Table.Row("memory in the menu" + suffix, $"{MeteredGame.ResidentMegabytes} MB");

        // Skips the first area and takes the first level of the next five. The loop below wraps
        // around them, so with five maps battle 5 is on map 0 again and 20 battles visit each map
        // four times.
        var maps = Init
            .Instance.Player.GameConfiguration!.Campaign.Pois.Skip(1)
            .Take(5)
            .Select(static area => area.Levels[0].LevelPath)
            .ToArray();
        List<double> loads = [];
        List<long> resident = [],
            managed = [];
        List<Cost> frames = [];
        for (var i = 0; i < Battles; i++)
        {
            // Read right after Enter, so it covers the loading alone and none of the fighting.
            var watch = Stopwatch.StartNew();
            Enter(game, new DevBattle(GameModeType.Campaign, maps[i % maps.Length], AutoPlay: true));
            loads.Add(watch.Elapsed.TotalSeconds);

            // With drawing off, Present returns at once, so the 25 seconds are 1500 steps run as
            // fast as the processor allows.
            game.Hurries = true;
            frames.AddRange(game.Run(SecondsPerBattle));
            // One step with drawing on comes before the memory is read, so that the reading
            // includes what drawing this battle needs. Its cost is not added to the frames.
            game.Hurries = false;
            game.Step();
            resident.Add(MeteredGame.ResidentMegabytes);

            Leave(game);
            // Passing false forces no collection, so garbage that is still waiting is counted too.
            // The shift turns bytes into whole megabytes.
            managed.Add(GC.GetTotalMemory(false) >> 20);
        }

        Table.Row($"memory in each of {Battles} battles{suffix}", $"{string.Join(' ', resident)} MB; peak {MeteredGame.PeakMegabytes} MB");
        if (!withDriver)
            return;
        Table.Row("managed heap in the menu after each", $"{string.Join(' ', managed)} MB");
        Table.Row("loading a battle", $"the first {loads[0]:0.00} s, later {loads.Skip(1).Average():0.00} s");
        Table.Row("a frame of these battles", $"{Cost.Describe(frames)}; the longest {frames.Max(static frame => frame.CpuMs):0} ms");
    }

    /// <summary>
    /// Plays each mode in turn for some minutes, so that many kinds of characters and spells are seen. What ends sooner is played again
    /// with the next seed.
    /// </summary>
    public static void MeasureModes()
    {
        using var game = new MeteredGame();
        // The school's lessons wait for a player.
        foreach (var mode in SampleBattles.Modes.Where(static mode => mode != GameModeType.SchoolLevel))
        {
            var seed = 1;
            Enter(game, new DevBattle(mode, AutoPlay: true));
            List<Cost> frames = [];
            var most = 0L;
            for (var second = 0; second < SecondsPerMode; second++)
            {
                // Looked at once a second, so a battle that ends in between still runs to the end
                // of that second. The steps of leaving and entering are not added to the frames,
                // which keeps them at 180 * 60 = 10800 for each mode.
                if (!IsFighting)
                {
                    Leave(game);
                    Enter(game, new DevBattle(mode, Seed: ++seed, AutoPlay: true));
                }
                game.Hurries = true;
                frames.AddRange(game.Run(1));
                // Every tenth second, from second 0 on, ends with a step that draws; the others
                // only simulate, which keeps the run short.
                game.Hurries = second % 10 != 0;
                game.Step();
                most = Math.Max(most, MeteredGame.ResidentMegabytes);
            }
            Table.Row(
                $"{mode}",
                $"at most {most} MB; a frame {Cost.Describe(frames)}; the longest {frames.Max(static frame => frame.CpuMs):0} ms"
            );
            Leave(game);
        }
        Table.Row("peak memory, loading included", $"{MeteredGame.PeakMegabytes} MB");
    }

    public static void MeasureCrowd()
    {
        using var game = new MeteredGame { Hurries = true };
        new DevBattle(GameModeType.Campaign, "intro/a").Start();
        // Waits only until the client scene exists, because the crowd is added to that scene.
        game.RunUntil(static () => ClientLevelScene.FindCurrentClientScene() is not null);
        BattleSceneBench.AddCrowd(CrowdSize, () => game.Step());
        // These 1800 steps are thrown away. Only the five seconds after them, with drawing on, are
        // reported.
        game.Run(30);
        game.Hurries = false;
        Table.Row($"a battle frame with {CrowdSize} characters", Cost.Describe(game.Run(5)));
    }

    private static void Enter(MeteredGame game, DevBattle battle)
    {
        battle.Start();
        // The load has to be seen to begin first. Otherwise the next wait could be met by the
        // state before the load and return too early.
        game.RunUntil(Init.Instance.IsLoadingScene);
        game.RunUntil(static () => !Init.Instance.IsLoadingScene());
    }

    private static void Leave(MeteredGame game)
    {
        // Stays on after this method returns, so a battle entered next also loads without drawing.
        game.Hurries = true;
        Init.Instance.LoadMainMenuScene();
        game.RunUntil(static () => !Init.Instance.IsLoadingScene());
        // A result that stays open would pause the next battle.
        while (Init.Instance.GetTopModal(true) is { } modal)
            Init.Instance.CloseModal(modal);
    }
}
