/// <summary>Shows what a test paints.</summary>
internal sealed class PaintedDrawer : Drawer
{
    public Action<Painter> Picture { get; set; } = _ => { };

    protected override void Paint(Painter painter) => Picture(painter);
}
