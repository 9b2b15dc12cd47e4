public partial class StorySequencePlayer
{
    /// <summary>
    /// A change of page runs FadingOut, FadingIn, None, or FadingOutText, FadingInText, None when
    /// the picture stays. The run ends through FadingOutCleanUp, FadingOutWaitCleanUp and Done.
    /// Taps count only in None.
    /// </summary>
    private enum FadeState
    {
        None,
        FadingInStart,
        FadingIn,
        FadingOut,
        FadingInText,
        FadingOutText,
        FadingOutCleanUp,
        FadingOutWaitCleanUp,
        Done,
    }

    private const float FadeTime = 0.3f;
    private const float FadeInToStartTime = 1;
    private const float FadeOutToEndTime = 0.7f;
    private const float FadeOutWaitTime = 0.3f;
    private const float TimeToGetContinueReminder = 2;
    private const float MaxHintAlpha = 0.6f;

    private FadeState _fadeState;
    private float _fadeTimer;

    protected override void OnUpdate()
    {
        if (!IsAsyncInitComplete || _hasCleanedUp)
            return;

        _fadeTimer += Clock.Delta;
        switch (_fadeState)
        {
            case FadeState.None:
                // The alpha is clamped to 0 for the first 2 seconds, reaches 0.5 at 2.15 and stops
                // at 0.6 from 2.18 on.
                SetAlpha(_clickToContinueText, MathF.Min(MaxHintAlpha, (_fadeTimer - TimeToGetContinueReminder) / FadeTime));
                break;
            case FadeState.FadingInStart:
                Fade(_fadeOverlay, 0, FadeInToStartTime, FadeState.None);
                break;
            case FadeState.FadingIn:
                Fade(_fadeOverlay, 0, FadeTime, FadeState.None);
                break;
            case FadeState.FadingOut:
                // The page is exchanged in the frame in which the overlay becomes opaque, so the
                // switch itself is not seen.
                if (Fade(_fadeOverlay, 1, FadeTime, FadeState.FadingIn))
                    SetStepContents();
                break;
            case FadeState.FadingInText:
                Fade(_textBoxText, 1, FadeTime, FadeState.None);
                break;
            case FadeState.FadingOutText:
                if (Fade(_textBoxText, 0, FadeTime, FadeState.FadingInText))
                    SetStepContents();
                break;
            case FadeState.FadingOutCleanUp:
                Fade(_fadeOverlay, 1, FadeOutToEndTime, FadeState.FadingOutWaitCleanUp);
                break;
            // Preload enters this state directly when there is nothing to show.
            case FadeState.FadingOutWaitCleanUp when _fadeTimer >= FadeOutWaitTime:
                OnFinished();
                break;
        }
    }

    private static void SetAlpha(UiGraphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha(Math.Clamp(alpha, 0, 1));

    /// <summary>Fades to an alpha of 0 or 1 from the other, and returns true in the frame in which it enters the next state.</summary>
    private bool Fade(UiGraphic graphic, float to, float seconds, FadeState next)
    {
        // The fraction can pass 1 in the last frame, and SetAlpha clamps the result: on the way to
        // 1, 0.36 of 0.3 seconds gives 1.2, drawn as 1.
        SetAlpha(graphic, float.Lerp(1 - to, to, _fadeTimer / seconds));
        if (_fadeTimer < seconds)
            return false;
        SetFadeState(next);
        return true;
    }

    /// <summary>
    /// State and timer change together, because each timed state measures from zero.
    /// </summary>
    private void SetFadeState(FadeState state)
    {
        _fadeState = state;
        _fadeTimer = 0;
    }
}
