/*
 * Fills the settings modal with the buttons of its mode and holds the handlers behind them.
 * AddButtons picks one builder by _mode; the standard page leads to the support and advanced pages
 * by calling Open with another mode. Advanced options are written to Options and then stored
 * through Player.SaveGame. Logging out, visiting the privacy page and switching the graphics also
 * restart the game, so that it starts up with the new state.
 */
using Brightoak;
using Brightoak.UI;
using Morrowen.LocalizationExtension;
using Proto;
using Proto.Tutorial;
using Vantor;

public partial class SettingsModal
{
    private const int PrivacyRestartDelayFrames = 10;

    /// <summary>
    /// May be null. The calls below then do nothing, and the badge count is 0.
    /// </summary>
    private static SupportDeskWrapper? SupportDesk => SupportDeskWrapper.Instance;
    private static string LocaleCode => LocalizationService.SelectedLocale?.Code ?? "";

    /// <summary>
    /// Handed to the badge buttons as a function and not as a number, so the button can ask for the
    /// count itself.
    /// </summary>
    private static int PendingMessages() => SupportDesk?.MessageCount ?? 0;

    private static void OpenSupportRequest() => SupportDesk?.OpenCreateRequest("kxq-" + Init.GetLongVersion());

    /// <summary>
    /// Opens the link of the "button-tos" section inside the "tos" consent. If the request fails,
    /// or the consent or section is missing, nothing opens. It needs a running session.
    /// </summary>
    private static void ShowTermsOfService() =>
        new Consents(Init.Vantor.Session!).GetConsents(
            LocaleCode,
            static consents =>
            {
                var sections = consents?.Where(static consent => consent.Id == "tos").SelectMany(static consent => consent.Sections);
                if (sections?.FirstOrDefault(static section => section.Id == "button-tos") is { } terms)
                    App.OpenUrl(terms.Url);
            },
            static (_, _) => { }
        );

    // The configuration can't know under which name a player reaches the server, so it may give only a path.
    private static void ShowLicenses()
    {
        var url = Player.MetaGameSetup.LicensesAndTerms?.OssLicensesUrl ?? "";
        // A path such as "/oss" is put behind the server's URL, whose trailing slash is trimmed so
        // that only one remains. A full URL is opened unchanged.
        App.OpenUrl(url.StartsWith('/') ? Player.EffectiveServerUrl.TrimEnd('/') + url : url);
    }

    // The player may change a consent on that page, and those are read at start-up.
    private static void ShowPrivacy()
    {
        PrivacyWeb.Open(Init.Vantor.Session!, LocaleCode);
        // The restart waits ten frames, so that it does not cut in on the opening of the page.
        Init.Instance.AddDelayedAction(PrivacyRestartDelayFrames, static () => Init.RestartGame(true));
    }

    /// <summary>
    /// The compact view is stored in both Options and Player. Switching the option copies the value
    /// from the side used so far to the other, so the hero view keeps its current form.
    /// </summary>
    private static void SetStickyHeroView(bool sticky)
    {
        if (sticky)
            Options.InspectHeroShowCompact = Player.InspectHeroShowCompact;
        else
            Player.InspectHeroShowCompact = Options.InspectHeroShowCompact;
        Options.InspectHeroStickyCompact = sticky;
    }

    private void AddButtons()
    {
        // There is no default case: a new mode shows no buttons until it gets a branch here.
        switch (_mode)
        {
            case Mode.Standard:
                AddStandardButtons();
                break;
            case Mode.Level:
                AddLevelButtons();
                break;
            case Mode.Support:
                AddSupportButtons();
                break;
            case Mode.Advanced:
                AddAdvancedButtons();
                break;
        }
    }

