public sealed class HealthBarPlacesTests : BattleSceneTest
{
    [Fact]
    public void TheBarOfASmallOneBehindAHeroHangsAboveTheHerosBar()
    {
        Start();
        Enter();
        if (Scene.LocalPlayer!.Squad.Members.ToArray() is not [var hero, var small, ..])
            throw new InvalidOperationException("The squad is too small");
        small.HealthBar!.SetOffsetAddition(new Vec3(0, -60, 0));
        var places = new HealthBarPlaces();

        hero.Transform.Position = new Vec3(500, 500, 0);
        Assert.InRange(HeightOverHero(20, 60), 10, 40);
        Assert.Equal(0, hero.HealthBar!.Lift);
        // Beside and before the hero it covers nothing.
        Assert.InRange(HeightOverHero(150, 60), -10, 10);
        Assert.InRange(HeightOverHero(20, -20), -90, -70);

        float HeightOverHero(float x, float y)
        {
            small.Transform.Position = hero.Transform.Position + new Vec3(x, y, 0);
            for (var i = 0; i < 100; i++)
                places.Update([hero, small]);
            return small.HealthBar.Transform.Position.y - hero.HealthBar!.Transform.Position.y;
        }
    }
}
