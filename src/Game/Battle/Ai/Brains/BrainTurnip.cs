/// <summary>Does nothing at all. Every character runs this while the level pauses AI.</summary>
public sealed class BrainTurnip(CharacterGo character) : BrainBase(CharacterGo.BrainId.Turnip, character, false)
{
    public override void OnEnterState() => StartIdle("Enter turnip state");
}
