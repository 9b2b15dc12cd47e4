/*
 * Resolves an ordered list of aim assist rules into one aim. DoAimAssist packs the caller's inputs
 * into an AimRequest, and ResolveAimAssistSingle sends each rule to the method for its selection.
 * That method looks for a character or a point and builds the aim through the request, which ends
 * in AimAt. An empty aim is the signal that a rule found nothing, so the next one is tried.
 * Results travel only through return values and the ref result; the character lists are borrowed
 * for the length of one call.
 */
using GameplayQuery;
using Selection = AimAssistDef.TargetSelectionType;

// Aims a character's ability when no player points at anything.
public static partial class Targeting
{
    /// <summary>What stays the same while the rules of one aim assist are tried.</summary>
    private readonly record struct AimRequest(
        CharacterGo Source,
        AimFilterDef Filter,
        CatchArea Area,
        float DetectRange,
        bool UseManualAimRange,
        TargetValidityFn? ValidityFn,
        Query? ValidTargets
    )
    {
        public float Range => DetectionRange(Filter, Area, DetectRange, UseManualAimRange);

        /// <summary>
        /// A missing check accepts everybody: a null function or query yields null, and null !=
        /// false is true. If both are given, both must agree, and the query is asked only after the
        /// function has accepted.
        /// </summary>
        public bool CallerAccepts(CharacterGo target) => ValidityFn?.Invoke(target) != false && ValidTargets?.Contains(target) != false;

        /// <summary>
        /// A null or destroyed character gives the empty aim, so the result of a lookup can be
        /// passed in unchecked.
        /// </summary>
        public AimResult At(CharacterGo? target) => AimAt(Source, Filter, Area, target);

        public AimResult At(Vec2 point) => AimAt(Source, Filter, Area, point);

        /// <summary>The aim at a point, or the empty aim if the filter does not allow it.</summary>
        public AimResult AtAllowed(Vec2 point)
        {
            // The aim is built before the filter is asked, because usage, offset and walls can
            // move the point and the filter has to judge where the aim ends up.
            var aim = At(point);
            return aim.IsValid() && DoesPositionFulfilBinaryAimFilter(Source, aim, Area, Filter, false) ? aim : AimResult.NoneResults;
        }
    }

    public static void DoAimAssist(
        CharacterGo source,
        AbilityDef abilityDef,
        float targetDetectRangeOrZero,
        ref AimResult result,
        bool isSpecialAbility,
        TargetValidityFn? validityFn,
        Query? validTargets,
        bool useManualAimRange
    )
    {
        var area = source.GetModifiedAbilityCatchAreaForAiming(abilityDef, isSpecialAbility);
        DoAimAssist(
            source,
            abilityDef.AimAssist,
            abilityDef.AimFilters,
            area,
            targetDetectRangeOrZero,
            ref result,
            validityFn,
            validTargets,
            useManualAimRange
        );
    }

    /// <summary>Tries the rules in order and takes the first valid aim. If there is none, the result is the empty aim.</summary>
    public static void DoAimAssist(
        CharacterGo source,
        AimAssistDef[]? targetingOverride,
        AimFilterDef? aimFilter,
        CatchArea catchArea,
        float targetDetectRangeOrZero,
        ref AimResult result,
        TargetValidityFn? validityFn,
        Query? validTargets,
        bool useManualAimRange
    )
    {
        // The default filter replaces a null one here, so the methods behind the rules read the
        // filter without a null check.
        var request = new AimRequest(
            source,
            aimFilter ?? AimFilterDef.Default,
            catchArea,
            targetDetectRangeOrZero,
            useManualAimRange,
            validityFn,
            validTargets
        );
        // Order is priority. With the rules CurrentTarget and then Self, a character without a
        // current target gets an empty aim from the first and aims at itself. A null list acts
        // like an empty one, and the incoming value of the result is overwritten on every path.
        foreach (var rule in targetingOverride ?? [])
        {
            result = ResolveAimAssistSingle(request, rule);
            if (!result.IsValid())
                continue;
            // Selections that aim at a bare point yield no character. The mismatch between ability
            // and rule is only logged; the aim is still returned.
            if (request.Filter.TargetRestrictions == AimFilterDef.AimTargetRestrictions.MustHaveTarget && result.Character is null)
                Log.Combat.Warning(
                    $"Character {source.TypeId} has an ability which specifies that it requires a target, but has Aim Assist Selection '{rule.Selection}'"
                );
            return;
        }
        result = AimResult.NoneResults;
    }

