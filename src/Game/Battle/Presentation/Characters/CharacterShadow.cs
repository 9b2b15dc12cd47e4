/// <summary>The shadow under a character: its outline as the light sees it from behind on the left, laid on the ground.</summary>
public static class CharacterShadow
{
    /// <summary>Grows and moves with the character.</summary>
    public static SpriteDrawer Make(SpriteDrawer character)
    {
        // A step sets the feet in front of and behind the character's position: the shadow begins where the farther one stands.
        var ground = New("Ground", character.Transform).Transform;
        ground.LocalPosition = new Vec3(12, 5, 0);
        var shadow = New("Shadow", ground).Add<SpriteDrawer>();
        shadow.SortingLayer = "World UI Below Characters";
        shadow.Color = new Color(1, 1, 1, 0.4f);
        shadow.Transform.LocalScale = new Vec3(0.9f, -0.25f, 1);
        return shadow;
    }
}
