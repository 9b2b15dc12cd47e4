using UiOwnerAttitude = CharacterGo.UiOwnerAttitude;

/// <summary>
/// Chooses which attacks players should see: in a crowd where everybody strikes, one arrow for each side tells who fights whom. A boss comes
/// before all others, then whoever strikes from afar, since those in a melee are seen anyway, and then those who stand free. An arrow stays
/// for as long as its attacker goes on, unless another attack can be read much better. Where two are alone, nobody needs an arrow.
/// </summary>
public sealed class AttackArrows
{
    private readonly record struct Attack(CharacterGo Attacker, CharacterGo Target, float Time, float Weight);

    /// <summary>One side's arrow, and the attacks that may follow it.</summary>
    private sealed class Lane(AttackArrow arrow)
    {
        public readonly AttackArrow Arrow = arrow;
        public readonly List<Attack> Others = [];
        public CharacterGo? Attacker,
            Target;
        public float Weight,
            Age,
            Left,
            SinceLook;

        /// <summary>Where the arrow ends, and where it glides to.</summary>
        public Vec2 End,
            BestEnd;

        public AttackPath? Path => Left > 0 && Exists(Attacker) && Exists(Target) ? AttackPath.Between(Attacker, Target, End) : null;
    }

    // Seconds.
    private const float TimeAfterBlow = 1.8f,
        TimeAfterLoss = 0.25f,
        TimeToRemember = 1,
        ShortestTime = 0.8f,
        TimeBetweenLooks = 0.2f;

    /// <summary>Shares of the distance to a better end in a second.</summary>
    private const float SpeedOfEnd = 9;

    private const float BossWeight = 6,
        DistanceOfOneWeight = 150,
        MostWeightOfDistance = 2,
        WeightOfIce = 2;

    /// <summary>How much better another attack must be: at once, and later.</summary>
    private const float WeightToInterrupt = 2,
        WeightToReplace = 1.5f;

    /// <summary>From so many fighters in sight on, arrows tell who means whom. A boss hides enough to count as many.</summary>
    private const int FightersToConfuse = 3;

    private const float LargeRadius = 72,
        ReachOfAim = 200,
        EdgeOfView = 110;

    /// <summary>The spell cards cover what is lower, in halves of the view's height below its middle.</summary>
    private const float LowestInSight = 0.53f;

    /// <summary>The bars at the top cover whoever stands higher.</summary>
    private const float HighestInSight = 0.64f;

    private readonly Lane _friends,
        _foes;

    private float _now;

    /// <summary>Fighters in this frame, counted up to <see cref="FightersToConfuse"/>.</summary>
    private int _inSight;

    /// <summary>Nobody needed an arrow in the last frame, so attacks that are on don't renew one.</summary>
    private bool _isClear;

    public AttackArrows(Transform parent)
    {
        _friends = new Lane(AttackArrow.Make(parent, SideColors.Own));
        _foes = new Lane(AttackArrow.Make(parent, SideColors.Opponent));
    }

    /// <summary>Whether the character hides those behind it, and isn't hidden by those before it.</summary>
    public static bool IsLarge(CharacterGo character) =>
        character.IsBoss
        || character.Def.ArcheType == ArcheType.Building
        || character.SizeComponent.Body.InscribedCircleRadius() >= LargeRadius;

    /// <summary>Once a frame for each living character, before <see cref="Update()"/>.</summary>
    public void Watch(CharacterGo character)
    {
        if (_inSight < FightersToConfuse && IsInSight(character))
            _inSight += character.IsBoss ? FightersToConfuse : 1;
        if (character.CurrentAct is not AttackActBase { TimeToPower: > 0 } attack)
            return;
        var target = attack.AimedCharacter ?? (character.IsBoss ? NearestToAim(character, attack.ReceivedAim) : null);
        if (Exists(target))
            Offer(character, target);
    }

    /// <summary>Takes note of an attack that is on, or has just struck.</summary>
    public void Offer(CharacterGo attacker, CharacterGo target)
    {
        if (_isClear || !IsOpponent(attacker, target) || target.IsDead())
            return;
        var lane = attacker.UiOwnershipAttitude == UiOwnerAttitude.Friendly ? _friends : _foes;
        if (lane.Attacker == attacker && lane.Target == target)
        {
            lane.Left = TimeAfterBlow;
            return;
        }
        // A blow may strike many.
        if (lane.Attacker == attacker && lane.Age >= ShortestTime && lane.Left < TimeAfterBlow)
            lane.Left = MathF.Min(lane.Left, TimeAfterLoss);
        var others = lane.Others;
        for (var i = 0; i < others.Count; i++)
        {
            if (others[i].Attacker != attacker || others[i].Target != target)
                continue;
            // The next blow may be seen better.
            var isNext = _now - others[i].Time > TimeBetweenLooks;
            others[i] = others[i] with { Time = _now, Weight = isNext ? Importance(attacker, target) : others[i].Weight };
            return;
        }
        // Until somebody looks closer, it counts as if both stood alone.
        others.Add(new Attack(attacker, target, _now, Importance(attacker, target)));
    }

