/*
 * Adds the dungeon tile to the hub, with a small icon for the day's element and a badge for news.
 * Build makes the tile and OnStart hooks the badge to IsNew. OnUpdate checks whether the element
 * must be loaded again, using the refresh time that ElementalDungeonPanel works out.
 */
using Brightoak.UI;
using Proto;

/// <summary>The hub's way into the dungeon. It shows the element of the day.</summary>
public class DungeonNavigationButton : Component, ITemplate
{
    private const FeatureId Feature = FeatureId.ElementalDungeon;

    private UiImage _todaysElementImage = null!;
    /// <summary>
    /// Starts below any server time, so the first update after the feature unlocks loads the icon
    /// at once.
    /// </summary>
    private long _refreshTime = -1;

    public ScalingButton Button { get; private set; } = null!;
    public ZQBadge Badge { get; private set; } = null!;

    private static Player Player => Init.Instance.Player;
    private static bool IsUnlocked => Player.Inventory.HasUnlockedFeature(Feature);
    /// <summary>
    /// NewItems may be null, and comparing with true turns that case into false.
    /// </summary>
    private static bool IsNew =>
        IsUnlocked && (Player.MetaGame.IsFeatureNew(Feature) || Player.Inventory.NewItems?.PendingNotifications.Contains(Feature) == true);

    public void Build(UiRect root)
    {
        Button = this.HubTile("icon_crystal", LocalizationEntries.UI_DUNGEON, ButtonRole.Special);
        Button.OnClick.Add(OnButtonClick);
        _todaysElementImage = Button.Face().Image(null, 46).At(Anchor.TopLeft, 14, -12).Hidden();
        Badge = Button.Face().Badge(false);
    }

    public void SetOnClickCallback(Action action) => Button.OnClick.Add(action);

    protected override void OnStart() => Badge.AddNewGetter(static () => IsNew ? 1 : 0);

    protected override void OnUpdate()
    {
        if (!IsUnlocked || Player.ServerTimeRaw < _refreshTime)
            return;
        // The returned time lies after the current one, so the icon is loaded once per dungeon day
        // and not on each update.
        _refreshTime = ElementalDungeonPanel.NextRefreshTime();
        SetElementalIcon();
    }

    private void SetElementalIcon()
    {
        var element = Player.MetaGame.GetDailyElementalDungeonType();
        _todaysElementImage.SetShown(element != ElementalType.Neutral);
        if (element != ElementalType.Neutral)
            Init.Instance.LoadSpriteFromAddress(_todaysElementImage, Globals.GetElementSpriteAddressByType(element, TokenType.Essence));
    }

    private static void OnButtonClick()
    {
        if (IsNew)
            Player.MetaGame.ConsumeNewItems(
                new() { Features = Player.MetaGame.GetFeatureBitMask(Feature), PendingNotifications = { Feature } }
            );
    }
}
