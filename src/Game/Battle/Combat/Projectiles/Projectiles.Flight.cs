/*
 * Advances a flying projectile by one fixed step and applies what it hits. Tick calls
 * TickProjectile for the active units and releases a unit once it returns true. Within a step,
 * arrival comes first, then the aim is updated, the point moved and the stretch just flown swept
 * for characters. The server resolves powers, while a client plays effects at the same moments.
 */
using Ticker;

public sealed partial class Projectiles
{
    /// <summary>Moves a projectile by one step and returns whether it has arrived.</summary>
    private bool TickProjectile(ProjectileUnit unit)
    {
        // A destroyed target becomes null here, so the null checks below suffice and the flight
        // goes on to the last aim point.
        if (!Exists(unit.TargetGo))
            unit.TargetGo = null;
        // Capped so that the last step ends exactly on the goal: at 980 of 1000, a step of 30
        // gives 1000, not 1010.
        unit.Progress = MathF.Min(unit.Progress + Dt.Fixed * unit.Def.Speed, unit.OriginalDistance);
        var arrived = unit.Progress >= unit.OriginalDistance;
        if (arrived && _levelGo.IsServer)
            ResolveArrival(unit);
        else if (arrived)
            ShowArrival(unit);

        if (unit.TargetGo is { } target)
            Track(unit, target);
        // Kept because the aim point may have moved: the sweep must cover the line between the two
        // real positions, not a piece of the current path.
        var previous = unit.Pos;
        unit.Pos = Vec2.Lerp(unit.Start, unit.LastTargetPos, unit.FlownFraction);
        if (ProjectileChecksInFlightCollisions(unit))
            Sweep(unit, previous);

        if (unit.Sprite is null)
            return arrived;
        PositionProjectile(unit, unit.Sprite.Transform);
        // Turned after drawing, so the new angle shows on the next step. PositionProjectile leaves
        // the angle of a spinning projectile alone.
        if (unit.Def.RotationSpeed > 0)
            unit.AngleInDeg += unit.Def.RotationSpeed * Dt.Fixed;
        return arrived;
    }

    private void ResolveArrival(ProjectileUnit unit)
    {
        if (unit.CombatPower is null)
            return;
        var target = unit.TargetGo;
        var wasAlive = target is not null && !target.IsDead();
        // Shared by both powers below. It aims at where the target stands now, or at the last aim
        // point if the target is gone.
        var hit = NewParcel(unit) with
        {
            Aim = AimResult.Create(target?.Position ?? unit.LastTargetPos, unit.LastTargetDir, CatchArea.None),
            PowerCluster = unit.PowerClusterTicket,
        };
        Combat.ResolvePower(hit with { Target = target, Power = unit.CombatPower, DamageBookingTicket = unit.DamageBookingTicket });
        // An area power doesn't use the ticket.
        Combat.RemoveBooking(unit.DamageBookingTicket);
        // Needs a target that was alive before the hit, so one that was already dead sets off no
        // on-kill power.
        if (wasAlive && target!.IsDead())
            Combat.ResolvePower(hit with { Power = unit.OnKillCombatPower });
    }

    private static void Track(ProjectileUnit unit, CharacterGo target)
    {
        // With 1000 to fly, 400 flown and a speed of 600, the target's position is predicted 1
        // second ahead.
        var timeLeft = (unit.OriginalDistance - unit.Progress) / unit.Def.Speed;
        unit.LastTargetPos = target.GetEstimatedFuturePosition(timeLeft);
        var toTarget = target.Position - unit.Start;
        // Too short a vector gives no usable direction, so the target's facing stands in.
        unit.LastTargetDir = toTarget.SqrLength > 1e-6f ? toTarget.Normalized : target.Forward;
    }

    /// <summary>
    /// Clients are not sent the flight power, so they go by whether there is a hit effect to show.
    /// </summary>
    private bool ProjectileChecksInFlightCollisions(ProjectileUnit unit) =>
        unit.FlightPathWidth > 0 && (_levelGo.IsServer ? unit.FlightPower is not null : Tweaked(unit.Def.InFlightHitEffect, unit).IsSet);

    /// <summary>Hits each character that the stretch just flown touches, once per flight. The target is left to the arrival.</summary>
    private void Sweep(ProjectileUnit unit, Vec2 previous)
    {
        _swept.Clear();
        foreach (var character in GameplayQuery.Query.ActiveIn(_levelGo.LevelScene.Registry))
        {
            if (character == unit.TargetGo || character.IsDead() || !CombatMaths.IsTeamInMask(character.Team, unit.TeamMask))
                continue;
            // The touch test must come first, since Add marks the character as hit for the rest of
            // the flight. Hits are gathered before any is resolved, so no power acts while the
            // registry is being enumerated.
            if (Touches(character.BodyShape, previous, unit.Pos, unit.FlightPathWidth) && unit.CharactersHitInFlight.Add(character))
                _swept.Add(character);
        }
        foreach (var character in _swept)
        {
            if (_levelGo.IsClient)
            {
                TriggerVfx(unit.Def.InFlightHitEffect, unit, character.Position);
                continue;
            }
            Combat.ResolvePower(
                NewParcel(unit) with
                {
                    Target = character,
                    Aim = AimResult.Create(character, CatchArea.AimTarget),
                    Power = unit.FlightPower,
                    PowerTags = unit.TagsToPassAlong | Combat.PowerTags.ProjectileFlightPath,
                }
            );
        }
        _swept.Clear();
    }

    /// <summary>
    /// Tests a band with round ends: a width of 40 gives end circles of radius 20. Without movement
    /// there is no direction to normalise, and the circles decide alone.
    /// </summary>
    private static bool Touches(CharacterShape shape, Vec2 from, Vec2 to, float width) =>
        shape.IntersectsCircle(from, width / 2)
        || shape.IntersectsCircle(to, width / 2)
        || (from != to && shape.IntersectsLineSegment(from, (to - from).Normalized, width, Vec2.Distance(from, to)));

    // The team is read even from an attacker destroyed meanwhile: without one an area power would not know its opponents.
    private static Combat.ResolvePowerParcel NewParcel(ProjectileUnit unit) =>
        new()
        {
            Attacker = unit.AttackerGo,
            AttackerLevel = unit.AttackerLevel,
            AttackerTeam = unit.AttackerGo?.Team ?? CombatMaths.TeamId.None,
            PowerTags = unit.TagsToPassAlong,
        };
}
