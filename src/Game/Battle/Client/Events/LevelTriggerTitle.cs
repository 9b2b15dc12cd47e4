using LevelData;

/// <summary>One title on the battle's shared title label: it slides or fades in, stays, and leaves.</summary>
public sealed class LevelTriggerTitle(Label label, TriggerEffect effect)
{
    private enum TitleState
    {
        NotDisplaying = 0,
        TransitioningIn = 1,
        Displaying = 2,
        TransitioningOut = 3,
    }

    private static readonly Vec2 s_center = new(0.5f, 0.66f);

    private TitleState _titleState = TitleState.TransitioningIn;
    private float _titleTimer = effect.TransitionInTime;
    private bool _hasBeenStarted;

    public bool IsDone => _titleState == TitleState.NotDisplaying;

    public void Hide() => label.Color = label.Color.WithAlpha(0);

    /// <summary>Once a frame, while this title heads the queue.</summary>
    public void Update()
    {
        if (IsDone)
            return;
        if (!_hasBeenStarted)
            SetUp();
        _titleTimer -= Clock.Delta;
        if (_titleState == TitleState.TransitioningIn)
            Place(effect.TransitionIn, RemainingOf(effect.TransitionInTime));
        else if (_titleState == TitleState.TransitioningOut)
            Place(effect.TransitionOut, 1 - RemainingOf(effect.TransitionOutTime));
        if (_titleTimer > 0)
            return;
        (_titleState, _titleTimer) = _titleState switch
        {
            TitleState.TransitioningIn => (TitleState.Displaying, effect.DisplayTime),
            TitleState.Displaying => (TitleState.TransitioningOut, effect.TransitionOutTime),
            _ => (TitleState.NotDisplaying, 0),
        };
    }

    private void SetUp()
    {
        _hasBeenStarted = true;
        label.Text = effect.Text;
        label.FontSize = effect.FontSize;
        label.Color = ColorTools.ColorFromString(effect.FontColor, Color.White);
        // A title may hold another player's name.
        label.RichText = false;
    }

    private float RemainingOf(float duration) => duration > 0 ? MathF.Max(0, _titleTimer / duration) : 0;

    /// <param name="away">0 at the centre, 1 where the transition starts or ends.</param>
    private void Place(TransitionType transition, float away)
    {
        var rect = label.Object.Rect;
        var screen = ((UiRect)rect.Parent!).Size;
        var outside = transition switch
        {
            TransitionType.Left => s_center with { x = -3 },
            TransitionType.Right => s_center with { x = 3 },
            TransitionType.Top => s_center with { y = 1 + rect.Size.y / 2 / screen.y },
            TransitionType.Fade => s_center,
            _ => throw new ArgumentOutOfRangeException(nameof(transition), transition, null),
        };
        var point = s_center + (outside - s_center) * Easing.CubicEaseInOut(away);
        rect.AnchoredPosition = (point - new Vec2(0.5f, 0.5f)) * screen;
        label.Color = label.Color.WithAlpha(transition == TransitionType.Fade ? 1 - away : 1);
    }
}
