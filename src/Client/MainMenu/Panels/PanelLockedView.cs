/*
 * Builds a framed notice with a locked emblem and a line of text. Create runs Build, which stores
 * the feature and makes the text element; OnStart then fills that element with the unlock level
 * and the feature's name.
 */
using Brightoak.UI;
using Proto;

/// <summary>The notice that names the level at which a panel's feature unlocks.</summary>
public class PanelLockedView : Component
{
    private FeatureId _featureId;
    private LocalizedRichText _lockedText = null!;

    /// <summary>Builds the notice in the middle of its parent.</summary>
    public static PanelLockedView Create(UiRect parent, FeatureId feature, string icon) =>
        parent.Widget<PanelLockedView>((view, root) => view.Build(root, feature, icon));

    /// <summary>
    /// Build must have run by now, since it sets both fields that are read here.
    /// </summary>
    protected override void OnStart() =>
        _lockedText.Show(
            LocalizationEntries.MSG_FEATURE_UNLOCK,
            Init.Instance.MetaGame.GetLevelToUnlockFeature(_featureId),
            LocalizationGlobals.GetLocalizedKey(_featureId).GetLocalizedString()
        );

    private void Build(UiRect root, FeatureId feature, string icon)
    {
        _featureId = feature;
        root.AsColumn(Theme.Gap, Anchor.Center).Width(560).Backed(PanelStyle.Framed).Padding(56).At(Anchor.Center);
        var emblem = root.Box("Emblem").Sized(300, 300);
        emblem.Rays(420);
        emblem.Image("large_" + icon, 280);
        emblem.Image("icon_lock", 120).At(Anchor.BottomRight, 24, -8);
        _lockedText = root.Body().FontSize(34);
    }
}
