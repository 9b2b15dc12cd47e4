using Network;

/// <summary>Starts the battle once every client is ready.</summary>
public abstract partial class DirectorGo : NetworkBehaviour
{
    /// <summary>A client has loaded the level; followed by its id.</summary>
    public const int CmdReportClientState = 1;

    /// <summary>Nobody reports for another.</summary>
    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) =>
        cmd == CmdReportClientState && payload.ReadInt() == (int)sender;
}
