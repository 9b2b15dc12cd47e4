using UiOwnerAttitude = CharacterGo.UiOwnerAttitude;

/// <summary>
/// Chooses which attacks players should see: in a crowd where everybody strikes, one arrow for each side tells who fights whom. A blow of a
/// boss comes before all others, and then whoever strikes from afar, since those in a melee are seen anyway.
/// </summary>
public sealed class AttackArrows
{
    /// <summary>One side's arrow, and the best attack that may follow it.</summary>
    private sealed class Lane(AttackArrow arrow)
    {
        public readonly AttackArrow Arrow = arrow;
        public CharacterGo? Attacker,
            Target,
            NextAttacker,
            NextTarget;
        public float Importance,
            NextWeight,
            Age,
            Left;
    }

    // Seconds.
    private const float ShortestTime = 0.7f,
        TimeAfterBlow = 1.5f,
        TimeAfterLoss = 0.2f,
        TimeAfterKill = 1;

    private const float BossWeight = 4,
        DistanceOfOneWeight = 150,
        WeightOfCover = 1,
        ReachOfAim = 200,
        EdgeOfView = 110;

    /// <summary>The spell cards cover what is lower, in halves of the view's height below its middle.</summary>
    private const float LowestInSight = 0.53f;

    private readonly Lane _friends,
        _foes;

    public AttackArrows(Transform parent)
    {
        _friends = new Lane(AttackArrow.Make(parent, SideColors.Own));
        _foes = new Lane(AttackArrow.Make(parent, SideColors.Opponent));
    }

    /// <summary>Once a frame for each living character, before <see cref="Update()"/>.</summary>
    public void Watch(CharacterGo character)
    {
        if (character.CurrentAct is not AttackActBase { TimeToPower: > 0 } attack)
            return;
        var target = attack.AimedCharacter ?? (character.IsBoss ? NearestToAim(character, attack.ReceivedAim) : null);
        if (Exists(target))
            Offer(character, target);
    }

    /// <summary>
    /// The attack is shown if it is the best of its side, and if the last one has been seen for long enough or is far less important.
    /// </summary>
    public void Offer(CharacterGo attacker, CharacterGo target)
    {
        if (attacker.Team == target.Team || !CanAttack(attacker) || !IsInSight(attacker) || !IsInSight(target))
            return;
        var lane = attacker.UiOwnershipAttitude == UiOwnerAttitude.Friendly ? _friends : _foes;
        var weight = Importance(attacker, target);
        var goesOn = lane.Attacker == attacker && lane.Target == target;
        var isFree = lane.Left <= 0 || lane.Age >= ShortestTime;
        if (!goesOn && !isFree && weight < lane.Importance + BossWeight / 2)
            return;
        if (lane.NextAttacker is not null && weight <= lane.NextWeight)
            return;
        // Looks at all characters, so it comes last.
        if (!HiddenFighters.IsLarge(target))
            weight -= CountBefore(target) * WeightOfCover;
        if (lane.NextAttacker is not null && weight <= lane.NextWeight)
            return;
        lane.NextAttacker = attacker;
        lane.NextTarget = target;
        lane.NextWeight = weight;
    }

    /// <summary>Once a frame, after the characters.</summary>
    public void Update()
    {
        _friends.Arrow.Release();
        _foes.Arrow.Release();
        Update(_friends);
        Update(_foes);
        var areOpposed = AreOpposed(_friends, _foes);
        Show(_friends, areOpposed);
        Show(_foes, areOpposed);
    }

    /// <summary>Whether the two arrows would lie on each other: they share an end, and one points back along the other.</summary>
    private static bool AreOpposed(Lane one, Lane other)
    {
        const float Opposite = -0.96f;
        if (one.Attacker is null || one.Target is null || other.Attacker is null || other.Target is null)
            return false;
        Vec2 direction = (one.Target.Position - one.Attacker.Position).Normalized,
            back = (other.Target.Position - other.Attacker.Position).Normalized;
        return (one.Target == other.Attacker || one.Attacker == other.Target) && Vec2.Dot(direction, back) < Opposite;
    }

    private static float Importance(CharacterGo attacker, CharacterGo target) =>
        (attacker.IsBoss ? BossWeight : 0) + Vec2.Distance(attacker.Position, target.Position) / DistanceOfOneWeight;

    /// <summary>Whom a blow at a place, or along a direction, is likely to hit.</summary>
    private static CharacterGo? NearestToAim(CharacterGo attacker, in AimResult aim)
    {
        if (!aim.IsValid())
            return null;
        var place =
            Vec2.Distance(aim.Position, attacker.Position) > 1 ? aim.Position : attacker.Position + aim.Direction.Normalized * ReachOfAim;
        CharacterGo? nearest = null;
        foreach (var other in attacker.LevelScene.Registry.AllCharacters)
        {
            if (
                other.Team != attacker.Team
                && !other.IsDead()
                && (nearest is null || MathTools.DistanceSq(other.Position, place) < MathTools.DistanceSq(nearest.Position, place))
            )
                nearest = other;
        }
        return nearest;
    }

    /// <summary>How many stand so close before somebody that they hide much of the body.</summary>
    private static int CountBefore(CharacterGo character)
    {
        const float Aside = 40,
            Before = 70;
        var count = 0;
        foreach (var other in character.LevelScene.Registry.AllCharacters)
        {
            var (aside, before) = (other.Position.x - character.Position.x, character.Position.y - other.Position.y);
            if (before is > 0 and < Before && MathF.Abs(aside) < Aside && !other.IsDead())
                count++;
        }
        return count;
    }

    private static bool CanAttack(CharacterGo character) =>
        !character.IsDead() && !character.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.BlockingSideEffects);

    /// <summary>Some abilities hide the character for a moment, and so does the end of a death.</summary>
    private static bool IsInSight(CharacterGo character) =>
        character.Visuals.IsVisible
        && CameraVisibilityTools.CharacterIsInCameraView(character, -EdgeOfView)
        && Camera.Main is { } camera
        && character.Transform.Position.y > camera.Transform.Position.y - LowestInSight * camera.OrthoSize;

    private void Update(Lane lane)
    {
        lane.Age += Clock.Delta;
        lane.Left -= Clock.Delta;
        if (lane.NextAttacker is not null && lane.NextTarget is not null)
            TakeOver(lane, lane.NextAttacker, lane.NextTarget);
        lane.NextAttacker = lane.NextTarget = null;

        if (lane.Left > 0 && Exists(lane.Attacker) && Exists(lane.Target))
        {
            // The arrow stays while the victim falls, so that one sees who struck it down.
            if (lane.Target.IsDead())
                lane.Left = MathF.Min(lane.Left, TimeAfterKill);
            if (!CanAttack(lane.Attacker) || !IsInSight(lane.Attacker) || !IsInSight(lane.Target))
                lane.Left = MathF.Min(lane.Left, TimeAfterLoss);
            return;
        }
        lane.Left = 0;
        lane.Attacker = lane.Target = null;
    }

    private static void Show(Lane lane, bool isReturned)
    {
        if (lane.Attacker is null || lane.Target is null)
            lane.Arrow.Hide();
        else
            lane.Arrow.Show(lane.Attacker, lane.Target, lane.Age, lane.Left, isReturned);
    }

    private static void TakeOver(Lane lane, CharacterGo attacker, CharacterGo target)
    {
        if (lane.Attacker != attacker || lane.Target != target)
            lane.Age = 0;
        lane.Attacker = attacker;
        lane.Target = target;
        lane.Importance = Importance(attacker, target);
        lane.Left = TimeAfterBlow;
    }
}
