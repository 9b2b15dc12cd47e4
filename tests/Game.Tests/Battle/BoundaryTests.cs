using System.Text.RegularExpressions;

/// <summary>The battle may use all of src/Game, but the other folders use nothing of the battle except what is allowed here.</summary>
public sealed partial class BoundaryTests
{
    /// <summary>A folder or file of src/Game, and a pattern of the battle's types that it may use.</summary>
    private static readonly (string Path, string Types)[] s_allowed =
    [
        // What a battle lets others see of itself.
        ("", "ILevelScene|IClientLevelScene"),
        // A mode's descriptor creates its rules, loads the battle, and takes the result to the session server.
        ("ModeFlows/", "GameMode.*|GameOverProperties|LevelGo|ClientLevelScene|ServerLevelScene"),
        // The message that creates an object names its kind.
        ("Net/", "SyncedObjectTypes"),
        // Maps contain effects.
        ("Maps/Drawing/", "RootVfx"),
        // The soak test loads one battle after another.
        ("Debug/SmokeTestData.cs", "ClientLevelScene"),
    ];

    [Fact]
    public void OtherFoldersDoNotUseTheBattle()
    {
        var root = SourceFolder();
        var files = Directory
            .GetFiles(root, "*.cs", SearchOption.AllDirectories)
            .ToLookup(
                file => Path.GetRelativePath(root, file).Replace('\\', '/'),
                file => TextAndComments().Replace(File.ReadAllText(file), "")
            );
        var battle = files.Where(file => file.Key.StartsWith("Battle/", StringComparison.Ordinal)).ToList();
        // A type belongs where its main file is. What is nested in the battle's types, mostly enums, is open to all: content uses it.
        var types = battle.Select(file => Path.GetFileNameWithoutExtension(file.Key)).ToHashSet();
        var nested = battle.SelectMany(file => NestedType().Matches(file.Single())).Select(match => match.Groups[1].Value).ToHashSet();

        var uses =
            from file in files.Except(battle)
            from use in TypeUse().Matches(file.Single())
            let type = use.Groups["type"].Value
            where types.Contains(type) && !nested.Contains(use.Groups["member"].Value) && !IsAllowed(file.Key, type)
            select $"{file.Key} uses {type}";

        Assert.True(
            !uses.Any(),
            $"""
            {string.Join('\n', uses.Distinct())}
            Code outside src/Game/Battle must not depend on how a battle works. Let the battle call it or hand it a result, or move what is
            no battle behaviour out of that folder. If the use is right as it is, allow it in {nameof(BoundaryTests)} and say why.
            """
        );
    }

    private static bool IsAllowed(string file, string type) =>
        s_allowed.Any(allowed => file.StartsWith(allowed.Path, StringComparison.Ordinal) && Regex.IsMatch(type, $"^({allowed.Types})$"));

    private static string SourceFolder()
    {
        var folder = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(folder, "src/Game")))
            folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "src/Game");
    }

    [GeneratedRegex("""//.*|"(\\.|[^"\\\n])*["]""")]
    private static partial Regex TextAndComments();

    [GeneratedRegex(@"(?m)^ +public .*\b(?:enum|struct|class) (\w+)")]
    private static partial Regex NestedType();

    // A name where only a type can stand, since many properties are named like types.
    [GeneratedRegex(@"(?<![.\w])(?<type>[A-Z]\w*)(?:\.(?<member>\w+)|(?=[?>)\[\]]* (?!is |or |and )\w|[>(]|(?<=static \w+);))")]
    private static partial Regex TypeUse();
}
