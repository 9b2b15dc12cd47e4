/// <summary>
/// Clears the local reward inventory as a step that finishes at once.
/// </summary>
public sealed class GameActionCleanLocalInventory : GameActionBase
{
    public override void OnStart() => RewardLocalInventory.ClearLocalInventory();

    public override bool OnTick() => false;
}
