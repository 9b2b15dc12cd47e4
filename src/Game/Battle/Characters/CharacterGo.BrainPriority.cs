/*
 * Turns a requested brain into the one that shall run, given the character's state.
 * PickDefaultBrainResolutionStrategy selects a strategy, and ActivateBrain calls the stored one
 * for each request. The strategies chain small helpers with ??, where null passes the decision on
 * and an id ends it, so the order of a chain is its order of precedence. They assign nothing
 * themselves: a new target or squad order takes effect at the next request or
 * ReevaluateCurrentBrain.
 */
using static CombatMaths;

// The strategies that decide which brain runs. In each of them the first rule that applies wins.
public abstract partial class CharacterGo
{
    /// <summary>
    /// The answer depends on control, archetype, attack and team at the time of the call. If one of
    /// them changes later, the strategy has to be picked again.
    /// </summary>
    public ResolveBrainPriority PickDefaultBrainResolutionStrategy()
    {
        if (_def.OnlyPerformAttacks && !_isPlayerControlled)
            return ResolveBrainPriorityOnlyPerformAttacks;
        return _def.ArcheType switch
        {
            ArcheType.Building => HasRegularAttack() ? ResolveBrainPriorityEnemy : ResolveBrainPriorityTurnip,
            ArcheType.Character when _isPlayerControlled => ResolveBrainPriorityHero,
            ArcheType.Character => IsPlayerSummon() ? ResolveBrainPriorityPlayerSummon : ResolveBrainPriorityEnemy,
            _ => throw new ArgumentOutOfRangeException(nameof(ArcheType), _def.ArcheType, "Unknown archetype"),
        };
    }

    public bool IsPlayerSummon()
    {
        if (!IsTeamInMask(_teamId, TeamId.AllEnemies))
            return false;
        var owner = GameMode.GetOwnerPlayerTeam(_teamId);
        return owner != TeamId.None && GameMode.DoesPlayerTeamExist(owner);
    }

    /// <summary>The squad of the player whose side this character fights on.</summary>
    public HeroSquad? FindOwnerSquad()
    {
        var owner = GameMode.GetOwnerPlayerTeam(_teamId);
        return GameMode.DoesPlayerTeamExist(owner) ? GameMode.GetPlayer(owner)?.Squad : null;
    }

    /// <summary>Remote control alone does not count: a character in a tornado keeps its brain.</summary>
    public bool ShouldHandleExternalInfluences() =>
        !IsDead() && (Has(SideEffectId.BlockingSideEffects) || Impacts.HasImpacts || Pulls.HasConstrainingPull());

    public BrainId ResolveBrainPriorityHero(BrainId requested)
    {
        if (DebugOrDeath(requested) is { } forced)
            return forced;
        // Must come before the mini cut hold, which would otherwise swallow an ability that is
        // requested during a mini cut.
        if (requested == BrainId.SpecialAbility && IsInMinicut())
            return requested;
        // A hero finishes a running ability or transformation before outside influences get their
        // turn. Summons and enemies have it the other way round, since Interruption comes first
        // for them.
        var urgent =
            MiniCutHold(requested) ?? Unfinished(BrainId.SpecialAbility) ?? Unfinished(BrainId.Transform) ?? InfluenceOrPause(requested);
        if (urgent is not null)
            return urgent.Value;
        if (IsAbility(requested))
            return requested;

        // A squad that isn't a HeroSquad gives no order, which leaves the request and the target
        // to decide.
        var order = (_ownedBySquad as HeroSquad)?.CurrentState;
        // StandOff and DefendPosition come before the target check, so they hold a hero who has
        // one. HoldPosition comes after it, so that hero fights.
        if (requested == BrainId.StandOff || order == HeroSquad.StateType.StandOff)
            return BrainId.StandOff;
        if (requested == BrainId.DefendPosition || order == HeroSquad.StateType.DefendPosition)
            return BrainId.DefendPosition;
        if (requested == BrainId.Fighting || HasTarget)
            return BrainId.Fighting;
        return order == HeroSquad.StateType.HoldPosition ? BrainId.HoldPosition : requested;
    }

