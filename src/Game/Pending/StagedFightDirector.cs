using Network;

// TODO: runs a staged boss fight. No fight starts yet.
public sealed partial class StagedFightDirector(LevelGo levelGo, StagedFightDef def)
{
    public sealed partial class StagedFightResult(StagedFightDirector director)
    {
        public string Name { get; } = director.Name;
    }

    public LevelGo LevelGo => levelGo;
    public string Name => def.Name;
    public bool IsRunning => false;

    public void StartFight() { }

    public void NextStageInFight() { }

    public void Tick(LevelGo.PauseMode pauseMode) { }

    public void Update() { }

    public void OnCommand(int cmd, TypedBinaryReader buffer) { }

    public void PackSpawn(TypedBinaryWriter w) { }

    public void UnpackSpawn(TypedBinaryReader r) { }

    public void PackUpdate(TypedBinaryWriter w) { }

    public void UnpackUpdate(TypedBinaryReader r) { }
}

public sealed partial class StagedFightDef
{
    public string Name = "";

    /// <summary>The effects of every character of every stage, for clients to preload.</summary>
    public IEnumerable<string> GetEffectPaths() => [];
}
