/// <summary>Reads a recording from a file.</summary>
public sealed class PlaybackFileReader : PlaybackReaderBase
{
    public PlaybackFileReader(string filename, ClientId clientToWatch)
        : base(clientToWatch)
    {
        using var file = new FileStream(filename, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[file.Length];
        // Hands over only what was read, in case the file got shorter meanwhile; the base class
        // unpacks it later, on demand.
        AddIncomingBytes(bytes.AsSpan(0, file.ReadAtLeast(bytes, bytes.Length, false)));
    }
}
