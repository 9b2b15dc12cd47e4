/*
 * Fetches a map archive over the network and swaps it in for the current one. DownloadPakAsync is
 * a coroutine that polls the request and passes a non-empty body to Install, which writes a
 * temporary file, validates it and moves it into place. A failed download, write or validation is
 * logged and leaves the loaded pack in use.
 */
using System.Collections;

namespace LevelData;

public sealed partial class MapPak
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    public void SetMapPakUrl(string url)
    {
        Log.MapPak.LogFormat("received map pak url {0}", url);
        _mapPakUrl = url;
    }

    /// <summary>Downloads a new archive and replaces the old one. Without an address the previous one is used.</summary>
    public IEnumerator DownloadPakAsync(string newUrl, bool devSlowDown)
    {
        if (newUrl != "")
            SetMapPakUrl(newUrl);
        if (string.IsNullOrEmpty(_mapPakUrl))
        {
            Log.MapPak.Warning("download failed, _mapPakUrl is empty");
            yield break;
        }
        for (var wait = devSlowDown ? 120f : 0; wait > 0; wait -= Clock.Delta)
            yield return null;

        Log.MapPak.LogFormat("downloading {0}", _mapPakUrl);
        // Disposed when the coroutine ends or its enumerator is disposed.
        using var request = new WebGet(_mapPakUrl, s_patience);
        while (!request.Done)
            yield return null;

        if (request.NetworkError is { } error)
            Log.MapPak.WarningFormat("download failed with network error: {0}", error);
        else if (request.IsHttpError)
            Log.MapPak.WarningFormat("download failed with http error: {0}", request.Status);
        else if (request.Body.Length == 0)
            Log.MapPak.Warning("download got 0 bytes body");
        else
            Install(request.Body);
    }

    private void Install(byte[] pak)
    {
        var temporary = _mpakPath + ".tmp";
        Log.MapPak.LogFormat("saving {0} bytes to {1}", pak.Length, temporary);
        try
        {
            // A write that breaks off damages only the temporary file.
            File.WriteAllBytes(temporary, pak);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.MapPak.ErrorFormat("failed to write {0} bytes to {1}: {2}", pak.Length, temporary, exception.Message);
            return;
        }

        // Success has already replaced the index, offset and digest in memory, while GetMapData
        // still reads from _mpakPath. The move must therefore follow at once, or the offsets would
        // be applied to the old archive.
        if (!ReadAndValidatePak(temporary))
        {
            Log.MapPak.ErrorFormat("failed to read {0}", temporary);
            return;
        }
        try
        {
            File.Move(temporary, _mpakPath, true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.MapPak.ErrorFormat("failed to rename {0} to {1}: {2}", temporary, _mpakPath, exception.Message);
            UnloadPack(); // its index no longer fits the file
        }
    }
}
