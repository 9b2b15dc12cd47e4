/*
 * Draws the staged fight on a client. Update opens the stage's UI when it is first needed, hides
 * the boss's own health bar, and sets the progress and the next attack. ShowIntroTime and
 * ShowBossHealth supply the values behind the progress bar, and AdvanceProgress picks between them
 * by CurrentState. HideStage undoes the changes and clears the stored UI, so that a later stage
 * opens it afresh.
 */
using Effects;
using LevelUi;

/// <summary>What a client shows of the fight: the boss's health, its next attack and where that will land.</summary>
public sealed partial class StagedFightDirector
{
    /// <summary>
    /// Names who hid the encounter dots; hiding and showing them must use the same name.
    /// </summary>
    private const string HudRequester = "StagedFight";
    private const float TimerThreshold = 0.05f;
    private const float ProgressSpeed = 20;
    private const float FlashSeconds = 0.5f;

    /// <summary>
    /// The boss's health as the bar shows it; the timer below serves the intro instead.
    /// </summary>
    private readonly LerpedRange _clientProgress = new(0, 1);
    private readonly ReplicatedTimer _clientProgressBarAnimTimer = new(TimerThreshold, 0, float.PositiveInfinity);
    private StagedFightUi? _ui;
    private RootVfx? _nextTargetIndicator;
    /// <summary>
    /// Kept so that a boss's bar is hidden once rather than on each Update, and so that HideStage
    /// can bring it back.
    /// </summary>
    private CharacterGo? _bossWithHiddenBar;

    private LevelUiMaster? Hud => _levelGo.ClientLevelScene?.LevelUi;

    public void Update()
    {
        // Does nothing on the server, or until both the fight's setup and the HUD are there.
        if (_levelGo.IsServer || _clientSetup is null || Hud is not { } hud)
            return;
        _ui ??= ShowStage(hud, _clientSetup.StageName);
        if (Exists(PrimaryEnemy) && PrimaryEnemy != _bossWithHiddenBar)
        {
            _bossWithHiddenBar = PrimaryEnemy;
            PrimaryEnemy.ShowHealthAndLevelBar(false);
        }
        _ui.SetProgressValue(AdvanceProgress());
        ShowNextAttack(_ui, Exists(PrimaryEnemy) ? PrimaryEnemy.StagedFight : null);
    }

    /// <summary>
    /// Starts with a full bar, and snaps so that it doesn't slide there from an earlier value.
    /// </summary>
    private void OnClientStartFight()
    {
        _clientProgress.SetTargetValue(1);
        _clientProgress.SnapToTarget();
        _clientProgressBarAnimTimer.Reset(0, float.PositiveInfinity);
    }

    private StagedFightUi ShowStage(LevelUiMaster hud, string stageName)
    {
        var ui = hud.EnableStagedFightUi();
        // A sequence of one stage is shown as 1 of 1 wherever it stands in the definition.
        // Otherwise index 2 shows as stage 3, and an unknown tag, found at -1, is raised to 0 and
        // shows as stage 1.
        var index = _stageSequence.Count == 1 ? 0 : Array.FindIndex(_def.Stages, stage => stage.Tag == stageName);
        ui.SetStageText(Math.Max(0, index) + 1, _stageSequence.Count);
        if (!_def.ShowEncounterDots)
            hud.SetVisible(LevelUiMaster.Element.EncounterDots, false, HudRequester);
        return ui;
    }

    private void HideStage()
    {
        if (Hud is not { } hud)
            return;
        foreach (var (character, def) in _controlled)
        {
            if (Exists(character) && def.Effects is { Length: > 0 } effects)
                character.Renderer.StopEffects(effects);
        }
        // The boss may be gone by the time the stage is hidden.
        if (Exists(_bossWithHiddenBar))
            _bossWithHiddenBar.ShowHealthAndLevelBar(true);
        _bossWithHiddenBar = null;
        _ui = null;
        hud.DisableStagedFightUi();
        if (!_def.ShowEncounterDots)
            hud.SetVisible(LevelUiMaster.Element.EncounterDots, true, HudRequester);
    }

