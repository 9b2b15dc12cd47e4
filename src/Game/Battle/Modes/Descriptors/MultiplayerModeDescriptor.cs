/// <summary>A mode whose players are brought together by matchmaking and fight on a remote battle server.</summary>
public abstract partial class MultiplayerModeDescriptor : GameModeDescriptor
{
    public override bool IsMultiplayerMode() => true;

    public override bool UsesInactivityForfeit() => true;
}
