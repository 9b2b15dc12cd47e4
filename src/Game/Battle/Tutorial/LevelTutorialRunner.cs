/*
 * Turns the current tutorial step into what the player sees. SetTutorialStep leads to BeginStep or
 * EndStep, which set and cancel the time scale, while UpdateTutorial picks a Show overload by the
 * step's type. That overload places the message box, the spot and the hand through Overlay. Setup
 * supplies the level UI, layout and cameras that this needs; a step that arrives earlier is
 * remembered and shown by a later update. The box helpers return null when a target can't be
 * found, and the spot or hand is then left as it was.
 */
using LevelUi;
using Morrowen.Utils.Runtime.Extensions;
using Proto;
using Proto.Tutorial;
using Tutorial;

/// <summary>Shows the local player's tutorial step: its game speed, message box, spotlight and pointing hand.</summary>
public sealed partial class LevelTutorialRunner : Component
{
    private const string TimeScaleRequest = "TutorialMove";
    private const float TimeScaleTransition = 0.25f;
    private const float SpotAlpha = 0.5f;
    private const float RectSquircleness = 2;
    private const float HandDelay = 1;
    private const float HandDragDuration = 1;

    /// <summary>How long the aiming presentation outlasts a drag, so that the first hint does not flash back before the server answers.</summary>
    private const float ActionLinger = 0.5f;

    private LevelUiMaster? _levelUi;
    private BottomLayoutDef _bottomLayout = null!;
    private Camera _mainCamera = null!;
    private Camera _worldCamera = null!;
    private PlayerGo? _assignedPlayer;
    private bool _isUiReady;
    /// <summary>
    /// Seconds of aiming presentation left. IsInAction refills it during a drag and UpdateTutorial
    /// runs it down; zero or less means the step's first hint is shown.
    /// </summary>
    private float _tutorialModeCooldown;
    private Action? _closeStepMsgBox;

    public TutorialStep? CurrentTutorialStep { get; private set; }
    public bool SkipTutorialAllowed => CurrentTutorialStep is { SkipTutorialAllowed: true };

    private static IClientInterface Overlay => Init.ClientInterface;

    public void Setup(
        LevelUiMaster levelUiMaster,
        BottomLayoutDef bottomLayout,
        Camera mainCamera,
        Camera worldCamera,
        PlayerGo assignedPlayer
    )
    {
        _levelUi = levelUiMaster;
        _bottomLayout = bottomLayout;
        _mainCamera = mainCamera;
        _worldCamera = worldCamera;
        // Must be set before the loop below, as OpenMsgBox ignores boxes while there is no player.
        // The layout and camera must be set too, since NewMsgBox measures with them.
        _assignedPlayer = assignedPlayer;
        _closeStepMsgBox = assignedPlayer.CloseTutorialMsgBox;

        // The player's spawn state arrives before there is a HUD to show it on.
        foreach (var box in assignedPlayer.TutorialMsgBoxes)
            OpenMsgBox(box.UniqueIndex, box.MsgBox, null);
        // A step may have begun before the level UI existed, when BeginStep could not set this
        // button, so its state is caught up here.
        levelUiMaster.SkipTutorialButton.Object.SetActive(SkipTutorialAllowed);
    }

    /// <summary>
    /// Null ends the current step and does nothing if there is none. Passing a new step while
    /// another runs goes straight to BeginStep, so the earlier step's end id is reported only if
    /// null is passed in between.
    /// </summary>
    public void SetTutorialStep(TutorialStep? move, bool onDestroy)
    {
        if (move is not null)
            BeginStep(move);
        else if (CurrentTutorialStep is { } current)
            EndStep(current, onDestroy);
    }

    public void UpdateTutorial(bool isUiReady)
    {
        _isUiReady = isUiReady;
        // Done before the level UI check, so that a box of an ended step disappears even when the
        // HUD is gone. It also empties the fields that ShowTutorialStepMsgBox compares with, which
        // makes a new step build its own box.
        if (_currentTutorialStepMsgBoxOwner != CurrentTutorialStep)
            RemoveStepMsgBox();
        // The Show methods read the layout and cameras, which are unset until Setup has run.
        if (!Exists(_levelUi))
            return;

        // Without a step, autoplay is open to the player.
        _levelUi.AutoPlayButton.Interactable = CurrentTutorialStep?.AutoPlayAllowed ?? true;
        // Unscaled time keeps the linger equally long in a step that slows the game down.
        _tutorialModeCooldown -= Clock.UnscaledDelta;
        // A step without a case here, such as EnableDisableUi, gets no box, spot or hand; it acts
        // through its permissions.
        switch (CurrentTutorialStep)
        {
            case ForcedSpell step:
                Show(step);
                break;
            case ForcedHeroAbility step:
                Show(step);
                break;
            case ForcedMsgBox step:
                Show(step);
                break;
            case ForcedAutoplay step:
                Show(step);
                break;
        }
    }

