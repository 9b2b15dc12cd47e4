using Brightoak.Content;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Proto;

/// <summary>The starting squad plays real maps on auto-play, without gear.</summary>
public class CampaignBalanceTests : BattleTest
{
    private const int EnemyLevel = 6;
    private const int MaxSeconds = 400;

    private static readonly CharacterTypeId[] s_heroes =
    [
        .. Roster.Heroes.Where(static row => row.PlayerLevel == 1).Select(static row => row.Id),
    ];
    private static readonly SpellTypeId[] s_spells =
    [
        .. Roster.Spells.Where(static row => row.PlayerLevel == 1).Select(static row => row.Id),
    ];

    [Theory]
    [InlineData(CampaignTable.FirstArea)]
    [InlineData(CampaignTable.SecondArea)]
    [InlineData(CampaignTable.ThirdArea)]
    [InlineData(CampaignTable.FourthArea)]
    [InlineData(CampaignTable.FifthArea)]
    public void ASquadOfTheEnemiesLevelGetsThroughAnArea(string area)
    {
        for (var index = 0; index < CampaignTable.MainAreaLevels; index++)
        {
            // Such a squad loses about one battle in twenty, so it gets further tries.
            var map = CampaignTable.LevelMap(area, index);
            Assert.True(Enumerable.Range(1, 3).Any(seed => Wins(map, EnemyLevel, seed)), map);
            Assert.InRange(Battle.Mode.Timers.GameModeRunningTime, 100, 260);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(10)]
    public void TheRecommendedPowerIsThatOfTheStartingSquad(int level)
    {
        ReadDefinitions();
        var heroes = s_heroes.Sum(id =>
            MetaGameTools.CalcHeroPower(id.GetCharacterDef()!, level, 0, ElementalType.Neutral, null, null, 1, null)
        );
        var spells = s_spells.Sum(id => MetaGameTools.CalcSpellPower(id.GetSpellAssetDef()!, level, 0));

        Assert.Equal(heroes + spells, Curves.RecommendedPower(level), tolerance: (heroes + spells) * 0.01f);
    }

    [Fact]
    public void SevenLevelsLowerItLosesToTheLastBoss()
    {
        var bossLevel = Curves.EnemyLevel(CampaignTable.MainAreas.Count * CampaignTable.MainAreaLevels, difficulty: 1);
        Assert.False(
            Wins(CampaignTable.LevelMap(CampaignTable.MainAreas[^1], CampaignTable.MainAreaLevels - 1), bossLevel - 7, 1, bossLevel)
        );
    }

    private static void ReadDefinitions()
    {
        if (CharacterAssets.NewCharacterAssets.Instance is not null)
            return;
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
    }

    private bool Wins(string map, int squadLevel, int seed = 1, int enemyLevel = EnemyLevel)
    {
        ReadDefinitions();
        var world = GameWorld.Authored.Configuration(now: 0);
        var setup = world.DynamicMetaGameSetup.Clone();
        setup.Campaign.DefaultEnemyLevelModifications[0] = new() { Add = enemyLevel - 1, Multiply = 1 };
        Start(
            new BattleSetup
            {
                Seed = seed,
                Heroes = s_heroes,
                Spells = s_spells,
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
