using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Session;
using static LocalizationEntries;

/// <summary>Offers to continue a lost battle for a resurrection stone. With a time-out it gives up by itself.</summary>
public sealed partial class ContinueModal : Modal
{
    private enum AnimState
    {
        FadeIn = 0,
        Idle = 1,
        FadeOut = 2,
    }

    public new const float FadeInDuration = 2;
    private const float SlideDistance = 768;

    public Action? onCancel;
    public Action? onContinue;

    private AnimState _animState;
    private float _fadeTime;
    private float _timeout = -1;
    private float _timeoutTimer = -1;

    /// <summary>Set while a stone is being paid, and for good once the offer is answered.</summary>
    private bool _isAnswered;

    public bool UsingTimeout => _timeout > 0;

    private static int StoneCount =>
        Init.Instance.Player.Inventory?.Stones.FirstOrDefault(static stone => stone.Type == StoneType.StoneResurrection)?.NumberOwned ?? 0;

    public static ContinueModal Open() => OpenModal<ContinueModal>();

    /// <param name="timeout">In unscaled seconds; 0 or less for none.</param>
    public ContinueModal Setup(float timeout)
    {
        _timeoutTimer = _timeout = timeout;
        if (UsingTimeout)
            Log.GameMode.Warning($"Continue modal setup with an automatic timeout of {timeout}s");
        return this;
    }

    public void OnContinue()
    {
        if (_isAnswered || UsingTimeout && _timeoutTimer <= 0)
            return;
        if (StoneCount <= 0)
        {
            MessageBoxSmallModal
                .Open()
                .SetLocalizedTitle(MSG_UNABLE_CONTINUE)
                .SetLocalizedMessage(MSG_OUT_OF_STONES)
                .SetLocalizedButtonText(UI_CLOSE);
            return;
        }
        _isAnswered = true;
        var init = Init.Instance;
        var call = init.Player.SessionClient.UseStone(new UseStoneRequest { StoneType = StoneType.StoneResurrection });
        init.GameActions.Queue(
            new GameActionWaitForServer<ApiCall<UseStoneRequest, UseStoneResponse>>(call, OnStoneReply, (_, _) => _isAnswered = false)
        );
        init.GameActions.Start(false);
    }

    public void OnCancel()
    {
        if (_isAnswered)
            return;
        _isAnswered = true;
        onCancel?.Invoke();
        InputEnabled = false;
        Init.Instance.AddDelayedAction(
            1,
            () =>
            {
                if (Exists(this))
                    Close();
            }
        );
        GlobalAudioHandler.Instance?.SetGlobalState("ST_LevelState", "st_levelstate_2_ended");
    }

    public override void OnBackPressed() => OnCancel();

    public void FadeOut()
    {
        _animState = AnimState.FadeOut;
        _fadeTime = 0;
    }

    protected override void OnStart()
    {
        _useDefaultFade = false;
        base.OnStart();
        InputEnabled = false;
        _stones.Set(StoneCount, StoneCount > 0);
        _continueButton.SetDimmed(StoneCount <= 0);
        _timeBar.Object.SetActive(UsingTimeout);
        Show(-1, 0);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        InputEnabled = _animState == AnimState.Idle && !_isAnswered;
        if (UsingTimeout)
            CountDown();

        if (_animState == AnimState.FadeIn)
        {
            var t = MathF.Min(_fadeTime / FadeInDuration, 1);
            Show(_fadeInXCurve.At(t) - 1, t);
            if (t >= 1)
                _animState = AnimState.Idle;
        }
        else if (_animState == AnimState.FadeOut)
        {
            var t = MathF.Min(_fadeTime / FadeOutDuration, 1);
            Show(_fadeOutXCurve.At(t), 1 - t);
            if (t >= 1)
                Close();
        }
        _fadeTime += Clock.UnscaledDelta;
    }

    private void CountDown()
    {
        if (_timeoutTimer <= 0 && HasUiFocus && InputEnabled)
        {
            Log.GameMode.Warning($"Continue Modal causing auto-concede after a timeout of {_timeout}s");
            OnCancel();
        }
        _timeoutTimer -= Clock.UnscaledDelta;
        _timeBar.Value = MathF.Max(0, _timeoutTimer / _timeout);
    }

    /// <param name="slide">In screen widths from the centre.</param>
    private void Show(float slide, float fade)
    {
        Root!.LocalPosition = Root.LocalPosition with { x = Math.Clamp(slide, -1, 1) * SlideDistance };
        fadeOutImage?.RenderAlpha = fade * fade;
    }

    private void OnStoneReply(ApiCall<UseStoneRequest, UseStoneResponse> call, GameActionBase action)
    {
        if (action.HoldForError(call))
        {
            _isAnswered = false;
            return;
        }
        Init.Instance.Player.UpdateInventoryByServer(call.Response!.NewInventory, "Used resurrection stone");
        if (!Exists(this))
            return;
        FadeOut();
        onContinue?.Invoke();
    }
}