    private void AddStandardButtons()
    {
        AddButton(
            "<smallcaps>" + LocalizationService.SelectedLocale?.DisplayName(),
            static () => SelectLanguageModal.Open().Setup(null),
            "icon_chat"
        );
        // The guest check has to come first, because a guest service that supports logout would
        // match the second branch too. Guests see "sign in", which logs them out without asking;
        // others must confirm.
        if (Init.Instance.GameServices is GuestGameService { LogoutSupported: true })
            AddButton(AppTexts.General("ui:sign_in"), LogOut).SetRole(ButtonRole.Danger);
        else if (Init.Instance.GameServices.LogoutSupported)
            AddButton(LocalizationEntries.UI_LOGOUT, AskToLogOut).SetRole(ButtonRole.Danger);
        if (Player.Developer)
            AddButton("DEV: Change Server", static () => Init.ClientInterface.ShowDevServerSelectionModal("", true))
                .SetRole(ButtonRole.Special);
        AddButtonWithBadge(AppTexts.General("ui:support"), static () => Open(Mode.Support), PendingMessages);
        // The button appears only if the configuration names a level. The matched path is captured
        // for the handler.
        if (Player.MetaGameSetup.Tutorial?.SchoolLevelPath is { Length: > 0 } path)
            AddButton(AppTexts.General("ui:replay_tutorial_level"), () => ReplayTutorial(path));
        AddButton(AppTexts.General("ui:advanced"), static () => Open(Mode.Advanced));
    }

    private static void AskToLogOut()
    {
        var box = MessageBoxSmallModal
            .Open()
            .SetLocalizedTitle(AppTexts.General("msg:log_out_title"))
            .SetLocalizedMessage(AppTexts.General("msg:log_out"))
            .SetLocalizedButtonText(LocalizationEntries.UI_LOGOUT)
            .SetClickHandler(LogOut)
            .RequireClick()
            .SetLocalizedButton2Text(LocalizationEntries.UI_CANCEL);
        // Set after the chain, because the handler needs the finished box in order to close it.
        box.SetClickButton2Handler(box.Close);
    }

    private static void LogOut()
    {
        // Logs out before the restart, so that the game comes up with the session already ended.
        Init.Instance.GameServices.Logout();
        Init.RestartGame(true);
    }

    private void ReplayTutorial(string path)
    {
        // The settings close first, so they do not stay open over the level that starts next.
        Close();
        var modes = Init.Instance.GameModeList;
        modes.TriggerStartFlow(false, modes.SchooLevel.CreateFlow(TutorialId.Test, path));
    }

    /// <summary>
    /// A running smoke test takes precedence and hides the end-level button. Otherwise an observer
    /// may leave at any time, since &amp;&amp; binds tighter than ||. A player needs a game mode
    /// that allows ending, a level that does not forbid exit and no onboarding on rails. A missing
    /// level configuration or onboarding counts as permission.
    /// </summary>
    private void AddLevelButtons()
    {
        if (Init.Instance.CurrentSmokeTest is not null)
            AddButton(
                "Stop Smoketest",
                () =>
                {
                    Init.Instance.CurrentSmokeTest = null;
                    Close();
                }
            );
        else if (
            ClientLevelScene.FindCurrentClientScene() is { } scene
            && (
                scene.IsObserver
                || scene.GameMode.AllowLevelEnds
                    && scene.GameMode.LevelConfig?.CanExitLevel != false
                    && Init.Instance.Onboarding?.IsOnRails != true
            )
        )
        {
            // Set apart, so that nobody presses it in passing.
            _buttonGroup.Spacer(Theme.GapLarge);
            var button = AddButton(AppTexts.General("ui:end_level"), EndLevel);
            button.SetRole(ButtonRole.Danger);
            // In a replay the same button gets another caption; EndLevel tells the two cases apart
            // by itself.
            if (scene.IsObserver)
                button.CaptionLabel().Show(AppTexts.General("ui:leave_replay"));
        }
    }

