// TODO: what players and projectiles ask of the client's battle scene.
public abstract partial class ClientLevelScene
{
    public Transform ProjectileParent => Transform;

    public bool IsUiReady() => true;

    public void ShowRemoteEmote(Proto.EmoteId emoteId) { }
}
