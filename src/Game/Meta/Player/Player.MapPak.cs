using System.Collections;
using LevelData;

public sealed partial class Player
{
    private bool _isDownloadingMapPak;

    public bool IsMapPakReady => MapPak.Instance.HasPak && !_isDownloadingMapPak;
    public bool IsDownloadingMapPak => _isDownloadingMapPak;

    /// <summary>Fetches the archive of maps, unless that is already under way.</summary>
    public IEnumerator DownloadMapPak(string url, bool devFailOnPurpose, bool devSlowDownload)
    {
        if (_isDownloadingMapPak)
            yield break;
        _isDownloadingMapPak = true;
        try
        {
            yield return MapPak.Instance.DownloadPakAsync(url, devSlowDownload);
        }
        finally
        {
            _isDownloadingMapPak = false;
        }
        if (devFailOnPurpose)
            MapPak.Instance.DevClearPak();
    }

    /// <summary>Fetches it again from where it came last.</summary>
    public IEnumerator ReDownloadMapPak(bool devFailOnPurpose, bool devSlowDownload) =>
        DownloadMapPak("", devFailOnPurpose, devSlowDownload);
}
