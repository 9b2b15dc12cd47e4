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

        /// <summary>The last attack beside the one that is shown. It follows if that ends early, as when its target falls.</summary>
        public CharacterGo? SpareAttacker,
            SpareTarget;
        public float Importance,
            NextWeight,
            Age,
            Left,
            SinceLook,
            SinceSpare;

        public AttackPath.Bend Bend,
            NextBend;

        /// <summary>Where the arrow ends now, on its way to the end of <see cref="Bend"/>.</summary>
        public Vec2 End;

        public AttackPath? Path =>
            Left > 0 && Exists(Attacker) && Exists(Target) ? AttackPath.Between(Attacker, Target, Bend with { End = End }) : null;
    }

    // Seconds.
    private const float ShortestTime = 0.7f,
        TimeAfterBlow = 1.5f,
        TimeToGiveUp = 0.3f,
        TimeAfterLoss = 0.12f,
        TimeToRemember = 0.8f,
        TimeBetweenLooks = 0.2f;

    private const int FramesBetweenOffers = 4;

    /// <summary>Shares of the way to a better end in a second.</summary>
    private const float SpeedOfEnd = 9;

    private const float BossWeight = 4,
        DistanceOfOneWeight = 150,
        MostWeightOfDistance = 2,
        WeightOfLargeTarget = 1,
        WeightOfCover = 1.2f,
        WeightOfLargeCover = 6,
        WeightOfHiding = 4,
        WeightOfWrongEnd = 3,
        WeightOfPath = 0.25f,
        LargeRadius = 72,
        ReachOfAim = 200,
        EdgeOfView = 110;

    /// <summary>The spell cards cover what is lower, in halves of the view's height below its middle.</summary>
    private const float LowestInSight = 0.53f;

    /// <summary>The bars at the top cover whoever stands higher.</summary>
    private const float HighestInSight = 0.77f;

    private readonly Lane _friends,
        _foes;

    private int _frame;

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
        if (attacker != lane.Attacker)
            (lane.SpareAttacker, lane.SpareTarget, lane.SinceSpare) = (attacker, target, 0);
        var least = WeightToTakeOver(lane, attacker, target);
        if (lane.NextAttacker is not null)
            least = MathF.Max(least, lane.NextWeight);
        var weight = Importance(attacker, target);
        if (weight <= least)
            return;
        // What follows looks at all characters. An attack is prepared for many frames, so that one of a few is enough to replace another.
        if (lane.Left > 0 && (_frame + attacker.Object.Id) % FramesBetweenOffers != 0)
            return;
        weight -= CoverOf(attacker) + CoverOf(target);
        if (weight <= least)
            return;
        var path = AttackPath.FindClearest(attacker, target, (lane == _friends ? _foes : _friends).Path);
        weight -= path.Cost * WeightOfPath + (path.IsOnTarget ? 0 : WeightOfWrongEnd);
        if (weight <= least)
            return;
        lane.NextBend = path.Bend;
        lane.NextAttacker = attacker;
        lane.NextTarget = target;
        lane.NextWeight = weight;
    }

    /// <summary>Once a frame, after the characters.</summary>
    public void Update()
    {
        _frame++;
        _friends.Arrow.Release();
        _foes.Arrow.Release();
        Update(_friends);
        Update(_foes);
        LookForClearEnd(_friends, _foes.Path);
        LookForClearEnd(_foes, _friends.Path);
        Show(_friends);
        Show(_foes);
    }

    /// <summary>Whether the character hides those behind it, and isn't hidden by those before it.</summary>
    public static bool IsLarge(CharacterGo character) =>
        character.IsBoss
        || character.Def.ArcheType == ArcheType.Building
        || character.SizeComponent.Body.InscribedCircleRadius() >= LargeRadius;

    /// <summary>
    /// An attack that can be read well stays until its attacker had time for the next blow, unless an even better one comes. So the arrow
    /// doesn't jump about, and seldom has to lead into a heap.
    /// </summary>
    private static float WeightToTakeOver(Lane lane, CharacterGo attacker, CharacterGo target)
    {
        var isFree = lane.Left <= TimeToGiveUp || lane.Attacker == attacker && (lane.Target == target || lane.Age >= ShortestTime);
        return isFree ? float.MinValue
            : lane.Age >= ShortestTime ? lane.Importance
            : lane.Importance + BossWeight / 2;
    }

    private static float Importance(CharacterGo attacker, CharacterGo target) =>
        (attacker.IsBoss ? BossWeight : 0)
        + (IsLarge(target) ? WeightOfLargeTarget : 0)
        + MathF.Min(Vec2.Distance(attacker.Position, target.Position) / DistanceOfOneWeight, MostWeightOfDistance);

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

    /// <summary>How hard it is to make out somebody, since others stand around or before it.</summary>
    private static float CoverOf(CharacterGo character)
    {
        const float Aside = 70,
            Around = 60,
            BehindLarge = 300;
        var hidden = BodyInView.HiddenShareOf(character) * WeightOfHiding;
        if (IsLarge(character))
            return hidden;
        // In a block of ice one doesn't recognise anybody.
        var cover = character.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.Frozen) ? 2 * WeightOfCover + hidden : hidden;
        foreach (var other in character.LevelScene.Registry.AllCharacters)
        {
            if (other == character || other.IsDead())
                continue;
            var (aside, before) = (MathF.Abs(other.Position.x - character.Position.x), character.Position.y - other.Position.y);
            if (IsLarge(other))
            {
                if (before is > 0 and < BehindLarge && aside < other.SizeComponent.Body.InscribedCircleRadius())
                    cover += WeightOfLargeCover;
            }
            else if (aside < Aside && before is > -Around and < Aside)
                cover += WeightOfCover;
        }
        return cover;
    }

    private static bool CanAttack(CharacterGo character) =>
        !character.IsDead() && !character.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.BlockingSideEffects);

    /// <summary>Some abilities hide the character for a moment, and so does the end of a death.</summary>
    private static bool IsInSight(CharacterGo character) =>
        character.Visuals.IsVisible
        && CameraVisibilityTools.CharacterIsInCameraView(character, -EdgeOfView)
        && Camera.Main is { } camera
        && (character.Transform.Position.y - camera.Transform.Position.y) / camera.OrthoSize is > -LowestInSight and < HighestInSight;

    private void OfferSpare(Lane lane)
    {
        if (Exists(lane.SpareAttacker) && Exists(lane.SpareTarget) && !lane.SpareTarget.IsDead() && lane.SpareAttacker != lane.Attacker)
            Offer(lane.SpareAttacker, lane.SpareTarget);
        lane.SpareAttacker = lane.SpareTarget = null;
    }

    private void Update(Lane lane)
    {
        lane.Age += Clock.Delta;
        lane.Left -= Clock.Delta;
        lane.SinceSpare += Clock.Delta;
        if (lane.Left <= 0 && lane.NextAttacker is null && lane.SinceSpare < TimeToRemember)
            OfferSpare(lane);
        if (lane.NextAttacker is not null && lane.NextTarget is not null)
            TakeOver(lane, lane.NextAttacker, lane.NextTarget);
        lane.NextAttacker = lane.NextTarget = null;

        if (lane.Left > 0 && Exists(lane.Attacker) && Exists(lane.Target))
        {
            if (lane.Target.IsDead() || !CanAttack(lane.Attacker) || !IsInSight(lane.Attacker) || !IsInSight(lane.Target))
                lane.Left = MathF.Min(lane.Left, TimeAfterLoss);
            return;
        }
        lane.Left = 0;
        lane.Attacker = lane.Target = null;
    }

    private static void Show(Lane lane)
    {
        if (lane.Attacker is null || lane.Target is null)
            lane.Arrow.Hide();
        else
            lane.Arrow.Show(
                lane.Attacker,
                lane.Target,
                AttackPath.Between(lane.Attacker, lane.Target, lane.Bend with { End = lane.End }),
                lane.Age,
                lane.Left
            );
    }

    private static void TakeOver(Lane lane, CharacterGo attacker, CharacterGo target)
    {
        if (lane.Attacker != attacker || lane.Target != target)
        {
            lane.Age = lane.SinceLook = 0;
            lane.Bend = lane.NextBend;
            lane.End = lane.Bend.End;
        }
        lane.Attacker = attacker;
        lane.Target = target;
        lane.Importance = lane.NextWeight;
        lane.Left = TimeAfterBlow;
    }

    /// <summary>Somebody may step before the arrow's end, which then glides to another part of the target.</summary>
    private static void LookForClearEnd(Lane lane, AttackPath? other)
    {
        if (lane.Attacker is null || lane.Target is null)
            return;
        lane.SinceLook += Clock.Delta;
        if (lane.SinceLook >= TimeBetweenLooks)
        {
            lane.SinceLook = 0;
            lane.Bend = AttackPath.FindClearest(lane.Attacker, lane.Target, other, lane.Bend).Bend;
        }
        lane.End = Vec2.Lerp(lane.End, lane.Bend.End, MathF.Min(1, SpeedOfEnd * Clock.Delta));
    }
}
