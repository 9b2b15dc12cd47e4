using System.Collections;
using Proto;
using Proto.Api.Session;
using Proto.Tutorial;
using ActionCase = Proto.Tutorial.ContinueAction.ActionOneofCase;
using SpecialSetup = Proto.Tutorial.Step.Types.SpecialSetup;
using TutorialDef = Proto.Tutorial.Tutorial;

public sealed partial class TutorialRunner
{
    private sealed class OpenStep(Step step, string description)
    {
        public Step Step => step;
        public string Description => description;
        public bool IsDone { get; set; }
        public SceneObject? MessageBox { get; set; }

        /// <summary>The button that the player still has to press.</summary>
        public ButtonBase? Target { get; set; }
        public ActionCase Action => step.ContinueAction?.ActionCase ?? ActionCase.None;
    }

    /// <summary>Frames that a target has to appear after the first attempt.</summary>
    private const int TargetRetries = 60;

    /// <summary>Seconds for which a step may leave the player nothing to press, with no server call under way, before it is given up.</summary>
    private const float StuckTimeout = 10;

    /// <summary>Seconds after which a step that leaves nothing to press gives way to a modal that has opened over it.</summary>
    private const float InterruptTimeout = 1;

    private const int ShortFunnelLoadoutSize = 5;

    private static InputModule Gate => InputModule.Instance ?? throw new FailTutorial("there is no input module");

    public static void FinishStep(Step step, TutorialId id)
    {
        Init.Instance.Onboarding?.OnGenericStepCompleted(step.OnboardingStepIdEnd);
        if (step.SetTutorialSeenWhenDone)
            SetTutorialAsCompleted(id);
        if (step.OnDoneTransition is { } transition)
            TriggerStepDoneTransition(transition);
    }

    private IEnumerator RunTutorial(TutorialDef tutorial)
    {
        Overlay.ShowTutorialAboveModals(true);
        if (tutorial.Trigger?.MainMenu is { } place && MainMenuScene.Instance is { } menu)
            ResetPanelStacks(menu, place.ClearStack);

        foreach (var (index, step) in tutorial.Steps.Index())
        {
            _onClickHoldElementIdsDisabled.Clear();
            Gate.BlockAllTargets();
            yield return null;

            yield return RunStep(new OpenStep(step, $"{tutorial.Id}:{(step.Id.Length > 0 ? step.Id : index)}"));
            CleanUpStep();
            FinishStep(step, tutorial.Id);
        }

        GiveControlBack();
        SetTutorialAsCompleted(tutorial.Id);
        Init.Analytics.TutorialCompleted(tutorial.Id);
    }

    private IEnumerator RunStep(OpenStep open)
    {
        var step = open.Step;
        Trace($"{open.Description}: step");
        Init.Instance.Onboarding?.OnGenericStepCompleted(step.OnboardingStepIdStart);
        if (IsContinueTriggerTrue(open))
            yield break;

        // A new modal stays invisible until its sprites are ready. What the step shows would lie on the screen behind it.
        while (Init.Instance.GetTopModal(true) is { Canvas.Enabled: false })
        {
            Overlay.HideHandAnim();
            yield return null;
        }

        RunSpecialSetup(step.SpecialSetup);
        if (step.Focus is not null)
            yield return DoFocus(step);

        foreach (var element in step.EnabledUiElements)
            Gate.AllowCallback(hit => IsAtOrBelow(hit, TutorialHelper.FindSceneObject(element)));
        _onClickHoldElementIdsDisabled.AddRange(step.OnClickHoldDisabled);
        if (open.Action is ActionCase.UiClick or ActionCase.UiClickHold)
            yield return AllowClickTarget(open);
        else if (step.ContinueAction is not null && open.Action != ActionCase.MessageBoxButton)
            throw new FailTutorial("missing action");

        // Last, because a box is placed only once and may hang on a target that has just appeared or been scrolled to.
        OpenMessageBox(open);
        for (
            var stuckFor = 0f;
            !open.IsDone && !IsContinueTriggerTrue(open);
            stuckFor = CanProceed(open) ? 0 : stuckFor + Clock.UnscaledDelta
        )
        {
            if (stuckFor > StuckTimeout)
                throw new FailTutorial($"{open.Description} leaves nothing to press");

            // After an error, what the step waits for may never come, and the step's own box may cover the error's button.
            if (
                Init.Instance.GetTopModal(true) is ErrorMessageModal
                || stuckFor > InterruptTimeout && (IsUninvitedModalOnTop(open) || IsOvertaken())
            )
            {
                // A later check starts the tutorial again, unless it counts as seen or is postponed.
                if (
                    Init.Instance.GetTopModal(true) is ErrorMessageModal
                    && open.Action != ActionCase.MessageBoxButton
                    && open.Target is null
                )
                    _postponed.Add(_running!.Id);
                StopTutorial();
                _checkPending = false;
                yield return null;
            }

            UpdateSpot(step);
            if (open.Action is ActionCase.UiClick or ActionCase.UiClickHold && open.Target is null)
                Overlay.HideHandAnim();
            else
                UpdateHand(step, open.Action == ActionCase.UiClickHold);
            FollowSpot(open);
            yield return null;
        }
    }

    private static bool IsContinueTriggerTrue(OpenStep open)
    {
        var step = open.Step;
        var holds =
            step.ContinueTrigger is not null && TutorialHelper.IsTriggerTrue(step.ContinueTrigger)
            || TutorialHelper.IsAnyTriggerTrue(step.ContinueTriggers);
        if (holds)
            Trace($"{open.Description}: on continue trigger");
        return holds;
    }

