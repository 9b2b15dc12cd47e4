/*
 * Runs the privacy steps of the start flow and, separately, the tracking request. AsyncInit yields
 * CheckGDPR before it downloads anything, and that goes through the erasure dialog, the terms and
 * the stored consents in this order. The dialogs answer through callbacks, so their coroutines
 * wait on a local flag that the callbacks set. A callback path that forgot the flag would hold the
 * start flow for good.
 */
using System.Collections;
using Brightoak;
using Vantor;

public sealed partial class StartScene
{
    private const string SellPersonalInfo = "sell-personal-info";

    /// <summary>
    /// Empty when no locale is selected, so the dialogs and the consent request get a string in
    /// that case too.
    /// </summary>
    private static string LocaleCode => LocalizationService.SelectedLocale?.Code ?? "";

    /// <summary>Asks for the system's permission to track, on platforms that have one. The start flow does not run it.</summary>
    public static IEnumerator AskToTrackAuthorization()
    {
        // Comparing with true also covers a missing configuration: null counts as not asking.
        if (Player.AppConfiguration?.Client?.IosAskToTrack != true)
            yield break;
        // iOS shows its prompt only while the status is NotDetermined, so a later request would
        // show nothing.
        if (TrackingAuthorization.GetStatus() != TrackingAuthorization.Status.NotDetermined)
        {
            Log.Init.Log("iOS ATT : Abort, user has already given answer for tracking");
            yield break;
        }
        var answered = false;
        new TrackingAuthorization().RequestAuthorization(status =>
        {
            Log.Init.Log($"RequestAuthorization status: {status}");
            answered = true;
        });
        yield return Wait.Until(() => answered);
        Log.Init.Log($"TrackingAuthorization status: {TrackingAuthorization.GetStatus()}");
    }

    private static IEnumerator CheckGDPR()
    {
        yield return CheckErasure();
        yield return CheckTerms();
        Init.Instance.Onboarding?.OnAcceptTerms();
        // A plain call that is not waited for: the start goes on even if the answer is still on
        // its way.
        CheckUserConsents();
    }

    private static IEnumerator CheckErasure()
    {
        Log.Init.Log("GDPR Erasure dialog");
        var done = false;
        // Needs a Vantor session, so this must not run before the login has provided one.
        var dialog = new ErasureDialog(Init.Vantor.Session!, LocaleCode);
        // Success shows the dialog, and closing it ends the wait. A failed initialization shows
        // nothing and ends the wait at once.
        dialog.Initialize(
            () =>
            {
                Log.Init.Log("GDPR Erasure dialog success");
                dialog.Show(() => done = true);
            },
            (_, _) =>
            {
                Log.Init.Log("GDPR Erasure dialog failed");
                done = true;
            }
        );
        Log.Init.Log("GDPR Erasure dialog wait until initialized");
        yield return Wait.Until(() => done);
    }

    private static IEnumerator CheckTerms()
    {
        Log.Init.Log("GDPR ToS dialog");
        var done = false;
        var dialog = new TosDialog(Init.Vantor.Session!, LocaleCode);
        dialog.Initialize(
            state =>
            {
                // Players whose terms are already accepted see no dialog.
                if (state == TosDialog.TosState.TosStateAccepted)
                    done = true;
                else
                    OpenTOSDialog(dialog, () => done = true);
            },
            (_, _) => done = true
        );
        Log.Init.Log("GDPR ToS waiting for consent");
        yield return Wait.Until(() => done);
    }

    /// <summary>Shows the terms again and again until they are accepted.</summary>
    private static void OpenTOSDialog(TosDialog dialog, Action callback) =>
        dialog.Show(state =>
        {
            // A refusal shows the same dialog again from within its own callback. The flag in
            // CheckTerms stays false meanwhile, so the start flow keeps waiting.
            if (state == TosDialog.TosState.TosStateAccepted)
                callback();
            else
                OpenTOSDialog(dialog, callback);
        });

    private static void CheckUserConsents()
    {
        Log.Init.Log("UpdateUserConsents START");
        new Consents(Init.Vantor.Session!).GetConsents(
            LocaleCode,
            static consents =>
            {
                var consent = consents?.Find(static consent => consent.Id == SellPersonalInfo);
                Log.Init.Log(
                    $"UpdateUserConsents ´{SellPersonalInfo}´ {(consent is null ? "not found" : $"was found with answer: {consent.Answer}")}"
                );
                // Limits data use when the consent is missing or answered No, and lifts the limit
                // for other answers. A null list counts as a missing consent. An error goes to the
                // other callback, which leaves the mode as it was.
                Init.Analytics.SetSocialLimitedDataUseMode(consent is null or { Answer: Consents.Answer.No });
            },
            static (code, message) => Log.Init.Warning($"Error {code} getting user consents: {message}")
        );
    }
}
