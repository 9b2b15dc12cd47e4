/*
 * Runs the floor change as a timed chain of states that Update advances. On the server the chain
 * heals the heroes, empties the floor, requests the running phase and at its end spawns the next
 * enemies through AdvanceFloor; on the client it drives only fades, stairs, titles and effects. A
 * won floor enters the chain at WaitForFadeDown, while the start of a battle enters at
 * WaitForFadeUp on both sides. The two sides share no timer, only the start and end commands.
 */
using LevelData;
using static CombatMaths;

/// <summary>The fade from floor to floor. Each side runs it on its own clock; commands start and end the client's.</summary>
public sealed partial class GameModeMagicTower
{
    /// <summary>
    /// The values must stay consecutive and in playing order, because UpdateTransitionSequence
    /// reaches the next state by adding one.
    /// </summary>
    private enum TransitionState
    {
        WaitForFadeDown = 0,
        FadingDown = 1,
        WaitForFadeUp = 2,
        FadingUp = 3,
        WaitTillNextFloor = 4,
        EndTransition = 5,
    }

    /// <summary>
    /// The durations are seconds of Clock.Delta. Between floors the server takes 0.8 + 2 + 1 + 2 +
    /// 0.5 + 0.2 = 6.5 seconds; the opening skips the first two states and takes 3.7.
    /// </summary>
    private const float WaitTillFadeDown = 0.8f;
    private const float FadeDownTime = 2;
    private const float WaitTillFadeUp = 1;
    private const float FadeUpTime = 2;
    private const float WaitTillNextFloor = 0.5f;
    private const float EXTRA_WAIT_FOR_CLIENT_TO_FINISH_TIME = 0.2f;
    private const float Black = 0;
    private const float Clear = 1;

    /// <summary>
    /// CheckGameOver also reads this and gives no verdict while it is set.
    /// </summary>
    private bool _isTransitioningToNextFloor;
    private TransitionState _transitionState;
    private float _transitionTimer;

    /// <summary>
    /// The last arm serves EndTransition. The server lingers there after sending the end command,
    /// so that clients can finish before enemies appear; a client leaves it on its next update.
    /// </summary>
    private float StateDuration =>
        _transitionState switch
        {
            TransitionState.WaitForFadeDown => WaitTillFadeDown,
            TransitionState.FadingDown => FadeDownTime,
            TransitionState.WaitForFadeUp => WaitTillFadeUp,
            TransitionState.FadingUp => FadeUpTime,
            TransitionState.WaitTillNextFloor => WaitTillNextFloor,
            _ => _levelGo.IsServer ? EXTRA_WAIT_FOR_CLIENT_TO_FINISH_TIME : 0,
        };

    public override void OnClientReady()
    {
        base.OnClientReady();
        ChangeTransitionState(TransitionState.WaitForFadeUp);
        ClimbStairs();
        Fade(Black, 0.05f);
        ShowTitle(isNewCheckpoint: false);
    }

    public override void Update(LevelGo.PauseMode pauseMode)
    {
        base.Update(pauseMode);
        // The server neither starts the battle before its players are there nor resumes one that was given up.
        var isHeld = _levelGo.IsServer && (IsGameOver || LevelPhase.CurrentPhase == LevelPhase.Phase.Starting);
        if (_isTransitioningToNextFloor && !isHeld)
            UpdateTransitionSequence();
    }

    /// <summary>
    /// The server sends the number of the new floor, already raised. CurrentCheckpoint keeps its
    /// old value here, since FinishClientState still has to compare against it.
    /// </summary>
    public void OnFloorChangeStartCommand(int floor)
    {
        CurrentFloor = floor;
        ChangeTransitionState(TransitionState.WaitForFadeDown);
    }

    /// <summary>
    /// Jumps to the last state from wherever the client's clock stands. Its short fade to Clear
    /// keeps a client that lags behind from staying black.
    /// </summary>
    public void OnFloorChangeEndCommand() => ChangeTransitionState(TransitionState.EndTransition);

    private void ChangeTransitionState(TransitionState state)
    {
        _isTransitioningToNextFloor = true;
        _transitionState = state;
        _transitionTimer = 0;
    }

    private void UpdateTransitionSequence()
    {
        _transitionTimer += Clock.Delta;
        if (_transitionTimer < StateDuration)
            return;
        // Time beyond the duration is dropped, so one update finishes at most one state.
        _transitionTimer = 0;
        // Lowered before the handler runs, so the flag is already down when AdvanceFloor spawns
        // the enemies that CheckGameOver must judge.
        _isTransitioningToNextFloor = _transitionState != TransitionState.EndTransition;
        // The handler receives the state that has just ended, while the field already holds the
        // next one.
        if (_levelGo.IsServer)
            FinishServerState(_transitionState++);
        else
            FinishClientState(_transitionState++);
    }

