/// <summary>Shorthands for the shapes that targeting measures with.</summary>
public static class CharacterShapeExtensions
{
    extension(CharacterGo character)
    {
        /// <summary>The body, as opposed to the area that a player can touch.</summary>
        public CharacterShape BodyShape => character.ShapeFor(SizeComponent.HitTest.Shape);

        public CharacterShape ShapeFor(SizeComponent.HitTest hitTest) => character.SizeComponent.Shape[hitTest];
    }
}