    /// <summary>Once a frame, after the characters.</summary>
    /// <param name="isOver">Whether the winners cheer already, though some of the others may still stand.</param>
    public void Update(bool isOver)
    {
        _isClear = isOver || _inSight < FightersToConfuse;
        _now += Clock.Delta;
        _friends.Arrow.Release();
        _foes.Arrow.Release();
        Update(_friends, _foes.Path);
        Update(_foes, _friends.Path);
        _inSight = 0;
    }

    /// <summary>Allies and what they summon have teams of their own.</summary>
    private static bool IsOpponent(CharacterGo attacker, CharacterGo other) =>
        CombatMaths.IsTeamInMask(other.Team, attacker.GetOpponentTeamMask());

    private static float Importance(CharacterGo attacker, CharacterGo target) =>
        (attacker.IsBoss ? BossWeight : 0)
        + MathF.Min(Vec2.Distance(attacker.Position, target.Position) / DistanceOfOneWeight, MostWeightOfDistance)
        // In a block of ice one doesn't recognise anybody.
        - (target.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.Frozen) ? WeightOfIce : 0);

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
                IsOpponent(attacker, other)
                && !other.IsDead()
                && (nearest is null || MathTools.DistanceSq(other.Position, place) < MathTools.DistanceSq(nearest.Position, place))
            )
                nearest = other;
        }
        return nearest;
    }

    private void Update(Lane lane, AttackPath? other)
    {
        lane.Age += Clock.Delta;
        lane.Left -= Clock.Delta;
        if (lane.Left <= 0 || !Exists(lane.Attacker) || !Exists(lane.Target))
        {
            lane.Left = 0;
            lane.Attacker = lane.Target = null;
        }
        else if (_isClear || !IsOn(lane.Attacker, lane.Target))
            lane.Left = MathF.Min(lane.Left, TimeAfterLoss);

        if (!_isClear)
            LookForBetter(lane, other);
        if (lane.Attacker is null || lane.Target is null)
        {
            lane.Arrow.Hide();
            return;
        }
        LookForClearEnd(lane, other);
        lane.Arrow.Show(lane.Attacker, lane.Target, AttackPath.Between(lane.Attacker, lane.Target, lane.End), lane.Age, lane.Left);
    }

    /// <summary>Looks closer at one attack a frame, the most promising one.</summary>
    private void LookForBetter(Lane lane, AttackPath? other)
    {
        var others = lane.Others;
        var best = -1;
        var least = WeightToBeat(lane);
        for (var i = others.Count - 1; i >= 0; i--)
        {
            if (_now - others[i].Time > TimeToRemember)
            {
                others[i] = others[^1];
                others.RemoveAt(others.Count - 1);
                if (best == others.Count)
                    best = i;
            }
            else if (others[i].Weight > least && IsOn(others[i].Attacker, others[i].Target))
            {
                best = i;
                least = others[i].Weight;
            }
        }
        if (best < 0)
            return;
        var attack = others[best];
        var choice = AttackPath.FindClearest(attack.Attacker, attack.Target, other);
        var weight = Importance(attack.Attacker, attack.Target) - choice.Cost;
        others[best] = attack with { Weight = weight };
        if (weight <= WeightToBeat(lane))
            return;
        others.RemoveAt(best);
        (lane.Attacker, lane.Target, lane.Weight) = (attack.Attacker, attack.Target, weight);
        lane.End = lane.BestEnd = choice.End;
        lane.Left = TimeAfterBlow - (_now - attack.Time);
        lane.Age = lane.SinceLook = 0;
    }

    private static float WeightToBeat(Lane lane) =>
        lane.Left <= TimeAfterLoss ? float.MinValue
        : lane.Age < AttackArrow.FadeTime ? lane.Weight
        : lane.Weight + (lane.Age < ShortestTime ? WeightToInterrupt : WeightToReplace);

    /// <summary>Somebody may step before the arrow's end, which then glides to another part of the target.</summary>
    private static void LookForClearEnd(Lane lane, AttackPath? other)
    {
        lane.SinceLook += Clock.Delta;
        if (lane.SinceLook >= TimeBetweenLooks)
        {
            lane.SinceLook = 0;
            var choice = AttackPath.FindClearest(lane.Attacker!, lane.Target!, other, lane.BestEnd);
            lane.BestEnd = choice.End;
            lane.Weight = Importance(lane.Attacker!, lane.Target!) - choice.Cost;
        }
        lane.End = Vec2.Lerp(lane.End, lane.BestEnd, MathF.Min(1, SpeedOfEnd * Clock.Delta));
    }

    private static bool IsOn(CharacterGo attacker, CharacterGo target) =>
        Exists(attacker)
        && Exists(target)
        && !target.IsDead()
        && !attacker.IsDead()
        && !attacker.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.BlockingSideEffects)
        && IsInSight(attacker)
        && IsInSight(target);

    /// <summary>Some abilities hide the character for a moment, and so does the end of a death.</summary>
    private static bool IsInSight(CharacterGo character) =>
        character.Visuals.IsVisible
        && CameraVisibilityTools.CharacterIsInCameraView(character, -EdgeOfView)
        && Camera.Main is { } camera
        && (character.Transform.Position.y - camera.Transform.Position.y) / camera.OrthoSize is > -LowestInSight and < HighestInSight;
}
