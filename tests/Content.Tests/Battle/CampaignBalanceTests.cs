using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Proto;

/// <summary>The starting squad plays real maps on auto-play, without gear.</summary>
public class CampaignBalanceTests : BattleTest
{
    private const int EnemyLevel = 6;
    private const int MaxSeconds = 400;

    [Theory]
    [InlineData(CampaignTable.FirstArea)]
    [InlineData(CampaignTable.SecondArea)]
    [InlineData(CampaignTable.ThirdArea)]
    public void ASquadOfTheEnemiesLevelGetsThroughAnArea(string area) =>
        Assert.All([0, 3, CampaignTable.MainAreaLevels - 1], index => Assert.True(Wins(CampaignTable.LevelMap(area, index), EnemyLevel)));

    [Fact]
    public void FiveLevelsLowerItLosesToTheLastBoss() =>
        Assert.False(Wins(CampaignTable.LevelMap(CampaignTable.ThirdArea, CampaignTable.MainAreaLevels - 1), EnemyLevel - 5));

    private bool Wins(string map, int squadLevel)
    {
        if (CharacterAssets.NewCharacterAssets.Instance is null)
        {
            GameContent.Register();
            DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        }
        var world = GameWorld.Authored.Configuration(now: 0);
        var setup = world.DynamicMetaGameSetup.Clone();
        setup.Campaign.DefaultEnemyLevelModifications[0] = new() { Add = EnemyLevel - 1, Multiply = 1 };
        Start(
            new BattleSetup
            {
                Heroes = [.. Roster.Heroes.Where(static row => row.PlayerLevel == 1).Select(static row => row.Id)],
                Spells = [.. Roster.Spells.Where(static row => row.PlayerLevel == 1).Select(static row => row.Id)],
                HeroLevel = squadLevel,
                Configuration = new()
                {
                    BotGameplay = world.BotGameplay,
                    Heroes = world.Heroes,
                    DynamicMetaGameSetup = setup,
                },
                Config = new()
                {
                    Mode = GameplayConfig.Types.GameModeType.Campaign,
                    DifficultyOfLevel = 1,
                    LevelData = Google.Protobuf.ByteString.CopyFrom(MapPack.Pack(LevelMaps.Compile(map))),
                },
                EditStartArgs = args =>
                {
                    args.Players[0].IsBot = true;
                    foreach (var spell in args.Players[0].Inventory.Spells)
                        spell.Level = squadLevel;
                },
            }
        );
        for (var second = 0; second < MaxSeconds && !Battle.Mode.IsGameOver; second++)
            Battle.Run(1);
        Assert.True(Battle.Mode.IsGameOver, $"{map} did not end");
        return CombatMaths.IsTeamInMask(Battle.Player.Team, Battle.Mode.WinningTeam);
    }
}
