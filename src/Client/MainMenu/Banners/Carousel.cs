/*
 * Scrolls between slides, driven by a small state machine in OnUpdate. Idle counts up to the next
 * automatic advance, Dragging waits for the pointer to be released, and HorizontalFocusChange
 * glides to FocusPanel and then returns to Idle. Nearly every move goes through SetFocusToSlide,
 * which records the start position and restarts the timers. Build comes first, then the slides are
 * added, and Init picks the one to begin with. With endless scrolling FocusPanel keeps counting
 * past the last slide, and LapStart brings it back to a real index.
 */
using Brightoak.UI;

/// <summary>Slides in a horizontal scroll view that snaps to them and advances by itself, with a row of page dots below.</summary>
public class Carousel : Component, ITemplate
{
    private enum AnimState
    {
        Idle = 0,
        HorizontalFocusChange = 1,
        Dragging = 2,
    }

    private sealed class Slide(SceneObject content, SceneObjectSelector dot)
    {
        public SceneObject Content { get; } = content;
        public SceneObjectSelector Dot { get; } = dot;

        /// <summary>0 is the plain dot, 1 the one with news.</summary>
        public int DotVariant { get; set; }
    }

    public const float DotsHeight = 26;

    private const float DotPitch = 44;
    private const int PAGE_FLICKING_SPEED_THRESHOLD = 400;
    private const float FocusAnimTime = 0.5f;
    private const float AutoPlayThresholdTime = 7;

    /// <summary>
    /// Shared by all carousels, so that the next one can begin one slide further. At -1 the first
    /// carousel begins with slide 0.
    /// </summary>
    private static int _lastDefaultSelectedIndex = -1;

    private readonly List<Slide> _slides = [];
    private ScrollView _mainScroll = null!;
    private UiRect _bottomPanel = null!;
    private SceneObjectSelector _selectorVariant = null!;
    private EndlessScroll? _uiInfiniteScroll;
    private AnimState _animState;
    private float _focusAnim;
    private float _focusTotalTime;
    private float _fromNormPos;
    private float _autoPlayTime;
    private bool _autoPlayLock;

    /// <summary>
    /// The static field outlives the carousels, so it has to be put back by hand when the engine
    /// host resets.
    /// </summary>
    static Carousel() => EngineHost.OnReset(static () => _lastDefaultSelectedIndex = -1);

    /// <summary>Whether the slides go round endlessly. Set it before <see cref="Init"/>.</summary>
    public bool InfiniteScroll { get; set; }

    /// <summary>With endless slides it may lie outside their number.</summary>
    public int FocusPanel { get; private set; }

    public int SlideCount => _slides.Count;
    public bool IsAutoPlaying => !_autoPlayLock;

    /// <summary>The parent of the slides, each of which must be as wide as the carousel.</summary>
    public UiRect Content => _mainScroll.Content!;

    /// <summary>
    /// The scroll position that centres the focus, from 0 for the first slide to 1 for the last:
    /// panel 2 of 5 slides gives 0.5. Endless scrolling can go outside that range. The check for
    /// fewer than two slides avoids a division by zero.
    /// </summary>
    private float FocusPosition => SlideCount < 2 ? 0.5f : (float)FocusPanel / (SlideCount - 1);
    /// <summary>
    /// The index of the first slide in the lap that holds the focus. With 3 slides, panel 7 gives 6
    /// and panel -1 gives -3. Floor is needed because integer division would round -1 / 3 up to 0.
    /// </summary>
    private int LapStart => SlideCount == 0 ? 0 : (int)MathF.Floor((float)FocusPanel / SlideCount) * SlideCount;

    public void Build(UiRect root)
    {
        _mainScroll = root.ScrollRow(out var content, 0, 0).Stretch(0, 0, 0, DotsHeight);
        content.Padding(0);

        // Nothing would snap the slides back after the wheel has moved them.
        _mainScroll.ScrollSensitivity = 0;
        _mainScroll.ValueChanged.Add(_ =>
        {
            // The value also changes while the code itself glides or snaps, so only a held pointer
            // counts as a drag.
            if (Pointer.Held)
                SetStateDragging();
        });
        _bottomPanel = root.Row(0).Named("Dots").Height(DotsHeight).At(Anchor.Bottom).Backed(PanelStyle.Shade).Padding(0);
        _selectorVariant = BuildDot(Color.White, 18, null).At(Anchor.Left);
        _selectorVariant.Object.Rect.Pivot = new Vec2(0.5f, 0.5f);
    }

