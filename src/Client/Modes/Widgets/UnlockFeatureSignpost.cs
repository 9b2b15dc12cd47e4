using Brightoak.UI;
using Proto;

/// <summary>Greys a locked menu element and says at which level it unlocks. It disappears once the feature is unlocked.</summary>
public class UnlockFeatureSignpost : Component
{
    private readonly List<UiImage> _grayOutImages = [];
    private LocalizedRichText? _levelText;
    private FeatureId _featureId;
    private int _lastPlayerLevel;

    private static Player Player => Init.Instance.Player;

    /// <summary>Puts a sign on an element. Call it after the element's art has been built: the images that are there by then turn grey.</summary>
    public static UnlockFeatureSignpost Create(UiRect element, FeatureId feature)
    {
        var images = element.Object.AllInChildren<UiImage>(inactive: true);
        var plate = element.PanelRow(PanelStyle.Dark, 6).Named("Signpost").Padding(10, 6, 14, 6).Sized(190, 62).At(Anchor.Top, 0, -4);
        var sign = plate.Object.Add<UnlockFeatureSignpost>();
        sign._featureId = feature;
        sign._grayOutImages.AddRange(images);
        plate.Image("icon_lock", 44);
        sign._levelText = plate.Text(TextRole.Number).FontSize(21).Fitted().Grow().Height(52);
        return sign;
    }

    /// <summary>As <see cref="Create"/>, but only a lock, for elements too narrow for a text.</summary>
    public static UnlockFeatureSignpost CreateSmall(UiRect element, FeatureId feature)
    {
        var images = element.Object.AllInChildren<UiImage>(inactive: true);
        var sign = element.Image("icon_lock", 52).At(Anchor.TopRight, 12, 12).Object.Add<UnlockFeatureSignpost>();
        sign._featureId = feature;
        sign._grayOutImages.AddRange(images);
        return sign;
    }

    public void RefreshState()
    {
        var isLocked = !Player.Inventory.HasUnlockedFeature(_featureId);
        SetGreyOut(isLocked);
        this.SetShown(isLocked);
        if (isLocked)
            _levelText?.Show(LocalizationEntries.UI_UNLOCK_AT_LEVEL_NO_BR, Player.MetaGame.GetLevelToUnlockFeature(_featureId));
    }

    public void SetGreyOut(bool grey)
    {
        foreach (var image in _grayOutImages)
            image.Material = grey ? Theme.GreyOutMaterial : null;
    }

    protected override void OnStart()
    {
        if (Init.Instance?.Player?.AppConfiguration?.Client?.UnlockFeatureSignpost != true)
        {
            this.SetShown(false);
            return;
        }
        _lastPlayerLevel = Player.Inventory.Player.Level;
        Player.InventoryChangedEvent += OnInventoryUpdate;
        RefreshState();
    }

    protected override void OnDestroyed() => Init.Instance?.Player?.InventoryChangedEvent -= OnInventoryUpdate;

    private void OnInventoryUpdate()
    {
        if (Player.Inventory.Player.Level == _lastPlayerLevel)
            return;
        _lastPlayerLevel = Player.Inventory.Player.Level;
        RefreshState();
    }
}
