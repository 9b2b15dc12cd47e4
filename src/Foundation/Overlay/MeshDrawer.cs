/*
 * Pairs an owned quad mesh with a borrowed material and a remaining time, which UpdateTimeout only
 * counts down: nothing here acts when it passes 0.
 */
namespace Morrowen.DebugDraw;

/// <summary>One rectangle of a <see cref="Drawer"/>.</summary>
public sealed class MeshDrawer : SubDrawerBase
{
    public Mesh Mesh { get; } = Quad.CreateQuadMesh();

    /// <summary>Borrowed: the caller keeps the ownership.</summary>
    public Material? Material { get; private set; }
    public float Timeout { get; private set; }

    public void Setup(float timeout, Material material)
    {
        Timeout = timeout;
        Material = material;
    }

    public void UpdateTimeout(float dt) => Timeout -= dt;

    /// <summary>
    /// Drops the reference without destroying the material, which belongs to the caller.
    /// </summary>
    public void Clear() => Material = null;

    protected override void DisposeInternal(bool disposing)
    {
        Clear();
        Release(Mesh, disposing, "Mesh was not destroyed");
    }
}
