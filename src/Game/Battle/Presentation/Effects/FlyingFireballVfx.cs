using Morrowen.Utils.Runtime.Extensions;

namespace Effects;

/// <summary>Flies for a second from a point of the camera's view to its target and ends there.</summary>
public sealed class FlyingFireballVfx : RootVfx
{
    private Vec2 _startPos,
        _endPos;
    private float _time;
    private bool _flying;

    /// <summary>The share of the height that is covered at each moment.</summary>
    public Curve YCurve { get; set; } = Curve.Lines((0, 0), (1, 1));

    /// <summary>Where the flight starts, as fractions of the view from its lower left.</summary>
    public Vec2 StartPosAnchor { get; set; }

    // Opponents' flights start on the other side.
    public bool RemotePlayerMirrorX { get; set; }
    public bool RemotePlayerMirrorY { get; set; }

    public override void Play(Vec2 pos)
    {
        _time = 0;
        _endPos = pos;
        _startPos = pos;
        _flying = true;
        // Without arguments the view is unknown, and the effect plays at its target.
        if (PlayArgs is { } args)
        {
            var anchor = StartPosAnchor;
            if (args.InitiatingClient != args.LocalClient && !args.IsFromPartner)
            {
                if (RemotePlayerMirrorX)
                    anchor.x = 1 - anchor.x;
                if (RemotePlayerMirrorY)
                    anchor.y = 1 - anchor.y;
            }
            _startPos = args.CameraRect.Min + args.CameraRect.Size * anchor;
        }
        base.Play(_startPos);
    }

    public override void Stop(bool alsoDisable)
    {
        _flying = false;
        base.Stop(alsoDisable);
    }

    protected override void OnUpdate()
    {
        if (_flying)
            Fly();
        base.OnUpdate();
    }

    private void Fly()
    {
        _time += Clock.Delta;
        var t = Math.Clamp(_time, 0, 1);
        Vec2 last = Transform.LocalPosition;
        var next = new Vec2(_startPos.x + t * (_endPos.x - _startPos.x), _startPos.y + (_endPos.y - _startPos.y) * YCurve.At(t));
        SetPos(next);
        if (next != last)
            Transform.SetLocalRotation(MathF.Atan2(last.y - next.y, next.x - last.x) * MathTools.RadToDeg - 90);
        if (_time < 1)
            return;
        _flying = false;
        RunToEnd();
    }
}
