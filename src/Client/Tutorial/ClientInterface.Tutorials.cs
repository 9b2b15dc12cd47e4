/*
 * Forwards calls about tutorials, reminders and dialogues to the runner or overlay that does the
 * work; the methods here keep nothing themselves. Calls on the reminder and dialogue runners and
 * on the overlay are null-checked. While one of these is missing, a command does nothing and a
 * query returns null or false.
 */
using Proto;
using TutorialUI;
using Overlay = TutorialUI.TutorialUI;

public sealed partial class ClientInterface
{
    /// <summary>
    /// Unlike the other two runners, TutorialRunner.Instance is used without a null check, here and
    /// in the calls below, so it has to exist by then.
    /// </summary>
    public void SetTutorials(IList<Proto.Tutorial.Tutorial> tutorials) => TutorialRunner.Instance.SetTutorials(tutorials);

    /// <summary>
    /// Without a runner the list is dropped and not kept for later, so the runner must exist before
    /// the reminders are set. The same goes for the dialogues below.
    /// </summary>
    public void SetReminders(IList<Reminder> gameConfigurationReminders) =>
        ReminderRunner.Instance?.SetReminders(gameConfigurationReminders);

    public void SetDialogues(IList<Dialogue> dialogues) => DialogueRunner.Instance?.SetDialogues(dialogues);

    public void SetInventoryEventListener() => TutorialRunner.Instance.SetInventoryEventListener();

    public void SetTutorialCheckPending() => TutorialRunner.Instance.SetTutorialCheckPending();

    public void SetDialoguesCheckPending() => DialogueRunner.Instance?.SetDialogueCheckPending();

    public void DismissReminder() => ReminderRunner.Instance?.OnReminderDismiss();

    public void StopTutorial() => TutorialRunner.Instance.StopTutorial();

    public bool TutorialInProgress() => TutorialRunner.Instance.TutorialInProgress();

    /// <summary>
    /// A missing runner does not match the pattern, so the answer is then false.
    /// </summary>
    public bool DialogueInProgress() => DialogueRunner.Instance is { IsShowingDialogue: true };

    public void ShowTutorialAboveModals(bool above) => Overlay.Instance?.ShowTutorialAboveModals(above);

    /// <summary>
    /// A command to the spot or the hand that comes while there is no overlay is lost; nothing here
    /// repeats it later.
    /// </summary>
    public void FadeOutSpot() => Overlay.Instance?.Spot.FadeOut();

    public void MoveSpotTo(Vec2 center, Vec2 size, float alpha, float squircleness) =>
        Overlay.Instance?.Spot.MoveTo(center, size, alpha, squircleness, FocusSpot.DefaultPenumbra);

    /// <summary>
    /// The two ref arguments are passed on as out, so their incoming values are not used and are
    /// overwritten even when the result is false.
    /// </summary>
    public bool GetSpotRect(UIElementId elementId, bool useParentRect, ref Rect rect, ref float squircleness) =>
        TutorialRunner.GetSpotRect(FindSceneObjectWithId(elementId), useParentRect, out rect, out squircleness);

    public SceneObject? FindSceneObjectWithId(UIElementId elementId) => TutorialHelper.FindSceneObjectWithId(elementId);

    /// <summary>
    /// Without an overlay the whole chain is skipped, .Object included, and the result is null.
    /// Callers of the three message box methods have to expect that.
    /// </summary>
    public SceneObject? NewMessageBox(string text, Vec2 pos, Vec2 pivot, float width, float height, int horAlign) =>
        Overlay.Instance?.NewMessageBox(text, pos, pivot, width, height, horAlign).Object;

    public SceneObject? NewMessageBoxWithButton(
        string text,
        Vec2 pos,
        Vec2 pivot,
        string buttonText,
        Action buttonAction,
        float width,
        float height,
        int horAlign
    ) => Overlay.Instance?.NewMessageBoxWithButton(text, pos, pivot, buttonText, buttonAction, width, height, horAlign).Object;

    public SceneObject? NewMessageBoxV2(Vec2 pos, Vec2 pivot, float width, TutorialMessageBoxConfig config) =>
        Overlay.Instance?.NewMessageBoxV2(pos, pivot, width, config).Object;

    public void HideHandAnim() => Overlay.Instance?.HandAnim.ClearAnim();

    public void ShowHandClick(Vec2 pos, float initDelay) => Overlay.Instance?.HandAnim.Click(pos, initDelay);

    public void ShowHandDrag(Vec2 from, Vec2 to, float initDelay, float dragDuration, float repeatDelay) =>
        Overlay.Instance?.HandAnim.Drag(from, to, initDelay, dragDuration, repeatDelay);

    public void ShowHandHold(Vec2 pos, float initDelay) => Overlay.Instance?.HandAnim.Hold(pos, initDelay);
}
