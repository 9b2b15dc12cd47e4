/*
 * Finds where a player's spell should be cast and which characters it is expected to reach.
 * DoSpellAimAssist settles the area, the teams and the living candidates, then tries the aim rules
 * in order until one gives a valid result. ResolveSpellAimAssistSingle sends each rule either to
 * AimSpellAtBestTarget, which filters and sorts single characters, or to AimSpellAtMostTargets,
 * which ranks clusters and tests their positions. Rules come from the caller, else from the spell,
 * else from the shared defaults. If no rule works, the result stays invalid.
 */
using GameplayQuery;
using Selection = AimAssistDef.TargetSelectionType;
using SortingType = AimAssistDef.SortingType;

// Aims a player's spell card, for bots and auto-play.
public static partial class Targeting
{
    public readonly struct SpellAimResultWrapper(AimResult aim, List<CharacterGo>? predictedTargets, bool isValid)
    {
        /// <summary>
        /// The default value has IsValid false and no predicted targets, so the other fields mean
        /// something only once IsValid has been checked.
        /// </summary>
        public static readonly SpellAimResultWrapper Invalid = default;

        public readonly bool IsValid = isValid;
        public readonly AimResult AimResult = aim;
        public readonly List<CharacterGo>? PredictedTargets = predictedTargets;
    }

    // The rules of spells that have none of their own. Shared: copy before changing.
    public static readonly AimAssistDef[] SingleTargetDamageSpellAim =
    [
        new() { Selection = Selection.BestSingleTarget, Prioritize = SortingType.HighestMaxHealth },
    ];
    public static readonly AimAssistDef[] MultiTargetDamageSpellAim = [new() { Selection = Selection.MaximizeTargetCount }];
    public static readonly AimAssistDef[] SingleTargetHealSpellAim =
    [
        new() { Selection = Selection.BestSingleTarget, Prioritize = SortingType.MostHealthLostAbs },
    ];
    public static readonly AimAssistDef[] MultiTargetHealSpellAim =
    [
        new() { Selection = Selection.MaximizeTargetCount, Prioritize = SortingType.MostHealthLostAbs },
    ];

    /// <summary>
    /// Passing no area and no rules makes the other overload take both from the spell.
    /// </summary>
    public static void DoSpellAimAssist(
        SpellDef spell,
        Query? validTargets,
        PlayerGo player,
        float lookAheadTime,
        ref SpellAimResultWrapper results
    ) => DoSpellAimAssist(spell, CatchArea.None, null, validTargets, player, lookAheadTime, ref results);

    /// <summary>The default rules follow the spell's own area, even when another one is given.</summary>
    public static void DoSpellAimAssist(
        SpellDef spell,
        CatchArea catchAreaOverride,
        AimAssistDef[]? aimAssistOverrides,
        Query? validTargets,
        PlayerGo player,
        float lookAheadTime,
        ref SpellAimResultWrapper results
    )
    {
        var area = catchAreaOverride.IsNone() ? GetCatchAreaForSpell(spell, null) : catchAreaOverride;
        var teams = player.LevelScene.GameMode.GetTeamMaskFromFilter(player.GetSpellTeam(), spell.TeamFilter);
        // Baked first, because a team mask on the caller's query would widen ours instead of narrowing it.
        var candidates = (validTargets?.Bake() ?? player.LevelScene.Registry.QueryAllCharacters()).Living().OnTeam(teams);
        // The caller's struct may still hold an earlier aim. Resetting it first means that an
        // exception from a rule leaves an invalid result and not a stale one.
        results = SpellAimResultWrapper.Invalid;
        // Null and empty overrides both mean the spell's own rules. The array is in order of
        // preference: a later rule is reached only if those before it found nothing.
        foreach (var rule in aimAssistOverrides is { Length: > 0 } ? aimAssistOverrides : GetSpellAimAssists(spell, CatchArea.None))
        {
            results = ResolveSpellAimAssistSingle(spell, area, rule, player, candidates, lookAheadTime);
            if (results.IsValid)
                return;
        }
    }

    /// <summary>
    /// Hands out the spell's own array if it has one, so the result must be treated as read-only,
    /// like the shared defaults. The team filter matters only for spells without rules: those must
    /// target either OpponentTeam or SameTeam, or this throws.
    /// </summary>
    public static AimAssistDef[] GetSpellAimAssists(SpellDef spell, CatchArea catchArea)
    {
        if (spell.AimAssist is { Length: > 0 })
            return spell.AimAssist;
        if (catchArea.IsNone())
            catchArea = GetCatchAreaForSpell(spell, null);
        // A cap of one makes a spell single-target even if its area is a circle. With a TargetCap
        // of 1 and OpponentTeam it gets BestSingleTarget with HighestMaxHealth.
        var singleTarget = spell.TargetCap == 1 || catchArea.AreaShape == CatchArea.Shape.AimTarget;
        var rules = spell.TeamFilter switch
        {
            CombatMaths.TargetTeam.OpponentTeam => singleTarget ? SingleTargetDamageSpellAim : MultiTargetDamageSpellAim,
            CombatMaths.TargetTeam.SameTeam => singleTarget ? SingleTargetHealSpellAim : MultiTargetHealSpellAim,
            _ => throw new NotImplementedException($"There is no default aim assist for spells with the team filter {spell.TeamFilter}"),
        };
        // A spell that cannot target buildings needs a rule of its own, because the shared arrays
        // must not be changed. Only Selection and Prioritize are carried over, so another field
        // set in the defaults has to be copied here too. Reading rules[0] is enough, as each
        // default array holds one rule.
        return spell.CanTargetBuildings
            ? rules
            :
            [
                new AimAssistDef
                {
                    Selection = rules[0].Selection,
                    Prioritize = rules[0].Prioritize,
                    CanAimAtBuildings = false,
                },
            ];
    }

