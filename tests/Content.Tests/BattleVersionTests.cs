/*
 * Checks how the battle version is made up. Source files that mention the binary wire format must
 * be part of it with their current hash, while presentation and interface code must stay out. The
 * combined name has to react to content and to names, but not to order.
 */
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Brightoak.Content;

public class BattleVersionTests
{
    [Fact]
    public void What_battles_send_is_part_of_the_version()
    {
        var sources = BattleVersion.SourcesOf(typeof(Init).Assembly).ToDictionary(static part => part.Name, static part => part.Hash);

        var game = Path.Combine(Root(), "src/Game");
        var wire = Directory
            .EnumerateFiles(game, "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.StartsWith(Path.Combine(game, "obj")) && File.ReadAllText(file).Contains("TypedBinary"))
            .ToList();
        // Guards the next assertion, which would pass on an empty list if the search found
        // nothing.
        Assert.True(wire.Count > 50);
        Assert.All(
            wire,
            file => Assert.Equal(SHA256.HashData(File.ReadAllBytes(file)), sources[Path.GetRelativePath(Root(), file).Replace('\\', '/')])
        );
        Assert.DoesNotContain(sources.Keys, static name => name.Contains("/Presentation/") || name.Contains("/Ui/"));
    }

    [Fact]
    public void Every_change_gives_another_name_and_no_order_does()
    {
        (string, byte[])[] parts = [("a", [1]), ("b", [2])];
        var name = BattleVersion.Combine(parts);

        Assert.Equal(name, BattleVersion.Combine(parts.Reverse()));
        Assert.NotEqual(name, BattleVersion.Combine([("a", [1]), ("b", [3])]));
        Assert.NotEqual(name, BattleVersion.Combine([("a", [1]), ("c", [2])]));
        Assert.Matches("^[0-9A-F]{12}$", BattleVersion.Tag);
    }

    /// <summary>
    /// The compiler fills in this source file's path. The first ".." removes the file name, the
    /// other two climb from Content.Tests through tests to the root.
    /// </summary>
    private static string Root([CallerFilePath] string file = "") => Path.GetFullPath(Path.Combine(file, "../../.."));
}