    public void ShowTutorialSpotOnSpellCard(SpellTypeId spellId) => SpotOn(CardBox(spellId), 15);

    public void ShowTutorialSpotOnHero(CharacterTypeId heroId) => SpotOn(PortraitBox(heroId), 25);

    public void ShowTutorialDragFromSpellCardToWorld(SpellTypeId spellId, Vec2 target, float initialDelay, float repeatDelay) =>
        ShowDrag(CardBox(spellId), target, initialDelay, repeatDelay);

    public void ShowTutorialDragFromHeroToWorld(CharacterTypeId heroId, Vec2 target, float initialDelay, float repeatDelay) =>
        ShowDrag(PortraitBox(heroId), target, initialDelay, repeatDelay);

    /// <summary>
    /// Does nothing if no portrait shows this hero.
    /// </summary>
    public void ShowTutorialClickOnHero(CharacterTypeId heroId)
    {
        if (PortraitBox(heroId) is { } box)
            Overlay.ShowHandClick(box.Center, HandDelay);
    }

    private void BeginStep(TutorialStep step)
    {
        ReportOnboarding(step.OnboardingStepIdStart);
        // Must precede the UpdateTutorial call below, which compares the box's owner with this
        // step and shows whatever is current.
        CurrentTutorialStep = step;
        Overlay.ShowTutorialAboveModals(false);
        if (Exists(_levelUi))
            _levelUi.SkipTutorialButton.Object.SetActive(step.SkipTutorialAllowed);
        // Stops the linger of a drag in the previous step from opening this one with its aiming
        // hint.
        _tutorialModeCooldown = 0;
        GameTimeManager.Instance.SetTimeScale(TimeScaleRequest, step.GameSpeed, TimeScaleTransition);
        // Shows the step at once instead of waiting for the next regular update.
        UpdateTutorial(_isUiReady);
    }

    /// <summary>
    /// Undoes what BeginStep and the updates put up, apart from the message box: the next
    /// UpdateTutorial removes that, because its owner is no longer the current step.
    /// </summary>
    private void EndStep(TutorialStep step, bool onDestroy)
    {
        ReportOnboarding(step.OnboardingStepIdEnd);
        GameTimeManager.Instance.CancelTimeScale(TimeScaleRequest, TimeScaleTransition);
        if (step.ShowSpot)
            Overlay.FadeOutSpot();
        Overlay.HideHandAnim();
        CurrentTutorialStep = null;
        // During destruction the button is left alone.
        if (!onDestroy && Exists(_levelUi))
            _levelUi.SkipTutorialButton.Object.SetActive(false);
    }

    private static void ReportOnboarding(OnboardingStepId id)
    {
        if (Exists(Init.Instance))
            Init.Instance.Onboarding?.OnGenericStepCompleted(id);
    }

    private void Show(ForcedSpell step)
    {
        // While aiming, the second message takes over, or the first stays if there is no second.
        // ShowAiming also hides the hand, so the method returns before the drag hint could be
        // shown again.
        if (IsInAction(_bottomLayout.IsDraggingSpell))
        {
            ShowAiming(step, step.MsgBox2 ?? step.MsgBox, step.TargetCenter, step.TargetRadius);
            return;
        }

        ShowTutorialStepMsgBox(step, step.MsgBox, null);
        if (step.ShowSpot)
            ShowTutorialSpotOnSpellCard(step.SpellId);
        if (step.ShowAction)
            ShowTutorialDragFromSpellCardToWorld(step.SpellId, step.TargetCenter, step.ShowActionInitialDelay, step.ShowActionRepeatDelay);
    }

    private void Show(ForcedHeroAbility step)
    {
        // HasTarget is part of the condition because an ability that is tapped has no circle to
        // show; such a step stays with its first hint.
        if (IsInAction(_bottomLayout.IsDraggingFromPortrait && step.HasTarget))
        {
            ShowAiming(step, step.MsgBox2 ?? step.MsgBox, step.TargetCenter, step.TargetRadius);
            return;
        }

        ShowTutorialStepMsgBox(step, step.MsgBox, null);
        if (step.ShowSpot)
            ShowTutorialSpotOnHero(step.HeroId);
        // The hand shows a drag into the circle for an aimed ability and a tap on the portrait for
        // one without a target.
        if (step.ShowAction && step.HasTarget)
            ShowTutorialDragFromHeroToWorld(step.HeroId, step.TargetCenter, step.ShowActionInitialDelay, step.ShowActionRepeatDelay);
        else if (step.ShowAction)
            ShowTutorialClickOnHero(step.HeroId);
    }

