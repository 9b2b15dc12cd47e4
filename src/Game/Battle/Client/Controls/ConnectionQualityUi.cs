using Brightoak.UI;
using Thresholds = Proto.Vantor.AppConfiguration.Types.Client.Types.PoorConnectionIcon;

namespace LevelUi;

/// <summary>An icon that warns of a bad connection to a remote battle server.</summary>
public sealed class ConnectionQualityUi : LevelUiBase, ITemplate
{
    public enum QualityDisplayLevel
    {
        Fair = 0,
        Poor = 1,
        VeryPoor = 2,
    }

    private const float DebounceOnThreshold = 0.2f;
    private const float DebounceOffThreshold = 0.5f;
    private const int RoundTripTimeSampleNum = 30;
    private const float FadeTime = 0.025f;
    private const float MaxAlpha = 0.6f;
    private const float Size = 76;

    private static readonly Color[] s_iconColors = [Color.White, new(1, 0.992f, 0.345f), new(0.678f, 0.122f, 0.031f)];

    private readonly Debounce<QualityDisplayLevel> _displayedQuality = new Debounce<QualityDisplayLevel>(
        QualityDisplayLevel.Fair,
        DebounceOnThreshold
    ).SetAlternateTimeThreshold(QualityDisplayLevel.Fair, DebounceOffThreshold);
    private readonly MovingAverage _averageRoundTripMs = new(RoundTripTimeSampleNum);
    private UiImage _badConnectionImage = null!;
    private Thresholds? _thresholds;
    private QualityDisplayLevel? _override;
    private Color _currentIconColor = Color.White;
    private float _secondsSinceNetworkUpdate;
    private float _fadeValue;

    public QualityDisplayLevel DisplayedQuality => _displayedQuality.Output;

    public void Build(UiRect root)
    {
        // Between the clock and the pause button, where it hides nobody.
        root.Sized(Size, Size).At(Anchor.Top, 197, -16);
        _badConnectionImage = root.Image("signal", Size);
    }

    public void SetConnectionStats(float roundTripMs, float secondsSinceNetworkUpdate)
    {
        if (_thresholds is null)
            return;
        _averageRoundTripMs.SubmitSample(roundTripMs);
        _secondsSinceNetworkUpdate = secondsSinceNetworkUpdate;
        _displayedQuality.Input = CalculateQualityLevel();
    }

    public QualityDisplayLevel CalculateQualityLevel()
    {
        if (_override is { } forced)
            return forced;
        if (_thresholds is not { MasterSwitch: true } limits)
            return QualityDisplayLevel.Fair;
        return Exceeds(limits.MsRoundTripTimeVeryPoor, limits.SecondsSinceNetworkUpdateVeryPoor) ? QualityDisplayLevel.VeryPoor
            : Exceeds(limits.MsRoundTripTimePoor, limits.SecondsSinceNetworkUpdatePoor) ? QualityDisplayLevel.Poor
            : QualityDisplayLevel.Fair;
    }

    /// <summary>Shows the level at once, whatever is measured.</summary>
    public void EnableValueOverride(QualityDisplayLevel overrideValue)
    {
        _override = overrideValue;
        _displayedQuality.Reset(overrideValue);
    }

    public void DisableValueOverride() => _override = null;

    protected override void OnWake()
    {
        _badConnectionImage.Enabled = false;
        _thresholds =
            Init.Instance?.Player.AppConfiguration?.Client?.PoorConnectionIcon
            ?? new Thresholds
            {
                MasterSwitch = true,
                MsRoundTripTimePoor = 300,
                MsRoundTripTimeVeryPoor = 500,
                SecondsSinceNetworkUpdatePoor = 0.5f,
                SecondsSinceNetworkUpdateVeryPoor = 1,
            };
    }

    protected override void OnUpdate()
    {
        _displayedQuality.Advance(Clock.UnscaledDelta);
        var isBad = DisplayedQuality != QualityDisplayLevel.Fair;
        _fadeValue = Math.Clamp(_fadeValue + (isBad ? 1 : -1) * Clock.UnscaledDelta / FadeTime, 0, 1);
        if (isBad)
            _currentIconColor = s_iconColors[(int)DisplayedQuality];
        _badConnectionImage.Enabled = _fadeValue > 0;
        _badConnectionImage.Color = _currentIconColor.WithAlpha(_fadeValue * MaxAlpha);
    }

    /// <summary>A limit of 0 disables the check.</summary>
    private bool Exceeds(float roundTripMs, float silentSeconds) =>
        roundTripMs > 0 && _averageRoundTripMs.CalculatedAverage && _averageRoundTripMs.Value >= roundTripMs
        || silentSeconds > 0 && _secondsSinceNetworkUpdate >= silentSeconds;
}
