/*
 * Plays a story and tells the caller when it is over. The caller leaves its arguments in static
 * fields through SetSceneArgs and then loads the scene, whose OnStart copies the callback, sets up
 * the player and starts Preload. IsAsyncInitComplete reports NotReady until the preloading is
 * done. The end of the story and the destruction of the scene both lead to CleanUp, where a flag
 * lets only the first call through.
 */
using System.Collections;
using Brightoak.UI;
using LevelData.Tiled;
using Proto;

/// <summary>Plays one story as a scene of its own: the back story that opens the game.</summary>
public sealed class StorySequencePlayerScene : SceneRoot, ITemplate
{
    /// <summary>
    /// The time per frame that is handed to the map loader, which spreads the building over several
    /// frames. A frame at 60 per second has about 0.017 seconds.
    /// </summary>
    private const float PreloadSecondsPerFrame = 0.01f;

    /// <summary>
    /// Static because the scene is created from a path by a registered builder, which takes no
    /// arguments.
    /// </summary>
    private static StoryId StorySequenceToPlay;
    private static Action? OnStorySequenceFinishedAction;
    private static bool _argsSet;

    private StorySequencePlayer _storySequencePlayer = null!;
    private Action? _onFinishedAction;
    private bool _isAsyncInitComplete;
    /// <summary>
    /// Starts as true, so destroying a scene that was never set up does nothing. OnStart sets it to
    /// false once there is something to clean up.
    /// </summary>
    private bool _hasCleanedUp = true;

    /// <summary>
    /// Static fields outlive a session, so a callback left from the old one must be dropped when it
    /// ends.
    /// </summary>
    static StorySequencePlayerScene() => Init.OnSessionEnd(ClearArgs);

    /// <summary>Call before loading the scene. The callback runs once, also if the scene is unloaded before the story has ended.</summary>
    public static void SetSceneArgs(StoryId sequenceToPlay, Action? onStorySequenceFinishedAction)
    {
        StorySequenceToPlay = sequenceToPlay;
        OnStorySequenceFinishedAction = onStorySequenceFinishedAction;
        // An invalid story does not set the flag, and OnStart plays nothing without it.
        if (sequenceToPlay == StoryId.Invalid)
            ErrorBroker.ReportClientError(ErrorBroker.ClientErrorCode.ResourceError, "Unknown story sequence!");
        else
            _argsSet = true;
    }

    public void Build(UiRect root)
    {
        root.MakeCanvas();
        _storySequencePlayer = root.Widget<StorySequencePlayer>().Stretch();
    }

    public override InitCompleteResult IsAsyncInitComplete() =>
        _isAsyncInitComplete ? InitCompleteResult.Ready : InitCompleteResult.NotReady;

    public override void OnBackPressed() => _storySequencePlayer.PlayerInitiatedSkipStep();

    public void CleanUp()
    {
        if (_hasCleanedUp)
            return;
        // Set before anything else runs, so that a nested call, such as the callback unloading
        // this scene, returns at once.
        _hasCleanedUp = true;
        // A story that is left early still counts its remaining pages.
        var stepCount = _storySequencePlayer.TotalSteps;
        // Leaving at step 2 of 5 reports steps 2, 3 and 4. When the index has reached the total,
        // nothing is left to report.
        for (var step = _storySequencePlayer.CurrentStepIndex; step < stepCount; step++)
            Init.Instance?.Onboarding?.OnIntroStoryStep(step, stepCount);
        _storySequencePlayer.CleanUp();
        // Comes before the callback, which may set the arguments for another story; clearing them
        // afterwards would wipe those. The callback itself survives in the instance field.
        ClearArgs();
        _onFinishedAction?.Invoke();
    }

    protected override void OnStart()
    {
        if (!_argsSet)
        {
            ErrorBroker.ReportClientError(
                ErrorBroker.ClientErrorCode.ResourceError,
                "Tried to load story sequence, but start args have not been set!"
            );
            return;
        }
        _onFinishedAction = OnStorySequenceFinishedAction;
        _hasCleanedUp = false;
        // CleanUp is passed as the finish callback, so a story played to its end takes the same
        // path as one left early.
        _storySequencePlayer.Setup(StorySequenceToPlay, CleanUp, true);
        Run(Preload());
    }

    protected override void OnDestroyed() => CleanUp();

    private static void ClearArgs()
    {
        OnStorySequenceFinishedAction = null;
        _argsSet = false;
    }

    private IEnumerator Preload()
    {
        yield return _storySequencePlayer.Preload();
        yield return PreloadSchoolLevel();
        _isAsyncInitComplete = true;
    }

    /// <summary>Builds the school level's map once and throws it away, so that the level starts faster after the story.</summary>
    private static IEnumerator PreloadSchoolLevel()
    {
        var player = Init.Instance.Player;
        // Covers a missing tutorial setup as well as an empty path. There is then no map to build,
        // and the scene becomes ready without it.
        if (player.MetaGameSetup.Tutorial?.SchoolLevelPath is not { Length: > 0 } path)
            yield break;
        if (!player.IsMapPakReady)
            yield return player.ReDownloadMapPak(false, false);
        // Checked again because the download may not have delivered the pak. The preloading is
        // then skipped, and the story plays all the same.
        if (!player.IsMapPakReady)
            yield break;
        EngineLog.Write(LogLevel.Log, $"preloading {path}");
        var loader = new TiledMapLoader(path, new MapLoaderConfig(), true);
        // The map is switched off as soon as the loader hands it over, as it is built only to be
        // destroyed.
        yield return loader.CreateMap(static map => map.Object.SetActive(false), PreloadSecondsPerFrame);
        Destroy(loader.Map?.Object);
        EngineLog.Write(LogLevel.Log, $"preloading done {path}");
    }
}
