public partial class Player
{
    public Proto.SaveGame savegame = Proto.SaveGame.Load();

    /// <summary>None before the first login.</summary>
    public Proto.Vantor.AppConfiguration? AppConfiguration { get; set; }
}
