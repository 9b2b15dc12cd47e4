namespace Brightoak.Server;

/// <param name="Title">A text key with its table, as is the subtitle.</param>
/// <param name="Ends">Unix seconds.</param>
internal sealed record Board(string Id, string PayoutId, string Title, string Subtitle, long Ends);
