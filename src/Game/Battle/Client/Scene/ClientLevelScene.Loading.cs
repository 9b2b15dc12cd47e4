using System.Collections;
using Brightoak.UI;
using Brightoak.ZelPooling;
using CharacterAssets;
using LevelData.Tiled;
using LevelUi;
using Proto;
using ConnectState = Network.ClientEndpoint.ConnectState;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using Type = SyncedObjectTypes.Type;

// What happens behind the loading screen. Every wait also ends when the connection does.
public sealed partial class ClientLevelScene
{
    private const int FramesPerWarning = 100;
    private const float SecondsBeforeExplaining = 3,
        SecondsSkippedAtOnce = 0.5f;
    private const string FogEffect = "FogOfWar_Fog_FX";

    private bool HasLostConnection => _netClient is { State: ConnectState.CONNECT_FAILED or ConnectState.DISCONNECTED };

    /// <summary>How many copies of an effect to preload when the level refers to it that often.</summary>
    public static int GetPooledAssetPreloadCount(int refCount) =>
        (int)
            MathF.Round(
                refCount switch
                {
                    <= 10 => refCount * 1.5f,
                    <= 60 => 10 + refCount * 0.5f,
                    _ => 40,
                }
            );

    /// <summary>Has no effect once the core objects have arrived.</summary>
    public void PreparePooledAsset(string id) => _poolIdsToPreload.Add(id);

    public void AddPredictedSpellUsage(SpellTypeId spellId, int targetCount)
    {
        if (NewCharacterAssets.Instance!.GetSpellAsset(spellId) is { } spell)
            AddPredictedSpellUsage(spell);
    }

    public void AddPredictedSpellUsage(NewSpellAsset spell)
    {
        foreach (var path in spell.UsedVfxPaths)
            Effects.AddPredictedUsage(path, 1);
    }

    public override float InitProgress => NewCharacterAssets.Instance!.LoadedShare;

    public override InitCompleteResult IsAsyncInitComplete()
    {
        if (HasLostConnection)
        {
            EngineLog.Write(LogLevel.Log, $"ClientLevelScene: network failed ${_netClient!.State} failed during async init");
            return InitCompleteResult.Failed;
        }
        if (_status == Status.Leaving)
            return InitCompleteResult.Failed;
        if (!_asyncInitDone || _director?.IsReady() != true)
            return InitCompleteResult.NotReady;
        if (!_start2FadeTimerStopped)
            Profiling.Instance?.LoadingEvent("CLS:AsyncDone");
        _start2FadeTimerStopped = true;
        return InitCompleteResult.Ready;
    }

    private IEnumerator AsyncInit()
    {
        Log.LevelLoader.Log("start");
        Profiling.Instance?.LoadingEvent(">CLS:AsyncInit");
        yield return null;

        Effects.PreloadGlobalEffects();
        yield return WaitFor("level load", "level to load", _levelLoader!.IsDoneLoading, "CLS:MapReady");
        if (_levelLoader.HadErrors())
        {
            CleanExit();
            ReportFatalError(ErrorBroker.ClientErrorCode.LevelFailedToLoad, "map failed to load");
            ReleaseUntakenLoader();
            yield break;
        }

        CreateSyncedObjectPools();
        InitNetwork();
        // The level object may arrive with the login's reply, and takes the map when it does.
        yield return WaitFor("connection", "server connection to be established", () => _netClient!.State == ConnectState.CONNECTED);
        RecordConnectAttempt();
        if (GiveUpWithoutConnection())
            yield break;
        Profiling.Instance?.LoadingEvent("CLS:Connected");
        Object.Name = $"ClientLevelScene [{LocalPlayerClientId}]";

        yield return WaitFor("core game objects", "all replicated objects", HasCoreObjects, "CLS:HaveCoreObj");
        if (GiveUpWithoutConnection())
            yield break;
        SetUpView();
        PreloadEffects();
        var art = new BattleArtPreloader(Effects);
        art.Start(this);
        yield return WaitFor(
            "pool manager",
            "preloading of assets",
            static () => ZQPoolManager.Instance?.IsPreloadingDone != false,
            "CLS:PoolReady"
        );
        yield return WaitFor(
            "all characters to be ready",
            "character sprites",
            () => art.IsDone && AreAllCharactersReady(),
            "CLS:CharsReady"
        );
        if (GiveUpWithoutConnection())
            yield break;

        NewCharacterAssets.Instance!.ReleaseUnusedCharacterSprites();
        TiledAssetBundle.ReleaseUnusedLevelSprites();
        ReportReady();
        SetUpHud();
        Init.Instance.Onboarding?.OnLevelStarted(GameplayConfig.LevelRef);
        Log.LevelLoader.Log("done");
        Profiling.Instance?.LoadingEvent("<CLS:AsyncInit");
        if (_netClient!.Transport is Network.PlaybackClientTransport replay)
            yield return SkipLoadingTime(replay);
        else if (IsRemoteServer)
            yield return ExplainLongWait();
    }

    /// <summary>A recording begins while its players are still loading the battle, and that can take a minute.</summary>
    private IEnumerator SkipLoadingTime(Network.PlaybackClientTransport replay)
    {
        while (!_director!.IsReady() && !HasLostConnection)
        {
            replay.SkipAhead(SecondsSkippedAtOnce);
            yield return null;
        }
    }

