/*
 * Handles the player's input around the battle: auto-play, game speed, skipping the tutorial,
 * opening the settings, and hiding the UI for recordings. A click goes through SetNewAutoPlayState
 * or SetNewGameSpeedState, which ask the director and the tutorial, change the local player and
 * then set the button from the player's state. Only the click handlers write the choice to the
 * save game; ApplyInitialAutoPlayAndSpeed reads it back. The director and the local player must
 * exist before a mode is set.
 */
using LevelUi;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;

// The top panel's buttons. The local player holds auto-play and speed; the buttons only mirror them.
public sealed partial class ClientLevelScene
{
    /// <summary>Something that recording mode hides, and whether it was shown before.</summary>
    private readonly record struct RecordingModeEntry(bool WasEnabled, Action<bool> EnableFn)
    {
        /// <summary>
        /// Reads the active state at once, so the entry has to be created before the object is
        /// hidden.
        /// </summary>
        public RecordingModeEntry(SceneObject root)
            : this(root.ActiveSelf, root.SetActive) { }
    }

    /// <summary>
    /// Filled by the first call of PropagateRecordingMode and reused afterwards, so that hidden
    /// elements are not mistaken for ones that were off to begin with.
    /// </summary>
    private RecordingModeEntry[]? _recordingModeState;

    /// <summary>
    /// Decides whether the two modes are saved and restored between battles. If any part of the
    /// configuration is missing, they are not.
    /// </summary>
    private static bool IsAutoPlaySticky =>
        Init.Instance.Player.GameConfiguration?.DynamicMetaGameSetup?.ClientFeatures is { StickyAutoPlay: true };

    /// <summary>Returns whether the director and the tutorial allowed it; if not, auto-play is off.</summary>
    public bool SetNewAutoPlayState(bool requested)
    {
        // Switching off is always granted, because the director and the tutorial are only asked
        // when auto-play is requested. Without a current tutorial step the pattern does not match,
        // so nothing is forbidden.
        var applied =
            requested && _director!.CanEnableAutoPlay && _levelTutorialRunner.CurrentTutorialStep is not { AutoPlayAllowed: false };
        // The player is changed first and the button then copies it, so a refused click puts the
        // button back to off.
        _localPlayer!.SetAutoPlayMode(applied);
        MatchAutoPlayButtonToState();
        return applied == requested;
    }

    /// <summary>Returns whether the director and the tutorial allowed it; if not, the game runs at normal speed.</summary>
    public bool SetNewGameSpeedState(GameSpeedMode requested)
    {
        var isAllowed = _director!.CanChangeGameSpeed && _levelTutorialRunner.CurrentTutorialStep is not { GameSpeedChangeAllowed: false };
        // Anything but an allowed request for double speed becomes normal speed. A request for
        // normal speed therefore returns true even while changes are forbidden.
        var applied = isAllowed && requested == GameSpeedMode.Speed2X ? GameSpeedMode.Speed2X : GameSpeedMode.Speed1X;
        _localPlayer!.SetGameSpeedMode(applied);
        MatchGameSpeedButtonToState();
        return applied == requested;
    }

    public void OnAutoStateButtonClicked()
    {
        if (!_asyncInitDone)
            return;
        // In this step the click itself is the task. The step is advanced before the new state is
        // applied, because SetNewAutoPlayState consults the current step.
        if (_levelTutorialRunner.CurrentTutorialStep is Tutorial.ForcedAutoplay)
            _localPlayer!.AdvanceLevelTutorialStep();
        var save = Init.Instance.Player.SaveGame;
        // The first operand does the work and runs on each click; the others only decide about
        // saving. A refused request is not saved, so the stored preference outlives a battle that
        // forbids auto-play.
        if (
            !SetNewAutoPlayState(_levelUi.AutoPlayButton.CurrentStateIndex)
            || !IsAutoPlaySticky
            || save.Options.AutoPlayEnabled == _localPlayer!.CurrentAutoPlayEnabled
        )
            return;
        save.Options.AutoPlayEnabled = _localPlayer.CurrentAutoPlayEnabled;
        save.Save();
    }

    public void OnGameSpeedButtonClicked()
    {
        if (!_asyncInitDone)
            return;
        var save = Init.Instance.Player.SaveGame;
        // As with auto-play, the speed is applied in the first operand, and only a granted,
        // changed, sticky choice reaches the save game.
        if (
            !SetNewGameSpeedState(_levelUi.GameSpeedButton.CurrentStateIndex)
            || !IsAutoPlaySticky
            || save.Options.GameSpeedMode == _localPlayer!.CurrentGameSpeedMode
        )
            return;
        save.Options.GameSpeedMode = _localPlayer.CurrentGameSpeedMode;
        save.Save();
    }

    public void OnSkipTutorial()
    {
        // Skipping is done by conceding, so the battle ends as a defeat.
        if (SkipTutorialAllowed)
            _localPlayer?.ConcedeDefeat();
    }

