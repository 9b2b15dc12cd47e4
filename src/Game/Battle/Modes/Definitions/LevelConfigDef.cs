/// <summary>The rules that one level adds to those of the game mode.</summary>
public sealed partial class LevelConfigDef
{
    public bool CanExitLevel = true;

    /// <summary>When present, everybody plays with these heroes and spells.</summary>
    public FixedLayoutDef? FixedLoadout;

    public ShowcaseTweaks? ShowcaseTweaks;
}
