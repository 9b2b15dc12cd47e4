namespace MiniCut;

/// <summary>What the command runners of one mini-cut share.</summary>
public sealed class Blackboard(MiniCutDef def, LevelGo levelGo, CombatMaths.TeamId teamMask)
{
    public readonly MiniCutDef Def = def;
    public readonly LevelGo LevelGo = levelGo;
    public readonly CombatMaths.TeamId TeamMask = teamMask;

    /// <summary>The effects that have to be stopped when the mini-cut ends.</summary>
    public readonly List<(CharacterGo Actor, VfxSetupDef Setup)> StartedAttachedVfx = [];
}
