/*
 * Keeps one brain per BrainId and decides when control passes from one to the next. Requests go
 * through ActivateBrain, which asks the stored strategy for the brain that wins, looks it up and
 * swaps it in. Mini cuts, staged fights and debugging work by changing what the strategy sees, or
 * the strategy itself, and then making a request; that order matters, because the request is
 * resolved at once. CreateBrains has to run before any request, since it makes both the table and
 * the strategy.
 */
using LevelData;

// The brain table and the switch from one brain to the next. Server only.
public abstract partial class CharacterGo
{
    public BrainBase? CurrentBrain => _currentBrain;
    public BrainId DefaultBrain => _defaultBrain;
    public AiDebug AiDebug => _aiDebug;
    public bool IsDebuggingBrain => _isDebuggingBrain;
    /// <summary>
    /// These typed getters give null for a brain that the character was not given.
    /// </summary>
    public BrainSpecialAbility? SpecialAbilityBrain => GetBrain(BrainId.SpecialAbility) as BrainSpecialAbility;
    public BrainPassiveAbility? PassiveAbilityBrain => GetBrain(BrainId.PassiveAbility) as BrainPassiveAbility;
    public BrainTransform? TransformBrain => GetBrain(BrainId.Transform) as BrainTransform;
    public BrainStagedFight? StagedFightBrain => GetBrain(BrainId.StagedFight) as BrainStagedFight;
    public BrainArrival? ArrivalBrain => GetBrain(BrainId.Arrival) as BrainArrival;
    public BrainMiniCutActor? MiniCutActorBrain => GetBrain(BrainId.MiniCutActor) as BrainMiniCutActor;
    public BrainDebug? DebugBrain => GetBrain(BrainId.BrainDebug) as BrainDebug;

    /// <summary>Requests a brain. The character's priority strategy decides which one really runs.</summary>
    public void ActivateBrain(BrainId newBrainId, bool allowRestart, string debugReason)
    {
        AssertIsServer();
        var resolved = _resolveBrainPriority(newBrainId);
        // With an empty slot the current brain keeps running.
        if (GetBrain(resolved) is not { } brain)
        {
            Log.Characters.Error(
                $"Character SID {SyncedObjectId} was asked to activate brain {resolved} ({debugReason}) which it does not have",
                this
            );
            return;
        }
        // A request for another brain never restarts the one that overrides it.
        if (brain == _currentBrain && (resolved != newBrainId || !allowRestart))
            return;

        // Taken before the swap, as the old brain is gone afterwards. A sweep is needed only when
        // target finding goes from off to on.
        var wasFindingTargets = _currentBrain is { EnableTargetFinder: true };
        // The old brain leaves while it is still current, and the new one is already current when
        // it enters.
        _currentBrain?.OnLeaveState();
        _currentBrain = brain;
        brain.OnEnterState();
        if (!wasFindingTargets && _currentBrain.EnableTargetFinder)
            _targetFinder.InstantTargetSweep();
    }

    public void ActivateDefaultBrain(string debugReason, bool allowRestart = false) =>
        ActivateBrain(_defaultBrain, allowRestart, "Trigger default behaviour: " + debugReason);

    /// <summary>Lets the strategy switch away from the current brain, without restarting it when nothing has changed.</summary>
    public void ReevaluateCurrentBrain(string debugReason)
    {
        // Requests the running brain's own id and not the default one. An enemy on Guard that
        // gains a target goes to Fighting, but losing the target doesn't lead back: that takes
        // ActivateDefaultBrain.
        if (!IsInactiveOrDead())
            ActivateBrain(_currentBrain?.Id ?? _defaultBrain, false, debugReason);
    }

    /// <summary>Ignored for a brain that the character does not have.</summary>
    public void SetDefaultBrain(BrainId brainid, string reason)
    {
        AssertIsServer();
        // Only stores the choice; the running brain stays until the default one is activated.
        if (GetBrain(brainid) is not null)
            _defaultBrain = brainid;
    }

    /// <summary>
    /// CreateBrains gives a player-controlled character only the Turnip brain of these, so the
    /// other modes leave its default unchanged.
    /// </summary>
    public void SetDefaultBrainFromAiMode(AiMode aiMode, string reason)
    {
        var brain = aiMode switch
        {
            AiMode.Sleep => BrainId.Sleeping,
            AiMode.Coma => BrainId.Turnip,
            AiMode.Guard => BrainId.Guard,
            AiMode.Seek => BrainId.Seek,
            AiMode.Stroll => BrainId.Strolling,
            _ => throw new ArgumentOutOfRangeException(nameof(aiMode), aiMode, "Unknown AI mode"),
        };
        SetDefaultBrain(brain, reason);
    }