    /// <summary>
    /// A selection without an arm throws, so a new enum value needs its own case here.
    /// </summary>
    private static AimResult ResolveAimAssistSingle(in AimRequest request, AimAssistDef rule) =>
        rule.Selection switch
        {
            Selection.None => AimResult.NoneResults,
            Selection.CurrentTarget => AimAtCurrentTarget(request, rule),
            Selection.BestSingleTarget => AimAtBestSingleTarget(request, rule),
            Selection.MaximizeTargetCount_Old => AimBySpecialAbilityShape(request),
            Selection.MaximizeTargetCount => AimAtMostTargets(request, rule),
            Selection.Self => AimAtSelf(request, rule),
            Selection.InFrontOfMyself => request.AtAllowed(request.Source.GetPointOnRimInFront(0)),
            Selection.MiddleOfSquad or Selection.FrontOfSquad or Selection.BackOfSquad => AimAtSquad(request, rule.Selection),
            Selection.RandomInSquad => AimAtRandomSquadMember(request),
            _ => throw new ArgumentOutOfRangeException(nameof(rule.Selection), rule.Selection, "Unknown aim assist selection"),
        };

    /// <summary>
    /// Considers no one but the current target. If it fails a check the aim is empty, and choosing
    /// somebody else is left to the next rule.
    /// </summary>
    private static AimResult AimAtCurrentTarget(in AimRequest request, AimAssistDef rule)
    {
        var target = request.Source.CurrentTarget;
        if (!Exists(target) || !MayAimAt(request.Source, target, request.Filter, rule) || !request.CallerAccepts(target))
            return AimResult.NoneResults;
        // The range counts only if the rule asks for it; otherwise a distant current target is
        // still aimed at. The distance runs from body to body and is multiplied by the slack
        // before it is compared.
        if (
            rule.ApplyRangeCheckToCurrentTarget
            && target.BodyShape.GetDistanceToShape(request.Source.BodyShape) * EnteringSlack > request.Range
        )
            return AimResult.NoneResults;
        return request.At(target);
    }

    /// <summary>
    /// Narrows down in stages: team and range first, then the rule's filter and priority order, and
    /// last the checks of the caller and of the position, which run only until one match yields a
    /// valid aim.
    /// </summary>
    private static AimResult AimAtBestSingleTarget(in AimRequest request, AimAssistDef rule)
    {
        var source = request.Source;
        var range = request.Range;
        var teams = TeamMaskOf(source, request.Filter.TeamFilter);
        using var inRange = CharacterLists.Take();
        foreach (var character in Query.ActiveIn(source.LevelScene.Registry))
        {
            if (
                CombatMaths.IsTeamInMask(character.Team, teams)
                && IsCandidate(character, false)
                && CombatMaths.IsWithinRange(source, character, range, CombatMaths.SlackType.Neutral)
            )
                inRange.V!.Add(character);
        }
        using var scratch = CharacterLists.Take();
        var matches = scratch.V!;
        SortAndFilter(
            inRange.V!,
            GetTargetingFilter<BestSingleTargetFilter>().SetData(request.Filter, rule),
            source,
            rule.Prioritize,
            true,
            -1,
            ref matches
        );

        var aim = AimResult.NoneResults;
        // A match can pass the checks and still give an empty aim, for example behind a wall when
        // the filter demands a target. The loop then moves on, so if the first of three matches
        // fails and the second succeeds, the third is never tried.
        for (var i = 0; i < matches.Count && !aim.IsValid(); i++)
        {
            var target = matches[i];
            if (
                request.CallerAccepts(target)
                && IsPositionValid(source.LevelGo, target.Position, true)
                && !IsPositionInMinAimRange(source, target.Position, request.Filter)
            )
                aim = request.At(target);
        }
        if (aim.Mode != AimResult.ModeType.Position)
            return aim;

        // The filter moved the aim off its character, perhaps onto another one.
        var redirected = request.At(GetCharacterAtPosition(source, request.Filter, aim.Position, false, SizeComponent.HitTest.Shape));
        // With nobody at the aimed position the lookup gives null and the second aim is empty, so
        // the first aim stays. The redirection is done once and not repeated for the new
        // character.
        return redirected.IsValid() ? redirected : aim;
    }

