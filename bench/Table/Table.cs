namespace Brightoak.Bench;

/// <summary>The sections of docs/performance.md. The script bench/table runs each in a process of its own.</summary>
internal static class Table
{
    public const string Command = "table";

    public static void Print(string section)
    {
        var data = Directory.CreateTempSubdirectory("brightoak-bench-");
        App.DataFolder = data.FullName;
        Action measure = section switch
        {
            "start" => StartRows.Measure,
            "screens" => ScreenRows.Measure,
            "battles" => static () => BattleRows.MeasureSeries(withDriver: true),
            "battles-without-driver" => static () => BattleRows.MeasureSeries(withDriver: false),
            "modes" => BattleRows.MeasureModes,
            "crowd" => BattleRows.MeasureCrowd,
            "server" => ServerRows.MeasureSteps,
            "traffic" => ServerRows.MeasureTraffic,
            _ => throw new ArgumentException($"There is no section {section}"),
        };
        try
        {
            measure();
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    public static void Row(string what, string measured) => Console.WriteLine($"| {what} | {measured} |");
}
