/*
 * Keeps one brain per BrainId and moves the character from one to the next. CreateBrains has to
 * run before any activation, because it picks the strategy and fills the table. Switches go
 * through ActivateBrain, which lets the strategy resolve the request, looks up the brain, leaves
 * the old one and enters the new one. Minicuts, debugging and staged fights change their flag or
 * strategy first and request a brain afterwards, since the strategy reads that state to decide.
 */
using LevelData;
using static CharacterGo;

/// <summary>The brain table and the switch from one brain to the next. Server only.</summary>
public sealed class BrainsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    /// <summary>
    /// Indexed by the numeric value of BrainId; a null entry means that the character lacks that
    /// brain.
    /// </summary>
    private BrainBase?[] _brains = [];
    private BrainBase? _currentBrain;
    private BrainId _defaultBrain;
    /// <summary>
    /// Replaced while a staged fight controls the character and restored on release.
    /// </summary>
    private ResolveBrainPriority _resolveBrainPriority = null!;
    private AiDebug _aiDebug = null!;
    private bool _isDebuggingBrain;
    /// <summary>
    /// Id of the minicut that holds the character, or null when there is none.
    /// </summary>
    private string? _isInMinicut;

    public BrainBase? CurrentBrain => _currentBrain;
    public BrainId DefaultBrain => _defaultBrain;
    public AiDebug AiDebug => _aiDebug;
    public bool IsDebuggingBrain => _isDebuggingBrain;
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
        _character.AssertIsServer();
        var resolved = _resolveBrainPriority(newBrainId);
        if (GetBrain(resolved) is not { } brain)
        {
            Log.Characters.Error(
                $"Character SID {_character.SyncedObjectId} was asked to activate brain {resolved} ({debugReason}) which it does not have",
                _character
            );
            return;
        }
        // A request for another brain never restarts the one that overrides it.
        if (brain == _currentBrain && (resolved != newBrainId || !allowRestart))
            return;

        // Read before the switch, because the instant sweep below is meant for going from a brain
        // without target finding to one with it.
        var wasFindingTargets = _currentBrain is { EnableTargetFinder: true };
        _currentBrain?.OnLeaveState();
        // Assigned before OnEnterState, so code that runs while entering already sees the new
        // brain as CurrentBrain. On a restart the same brain is left and entered again.
        _currentBrain = brain;
        brain.OnEnterState();
        if (!wasFindingTargets && _currentBrain.EnableTargetFinder)
            _character.TargetFinder.InstantTargetSweep();
    }

    public void ActivateDefaultBrain(string debugReason, bool allowRestart = false) =>
        ActivateBrain(_defaultBrain, allowRestart, "Trigger default behaviour: " + debugReason);

    /// <summary>Lets the strategy switch away from the current brain, without restarting it when nothing has changed.</summary>
    public void ReevaluateCurrentBrain(string debugReason)
    {
        // The current brain requests itself, so the strategy either confirms it, which changes
        // nothing, or overrides it. Before the first activation the default is requested instead.
        if (!_character.IsInactiveOrDead())
            ActivateBrain(_currentBrain?.Id ?? _defaultBrain, false, debugReason);
    }

    /// <summary>Ignored for a brain that the character does not have.</summary>
    public void SetDefaultBrain(BrainId brainid, string reason)
    {
        _character.AssertIsServer();
        // Changes the stored default alone; the running brain stays until something activates the
        // default.
        if (GetBrain(brainid) is not null)
            _defaultBrain = brainid;
    }

    /// <summary>
    /// CreateBrains gives the sleeping, guard, seek and strolling brains to characters that no
    /// player controls, so for a hero these modes leave the default as it was.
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
        // Tested before CanTeleport, so a ghost with a level setup gets the ghost brain even if it
        // can teleport.
        if (_character.LevelSetup is not null && _character.HasTrait(Proto.CharacterTrait.Ghosts))
            return new BrainGhostFighting(_character);
        return _character.Def.CanTeleport ? new BrainTeleporter(_character) : new BrainFighting(_character);
    }

    public void CommandeerForStagedFight(
        StagedFightDirector director,
        StagedFightDef.StageDef stageDef,
        StagedFightDef.ControlledCharacterDef stageCharacterDef
    )
    {
        _character.AssertIsServer();
        // The brain and the actor are created at the first staged fight and reused for later
        // stages and fights.
        if (_character.StagedFight is null)
        {
            AddBrain(new BrainStagedFight(_character));
            _character.StagedFight = new StagedFightActor(_character);
        }
        // A refusal returns before the strategy is replaced, so the fight already in progress
        // keeps its hold.
        if (!_character.StagedFight.CanBeCommandeeredBy(director))
        {
            Log.Characters.Error(
                $"Can not commandeer {_character.SyncedObjectId} for staged fight because it is engaged in a different staged fight",
                _character
            );
            return;
        }
        _character.StagedFight.Commandeer(director, stageDef, stageCharacterDef);
        // Must be set before the re-evaluation, which then resolves to StagedFight unless debug,
        // death, a minicut, an influence or a pause comes first.
        _resolveBrainPriority = _character.ResolveBrainPriorityStagedFight;
        ReevaluateCurrentBrain("Commandeered");
    }

    public void ReleaseFromStagedFight()
    {
        _character.AssertIsServer();
        _character.StagedFight?.Release();
        // Restored before the default is activated; the staged strategy would resolve that request
        // to StagedFight again.
        _resolveBrainPriority = _character.PickDefaultBrainResolutionStrategy();
        // A character can leave the fight with no hitpoints but without having died, so its death
        // is carried out here instead of a return to the default brain.
        if (_character.Hitpoints <= 0)
            _character.DieOnServer(null, CombatMaths.TeamId.None, "Released from staged fight with no hitpoints left", true);
        else
            ActivateDefaultBrain("Released", false);
    }

    public bool IsInMinicut() => _isInMinicut is not null;

    public void GrabForMinicut(string minicutId)
    {
        // Set before the request, so that later requests also resolve to MiniCutActor while the id
        // is present.
        _isInMinicut = minicutId;
        ActivateBrain(BrainId.MiniCutActor, true, $"Start MiniCut '{minicutId}'");
    }

    public void ReleaseFromMinicut(string minicutId)
    {
        // Cleared first, or the strategy would answer the default request with MiniCutActor.
        _isInMinicut = null;
        MiniCutActorBrain?.SetDone();
        ActivateDefaultBrain("Stop MiniCut", false);
    }

    public void SetBrainDebugState(bool enable)
    {
        // The flag outranks even death in the strategies, so it must already be off when the
        // default is requested.
        _isDebuggingBrain = enable;
        if (enable)
            ActivateBrain(BrainId.BrainDebug, true, "Debug started");
        else
            ActivateDefaultBrain("Debug ended", false);
    }

    private BrainBase? GetBrain(BrainId id) => _brains[(int)id];

    /// <summary>
    /// The first brain for an id wins and later ones are dropped, so adding the same kind twice, as
    /// several passives may do, is harmless.
    /// </summary>
    public void AddBrain(BrainBase brain) => _brains[(int)brain.Id] ??= brain;

    public void CreateBrains()
    {
        _resolveBrainPriority = _character.PickDefaultBrainResolutionStrategy();
        // A fresh table discards brains added earlier, so passives that add one must be assigned
        // after this.
        _brains = new BrainBase?[(int)BrainId.LENGTH];
        AddBrain(new BrainArrival(_character));
        AddBrain(PickAppropriateFightingBrain());
        AddBrain(new BrainDead(_character));
        AddBrain(new BrainExternalInfluence(_character));
        AddBrain(new BrainPassiveFighting(_character));
        AddBrain(new BrainTurnip(_character));
        AddBrain(new BrainMiniCutActor(_character));
        AddBrain(new BrainDebug(_character));
        if (_character.IsPlayerControlled)
        {
            AddBrain(new BrainTravelling(_character));
            AddBrain(new BrainHoldPosition(_character));
            AddBrain(new BrainDefendPosition(_character));
            AddBrain(new BrainStandOff(_character));
        }
        else
        {
            AddBrain(new BrainSleeping(_character));
            AddBrain(new BrainSeek(_character));
            AddBrain(new BrainGuard(_character));
            AddBrain(new BrainStroll(_character));
            AddBrain(new BrainSupportPosition(_character));
        }
        // Optional brains. If a strategy resolves to one that is absent, ActivateBrain logs an
        // error and the current brain goes on.
        if (_character.HasSpecialAbility())
            AddBrain(new BrainSpecialAbility(_character));
        if (_character.GetCurVariation() is not null)
            AddBrain(new BrainTransform(_character));
    }

    public void ResetBrainDebug()
    {
        _aiDebug = new AiDebug(_character.SyncedObjectId);
        // Clears the flag without switching brains, unlike SetBrainDebugState.
        _isDebuggingBrain = false;
    }

    public void SetupDefaultBrain() => _defaultBrain = _character.IsPlayerControlled ? BrainId.Travelling : BrainId.Seek;
}
