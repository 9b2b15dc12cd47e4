/*
 * Registers the drawer's test scene under the name "overlay", with DebugDrawTestScene.Open as the
 * way in.
 */
namespace Brightoak;

[Feature]
public static class OverlayFeature
{
    public static void Register() => DevScenes.Add("overlay", DebugDrawTestScene.Open);
}
