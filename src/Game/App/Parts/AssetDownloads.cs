using System.Collections;
using Brightoak.Platform;
using static Init;
using DownloadAssets = Proto.Vantor.AppConfiguration.Types.Client.Types.DownloadAssets;

namespace Brightoak;

/// <summary>The download of the art that is needed only after the first steps of the game.</summary>
internal sealed class AssetDownloads(Init init) : InitPart(init)
{
    private const long MegaSize = 1 << 20;
    private const long DefaultPromptThreshold = 10 * MegaSize;

    private bool _canContinueDownload;
    private long _downloadSize;
    private DownloadHandle? _backgroundDownloadOperation;

    public string CharacterQuality => QualityLabel(_init.Player.SaveGame.Options.UseLowresHeroSprites);
    public string LevelQuality => QualityLabel(_init.Player.SaveGame.Options.UseLowresLevelSprites);

    /// <summary>The labels of the art that is needed only after the first steps of the game.</summary>
    public string[] ExtraBundle1 => [CharacterQuality, LevelQuality];

    public bool CanContinueDownload => _canContinueDownload;

    internal bool HasCompletedThresholdArea =>
        _init.MetaGame.GetAreaById(AREA_THRESHOLD)?.Levels is [.., var last]
        && _init.MetaGame.IsDifficultyOfLevelCompleted(last.FullLevelRef, 1);

    private DownloadAssets? DownloadSettings => _init.Player.AppConfiguration?.Client?.DownloadAssets;
    private static bool IsOnMobileData => DeviceInfo.Reachability == NetworkReachability.ReachableViaCarrierDataNetwork;

    public string[]? NeedDownloadExtraAssets() =>
        _init.Player.Inventory.Player.Level >= PLAYER_LEVEL_THRESHOLD || HasCompletedThresholdArea ? ExtraBundle1 : null;

    public string[] GetAssetsLabelsToDownload()
    {
        var labels = NeedDownloadExtraAssets() ?? [];
        Log.Init.Log($"AssetBundle labels to Download = {string.Join(", ", labels)}");
        return labels;
    }

    public void TryTriggerDownloadAssetsInBackground() => _init.Run(DownloadAssetsInBackgroundRoutine());

    /// <summary>Asks for consent to a large download. <see cref="CanContinueDownload"/> turns true once it may go on.</summary>
    public void ShowDownloadModal(long downloadSize, bool force, bool isBackgroundDownload)
    {
        _downloadSize = downloadSize;
        if (
            downloadSize <= (DownloadSettings?.PromptThreshold ?? DefaultPromptThreshold)
            || !force && _init.Player.SaveGame.GivenDownloadConsent && !IsOnMobileData
        )
        {
            _canContinueDownload = true;
            return;
        }
        var box = MessageBoxSmallModal.Open();
        box.SetLocalizedTitle(LocalizationEntries.MSG_DOWNLOAD_TITLE)
            .SetLocalizedMessage(
                isBackgroundDownload ? LocalizationEntries.MSG_BACKGROUND_DOWNLOAD : LocalizationEntries.MSG_DOWNLOAD,
                FormatMegabytes(downloadSize)
            )
            .SetLocalizedButtonText(LocalizationEntries.UI_CANCEL)
            .SetOkButtonColor(Color.Red)
            .SetClickHandler(() =>
            {
                if (!isBackgroundDownload)
                    ShowDownloadDeclineModal();
            })
            .SetLocalizedButton2Text(LocalizationEntries.UI_CONTINUE)
            .SetClickButton2Handler(() =>
            {
                _init.Player.SaveGame.GivenDownloadConsent = true;
                _init.Player.SaveGame.Save();
                _canContinueDownload = true;
                box.Close();
            })
            .SetShowCloseButton(false);
        SendAssetDownloadAnalytics("show_prompt");
    }

    public void ShowDownloadDeclineModal()
    {
        var box = MessageBoxSmallModal.Open();
        box.SetLocalizedTitle(LocalizationEntries.MSG_DOWNLOAD_DECLINE_TITLE)
            .SetLocalizedMessage(LocalizationEntries.MSG_DOWNLOAD_DECLINE)
            .SetLocalizedButtonText(LocalizationEntries.UI_EXIT_GAME)
            .SetOkButtonColor(Color.Red)
            .SetClickHandler(App.Quit)
            .SetLocalizedButton2Text(LocalizationEntries.UI_DOWNLOAD)
            .SetClickButton2Handler(() =>
            {
                ShowDownloadModal(_downloadSize, true, false);
                box.Close();
            })
            .SetShowCloseButton(false);
    }

    public void SendAssetDownloadAnalytics(string reason) =>
        Init.Analytics.SendGameEvent(
            "asset_download",
            new()
            {
                ["size"] = _downloadSize,
                ["network"] = DeviceInfo.Reachability,
                ["reason"] = reason,
            }
        );

    /// <summary>Whole megabytes; below one, the kilobytes as three decimals.</summary>
    internal static string FormatMegabytes(long bytes) => bytes >= MegaSize ? $"{bytes / MegaSize}" : $"0.{Math.Min(bytes >> 10, 999):000}";

    private static string QualityLabel(bool lowRes) => lowRes ? "low-res" : "high-res";

    private IEnumerator DownloadAssetsInBackgroundRoutine()
    {
        if (DownloadSettings is not { DownloadInBackground: true } settings || _backgroundDownloadOperation is not null)
            yield break;
        var size = Assets.DownloadSize(ExtraBundle1);
        yield return size;
        _downloadSize = size.Result;
        Log.Init.Log($"AssetBundle size to Download in Background = {_downloadSize}");
        if (
            _downloadSize < 1
            || IsOnMobileData && settings.BackgroundOnMobileData == DownloadAssets.Types.HandleOnMobileData.DontDownloadInBackground
        )
            yield break;

        yield return Wait.Until(() => _init.Player.IsMapPakReady);
        SendAssetDownloadAnalytics("background_download_start");
        yield return _backgroundDownloadOperation = Assets.Download(ExtraBundle1);
        Log.Init.Log($"Background AssetBundle download status : {_backgroundDownloadOperation.Status}");
        if (_backgroundDownloadOperation.Status == Status.Failed)
            _init.ShowNetworkErrorModal(false);
        else
            SendAssetDownloadAnalytics("background_download_finished");
    }
}
