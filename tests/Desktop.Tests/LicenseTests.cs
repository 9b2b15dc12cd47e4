using System.Text.Json.Nodes;

public class LicenseTests
{
    [Fact]
    public void The_notices_name_every_package_that_the_program_ships()
    {
        using var reader = new StreamReader(typeof(Brightoak.Server.LocalServer).Assembly.GetManifestResourceStream("Licenses")!);
        var notices = reader.ReadToEnd();
        var packages = JsonNode.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Brightoak.deps.json")))!["libraries"]!
            .AsObject()
            .Where(static library => (string?)library.Value!["type"] == "package")
            .Select(static library => library.Key.Split('/')[0].Split(".NativeAssets")[0])
            .ToList();
        Assert.NotEmpty(packages);
        Assert.All(packages, package => Assert.Contains(package, notices));
    }
}
