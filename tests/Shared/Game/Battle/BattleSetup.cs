using Proto;

/// <summary>Describes a test battle. By default one hero guards the bottom of an open map on which nothing else happens.</summary>
public sealed record BattleSetup
{
    public int Seed { get; init; } = 1;
    public GameplayConfig Config { get; init; } = new() { Mode = GameplayConfig.Types.GameModeType.Campaign, DifficultyOfLevel = 1 };
    public Proto.Config.GameConfigurationForGameServer Configuration { get; init; } =
        new()
        {
            BotGameplay = new()
            {
                Calibration = new(),
                PersonalityTemplates = new()
                {
                    Templates =
                    {
                        new Proto.Config.BotGameplayPersonalityTemplates.Types.Template
                        {
                            Id = PlayerGo.DefaultBotTemplateId,
                            BasePersonality = new()
                            {
                                ScoreModifiers = new()
                                {
                                    DamageScoreMultiplier = 1,
                                    HealingScoreMultiplier = 1,
                                    OffensiveSideEffectScoreMultiplier = 1,
                                    DefensiveSideEffectScoreMultiplier = 1,
                                    PositioningScoreMultiplier = 1,
                                },
                            },
                        },
                    },
                },
            },
        };

    /// <summary>Each player brings the same heroes and spells.</summary>
    public int Players { get; init; } = 1;
    public CharacterTypeId[] Heroes { get; init; } = [TestCharacters.Hero];
    public int HeroLevel { get; init; } = 1;
    public SpellTypeId[] Spells { get; init; } = [];
    public Action<Proto.Api.GameServerStartArgs>? EditStartArgs { get; init; }

    /// <summary>Whether the level waits for the players' clients, instead of starting at once.</summary>
    public bool WaitForClients { get; init; }

    // The open map, used unless the configuration names or carries a real one.
    public Vec2i MapTiles { get; init; } = new(12, 30);
    public Vec2 Spawn { get; init; } = new(600, 400);
    public LevelData.SquadBehaviour Behaviour { get; init; } = LevelData.SquadBehaviour.Guard;

    /// <summary>The JSON of a <see cref="LevelConfigDef"/>.</summary>
    public string LevelConfig { get; init; } = "{}";

    /// <summary>Adds walls, entities or triggers. Runs once for each side's copy of the map.</summary>
    public Action<LevelData.Map>? EditMap { get; init; }
}