    public BrainId ResolveBrainPriorityPlayerSummon(BrainId requested)
    {
        if ((Interruption(requested) ?? Unfinished(BrainId.SpecialAbility)) is { } forced)
            return forced;
        if (IsAbility(requested))
            return requested;
        if (requested == BrainId.Fighting || HasTarget)
            return BrainId.Fighting;
        // Without a target the summon follows the state of its owner's squad. With no squad, or in
        // another state, the request stands.
        return FindOwnerSquad()?.CurrentState switch
        {
            HeroSquad.StateType.FreeRoam or HeroSquad.StateType.StandOff => BrainId.Strolling,
            HeroSquad.StateType.HoldPosition or HeroSquad.StateType.DefendPosition => BrainId.SupportPosition,
            _ => requested,
        };
    }

    public BrainId ResolveBrainPriorityEnemy(BrainId requested)
    {
        if ((Interruption(requested) ?? Unfinished(BrainId.SpecialAbility)) is { } forced)
            return forced;
        // A requested Turnip is kept here, or a target would wake the character on the next line.
        if (IsAbility(requested) || requested == BrainId.Turnip)
            return requested;
        // A request for Guard gives Fighting while there is a target, and Guard without one.
        return HasTarget ? BrainId.Fighting : requested;
    }

    public BrainId ResolveBrainPriorityTurnip(BrainId requested) =>
        DebugOrDeath(requested) ?? MiniCutHold(requested) ?? InfluenceOrPause(requested) ?? requested;

    /// <summary>
    /// Ends in StagedFight whatever was requested; even an unfinished arrival doesn't hold it up.
    /// </summary>
    public BrainId ResolveBrainPriorityStagedFight(BrainId requested) =>
        DebugOrDeath(requested) ?? MiniCutHold(requested) ?? InfluenceOrPause(requested) ?? BrainId.StagedFight;

    public BrainId ResolveBrainPriorityOnlyPerformAttacks(BrainId requested) => Interruption(requested) ?? requested;

    private static bool IsAbility(BrainId id) => id is BrainId.SpecialAbility or BrainId.Transform or BrainId.PassiveAbility;

    /// <summary>What comes before the own decisions of a character that arrives by itself.</summary>
    private BrainId? Interruption(BrainId requested) =>
        DebugOrDeath(requested)
        ?? MiniCutHold(requested)
        ?? (requested == BrainId.Arrival ? requested : Unfinished(BrainId.Arrival))
        ?? InfluenceOrPause(requested);

    private BrainId? DebugOrDeath(BrainId requested)
    {
        // Debugging beats death, so a character that dies while being debugged keeps the debug
        // brain.
        if (requested == BrainId.BrainDebug || _isDebuggingBrain)
            return BrainId.BrainDebug;
        return requested == BrainId.Death || IsDead() ? BrainId.Death : null;
    }

    private BrainId? MiniCutHold(BrainId requested) => requested == BrainId.MiniCutActor || IsInMinicut() ? BrainId.MiniCutActor : null;

    /// <summary>
    /// Holds a brain only while it is the current one and not done; after that it passes.
    /// </summary>
    private BrainId? Unfinished(BrainId id) => _currentBrain?.Id == id && !_currentBrain.IsDone() ? id : null;

    private BrainId? InfluenceOrPause(BrainId requested)
    {
        if (requested == BrainId.ExternalInfluence || ShouldHandleExternalInfluences())
            return BrainId.ExternalInfluence;
        // Comes after the influences, so a pushed or pulled character is still handled while the
        // AI is paused.
        return LevelGo.ShouldAiBePaused() ? BrainId.Turnip : null;
    }
}