    /// <summary>Shows the first slide. Without a preference it is the one after that with which the last carousel began.</summary>
    public void Init(SceneObject? defaultSlide)
    {
        if (InfiniteScroll)
        {
            _uiInfiniteScroll ??= _mainScroll.Object.Add<EndlessScroll>();
            _uiInfiniteScroll.Init();
        }

        var index = IndexOf(defaultSlide);
        // A slide that is null or not in the carousel gives -1 and falls back to the rotation,
        // which returns to 0 after the last slide.
        if (index < 0)
            index = _lastDefaultSelectedIndex + 1 < SlideCount ? _lastDefaultSelectedIndex + 1 : 0;
        _lastDefaultSelectedIndex = index;
        // The move is left to OnUpdate. If the focus already is on this slide, the time is 0 and
        // the next update snaps, otherwise it glides.
        SetFocusToSlide(index, true);
    }

    /// <summary>Appends a slide and returns its index.</summary>
    public int AddSlide(SceneObject slide)
    {
        // The dot looks its slide up at the moment of the tap, so it still finds the right one
        // after other slides have been removed.
        _slides.Add(new Slide(slide, BuildDot(Color.White.WithAlpha(0.5f), 13, () => SetFocusToSlide(slide, true))));
        // Keeps the highlight the last child, after the dot just added.
        _selectorVariant.Transform.SiblingIndex = _bottomPanel.ChildCount - 1;
        OnSlidesChanged();
        return SlideCount - 1;
    }

    /// <summary>Destroys the slide.</summary>
    public void RemoveSlide(SceneObject slide)
    {
        if (IndexOf(slide) is >= 0 and var index)
            RemoveSlide(index);
    }

    /// <summary>
    /// The index must be that of an existing slide, from 0 to SlideCount - 1, and not a FocusPanel
    /// of a later lap.
    /// </summary>
    public void RemoveSlide(int index)
    {
        DestroyNow(_slides[index].Content);
        DestroyNow(_slides[index].Dot.Object);
        _slides.RemoveAt(index);
        OnSlidesChanged();
        // The following slide has moved into this index and gets the focus. If the last slide was
        // removed, a finite carousel clamps to the new last one, and an endless one goes on to the
        // first slide of the next lap.
        SetFocusToSlide(index, SlideCount > 1);
    }

    public void SetFocusToSlide(int newPanel, bool animated)
    {
        var previous = FocusPanel;
        // The inner Max keeps the upper limit at 0 for an empty carousel, since Clamp throws if it
        // lies below the lower one.
        FocusPanel = InfiniteScroll ? newPanel : Math.Clamp(newPanel, 0, Math.Max(SlideCount - 1, 0));
        _focusAnim = _autoPlayTime = 0;

        // After a drag the slides are off their place even if the focus stays.
        _focusTotalTime = FocusPanel != previous || _animState == AnimState.Dragging ? FocusAnimTime : 0;
        _fromNormPos = _mainScroll.HorizontalPosition;
        _animState = AnimState.HorizontalFocusChange;
        // Without animation the slide is in place, and the state Idle again, before this method
        // returns.
        if (!animated)
            SnapToFocus();
    }

    /// <summary>
    /// Stays in the current lap, so an endless carousel does not run back through all earlier ones:
    /// at panel 7 of 3 slides, slide 0 becomes panel 6.
    /// </summary>
    public void SetFocusToSlide(SceneObject slide, bool animated) => SetFocusToSlide(LapStart + IndexOf(slide), animated);

    public void SetScrollableLock(bool setLocked) => _mainScroll.Enabled = !setLocked;

    public void SetAutoPlayLock(bool setLocked)
    {
        _autoPlayLock = setLocked;
        if (setLocked)
            _autoPlayTime = 0;
    }

    public void SetDotsVariantIndex(SceneObject? slide, int idx)
    {
        if (IndexOf(slide) is not (>= 0 and var index))
            return;

        _slides[index].DotVariant = idx;
        _slides[index].Dot.SelectObjectByIndex(idx);
    }

    public void SetStateIdle() => _animState = AnimState.Idle;

    public void SetStateDragging() => _animState = AnimState.Dragging;