    private void ShowIntroTime(float seconds)
    {
        // Has to run while CurrentState still holds the previous state: the first time of an intro
        // restarts the timer and jumps to the given value, and later ones only move its goal.
        if (CurrentState != State.Intro)
        {
            _clientProgressBarAnimTimer.Reset(0, 1);
            _clientProgressBarAnimTimer.SkipTo(seconds);
        }
        _clientProgressBarAnimTimer.SetRabbitValue(seconds);
    }

    private void ShowBossHealth(float fraction)
    {
        // Compares with the old target, so it must come before the new one is set; only a loss of
        // health flashes the bar.
        if (fraction < _clientProgress.Target)
            _ui?.FlashProgressBar(FlashSeconds);
        // Health that arrives while the state is still Intro marks the end of the intro, and the
        // characters' effects start then.
        if (CurrentState == State.Intro && Hud is not null)
            PlayStageEffects();
        _clientProgress.SetTargetValue(Math.Clamp(fraction, 0, 1));
        // Snaps to the first value and glides only during gameplay; the target has to be set
        // first.
        if (CurrentState != State.Gameplay)
            _clientProgress.SnapToTarget();
    }

    private void PlayStageEffects()
    {
        foreach (var (character, def) in _controlled)
        {
            if (Exists(character) && def.Effects is { Length: > 0 } effects)
                character.Renderer.PlayEffects(effects);
        }
    }

    private float AdvanceProgress()
    {
        switch (CurrentState)
        {
            case State.Intro:
                _clientProgressBarAnimTimer.Update();
                // The bar fills no further than the boss's health: a progress of 0.9 with health
                // at 0.6 shows 0.6. Without a boss the limit is 1.
                return MathF.Min(_clientProgressBarAnimTimer.Progress, Exists(PrimaryEnemy) ? PrimaryEnemy.HealthNormalised : 1);
            case State.Gameplay:
                _clientProgress.Update(ProgressSpeed);
                return _clientProgress.Value;
            default:
                return 0;
        }
    }

    /// <summary>
    /// Without a boss the name is empty, the charge 0 and the indicator dropped. Otherwise the
    /// indicator changes only when a new aim arrives, since consuming the aim reports it once.
    /// </summary>
    private void ShowNextAttack(StagedFightUi ui, StagedFightActor? boss)
    {
        ui.SetNextAttack(boss?.GetQueuedActionDisplayName() ?? LocalizationEntries.EMPTY);
        ui.SetNextAttackCharge(boss?.GetChargeProgress() ?? 0);
        if (boss is null)
            DropTargetIndicator();
        else if (boss.ConsumeAimResultForDisplay(out var aim))
            ShowTargetIndicator(aim);
    }

    private void ShowTargetIndicator(AimResult aim)
    {
        // Runs for every new aim, so one without a target just removes the old indicator.
        DropTargetIndicator();
        var effects = _levelGo.ClientLevelScene!.Effects;
        if (aim.Mode == AimResult.ModeType.Position)
        {
            _nextTargetIndicator = effects.BorrowEffect(GlobalEffectId.UiBossTargetIndicator);
            _nextTargetIndicator?.Play(aim.Position);
        }
        else if (aim.Mode == AimResult.ModeType.Character && Exists(aim.Character))
        {
            _nextTargetIndicator = effects.BorrowEffect(GlobalEffectId.UiBossTargetIndicator);
            // As a child of the target the indicator moves with it, so it plays at zero, on the
            // target itself.
            _nextTargetIndicator?.Transform.SetParent(aim.Character.Transform, false);
            _nextTargetIndicator?.Play(Vec2.Zero);
        }
    }

    private void DropTargetIndicator()
    {
        if (Exists(_nextTargetIndicator))
            _nextTargetIndicator.RunToEnd();
        // Forgets the effect once it has been told to run out, so it isn't ended a second time.
        _nextTargetIndicator = null;
    }
}
