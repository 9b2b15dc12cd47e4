// TODO: a story in a modal.
public partial class StorySequencePlayerModal : Modal
{
    public static StorySequencePlayerModal? Open() => null;

    public StorySequencePlayerModal Setup(Proto.StoryId storyId, Action onFinished) => this;
}
