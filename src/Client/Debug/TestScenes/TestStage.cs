using Brightoak.UI;

/// <summary>The camera, input and controls of a test scene that runs without the game's root.</summary>
internal static class TestStage
{
    /// <summary>Shows the given part of the world, and returns a column for controls along the lower edge.</summary>
    public static UiRect Open(Vec2 center, float width)
    {
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.Clear = Color.FromHex("3A2C5E");
        camera.LayerMask = ~Layers.Mask(Layers.Ui);
        camera.Transform.LocalPosition = new Vec3(center.x, center.y, -500);
        camera.OrthoSize = width / 2 * Screen.Height / Screen.Width;

        var uiCamera = New("Controls camera").Add<Camera>();
        uiCamera.Depth = 1;
        uiCamera.LayerMask = Layers.Mask(Layers.Ui);
        New("Input").Add<PointerModule>();
        var root = NewUi("Controls", null).Rect;
        root.MakeCanvas().Camera = uiCamera;
        return root.Column(align: Anchor.Bottom).Padding(24);
    }
}
