using Brightoak.UI;
using Proto;

/// <summary>The notice that names the level at which a panel's feature unlocks.</summary>
public class PanelLockedView : Component
{
    private FeatureId _featureId;
    private LocalizedRichText _lockedText = null!;

    /// <summary>Builds the notice in the middle of its parent.</summary>
    public static PanelLockedView Create(UiRect parent, FeatureId feature) =>
        parent.Widget<PanelLockedView>((view, root) => view.Build(root, feature));

    protected override void OnStart() =>
        _lockedText.Show(
            LocalizationEntries.MSG_FEATURE_UNLOCK,
            Init.Instance.MetaGame.GetLevelToUnlockFeature(_featureId),
            LocalizationGlobals.GetLocalizedKey(_featureId).GetLocalizedString()
        );

    private void Build(UiRect root, FeatureId feature)
    {
        _featureId = feature;
        root.AsColumn(Theme.Gap, Anchor.Center).Width(560).Backed(PanelStyle.Framed).Padding(56).At(Anchor.Center);
        root.Image("icon_lock", 160);
        _lockedText = root.Body().FontSize(34);
    }
}
