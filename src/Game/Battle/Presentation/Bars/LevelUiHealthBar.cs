/// <summary>A health bar that stays on the screen: for castles, towers and bosses.</summary>
public sealed class LevelUiHealthBar : Component
{
    // A squad hits several times a second, which would leave the bar white.
    private const float FlashAlpha = 0.5f;

    public UiImage? _healthBarFront;

    /// <summary>A white cover over the front. A tint alone can't make a coloured sprite lighter.</summary>
    public UiImage? _flashCover;
    public LocalizedRichText? _titleText;

    private ProgressBar? _progress;
    private float _flashTimer,
        _highlightTimer,
        _highLightMaxTime,
        _flashMaxTime;

    // What is left of a flash or highlight, from 1 to 0.
    public float FlashTimeNorm => _flashMaxTime > 0 ? _flashTimer / _flashMaxTime : 0;
    public float HighlightTimeNorm => _highLightMaxTime > 0 ? _highlightTimer / _highLightMaxTime : 0;

    public void SetTitle(LocalizationGlobals.LocalizedKey? key)
    {
        if (!Exists(_titleText))
            return;
        var isValid = key is { Table: not "", Entry: not "" };
        _titleText.Object.SetActive(isValid);
        if (isValid)
            _titleText.SetLocalizationReference(key!.Table, key.Entry, []);
    }

    /// <summary>A negative total keeps the last one.</summary>
    public void SetProgress(float value, float total)
    {
        if (total >= 0)
            _progress?.SetRange(0, total);
        _progress?.SetValue(value);
    }

    public void DoFlash(float time) => _flashTimer = _flashMaxTime = time;

    public void DoHighlight(float time) => _highlightTimer = _highLightMaxTime = time;

    protected override void OnWake()
    {
        if (!Exists(_healthBarFront))
            return;
        _progress =
            _healthBarFront.Type == ImageType.Filled
                ? new ProgressBar(_healthBarFront, 0.01f, 0.01f)
                : new ProgressBar(_healthBarFront.Object.Rect, null);
    }

    protected override void OnUpdate()
    {
        _highlightTimer = MathF.Max(0, _highlightTimer - Clock.Delta);
        if (_flashTimer <= 0)
            return;
        _flashTimer = MathF.Max(0, _flashTimer - Clock.Delta);
        if (!Exists(_flashCover))
            return;
        _flashCover.Enabled = _flashTimer > 0;
        _flashCover.Color = Color.White.WithAlpha(FlashAlpha * (1 - Easing.QuadEaseOut(1 - FlashTimeNorm)));
    }
}
