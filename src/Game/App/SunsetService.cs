/*
 * Turns the operators' wind-down record into a notice and two flags, one that blocks the start
 * screen and one that ends purchases. OnStartGame runs as a coroutine: it opens the notice that
 * fits the record's state and ends when that modal closes. The static methods work on a record
 * that the caller passes in, so a notice can also be shown without the service, for example after
 * a failed hello. The record's BlockAtStart decides whether the player can dismiss the notice.
 */
using System.Collections;
using Brightoak;
using Google.Protobuf.WellKnownTypes;
using Morrowen.Utils.Runtime.Services;
using static LocalizationEntries;
using static LocalizationGlobals;
using Sunset = Proto.Vantor.AppConfiguration.Types.Client.Types.Sunset;
using SunsetState = Proto.Vantor.AppConfiguration.Types.Client.Types.Sunset.Types.SunsetState;

/// <summary>The operators' announcement that the game is being wound down: a notice at the start, and the end of purchases.</summary>
public sealed class SunsetService(Sunset? sunset) : Service
{
    public const string DATE_IAP_DISABLE = "DATE_IAP_DISABLE";
    public const string DATE_SHUTDOWN = "DATE_SHUTDOWN";
    private const string _sunsetWarn = @"I guess this is goodbye. :'(  Thanks for playing.   \\   ";

    private Sunset? _sunsetData = sunset;

    public bool ShouldBlockAtStartScreen() => ShouldBlockAtStartScreenInternal(_sunsetData);

    /// <summary>
    /// Only the flag counts here. ExpectedIapDisableDate is text for the notices and is not
    /// compared with the clock.
    /// </summary>
    public bool ShouldDisableIap() => _sunsetData is { DisableIap: true };

    /// <summary>Shows the current notice, if any, and runs until it is closed.</summary>
    public IEnumerator OnStartGame()
    {
        Log.Init.Log("Checking sunset ...");
        if (_sunsetData is null or { State: SunsetState.SunsetNone })
        {
            Log.Init.Log("... but it's not time yet");
            yield break;
        }
        Log.Init.Log($"... here we go. State = {_sunsetData.State}");
        var modal = CreateAndShowModal(_sunsetData);
        // One log line a second while the notice is open. The modal is null for a state without a
        // notice, hence Exists before IsClosing.
        for (var line = 0; Exists(modal) && !modal.IsClosing; line++)
        {
            var offset = Math.Max(line - 1, 0) % _sunsetWarn.Length;
            EngineLog.Write(LogLevel.Log, _sunsetWarn[offset..] + _sunsetWarn[..offset]);
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>
    /// Without a date the comparison is with null and gives false, so a record that names no
    /// shutdown is not expired. Both sides are in Unix seconds.
    /// </summary>
    public static bool IsAfterServerExpiryDate(Sunset sunsetData) => sunsetData.ExpectedShutdownDate?.Seconds < MathTools.GetUnixTime();

    /// <summary>
    /// Changes the caller's record itself. Both fields must be set before the modal is created,
    /// because it reads the state to pick the text and BlockAtStart to remove the ways out.
    /// </summary>
    public static void OnFailHelloAfterServerShutdown(Sunset sunsetData)
    {
        sunsetData.State = SunsetState.SunsetNotice3;
        sunsetData.BlockAtStart = true;
        CreateAndShowModal(sunsetData);
    }

    /// <summary>Opens the notice of the record's state. Returns null if that state has none.</summary>
    public static MessageBoxLargeModal? CreateAndShowModal(Sunset sunsetData)
    {
        Dictionary<string, object> dates = new()
        {
            [DATE_IAP_DISABLE] = FormatDate(sunsetData.ExpectedIapDisableDate),
            [DATE_SHUTDOWN] = FormatDate(sunsetData.ExpectedShutdownDate),
        };
        var modal = sunsetData.State switch
        {
            SunsetState.SunsetNotice1 => ShowNotice1(sunsetData, dates),
            SunsetState.SunsetNotice2 => ShowNotice2(sunsetData, dates),
            SunsetState.SunsetNotice3 => ShowNotice3(sunsetData, dates),
            _ => null,
        };
        // A blocking notice loses its close button, the tap outside and its OK button. Leaving one
        // of them would let the player past it.
        if (modal is not null && ShouldBlockAtStartScreenInternal(sunsetData))
        {
            modal.SetShowCloseButton(false);
            modal.SetTapOutsideToClose(false);
            modal.OKButton.Object.SetActive(false);
        }
        return modal;
    }

    protected override void OnInitService() => SignalReady();

    /// <summary>
    /// With the record gone, both flags read false and OnStartGame ends at once.
    /// </summary>
    protected override void OnDestroyService() => _sunsetData = null;

    private static bool ShouldBlockAtStartScreenInternal(Sunset? sunsetData) => sunsetData is { BlockAtStart: true };

    private static MessageBoxLargeModal ShowNotice1(Sunset sunsetData, Dictionary<string, object> dates) =>
        ShowNotice(
                Pick(sunsetData.Notice1OverrideTitle, MSG_SUNSET_NOTICE_1_TITLE),
                Pick(sunsetData.Notice1OverrideMsg, MSG_SUNSET_NOTICE_1_MESSAGE),
                dates
            )
            .SetLocalizedButtonText(MSG_SUNSET_NOTICE_1_OK);

    private static MessageBoxLargeModal ShowNotice2(Sunset sunsetData, Dictionary<string, object> dates) =>
        ShowNotice(
                Pick(sunsetData.Notice2OverrideTitle, MSG_SUNSET_NOTICE_2_TITLE),
                Pick(sunsetData.Notice2OverrideMsg, MSG_SUNSET_NOTICE_2_MESSAGE),
                dates
            )
            .SetLocalizedButtonText(MSG_SUNSET_NOTICE_2_OK);

    private static MessageBoxLargeModal ShowNotice3(Sunset sunsetData, Dictionary<string, object> dates) =>
        ShowNotice(
            Pick(sunsetData.Notice3OverrideTitle, MSG_SUNSET_NOTICE_3_TITLE),
            Pick(sunsetData.Notice3OverrideMsg, MSG_SUNSET_NOTICE_3_MESSAGE),
            dates
        );

    private static MessageBoxLargeModal ShowNotice(LocalizedKey title, LocalizedKey message, Dictionary<string, object> dates) =>
        MessageBoxLargeModal.Open().SetLocalizedTitle(title).SetLocalizedMessage(message, [dates]).SetScrollable(true);

    /// <summary>
    /// The override is the id of a text, not the text itself. An unset protobuf string is empty and
    /// not null, so both lead to the built-in key.
    /// </summary>
    private static LocalizedKey Pick(string? strOverride, LocalizedKey strFallback) =>
        string.IsNullOrEmpty(strOverride) ? strFallback : LocalizedKey.FromFullId(strOverride, "GeneralTexts");

    /// <summary>
    /// The timestamp is in UTC and is shown as the player's local day: shortly after midnight UTC
    /// it is still the day before further west. A missing date or locale gives an empty text.
    /// </summary>
    private static string FormatDate(Timestamp? date) =>
        date is null ? "" : LocalizationService.SelectedLocale?.FormatLongDate(date.ToDateTime().ToLocalTime()) ?? "";
}
