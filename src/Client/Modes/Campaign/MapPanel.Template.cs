using Brightoak.UI;
using static LocalizationEntries;

public partial class MapPanel : ITemplate
{
    private const float HeightMap = 2400;

    public void Build(UiRect root)
    {
        Fullscreen = true;
        // Seen only until the map is loaded, whatever its landscape.
        root.Stretch().Wash(Theme.Violet);
        var view = root.ScrollList(out _mapContentRoot, 0).WithoutThumb();
        view.Movement = ScrollMovement.Clamped;
        _mapContentRoot.Padding(0);
        _mapContentRoot.AnchorMin = Vec2.Zero;
        _mapContentRoot.AnchorMax = new Vec2(1, 0);
        _mapContentRoot.Pivot = new Vec2(0.5f, 0);

        // The view is centred before its first layout, and would scroll back if the map had no height yet.
        _mapContentRoot.SizeDelta = new Vec2(0, HeightMap);
        _areaMapImage = _mapContentRoot.AsyncImage(Theme.ScreenWidth, HeightMap);
        ProgressionDotsRoot = _mapContentRoot.Box("Dots").Sized(0, 0).At(Anchor.BottomLeft);
        _levelButtonTemplate = _mapContentRoot.Widget<LevelButton>().Hidden();

        root.EdgeShade(Anchor.Top, 200);
        root.Ribbon(null, out _title, Tone.Red, 520).At(Anchor.Top, 0, -102);
        _difficultyText = root.Tag(null, out var difficulty, Tone.Purple);
        difficulty.At(Anchor.Top, 0, -192);

        var side = root.Column(28).Hug().At(Anchor.TopRight, -22, -222);
        _storyButton = side.CaptionedButton("icon_book", UI_STORY, OnClickStoryButton);
        side.CaptionedButton("icon_gift", ModeScreens.Text("loot"), OnClickReplayInfo);
        _leaderBoardButton = side.Widget<LeaderboardButton>();

        root.RewardAd(Proto.Ad.PlacementId.PlacementMapGems).At(Anchor.TopLeft, 18, -234);
        CloseButton = root.IconButton("icon_back", ButtonRole.Danger, 96).At(Anchor.BottomLeft, 24, 26);
        CoOpButton = root.ToggleButton(ModeScreens.Text("coop_on"), ModeScreens.Text("coop_off"), OnClickCoOpToggle, ButtonSize.Normal)
            .At(Anchor.BottomRight, -24, 26);
    }
}
