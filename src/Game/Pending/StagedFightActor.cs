/*
 * Keeps the character's side of a staged fight idle: state, queue, aim and network calls answer as
 * if no fight had taken hold of it. Commandeer stores nothing, so IsCommandeered stays false
 * afterwards and Release has nothing to undo.
 */
using Network;

// TODO: the character's part in a staged fight. Nothing commandeers a character yet.
public sealed partial class StagedFightActor(CharacterGo character) : CharacterComponentBase(character)
{
    public enum QueueState
    {
        NothingQueued = 0,
        Charging = 1,
        Ready = 2,
        Executing = 3,
    }

    public sealed class ActionRef
    {
        public string ActionId = "";
    }

    public QueueState State => QueueState.NothingQueued;
    public bool IsCommandeered => false;
    public string? StagedFightName => null;
    public string? StageTag => null;
    public bool CanDieFromNoHitpoints => true;
    public StagedFightDirector? Fight => null;
    public StagedFightDef.StageDef? StageDef => null;

    public bool CanBeCommandeeredBy(StagedFightDirector fight) => true;

    public void Commandeer(
        StagedFightDirector fight,
        StagedFightDef.StageDef stageDef,
        StagedFightDef.ControlledCharacterDef stageCharacterDef
    ) { }

    public void Release() { }

    /// <summary>
    /// The action is always null, so callers must check it before they pass it to
    /// PickTargetForAction.
    /// </summary>
    public void QueueNextAction(out ActionRef? action) => action = null;

    public void ConsumeQueuedAction(out ActionRef? action) => action = null;

    /// <summary>
    /// Leaves aim exactly as the caller passed it.
    /// </summary>
    public void PickTargetForAction(ActionRef action, ref AimResult aim) { }

    public AimResult GetAimResultForQueuedAction() => AimResult.NoneResults;

    public CharacterGo? GetNextTarget() => null;

    public void Ping(float dt) { }

    public void Tick() { }

    public void Update() { }

    /// <summary>
    /// Writes nothing, to match UnpackUpdate, which reads nothing. Change both together, or later
    /// reads lose their place in the stream.
    /// </summary>
    public void PackUpdate(TypedBinaryWriter w) { }

    public void UnpackUpdate(TypedBinaryReader r) { }
}
