using System.Diagnostics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Brightoak.Desktop;

/// <summary>Writes a screenshot of every sample state. Each runs in a process of its own, so that one that crashes or hangs takes no other along.</summary>
internal static class ScreenGallery
{
    public const string ProblemPrefix = "Check: ";
    private const int Processes = 3;
    private const int Columns = 4;
    private const int PerSheet = 12;
    private const int CellWidth = 378;
    private const int Gap = 8;

    private static readonly TimeSpan s_timeout = TimeSpan.FromMinutes(2);

    /// <summary>Returns 0 if no screen has a problem.</summary>
    public static int Write(string folder, string? only, Vec2i size, float after)
    {
        EngineHost.StartHeadless();
        GameBootstrap.Register();
        var names = DevScenes.Names.Where(name => only is null || Regex.IsMatch(name, only, RegexOptions.IgnoreCase)).ToArray();
        folder = Directory.CreateDirectory(folder).FullName;

        var problems = new string[names.Length][];
        Parallel.For(
            0,
            names.Length,
            new ParallelOptions { MaxDegreeOfParallelism = Processes },
            i => problems[i] = Shoot(names[i], FileOf(names[i]), size, after)
        );
        foreach (var (name, lines) in names.Zip(problems))
            Console.WriteLine(lines.Length == 0 ? $"{name}: ok" : $"{name}:\n  {string.Join("\n  ", lines)}");

        foreach (var (index, sheet) in names.Where(name => File.Exists(FileOf(name))).Chunk(PerSheet).Index())
        {
            var file = Path.Combine(folder, $"sheet-{index + 1:00}.png");
            WriteSheet([.. sheet.Select(FileOf)], file, CellWidth * size.y / size.x);
            Console.WriteLine($"{file}: {string.Join(", ", sheet)}");
        }
        return names.Length > 0 && problems.All(static lines => lines.Length == 0) ? 0 : 1;

        string FileOf(string name) => Path.Combine(folder, name.Replace('/', '-') + ".png");
    }

    private static string[] Shoot(string scene, string file, Vec2i size, float after)
    {
        File.Delete(file);
        var data = Directory.CreateTempSubdirectory("brightoak-gallery-");
        string[] arguments =
        [
            "--scene",
            scene,
            "--picture",
            file,
            "--check",
            "--data",
            data.FullName,
            "--size",
            $"{size.x}x{size.y}",
            "--after",
            $"{after}",
        ];
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Brightoak.exe" : "Brightoak");
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        var output = process.StandardOutput.ReadToEndAsync();
        if (!process.WaitForExit(s_timeout))
            process.Kill(true);
        process.WaitForExit();
        data.Delete(true);

        var problems = output.Result.Split('\n').Where(IsProblem).Distinct();
        return [.. File.Exists(file) ? problems : problems.Append($"No screenshot; the exit code was {process.ExitCode}.")];
    }

    private static bool IsProblem(string line) =>
        line.StartsWith(ProblemPrefix)
        || line.StartsWith("Error: ")
        || line.StartsWith("Exception: ")
        || line.StartsWith("Warning: No translation")
        || line.StartsWith("Warning: An argument");

    private static void WriteSheet(string[] screenshots, string file, int cellHeight)
    {
        var rows = (screenshots.Length + Columns - 1) / Columns;
        using var surface = SKSurface.Create(
            new SKImageInfo(Math.Min(screenshots.Length, Columns) * (CellWidth + Gap) + Gap, rows * (cellHeight + Gap) + Gap)
        );
        surface.Canvas.Clear(SKColors.Black);
        foreach (var (i, screenshot) in screenshots.Index())
        {
            using var image = SKImage.FromEncodedData(screenshot);
            var cell = SKRect.Create(Gap + i % Columns * (CellWidth + Gap), Gap + i / Columns * (cellHeight + Gap), CellWidth, cellHeight);
            surface.Canvas.DrawImage(image, cell, new SKSamplingOptions(SKCubicResampler.Mitchell));
        }

        using var sheet = surface.Snapshot();
        using var png = sheet.Encode();
        File.WriteAllBytes(file, png.ToArray());
    }
}
