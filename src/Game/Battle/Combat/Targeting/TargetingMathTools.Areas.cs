/*
 * Works out where to centre an area effect and how far to lead a moving target. For damage,
 * CalcInterception predicts where targets will be, and BestDamageSample tries points around the
 * main target's prediction. For healing, HealingCandidates collects the allies in range, and
 * BestHealingSample tries points on a ring around each of them; CalcBestHealingTarget uses the
 * same candidates to pick a single ally. The circle searches sample only when there are at least
 * two characters to cover. Nothing is kept between calls: results go out through ref parameters.
 */
using GameplayQuery;
using static TargetingMathTools.TargetEvalResult.StateType;
using TeamId = CombatMaths.TeamId;

// Where to centre a damaging or a healing circle.
public static partial class TargetingMathTools
{
    /// <summary>
    /// Neighbouring points are 360 / 8 = 45 degrees apart. The damage search tries 9 points, as it
    /// adds the anchor, but the healing search tries 8 for each candidate and runs an area query
    /// for each point, so a higher value costs most there.
    /// </summary>
    private const int SamplesPerRing = 8;

    /// <summary>Where a shot that leaves after a delay meets a moving target. The confidence scales the lead during the flight.</summary>
    public static Vec2 CalcInterception(
        CharacterGo source,
        CharacterGo target,
        float lookAheadSpeed,
        float lookAheadDelay,
        float confidence
    )
    {
        var velocity = target.GetOverallDirectionAndSpeed();
        // What can't move reports its facing as its velocity, which a slow shot would lead by the whole distance.
        if (lookAheadSpeed <= 0 || velocity.SqrLength == 0 || !target.HasLocomotion())
            return target.Position;

        // The movement during the delay is added in full; confidence scales only the part after
        // the launch.
        var atLaunch = target.Position + velocity * lookAheadDelay;
        var toSource = source.Position - atLaunch;
        // The shot meets the target at the time t when |d + v t| = s t, where d leads from the
        // source to the target at launch. Squared, this is a t² + b t + c = 0. For a target 10
        // away that approaches at 2 and a shot of speed 8, a = 4 - 64 = -60, b = -40 and c = 100.
        // That gives t = 1, and they meet 8 from the source.
        var a = velocity.SqrLength - lookAheadSpeed * lookAheadSpeed;
        var b = -2 * Vec2.Dot(toSource, velocity);
        var c = toSource.SqrLength;
        var time = MathF.Abs(a) <= 0.001f ? c / (-2 * b) : FlightTime(a, b, c);
        // With equal speeds and a target that moves straight across the line of fire, b is 0 and
        // the division is not finite. Then only the movement during the delay is led.
        return float.IsFinite(time) ? atLaunch + velocity * time * confidence : atLaunch;
    }

    /// <summary>Centres a circle near the current or closest target so that it covers the most predicted positions.</summary>
    public static bool CalcBestAoeDamageTargetPos(
        CharacterGo character,
        ref Vec2 targetPos,
        float range,
        float aoeRadius,
        float lookAheadSpeed,
        float lookAheadDelay,
        TeamId includeTeamMask,
        bool onSamePathfinder,
        ref TargetEvalResult evalResult,
        Query validTargets
    )
    {
        // Without an anchor the outputs point at the character itself, and false tells the caller
        // not to count on them.
        if (FindAnchor(character, validTargets, range, includeTeamMask, true) is not { } anchorTarget)
        {
            targetPos = character.Position;
            evalResult = Result(Fallback, null, targetPos, character.Forward, 0);
            return false;
        }

        var anchor = CalcInterception(character, anchorTarget, lookAheadSpeed, lookAheadDelay, 1);
        var nearby = new List<CharacterGo>();
        // Gathered by present position but kept by predicted position, so this circle is wider, to
        // include targets that are about to move in. An aoeRadius of 5 gathers within 20 and keeps
        // predictions within 9 of the anchor. As 1.8 radii are less than a diameter, one circle
        // can cover the anchor and any one of those kept.
        GetAllCharactersInArea(validTargets, anchor, 4 * aoeRadius, includeTeamMask, nearby, true);
        nearby.RemoveAll(other => MathTools.DistanceSq(Predict(other), anchor) > MathTools.Sq(1.8f * aoeRadius));
        if (nearby.Count >= 2)
        {
            (targetPos, var hits) = BestDamageSample(character, anchor, aoeRadius, nearby.ConvertAll(Predict), onSamePathfinder);
            evalResult = Result(Succeeded, null, targetPos, DirectionTo(character, targetPos), hits);
            return true;
        }

        // With fewer than two targets the centre moves from the anchor toward the character by a
        // quarter of the radius: at a distance of 10 and a radius of 4 it lies at 9. Max keeps the
        // distance from going below 0 for a very close target.
        targetPos = MathTools.CapAtDistFromSource(
            character.Position,
            anchor,
            MathF.Max(0, Vec2.Distance(character.Position, anchor) - 0.25f * aoeRadius)
        );
        // nearby can be empty in spite of an anchor, because the current target need not be among
        // validTargets. targetPos is still set then, but the result is a fallback. Reachability
        // matters only if the caller asks for it.
        var success = nearby.Count == 1 && (!onSamePathfinder || IsPositionReachableForSpecials(targetPos, character));
        evalResult = Result(
            success ? Succeeded : Fallback,
            nearby.FirstOrDefault(),
            targetPos,
            DirectionTo(character, targetPos),
            nearby.Count
        );
        return success;

        Vec2 Predict(CharacterGo other) => CalcInterception(character, other, lookAheadSpeed, lookAheadDelay, 1);
    }

