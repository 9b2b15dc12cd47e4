namespace Brightoak.Engine;

/// <summary>Shows a mesh in the world.</summary>
public sealed class MeshDrawer : Drawer
{
    public Mesh? Mesh { get; set; }

    /// <summary>One material for each sub-mesh; those without one take <see cref="Drawer.Material"/>.</summary>
    public Material[] Materials { get; set; } = [];

    protected override void Paint(Painter painter)
    {
        if (!Exists(Mesh))
            return;
        for (var part = 0; part < Mesh.PartCount; part++)
        {
            painter.Use(part < Materials.Length ? Materials[part] : Material, Params);
            painter.Mesh(Mesh, part);
        }
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        if (source is MeshDrawer m)
        {
            Mesh = m.Mesh;
            Materials = m.Materials;
        }
    }
}
