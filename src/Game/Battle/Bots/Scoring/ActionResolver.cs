/*
 * Turns an action source into an aimed action with a score. SearchLevels yields the visible
 * targets of each preferred level and finally all of them; for each set the code aims, scores
 * spells, lets the custom rules change the result, and then decides whether to accept it. Spells
 * weigh later levels against the best so far, while specials stop at the first accepted aim. The
 * scorer, the aim overrides and the score history are built here and shared by all searches of
 * this resolver.
 */
using GameplayQuery;
using Proto.Config;
using BotAimFilter = Proto.Config.BotGameplayPersonality.Types.BotAimFilter;
using Grade = Proto.Config.BotGameplayPersonality.Types.HistoricalScoringResult;

namespace Bots;

/// <summary>Aims a special or a spell, trying the personality's preferred kinds of target in their order and then anybody.</summary>
public sealed class ActionResolver : ActionPickerModuleBase
{
    public const float SpellLookAheadBaseTime = 2;
    public const float SpellLookAheadMaxTime = 3;
    /// <summary>
    /// Compared with &gt;=, so the grades must be numbered from worse to better.
    /// </summary>
    public const Grade MinAcceptableScoringResult = Grade.Average;

    /// <summary>The hierarchy level of the search among all targets.</summary>
    private const int Unfiltered = -1;

    private readonly GameRegistry _registry;

    /// <summary>What is left of a score for each level that it lies below the best so far. At 0 the order is absolute.</summary>
    private readonly float _spellScoreMultiplierPerHierarchyLevel;
    private readonly ActionScorer _actionScorer;
    private readonly ActionHistoricalScoring _historicalScoring;
    private readonly ActionAimAssistOverrides _actionAimAssists;

    public ActionResolver(string id, BotGameplayPersonality personality, PlayerGo player)
        : base(id)
    {
        // The player must have a calibration; the mark after it only silences the compiler.
        var calibration = player.BotCalibration!;
        _registry = player.LevelScene.Registry;
        // A negative value in the personality means that the calibration decides. 0 is a real
        // setting and is kept.
        _spellScoreMultiplierPerHierarchyLevel =
            personality.SpellScoreMultiplierPerHierarchyLevel >= 0
                ? personality.SpellScoreMultiplierPerHierarchyLevel
                : calibration.SpellScoreMultiplierPerHierarchyLevel;
        _actionScorer = new ActionScorer("action_scorer", personality, calibration);
        _actionAimAssists = new ActionAimAssistOverrides("action_aim_assists", personality);
        _historicalScoring = new ActionHistoricalScoring(calibration);
    }

    public override IEnumerable<ActionPickerModuleBase> GetSubModules() => [_actionScorer, _actionAimAssists, _historicalScoring];

    /// <summary>
    /// A source that isn't ready costs no search: it gets a zero score and no action.
    /// </summary>
    public BotAction ResolveToBotAction(
        ActionSource source,
        ActionTargetHierarchy targetHierarchy,
        Rect visibleRect,
        PlayerGo player,
        ActionCustomRules customRules,
        out ActionScore score
    )
    {
        if (source.IsReadyToUse(player))
            return ResolveInternal(source, targetHierarchy, visibleRect, player, customRules, out score);
        score = ActionScore.Zero;
        return BotAction.None;
    }

    /// <summary>Aims and scores the source whether or not it can be used now.</summary>
    public BotAction ResolveInternal(
        ActionSource source,
        ActionTargetHierarchy targetHierarchy,
        Rect visibleRect,
        PlayerGo player,
        ActionCustomRules customRules,
        out ActionScore score
    ) =>
        source.ActionType == BotAction.ActionType.CastSpell
            ? ResolveSpellInternal(source, targetHierarchy, visibleRect, player, customRules, out score)
            : ResolveHeroSpecialInternal(source, targetHierarchy, visibleRect, player, customRules, out score);

    /// <summary>
    /// Readiness is asked here too, because ResolveInternal also scores sources that can't be used
    /// yet. With no positive score among the ready ones the answer is no action.
    /// </summary>
    public BotAction ChooseBestBotAction(ActionScoreResults scores, PlayerGo player) =>
        scores.FindBest(source => source.IsReadyToUse(player))?.Action ?? BotAction.None;