    private void Show(ForcedMsgBox step)
    {
        // The one step whose box gets a button action, as the player completes it by pressing that
        // button.
        ShowTutorialStepMsgBox(step, step.MsgBox, _closeStepMsgBox);
        if (!step.ShowSpot)
            return;

        // With no element to point at, the spot has zero size, so nothing on the screen is singled
        // out.
        if (step.SpotUiElementId == 0)
            Overlay.MoveSpotTo(VisibleArea().Center, Vec2.Zero, SpotAlpha, 0);
        else
            SpotOn(ElementBox(Overlay.FindSceneObjectWithId(step.SpotUiElementId), step.SpotUiElementId), 0);
    }

    /// <summary>
    /// Points at the autoplay button whatever the step's ShowSpot and ShowAction say.
    /// </summary>
    private void Show(ForcedAutoplay step)
    {
        const UIElementId Button = UIElementId.ElementLevelAutoplayButton;
        ShowTutorialStepMsgBox(step, step.MsgBox, null);
        // The element is tested before ElementBox is called, so a button that is absent doesn't
        // log an error on each update.
        if (Overlay.FindSceneObjectWithId(Button) is not { } element || ElementBox(element, Button) is not { } box)
            return;

        SpotOn(box, 0);
        Overlay.ShowHandClick(box.Center, HandDelay);
    }

    /// <summary>
    /// Stays true for a short while after the drag. With updates 0.2 s apart, the cooldown goes
    /// from 0.5 to 0.3, 0.1 and -0.1, so the third update after the release is the first to get
    /// false.
    /// </summary>
    private bool IsInAction(bool isDragging)
    {
        if (isDragging)
            _tutorialModeCooldown = ActionLinger;
        return _tutorialModeCooldown > 0;
    }

    private void ShowAiming(TutorialStep step, LevelData.MsgBox? box, Vec2 center, float radius)
    {
        ShowTutorialStepMsgBox(step, box, null);
        Overlay.HideHandAnim();
        if (!step.ShowSpot)
            return;

        var onScreen = ToScreen(center);
        // The map radius is measured in pixels by projecting a point on the circle's right edge.
        // If that point lands 120 pixels right of the centre, the diameter is 240.
        var diameter = 2 * (ToScreen(center + new Vec2(radius, 0)).x - onScreen.x);
        Overlay.MoveSpotTo(onScreen, new Vec2(diameter, diameter), SpotAlpha, 0);
    }

    private static void SpotOn(Rect? target, float margin)
    {
        // The margin is added to the whole size, not to each side: 15 turns a 100 by 80 box into
        // 115 by 95, or 7.5 more at each edge.
        if (target is { } box)
            Overlay.MoveSpotTo(box.Center, box.Size + new Vec2(margin, margin), SpotAlpha, RectSquircleness);
    }

    private void ShowDrag(Rect? from, Vec2 target, float initialDelay, float repeatDelay)
    {
        if (from is { } box)
            Overlay.ShowHandDrag(box.Center, ToScreen(target), initialDelay, HandDragDuration, repeatDelay);
    }

    private Vec2 ToScreen(Vec2 mapPoint) => _mainCamera.WorldToScreen(mapPoint);

    /// <summary>
    /// A negative index means that the spell is in no slot; the null result then leaves spot and
    /// hand untouched.
    /// </summary>
    private Rect? CardBox(SpellTypeId spellId) =>
        _bottomLayout.GetAssignedSpellIndexWithSpellId(spellId) is >= 0 and var slot
            ? _bottomLayout.SpellCardSlots[slot].TutorialSpotlightRect.GetScreenAABox(_worldCamera)
            : null;

    private Rect? PortraitBox(CharacterTypeId heroId)
    {
        foreach (var portrait in _bottomLayout.LevelHeroPortraits)
        {
            // A portrait without a hero compares as null and is passed over.
            if (portrait.Hero?.TypeId == heroId)
                return portrait.Object.Rect.GetScreenAABox(_worldCamera);
        }

        return null;
    }

    private Rect? ElementBox(SceneObject? element, UIElementId id)
    {
        if (element?.Transform is UiRect rect)
            return rect.GetScreenAABox(_worldCamera);

        Log.Tutorials.Error($"Tried to focus spot on UiElement, which could not be found: {id}");
        return null;
    }
}