    /// <summary>Only ghosts spawned from an entity get a ghost squad, without which the ghost brain cannot work.</summary>
    public BrainBase PickAppropriateFightingBrain()
    {
        if (_setup is not null && HasTrait(Proto.CharacterTrait.Ghosts))
            return new BrainGhostFighting(this);
        return _def.CanTeleport ? new BrainTeleporter(this) : new BrainFighting(this);
    }

    public void CommandeerForStagedFight(
        StagedFightDirector director,
        StagedFightDef.StageDef stageDef,
        StagedFightDef.ControlledCharacterDef stageCharacterDef
    )
    {
        AssertIsServer();
        // The brain and the actor are made for the first staged fight and reused in later ones.
        if (StagedFight is null)
        {
            AddBrain(new BrainStagedFight(this));
            StagedFight = new StagedFightActor(this);
        }
        // Refuses before anything is changed, so the fight that already has the character goes on
        // undisturbed.
        if (!StagedFight.CanBeCommandeeredBy(director))
        {
            Log.Characters.Error(
                $"Can not commandeer {SyncedObjectId} for staged fight because it is engaged in a different staged fight",
                this
            );
            return;
        }
        StagedFight.Commandeer(director, stageDef, stageCharacterDef);
        // Has to be in place before the re-evaluation, which then resolves to StagedFight unless
        // something more urgent holds.
        _resolveBrainPriority = ResolveBrainPriorityStagedFight;
        ReevaluateCurrentBrain("Commandeered");
    }

    public void ReleaseFromStagedFight()
    {
        AssertIsServer();
        StagedFight?.Release();
        // The normal strategy must be back before the default brain is requested, or the request
        // would end in StagedFight again.
        _resolveBrainPriority = PickDefaultBrainResolutionStrategy();
        // A character can leave the fight with no hit points and still not be dead, so its death
        // is made up for here, without a source.
        if (Hitpoints <= 0)
            DieOnServer(null, CombatMaths.TeamId.None, "Released from staged fight with no hitpoints left", true);
        else
            ActivateDefaultBrain("Released", false);
    }

    public bool IsInMinicut() => _isInMinicut is not null;

    public void GrabForMinicut(string minicutId)
    {
        // Set before the request, because from here on the strategies use it to hold the
        // character. A second grab replaces the id and restarts the brain.
        _isInMinicut = minicutId;
        ActivateBrain(BrainId.MiniCutActor, true, $"Start MiniCut '{minicutId}'");
    }

    public void ReleaseFromMinicut(string minicutId)
    {
        // Cleared first, or the request below would be turned back into MiniCutActor.
        _isInMinicut = null;
        MiniCutActorBrain?.SetDone();
        ActivateDefaultBrain("Stop MiniCut", false);
    }

    public void SetBrainDebugState(bool enable)
    {
        // The flag decides how the request resolves, so it changes first in both directions.
        _isDebuggingBrain = enable;
        if (enable)
            ActivateBrain(BrainId.BrainDebug, true, "Debug started");
        else
            ActivateDefaultBrain("Debug ended", false);
    }

    private BrainBase? GetBrain(BrainId id) => _brains[(int)id];

    /// <summary>
    /// The first brain for an id stays; a later one with the same id is dropped.
    /// </summary>
    private void AddBrain(BrainBase brain) => _brains[(int)brain.Id] ??= brain;

    private void CreateBrains()
    {
        _resolveBrainPriority = PickDefaultBrainResolutionStrategy();
        // Slots that aren't filled stay null, and ActivateBrain reports a request for one of them
        // as an error.
        _brains = new BrainBase?[(int)BrainId.LENGTH];
        AddBrain(new BrainArrival(this));
        AddBrain(PickAppropriateFightingBrain());
        AddBrain(new BrainDead(this));
        AddBrain(new BrainExternalInfluence(this));
        AddBrain(new BrainPassiveFighting(this));
        AddBrain(new BrainTurnip(this));
        AddBrain(new BrainMiniCutActor(this));
        AddBrain(new BrainDebug(this));
        if (_isPlayerControlled)
        {
            AddBrain(new BrainTravelling(this));
            AddBrain(new BrainHoldPosition(this));
            AddBrain(new BrainDefendPosition(this));
            AddBrain(new BrainStandOff(this));
        }
        else
        {
            AddBrain(new BrainSleeping(this));
            AddBrain(new BrainSeek(this));
            AddBrain(new BrainGuard(this));
            AddBrain(new BrainStroll(this));
            AddBrain(new BrainSupportPosition(this));
        }
        // Looked at once, while the table is being built, so the ability and the variation must be
        // set up before this.
        if (HasSpecialAbility())
            AddBrain(new BrainSpecialAbility(this));
        if (_curVariation is not null)
            AddBrain(new BrainTransform(this));
    }
}
