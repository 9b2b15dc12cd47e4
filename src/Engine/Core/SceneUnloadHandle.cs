/*
 * Unloads its scene in a single step, waited for or not.
 */
namespace Brightoak.Engine;

internal sealed class SceneUnloadHandle(Scene scene) : Handle
{
    protected override bool Advance(bool wait)
    {
        Scenes.UnloadNow(scene);
        Finish();
        return true;
    }
}
