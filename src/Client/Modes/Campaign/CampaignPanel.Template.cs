using Brightoak.UI;
using Proto;

public partial class CampaignPanel : ITemplate
{
    private const string WorldMapAddress = "WorldMap/world.png";

    public void Build(UiRect root)
    {
        root.Stretch().Wash(Color.FromHex("3E9BE0"));
        var view = root.Box("View").Stretch(0, 0, 0, Theme.BottomBarHeight);
        view.Blocker();

        // With this anchor and pivot, moving the content to an area's position centres that area.
        _mapContentRoot = view.Box("Map").Sized(2400, 2000);
        _mapContentRoot.Pivot = Vec2.One;
        _mapScrollRect = view.Object.Add<ScrollView>();
        _mapScrollRect.Content = _mapContentRoot;
        _mapScrollRect.Movement = ScrollMovement.Clamped;
        _worldMapImage = _mapContentRoot.AsyncImage(0).Stretch();
        _progressionDotsRoot = _mapContentRoot.Box("Dots").Sized(0, 0).At(Anchor.TopRight);
        _poiButtonTemplate = _mapContentRoot.Widget<PoiButton>().Hidden();

        root.EdgeShade(Anchor.Top, 200);
        root.Ribbon(LocalizationEntries.UI_CAMPAIGN, Tone.Red, 460).At(Anchor.Top, 0, -98);
        DifficultyButton = root.Button(ButtonRole.Confirm, null, OnDifficultyToggle, icon: "icon_skull")
            .At(Anchor.BottomRight, -24, Theme.BottomBarHeight + 30)
            .Marker(UIElementId.ElementMainmenuWorldmapDifficultyToggle);
        _difficultyButtonBadge = DifficultyButton.Face().Badge(false);
    }
}
