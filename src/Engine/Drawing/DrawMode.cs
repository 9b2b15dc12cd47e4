namespace Brightoak.Engine;

public enum DrawMode
{
    Simple,

    /// <summary>The sprite is repeated until it fills the drawer's size.</summary>
    Tiled,
}
