using Network;

/// <summary>
/// One timed action of a character. An act object lives in a slot and is run again each time the character switches to that slot.
/// The server decides which act runs; clients run the same act for presentation.
/// </summary>
public abstract partial class ActBase(string name, CharacterGo character, AbilityDef? ability = null)
{
    /// <summary>Sent with the act's state: a client applies the state only to an act of the same name.</summary>
    public readonly string Name = name;

    protected readonly CharacterGo _character = character;
    protected readonly AbilityDef? _ability = ability;

    /// <summary>The ability that the act performs, if any.</summary>
    public AbilityDef? Def => _ability;

    public virtual bool Cancelled => false;

    /// <summary>Starts the act. Overrides must reset everything that the previous run left behind.</summary>
    public virtual void Run(ActParameters runParams) => _startedEffects?.Clear();

    /// <summary>Deals the act's powers without switching to it.</summary>
    public virtual void ExecuteDryRun(ActParameters runParams) => throw new NotImplementedException($"The act '{Name}' has no dry run");

    /// <summary>Called when the character switches away, whether the act is done or not.</summary>
    public virtual void End() { }

    public abstract bool IsDone();

    public virtual bool CanBeInterrupted() => true;

    public virtual void Tick() { }

    public virtual void FrameUpdate() { }

    public virtual void DebugDraw() { }

    public abstract void PackUpdate(TypedBinaryWriter w);

    public abstract void UnpackUpdate(TypedBinaryReader r);

    public virtual string GetDebugString() => Name;

    public virtual void Cancel() { }

    public virtual void Complete() { }

    protected void FaceDirection(Vec2 direction) => _character.SetTargetAngle(MathTools.AngleTowardsX(direction) * MathTools.RadToDeg);

    protected void FacePoint(Vec2 point) => FaceDirection(point - _character.Position);
}