    /// <summary>Centres a circle so that it covers the most missing health.</summary>
    public static bool CalcBestAoeHealingTargetPos(
        CharacterGo character,
        ref Vec2 targetPos,
        float range,
        float aoeRadius,
        TeamId includeTeamMask,
        bool canTargetSelf,
        bool shouldRemoveCharactersWithFullHealth,
        ref TargetEvalResult evalResult,
        Query validTargets
    )
    {
        var candidates = HealingCandidates(
            character,
            range,
            includeTeamMask,
            validTargets,
            canTargetSelf,
            shouldRemoveCharactersWithFullHealth
        );
        // The flag for full health also takes out buildings, even damaged ones.
        if (shouldRemoveCharactersWithFullHealth)
            candidates.RemoveAll(IsBuilding);
        // With nobody left to heal, a character that may target itself does so, and that is a
        // success with 0 hits. Otherwise the search fails. The direction is zero, as the centre is
        // the character's own position.
        if (candidates.Count == 0)
        {
            targetPos = character.Position;
            evalResult = Result(canTargetSelf ? Succeeded : Failed, canTargetSelf ? character : null, targetPos, Vec2.Zero, 0);
            return canTargetSelf;
        }

        // One candidate is covered by centring on it, so sampling is skipped. With several, the
        // result names no single target.
        var only = candidates.Count == 1 ? candidates[0] : null;
        (targetPos, var hits) = only is not null
            ? (only.Position, 1)
            : BestHealingSample(character, candidates, aoeRadius, includeTeamMask, validTargets);
        evalResult = Result(Succeeded, only, targetPos, DirectionTo(character, targetPos), hits);
        return true;
    }

    /// <summary>Picks the ally that misses the most hit points, or the character itself if there is none.</summary>
    public static bool CalcBestHealingTarget(
        CharacterGo character,
        ref CharacterGo? target,
        float range,
        TeamId includeTeamMask,
        Query validTargets,
        bool canTargetSelf,
        bool shouldRemoveCharactersWithFullHealth
    )
    {
        var candidates = HealingCandidates(
            character,
            range,
            includeTeamMask,
            validTargets,
            canTargetSelf,
            shouldRemoveCharactersWithFullHealth
        );
        candidates.RemoveAll(IsBuilding);
        var neediest = candidates.MaxBy(candidate => candidate.HealthMissing);
        // A lone candidate is taken even at full health, but among several the neediest must miss
        // something. Allies that miss 0 and 40 give the second one, while two that miss 0 give the
        // character. On an empty list MaxBy gives null, which also leads to the character.
        target = neediest is not null && (candidates.Count == 1 || neediest.HealthMissing > 0) ? neediest : character;
        return candidates.Count > 0 || canTargetSelf;
    }

    /// <summary>The smallest root of a t² + b t + c that is not negative; 0 if the target cannot be caught.</summary>
    private static float FlightTime(float a, float b, float c)
    {
        var root = MathF.Sqrt(MathF.Abs(b * b - 4 * a * c));
        // Divides by 2a, so a must not be close to 0. CalcInterception calls this only if |a| is
        // above 0.001.
        var first = -(b + root) / (2 * a);
        var second = -(b - root) / (2 * a);
        // A negative time lies in the past and is passed over: for a = -60, b = -40 and c = 100
        // the roots are 1 and about -1.67, so the result is 1. If both are negative it is 0, which
        // means no lead for the flight.
        return first < 0 ? MathF.Max(second, 0)
            : second < 0 ? first
            : MathF.Min(first, second);
    }

