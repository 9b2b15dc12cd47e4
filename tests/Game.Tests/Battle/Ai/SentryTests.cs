/*
 * Checks that enemies on watch come close enough to attack a hero who can neither walk nor strike.
 * Each test places one enemy, runs the battle until the hero loses hitpoints, and takes that loss
 * as proof of the attack. One enemy is an elevated archer cut off by a blocked row, the other a
 * guard that has to be provoked first.
 */
using LevelData;

public sealed class SentryTests : BattleTest
{
    [Fact]
    public void AnElevatedArcherComesToTheEdgeAndShootsAcross()
    {
        const float Edge = 800;
        Define(TestCharacters.Hero, """ "Health": 1000, "WalkSpeed": 0, "RunSpeed": 0, "RegularAttack": null """);
        Start(new BattleSetup { Spawn = new(600, 500), EditMap = CutOffTheTop });
        var archer = Battle.Spawn(
            new Entity
            {
                type = $"{TestCharacters.Ranged}",
                x = Battle.Hero.Position.x,
                y = Battle.Hero.Position.y + 560,
                level = 1,
                mode = AiMode.Seek,
                isElevated = true,
            }
        );

        Battle.SecondsUntil(() => Battle.Hero.Hitpoints < 1000, 10);

        Assert.True(archer.IsElevated);
        // This spectator joins after the archer was raised, so it can know of the elevation only
        // from the state sent to a newcomer.
        var latecomer = Battle.AddSpectator(mirrored: false);
        Battle.Run(0.5f);
        Assert.True(latecomer.Find(archer)!.IsElevated);
        Assert.InRange(archer.Position.y, Edge, Battle.Hero.Position.y + 500);

        static void CutOffTheTop(Map map)
        {
            var width = map.tileSize.x * Map.CollisionScale;
            // Picks the row of collision cells just before the one that holds Edge; the map stores
            // its cells row by row, so one span covers it.
            var row = (int)(Edge / Map.RenderTileSize * Map.CollisionScale) - 1;
            map.collisionMap.AsSpan(row * width, width).Fill(true);
        }
    }

    [Fact]
    public void AGuardLeavesItsPostWhenItIsShotFromAfar()
    {
        Define(TestCharacters.Hero, """ "Health": 1000, "WalkSpeed": 0, "RunSpeed": 0, "RegularAttack": null """);
        Define(TestCharacters.Melee);
        Start(new BattleSetup { Spawn = new(600, 500) });
        var guard = Battle.Spawn(TestCharacters.Melee, 600, 900, AiMode.Guard);
        // With the hero 400 away, the guard must first stay at its post for two seconds. Otherwise
        // the attack below would not show that the damage provoked it.
        Battle.Run(2);
        Assert.Equal(900, guard.Position.y, 5f);

        guard.Hurt(1, Battle.Hero);
        Battle.SecondsUntil(() => Battle.Hero.Hitpoints < 1000, 10);
    }
}
