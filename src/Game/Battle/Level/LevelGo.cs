using Network;

/// <summary>The level of a battle, replicated to everybody.</summary>
public abstract partial class LevelGo : NetworkBehaviour
{
    /// <summary>A client's answer to the offer to go on after a lost battle.</summary>
    public const int CmdContinue = 2;

    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => cmd == CmdContinue;
}