    public void OnPauseButton() => PlayerWantsToOpenSettingsModal();

    public override void OnBackPressed()
    {
        if (IsCurrentClientScene)
            PlayerWantsToOpenSettingsModal();
    }

    public void PlayerWantsToOpenSettingsModal()
    {
        // A missing level or phase lets the settings open, as do the three listed phases. Any
        // other phase blocks them.
        if (
            _levelGo?.GameMode?.LevelPhase.CurrentPhase
            is not (null or LevelPhase.Phase.Running or LevelPhase.Phase.Intermission or LevelPhase.Phase.GameOver)
        )
            return;
        _bottomLayout.OnOpenSettingsModal();
        Init.ClientInterface.ShowSettingsModalLevelMode();
    }

    /// <summary>For developers who capture videos: hides the HUD and the health bars, or brings them back.</summary>
    public void PropagateRecordingMode(bool hideUi, bool hideWorldUi)
    {
        // Bringing the UI back shows only what was visible at the first call: an entry that was
        // off then stays off with either value of hideUi.
        foreach (var entry in _recordingModeState ??= CreateRecordingModeEntries())
            entry.EnableFn(!hideUi && entry.WasEnabled);
        // Health bars have no remembered state, so passing false for hideWorldUi switches on the
        // bar of each character that has one.
        foreach (var character in Registry.AllCharacters)
            character.HealthBar?.Object.SetActive(!hideWorldUi);
    }

    private RecordingModeEntry[] CreateRecordingModeEntries() =>
        [
            new(_bottomLayout.Object.ActiveSelf, _bottomLayout.SetEnabled),
            new(_levelUi.AutoPlayButton.Object),
            new(_levelUi.GameSpeedButton.Object),
            new(_devInfoText.Object),
            new(_levelUi.StagedFightUiGo),
            new(
                true,
                visible =>
                    Array.ForEach(Enum.GetValues<LevelUiMaster.Element>(), kind => _levelUi.SetVisible(kind, visible, "RecordingMode"))
            ),
            new(_levelUi.SettingsButtonGo),
        ];

    private void ApplyInitialAutoPlayAndSpeed()
    {
        var showsButtons = GameMode.IsAutoPlayEnabled && !IsObserver;
        _levelUi.AutoPlayButton.Object.SetActive(showsButtons);
        _levelUi.GameSpeedButton.Object.SetActive(showsButtons && GameMode.AllowChangingGameSpeed);
        // The followed player's modes belong to the recording.
        if (IsObserver)
            return;
        var options = Init.Instance.Player.SaveGame.Options;
        // Saved modes come back only if the player can also see the buttons to change them.
        var restores = showsButtons && IsAutoPlaySticky;
        var isSmokeTest = Init.Instance.CurrentSmokeTest is not null && GameMode.IsAutoPlayEnabled;
        SetNewAutoPlayState(restores && options.AutoPlayEnabled);
        // Restored options take precedence over the smoke test, which otherwise asks for double
        // speed. Both requests still pass the director and the tutorial, so either can be turned
        // down.
        SetNewGameSpeedState(
            restores ? options.GameSpeedMode
            : isSmokeTest ? GameSpeedMode.Speed2X
            : GameSpeedMode.Speed1X
        );
    }

    /// <summary>
    /// A mode that takes a button away also takes away what it switched on. So does a lesson, which would otherwise be played by the
    /// computer if the last battle left auto-play on.
    /// </summary>
    private void KeepButtonsAndModesInAgreement()
    {
        if (IsObserver)
            return;
        // A hidden or disabled button is enough to forbid auto-play, and so is a tutorial step
        // that disallows it. This check only ever switches auto-play off.
        var mayAutoPlay =
            _levelUi.AutoPlayButton.ActiveAndEnabled && _levelTutorialRunner.CurrentTutorialStep is not { AutoPlayAllowed: false };
        if (_localPlayer!.CurrentAutoPlayEnabled && !mayAutoPlay)
            SetNewAutoPlayState(false);
        // Runs even if nothing was switched off, so that the button also picks up a change made
        // directly on the player.
        MatchAutoPlayButtonToState();
        if (_localPlayer.CurrentGameSpeedMode == GameSpeedMode.Speed2X && !_levelUi.GameSpeedButton.ActiveAndEnabled)
            SetNewGameSpeedState(GameSpeedMode.Speed1X);
        MatchGameSpeedButtonToState();
    }

    /// <summary>
    /// The button must be set without raising its click: the handler would call
    /// SetNewAutoPlayState, which ends up here again.
    /// </summary>
    private void MatchAutoPlayButtonToState() => _levelUi.AutoPlayButton.SetWithoutInvoke(_localPlayer!.CurrentAutoPlayEnabled);

    private void MatchGameSpeedButtonToState() => _levelUi.GameSpeedButton.SetWithoutInvoke(_localPlayer!.CurrentGameSpeedMode);
}
