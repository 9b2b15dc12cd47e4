/*
 * Turns a chosen target into a path that brings the character into a fighting position.
 * CalcCombatPath heads either for the target itself or for a spot from CalcCombatPosition, which
 * it keeps in the _combatPosition fields until that spot is stale. CalcElevatedGetCloserPath does
 * not use these fields and only follows the straight line on the tile grid. Both report, next to
 * the path, whether it has more than one point.
 */
using Proto;
using static CombatMaths;

/// <summary>
/// Decides where a character goes to fight. Most go straight at the target; a player's ranged heroes fan out to the side of their
/// formation slot, so that they do not queue behind one another.
/// </summary>
public sealed class CombatPositioningComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const float RimDistance = 50;
    private const float MinFlankDistance = 100;
    private const float CacheTime = 2;
    private const float CacheDistance = 100;

    private bool _hasCombatPosition;
    private Vec2 _combatPositionTargetPos;
    private Vec2 _combatPositionPos;
    private float _combatPositionTime;

    private AttackRangeType RangeType => _character.Def.GetAttackRangeType(_character.GetCurVariation());

    /// <summary>The character's own clock: the engine's would make a seeded battle depend on when it started.</summary>
    private float Now => _character.Timers.GetTime(TimersComponent.TimerType.TimeAlive);

    public void CalcCombatPath(CharacterGo target, bool useFormationOffset, out CharacterGo.Path? path, out bool reachedTarget)
    {
        // Dropping the flag makes the path lead to the target and forces a new calculation the
        // next time a flanking spot is wanted.
        if (_character.IsServerControlled || RangeType == AttackRangeType.AttackMelee || !useFormationOffset)
            _hasCombatPosition = false;
        else if (
            !_hasCombatPosition
            || Now - _combatPositionTime >= CacheTime
            || MathTools.DistanceSq(target.Position, _combatPositionTargetPos) >= CacheDistance * CacheDistance
        )
        {
            _hasCombatPosition = true;
            _combatPositionPos = CalcCombatPosition(target);
            _combatPositionTargetPos = target.Position;
            _combatPositionTime = Now;
        }
        path = _character.FindPathTo(_hasCombatPosition ? _combatPositionPos : target.Position);
        // A null path compares as false, and so does one with a single point, which leads nowhere.
        reachedTarget = path?.optimized.Length > 1;
    }

    public Vec2 CalcCombatPosition(CharacterGo target)
    {
        var blackboard = _character.Blackboard;
        // Measured from the formation slot and not from the character, so heroes in different
        // slots approach from different sides.
        var atRim = target.SizeComponent.Body.GetClosestPointOnRim(blackboard.FormationTarget, RimDistance);
        var outwards = atRim - target.Position;
        // The rim point is good enough when ideal range plays no part or is already met; with a
        // zero vector there is no direction to turn from.
        if (!_character.UsesIdealRange() || IsWithinIdealAttackRange(_character, target, SlackType.Chasing) || outwards.SqrLength <= 0)
            return atRim;

        // In degrees, added to the outward direction.
        var flank = RangeType switch
        {
            AttackRangeType.AttackMelee => 60,
            AttackRangeType.AttackRanged => 20,
            _ => 0,
        };
        // An outward angle of 90 with a flank of 20 becomes 110 for a slot offset to the right or
        // in the middle, and 70 for one to the left.
        var angle =
            MathTools.AngleTowardsX(outwards) * MathTools.RadToDeg + (blackboard.DesiredFormationOffsetNormalized.x >= 0 ? flank : -flank);
        var slack = SLACK_RANGES[SlackType.Entering];
        var variation = _character.GetCurVariation();
        // far never drops below near: with slackened ranges of 80 and 90, both become 100.
        var near = MathF.Max(MinFlankDistance, _character.Def.GetIdealAttackRange(variation) * slack);
        var far = MathF.Max(near, _character.Def.GetMaxAttackRange(variation) * slack);

        var spot = atRim;
        _character.LevelGo.CorrectPositionBetter(
            target.Position + MathTools.FromAngle(angle, near),
            target.Position + MathTools.FromAngle(angle, far),
            ref spot
        );
        // A corrected spot beyond the maximum range would be useless for attacking, so the rim
        // point replaces it.
        return Vec2.Distance(spot, target.Position) > far ? atRim : spot;
    }

    /// <summary>The path to the first open cell on the straight line towards the target, unless that is the character's own.</summary>
    public void CalcElevatedGetCloserPath(CharacterGo target, out CharacterGo.Path? path, out bool reachedNewPos)
    {
        var pathFinder = _character.LevelGo.PathFinder!;
        var from = LevelGo.ToPathFinderTile(_character.Position);
        var to = LevelGo.ToPathFinderTile(target.Position);
        // Starting at the character's own tile means that a skipped trace, when either tile is off
        // the grid, ends in a null path.
        var end = from;
        if (pathFinder.IsValidCoordinate(from) && pathFinder.IsValidCoordinate(to))
            pathFinder.TraceLine(from, to, false, ref end, false);
        path = end == from ? null : _character.FindPathTo(LevelGo.FromPathFinderTile(end));
        reachedNewPos = path?.optimized.Length > 1;
    }

    public override void DebugDraw()
    {
        if (!_hasCombatPosition)
            return;
        DebugTools.DrawCircle(_combatPositionPos, 12, DebugTools.neonYellow, 4);
        DebugTools.DrawLine(_character.Position, _combatPositionPos, DebugTools.grey70);
        DebugTools.DrawLine(_combatPositionTargetPos, _combatPositionPos, DebugTools.grey70);
    }
}
