/// <summary>The modes in which matched players fight each other on a remote battle server.</summary>
public abstract partial class MultiplayerModeDescriptor : GameModeDescriptor
{
    public override bool IsMultiplayerMode() => true;

    public override bool UsesInactivityForfeit() => true;
}