    /// <summary>Tells a player whose loading is done why the battle doesn't begin.</summary>
    private IEnumerator ExplainLongWait()
    {
        yield return Wait.RealSeconds(SecondsBeforeExplaining);
        bool? wasSilent = null;
        while (!_director!.IsReady() && !HasLostConnection)
        {
            var isSilent = _netClient!.IsSilent;
            if (isSilent != wasSilent)
            {
                var reason = isSilent ? LocalizationEntries.UI_RECONNECTING : AppTexts.General("app:waiting_for_players");
                Init.Instance.LoadingScreen.ShowHint(new Hints.Hint { LocalizedBody = reason });
            }
            wasSilent = isSilent;
            yield return null;
        }
    }

    private IEnumerator WaitFor(string step, string awaited, Func<bool> isDone, string? profilerEvent = null)
    {
        Log.LevelLoader.Log($"waiting for {step}...");
        for (var frame = 0; !isDone() && !HasLostConnection; frame++)
        {
            if (frame % FramesPerWarning == 0)
                Log.LevelLoader.Warning($"ClientLevelScene:AsyncInit: waiting for {awaited}");
            yield return null;
        }
        Log.LevelLoader.Log($"waiting for {step}... done");
        if (profilerEvent is not null)
            Profiling.Instance?.LoadingEvent(profilerEvent);
    }

    private void CreateSyncedObjectPools()
    {
        Log.LevelLoader.Log("creating client synced object pools...");
        SyncedObjectPool.ConfigurePoolType(Type.Character, Transform, 200, 20);
        SyncedObjectPool.ConfigurePoolType(Type.PlayerMagic, MagicParent, 10, 5);
        SyncedObjectPool.ConfigurePoolType(Type.OtherMagic, MagicParent, 50, 20);
        Log.LevelLoader.Log("creating client synced object pools... done");
        Log.LevelLoader.Log(SyncedObjectPool.GetDebugStats());
    }

    private bool HasCoreObjects() =>
        _levelGo is { ClientReceivedAllFromServer: true }
        && _levelGo.IsAsyncInitComplete()
        && _localPlayer is not null
        && _director is not null;

    private void SetUpView()
    {
        _uiCreatedCounter = Clock.Frame;
        var map = _levelGo!.Map;
        if (map.encounters.Count > 0)
            _levelUi.EncounterUi().SetupEncounterDots(map.encounters);
        foreach (var player in Registry.AllPlayers)
            player.CameraOperator!.ResetCameraController(player);
        FollowCameraController();
        if (Registry.AllPlayers.Count > 1)
        {
            // Not every mode that can end with the match banners opens with the intro that prepares them.
            SkeletonAnimations.PrepareSkeletonAnim(RaceIntro.SkeletonName, RaceIntro.SkeletonPool);
            PreparePooledAsset(LevelSkeletonAnimations.VictoryEffect);
        }
        SkeletonAnimations.MergeMapReferencedSkeletons(map.SkeletonAssets);
        SkeletonAnimations.Preload();
    }

    private void PreloadEffects()
    {
        foreach (var (path, refCount) in _director!.LevelResources.vfxPaths)
            Effects.AddPredictedUsage(path, GetPooledAssetPreloadCount(refCount));
        foreach (var id in _poolIdsToPreload)
            ZQPoolManager.Preload(id);
        if (_localPlayer!.FowIsEnabled)
            ZQPoolManager.Preload(FogEffect);
    }

    private bool AreAllCharactersReady() => Registry.AllCharacters.TrueForAll(static character => character.Renderer?.IsReady() == true);

    private void ReportReady()
    {
        _localPlayer!.BotTemplate = new() { TemplateId = "old_bot" };
        _localPlayer.SetUpBotObjects();
        Log.LevelLoader.Log("ClientLevelScene: asyncInitDone!");
        _asyncInitDone = true;
        GlobalAudioHandler.Instance?.EnterGame();
        _director!.OnClientLoadComplete(LocalPlayerClientId);
        GameMode.OnClientReady();

        DebugOutputLogger.Reset();
        DebugOutputLogger.UniqueMatchId = GameplayConfig.Mode is GameModeType.Campaign or GameModeType.CoopCampaign ? _uniqueMatchId : null;
        DebugOutputLogger.LevelStartTime = Clock.Time;
    }

    private void SetUpHud()
    {
        if (IsRemoteServer)
            _levelUi.SetVisible(LevelUiMaster.Element.ConnectionQuality, true, "clientscene");
        if (IsObserver)
        {
            _levelUi.PlaybackSpeedButton();
            _emoteSelector.ShowHideButton.Object.SetActive(false);
            if (HidesBottomLayout)
            {
                _bottomLayout.CameraArea.Stretch();
                _bottomLayout.SetEnabled(false);
            }
        }
        ShowDeveloperTexts();
        _bottomLayout.AssignPlayer(_localPlayer!);
        foreach (var character in Registry.AllCharacters)
        {
            SetCharacterColor(character);
            character.SetupHealthBar();
        }
        ApplyInitialAutoPlayAndSpeed();
    }

    private void ShowDeveloperTexts()
    {
        _levelIdText.Text = "Playing: " + GameplayConfig.LevelPath;
        _levelIdText.Object.SetActive(Init.Instance.Player.Developer);
        if (GameplayConfig.Dev is not { DevMode: true } || Init.Instance.Player.SaveGame.Dev?.LevelBrowser is not { } browser)
            return;
        if (browser.StrongElementOverride != 0)
            _devInfoText.Text += $"{browser.StrongElementOverride}+3 ";
        if (browser.SuperiorElementOverride != 0)
            _devInfoText.Text += $"{browser.SuperiorElementOverride}+6";
    }
}