    protected override void OnUpdate()
    {
        switch (_animState)
        {
            case AnimState.Dragging:
                _autoPlayTime = 0;
                if (!Pointer.Held)
                    EndDrag();
                break;
            case AnimState.HorizontalFocusChange:
                AnimateFocus();
                break;
            case AnimState.Idle when !_autoPlayLock && SlideCount > 1:
                _autoPlayTime += Clock.UnscaledDelta;
                // An endless carousel simply counts on, while a finite one returns from the last
                // slide to 0. SetFocusToSlide sets the timer back to 0.
                if (_autoPlayTime > AutoPlayThresholdTime)
                    SetFocusToSlide(InfiniteScroll ? FocusPanel + 1 : (FocusPanel + 1) % SlideCount, true);
                break;
        }

        UpdateSelector();
    }

    private int IndexOf(SceneObject? content)
    {
        for (var i = 0; i < SlideCount; i++)
        {
            if (_slides[i].Content == content)
                return i;
        }

        return -1;
    }

    private SceneObjectSelector BuildDot(Color plain, float size, Action? onClick) =>
        _bottomPanel.Widget<SceneObjectSelector>(
            (dot, root) =>
            {
                root.Sized(DotPitch, DotsHeight);
                dot._defaultObject = root.Image("circle", size).Tinted(plain).Object;
                dot._sceneObjects = [dot._defaultObject, root.Image("dot_red", size + 5).Object];
                if (onClick is null)
                    return;
                var button = root.Tappable(onClick).Stretch();
                // Adds half of what is missing on each side, so that the area to tap measures
                // MinHitSize although the dot is smaller.
                button._hitBoxLeftTopMargin = button._hitBoxRightBottomMargin = new Vec2(
                    (Theme.MinHitSize - DotPitch) / 2,
                    (Theme.MinHitSize - DotsHeight) / 2
                );
            }
        );

    private void OnSlidesChanged()
    {
        _uiInfiniteScroll?.Refresh();
        _mainScroll.Enabled = SlideCount > 1;
        // A single slide can't be scrolled and needs no dots, so both are switched off until there
        // are two.
        _bottomPanel.Group().Alpha = SlideCount > 1 ? 1 : 0;
    }

    private void EndDrag()
    {
        // Converts the scroll share into slide units: 0.5 with 3 slides is slide 1. Only a finite
        // carousel is clamped, against being pulled past its ends, while an endless one needs the
        // value as it is to keep its lap.
        var position =
            (InfiniteScroll ? _mainScroll.HorizontalPosition : Math.Clamp(_mainScroll.HorizontalPosition, 0, 1)) * (SlideCount - 1);
        var (slide, glides) = PageSnap.FindRest(_mainScroll, position, PAGE_FLICKING_SPEED_THRESHOLD);
        SetFocusToSlide(slide, glides);
    }

    private void AnimateFocus()
    {
        _focusAnim += Clock.UnscaledDelta;
        // A total time of 0 fails this test at once, so a focus that has not moved is snapped, not
        // animated.
        if (_focusAnim < _focusTotalTime)
            PageSnap.Glide(_mainScroll, _fromNormPos, FocusPosition, _focusAnim / _focusTotalTime);
        else
            SnapToFocus();
    }

    private void SnapToFocus()
    {
        // The position is a share of the content's width, which is stale if slides came or went in this frame.
        Layout.RebuildNow(Content);
        _mainScroll.HorizontalPosition = FocusPosition;
        _mainScroll.Stop();
        _uiInfiniteScroll?.Wrap();
        SetStateIdle();
    }

    private void UpdateSelector()
    {
        if (SlideCount < 2)
            return;

        // Subtracting the lap gives the index of the real slide: panel 7 of 3 slides is slide 1.
        // The highlight takes over the variant of that slide's dot.
        _selectorVariant.SelectObjectByIndex(_slides[FocusPanel - LapStart].DotVariant);
        // Takes the laps out of the position. With 3 slides and panel 4 the scroll is at 2 and the
        // lap begins at 1.5, which leaves 0.5, the middle dot. The clamp holds the highlight at an
        // end dot while the slides pass from one lap to the next.
        var position = Math.Clamp(_mainScroll.HorizontalPosition - (float)LapStart / (SlideCount - 1), 0, 1);
        // Runs from the centre of the first dot to that of the last. In a panel 132 wide, position
        // 0.5 gives 22 + 88 * 0.5 = 66, the centre.
        _selectorVariant.Object.Rect.AnchoredPosition = new Vec2(DotPitch / 2 + (_bottomPanel.Size.x - DotPitch) * position, 0);
    }
}
