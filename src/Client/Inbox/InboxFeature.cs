/*
 * Registers the inbox modal's template and a sample named "inbox" that opens it.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class InboxFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<InboxModal>();
        AppSamples.Add("inbox", static () => InboxModal.Open(), "Veteran");
    }
}