    private BotAction ResolveSpellInternal(
        ActionSource source,
        ActionTargetHierarchy hierarchy,
        Rect visibleRect,
        PlayerGo player,
        ActionCustomRules customRules,
        out ActionScore bestScore
    )
    {
        var best = BotAction.None;
        var bestLevel = 0;
        bestScore = ActionScore.Zero;
        foreach (var (level, query) in SearchLevels(hierarchy, hierarchy.SpellHierarchy, visibleRect, player, player.GetSpellTeam()))
        {
            var action = ResolveSpellForSubQuery(source, query, player, customRules, visibleRect, level, out var score);
            if (!ShouldAcceptActionResolution(source, action, score, level))
                continue;
            // Between two filtered levels the discount counts from the level of the current best.
            // With a multiplier of 0.5 and a best of 100 at level 0, an action at level 2 is
            // weighed at 0.25 and needs more than 400 to win.
            var levelsDown = level == Unfiltered ? hierarchy.SpellHierarchy.Count : level - bestLevel;
            // The first accepted action is taken without a discount. The score is stored
            // undiscounted, so callers see the full value.
            if (best.IsNone() || MathF.Pow(_spellScoreMultiplierPerHierarchyLevel, levelsDown) * score.TotalScore > bestScore.TotalScore)
            {
                best = action;
                bestScore = score;
                bestLevel = level;
            }
            // Reached only after an accepted action, as refused ones skip it. With an absolute
            // order no later level may replace that action, so the search ends.
            if (_spellScoreMultiplierPerHierarchyLevel <= 0)
                break;
        }
        return best;
    }

    /// <summary>Specials have no score to compare: the first level that yields an aim wins.</summary>
    private BotAction ResolveHeroSpecialInternal(
        ActionSource source,
        ActionTargetHierarchy hierarchy,
        Rect visibleRect,
        PlayerGo player,
        ActionCustomRules customRules,
        out ActionScore score
    )
    {
        // Specials judge teams from the player's own team, whereas spells use the team from
        // GetSpellTeam.
        foreach (var (level, query) in SearchLevels(hierarchy, hierarchy.HeroSpecialHierarchy, visibleRect, player, player.Team))
        {
            var action = ResolveHeroSpecialForSubQuery(source, query, player, customRules, visibleRect, out score);
            if (ShouldAcceptActionResolution(source, action, score, level))
                return action;
        }
        // A custom rule may have blanked the last action but left a score, so it is set back to
        // zero.
        score = ActionScore.Zero;
        return BotAction.None;
    }

    /// <summary>The targets of each level that takes part this time, and at last all of them.</summary>
    private IEnumerable<(int Level, Query Targets)> SearchLevels(
        ActionTargetHierarchy hierarchy,
        IReadOnlyList<BotAimFilter> filters,
        Rect visibleRect,
        PlayerGo player,
        CombatMaths.TeamId referenceTeam
    )
    {
        // The shared base of the search. Each level filters a clone, which leaves the full set for
        // the other levels and the last pass.
        var all = _registry
            .QueryAllCharacters()
            .Living()
            .NotProtected()
            .NotUntargetable()
            .AddSpatialFilter(new RectFilter(visibleRect))
            .Bake()
            .Protect();
        // The level is the filter's index in the hierarchy, even when earlier filters sit out. The
        // history uses it as part of its key, so it must not depend on the rolls.
        foreach (var (level, filter) in filters.Index())
        {
            // Rolled anew in each search, and only when the caller asks for the next level. A
            // special that is accepted at level 0 causes no further rolls.
            if (Rng.Value() <= filter.ProbabilityApplied)
                yield return (
                    level,
                    all.Clone().Satisfies(c => hierarchy.CharacterPassesBotAimFilter(c, filter, player, referenceTeam)).Bake().Protect()
                );
        }
        yield return (Unfiltered, all);
    }

