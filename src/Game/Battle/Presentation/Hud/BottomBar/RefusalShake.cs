/// <summary>The short shake with which a portrait or card answers a tap that it can't obey yet.</summary>
internal struct RefusalShake
{
    private const float Seconds = 0.4f;

    private float _left;

    public readonly bool IsRunning => _left > 0;

    /// <summary>Two blinks, from 0 to 1.</summary>
    public readonly float Blink => _left > 0 ? MathF.Abs(MathF.Sin(2 * MathF.PI * _left / Seconds)) : 0;

    public void Start()
    {
        _left = Seconds;
        AudioWrappers.Core.AudioWrapper.Instance?.PostEvent("play_ui_game_denied");
    }

    /// <summary>Advances by a frame and returns the distance to the side.</summary>
    public float Step()
    {
        _left = MathF.Max(0, _left - Clock.UnscaledDelta);
        return 9 * (_left / Seconds) * MathF.Sin(50 * _left);
    }
}