    private static void RunSpecialSetup(SpecialSetup setup)
    {
        switch (setup)
        {
            case SpecialSetup.InspectheroSetStatsSpecialTab or SpecialSetup.InspectheroSetSkillsGearTab:
                Player.SaveGame.Options.InspectHeroTabIndex = setup == SpecialSetup.InspectheroSetStatsSpecialTab ? 1u : 2u;
                Player.SaveGame.Save();
                break;
            case SpecialSetup.ShortFunnelLoadoutStore:
                var loadout = new LevelLoadout
                {
                    Heroes = { Player.Inventory.Heroes.Take(ShortFunnelLoadoutSize).Select(hero => hero.Id) },
                    SpellIds = { Player.Inventory.Spells.Take(ShortFunnelLoadoutSize).Select(spell => spell.TypeId) },
                };
                Player.GameProgress.StoreLoadout(LoadoutId.CampaignEasy, loadout);
                Player.SessionClient.StoreLoadout(
                    new StoreLoadoutRequest
                    {
                        Loadout = loadout,
                        StoreMethod = LoadoutStoreMethod.ById,
                        LoadoutId = LoadoutId.CampaignEasy,
                    }
                );
                break;
        }
    }

    private IEnumerator AllowClickTarget(OpenStep open)
    {
        var action = open.Step.ContinueAction;
        var element = open.Action == ActionCase.UiClickHold ? action.UiClickHold.Element : action.UiClick.Element;
        for (var retries = TargetRetries; ; retries--)
        {
            var target = TutorialHelper.FindSceneObject(element);
            var problem = target is null ? "unknown" : "inactive";
            if (target is { ActiveInHierarchy: true })
            {
                var button =
                    target.GetInChildren<ButtonBase>() ?? throw new FailTutorial($"UiClick gameobject of unknown type: {target}", target);
                problem = "!Interactable";
                if (button.Interactable)
                {
                    Listen(open, button);
                    yield break;
                }
            }

            if (retries == 0)
                throw new FailTutorial($"{problem} UiClickHold element {element}");

            yield return null;
        }
    }

    private void Listen(OpenStep open, ButtonBase button)
    {
        var isHold = open.Action == ActionCase.UiClickHold;
        var signal = isHold ? button.OnHold : button.OnClick;
        open.Target = button;
        Gate.AllowTarget(button.Object);
        button.ToggleClickAllowed(!isHold);
        button.ToggleOnHoldAllowed(isHold);
        signal.Add(OnPressed);
        _cleanupActions.Add(Restore);

        void OnPressed()
        {
            // With a single continue trigger the press only sets things going; the trigger ends the step.
            open.IsDone = open.Step.ContinueTrigger is null || open.Step.ContinueTriggers.Count > 0;
            if (open.IsDone)
                Trace($"{open.Description}: on scaling button");
            InputModule.Instance?.BlockAllTargets();
            Restore();
        }

        void Restore()
        {
            open.Target = null;
            signal.Remove(OnPressed);
            button.ToggleClickAllowed(true);
            button.ToggleOnHoldAllowed(true);
        }
    }

    private void OpenMessageBox(OpenStep open)
    {
        var button = open.Step.ContinueAction?.MessageBoxButton;
        if (open.Step.MessageBox is { } box)
        {
            open.MessageBox = NewMsgBox(open.Step, box, button?.ButtonText, button is null ? null : OnButton);
            _cleanupActions.Add(() => Destroy(open.MessageBox));
        }

        if (button is not null)
            Gate.AllowTarget(open.MessageBox ?? throw new FailTutorial("has messagebox action, but no message box"));

        void OnButton()
        {
            Trace($"{open.Description}: on messagebox");
            open.IsDone = true;
        }
    }

    /// <summary>Whether the player has something to press, or the game is still working on the last press.</summary>
    private static bool CanProceed(OpenStep open) =>
        open.Action == ActionCase.MessageBoxButton
        || Player.SessionClient.GetQueueSize() > 0
        // It reads taps directly, past the gate.
        || Init.Instance.GetTopModal(false) is CardLevelUpModal
        || IsReachable(open.Target?.Object)
        || open.Step.EnabledUiElements.Any(static element => TutorialHelper.FindSceneObject(element) is { ActiveInHierarchy: true });

    /// <summary>A modal that no trigger can wait for, such as a level-up or an offer, or a chest that covers the step's target.</summary>
    private static bool IsUninvitedModalOnTop(OpenStep open) =>
        Init.Instance.GetTopModal(false) switch
        {
            null => false,
            OpenChestModal chest => Exists(open.Target) && !IsAtOrBelow(open.Target.Object, chest.Object),
            var modal => !Enum.GetValues<ModalOpen.Types.Modal>().Any(kind => kind != 0 && TutorialHelper.IsModalOfType(modal, kind)),
        };

    private static bool IsReachable(SceneObject? target) =>
        Exists(target)
        && GetSpotRect(target, true, out var rect, out _)
        && Ui.Hit(rect.Center) is { } hit
        && IsAtOrBelow(hit.Object, target);

    private static bool IsAtOrBelow(SceneObject inner, SceneObject? outer)
    {
        var node = inner.Transform;
        while (node is not null && node.Object != outer)
            node = node.Parent;
        return node is not null;
    }
}
