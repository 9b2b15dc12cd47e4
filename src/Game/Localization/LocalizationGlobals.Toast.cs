using Brightoak.UI;
using Proto;

public static partial class LocalizationGlobals
{
    /// <summary>Tells the player at which level a feature unlocks.</summary>
    public static void ShowLockedToast(FeatureId featureId, string id) =>
        ZQFloatingTextManager.ShowToastText(
            id,
            LocalizationEntries.MSG_FEATURE_UNLOCK,
            Init.Instance.MetaGame.GetLevelToUnlockFeature(featureId),
            GetLocalizedKey(featureId).GetLocalizedString()
        );
}
