/// <summary>The shadow under a figure: its outline as the light sees it from behind, laid on the ground towards the viewer.</summary>
public static class FigureShadow
{
    public static SpriteDrawer Make(Transform parent)
    {
        var shadow = New("Shadow", parent).Add<SpriteDrawer>();
        (shadow.SortingLayer, shadow.Color) = ("World UI Below Characters", new Color(1, 1, 1, 0.4f));
        shadow.Transform.LocalScale = new Vec3(-1.1f, -0.35f, 1);
        return shadow;
    }
}
