namespace Morrowen.DebugDraw;

/// <summary>One text of a <see cref="Drawer"/>.</summary>
public sealed class TextMeshDrawer : SubDrawerBase
{
    public Mesh Mesh { get; } = new();
    public float Timeout { get; private set; }

    /// <summary>What the mesh was built from if caching was asked for; otherwise empty.</summary>
    public ReadOnlyString LastText { get; private set; }

    public void Setup(float timeout, ReadOnlyString text)
    {
        Timeout = timeout;
        LastText = text;
    }

    public void UpdateTimeout(float dt) => Timeout -= dt;

    public void SetLastString(ReadOnlyString text) => LastText = text;

    public void SetTimeout(float timeout) => Timeout = timeout;

    public void Clear() => Setup(0, ReadOnlyString.Empty);

    protected override void DisposeInternal(bool disposing) => Release(Mesh, disposing, "Mesh was not destroyed");
}
