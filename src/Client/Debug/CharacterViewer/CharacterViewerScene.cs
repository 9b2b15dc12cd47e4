/// <summary>The scene in which developers look at characters.</summary>
public static class CharacterViewerScene
{
    public const string Address = "Assets/Scenes/CharacterViewer.scene";

    /// <summary>
    /// 9 by 13 squares of 100 reach 650 above and below the middle. The camera sees 512 each way,
    /// which leaves 138 spare, more than the 100 that the ground may shift.
    /// </summary>
    private const int Columns = 9,
        Rows = 13;

    public static void Register() => Scenes.Register(Address, Build);

    private static void Build()
    {
        var world = New("World camera").Add<Camera>();
        world.IsMain = true;
        world.Depth = -1;
        world.OrthoSize = 512;
        world.Clear = Color.FromHex("98C859");
        // The two cameras share no layer: this one leaves out Ui, and the menu camera sees nothing
        // else.
        world.LayerMask = Layers.Mask(Layers.Default, Layers.Tiled, Layers.TiledEffects, Layers.Effects);
        world.Transform.LocalPosition = new Vec3(0, 0, -100);

        var menu = New("Menu camera").Add<Camera>();
        menu.Depth = 1;
        menu.LayerMask = Layers.Mask(Layers.Ui);
        menu.Transform.LocalPosition = new Vec3(0, 5000, -100);
        New("Pointer").Add<PointerModule>();

        var ground = MakeGround();
        // The ground has to exist first, because the puppet keeps its transform and moves it while
        // walking.
        Objects.Build("Puppet", null, root => MakePuppet(root, ground, menu));
    }

    /// <summary>The same tuft in the same place of each square, because the ground jumps back by whole squares.</summary>
    private static Transform MakeGround()
    {
        var ground = New("Ground").Transform;
        for (var i = 0; i < Columns * Rows; i++)
        {
            // Whole-number division centres the grid: i = 0 lies at (-400, -600), i = 58 at the
            // origin and i = 116 at (400, 600). The spacing must equal the puppet's GroundPeriod,
            // or the ground would visibly jump when it wraps.
            var place = new Vec2(i % Columns - Columns / 2, i / Columns - Rows / 2) * 100;
            Show("Art/grass_a", place, 100f / 96, -3);
            Show("Art/tuft", place + new Vec2(22, 14), 0.7f, -2);
            Show("Art/flower_1", place + new Vec2(-26, -30), 0.7f, -2);
        }
        return ground;

        void Show(string address, Vec2 place, float scale, int order)
        {
            var drawer = New(address, ground).Add<SpriteDrawer>();
            drawer.Transform.LocalPosition = place;
            drawer.Transform.LocalScale = new Vec3(scale, scale, 1);
            drawer.SortingOrder = order;
            drawer.Sprite = Assets.BuiltIn<Sprite>(address);
        }
    }

    private static void MakePuppet(SceneObject root, Transform ground, Camera menu)
    {
        // The centre offset moves this parent and the character with it. The effects' parent hangs
        // from the root and stays where it is.
        var center = New("Center", root.Transform);
        var body = New("Character", center.Transform);
        var drawer = body.Add<SpriteDrawer>();
        drawer.SortingLayer = "Characters";

        var puppet = body.Add<CharacterPuppet>();
        puppet.Ground = ground;
        puppet.ParentForCenterOffset = center.Transform;
        puppet.DefaultEffectParent = New("Effects", root.Transform).Transform;
        puppet.shadowrender = CharacterShadow.Make(drawer);
        // Fills the puppet's selector, slider and label fields, which its start-up and OnUpdate
        // use without a null check.
        ViewerControls.Build(puppet, UiCanvas.Make("Controls", null, menu).Object.Rect);
    }
}