    /// <summary>
    /// Leaves the search to FindAbilityTargetPos and uses only the target position from its
    /// evaluation; the position and direction are passed because the call needs them. Without a
    /// query from the caller, the registry's query of all characters is searched.
    /// </summary>
    private static AimResult AimBySpecialAbilityShape(in AimRequest request)
    {
        var position = Vec2.Zero;
        var direction = Vec2.Zero;
        var evaluation = new TargetingMathTools.TargetEvalResult();
        var validTargets = request.ValidTargets ?? request.Source.LevelScene.Registry.QueryAllCharactersWp();
        return TargetingMathTools.FindAbilityTargetPos(ref position, ref direction, request.Source, ref evaluation, validTargets)
            ? request.At(evaluation.TargetPos)
            : AimResult.NoneResults;
    }

    /// <summary>
    /// Asks the caller's function but not its query, so the query need not contain the source
    /// itself.
    /// </summary>
    private static AimResult AimAtSelf(in AimRequest request, AimAssistDef rule)
    {
        var self = request.Source;
        return MayAimAt(self, self, request.Filter, rule) && request.ValidityFn?.Invoke(self) != false
            ? request.At(self)
            : AimResult.NoneResults;
    }

    /// <summary>
    /// Tries three things in turn for the chosen spot: a character standing there, then the bare
    /// point if the filter allows it, then the hero closest to it. A character comes first because
    /// its aim can carry a target, which a bare point cannot.
    /// </summary>
    private static AimResult AimAtSquad(in AimRequest request, Selection selection)
    {
        if (FindSquadInRange(request) is not { } squad)
            return AimResult.NoneResults;
        var source = request.Source;
        var point = selection switch
        {
            Selection.FrontOfSquad => squad.SquadFrontPosition,
            Selection.BackOfSquad => squad.SquadRearPosition,
            _ => squad.SquadCenterPosition,
        };
        // The push outwards must come before the lookup and the filter check, so that both see the
        // point that will really be aimed at.
        if (request.Filter.MinTargetRange > 0)
            point = CapAtMinRange(source, point, request.Filter);

        if (GetCharacterAtPosition(source, request.Filter, point, false, SizeComponent.HitTest.Shape) is { } standingThere)
            return request.At(standingThere);
        var aim = request.AtAllowed(point);
        if (aim.IsValid())
            return aim;
        return squad.GetHeroClosestToPos(point) is { } hero && DoesTargetFulfilBinaryAimFilter(source, hero, request.Filter)
            ? request.At(hero)
            : AimResult.NoneResults;
    }

    /// <summary>
    /// Takes the first squad that passes, in the order of the registry's players, not the nearest
    /// one. Null if none passes.
    /// </summary>
    private static HeroSquad? FindSquadInRange(in AimRequest request)
    {
        foreach (var player in request.Source.LevelScene.Registry.AllPlayers)
        {
            if (
                DoesSquadFulfilBinaryAimFilter(request.Source, player.Squad, request.Filter)
                && IsSquadInRange(
                    request.Source,
                    player.Squad,
                    request.Filter,
                    request.Area,
                    request.DetectRange,
                    request.UseManualAimRange
                )
            )
                return player.Squad;
        }
        return null;
    }

    /// <summary>
    /// Pools the eligible heroes of all allowed squads and draws once. If one squad has three such
    /// heroes and another has one, the first fills three of the four places in the draw.
    /// </summary>
    private static AimResult AimAtRandomSquadMember(in AimRequest request)
    {
        var source = request.Source;
        using var scratch = CharacterLists.Take();
        var members = scratch.V!;
        foreach (var player in source.LevelScene.Registry.AllPlayers)
        {
            if (!DoesSquadFulfilBinaryAimFilter(source, player.Squad, request.Filter))
                continue;
            foreach (var entry in player.Squad.Entries)
            {
                if (!entry.Hero.IsActiveAndNotDead() || request.ValidityFn?.Invoke(entry.Hero) == false)
                    continue;
                // Measured between the bodies, not the centres. The hero must be nearer than the
                // range, and the distance divided by the slack must not fall below the minimum
                // range.
                var distance = entry.Hero.BodyShape.GetDistanceToShape(source.BodyShape);
                if (distance < request.Range && distance / EnteringSlack >= request.Filter.MinTargetRange)
                    members.Add(entry.Hero);
            }
        }
        // An empty list must not be indexed; null leads to the empty aim instead.
        return request.At(members.Count > 0 ? members[Rng.Range(0, members.Count)] : null);
    }
}
