namespace Brightoak.Server;

/// <param name="Title">A text key with its table, as is the subtitle.</param>
/// <param name="Ends">Unix seconds; 0 for a board that never ends and so never pays.</param>
internal sealed record Board(string Id, string PayoutId, string Title, string Subtitle, long Ends);
