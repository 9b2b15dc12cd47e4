/*
 * Checks the content that guides the player, one message at a time. CheckGuidance picks the rules
 * by the runtime type of the message, and a type without a case passes untouched. A case doesn't
 * descend into nested messages: a dialogue step or a UI element is judged only when it is handed
 * in itself. Findable holds the shared rule for references to screen elements.
 */
using System.Globalization;
using Google.Protobuf;
using Proto;
using TimeTrigger = Proto.LocalNotification.Types.TimeTrigger;

namespace Brightoak.Content.Validation;

// Tutorials, stories, dialogues, reminders and notifications.
internal sealed partial class ShapeCheck
{
    /// <summary>No screen marks the elements with these numbers.</summary>
    private static readonly int[] s_unmarkedElements = [24, 25, 26, 37, 44, 46, 47, 48, 49];

    private void CheckGuidance(IMessage message)
    {
        switch (message)
        {
            case Proto.Tutorial.Tutorial tutorial:
                Expect(tutorial.Id != Proto.Tutorial.TutorialId.IntroLevel, "id", "belongs to the school level");
                Present(tutorial.Trigger, "trigger");
                Present(tutorial.Steps, "steps");
                break;
            case Proto.MainMenuScene menu:
                Expect(menu.Panel != Proto.MainMenuScene.Types.Panel.Quests, "panel", "never matches");
                break;
            case Proto.Tutorial.UIElement element:
                Findable(element.Id, "id");
                break;
            case StorySequence story:
                Present(story.Steps, "steps");
                break;
            case Dialogue.Types.DialogueStep step:
                Present(step.SpeakerPlacement, "speaker_placement");
                break;
            case Reminder.Types.Bubble bubble:
                Present(bubble.Position, "position");
                Findable(bubble.Target, "target");
                break;
            case LocalNotification notification:
                CheckNotification(notification);
                break;
        }
    }

    private void CheckNotification(LocalNotification notification)
    {
        // A time of day may follow the time span.
        var parts = notification.Offset.Split('|');
        // Split gives at least one part, so an empty offset fails here as an unparsable part.
        // "1.00:00:00|09:00" passes with two parts, while a third part fails. A bare "5" parses
        // too, as five days.
        Expect(
            parts.Length <= 2 && parts.All(static part => TimeSpan.TryParse(part, CultureInfo.InvariantCulture, out _)),
            "offset",
            "is no time span"
        );
        // Only the first part counts as the lead, so "00:00:00|09:00" passes the check above but
        // fails here. Notifications with other triggers may have a lead of zero or below.
        if (notification.TimeTrigger is TimeTrigger.EmptyTrigger or TimeTrigger.ScratchBonusAvailable)
            Expect(
                TimeSpan.TryParse(parts[0], CultureInfo.InvariantCulture, out var lead) && lead > TimeSpan.Zero,
                "offset",
                "must be above 0, because the trigger has no time of its own"
            );
    }

    /// <summary>
    /// The cast lets the list hold plain numbers. An id outside the list passes, even 0.
    /// </summary>
    private void Findable(UIElementId id, string field) => Expect(!s_unmarkedElements.Contains((int)id), field, $"no screen has {id}");
}
