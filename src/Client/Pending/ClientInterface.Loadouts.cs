using Proto;

// TODO: open LoadoutV2Modal. Until then the loadout is confirmed as it is.
public sealed partial class ClientInterface
{
    public void ShowLevelLoadoutModal(
        LevelLoadout loadout,
        Action<bool, LevelLoadout, Proto.Ad.AdRewardRequest?> callback,
        LoadoutId loadoutId,
        GameplayConfig gameplayConfig,
        Proto.Ad.PlacementId freePlayAdPlacementId
    ) => callback(true, loadout, null);
}
