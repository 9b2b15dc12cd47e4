public partial class Player
{
    public Proto.SaveGame savegame = new();
}
