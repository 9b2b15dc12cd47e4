using System.Diagnostics;
using System.Runtime;

namespace Brightoak.Bench;

/// <summary>The idle main menu, and the heaviest screens as they open for the first time and as they then stand.</summary>
internal static class ScreenRows
{
    private static readonly string[] s_samples =
    [
        "shop",
        "shop-packs",
        "collection-heroes",
        "collection-spells",
        "inventory-stones",
        "inspect-hero-skills",
        "world-map",
        "area-map-woods",
        "loadout-heroes",
        "arena",
        "chest",
        "event-map",
        "dungeon",
        "gear-list",
        "profile-icons",
    ];

    /// <summary>What the runtime has spent on this thread compiling code that was first used.</summary>
    private static double CompilingMs => JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;

    /// <param name="samples">The screens to open; none for the heaviest.</param>
    public static void Measure(string[] samples)
    {
        using var game = new MeteredGame();
        // The runtime optimises what each frame runs during the menu's first seconds.
        game.Run(9);
        var (watch, cpu) = (Stopwatch.StartNew(), Environment.CpuUsage.TotalTime);
        var frames = game.Run(3);
        Table.Row("idle main menu: a frame", Cost.Describe(frames));
        Table.Row(
            "idle main menu: the whole process, with the driver",
            $"{(Environment.CpuUsage.TotalTime - cpu) / watch.Elapsed:0.00} cores at {frames.Count / watch.Elapsed.TotalSeconds:0} frames a second"
        );

        foreach (var name in samples.Length > 0 ? samples : s_samples)
        {
            var (compiling, collecting) = (CompilingMs, GC.GetTotalPauseDuration());
            var open = Cost.Of(AppSamples.All.First(sample => sample.Name == name).Open);
            var opening = game.Run(1.5f);
            opening[0] += open;
            compiling = CompilingMs - compiling;
            collecting = GC.GetTotalPauseDuration() - collecting;
            Table.Row(
                name,
                $"longest frame {opening.Max(static frame => frame.CpuMs):0} ms ({opening.Max(static frame => frame.WallMs):0} ms with waits; {compiling:0} ms compiling and {collecting.TotalMilliseconds:0} ms collecting garbage in all frames); then {Cost.Describe(game.Run(1))}"
            );
            while (Init.Instance.GetTopModal(true) is { } modal)
                Init.Instance.CloseModal(modal);
            // A player sees the menu for a moment too, which collects the screen's garbage then.
            game.Run(0.25f);
        }
        Table.Row("memory after these screens", $"{MeteredGame.ResidentMegabytes} MB");
    }
}
