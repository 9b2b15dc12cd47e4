namespace Brightoak.Engine;

/// <summary>Fetches the data of labels that the build does not carry.</summary>
public interface IDownloads
{
    /// <summary>Bytes still missing for a label.</summary>
    long MissingBytes(string label);

    /// <summary>Continues the download for one frame and returns the bytes received; throws if the connection failed.</summary>
    long Fetch(string label);
}
