using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class TutorialFeature
{
    // All of these live in the Init scene: login hands over their lists before any menu exists.
    public static void Register()
    {
        InitScene.AddPointerModule = static pointer => pointer.Add<InputModule>();
        AddCanvas<TutorialUI.TutorialUI>();
        AddCanvas<TutorialUI.TouchPingUI>();
        AddCanvas<DialogueRunner>();
        AddCanvas<ReminderRunner>();
        AppSamples.Add(
            "dialogue",
            static () => DialogueRunner.Instance!.DevShowDialogue(Init.Instance.Player.GameConfiguration.Dialogues[0])
        );
        AppSamples.Add("reminder", ShowReminder);
    }

    private static void ShowReminder()
    {
        var reminder = Init.Instance.Player.GameConfiguration.Reminders[0].Clone();
        reminder.TriggerCondition = new();
        Init.Instance.Player.Inventory.ReminderTracking = null;
        ReminderRunner.Instance!.SetReminders([reminder]);
    }

    private static void AddCanvas<T>()
        where T : Component, ITemplate, new() =>
        InitScene.AddPart(static () => Objects.Build(typeof(T).Name, null, static root => root.Add<T>().Build(root.Rect), true));
}
