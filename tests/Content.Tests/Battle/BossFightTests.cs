using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Google.Protobuf;
using Proto;

/// <summary>Bosses throw, draw and follow the squad about, but the fight has to stay where the map has room for it.</summary>
public sealed class BossFightTests : BattleTest
{
    /// <summary>In world units: one leap and a half.</summary>
    private const float FurthestFromStart = 700;

    [Theory]
    [InlineData("modes/boss")]
    [InlineData("modes/boss_psion")]
    [InlineData("modes/boss_scaled")]
    [InlineData("modes/boss_shade")]
    [InlineData("modes/boss_troll")]
    public void TheFightStaysOnItsGround(string map)
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        for (var seed = 1; seed <= 3; seed++)
        {
            Start(
                new BattleSetup
                {
                    Seed = seed,
                    Heroes = [.. Roster.Heroes.Where(static row => row.PlayerLevel == 1).Select(static row => row.Id)],
                    HeroLevel = 6,
                    Config = new()
                    {
                        Mode = GameplayConfig.Types.GameModeType.Campaign,
                        DifficultyOfLevel = 1,
                        LevelData = ByteString.CopyFrom(MapPack.Pack(LevelMaps.Compile(map))),
                    },
                    EditStartArgs = static args => args.Players[0].IsBot = true,
                }
            );
            var boss = Battle.Server.Registry.GetAllServerControlled().Single(static character => character.IsBoss);
            var start = boss.Position;
            for (var second = 0; second < 90; second++)
            {
                foreach (var fighter in Battle.Heroes.Append(boss))
                    fighter.SetHitpointsFraction(1, "nobody may end the fight");
                Battle.Run(1);
                Assert.InRange(Vec2.Distance(boss.Position, start), 0, FurthestFromStart);
                // Whoever was just thrown off the map is on the way back a moment later.
                if (Battle.Heroes.Exists(IsLost))
                    Battle.Run(1);
                Assert.DoesNotContain(Battle.Heroes, IsLost);
            }
        }
    }

    private bool IsLost(CharacterGo hero) =>
        !hero.IsDead() && !Battle.Server.Pathfinder.IsValidCoordinate(LevelGo.ToPathFinderTile(hero.Position));
}
