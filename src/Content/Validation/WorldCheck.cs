using Brightoak.Content.Configuration;
using Brightoak.Rules;
using Google.Protobuf;

namespace Brightoak.Content.Validation;

/// <summary>The one validation of the world. The client trusts its data, so whatever it relies on is checked here.</summary>
public static class WorldCheck
{
    /// <summary>Changes with each change of the world or its checks.</summary>
    internal static string Version { get; } = $"{typeof(GameWorld).Module.ModuleVersionId:N}";

    /// <summary>Returns what would break the game: dangling references, keys that are there twice, tables of the wrong shape, and texts with wrong numbers.</summary>
    public static List<Problem> Check(WorldSnapshot world)
    {
        // The other checks read these without null checks.
        if (ShapeCheck.AbsentTables(world.Config).ToList() is { Count: > 0 } absent)
            return absent;

        var values = world.Walk();
        Problem[] problems =
        [
            .. new ReferenceCheck(world, values).Run(),
            .. KeyCheck.Run(values),
            .. new ShapeCheck(world, values).Run(),
            .. NumberCheck.Run(world),
        ];
        return [.. problems.Select(problem => NameEntry(problem, values))];
    }

    /// <summary>A path only counts entries, so the message ends with the id of the one in which the problem lies.</summary>
    private static Problem NameEntry(Problem problem, List<FieldValue> values)
    {
        var entry = values.FindLast(value =>
            value.Value is IMessage && value.Field.IsRepeated && problem.Path.StartsWith(value.Path + ".")
        );
        return entry?.Value is IMessage message && KeyCheck.KeyOf(message) is { } key
            ? problem with
            {
                Message = $"{problem.Message} ({key})",
            }
            : problem;
    }

    /// <summary>Returns what no player can get or reach. A world with such problems can still be played.</summary>
    public static List<Problem> CheckReach(WorldSnapshot world) => [.. new ReachCheck(world, world.Walk()).Run()];

    /// <summary>Checks the authored world, unless this build of it has already passed in the same month.</summary>
    /// <exception cref="InvalidDataException">It has problems; the message lists them.</exception>
    public static void RequireAuthoredWorldPasses(long now)
    {
        PreparedFile.Unpack();
        var passed = new DiskStore(Path.Combine(App.CacheFolder, "world"), Version);
        var month = $"passed-{GameCalendar.MonthOf(now).From.Seconds}";
        if (passed.Has(month))
            return;

        var problems = Check(new(GameWorld.Authored, now));
        if (problems.Count > 0)
            throw new InvalidDataException($"The world is faulty.\n{string.Join('\n', problems)}");
        passed.Mark(month);
    }
}
