/// <summary>
/// Builds a small scene with textures, a material and a mesh, has the engine dump its objects to a
/// file, and checks the lines of that file. The file's path is known only from the log message, so
/// the handler is attached before the dump, and the path is cut out after the frames have run.
/// </summary>
public class ObjectDumpTests : EngineTest
{
    [Fact]
    public void TheDumpListsScenesAndWhatTheyHoldTheLargestFirst()
    {
        var parent = New("parent");
        var child = New("child", parent.Transform).Add<SpriteDrawer>();
        child.Sprite = Sprite.Of(new Texture(64, 32) { Name = "small" });
        child.Material = new Material("Sprite") { Name = "look" };
        var mesh = new Mesh { Name = "ground" };
        mesh.SetVertices(new Vec3[300]);
        mesh.SetTriangles([0, 1, 2]);
        mesh.Upload();
        New("field").Add<MeshDrawer>().Mesh = mesh;
        // No scene object uses this texture; it is reached through the catalogue alone and must be
        // listed all the same.
        Catalogue.AddReady<Sprite[]>("loaded", [Sprite.Of(new Texture(128, 64) { Name = "large" })]);
        Assets.BuiltIn<Sprite[]>("loaded");
        var path = "";
        EngineLog.Received += (text, _, _) => path = text;

        DebugTools.DumpEngineObjects();
        Frames();

        var file = path["Dump written to ".Length..];
        var lines = File.ReadAllLines(file);
        File.Delete(file);
        Assert.All(lines[..9], line => Assert.True(line.Length > 43 && char.IsDigit(line[43])));
        Assert.Contains(" parent (0 components 0 behaviours))", lines);
        Assert.Contains("   child (1 components 0 behaviours))", lines);
        var textures = Array.IndexOf(lines, "Textures:");
        // Four bytes per pixel give 128 x 64 x 4 = 32 KB and 64 x 32 x 4 = 8 KB, and the larger
        // comes first although it was made later.
        Assert.Equal(["  large - 128x64 RGBA32 - 32 KB", "  small - 64x32 RGBA32 - 8 KB"], lines[(textures + 1)..(textures + 3)]);
        Assert.Contains("  look - 0 KB", lines);
        Assert.Contains("  ground - 300 vertices 3 indices - 9 KB", lines);
    }
}
