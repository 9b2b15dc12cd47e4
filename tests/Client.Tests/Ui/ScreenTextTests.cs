using System.Text.RegularExpressions;
using Brightoak;
using Brightoak.Server;

/// <summary>
/// Compares what players read on the sample screens that <see cref="PressTest"/> leaves out with Screens.txt. After a change that is
/// meant, run this class with ACCEPT=1 and look at the difference before you commit it.
/// </summary>
public sealed partial class ScreenTextTests : AppTest
{
    /// <summary>The developers' own screens, and one with the clan's chat, which arrives when it likes.</summary>
    [GeneratedRegex(
        "^(qa|dev|bot[12]|animations|research|performance|skeleton|split|watch|panel|soak|hud|menu-widgets|two-accounts|cloud|clan-chat)"
    )]
    private static partial Regex LeftOut { get; }

    /// <summary>Inhabitants with equal results stand in any order, and each account has an id of its own.</summary>
    [GeneratedRegex(@"[A-Z][a-z]+( \d+)?(?= \(CPU\))|(?<=Support ID: )\w+")]
    private static partial Regex Random { get; }

    [Fact]
    public void Screens_say_what_they_should()
    {
        StartServer(SampleAccount.MidGame);
        var shown = new List<string>();
        foreach (
            var (name, _, _) in AppSamples
                .All.Where(static sample => !LeftOut.IsMatch(sample.Name) && PressTest.FileOf(sample.Name) is null)
                .ToList()
        )
        {
            Server.Dispose();
            OpenSample(name);
            WaitUntilIdle();
            shown.AddRange([$"# {name}", .. ReadAtRest(), ""]);
        }
        AcceptedText.Check("Screens.txt", shown);
    }

    [GeneratedRegex(@"<\d+ %>")]
    private static partial Regex RunningBar { get; }

    /// <summary>Reads the screen once it has said the same for a while: numbers run up, and sprites load in real time.</summary>
    private static List<string> ReadAtRest()
    {
        List<string> before = [],
            now = [];
        for (var tries = 0; tries < 10 && (tries < 2 || !now.SequenceEqual(before)); tries++)
        {
            Frames(60);
            before = now;
            var root = SystemSheet.Current ?? (Component?)Root.GetTopModal(true) ?? MainMenuScene.Instance?.MainScroller;
            now = [.. ScreenReader.Read(root).Select(static line => RunningBar.Replace(Random.Replace(line, "*"), "<a bar>"))];
        }
        return now;
    }
}
