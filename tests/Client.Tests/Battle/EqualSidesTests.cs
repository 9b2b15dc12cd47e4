using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using Proto;
using static CombatMaths.TeamId;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>With the same squad on both sides, neither may be ahead.</summary>
public sealed class EqualSidesTests : BattleTest
{
    private static readonly CharacterTypeId[] s_squad =
    [
        CharacterTypeId.Otho,
        CharacterTypeId.Raebert,
        CharacterTypeId.Dagmyr,
        CharacterTypeId.Adaline,
        CharacterTypeId.Raol,
    ];

    [Fact]
    public void BothSquadsAndTheirMinionsLeaveTheirCastlesAlike()
    {
        GameBootstrap.Register();
        var configuration = new Simulator().Configuration;
        Start(
            new BattleSetup
            {
                Config = SampleBattles.CreateConfig(GameModeType.CastleConquest, MapIds.Castle, 1, configuration),
                Configuration = configuration.ForGameServer(),
                Players = 2,
                Heroes = s_squad,
            }
        );
        Battle.Step(40);
        foreach (var hero in s_squad)
            Assert.InRange(Vec2.Distance(Find(hero, HeroesA), Turned(Find(hero, HeroesB))), 0, 25);
        Battle.Run(1.5f);
        var (blue, red) = (Find(CharacterTypeId.MPBaseMinion, EnemiesA), Turned(Find(CharacterTypeId.AnimatedArmor, EnemiesB)));
        Assert.InRange(MathF.Abs(blue.y - red.y), 0, 3);

        Vec2 Find(CharacterTypeId type, CombatMaths.TeamId team) => Battle.Server.Registry.FindFirstCharacter(type, team)!.Position;
        Vec2 Turned(Vec2 position) => Battle.Level.Map.renderSize - position;
    }
}
