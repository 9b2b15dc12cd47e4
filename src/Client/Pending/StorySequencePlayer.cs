// TODO: the story's pages. Until they exist a story ends as soon as its scene is loaded.
public partial class StorySequencePlayer : Component, Brightoak.UI.ITemplate
{
    private Action? _onEndAction;
    public int CurrentStepIndex => 0;
    public int StepCount => 0;

    public void Build(UiRect root) { }

    public void Setup(Proto.StoryId storyId, Action onFinishedAction, bool skipPreload) => _onEndAction = onFinishedAction;

    public System.Collections.IEnumerator Preload()
    {
        yield break;
    }

    public void PlayerInitiatedSkipStep() { }

    public void CleanUp() => _onEndAction = null;

    protected override void OnUpdate()
    {
        if (Init.Instance?.IsLoadingScene() == false)
            _onEndAction?.Invoke();
    }
}
