/*
 * Moves a character along one or more knock-backs over time. On the server, TriggerImpact takes a
 * remote control ticket and queues the push both for its own ticks and for the next update.
 * PackUpdate sends that second queue, and UnpackUpdate rebuilds the pushes on the client under a
 * shared ticket. Tick advances them on either side through RemoteControl and drops those whose
 * time is up.
 */
using Network;

/// <summary>Knock-backs. The server sends each one once, and clients replay it.</summary>
public sealed class ImpactComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private sealed class ImpactRequest(uint ticket, Vec2 direction, float distance, float duration)
    {
        public readonly uint RemoteControlTicket = ticket;
        public readonly Vec2 Direction = direction;
        public readonly float Distance = distance;
        public readonly float Duration = duration;
        public float Timer;
        public float RemainingDistance = distance;
    }

    private const float DurationWithoutSpeed = 0.5f;

    private readonly List<ImpactRequest> _impacts = [];
    private readonly List<ImpactRequest> _pendingImpactRequests = [];

    public bool HasImpacts => _impacts.Count > 0;

    /// <summary>A quadratic ease-out.</summary>
    public static float MovementTween(float input) => 1 - MathTools.Sq(1 - Math.Clamp(input, 0, 1));

    /// <summary>A negative distance pushes against the direction.</summary>
    public void TriggerImpact(Vec2 direction, float distance, float speed)
    {
        _character.AssertIsServer();
        var scale = _character.Def.KnockBackScale;
        var ticket = scale > 0 ? _character.RemoteControl.RequestRemoteControl("Impact") : RemoteControlComponent.INVALID_RC_TICKET;
        if (ticket == RemoteControlComponent.INVALID_RC_TICKET)
            return;
        // A distance of -200 with scale 0.5 and speed 400 becomes a push of 100 the other way,
        // lasting 0.25. A speed of zero or less falls back to the fixed duration.
        var scaled = scale * MathF.Abs(distance);
        var impact = new ImpactRequest(
            ticket,
            distance < 0 ? -direction : direction,
            scaled,
            speed > 0 ? scaled / speed : DurationWithoutSpeed
        );
        _impacts.Add(impact);
        // The count is sent as a byte.
        if (_pendingImpactRequests.Count < byte.MaxValue)
            _pendingImpactRequests.Add(impact);
        _character.ReevaluateCurrentBrain("Impact");
    }

    /// <summary>Doesn't return the tickets: the character clears its remote control at the same time.</summary>
    public void Clear() => _impacts.Clear();

    public void Tick()
    {
        for (var i = 0; i < _impacts.Count; i++)
        {
            var impact = _impacts[i];
            Advance(impact);
            if (impact.Timer <= impact.Duration)
                continue;
            // Stepping back keeps the next impact, which has moved into this slot, from being
            // skipped.
            _impacts.RemoveAt(i--);
            if (impact.RemoteControlTicket != RemoteControlComponent.CLIENT_SIDE_IMPACT_TICKET)
                _character.RemoteControl.CompleteRemoteControl(impact.RemoteControlTicket);
        }
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteByte((byte)_pendingImpactRequests.Count, true);
        foreach (var impact in _pendingImpactRequests)
        {
            w.WriteVector2(impact.Direction * impact.Distance);
            w.WriteFloat(impact.Duration);
        }
        // Emptied on packing, so each push goes out once. What was sent is the full distance,
        // however much of it the server has already covered.
        _pendingImpactRequests.Clear();
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        for (int count = r.ReadByte(); count > 0; count--)
        {
            // Direction and distance travel as one vector. The distance is cut by a tenth, but by
            // no more than 50: 100 becomes 90, and 1000 becomes 950.
            var push = r.ReadVector2RelPos();
            // A little short, because the correction towards the replicated position moves the character too.
            var distance = MathF.Max(0.9f * push.Length, push.Length - 50);
            _impacts.Add(new ImpactRequest(RemoteControlComponent.CLIENT_SIDE_IMPACT_TICKET, push.Normalized, distance, r.ReadFloat()));
        }
    }

    private void Advance(ImpactRequest impact)
    {
        var before = impact.Timer;
        impact.Timer += Ticker.Dt.Fixed;
        // A duration of zero has to leave here, before the division below.
        if (impact.RemainingDistance <= 0 || impact.Duration <= 0)
            return;
        // Moves by the difference between two points of the ease-out: for 100 over a duration of
        // 1, going from 0 to 0.5 covers 75 and the second half 25. The tween clamps its input, so
        // a last tick that overshoots the duration still ends at the full distance.
        var step = impact.Distance * (MovementTween(impact.Timer / impact.Duration) - MovementTween(before / impact.Duration));
        step = MathF.Min(step, impact.RemainingDistance);
        impact.RemainingDistance -= step;
        _character.RemoteControl.RemoteControl(impact.RemoteControlTicket, impact.Direction, step, true, false);
    }
}
