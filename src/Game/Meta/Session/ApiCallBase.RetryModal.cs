namespace Session;

public abstract partial class ApiCallBase
{
    private const string TimeScaleId = "IoErrorModal";

    /// <summary>Stops game time and asks whether to retry (true) or restart. Returns false while another system sheet is showing.</summary>
    public static bool ShowRetryModal(string devInfo, Action<bool> onAnswer)
    {
        if (SystemSheet.IsShowing)
            return false;

        var root = Init.Instance;
        var message = LocalizationEntries.UI_NET_ERROR_TEXT.GetLocalizedString();
        if (root?.Player?.Developer == true)
            message += $"\nDEV INFO:\n{devInfo}";

        GameTimeManager.Instance.SetTimeScale(TimeScaleId, 0);
        SystemSheet.Show(
            LocalizationEntries.UI_NET_ERROR_TITLE.GetLocalizedString(),
            message,
            new SystemSheet.Choice(LocalizationEntries.UI_NET_ERROR_RETRY.GetLocalizedString(), () => Answer(true)),
            new SystemSheet.Choice(LocalizationEntries.UI_NET_ERROR_RESTART.GetLocalizedString(), () => Answer(false))
        );
        return true;

        void Answer(bool retry)
        {
            GameTimeManager.Instance.CancelTimeScale(TimeScaleId);
            if (Init.Instance == root)
                onAnswer(retry);
            else
                Log.SessionClient.Warning("Init was destroyed/recreated during retry modal");
        }
    }
}
