namespace Brightoak.Engine;

/// <summary>Fetches the data of labels that the build does not carry.</summary>
public interface IDownloads
{
    /// <summary>Bytes still missing for a label.</summary>
    long MissingBytes(string label);

    /// <summary>Goes on fetching for one frame and returns the bytes that came; throws when the connection failed.</summary>
    long Fetch(string label);
}
