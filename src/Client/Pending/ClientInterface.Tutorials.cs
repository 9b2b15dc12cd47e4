/*
 * Takes the client's calls for tutorials, reminders, dialogues, spot and hand hints, and answers
 * them without effect. Commands return at once, the progress queries report false, and the object
 * lookup and message box methods return null. Nothing given to the setters is kept, so no call
 * here depends on an earlier one.
 */
using Proto;
using Proto.Tutorial;

// TODO: forward these to the tutorial overlay and to the tutorial, dialogue and reminder runners.
public sealed partial class ClientInterface
{
    public void SetTutorials(IList<Proto.Tutorial.Tutorial> tutorials) { }

    public void SetReminders(IList<Reminder> gameConfigurationReminders) { }

    public void SetDialogues(IList<Dialogue> dialogues) { }

    public void SetInventoryEventListener() { }

    public void SetTutorialCheckPending() { }

    public void SetDialoguesCheckPending() { }

    public void DismissReminder() { }

    public void StopTutorial() { }

    public bool TutorialInProgress() => false;

    public bool DialogueInProgress() => false;

    public void ShowTutorialAboveModals(bool above) { }

    public void FadeOutSpot() { }

    public void MoveSpotTo(Vec2 center, Vec2 size, float alpha, float squircleness) { }

    /// <summary>
    /// Returns false and leaves rect and squircleness as the caller passed them, so they hold no
    /// result to read.
    /// </summary>
    public bool GetSpotRect(UIElementId elementId, bool useParentRect, ref Rect rect, ref float squircleness) => false;

    public SceneObject? FindSceneObjectWithId(UIElementId elementId) => null;

    public SceneObject? NewMessageBox(string text, Vec2 pos, Vec2 pivot, float width, float height, int horAlign) => null;

    /// <summary>
    /// No box is made and buttonAction is never invoked, so a caller must not wait for it to
    /// continue.
    /// </summary>
    public SceneObject? NewMessageBoxWithButton(
        string text,
        Vec2 pos,
        Vec2 pivot,
        string buttonText,
        Action buttonAction,
        float width,
        float height,
        int horAlign
    ) => null;

    public SceneObject? NewMessageBoxV2(Vec2 pos, Vec2 pivot, float width, TutorialMessageBoxConfig config) => null;

    public void HideHandAnim() { }

    public void ShowHandClick(Vec2 pos, float initDelay) { }

    public void ShowHandDrag(Vec2 from, Vec2 to, float initDelay, float dragDuration, float repeatDelay) { }

    public void ShowHandHold(Vec2 pos, float initDelay) { }
}
