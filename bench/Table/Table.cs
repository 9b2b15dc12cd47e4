/*
 * Maps a section name to the method that measures it. Print gives the run a fresh temporary data
 * folder, calls the method and deletes the folder even when the method throws. The methods report
 * through Row, which writes one line of a Markdown table to the console.
 */
namespace Brightoak.Bench;

/// <summary>The sections of docs/performance.md. The script bench/table runs each in a process of its own.</summary>
internal static class Table
{
    public const string Command = "table";

    /// <param name="section">After "screens", the samples to open may follow: screens=chest,dungeon.</param>
    public static void Print(string section)
    {
        // "screens=chest,dungeon" gives the name "screens" and two samples. Without exactly one
        // equals sign the whole text is the name and the samples are empty.
        var (name, samples) = section.Split('=') is [var before, var after] ? (before, after.Split(',')) : (section, []);
        var data = Directory.CreateTempSubdirectory("brightoak-bench-");
        App.DataFolder = data.FullName;
        Action measure = name switch
        {
            "start" => StartRows.Measure,
            "screens" => () => ScreenRows.Measure(samples),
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
