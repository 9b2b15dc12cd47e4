/*
 * Turns a requested brain id into the one that really runs. PickDefaultBrainResolutionStrategy
 * picks a ResolveBrainPriority method to suit the character; BrainsComponent keeps it as a
 * delegate and calls it on each activation. The strategies chain small helpers that return an id
 * to force it, or null to let the next rule speak. Answers come from the character's condition at
 * the moment of the call and nothing is stored here, so a change of condition takes effect when a
 * brain is next requested or re-evaluated.
 */
using static CharacterGo;
using static CombatMaths;

/// <summary>The strategies that decide which brain runs. In each of them the first rule that applies wins.</summary>
public sealed class BrainChoiceComponent(CharacterGo character) : CharacterComponentBase(character)
{
    public ResolveBrainPriority PickDefaultBrainResolutionStrategy()
    {
        // Tested before the archetype, so that a building or summon with this flag also gets the
        // strategy that does not switch to Fighting when a target appears.
        if (_character.Def.OnlyPerformAttacks && !_character.IsPlayerControlled)
            return ResolveBrainPriorityOnlyPerformAttacks;
        // A building without a regular attack gets the Turnip strategy, which ignores targets; the
        // enemy strategy would send it into Fighting with nothing to fight with.
        return _character.Def.ArcheType switch
        {
            ArcheType.Building => _character.HasRegularAttack() ? ResolveBrainPriorityEnemy : ResolveBrainPriorityTurnip,
            ArcheType.Character when _character.IsPlayerControlled => ResolveBrainPriorityHero,
            ArcheType.Character => IsPlayerSummon() ? ResolveBrainPriorityPlayerSummon : ResolveBrainPriorityEnemy,
            _ => throw new ArgumentOutOfRangeException(nameof(_character.ArcheType), _character.Def.ArcheType, "Unknown archetype"),
        };
    }

    /// <summary>
    /// Two conditions must hold: the team lies in the AllEnemies mask, and its owner is a player
    /// team that exists in this game mode.
    /// </summary>
    public bool IsPlayerSummon()
    {
        if (!IsTeamInMask(_character.Team, TeamId.AllEnemies))
            return false;
        var owner = _character.GameMode.GetOwnerPlayerTeam(_character.Team);
        return owner != TeamId.None && _character.GameMode.DoesPlayerTeamExist(owner);
    }

    /// <summary>The squad of the player whose side this character fights on.</summary>
    public HeroSquad? FindOwnerSquad()
    {
        var owner = _character.GameMode.GetOwnerPlayerTeam(_character.Team);
        return _character.GameMode.DoesPlayerTeamExist(owner) ? _character.GameMode.GetPlayer(owner)?.Squad : null;
    }

    /// <summary>Remote control alone does not count: a character in a tornado keeps its brain.</summary>
    public bool ShouldHandleExternalInfluences() =>
        !_character.IsDead()
        && (_character.Has(SideEffectId.BlockingSideEffects) || _character.Impacts.HasImpacts || _character.Pulls.HasConstrainingPull());

    public BrainId ResolveBrainPriorityHero(BrainId requested)
    {
        if (DebugOrDeath(requested) is { } forced)
            return forced;
        // Must precede the minicut hold, which would turn the request into MiniCutActor.
        // Re-evaluating a running special ability requests its own id, so it also passes here.
        if (requested == BrainId.SpecialAbility && _character.IsInMinicut())
            return requested;
        // A running ability or transformation ranks above impacts and the AI pause. With Fighting
        // requested, an unfinished SpecialAbility and an impact pending, the result is
        // SpecialAbility.
        var urgent =
            MiniCutHold(requested) ?? Unfinished(BrainId.SpecialAbility) ?? Unfinished(BrainId.Transform) ?? InfluenceOrPause(requested);
        if (urgent is not null)
            return urgent.Value;
        if (IsAbility(requested))
            return requested;

        // Null when the squad is not a HeroSquad; then no order matches and the request and target
        // decide.
        var order = (_character.GetSquad() as HeroSquad)?.CurrentState;
        if (requested == BrainId.StandOff || order == HeroSquad.StateType.StandOff)
            return BrainId.StandOff;
        if (requested == BrainId.DefendPosition || order == HeroSquad.StateType.DefendPosition)
            return BrainId.DefendPosition;
        // A target beats HoldPosition but not StandOff or DefendPosition, which have already
        // returned above.
        if (requested == BrainId.Fighting || _character.HasTarget)
            return BrainId.Fighting;
        return order == HeroSquad.StateType.HoldPosition ? BrainId.HoldPosition : requested;
    }

    public BrainId ResolveBrainPriorityPlayerSummon(BrainId requested)
    {
        // Unlike for heroes, external influences and the pause come before an unfinished special
        // ability here and so cut it short.
        if ((Interruption(requested) ?? Unfinished(BrainId.SpecialAbility)) is { } forced)
            return forced;
        if (IsAbility(requested))
            return requested;
        if (requested == BrainId.Fighting || _character.HasTarget)
            return BrainId.Fighting;
        // Without a target the summon follows its owner's squad order; with no squad or another
        // state the request stands.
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
        // Turnip is returned before the target check, so a character put into a coma stays passive
        // even with a target.
        if (IsAbility(requested) || requested == BrainId.Turnip)
            return requested;
        return _character.HasTarget ? BrainId.Fighting : requested;
    }

    public BrainId ResolveBrainPriorityTurnip(BrainId requested) =>
        DebugOrDeath(requested) ?? MiniCutHold(requested) ?? InfluenceOrPause(requested) ?? requested;

    /// <summary>
    /// The request matters to the three helpers alone; when they all pass, the result is
    /// StagedFight whatever was asked for.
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
        if (requested == BrainId.BrainDebug || _character.IsDebuggingBrain)
            return BrainId.BrainDebug;
        return requested == BrainId.Death || _character.IsDead() ? BrainId.Death : null;
    }

    private BrainId? MiniCutHold(BrainId requested) =>
        requested == BrainId.MiniCutActor || _character.IsInMinicut() ? BrainId.MiniCutActor : null;

    /// <summary>
    /// Holds a brain until it reports IsDone. Null when another brain is current or this one has
    /// finished.
    /// </summary>
    private BrainId? Unfinished(BrainId id) => _character.CurrentBrain?.Id == id && !_character.CurrentBrain.IsDone() ? id : null;

    private BrainId? InfluenceOrPause(BrainId requested)
    {
        if (requested == BrainId.ExternalInfluence || ShouldHandleExternalInfluences())
            return BrainId.ExternalInfluence;
        // Checked after the influences, so that a paused character still reacts to a knock-back or
        // pull.
        return _character.LevelGo.ShouldAiBePaused() ? BrainId.Turnip : null;
    }
}
