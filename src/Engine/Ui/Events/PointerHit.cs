namespace Brightoak.Engine;

/// <summary>A graphic under a point of the screen.</summary>
public readonly record struct PointerHit(UiGraphic Graphic, UiCanvas Canvas)
{
    public SceneObject Object => Graphic.Object;
}
