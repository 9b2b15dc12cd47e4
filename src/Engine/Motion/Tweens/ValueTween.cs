/*
 * Begin reads the start value once, when the delay is over, and each Show mixes from it towards
 * the fixed end and passes the result to the setter.
 */
namespace Brightoak.Engine;

/// <summary>Animates one value, starting from its value when the tween begins.</summary>
internal sealed class ValueTween<T> : Tween
{
    private readonly Func<T> _get;
    private readonly Action<T> _set;
    private readonly Func<T, T, float, T> _mix;
    private readonly T _end;
    private T _start;

    public ValueTween(Func<T> get, Action<T> set, T end, float seconds, Func<T, T, float, T> mix)
    {
        _get = get;
        _set = set;
        _end = end;
        _mix = mix;
        _start = end;
        // With 0 seconds, Seek counts the tween as ended once the delay is over and shows progress
        // 1.
        Duration = MathF.Max(0, seconds);
        MotionSystem.Add(this);
    }

    public override float Duration { get; }

    protected override void Begin() => _start = _get();

    protected override void Show(double progress, bool quiet) => _set(_mix(_start, _end, (float)progress));
}
