// TODO: replaced by the player model.
public partial class Player
{
    public Proto.Player.Inventory? Inventory { get; set; }
    public Proto.Config.GameConfiguration? GameConfiguration { get; set; }
}
