/*
 * Moves a ghost along a curve from where it stands to an attack position near its target. On the
 * server, Run picks the end, the control point and the duration through PlanCurve, partly at
 * random; PackUpdate sends them once so that clients follow the same curve. Tick runs on both
 * sides and adds the target's current position to the stored offsets. End undoes the ghostly look
 * and lets the effect run out.
 */
using Network;
using static CombatMaths;

/// <summary>Drifts on a wide curve, as a ghost, to a point beside a target. The curve moves with the target.</summary>
public sealed class GhostHoverAroundTargetAct(CharacterGo character) : ActBase("GhostHover", character)
{
    private const float CurveWidth = 500;

    private CharacterGo? _target;
    /// <summary>
    /// Share of the flight done, from 0 to 1.
    /// </summary>
    private float _progress;
    private float _totalTime;
    private Vec2 _startPos;

    // The curve's end and control point, relative to the target.
    private Vec2 _targetOffset;
    private Vec2 _moveThroughOffset;
    private Effects.RootVfx? _ghostWalkVfx;
    /// <summary>
    /// True once the curve has been packed. Run resets it, so a new curve is sent again.
    /// </summary>
    private bool _sendToClient;

    /// <summary>A point from which the target can be attacked: on the side away from its squad, if it has one.</summary>
    public static Vec2 PickTargetAttackPosition(CharacterGo attacker, CharacterGo target)
    {
        var angle = Rng.Range(0, MathF.Tau);
        // The angle points from the squad's centre to the target, give or take 90 degrees. A
        // target standing to the right of its squad is approached somewhere in the right half. A
        // squad with one survivor has no side to avoid, so the full circle stays open.
        if (target.GetSquad() is { NumberAlive: > 1 } squad)
            angle = MathTools.AngleTowardsX(target.Position - squad.SquadCenterPosition) + Rng.Range(-MathF.PI / 2, MathF.PI / 2);
        // Takes the shorter of the two ideal distances: with 400 for the attacker and 150 for the
        // target, the point lies 150 away.
        var distance = MathF.Min(IdealDistance(attacker, target), IdealDistance(target, attacker));
        return target.Position + new Vec2(MathF.Cos(angle), MathF.Sin(angle)) * distance;
    }

    /// <summary>
    /// Losing the target ends the flight, and so does starting without one.
    /// </summary>
    public override bool IsDone() => !Exists(_target) || _progress >= 1;

    public override void Run(ActParameters actParams)
    {
        base.Run(actParams);
        _character.Renderer.Ghostly = true;
        _ghostWalkVfx = _character.Visuals.PlayBodyEffect(_character.Def.GhostEffect);
        _ghostWalkVfx?.Transform.SetParent(_character.Transform, false);
        _ghostWalkVfx?.SetPos(Vec2.Zero);
        _progress = 0;
        _sendToClient = false;
        _startPos = _character.Position;

        var hover = actParams as GhostHoverAroundTargetActParameters;
        _target = hover?.Target;
        _character.SelectPose(Exists(_target) ? CharacterGo.LogicalPose.Move : CharacterGo.LogicalPose.Idle);
        // Clients do not plan, because their random numbers would give another curve.
        if (_character.IsServer && Exists(_target))
            PlanCurve(_target, hover!);
    }

    public override void Tick()
    {
        if (!Exists(_target))
            return;
        // A duration of zero jumps to the end instead of dividing by it.
        _progress = _totalTime > 0 ? MathF.Min(_progress + Ticker.Dt.Fixed / _totalTime, 1) : 1;
        var t = _progress;
        var control = _target.Position + _moveThroughOffset;
        var end = _target.Position + _targetOffset;
        // Quadratic Bezier steps with a smoothed outer weight, for a gentle start and stop. At t =
        // 0.5 the weight is 0.25 * 2 = 0.5, which mixes a quarter of the start, half of the
        // control point and a quarter of the end.
        var position = Vec2.Lerp(Vec2.Lerp(_startPos, control, t), Vec2.Lerp(control, end, t), t * t * (3 - 2 * t));
        // Without movement there is no direction to face. The angle needs the old position, so it
        // is set before the move.
        if (position != _character.Position)
            _character.SetAngle(MathTools.AngleTowards(_character.Position, position) * MathTools.RadToDeg);
        _character.Position = position;
    }

    public override void End()
    {
        _character.Renderer.Ghostly = false;
        if (Exists(_ghostWalkVfx))
            _ghostWalkVfx.RunToEnd();
        _ghostWalkVfx = null;
    }

    /// <summary>The curve goes out only with the first update after the start.</summary>
    public override void PackUpdate(TypedBinaryWriter w)
    {
        // The leading flag tells the reader whether a curve follows; later updates consist of this
        // flag alone.
        w.WriteBool(!_sendToClient);
        if (_sendToClient)
            return;
        _sendToClient = true;
        w.WriteFloat(_totalTime);
        w.WriteVector2(_targetOffset);
        w.WriteVector2(_moveThroughOffset);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        if (!r.ReadBool())
            return;
        _totalTime = r.ReadFloat();
        _targetOffset = r.ReadVector2RelPos();
        _moveThroughOffset = r.ReadVector2RelPos();
    }

    private static float IdealDistance(CharacterGo from, CharacterGo to) =>
        ApproximateMinimumAttackDistanceBetween(from, to, from.Def.GetIdealAttackRange(from.GetCurVariation()), SlackType.Entering);

    private void PlanCurve(CharacterGo target, GhostHoverAroundTargetActParameters hover)
    {
        var end = PickTargetAttackPosition(_character, target);
        _targetOffset = end - target.Position;
        // With a minimum of 1 second and a top speed of 100, a distance of 600 takes 6 seconds,
        // while 50 takes 1 second instead of 0.5. The distance is the straight line, measured once
        // at the start.
        _totalTime = MathF.Max(hover.MinDuration, Vec2.Distance(end, _startPos) / hover.MaxSpeed);
        var bulge = Rng.Range(0, 2) == 0 ? -CurveWidth : CurveWidth;
        // Starts at the middle of the straight line and goes out sideways, to a randomly chosen
        // side.
        var control = (end + _startPos) / 2 + MathTools.PerpCcw(_startPos - end).Normalized * bulge;
        _moveThroughOffset = control - end;
    }
}
