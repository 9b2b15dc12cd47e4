/*
 * Makes the story modal available as a template, and as a sample that plays the back story.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class StoriesFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<StorySequencePlayerModal>();
        AppSamples.Add("story-modal", static () => StorySequencePlayerModal.Open().Setup(Proto.StoryId.BackStory, null));
    }
}
