/// <summary>The rules that one level adds to those of the game mode.</summary>
public sealed class LevelConfigDef
{
    public CastleConquestLevelDef? CastleConquestLevelDef;
    public WaveChallengeLevelDef? WaveChallengeLevelDef;
    public MagicTowerLevelDef? MagicTowerLevelDef;
    public RaceModeLevelDef? RaceMode;
    public CameraSetupDef? GameCamera;
    public TimedEscalationSetupDef[]? Escalations;
    public TeamEscalationDef? TeamEscalations;
    public TeamEscalationDef[]? TeamEscalationSetups;
    public StagedFightDef[]? StagedFights;
    public MiniCutDef[]? MiniCuts;
    public bool CanExitLevel = true;
    public GenericModeDef.ModDef? GameModeMods;

    /// <summary>When present, everybody plays with these heroes and spells.</summary>
    public FixedLayoutDef? FixedLoadout;
    public DevLayoutDef LayoutDef = new();
    public ShowcaseTweaks? ShowcaseTweaks;
}
