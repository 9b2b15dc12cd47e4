/*
 * Draws one area or event as a map button with an icon, title plate, lock, checkmark, glow and
 * optional clock. Build creates the parts once; Setup then fills them from a PoiButtonParams and
 * must come before the calls that read Params. SetPreviousButton links the button to its
 * predecessor and draws the trail that PlayUnlockAnimation later lights. Reset drops the callbacks
 * and the pooled clock, after which the button can be set up anew.
 */
using Brightoak.UI;
using Area = Proto.Campaign.Types.Area;

/// <summary>A point of interest: an area on the world map or on an event's map. It is anchored at its parent's upper right corner.</summary>
public partial class PoiButton : MapButton, ITemplate
{
    private static readonly Color s_lockedColor = Color.FromHex("CFCADF");

    private AsyncImageLoader _areaIconLoader = null!;
    private UiImage _areaTextBackground = null!;
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _subTitleText = null!;
    private LocalizedRichText _title2LineText = null!;
    private UiImage _lockIcon = null!;
    private UiImage _checkmarkIcon = null!;
    private UiImage _leaderboardImage = null!;
    private UiRect _clockTimePin = null!;
    private ClockTimer? _clockTimer;
    /// <summary>
    /// Which text the clock carries: true for the time to the end, false for the time to the
    /// opening, null when none has been set on the current timer.
    /// </summary>
    private bool? _clockCountsToEnd;

    public PoiButtonParams? Params { get; private set; }
    public PoiButton? PreviousButton { get; private set; }
    public bool IsSideQuest => Params?.PoiType == EPoiTypes.SideQuest;

    /// <summary>Null for an event's area.</summary>
    public Area? Poi => Params?.Item as Area;

    public void Build(UiRect root)
    {
        Button = Object.Add<ScalingButton>();
        BuildGlow(root, 440);
        var face = Button.Face();
        root.Sized(230, 250).At(Anchor.TopRight).Pivot = new Vec2(0.5f, 0.5f);
        _areaIconLoader = face.AsyncImage(230).At(Anchor.Center, 0, 46);
        _areaTextBackground = face.Image("button_blue", 264, 80).At(Anchor.Center, 0, -88);
        var plate = _areaTextBackground.Object.Rect;
        // This label fills the plate for a title alone; the next two share the plate when there is
        // a subtitle.
        _title2LineText = plate.Text(TextRole.Number).FontSize(28).Fitted().Stretch(14, 4, 14, 12);
        _titleText = plate.Text(TextRole.Number).FontSize(28).Stretch(14, 4, 14, 40);
        _subTitleText = plate.Text(TextRole.Number).FontSize(21).Tinted(Theme.Gold).Stretch(14, 38, 14, 12);
        _lockIcon = face.Image("icon_lock", 84).At(Anchor.Center, 0, 10);
        _leaderboardImage = face.Image("icon_trophy", 84).At(Anchor.Center, 0, 10);
        _checkmarkIcon = face.Image("icon_check", 76).Tinted(Theme.GoodBright).At(Anchor.Center, 96, -30);
        _clockTimePin = face.Box("Clock").Sized(210, 72).At(Anchor.Center, 0, -164);
    }

    public void Setup(Area area, bool isSideQuest, int difficulty) => Setup(new PoiButtonParams(area, isSideQuest, difficulty));

    public void Setup(PoiButtonParams buttonParams)
    {
        Params = buttonParams;
        Object.Rect.Place(Vec2.One, buttonParams.PositionOnMap, Object.Rect.SizeDelta);
        Object.SetActive(true);

        // An area that is named after its mode needs to say so only once.
        var hasSubTitle =
            buttonParams.SubTitle?.GetLocalizedString() is { Length: > 0 } subTitle
            && subTitle != buttonParams.LocalizedTitle?.GetLocalizedString();
        _subTitleText.Show(buttonParams.SubTitle).SetShown(hasSubTitle);
        _titleText.SetShown(hasSubTitle);
        _title2LineText.SetShown(!hasSubTitle);
        // One of the two title labels is visible at a time, so the text goes to that one.
        var title = hasSubTitle ? _titleText : _title2LineText;
        if (buttonParams.LocalizedTitle is { } key)
            title.Show(key);
        else
            title.SetNonLocalizedText(buttonParams.Title);
        _areaTextBackground.SetArt(IsSideQuest ? "button_purple" : "button_blue");
        _areaIconLoader.LoadSpriteByAddress(buttonParams.IconAddress);

        if (buttonParams.Difficulty != PoiButtonParams.NoDifficulty)
            OnDifficultyChange(buttonParams.Difficulty);
        SetGlowing(false, false);
    }

    /// <summary>
    /// Needs Params. A point without a campaign area ends up locked here, which is why events use
    /// NoDifficulty.
    /// </summary>
    public void OnDifficultyChange(int difficulty)
    {
        Params!.Difficulty = difficulty;
        SetUnlocked(Poi is { } area && Init.Instance.MetaGame.IsAreaUnlocked(area.Id, difficulty));
    }

