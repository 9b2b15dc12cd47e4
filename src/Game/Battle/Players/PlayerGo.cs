using Network;

/// <summary>A player in a battle.</summary>
public abstract partial class PlayerGo : NetworkBehaviour
{
    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => sender == ClientId;
}
