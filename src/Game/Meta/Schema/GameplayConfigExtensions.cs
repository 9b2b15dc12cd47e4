using Proto;

/// <summary>Asks the rules about a battle on behalf of the local player.</summary>
public static class GameplayConfigExtensions
{
    extension(GameplayConfig config)
    {
        public bool CanAffordLevel() => Init.Instance.MetaGame.CanAffordLevel(config);

        public int GetEnergyLevelCost() => Init.Instance.MetaGame.GetEnergyLevelCost(config);

        public int GetRecommendedMinPowerScore() => Init.Instance.MetaGame.GetRecommendedMinPowerScore(config);

        /// <summary>If an event's area has closed, the player has been notified by a toast.</summary>
        public bool IsGameModeContextValid() => Init.Instance.MetaGame.IsGameModeContextValid(config);
    }
}