    private void EndLevel()
    {
        EngineLog.Write(LogLevel.Log, $"End Level clicked: {false}");
        // The scene is looked up again at the click, as it may have changed since the button was
        // built. An observer returns to the previous scene, and a player concedes only while the
        // game is still running. The modal closes in each case.
        var scene = ClientLevelScene.FindCurrentClientScene();
        if (scene is { IsObserver: true })
            Init.Instance.PopSceneStackAndLoad();
        else if (scene is { GameMode.IsGameOver: false })
            scene.LocalPlayer?.ConcedeDefeat();
        Close();
    }

    private void AddSupportButtons()
    {
        _title.Show(AppTexts.General("ui:support"));
        AddButton(AppTexts.General("ui:help_desk"), static () => SupportDesk?.OpenHelpCenter());
        AddButton(
            AppTexts.General("ui:report_issue"),
            static () =>
            {
                // Removes the chat text that an earlier player report may have put into the field,
                // so that it is not sent with an issue report.
                SupportDesk?.DeleteChatTextFieldValue();
                OpenSupportRequest();
            }
        );
        AddButton(
            AppTexts.General("ui:report_player"),
            static () =>
            {
                // The chat log has to be attached before the request form opens.
                SupportDesk?.AddChatTextFieldValue(ChatLog.FormattedForSupportDesk());
                OpenSupportRequest();
            }
        );
        AddButtonWithBadge(AppTexts.General("ui:show_request_list"), static () => SupportDesk?.ShowRequestList(), PendingMessages);
        AddButton(AppTexts.General("ui:show_tos"), ShowTermsOfService);
        AddButton(AppTexts.General("ui:show_licenses"), ShowLicenses);
        AddButton(AppTexts.General("ui:show_privacy"), ShowPrivacy);
        AddButton(AppTexts.General("ui:show_credits"), static () => CreditsModal.Open());
    }

    private void AddAdvancedButtons()
    {
        _title.Show(AppTexts.General("ui:advanced"));
        // One check box stands for two options and shows as on only if both are. Using it sets
        // both to the same value.
        AddButtonCheck(
            AppTexts.General("ui:lowres_gfx"),
            Options.UseLowresHeroSprites && Options.UseLowresLevelSprites,
            static on =>
            {
                Options.UseLowresHeroSprites = Options.UseLowresLevelSprites = on;
                // The choice is saved before the restart, and the caches are flushed in between,
                // so that the game starts again without what was cached under the old setting.
                Player.SaveGame.Save();
                Init.FlushCaches();
                Init.RestartGame(false);
            }
        );
        AddOption("ui:alternative_protocol", Options.UseMultiPlayerTcpTransport, static on => Options.UseMultiPlayerTcpTransport = on);
        // The option stores what is hidden, while the check box says what is shown, so the value
        // is negated both when read and when stored. The next three entries work the same way.
        AddOption("ui:effect_floating_text", !Options.HideSideEffectFloatingText, static on => Options.HideSideEffectFloatingText = !on);
        AddOption(
            "ui:immunity_floating_text",
            !Options.HideSideEffectImmunityFloatingText,
            static on => Options.HideSideEffectImmunityFloatingText = !on
        );
        AddOption(
            "ui:icon_on_hero_portrait",
            !Options.HideSideEffectIconOnHeroPortrait,
            static on => Options.HideSideEffectIconOnHeroPortrait = !on
        );
        AddOption(
            "ui:icon_on_health_bars",
            !Options.HideSideEffectIconOnHeroHealthBar,
            static on => Options.HideSideEffectIconOnHeroHealthBar = !on
        );
        AddOption("ui:sticky_hero_option", Options.InspectHeroStickyCompact, SetStickyHeroView);

        // Stores the value first and saves afterwards, so that the save contains it. Unlike the
        // graphics switch, these options need no restart here.
        void AddOption(string entry, bool current, Action<bool> store) =>
            AddButtonCheck(
                AppTexts.General(entry),
                current,
                on =>
                {
                    store(on);
                    Player.SaveGame.Save();
                }
            );
    }
}