    // Samples on the caster's side of the anchor score higher: that is where the targets are heading.
    private static (Vec2 Center, int Hits) BestDamageSample(
        CharacterGo character,
        Vec2 anchor,
        float radius,
        List<Vec2> predictions,
        bool mustBeReachable
    )
    {
        var back = (character.Position - anchor).Normalized;
        var best = (anchor, 0);
        float bestScore = 0;
        // Index -1 stands for the anchor itself. It is tried first, and since only a higher score
        // replaces the best, it wins ties against the ring.
        for (var i = -1; i < SamplesPerRing; i++)
        {
            var sample = i < 0 ? anchor : OnRing(anchor, 0.9f * radius, i);
            var hits = predictions.Count(position => MathTools.DistanceSq(position, sample) <= radius * radius);
            // The factor runs from 1 to 2. Two hits from a point straight toward the character
            // score 4 and beat three hits from the far side, which score 3.
            var score = hits * (1 + MathF.Max(0, Vec2.Dot(back, (sample - anchor).Normalized)));
            // Reachability is tested last and so only for samples that would take the lead. A
            // sample without hits scores 0 and cannot win.
            if (score <= bestScore || (mustBeReachable && !IsPositionReachableForSpecials(sample, character)))
                continue;
            bestScore = score;
            best = (sample, hits);
        }
        return best;
    }

    private static List<CharacterGo> HealingCandidates(
        CharacterGo character,
        float range,
        TeamId teams,
        Query validTargets,
        bool canTargetSelf,
        bool onlyWounded
    )
    {
        var candidates = new List<CharacterGo>();
        GetAllCharactersInArea(validTargets, character.Position, range, teams, candidates, true);
        // The area search can return the character itself, which is removed here unless it may be
        // a target. Only a health of exactly 1 counts as unhurt.
        candidates.RemoveAll(candidate => (candidate == character && !canTargetSelf) || (onlyWounded && candidate.HealthNormalised == 1));
        return candidates;
    }

    private static (Vec2 Center, int Hits) BestHealingSample(
        CharacterGo character,
        List<CharacterGo> candidates,
        float radius,
        TeamId teams,
        Query validTargets
    )
    {
        var best = (Center: character.Position, Hits: 0);
        float bestScore = 0;
        var healed = new List<CharacterGo>();
        foreach (var candidate in candidates)
        {
            // Bookings are known only to the server's level. There, allies that are booked to die
            // get no samples around them; elsewhere the test is skipped.
            if (character.LevelScene is ServerLevelScene server && server.Combat.IsBookedToDie(candidate))
                continue;
            for (var i = 0; i < SamplesPerRing; i++)
            {
                // The ring has the full radius, so the candidate sits on the rim of each circle
                // and the rest of the circle reaches out toward other allies.
                var sample = OnRing(candidate.Position, radius, i);
                healed.Clear();
                // Drawn from validTargets and not from the candidates, so allies at full health
                // are found too. They add 0 to the score but count in a tie. Allies at 0.5 and 0.7
                // of their health score 0.5 + 0.3 = 0.8.
                GetAllCharactersInArea(validTargets, sample, radius, teams, healed, true);
                var score = healed.Sum(ally => 1 - ally.HealthNormalised);
                // At equal scores the circle with more characters wins. If nobody in reach misses
                // health, no sample is accepted and the result stays at the character's position
                // with 0 hits.
                if (score <= 0 || score < bestScore || (score == bestScore && healed.Count <= best.Hits))
                    continue;
                bestScore = score;
                // For exactly two allies the midpoint replaces the sample, which leaves both
                // equally far from the centre instead of one on the rim.
                best = (healed is [var one, var other] ? (one.Position + other.Position) / 2 : sample, healed.Count);
            }
        }
        return best;
    }

    /// <summary>
    /// Turns an index into an angle in equal steps: with 8 samples, index 2 is 2 * 360 / 8 = 90
    /// degrees.
    /// </summary>
    private static Vec2 OnRing(Vec2 center, float radius, int index) => center + MathTools.FromAngle(index * 360f / SamplesPerRing, radius);
}
