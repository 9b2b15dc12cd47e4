/*
 * Lets shared code hand over tutorials, reminders and dialogues and steer what they show: a spot,
 * message boxes and a hand animation. Calls that find or create an object have a nullable result,
 * so the caller must be ready to go on without one.
 */
using Proto;

public partial interface IClientInterface
{
    void SetTutorials(IList<Proto.Tutorial.Tutorial> tutorials);
    void SetReminders(IList<Reminder> gameConfigurationReminders);
    void SetDialogues(IList<Dialogue> dialogues);
    void SetInventoryEventListener();
    void SetTutorialCheckPending();
    void SetDialoguesCheckPending();
    void DismissReminder();
    void StopTutorial();
    bool TutorialInProgress();
    bool DialogueInProgress();

    void ShowTutorialAboveModals(bool above);
    void FadeOutSpot();
    void MoveSpotTo(Vec2 center, Vec2 size, float alpha, float squircleness);
    /// <summary>
    /// Both ref arguments must hold a value before the call and may be overwritten by it, so a
    /// caller that needs the old ones must keep copies.
    /// </summary>
    bool GetSpotRect(UIElementId elementId, bool useParentRect, ref Rect rect, ref float squircleness);
    SceneObject? FindSceneObjectWithId(UIElementId elementId);

    SceneObject? NewMessageBox(string text, Vec2 pos, Vec2 pivot, float width, float height, int horAlign);
    SceneObject? NewMessageBoxWithButton(
        string text,
        Vec2 pos,
        Vec2 pivot,
        string buttonText,
        Action buttonAction,
        float width,
        float height,
        int horAlign
    );
    SceneObject? NewMessageBoxV2(Vec2 pos, Vec2 pivot, float width, TutorialMessageBoxConfig config);

    void HideHandAnim();
    void ShowHandClick(Vec2 pos, float initDelay);
    void ShowHandDrag(Vec2 from, Vec2 to, float initDelay, float dragDuration, float repeatDelay);
    void ShowHandHold(Vec2 pos, float initDelay);
}
