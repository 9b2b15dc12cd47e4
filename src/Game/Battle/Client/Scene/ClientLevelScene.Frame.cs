using LevelUi;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;

public sealed partial class ClientLevelScene
{
    private const string GameSpeedRequest = "Auto2X";

    /// <summary>Auto-play keeps its hands off for this many seconds after the player's last touch.</summary>
    private const float AutoPlayPause = 0.25f;

    private bool HidesBottomLayout => IsObserver && GameMode.Descriptor.HideBottomLayoutWhenObserver();

    public bool InteractionsEnabled() => _levelGo is { CurrentPauseMode: LevelGo.PauseMode.NotPaused, GameMode.IsGameOver: false };

    /// <summary>Whether the HUD has had time to lay itself out.</summary>
    public bool IsUiReady() => _uiCreatedCounter >= 1 && Clock.Frame > _uiCreatedCounter + 1;

    /// <param name="roundTripTime">In seconds.</param>
    public void GetNetworkStats(out float roundTripTime) => roundTripTime = _netClient?.GetRoundtripTime() ?? 0;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!UpdateConnection() || !_asyncInitDone)
            return;

        // An embedded server files this request itself.
        if (IsRemoteServer)
            GameTimeManager.Instance.SetTimeScale(GameSpeedRequest, _director!.DesiredGameSpeedTimeScale);
        var interactions = InteractionsEnabled();
        KeepButtonsAndModesInAgreement();

        // The steps of a frame are planned by the embedded server where there is one; a replay has no server.
        _tickManager.BeginFrame(IsRemoteServer || IsObserver);
        while (_tickManager.DoStep())
            _tickManager.TickRegistry();
        _tickManager.EndFrame();

        if (interactions)
        {
            CountPlayTime();
            if (ShouldAutoPlay())
                PickAndRunBotAction(true, true);
        }
        else if (IsEmbeddedServer && !IsObserver && Exists(_localPlayer))
        {
            _lastBlow.Update(GameMode, _localPlayer.Team);
        }
        UpdateHud();
        if (_levelGo!.CurrentPauseMode == LevelGo.PauseMode.NotPaused)
            Shock.Update();
        if (Init.Instance.IsModalOpen())
            Shock.Clear();
        SyncedObjectPool.Update();
    }

    protected override void OnLateUpdate()
    {
        // Also while the rest loads, because the characters that are there already report to it.
        AttackArrows.Update(_levelGo is { GameMode.IsGameOver: true });
        if (_uiCreatedCounter == 0)
            return;
        _healthBarPlaces.Update(Registry.AllCharacters);
        FollowCameraController();
        _levelUi.FogOfWarUi.UpdateVfx();
        // After the skeletons have moved, or their labels would trail by a frame.
        SkeletonAnimations.UpdateSkeletonAnims();
    }

    private void CountPlayTime()
    {
        PlayDuration += Clock.UnscaledDelta;
        if (_localPlayer!.CurrentAutoPlayEnabled)
            AutomodeDuration += Clock.UnscaledDelta;
        if (_localPlayer.CurrentGameSpeedMode == GameSpeedMode.Speed2X)
            DoubleSpeedModeDuration += Clock.UnscaledDelta;
    }

    private bool ShouldAutoPlay() =>
        (_localPlayer!.CurrentAutoPlayEnabled || _localPlayer.ClientUseBotInArena)
        && !IsObserver
        && !_bottomLayout.IsDraggingSpell
        && !_bottomLayout.IsDraggingFromPortrait
        && _localPlayer.UserActivityTimer.ScaledTimeSinceLastInteraction >= AutoPlayPause;

    private void UpdateHud()
    {
        UpdateTitles();
        _levelCaptionGroup.Alpha = 1 - _levelUi.UpdateFadeOverlay();
        if (!HidesBottomLayout)
            _bottomLayout.UpdateUi(_levelTutorialRunner.CurrentTutorialStep, HasUiFocus && InteractionsEnabled(), IsObserver);
        _levelTutorialRunner.UpdateTutorial(IsUiReady());
        if (IsRemoteServer)
            UpdateConnectionQuality(_levelUi.ConnectionQualityUi());
    }

    private void UpdateConnectionQuality(ConnectionQualityUi indicator)
    {
        if (Init.Instance.GameActions.IsRunning || _disconnectRequested)
            indicator.EnableValueOverride(ConnectionQualityUi.QualityDisplayLevel.Fair);
        else
            indicator.DisableValueOverride();
        var lastUpdate = _director!.TimeAtLastNetworkUpdate;
        var silence = lastUpdate == 0 ? 0 : (TimeProvider.System.GetUtcNow().UtcTicks - lastUpdate) / (float)TimeSpan.TicksPerSecond;
        indicator.SetConnectionStats(_netClient!.RTTStats.LatestRtt, silence);
    }
}
