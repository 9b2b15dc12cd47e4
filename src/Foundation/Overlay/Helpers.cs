namespace Morrowen.DebugDraw;

public static class Helpers
{
    /// <summary>A camera that shows no scene content, so that an overlay is drawn after the cameras of lower depth.</summary>
    public static Camera CreateScreenCamera(Transform? parent, int depth)
    {
        var camera = New("DebugRenderCamera", parent).Add<Camera>();
        camera.LayerMask = 0;
        camera.Near = 0.3f;
        camera.Far = 10;
        camera.Depth = depth;
        camera.OrthoSize = camera.PixelHeight * 0.5f;
        return camera;
    }

    public static void AttachDrawerToCamera(Drawer drawer, Camera camera) =>
        (camera.Get<ScreenDebugRendererComponent>() ?? camera.Object.Add<ScreenDebugRendererComponent>()).SetDrawer(drawer);

    /// <summary>Does not dispose the drawer.</summary>
    public static void RemoveDrawerFromCamera(Camera? camera)
    {
        if (Exists(camera))
            camera.Get<ScreenDebugRendererComponent>()?.SetDrawer(null);
    }
}
