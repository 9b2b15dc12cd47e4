/*
 * Opens the loadout modal for a level and hands it all its inputs in one chain; the player's
 * choice comes back through the callback, not as a return value.
 */
using Proto;
using Proto.Ad;

public sealed partial class ClientInterface
{
    public void ShowLevelLoadoutModal(
        LevelLoadout loadout,
        Action<bool, LevelLoadout, AdRewardRequest?> callback,
        LoadoutId loadoutId,
        GameplayConfig gameplayConfig,
        PlacementId freePlayAdPlacementId
    ) =>
        LoadoutV2Modal
            .Open()
            .SetLoadout(loadout)
            .SetGameplayConfig(gameplayConfig)
            .SetCallback(callback)
            .SetLoadoutId(loadoutId)
            .SetFreePlayAdPlacementId(freePlayAdPlacementId);
}
