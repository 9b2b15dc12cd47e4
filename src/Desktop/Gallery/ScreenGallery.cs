using System.Text.RegularExpressions;
using Brightoak.Engine.Desktop;
using SkiaSharp;

namespace Brightoak.Desktop;

/// <summary>Writes a screenshot of every sample state. They share one process, because its start costs far more than a screen.</summary>
internal static class ScreenGallery
{
    private const int Columns = 4;
    private const int PerSheet = 12;
    private const int CellWidth = 378;
    private const int Gap = 8;

    /// <summary>Returns 0 if no screen has a problem.</summary>
    public static int Write(string folder, string? only, Vec2i size, float after)
    {
        using var host = DesktopHost.OpenHidden(size.x, size.y);
        GameBootstrap.Register();
        var names = DevScenes.Names.Where(name => only is null || Regex.IsMatch(name, only, RegexOptions.IgnoreCase)).ToArray();
        folder = Directory.CreateDirectory(folder).FullName;
        EngineHost.Reset();

        var isClean = names.Length > 0;
        foreach (var name in names)
        {
            host.Resize(size.x, size.y);
            host.Start();
            var problems = Shoot(name, FileOf(name), after);
            Console.WriteLine(problems.Length == 0 ? $"{name}: ok" : $"{name}:\n  {string.Join("\n  ", problems)}");
            isClean &= problems.Length == 0;
        }

        foreach (var (index, sheet) in names.Where(name => File.Exists(FileOf(name))).Chunk(PerSheet).Index())
        {
            var file = Path.Combine(folder, $"sheet-{index + 1:00}.png");
            WriteSheet([.. sheet.Select(FileOf)], file);
            Console.WriteLine($"{file}: {string.Join(", ", sheet)}");
        }
        return isClean ? 0 : 1;

        string FileOf(string name) => Path.Combine(folder, name.Replace('/', '-') + ".png");
    }

    /// <summary>Returns the screen's problems, and leaves the engine reset for the next one.</summary>
    private static string[] Shoot(string scene, string file, float after)
    {
        File.Delete(file);
        var data = Directory.CreateTempSubdirectory("brightoak-gallery-");
        App.DataFolder = data.FullName;
        var problems = new List<string>();
        EngineLog.Output = TextWriter.Null;
        EngineLog.Received += (text, _, level) =>
        {
            if (level >= LogLevel.Error || text.StartsWith("No translation") || text.StartsWith("An argument"))
                problems.Add(text);
        };

        using var hosting = new Hosting(developer: false);
        try
        {
            GameBootstrap.Register();
            hosting.Attach();
            DevScenes.TryOpen(scene);
            Screenshots.Write(file, after);
            problems.AddRange(ScreenCheck.CheckScreen());
        }
        catch (Exception failure)
        {
            problems.Add($"No screenshot: {failure}");
        }

        string[] found = [.. problems.Distinct()];
        EngineHost.Reset();
        data.Delete(recursive: true);
        return found;
    }

    private static void WriteSheet(string[] screenshots, string file)
    {
        // A wide window's screenshot has only the upright area in which the game is shown.
        var first = SKBitmap.DecodeBounds(screenshots[0]);
        var cellHeight = CellWidth * first.Height / first.Width;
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
