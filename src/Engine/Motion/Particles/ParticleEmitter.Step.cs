/*
 * Advances an emitter by one step: living particles move first, then new ones spawn, so a new
 * particle is not moved in the step that creates it. EmitOverTime turns rates and bursts into a
 * count for Emit, which calls Spawn for each particle. Births and deaths trigger sub-emitters,
 * which place their particles through EmitAt. An emitter keeps playing after emission ends until
 * its last particle is gone.
 */
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>Spawning and simulating the particles.</summary>
public sealed partial class ParticleEmitter
{
    internal void Step(float delta)
    {
        if (!IsPlaying)
            return;
        // No time passes in the starting frame, yet bursts at time 0 are still emitted, since
        // _notified starts at -1.
        if (_startedIn == Clock.Frame)
            delta = 0;
        MoveAll(delta);
        if (IsEmitting)
            EmitOverTime(delta);
        if (!IsEmitting && Count == 0)
            IsPlaying = false;
    }

    private void MoveAll(float delta)
    {
        if (delta <= 0)
            return;
        var particles = CollectionsMarshal.AsSpan(_particles);
        var fall = Gravity * delta;
        // Held at 0 or above, so that strong drag in a long step stops a particle rather than
        // reversing it.
        var kept = Drag > 0 ? MathF.Max(0, 1 - Drag * delta) : 1;
        // Local velocities are in the object's units but gravity is in the world's: at scale 2, a
        // fall of 10 becomes 5. The minimum prevents division by zero.
        if (IsLocal && fall != 0)
            fall /= MathF.Max(Vec2.MinLength, MathF.Abs(Transform.WorldScale.y));

        // While this is set, EmitAt refuses to add particles; a growing list could leave the span
        // on an old array.
        _isMoving = true;
        var living = 0;
        for (var i = 0; i < particles.Length; i++)
        {
            ref var p = ref particles[i];
            p.Age += delta;
            if (p.Age >= p.Life)
            {
                if (SubEmitters.Count > 0)
                    TriggerSubEmitters(p.Position, true);
                continue;
            }
            p.Velocity.y -= fall;
            p.Velocity *= kept;
            p.Position += p.Velocity * delta;
            p.Rotation += p.Spin * delta;
            // Survivors close the gaps left by the dead and keep their order; the tail is cut off
            // afterwards.
            if (living != i)
                particles[living] = p;
            living++;
        }
        _isMoving = false;
        if (living < particles.Length)
            _particles.RemoveRange(living, particles.Length - living);
    }

    private void EmitOverTime(float delta)
    {
        Time += delta;
        var end = Looping ? Time : MathF.Min(Time, Duration);
        if (Emits)
        {
            // Time past the end of a single run earns nothing: with Duration 5, a step of 0.05
            // that reaches 5.02 counts as 0.03. The fraction stays owed, so at 0.16 a step the
            // first particle comes in the seventh.
            _owed += MathF.Max(0, delta - (Time - end)) * RateOverTime + DistanceMoved() * RateOverDistance;
            var due = (int)_owed;
            _owed -= due;
            Emit(due + DueBursts(_notified, MathF.Min(end, Duration)));
        }
        _notified = end;
        if (Time < Duration)
            return;

        if (!Looping)
        {
            Time = Duration;
            IsEmitting = false;
            return;
        }
        Time = Duration > 0 ? Time % Duration : 0;
        // Starting from -1 lets bursts at time 0 fire again in the new loop.
        if (Emits && Duration > 0)
            Emit(DueBursts(-1, Time));
        _notified = Time;
    }

    private float DistanceMoved()
    {
        Vec2 place = Transform.Position;
        // The first call after a start only notes the place, so a move made while stopped emits
        // nothing.
        var way = _hasPlace ? Vec2.Distance(place, _lastPlace) : 0;
        _lastPlace = place;
        _hasPlace = true;
        return way;
    }