    /// <summary>
    /// The squad case is a range over the enum's order, so a value placed between MiddleOfSquad and
    /// RandomInSquad would be refused as a squad selection too.
    /// </summary>
    private static SpellAimResultWrapper ResolveSpellAimAssistSingle(
        SpellDef spell,
        CatchArea area,
        AimAssistDef rule,
        PlayerGo player,
        Query candidates,
        float lookAheadTime
    ) =>
        rule.Selection switch
        {
            Selection.BestSingleTarget => AimSpellAtBestTarget(spell, rule, player, candidates),
            Selection.MaximizeTargetCount => AimSpellAtMostTargets(spell, area, player, candidates, lookAheadTime),
            >= Selection.MiddleOfSquad and <= Selection.RandomInSquad => throw new NotImplementedException(
                "Spells cannot be aimed at squads"
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(rule.Selection), rule.Selection, "Not a selection for spells"),
        };

    /// <summary>
    /// PriorityType decides first, and the rule's Prioritize only among equals. The source is null,
    /// so the filter has to take the player from SetData, and a sort by distance would measure from
    /// the world's origin.
    /// </summary>
    private static SpellAimResultWrapper AimSpellAtBestTarget(SpellDef spell, AimAssistDef rule, PlayerGo player, Query candidates)
    {
        using var scratch = CharacterLists.Take();
        var matches = scratch.V!;
        SortAndFilter(
            candidates.Iterate(),
            GetTargetingFilter<ResolveSpellAimAssistSingleFilter>().SetData(spell, rule, player),
            null,
            rule.Prioritize,
            true,
            1,
            ref matches
        );
        // The result gets a new list, because matches goes back to the pool when this method
        // returns.
        return matches.FirstOrDefault() is { } target
            ? new SpellAimResultWrapper(AimResult.Create(target, CatchArea.None), [target], true)
            : SpellAimResultWrapper.Invalid;
    }

    /// <summary>
    /// Walks the clusters from the most valuable down and returns the first whose final position
    /// passes the spell's aim filter. The result is invalid if there are no clusters or none of
    /// them passes.
    /// </summary>
    private static SpellAimResultWrapper AimSpellAtMostTargets(
        SpellDef spell,
        CatchArea area,
        PlayerGo player,
        Query candidates,
        float lookAheadTime
    )
    {
        using var scratch = s_clusterLists.Take();
        var clusters = scratch.V!;
        PerformSimpleClusterAnalysis(ClusterRadius(area), candidates, null, ref clusters);
        SortingTools.StableSort(clusters, new MostValuableFirst());
        foreach (var cluster in clusters)
        {
            var aim = AimResult.Create(cluster.center, Vec2.Zero, CatchArea.None);
            // Collected around the centre before any shift, because the look-ahead below averages
            // the movement of exactly these characters.
            var predicted = GetCharactersInCatchArea(player.LevelScene, aim, area, true, candidates).ToList();
            // Starts at the centre and takes up to two shifts, one for a line's start and one for
            // movement. With a LineLength of 6 the start moves by 3 in y: by +3 if the team's
            // direction has a negative y, otherwise by -3.
            var position = cluster.center;
            // A line starts at the aim and runs the way the team walks, so it has to start short of the cluster.
            if (area.AreaShape == CatchArea.Shape.Line)
                position.y +=
                    area.LineLength * (player.LevelScene.GameMode.GetMirrorWorldTeamDirectionVector(player.Team).y < 0 ? 0.5f : -0.5f);
            // Adds the average predicted movement. If one of two targets is about to move by (2,
            // 0) and the other stands still, the position shifts by (1, 0). Without predicted
            // targets the loop does not run, so Count is never a zero divisor.
            for (var i = 0; i < predicted.Count && lookAheadTime > 0; i++)
                position += (predicted[i].GetEstimatedFuturePosition(lookAheadTime) - predicted[i].Position) / predicted.Count;
            // Tested after both shifts, since this is the position that is really aimed at.
            if (DoesPositionFulfilSpellBinaryAimFilter(position, spell, player))
                return new SpellAimResultWrapper(aim.CopyWithPosition(position), predicted, true);
        }
        return SpellAimResultWrapper.Invalid;
    }

    /// <summary>
    /// A line counts with half of its shorter side: 2 wide and 8 long gives 1. AimTarget ends in
    /// the last case, so MaximizeTargetCount works only with a circle or a line.
    /// </summary>
    private static float ClusterRadius(in CatchArea area) =>
        area.AreaShape switch
        {
            CatchArea.Shape.Circle => area.CircleRadius,
            CatchArea.Shape.Line => MathF.Min(area.LineWidth, area.LineLength) * 0.5f,
            CatchArea.Shape.Cone or CatchArea.Shape.Path or CatchArea.Shape.MultiplePaths => throw new NotImplementedException(
                $"Spells of the shape {area.AreaShape} cannot be aimed at clusters"
            ),
            _ => throw new ArgumentOutOfRangeException(area.AreaShape.ToString()),
        };
}
