/*
 * Sums the counts from registered getters and shows, switches or fades out the dot when the result
 * changes. OnUpdate polls on certain frames only, while adding or clearing getters checks at once.
 * CheckConditions compares the new totals with NewCount and InfoCount and passes a change to
 * SetState, which updates the state and leaves the drawing to ShowState. A badge that depends on
 * the inventory skips its polls until the player's inventory event marks one as pending.
 */
namespace Brightoak.UI;

public delegate int ZQBadgeCountGetter();

/// <summary>The notification dot on buttons, tabs and cards. It polls the counts that screens give it; "new" counts win over "info" counts.</summary>
public class ZQBadge : Component
{
    public enum EVisibleState
    {
        Hidden = 0,
        New = 1,
        Info = 2,
    }

    /// <summary>The width for which the text's insets are authored.</summary>
    private const float AuthoredWidth = 70;

    public bool _showCountInBadge;
    public bool _dependsOnInventoryUpdates;
    public Label _badgeText = null!;
    public UiImage _badgeImage = null!;
    public UiGroup _canvasGroup = null!;
    public Sprite? _newIcon;
    public Sprite? _infoIcon;

    private readonly List<ZQBadgeCountGetter> _newGetters = [];
    private readonly List<ZQBadgeCountGetter> _infoGetters = [];
    private EVisibleState _visibleState;
    private int _frameToCheckConditions;
    private bool _pendingInventoryUpdate;
    private Player? _player;

    public bool IsBadgeShowing => _visibleState != EVisibleState.Hidden;
    public int InfoCount { get; private set; }
    public int NewCount { get; private set; }

    public void AddNewGetter(ZQBadgeCountGetter getter)
    {
        _newGetters.Add(getter);
        CheckConditions();
    }

    public void AddInfoGetter(ZQBadgeCountGetter getter)
    {
        _infoGetters.Add(getter);
        CheckConditions();
    }

    public void ClearAllGetters()
    {
        _newGetters.Clear();
        _infoGetters.Clear();
        CheckConditions();
    }

    public void ForceCheckConditions() => CheckConditions();

    public void SetOffset(float x, float y) => Object.Rect.AnchoredPosition = new Vec2(x, y);

    protected override void OnWake()
    {
        // Each badge has its own period, so that the polls spread over the frames.
        _frameToCheckConditions = Rng.Range(22, 28);
        if (_dependsOnInventoryUpdates)
        {
            _player = Init.Instance?.Player;
            _player?.InventoryChangedEvent += OnInventoryChanged;
            // The first poll must run even if the inventory has not changed yet.
            _pendingInventoryUpdate = true;
        }

        // Getters may have been added while the badge was still inactive.
        if (IsBadgeShowing)
            return;
        _badgeText.Text = "!";
        SetState(EVisibleState.Hidden, 0);
    }

    protected override void OnStart()
    {
        var text = _badgeText.Object.Rect;
        // The insets shrink or grow with the badge: at a width of 35 the scale is 0.5. They are
        // multiplied in place, so a second run would scale them twice.
        var scale = Object.Rect.Size.x / AuthoredWidth;
        text.LowerLeft *= scale;
        text.UpperRight *= scale;
    }

    protected override void OnUpdate()
    {
        // A pending inventory update waits for the next frame that the period divides. With a
        // period of 25, a change in frame 51 is polled in frame 75.
        if (_dependsOnInventoryUpdates && !_pendingInventoryUpdate || Clock.Frame % _frameToCheckConditions != 0)
            return;
        CheckConditions();
        _pendingInventoryUpdate = false;
    }

    protected override void OnDisabled()
    {
        // With the counts at 0, the first check after re-enabling treats a positive total as a
        // change and draws it again.
        NewCount = 0;
        InfoCount = 0;
    }

    protected override void OnDestroyed() => _player?.InventoryChangedEvent -= OnInventoryChanged;

    private void OnInventoryChanged() => _pendingInventoryUpdate = true;

    private void CheckConditions()
    {
        var news = Total(_newGetters);
        // Info getters are not called while there is news. InfoCount then becomes 0, so when news
        // drops from 2 to 0 and infos are 3, 3 differs from 0 and the badge switches to Info.
        var infos = news > 0 ? 0 : Total(_infoGetters);
        if (news > 0 && news != NewCount)
            SetState(EVisibleState.New, news);
        else if (infos > 0 && infos != InfoCount)
            SetState(EVisibleState.Info, infos);
        else if (news + infos == 0 && IsBadgeShowing)
            SetState(EVisibleState.Hidden, 0);
        NewCount = news;
        InfoCount = infos;
    }

    private static int Total(List<ZQBadgeCountGetter> getters)
    {
        var total = 0;
        foreach (var getter in getters)
            total += getter();
        // The sum is limited, not each getter: 3 and -1 give 2, while 3 and -5 give 0.
        return Math.Max(total, 0);
    }

    private void SetState(EVisibleState state, int count)
    {
        // Must be read before the state is overwritten, because IsBadgeShowing depends on it.
        var fadesOut = state == EVisibleState.Hidden && IsBadgeShowing;
        _visibleState = state;
        if (fadesOut)
        {
            // The image stays active during the fade; ShowState switches it off at the end.
            Tween.Alpha(_canvasGroup, 0, 0.4f).Completed += ShowState;
            return;
        }

        // Stops a fade still under way, which would otherwise keep lowering the alpha that
        // ShowState resets.
        Tween.KillOf(_canvasGroup);
        ShowState();
        if (IsBadgeShowing && _showCountInBadge)
            _badgeText.Text = count.ToString();
    }

    private void ShowState()
    {
        _canvasGroup.Alpha = 1;
        _badgeImage.Sprite = _visibleState == EVisibleState.Info ? _infoIcon : _newIcon;
        _badgeImage.Object.SetActive(IsBadgeShowing);
    }
}
