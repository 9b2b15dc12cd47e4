/// <summary>
/// Describes one battle boost by its texts, id and image path.
/// </summary>
public sealed class BattleBoostDef
{
    public string Name = "";
    public string Description = "";
    public string Id = "";
    public string ImagePath = "";
}
