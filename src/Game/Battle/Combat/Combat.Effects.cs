/*
 * Carries out the extra effects of a power that hits: moving the target, harvesting, changing a
 * character's size and casting a follow-up spell. Each of these steps reads the same parcel,
 * checks whether the power defines its effect and returns without doing anything if not. The work
 * itself is handed to components of the characters or the spell, or to the scene, and no step
 * returns a result or depends on another one.
 */
using static CombatMaths;

// What a power does besides damage, healing and side effects.
public partial class Combat
{
    /// <summary>Knocks the target back or, failing that, pulls it.</summary>
    private static void Displace(in ResolvePowerParcel hit, CharacterGo target, PowerDef power)
    {
        // A trapped target, or an elevated one that the power cannot knock back, falls through to
        // the pull below, so a power that defines both still moves it.
        if (
            power.KnockBackDistance != 0
            && !target.SideEffectComponent.HasSideEffect(SideEffectId.Trapped)
            && (!target.IsElevated || power.CanKnockBackElevated)
        )
        {
            target.Impacts.TriggerImpact(
                KnockBackDirection(hit, target, power.KnockBackDirection),
                power.KnockBackDistance,
                power.KnockBackSpeed
            );
            return;
        }
        // A pull that lasts no time counts as none.
        if (power.PullPower is not { Time: > 0 } pull)
            return;

        // Pulls towards the attacker only if the power asks for it and there is one. Otherwise the
        // aimed position is the centre.
        var towards = pull.TargetIsSourceCharacter && hit.Attacker is not null ? hit.Attacker.Position : hit.Aim.Position;
        switch (pull.PullType)
        {
            case PullType.Percentage:
                target.Pulls.TriggerPullPercentage(towards, pull.Time, pull.Percent, PullComponent.DefaultCollisionParams);
                break;
            case PullType.Constant:
                target.Pulls.TriggerPull(
                    towards,
                    pull.Time,
                    pull.Speed,
                    PullComponent.DefaultCollisionParams,
                    PullComponent.PullRequest.PullType.ConstantSpeed
                );
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(power), pull.PullType, "Unknown pull type");
        }
    }

    private static Vec2 KnockBackDirection(in ResolvePowerParcel hit, CharacterGo target, DirectionType type)
    {
        var direction = hit.Aim.Direction;
        var fromAim = target.Position - hit.Aim.Position;
        var side = MathTools.PerpCw(direction);
        // ClosestSide pushes the target out to the side of the aim line on which it stands: with
        // direction (1, 0) and the target at (5, 3) from the aim position, the result is (0, 1).
        // Angle pushes away from the aim position, but a target practically on it has no usable
        // angle and takes the aim's direction.
        return type switch
        {
            DirectionType.Same => direction,
            DirectionType.ClosestSide => Vec2.Dot(fromAim, side) > 0 ? side : -side,
            DirectionType.Angle => (fromAim.SqrLength < Vec2.MinLength * Vec2.MinLength ? direction : fromAim).Normalized,
            DirectionType.SourceCharacterAngle => (hit.Attacker is null ? direction : target.Position - hit.Attacker.Position).Normalized,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Unknown knock-back direction"),
        };
    }

    private static void Harvest(in ResolvePowerParcel hit, PowerDef power, float damage)
    {
        if (power.Harvest is not { IsEnabled: true } || hit.Target is null)
            return;
        // Only the tags in this mask are passed on to what the harvest sets off.
        var tags = hit.PowerTags & PowerTags.RecursivePowerTagMask;
        var spell = Exists(hit.AttackerSpell) ? hit.AttackerSpell : null;
        // The attacker's harvest component takes precedence over the spell's, and the return keeps
        // one hit from being harvested by both.
        if (hit.Attacker?.Harvest is { } byCharacter)
        {
            byCharacter.Harvest(power, hit.Target, damage, tags, hit.PowerCluster);
            return;
        }
        if (spell?.Harvest is { } bySpell)
        {
            bySpell.Harvest(power, hit.Target, damage, tags, hit.PowerCluster);
            return;
        }
        // Reached if neither has a harvest component. Both errors are logged if both exist, and
        // none if there is neither an attacker nor a spell.
        if (hit.Attacker is not null)
            Log.Combat.Error($"Character {hit.Attacker.TypeId} is not able to perform harvest");
        if (spell is not null)
            Log.Combat.Error($"Spell {spell.SpellDef.Id} is not able to perform harvest");
    }

    private static void ApplyScaling(in ResolvePowerParcel hit, PowerDef power)
    {
        if (power.Scaling is not { IsEnabled: true } scaling)
            return;
        // Any other scaling target gives null and changes nothing.
        var character = scaling.ApplyScalingTo switch
        {
            ScaleDef.ScalingTarget.Target => hit.Target,
            ScaleDef.ScalingTarget.Self => hit.Attacker,
            _ => null,
        };
        // Dead or inactive characters keep their size, as do those that do not use dynamic
        // scaling.
        if (character is not null && character.IsActiveAndNotDead() && character.SizeComponent.UsesDynamicScaling)
            character.SizeComponent.ApplyDynamicScaleChange(scaling.ScaleAbs);
    }

    private void CastFollowUpSpell(in ResolvePowerParcel hit, PowerDef power)
    {
        // A spell id of 0 means no follow-up. The caster has to be a character, so a hit without
        // an attacker casts nothing.
        if (power.SpellId == 0 || hit.Attacker is not { } caster || !Holds(power.SpellConditions, hit.Target))
            return;
        // Without a valid target id the list is empty, so the spell is not given an invalid id as
        // a target.
        List<SyncedObjectId> targets = IdOf(hit.Target) == SyncedObjectId.Invalid ? [] : [IdOf(hit.Target)];
        _scene.SpawnCharacterSpell(
            caster,
            power.SpellId,
            power.SpellModIds,
            hit.Aim,
            targets,
            hit.PowerTags & PowerTags.RecursivePowerTagMask,
            caster.LevelStruct,
            FollowType.None
        );
    }

    /// <summary>
    /// HasTarget accepts a dead target too. One that is inactive but not dead meets neither
    /// HasTargetAlive nor HasTargetDead. Values not listed here set no condition.
    /// </summary>
    private static bool Holds(SpellConditions condition, CharacterGo? target) =>
        condition switch
        {
            SpellConditions.NoTarget => target is null,
            SpellConditions.HasTarget => target is not null,
            SpellConditions.HasTargetAlive => target is not null && target.IsActiveAndNotDead(),
            SpellConditions.HasTargetDead => target is not null && target.IsDead(),
            _ => true,
        };
}
