/// <summary>Shorthands for the shapes that targeting measures with.</summary>
public static class CharacterShapeExtensions
{
    extension(CharacterGo character)
    {
        /// <summary>The body, as opposed to the area that a player can touch.</summary>
        public CharacterShape BodyShape => character.SizeComponent.Body;

        public CharacterShape ShapeFor(SizeComponent.HitTest hitTest) =>
            hitTest == SizeComponent.HitTest.Shape ? character.SizeComponent.Body : character.SizeComponent.HitArea;
    }
}
