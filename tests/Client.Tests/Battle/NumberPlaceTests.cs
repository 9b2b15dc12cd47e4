public sealed class NumberPlaceTests : BattleSceneTest
{
    [Fact]
    public void ADamageNumberLeavesTheFacesOfNeighboursFree()
    {
        Start();
        Enter();
        if (Scene.LocalPlayer!.Squad.Members.ToArray() is not [var hero, var other, ..])
            throw new InvalidOperationException("The squad is too small");
        hero.Transform.Position = new Vec3(500, 500, 0);
        Assert.Equal(NumberPlace.Side.Above, SideBeside(0, -250));
        Assert.Equal(NumberPlace.Side.Feet, SideBeside(0, 100));
        Assert.Equal(NumberPlace.Side.Above, SideBeside(0, -70));

        NumberPlace.Side SideBeside(float x, float y)
        {
            foreach (var character in Scene.Registry.AllCharacters)
                if (character != hero)
                    character.Transform.Position = new Vec3(-5000, 0, 0);
            other.Transform.Position = hero.Transform.Position + new Vec3(x, y, 0);
            return NumberPlace.Find(hero, NumberPlace.Side.Above, false);
        }
    }
}
