/*
 * Gives an object and then its whole subtree the same layer, depth first, and forwards destruction
 * to the engine's Objects.Destroy.
 */
namespace Morrowen.Utils.Runtime.Extensions;

public static class SceneObjectExtensions
{
    public static void SetLayerRecursively(this SceneObject o, int layer)
    {
        o.Layer = layer;
        for (var i = 0; i < o.Transform.ChildCount; i++)
            o.Transform.Child(i).Object.SetLayerRecursively(layer);
    }

    public static void Destroy(this SceneObject o) => Objects.Destroy(o);
}
