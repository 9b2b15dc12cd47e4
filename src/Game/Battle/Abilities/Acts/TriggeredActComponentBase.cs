/// <summary>What an act starts at its moments.</summary>
public abstract class TriggeredActComponentBase(CharacterGo character, ActBase actBase) : ActComponent(character, actBase)
{
    public virtual void Run(TriggeredActComponentDef trigger) { }

    /// <summary>The act is over.</summary>
    public virtual void End() { }

    /// <summary>Once for each step of the simulation.</summary>
    public virtual void Tick() { }

    public virtual void PackUpdate(Network.TypedBinaryWriter w) { }

    public virtual void UnpackUpdate(Network.TypedBinaryReader r) { }
}