    /// <summary>
    /// Call it after Setup on both buttons, as the trail runs between their map positions. Without
    /// a predecessor or a dots root the link is kept but no trail is drawn.
    /// </summary>
    public void SetPreviousButton(PoiButton? previous)
    {
        PreviousButton = previous;
        if (previous is not null && Params?.DotsRoot is { } dotsRoot)
            DrawTrail(dotsRoot, previous.PositionOnMap, Poi?.CurveControlPoint);
    }

    public void SetButtonCallback(Action action) => Button.OnClick.Add(action);

    /// <summary>For an event's area that has closed, but whose leaderboard can still be read.</summary>
    public void SetLockedShowLeaderboardsImage()
    {
        SetUnlocked(false);
        // UpdateUnlockVisual shows the lock and hides the trophy, so these two lines must follow
        // SetUnlocked, and a later visual update undoes them.
        _lockIcon.Enabled = false;
        _leaderboardImage.Enabled = true;
    }

    public override void UpdateUnlockVisual(bool unlocked)
    {
        var icon = _areaIconLoader.Image;
        icon.Material = unlocked ? null : Theme.GreyOutMaterial;
        // The tint keeps the current alpha, so an icon that Reset made invisible does not appear
        // merely because its lock changed.
        icon.Color = (unlocked ? Color.White : s_lockedColor).WithAlpha(icon.Color.a);
        _areaTextBackground.Material = icon.Material;
        _lockIcon.Enabled = !unlocked;
        _leaderboardImage.Enabled = false;
        // The checkmark stands for the area's last level being completed on the shown difficulty;
        // an event has no area and so gets none.
        _checkmarkIcon.Enabled =
            unlocked
            && Poi?.Levels is [.., var last]
            && Init.Instance.MetaGame.IsDifficultyOfLevelCompleted(last.FullLevelRef, Params!.Difficulty);
    }

    /// <summary>
    /// Switching off with animation just shrinks the glow. Otherwise the glow appears only on an
    /// unlocked point that is not a side quest; when animated, the unlocked look is applied too,
    /// with a punch for side quests and a pulse for the rest.
    /// </summary>
    public void SetGlowing(bool enable, bool animated)
    {
        if (animated && !enable)
        {
            ShrinkGlow();
            return;
        }

        ShowGlow(enable && IsUnlocked && !IsSideQuest);
        if (!animated)
            return;
        UpdateUnlockVisual(true);
        if (IsSideQuest)
            PunchButton(0.25f);
        else
            Pulse();
    }

    public void PlayUnlockAnimation(float delay)
    {
        // Set ahead of the animation because the final SetGlowing shows no glow on a locked point.
        IsUnlocked = true;
        PreviousButton?.SetGlowing(true, false);
        LightTrail(delay, () => PreviousButton?.SetGlowing(false, true), () => SetGlowing(true, true));
    }

    /// <summary>
    /// Meant to be called repeatedly with the remaining time; below 1 it does nothing, so a clock
    /// already shown is left as it is.
    /// </summary>
    public void UpdateClockTimer(long timeLeft)
    {
        if (timeLeft < 1)
            return;

        // A timer that has run out has gone back to its pool by itself.
        if (!HoldsTimer())
        {
            _clockTimer = ClockTimer.GetPooledInstance();
            _clockTimer.Transform.SetParent(_clockTimePin, false);
            _clockTimer.At(Anchor.Center);
            // Null differs from both true and false, so a newly fetched timer gets its text in the
            // check below.
            _clockCountsToEnd = null;
        }
        // A place may open while its clock is shown.
        if (_clockCountsToEnd != IsUnlocked)
        {
            _clockCountsToEnd = IsUnlocked;
            _clockTimer!.SetInfoText(IsUnlocked ? LocalizationEntries.UI_ENDS_IN : ModeScreens.Text("opens_in"));
        }
        _clockTimer!.UpdateTimer(timeLeft);
    }

    /// <summary>
    /// Callbacks are cleared because SetButtonCallback adds to them, and a reused button would
    /// otherwise still run its earlier actions.
    /// </summary>
    public override void Reset()
    {
        base.Reset();
        _areaIconLoader.Image.Color = _areaIconLoader.Image.Color.WithAlpha(0);
        Button.OnClick.Clear();
        if (HoldsTimer())
            _clockTimer!.Hide(false, true);
        _clockTimer = null;
    }

    /// <summary>
    /// The stored reference can outlive our use of the timer. It counts as ours only while it
    /// exists, still hangs under this pin and is active; otherwise hiding it could hide a clock
    /// that another button has taken from the pool.
    /// </summary>
    private bool HoldsTimer() => Exists(_clockTimer) && _clockTimer.Transform.Parent == _clockTimePin && _clockTimer.Object.ActiveSelf;
}
