/*
 * Runs a list of stories from loading to clean-up. Setup resolves the ids, and Preload waits for
 * the images before the first page. From then on a tap leads through Advance to SetStep, which
 * moves the index at once and leaves new contents to the fade states in OnUpdate, unless the step
 * is instant. Advance goes from page to page, then to the next story, and at last to the closing
 * fade. That fade, or a confirmed skip, ends in OnFinished, which calls the end action and then
 * CleanUp.
 */
using System.Collections;
using AudioWrappers.Core;
using Proto;
using Proto.Api.Session;

/// <summary>Plays illustrated stories page by page, and reports them as seen when the run ends. A player serves for one run.</summary>
public partial class StorySequencePlayer : Component
{
    private enum SetStepOption
    {
        FadePanel,
        FadeText,
        Instant,
    }

    private const float BankWaitSeconds = 1;

    /// <summary>
    /// Keyed by the image name alone, so pages that share a name share one load, made with the
    /// prefix of the first story that uses it. ReleaseImages gives the handles back.
    /// </summary>
    private readonly Dictionary<string, Handle<byte[]>> _images = [];
    private int _currentStoryIndex;
    private StorySequence[] _storiesToPlay = [];
    private bool _storyNarrationDisabled;
    private bool _hasCleanedUp;
    private Action? _onEndAction;
    /// <summary>
    /// Made by this player from the encoded bytes, so its texture has to be destroyed here when the
    /// picture changes or the run ends.
    /// </summary>
    private Sprite? _shownSprite;
    private SceneObject _leaves = null!;

    public int CurrentStepIndex { get; private set; }
    public int TotalSteps => CurrentStory?.Steps.Count ?? 0;
    public bool IsAsyncInitComplete { get; private set; }

    private StorySequence? CurrentStory => _currentStoryIndex < _storiesToPlay.Length ? _storiesToPlay[_currentStoryIndex] : null;

    public static string GetAssetAddress(string prefix, string imageName) => $"{prefix}/{imageName}.bytes";

    /// <param name="skipPreload">True if the caller runs <see cref="Preload"/> itself.</param>
    public void Setup(StoryId storyId, Action? onFinishedAction, bool skipPreload) => Setup([storyId], onFinishedAction, skipPreload);

    public void Setup(StoryId[] storyIds, Action? onFinishedAction, bool skipPreload)
    {
        // An unknown id is logged and dropped; the others still play.
        _storiesToPlay = [.. storyIds.Select(FindStory).OfType<StorySequence>()];
        _onEndAction = onFinishedAction;
        if (!skipPreload)
            Run(Preload());
    }

    /// <summary>Loads the images and sound banks, and shows the first page. With nothing to show, the run fades out and ends.</summary>
    public IEnumerator Preload()
    {
        foreach (var story in _storiesToPlay)
        {
            if (AudioWrapper.Instance is { } audio && !audio.IsBankLoaded(BankOf(story)))
                audio.LoadBank(BankOf(story));
            foreach (var step in story.Steps.Where(step => !_images.ContainsKey(step.ImageName)))
                _images[step.ImageName] = Assets.Load<byte[]>(GetAssetAddress(story.AddressableAddressPrefix, step.ImageName));
        }
        while (_images.Values.Any(static load => !load.Done))
            yield return null;

        // The wait takes about a second of unscaled time at most. With no audio wrapper the test
        // compares null with false, so there is no wait.
        var timer = BankWaitSeconds;
        for (
            ;
            timer > 0 && _storiesToPlay.Any(static story => AudioWrapper.Instance?.IsBankLoaded(BankOf(story)) == false);
            timer -= Clock.UnscaledDelta
        )
            yield return null;
        // CleanUp may have run during the waits. It empties both collections, which ends the loops
        // and leads here.
        if (_hasCleanedUp)
            yield break;

        // Set even when there is nothing to show, because OnUpdate does nothing before it and the
        // run would not end.
        IsAsyncInitComplete = true;
        // Running out of time silences the narration for the whole run, but the pages still play.
        _storyNarrationDisabled = timer <= 0;
        if (!HasAnythingToShow())
        {
            SetFadeState(FadeState.FadingOutWaitCleanUp);
            yield break;
        }
        SetFadeState(FadeState.FadingInStart);
        StartStory(0, true);
    }

    /// <summary>Goes on to the next page. Taps during a fade are ignored.</summary>
    public void PlayerInitiatedSkipStep()
    {
        if (!IsAsyncInitComplete || _fadeState != FadeState.None)
            return;
        Advance();
        // A page that changes without a fade stays in None, so the hint's wait has to restart
        // here.
        _fadeTimer = 0;
        SetAlpha(_clickToContinueText, 0);
    }

    public void OnSkipPressed()
    {
        var question = MessageBoxSmallModal.Open();
        question.SetupLocalized(
            "ui:skip_question",
            "ui:story_skip_generic_question",
            "ui:no",
            "ui:yes",
            () =>
            {
                question.Close();
                // The run goes on behind the question, so the player may be gone by the time of
                // the answer.
                if (Exists(this))
                    OnFinished();
            }
        );
    }

    /// <summary>Ends the run. Only the first call does anything.</summary>
    public void CleanUp()
    {
        if (_hasCleanedUp)
            return;
        _hasCleanedUp = true;
        // Reporting and unloading both read the list, so they have to come before it is emptied.
        if (Init.IsItSasfe)
            ReportSeenStories();
        foreach (var bank in _storiesToPlay.Select(BankOf).Where(GlobalAudioHandler.IsBankLoaded))
            AudioWrapper.Instance?.UnLoadBank(bank);

        _onEndAction = null;
        _storiesToPlay = [];
        ReleaseImages();
        GlobalAudioHandler.Instance?.ExitStoryMusic();
    }

