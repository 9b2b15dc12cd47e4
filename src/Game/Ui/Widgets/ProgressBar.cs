/// <summary>
/// Maps a value onto the width of a rectangle or the filled part of an image. A bar that has begun is never thinner than its ends.
/// </summary>
public sealed class ProgressBar
{
    private readonly UiRect? _front,
        _back;
    private readonly UiImage? _fillImage;
    private readonly float _sizeMarginMin,
        _sizeMarginMax,
        _sizeMax;
    private float _valueRangeMin,
        _valueRangeMax = 1;

    public ProgressBar(UiRect? front, UiRect? back, float sizeMax, float marginMin, float marginMax)
    {
        _front = front;
        _back = back;
        _sizeMax = sizeMax;
        _sizeMarginMin = marginMin;
        _sizeMarginMax = marginMax;
    }

    public ProgressBar(UiRect front, UiRect? back)
        : this(front, back, front.Rect.width, 4, 4) { }

    public ProgressBar(UiImage fillImage, float marginMin, float marginMax)
        : this(null, null, 1, marginMin, marginMax) => _fillImage = fillImage;

    public void SetRange(float min, float max)
    {
        _valueRangeMin = min;
        _valueRangeMax = max;
    }

    /// <summary>Returns the size that the bar takes on.</summary>
    public float SetValue(float value)
    {
        var size = SizeOf(MathTools.Clamp((value - _valueRangeMin) / (_valueRangeMax - _valueRangeMin), 0, 1));
        if (_fillImage is not null)
            _fillImage.Fill = size;
        _front?.SetSizeKeepingAnchors(0, size);
        _back?.SetSizeKeepingAnchors(0, _sizeMax - size);
        return size;
    }

    private float SizeOf(float part) =>
        part >= 1 ? _sizeMax
        : !(part > 0) ? 0
        : part < _sizeMarginMin / _sizeMax ? _sizeMarginMin
        : part > (_sizeMax - _sizeMarginMax) / _sizeMax ? _sizeMax - _sizeMarginMax
        : _sizeMarginMin + part * (_sizeMax - _sizeMarginMin - _sizeMarginMax);
}