    private BotAction ResolveSpellForSubQuery(
        ActionSource source,
        Query query,
        PlayerGo player,
        ActionCustomRules customRules,
        Rect visibleRect,
        int hierarchyLevel,
        out ActionScore score
    )
    {
        score = ActionScore.Zero;
        var spell = source.Spell!.Def;
        // Periodic spells aim further ahead. With a phase of 0.5, 3 triggers give 2 + 0.5 * 0.5 *
        // 2 = 2.5 seconds, while 9 would give 4 and are capped at 3. One trigger adds nothing.
        var lookAhead = spell.Periodic is { } periodic
            ? MathF.Min(SpellLookAheadBaseTime + 0.5f * periodic.Phase * (periodic.Triggers - 1), SpellLookAheadMaxTime)
            : SpellLookAheadBaseTime;
        var result = Targeting.SpellAimResultWrapper.Invalid;
        Targeting.DoSpellAimAssist(spell, CatchArea.None, _actionAimAssists.GetSpellAimAssist(spell), query, player, lookAhead, ref result);
        // Without a usable aim the score stays zero and the custom rules aren't asked.
        if (!result.IsValid || result.AimResult.IsNone() || !result.AimResult.IsValid())
            return BotAction.None;
        var action = BotAction.Spell(player.GetAssignedSpellIdx(source.Spell), result.AimResult.Position, result.AimResult.Character);
        // Scored on the targets that the aiming predicted, with the level passed along so that
        // history is kept apart for each level.
        score = _actionScorer.CalculateActionScore(
            action,
            source,
            player,
            customRules,
            _historicalScoring,
            result.PredictedTargets,
            hierarchyLevel
        );
        // Runs after scoring, so that rules see the score and their changes count when the caller
        // decides on acceptance.
        ModifyActionResolution(source, customRules, player, visibleRect, ref action, ref score);
        return action;
    }

    private BotAction ResolveHeroSpecialForSubQuery(
        ActionSource source,
        Query query,
        PlayerGo player,
        ActionCustomRules customRules,
        Rect visibleRect,
        out ActionScore score
    )
    {
        score = ActionScore.Zero;
        // Covers a source without a hero as well as a hero without a special.
        if (source.Hero is not { SpecialAbility: { } special } hero)
            return BotAction.None;
        var aim = AimResult.NoneResults;
        var area = hero.GetModifiedAbilityCatchAreaForAiming(special, true);
        Targeting.DoAimAssist(
            hero,
            _actionAimAssists.GetHeroAimAssist(hero),
            special.AimFilters ?? AimFilterDef.Default,
            area,
            0,
            ref aim,
            null,
            query,
            true
        );
        // The score is still zero here and only a rule can change it. That doesn't block the
        // special, as acceptance looks at the score of spells alone.
        var action = BotAction.HeroSpecialAbility(hero, aim);
        ModifyActionResolution(source, customRules, player, visibleRect, ref action, ref score);
        return action;
    }

    /// <summary>
    /// A spell needs a positive total and a grade of at least Average. Invalid passes too, since it
    /// means that no score is on record for this source and level; otherwise a spell could be
    /// refused for lack of history.
    /// </summary>
    private bool ShouldAcceptActionResolution(ActionSource source, BotAction action, ActionScore score, int hierarchyLevel) =>
        action.Action switch
        {
            BotAction.ActionType.None => false,
            BotAction.ActionType.CastSpell => score.TotalScore > 0
                && _historicalScoring.GetScoringResult(source, hierarchyLevel, score) is Grade.Invalid or >= MinAcceptableScoringResult,
            _ => true,
        };

    private static void ModifyActionResolution(
        ActionSource source,
        ActionCustomRules customRules,
        PlayerGo player,
        Rect visibleRect,
        ref BotAction action,
        ref ActionScore score
    )
    {
        // Rules can't turn a missing action into a real one. If a rule blanks the action, the
        // rules after it still run.
        if (action.IsNone())
            return;
        foreach (var rule in customRules.GetRulesUsedThisCycle())
            rule.ModifyActionResolution(source, player, visibleRect, ref action, ref score);
    }
}
