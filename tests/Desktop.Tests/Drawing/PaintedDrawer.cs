/// <summary>Shows what a test paints.</summary>
internal sealed class PaintedDrawer : Drawer
{
    public Action<Painter> Screenshot { get; set; } = _ => { };

    protected override void Paint(Painter painter) => Screenshot(painter);
}
