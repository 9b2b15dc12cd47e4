namespace Brightoak.Desktop.Sample;

/// <summary>
/// A first thing to look at: a meadow with figures under a menu, made of everything that the engine can do. It also
/// serves as the scene for picture, speed and leak checks, and goes when the game's own start takes its place.
/// </summary>
public static class SampleScene
{
    public const string Address = "Assets/Scenes/Sample.scene";

    /// <summary>The width that everything is laid out for, in units of the world and of the menu.</summary>
    public const float Width = 768;

    public static void Register() => Scenes.Register(Address, Build);

    private static void Build()
    {
        var world = New("World camera").Add<Camera>();
        (world.IsMain, world.Depth, world.Clear) = (true, -1, Color.FromHex("98C859"));
        world.LayerMask = Layers.Mask(Layers.Default, Layers.Tiled, Layers.TiledEffects, Layers.Effects);
        world.Transform.LocalPosition = new Vec3(0, 0, -100);
        world.Object.Add<FitWidth>();

        var menu = New("Menu camera").Add<Camera>();
        (menu.Depth, menu.LayerMask) = (1, Layers.Mask(Layers.Ui));
        menu.Transform.LocalPosition = new Vec3(0, 5000, -100);
        menu.Object.Add<FitPixels>();

        New("Pointer").Add<PointerModule>();
        var meadow = New("Meadow").Add<Meadow>();
        SampleMenu.Build(menu, meadow);
    }
}
