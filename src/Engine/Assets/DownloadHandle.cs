/*
 * Walks through the labels by asking the source what is still missing: Advance fetches from the
 * first label with missing bytes, once per call, and finishes when none is left or there is no
 * source.
 */
namespace Brightoak.Engine;

/// <summary>The download of some labels, one after the other.</summary>
public sealed class DownloadHandle : Handle
{
    private readonly IDownloads? _source;
    private readonly string[] _labels;

    internal DownloadHandle(IDownloads? source, string[] labels)
    {
        _source = source;
        _labels = labels;
        if (source is not null)
            TotalBytes = labels.Sum(source.MissingBytes);
    }

    public long TotalBytes { get; }
    public long ReceivedBytes { get; private set; }
    /// <summary>
    /// A total of zero would divide by zero. With 50 of 200 bytes the result is 0.25.
    /// </summary>
    public override float Progress => Done || TotalBytes == 0 ? base.Progress : ReceivedBytes / (float)TotalBytes;

    protected override bool Advance(bool wait)
    {
        foreach (var label in _labels)
        {
            if (_source is null || _source.MissingBytes(label) <= 0)
                continue;
            ReceivedBytes += _source.Fetch(label);
            return true;
        }
        Finish();
        return true;
    }
}