    /// <summary>
    /// Counts rounds later than from and up to to, so successive calls count none twice. Rounds at
    /// 0, 0.5 and 1 with the range -1 to 0.6 give two; the third falls to a later call.
    /// </summary>
    private int DueBursts(float from, float to)
    {
        var count = 0;
        foreach (var burst in Bursts)
        {
            var time = burst.Time;
            for (var i = 0; i < burst.Rounds && time <= to; i++, time += burst.Interval)
            {
                if (time > from)
                    count += (int)MathF.Round(burst.Count.Pick());
            }
        }
        return count;
    }

    private void Spawn()
    {
        var (place, way) = PickStart();
        var speed = StartSpeed.Pick();
        var width = StartSizeX.Pick();
        // Equal spreads share one draw, as two draws would distort the sprite.
        var size = new Vec2(width, StartSizeY == StartSizeX ? width : StartSizeY.Pick());
        var rotation = StartRotation.Pick();
        // Particles that stay in the world take on the object's transform once, here; later moves
        // of the object leave them alone.
        if (!IsLocal)
        {
            ref readonly var toWorld = ref Transform.ToWorld;
            place = toWorld.MultiplyPoint(place);
            way = toWorld.MultiplyVector(way);
            size *= (Vec2)Transform.WorldScale;
            rotation += Transform.Rotation.Degrees;
        }
        _particles.Add(
            new Particle
            {
                Position = place,
                Velocity = way * speed,
                Size = size,
                Life = Lifetime.Pick(),
                Rotation = rotation,
                Spin = Spin.Pick(),
                Phase = RandomSprite ? Rng.Value() : 0,
                Color = OtherStartColor is { } other ? Color.Lerp(StartColor, other, Rng.Value()) : StartColor,
            }
        );
        if (SubEmitters.Count > 0)
            TriggerSubEmitters(place, false);
    }

    private (Vec2 Place, Vec2 Way) PickStart()
    {
        switch (Shape)
        {
            case EmitterShape.Circle:
                var place = Rng.PointInCircle();
                // The exact centre has no direction away from itself, so up is used.
                return (place * ShapeRadius, place == Vec2.Zero ? Vec2.Up : place.Normalized);
            case EmitterShape.Cone:
                var side = Rng.Range(-1f, 1f);
                // One draw sets both place and tilt: at side 1 and angle 25, a particle starts at
                // the right end and leans 25 degrees to the right.
                var (sin, cos) = MathF.SinCos(side * ShapeAngle / 57.29578f);
                return (new Vec2(side * ShapeRadius, 0), new Vec2(sin, cos));
            case EmitterShape.Triangles when Exists(ShapeMesh):
                return (PickOnMesh(ShapeMesh), Vec2.Up);
            default:
                return (Vec2.Zero, Vec2.Up);
        }
    }

    private void TriggerSubEmitters(Vec2 place, bool atDeath)
    {
        if (!HasSubEmitters)
            return;
        Vec2 world = IsLocal ? Transform.ToWorld.MultiplyPoint(place) : place;
        foreach (var sub in SubEmitters)
        {
            if (sub.AtDeath == atDeath && Exists(sub.Emitter) && sub.Emitter != this)
                sub.Emitter.EmitAt(world, sub.Count);
        }
    }

    private void EmitAt(Vec2 world, int count)
    {
        // Sub-emitters may form a cycle.
        if (_isMoving)
            return;
        // Emit may add fewer than count because of MaxCount, so the new particles are found by the
        // old length.
        var first = Count;
        Emit(count);
        Vec2 own = Transform.Position;
        // Spawn has put them around the emitter already. Local ones need the target in the
        // emitter's own space, the others only the way from the emitter to it.
        var shift = IsLocal ? (Vec2)Transform.ToLocal.MultiplyPoint(world) : world - own;
        foreach (ref var p in CollectionsMarshal.AsSpan(_particles)[first..])
            p.Position += shift;
    }
}
