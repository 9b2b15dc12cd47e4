/*
 * Builds a new, smaller message around the same section objects, so nothing is cloned and a later
 * edit inside a section shows in both. Sections that are not assigned here stay unset in the
 * result.
 */
using Proto.Config;

public static class GameConfigurationExtensions
{
    /// <summary>The sections that battles read, shared with the whole configuration.</summary>
    public static GameConfigurationForGameServer ForGameServer(this GameConfiguration configuration) =>
        new()
        {
            Campaign = configuration.Campaign,
            Heroes = configuration.Heroes,
            DynamicMetaGameSetup = configuration.DynamicMetaGameSetup,
            ElementalDungeons = configuration.ElementalDungeons,
            MegaBosses = configuration.MegaBosses,
            BotEmoting = configuration.BotEmoting,
            BotGameplay = configuration.BotGameplay,
            BotBattles = configuration.BotBattles,
        };
}
