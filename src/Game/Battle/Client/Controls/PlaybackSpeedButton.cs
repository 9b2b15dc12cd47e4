using Brightoak.UI;

/// <summary>Cycles the speed of a replay.</summary>
public sealed class PlaybackSpeedButton : LevelUi.LevelUiBase, ITemplate
{
    public enum PlaybackSpeed
    {
        Paused = 0,
        HalfX = 1,
        OneX = 2,
        TwoX = 3,
    }

    public const string TimeScaleRequest = "PlaybackSpeed";

    private static readonly (float TimeScale, string Text)[] s_speeds = [(0, "||"), (0.5f, "0.5x"), (1, "1x"), (2, "2x")];

    private ScalingButton _button = null!;
    private LocalizedRichText _buttonText = null!;

    public PlaybackSpeed Speed { get; private set; } = PlaybackSpeed.OneX;
    public ScalingButton Button => _button;

    public void Build(UiRect root)
    {
        root.Sized(130, 68).At(Anchor.TopLeft, 12, -12);
        _button = root.Button(ButtonRole.Neutral, null, OnClick, ButtonSize.Small).Stretch();
        _buttonText = _button.CaptionLabel();
    }

    public void OnClick()
    {
        Speed = (PlaybackSpeed)(((int)Speed + 1) % s_speeds.Length);
        GameTimeManager.Instance.SetTimeScale(TimeScaleRequest, s_speeds[(int)Speed].TimeScale);
        ShowSpeed();
    }

    protected override void OnStart() => ShowSpeed();

    private void ShowSpeed() => _buttonText.SetNonLocalizedText(s_speeds[(int)Speed].Text);
}
