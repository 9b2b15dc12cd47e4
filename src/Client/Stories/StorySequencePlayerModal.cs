/*
 * Hosts a story player and keeps its own group at alpha 0 while the images load. The player gets
 * Close as its end action, so a finished or skipped run closes the modal, and OnClosing then calls
 * the caller's action.
 */
using Brightoak.UI;
using Proto;

/// <summary>Plays an area's stories over the menu. It stays invisible until the first page is ready.</summary>
public class StorySequencePlayerModal : Modal, ITemplate
{
    private StorySequencePlayer _storySequencePlayer = null!;
    private UiGroup _canvasGroup = null!;
    private Action? _onFinishedAction;

    public static StorySequencePlayerModal Open() => OpenModal<StorySequencePlayerModal>();

    public void Build(UiRect root)
    {
        _useDefaultFade = false;
        _storySequencePlayer = BareFrame().Widget<StorySequencePlayer>().Stretch();
        _canvasGroup = root.Group();
        _canvasGroup.Alpha = 0;
    }

    public StorySequencePlayerModal Setup(StoryId storyId, Action? onFinished) => Setup([storyId], onFinished);

    public StorySequencePlayerModal Setup(StoryId[] storyIds, Action? onFinished)
    {
        _onFinishedAction = onFinished;
        // False lets the player start Preload by itself.
        _storySequencePlayer.Setup(storyIds, Close, false);
        return this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_storySequencePlayer.IsAsyncInitComplete)
            _canvasGroup.Alpha = 1;
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        // Called from here and not by the player, so that a closing by other means reports back
        // too.
        _onFinishedAction?.Invoke();
    }
}
