namespace Brightoak.Engine;

/// <summary>Maps a game parameter to a factor on a bus. Points are pairs of value and factor.</summary>
public sealed class SoundParameterDef
{
    private Curve? _volume,
        _pitch;

    public float Default { get; init; }
    public string Bus { get; init; } = "";
    public Vec2[] Volume { get; init; } = [];
    public Vec2[] Pitch { get; init; } = [];

    internal float VolumeAt(float value) => (_volume ??= Lines(Volume)).At(value);

    internal float PitchAt(float value) => (_pitch ??= Lines(Pitch)).At(value);

    private static Curve Lines(Vec2[] points) =>
        points.Length == 0 ? new Curve(new CurveKey(0, 1)) : Curve.Lines(Array.ConvertAll(points, static p => (p.x, p.y)));
}
