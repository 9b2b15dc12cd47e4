/*
 * Lists the trophy rewards in a scroll view, beside a bar that fills from the bottom. OnEnter
 * subscribes to inventory changes, builds the rows if there are none, refreshes them and scrolls
 * to the lowest unclaimed step; OnLeave and OnDestroyed unsubscribe. OnUpdate eases a displayed
 * trophy count towards the real one and turns it into the bar's height. Two orders are in play:
 * _items is read as ascending from the foot of the road, while _entries starts at the top, so an
 * index into one does not fit the other.
 */
using Brightoak.UI;
using Item = Proto.Config.TrophyProgress.Types.Item;

/// <summary>The arena's rewards as a road that rises with the trophies.</summary>
public class TrophyProgressPanel : MainMenuPanelBase, ITemplate
{
    private const float Pitch = TrophyProgressEntry.Height;
    private const float BarWidth = 40;

    /// <summary>What is left after a second of the distance that the bar still has to fill: a tenth goes in each sixtieth.</summary>
    private static readonly float s_leftAfterSecond = MathF.Pow(0.9f, 60);

    /// <summary>From the top of the road, which is the reverse of the configuration's order.</summary>
    private readonly List<TrophyProgressEntry> _entries = [];
    private PlayerNameAndTrophyCountTitleBar _trophyBar = null!;
    private TrophyProgressEntry _entryPrototype = null!;
    private ScrollView _view = null!;
    private UiImage _progressBar = null!;
    private IList<Item> _items = [];
    /// <summary>
    /// The trophy count that the bar shows now, in trophies and not in units of height. It starts
    /// at 0 and is not reset on entry, so a later visit goes on from the value reached.
    /// </summary>
    private float _progressBarAnimCurrent;

    public IReadOnlyList<TrophyProgressEntry> Entries => _entries;

    private static Player Player => Init.Instance.Player;
    private float RoadLength => _items.Count * Pitch;

    public void Build(UiRect root)
    {
        _trophyBar = Page(null).Widget<PlayerNameAndTrophyCountTitleBar>();
        _view = root.ScrollList(out var road, 0, PanelStyle.Shade).Stretch(16, Theme.TopBarHeight + 140, 16, Theme.BottomBarHeight + 20);
        road.Padding(0);
        var track = road.Background("bar_frame").Object.Rect;
        track.AnchorMax = new Vec2(0, 1);
        track.SizeDelta = new Vec2(BarWidth, 0);
        track.AnchoredPosition = new Vec2(TrophyProgressEntry.RoadX, 0);
        _progressBar = track.Image("rounded", BarWidth - 12, 1).Tinted(Theme.Gold).At(Anchor.Bottom);
        _entryPrototype = road.Widget<TrophyProgressEntry>();
    }

    public override void OnEnter()
    {
        // Once the menu has come to rest, it leaves and enters the panel again.
        Player.InventoryChangedEvent -= UpdateTrophyStates;
        // As the line above drops an earlier subscription, a repeated OnEnter still leaves just
        // one.
        Player.InventoryChangedEvent += UpdateTrophyStates;
        // The rows are kept between visits. If the configuration had no items, the list is still
        // empty and the next visit tries again.
        if (_entries.Count == 0)
            AddTrophyEntries();
        UpdateTrophyStates();
        FocusOnNextEntry();
    }

    public override void OnLeave() => Player.InventoryChangedEvent -= UpdateTrophyStates;

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
        _trophyBar.PointsButton.Interactable = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var distance = Player.Inventory.Player.Trophies - _progressBarAnimCurrent;
        // The easing only approaches its goal, so it has to be cut off. The bar rounds the count,
        // so the last 0.01 does not show.
        if (MathF.Abs(distance) <= 0.01f)
            return;

        // After t seconds 0.9^(60t) of the distance is left, which makes the pace independent of
        // the frame rate. A frame of 1/60 s covers 0.1 of it, and one of 1/30 s covers 0.19, just
        // as two short ones do.
        _progressBarAnimCurrent += distance * (1 - MathF.Pow(s_leftAfterSecond, Clock.Delta));
        UpdateTrophyProgressBar();
    }

    protected override void OnDestroyed()
    {
        // The null checks let the panel be destroyed after Init or its player has gone.
        Init.Instance?.Player?.InventoryChangedEvent -= UpdateTrophyStates;
        base.OnDestroyed();
    }

    /// <summary>The height of a step above the foot of the road.</summary>
    private static float HeightOf(int step) => (step + 0.5f) * Pitch;

    private void AddTrophyEntries()
    {
        _items = Player.GameConfiguration.TrophyProgress?.Items ?? [];
        _entries.ShowRows(_entryPrototype, _items.Reverse(), static (entry, item) => entry.Setup(item));

        // Ahead of the layout, or the view would pull the first scroll position back.
        _view.Content!.SetSizeKeepingAnchors(1, RoadLength);
        UpdateTrophyProgressBar();
    }

    private void UpdateTrophyStates() => _entries.ForEach(static entry => entry.UpdateState());

    private void UpdateTrophyProgressBar()
    {
        var trophies = MathF.Round(_progressBarAnimCurrent);
        var next = 0;
        // Stops at the first step not reached yet; a count equal to the requirement counts as
        // reached.
        while (next < _items.Count && trophies >= _items[next].RequiredTrophies)
            next++;

        // With all steps reached the bar fills the road, half a step beyond the last one.
        var height = RoadLength;
        if (next < _items.Count)
        {
            // The bar moves evenly between two steps, however far apart their requirements are.
            // With steps at 100 and 300 trophies, a count of 200 gives next = 1 and lies halfway
            // between the heights 100 and 300, so the bar is 200 high. Below the first step it
            // starts at the foot: HeightOf(-1) is -100 and is raised to 0, so 50 trophies give a
            // height of 50.
            var reached = next == 0 ? 0 : _items[next - 1].RequiredTrophies;
            height = float.Lerp(
                MathF.Max(0, HeightOf(next - 1)),
                HeightOf(next),
                (trophies - reached) / (_items[next].RequiredTrophies - reached)
            );
        }

        _progressBar.Object.Rect.SetSizeKeepingAnchors(1, height);
    }

    /// <summary>
    /// As the rows start at the top, the last match is the lowest unclaimed step, be it available
    /// or locked. If all are claimed, the index -1 becomes 0, the top row.
    /// </summary>
    private void FocusOnNextEntry() =>
        FocusOnEntry(Math.Max(0, _entries.FindLastIndex(static entry => entry.CollectionState != TrophyProgressEntry.State.Consumed)));

    private void FocusOnEntry(int rowsAbove)
    {
        var visible = _view.Viewport.Size.y;
        _view.Stop();
        // Centres the row, but stops at either end of the road. With ten steps the road is 2000
        // long; if 1000 is visible, row 9 gives 9.5 * 200 - 500 = 1400, which is held to 1000. A
        // road shorter than the view stays at 0.
        _view.Content!.AnchoredPosition = new Vec2(
            0,
            Math.Clamp((rowsAbove + 0.5f) * Pitch - visible / 2, 0, MathF.Max(0, RoadLength - visible))
        );
    }
}
