/// <summary>A value that runs between two ends along one curve on its way up and along another on its way down.</summary>
public sealed class AnimatedRange(float min, float max, AnimatedRange.Remapping down, AnimatedRange.Remapping up)
{
    /// <summary>Shapes the progress of a run; what it returns is not clamped.</summary>
    public delegate float Remapping(float t);

    private readonly float _min = min,
        _max = max;
    private readonly Remapping _remapUp = up,
        _remapDown = down;
    private float _animatedValue = min,
        _timer,
        _animTime = 1;
    private int _dir;

    public float Value => _animatedValue;
    public float Target => _dir > 0 ? _max : _min;

    /// <summary>0 at the lower end, 1 at the upper one.</summary>
    public float Progress => _timer;
    public bool Animating => _dir != 0;

    /// <summary>Starts towards the upper end, or jumps there for a time of 0. A run that already rises keeps its pace.</summary>
    public void SetMax(float animTime) => Go(1, animTime, _max);

    /// <summary>Starts towards the lower end, or jumps there for a time of 0. A run that already falls keeps its pace.</summary>
    public void SetMin(float animTime) => Go(-1, animTime, _min);

    public void Update(float dt)
    {
        if (_dir == 0)
            return;
        var remap = _dir > 0 ? _remapUp : _remapDown;
        _timer += _dir * (dt / _animTime);
        if (_dir > 0 ? _timer >= 1 : _timer <= 0)
        {
            _timer = _dir > 0 ? 1 : 0;
            _dir = 0;
        }
        _animatedValue = _min + (_max - _min) * remap(_timer);
    }

    private void Go(int dir, float animTime, float end)
    {
        if (animTime <= 0)
        {
            _animatedValue = end;
            _timer = dir > 0 ? 1 : 0;
            _dir = 0;
        }
        else if (_dir != dir)
        {
            _dir = dir;
            _animTime = animTime;
        }
    }
}
