namespace Brightoak.Rules;

// What starting a battle costs and requires.
public partial class PlayerRules
{
    public const int MagicTowerFloorsPerCheckpoint = 5;

    /// <summary>The last checkpoint reached, from which the next run starts.</summary>
    public int GetMagicTowerStartFloor() =>
        Math.Max(1, (Progress.MagicTower?.HighestReachedFloor ?? 0) / MagicTowerFloorsPerCheckpoint * MagicTowerFloorsPerCheckpoint);

    /// <summary>Returns the energy that a battle costs. A negative cost is free, like 0.</summary>
    public int GetEnergyLevelCost(GameplayConfig battle) =>
        battle.Mode switch
        {
            GameModeType.Campaign or GameModeType.CoopCampaign or GameModeType.EventsModeLevel => GetLevelByFullLevelRef(battle.LevelRef)
                ?.EnergyCost.Clamped(battle.DifficultyOfLevel - 1, 0)
                ?? 0,
            GameModeType.WaveChallenge when battle.GameModeContext?.SpecialEventParams is { } area => GetWaveChallengeEnergyCost(
                area.EventId,
                (int)area.AreaId
            ),
            // On a deeper floor, Floor reads 0, which costs nothing.
            GameModeType.ElementalDungeon => GetElementalDungeonEnergyCost((int)(battle.ParamsElementalDungeon?.Floor ?? 0)),
            _ => 0,
        };

    public bool CanAffordLevel(GameplayConfig battle) => Energy() >= GetEnergyLevelCost(battle);

    /// <summary>Returns 0 where there is no recommendation.</summary>
    public int GetRecommendedMinPowerScore(GameplayConfig battle) =>
        battle.Mode != GameModeType.Campaign
            ? 0
            : GetLevelByFullLevelRef(battle.LevelRef)?.PowerScores.ElementAtOrDefault(Math.Max(0, battle.DifficultyOfLevel - 1)) ?? 0;

    public bool IsGameModeContextValid(GameplayConfig battle) =>
        battle.GameModeContext is not { ContextType: GameModeContextType.SpecialEventContext } context
        || (context.SpecialEventParams is { } area && IsEventAreaLive(area.EventId, area.AreaId));

    public LevelLoadoutFilter? GetLoadoutFilterById(string id) => Config.LoadoutFilters.Filters.FindBy(static filter => filter.Id, id);
}
