using System.Net;
using Proto.Api;

namespace Brightoak.Server;

/// <param name="Args">If they name no port, the battle server picks a free one.</param>
/// <param name="Address">Where the battle server listens.</param>
/// <param name="DataFolder">Holds the map pack, as a client's data folder does.</param>
/// <param name="RecordingFile">Where it writes the playback.</param>
public sealed record BattleOrder(GameServerStartArgs Args, IPAddress Address, string DataFolder, string RecordingFile)
{
    /// <summary>
    /// Gets the ids of the players who were there when the battle ended, before its results. For a battle that is called off, it gets those
    /// who had loaded it.
    /// </summary>
    public Action<IReadOnlyList<string>>? Witnessed { get; init; }
}
