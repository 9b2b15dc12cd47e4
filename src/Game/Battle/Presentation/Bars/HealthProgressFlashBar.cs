/// <summary>A bar on which what was just lost stays white and then shrinks away.</summary>
public sealed class HealthProgressFlashBar : HealthProgressBar
{
    /// <summary>Seconds.</summary>
    private const float TimeToFlash = 0.25f;

    public SpriteDrawer? _flashRenderer;

    private float _flashTimer = TimeToFlash;

    private bool IsFlashing => _flashTimer < TimeToFlash;

    public override void Setup(HealthProgressBarConfig progressBarConfig, HealthBarConfig config)
    {
        base.Setup(progressBarConfig, config);
        ShowFlash(0);
    }

    /// <summary>A loss during a flash does not start another: the white keeps shrinking from where it was.</summary>
    public override void UpdateProgress(float currentValue, float maxValue)
    {
        base.UpdateProgress(currentValue, maxValue);
        if (IsFlashing)
            return;
        if (currentValue >= _previousValue)
            _previousValue = currentValue;
        else if (IsVisible && currentValue < maxValue)
        {
            _flashTimer = 0;
            Enabled = true;
        }
    }

    public override void ResetProgress()
    {
        base.ResetProgress();
        _flashTimer = TimeToFlash;
    }

    public override void PropagateVisibility(bool visible)
    {
        base.PropagateVisibility(visible);
        if (_flashRenderer is not null)
            _flashRenderer.Enabled = IsVisible && _progressBarConfig.enableFlash;
    }

    protected override void OnUpdate()
    {
        // There are two bars for each character, and hardly any of them flashes.
        Enabled = IsFlashing;
        if (!IsFlashing)
            return;
        _flashTimer += Clock.Delta;
        var left = MathTools.Clamp(1 - _flashTimer / TimeToFlash, 0, 1);
        ShowFlash((_currentValue + (_previousValue - _currentValue) * left) / _maxValue);
        if (IsFlashing && _currentValue <= _previousValue)
            return;
        _flashTimer = TimeToFlash;
        _previousValue = _currentValue;
    }

    private void ShowFlash(float part)
    {
        if (_flashRenderer is null)
            return;
        _flashRenderer.Color = part <= 0 ? Color.Clear : Color.White;
        if (part > 0)
            Stretch(_flashRenderer, part);
    }
}
