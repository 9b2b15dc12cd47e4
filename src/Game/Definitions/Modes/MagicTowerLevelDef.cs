/// <summary>The map tags of the tower's floors, by difficulty.</summary>
public sealed class MagicTowerLevelDef
{
    public string[] EasyLevelsTags = [];
    public string[] MediumLevelsTags = [];
    public string[] HardLevelsTags = [];
}