    private void FinishServerState(TransitionState state)
    {
        switch (state)
        {
            // By now the fade down has had its time, so heroes can jump and bodies can vanish
            // behind a black screen.
            case TransitionState.FadingDown:
                RestoreHeroes();
                ClearFloor();
                break;
            case TransitionState.FadingUp:
                LevelPhase.RequestPhase(LevelPhase.Phase.Running);
                break;
            case TransitionState.WaitTillNextFloor:
                _levelGo.BuildCommand(LevelGo.CmdMagicTowerFloorChangeEnd).Send();
                break;
            case TransitionState.EndTransition:
                AdvanceFloor();
                break;
        }
    }

    private void FinishClientState(TransitionState state)
    {
        switch (state)
        {
            case TransitionState.WaitForFadeDown:
                ClimbStairs();
                Fade(Black, FadeDownTime);
                break;
            case TransitionState.FadingDown:
                // The title must come before the assignment below. Going from floor 4 to 5
                // compares 5 with 0 and announces a checkpoint; going from 5 to 6 compares 5 with
                // 5 and does not.
                ShowTitle(isNewCheckpoint: CheckpointOf(CurrentFloor) > CurrentCheckpoint);
                CurrentCheckpoint = CheckpointOf(CurrentFloor);
                ClearHeroEffects();
                break;
            case TransitionState.WaitForFadeUp:
                Fade(Clear, FadeUpTime);
                break;
            case TransitionState.EndTransition:
                Fade(Clear, 0.1f);
                break;
        }
    }

    private void RestoreHeroes()
    {
        // The fallen are revived first, so that the loop below heals and places them together with
        // the survivors.
        ResurrectTeam(TeamId.HeroesA);
        foreach (var player in Registry.AllPlayers)
        {
            foreach (var hero in player.Squad.Members)
            {
                hero.SetHitpointsFraction(1, "Magic tower floor change");
                // Ends what passives do for the wounded.
                hero.ServerLevelScene.PassiveBonuses.OnCharacterRevived(hero);
                hero.RemoveMagicInstances(true);
                hero.ClearImpactsAndRemoteControl();
                hero.SideEffectComponent.ClearAllSideEffects("Magic tower");
                hero.JumpToPosition(hero.Blackboard.FormationTarget, false);
            }
            player.Squad.HoldSquadPosition(HeroSquad.OrderRequestSource.GameMode, _teams[player.Team].SpawnArea, true);
        }
    }

    private void ClearFloor()
    {
        // The loop walks the list that FindAll returns, so deaths may change the registry
        // meanwhile.
        foreach (var character in Registry.AllCharacters.FindAll(static c => Exists(c) && IsTeamInMask(c.Team, TeamId.AllEnemies)))
        {
            character.DieOnServer(null, TeamId.None, "Killed by floor change", true);
            character.CleanBeforeDestroy();
            Destroy(character.Object);
        }
        // Collected only after the enemies are gone, so that magic added to the registry by their
        // deaths is killed too.
        foreach (var magic in Registry.AllMagic.FindAll(static magic => Exists(magic)))
            magic.Kill(true);
    }

    private void ClearHeroEffects()
    {
        foreach (var hero in Registry.GetAllHeroes().Where(static hero => Exists(hero)))
        {
            hero.ClearTargetVfx();
            hero.RemoveMagicInstances(false);
            hero.RemoveEffectInstances();
            hero.ClearImpactsAndRemoteControl();
        }
    }

    // The HUD fades in real time, but the transition runs at the speed of the game.
    private void Fade(float target, float seconds) =>
        _levelGo.ClientLevelScene?.LevelUi?.BeginFade(target, Clock.Scale > 0 ? seconds / Clock.Scale : seconds);

    private void ClimbStairs() => _levelGo.ClientLevelScene?.LevelUi?.ClimbStairs(CurrentFloor, Registry.GetAllHeroes());

    private void ShowTitle(bool isNewCheckpoint)
    {
        if (_levelGo.ClientLevelScene is not { } scene)
            return;
        scene.LevelUi?.FadeFloorNumber();
        scene.SetLevelCaption($"Floor {CurrentFloor}");
        // The title's display time equals the pause in black, so changing WaitTillFadeUp changes
        // both.
        scene.DisplayLevelTriggerTitle(
            new TriggerEffect
            {
                EffectType = EffectType.Title,
                Text = $"Magic Tower Floor {CurrentFloor}" + (isNewCheckpoint ? "\nNew Checkpoint Reached" : ""),
                DisplayTime = WaitTillFadeUp,
                FontSize = 30,
                FontColor = "#ffffff",
                TransitionInTime = 0.6f,
                TransitionOutTime = 0.4f,
            }
        );
    }
}