    /// <summary>
    /// This can follow CleanUp, so ReleaseImages must bear a second run: it then finds no handles
    /// and a null sprite.
    /// </summary>
    protected override void OnDestroyed() => ReleaseImages();

    private static StorySequence? FindStory(StoryId id)
    {
        var story = Init.Instance.MetaGame.GetStorySequence(id);
        if (story is null)
            EngineLog.Write(LogLevel.Error, $"The configuration has no story {id}");
        return story;
    }

    /// <summary>
    /// The id is written as its enum name, so the back story's bank is sb_story_BackStory, and a
    /// renamed member asks for another bank.
    /// </summary>
    private static string BankOf(StorySequence story) => "sb_story_" + story.Id;

    private bool HasAnythingToShow()
    {
        foreach (var (name, load) in _images.Where(static image => image.Value.Error is not null))
            ErrorBroker.SilentClientError(ErrorBroker.ClientErrorCode.ResourceError, $"Unable load asset: {name} - {load.Error!.Message}");
        return _images.Values.Any(static load => load.Result is not null);
    }

    private void StartStory(int index, bool instant)
    {
        _currentStoryIndex = index;
        if (CurrentStory is { MusicId.Length: > 0 } story)
            GlobalAudioHandler.Instance?.PlayStoryMusic(story.MusicId);
        PlayNextNarration(0.5f);
        SetStep(0, instant ? SetStepOption.Instant : SetStepOption.FadePanel);
    }

    private void PlayNextNarration(float delay)
    {
        if (!_storyNarrationDisabled && CurrentStory is { Id: not 0 } story)
            AudioWrapper.Instance?.PostEvent("play_story_" + story.Id, delay);
    }

    private void Advance()
    {
        if (CurrentStory is not { } story)
            return;
        // Reports the page being left, so the call has to come before the index moves.
        if (story.Id == StoryId.BackStory)
            Init.Instance.Onboarding?.OnIntroStoryStep(CurrentStepIndex, TotalSteps);

        // With 3 pages, a tap on index 2 gives 3, which is past the end, so the next story or the
        // closing fade follows.
        var next = CurrentStepIndex + 1;
        if (next < TotalSteps)
        {
            PlayNextNarration(0.2f);
            SetStep(
                next,
                story.Steps[next].ImageName == story.Steps[CurrentStepIndex].ImageName ? SetStepOption.FadeText : SetStepOption.FadePanel
            );
        }
        else if (_currentStoryIndex + 1 < _storiesToPlay.Length)
            StartStory(_currentStoryIndex + 1, false);
        else
            SetFadeState(FadeState.FadingOutCleanUp);
    }

    private void SetStep(int index, SetStepOption option)
    {
        var isInstant = option == SetStepOption.Instant || index == CurrentStepIndex;
        CurrentStepIndex = index;
        if (isInstant)
            SetStepContents();
        else
            SetFadeState(option == SetStepOption.FadeText ? FadeState.FadingOutText : FadeState.FadingOut);
    }

    private void SetStepContents()
    {
        // A page whose image didn't load changes nothing, so the earlier picture and text stay.
        if (
            CurrentStory?.Steps.ElementAtOrDefault(CurrentStepIndex) is not { } step
            || _images.GetValueOrDefault(step.ImageName)?.Result is not { } encoded
        )
            return;

        _textBoxText.SetLocalizationReference(LocalizationEntries.LOC_STORY_TEXTS, step.Text);
        if (_shownSprite?.Name == step.ImageName)
            return;
        Destroy(_shownSprite?.Texture);
        _stepImage.Sprite = _shownSprite = Sprite.Of(Texture.FromEncoded(encoded, step.ImageName));
        SetAlpha(_stepImage, 1);
        _leaves.SetActive(step.ImageName == "falling_leaves");
    }

    private void OnFinished()
    {
        if (_fadeState == FadeState.Done)
            return;
        SetAlpha(_fadeOverlay, 1);
        _skipButton.Object.SetActive(false);
        // Done is set before the action runs, so a further call, from the skip question or the
        // action itself, returns at once. The action comes before CleanUp, which drops it.
        SetFadeState(FadeState.Done);
        _onEndAction?.Invoke();
        CleanUp();
    }

    private void ReportSeenStories()
    {
        var player = Init.Instance.Player;
        // Takes the whole list, so skipped stories count as seen too; those already seen in the
        // inventory are left out.
        var request = new CompletedStoryRequest
        {
            StoryIds = { _storiesToPlay.Select(static story => story.Id).Where(id => !player.Inventory.HasSeenStory(id)) },
        };
        if (request.StoryIds.Count == 0)
            return;

        // The answer may come after this component is gone, so the callback uses only the captured
        // player.
        Init.Instance.GameActions.Queue(
            GameActionWaitForServer.New(
                player.SessionClient.CompletedStory(request),
                (call, _) =>
                {
                    if (call.Response.Inventory is { } inventory)
                        player.UpdateInventoryByServer(inventory, "From story seen");
                }
            )
        );
        Init.Instance.GameActions.Start(false);
    }

    private void ReleaseImages()
    {
        foreach (var load in _images.Values)
            load.Release();
        _images.Clear();
        // Switched off first, so that the image doesn't draw a destroyed texture.
        _stepImage.Enabled = false;
        Destroy(_shownSprite?.Texture);
        _shownSprite = null;
    }
}
