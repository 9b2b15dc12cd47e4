using System.Collections;
using LevelData;

public sealed partial class Player
{
    public bool IsMapPakReady => MapPak.Instance.HasPak && !IsDownloadingMapPak;

    /// <summary>Fetches the archive of maps, unless that is already under way.</summary>
    public IEnumerator DownloadMapPak(string url, bool devFailOnPurpose, bool devSlowDownload)
    {
        if (IsDownloadingMapPak)
            yield break;
        IsDownloadingMapPak = true;
        try
        {
            yield return MapPak.Instance.DownloadPakAsync(url, devSlowDownload);
        }
        finally
        {
            IsDownloadingMapPak = false;
        }
        if (devFailOnPurpose)
            MapPak.Instance.DevClearPak();
    }

    /// <summary>Fetches it again from where it came last.</summary>
    public IEnumerator ReDownloadMapPak(bool devFailOnPurpose, bool devSlowDownload) =>
        DownloadMapPak("", devFailOnPurpose, devSlowDownload);
}
