/*
 * Carries out what a phase change means for the level, once LevelPhase.SetPhase has stored the new
 * phase and told GameMode. The server switches combat, starts or pauses the characters, and keeps
 * the results at Completed before it ends the level at Done. A client changes audio and dialogs
 * instead, and at Done it disconnects and hands over to the mode's end flow. The two paths never
 * mix: OnGamePhaseChange returns after the server's part.
 */
using Proto;
using Proto.Tutorial;
using Phase = LevelPhase.Phase;

/// <summary>How the level reacts to a change of phase, up to its end.</summary>
public sealed partial class LevelGo
{
    /// <summary>A flag that stays lowered until a new player has met auto-play, so that the lesson doesn't come again with each replay.</summary>
    public const string KnowsAutoPlayFlag = "code:KnowsAutoPlay";

    /// <summary>
    /// The comparison with false makes a missing app or missing onboarding count as known. With a
    /// null _app the first operand is already true, so _app.Player is never reached.
    /// </summary>
    private bool KnowsAutoPlay =>
        _app?.Onboarding?.HasReached(OnboardingStepId.AutoPlayEnableAction) != false
        || _app.Player.SaveGame.Options.AutoPlayEnabled
        || !DebugGlobals.EnableTutorials;

    public void OnGamePhaseChange(Phase from, Phase to)
    {
        if (IsServer)
        {
            OnServerPhaseChange(from, to);
            return;
        }
        if (ClientLevelScene is { } scene)
            PresentPhaseChange(scene, from, to);
        if (to == Phase.Done)
            ClientFinalEndPoint();
    }

    private void OnServerPhaseChange(Phase from, Phase to)
    {
        ServerLevelScene.Combat.Enabled = to == Phase.Running;
        if (to == Phase.Running && KnowsAutoPlay)
            LevelVariables.RaiseFlag(KnowsAutoPlayFlag);
        // Loops over a copy, because the calls below may change the registry. A character
        // destroyed by an earlier turn of the loop is skipped by Exists.
        foreach (var character in Registry.AllCharacters.ToArray())
        {
            if (!Exists(character))
                continue;
            // Only Preparing to Running triggers arrivals, and only for active characters.
            // Intermission or GameOver to Running gives back the default brain instead, and
            // Preparing to Completed touches no character.
            if (from == Phase.Preparing && to == Phase.Running)
            {
                if (character.IsActive())
                    character.TriggerArrivalBehaviour("Level phase Preparing -> Running");
            }
            else if (from != Phase.Running && to == Phase.Running)
                character.ActivateDefaultBrain("Unpaused", false);
            else if (from == Phase.Running && to != Phase.Running)
                ((CharacterServerGo)character).TriggerPause("Paused");
        }
        if (to == Phase.Completed)
            ServerLevelScene.CacheGameResults(IsDevMode() ? new GameResults() : GameMode.GetGameResults());
        else if (to == Phase.Done)
            ServerFinalEndPoint();
    }

    private void ServerFinalEndPoint()
    {
        if (GameMode.Descriptor.GetGameModeId() == GameplayConfig.Types.GameModeType.Campaign && _app?.CurrentSmokeTest is { } smokeTest)
            smokeTest.AdvanceSmokeTest();
        else
            GameMode.OnLevelEnded();
    }

    private void PresentPhaseChange(ClientLevelScene scene, Phase from, Phase to)
    {
        var audio = GlobalAudioHandler.Instance;
        switch (to)
        {
            case Phase.Running:
                Log.Audio.Log("Level started");
                break;
            case Phase.GameOver:
                Init.ClientInterface.CloseSettingsModal();
                // This break leaves only the switch, so an observer gets no continue dialog but
                // still reaches the cleanup below.
                if (scene.IsObserver)
                    break;
                ShowContinueModal();
                audio?.EnterContinueModal();
                break;
            case Phase.Completed:
                audio?.SetGlobalState("ST_LevelState", "st_levelstate_2_ended");
                audio?.m_gameModeRace = false;
                Log.Audio.Log("Level ended 1");
                break;
            case Phase.Done:
                audio?.m_gameModeRace = false;
                Log.Audio.Log("Level ended 2");
                break;
        }
        if (from == Phase.Running)
            scene.CleanupAfterGameplayContinue();
    }

    private void ClientFinalEndPoint()
    {
        ((IClientLevelScene)LevelScene).DisconnectFromServer();
        // Every client has disconnected by now, but only one that shows this battle as its current
        // scene goes on to the end flow.
        if (ClientLevelScene is not { IsCurrentClientScene: true } scene)
            return;
        Init.ClientInterface.CloseSettingsModal();
        var won = IsLocalPlayerIn(GameMode.WinningTeam);
        // A loss is measured by how far up the map the camera stands: y 30 on a map 120 high gives
        // 25. It is set before GameMode.OnLevelEnded, so the mode can read it there.
        LevelProgressOnEnd = won ? 100 : scene.CameraFocalPos.y / Map.renderSize.y * 100;
        GameMode.OnLevelEnded();
        DebugOutputLogger.AppendGameEndStats(won, "");
        // An observer leaves on any disconnect. A mode's end flow would pop the scene stack a second time.
        if (scene.IsObserver)
            scene.CleanExit();
        else if (_app?.CurrentSmokeTest is null)
        {
            if (IsDevMode())
                GameMode.Descriptor.OnLevelEndedDev(scene.ClientFlow, GameMode, GameMode.GameOverProperties);
            else
                GameMode.Descriptor.OnLevelEnded(scene.ClientFlow, GameMode, GameMode.GameOverProperties);
        }
        _app?.GameActions.Start(false);
    }
}
