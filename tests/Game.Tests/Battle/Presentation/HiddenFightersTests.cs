/*
 * Checks that a fighter fully covered by a boss gets one glimpse in front of it, and that others
 * get none. Draw gives the characters' twins sprites of known size; the test then moves the
 * fighter around the boss and feeds both to HiddenFighters in each frame.
 */
using Morrowen.Utils.Runtime.Extensions;

public sealed class HiddenFightersTests : DuelTest
{
    /// <summary>
    /// The pivot is the middle of the bottom edge, so a sprite reaches half its width to each side
    /// of its position and its full height upwards.
    /// </summary>
    private CharacterGo Draw(CharacterServerGo character, float width, float height)
    {
        var twin = Twins(character).First();
        var drawer = New("Sprite", twin.Transform).Add<SpriteDrawer>();
        drawer.Sprite = new Sprite
        {
            Texture = new Texture(4, 4),
            Rect = new Rect(0, 0, width, height),
            Pivot = new Vec2(0.5f, 0),
        };
        twin.Visuals.Sprite = drawer;
        return twin;
    }

    [Fact]
    public void WhoeverABossHidesShinesThroughIt()
    {
        Begin();
        var parent = New("Hidden");
        var hidden = new HiddenFighters(parent.Transform);
        var server = Place(Fighter, Friends, 0, 0);
        var bossOnServer = Place(Dummy, Foes, 0, 300);
        Run(0.5f);
        var fighter = Draw(server, 60, 110);
        var boss = Draw(bossOnServer, 260, 300);
        boss.IsBoss = true;

        // The boss covers 130 to each side and 300 upwards. At (0, 80) the fighter spans 80 to 190
        // and is hidden; at (0, 250) it reaches 360 and sticks out above; at (200, 80) it stands
        // beside the boss; at (0, -80) it is in front.
        foreach (
            var (aside, behind, isHidden) in new[] { (0, 80, true), (0, -80, false), (200, 80, false), (30, 60, true), (0, 250, false) }
        )
        {
            fighter.Transform.SetLocalGoXY(boss.Transform.Position.x + aside, boss.Transform.Position.y + behind);
            for (var frame = 0; frame < 60; frame++)
            {
                Battle.Step();
                // Set again after the step, so that the watched position is the one of this case
                // whatever the step did to it.
                fighter.Transform.SetLocalGoXY(boss.Transform.Position.x + aside, boss.Transform.Position.y + behind);
                hidden.Watch(fighter);
                hidden.Watch(boss);
                hidden.Update();
            }
            // SingleOrDefault also fails the test if a fighter has more than one glimpse.
            var glimpse = parent.AllInChildren<SpriteDrawer>().SingleOrDefault();
            Assert.True(isHidden == glimpse is not null, $"{aside}, {behind}");
            if (glimpse is not null)
                Assert.True(glimpse.Transform.Position.z < boss.Transform.Position.z);
        }
    }
}
