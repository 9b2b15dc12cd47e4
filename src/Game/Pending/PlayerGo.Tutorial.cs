/*
 * Accepts tutorial effects and message boxes without showing them, and forwards only the network
 * read.
 */
using LevelData;

// TODO: replaced by the tutorial hooks.
public sealed partial class PlayerGo
{
    public void AddTutorialEffect(TriggerEffect effect) { }

    public void ShowTutorialMsgBox(string id, MsgBox? msgBox) { }

    public void CloseTutorialMsgBox(string id) { }

    /// <summary>
    /// Must be called at the point in the stream where the tutorial's values were written.
    /// </summary>
    private void UnpackTutorial(Network.TypedBinaryReader reader) => _tutorial.Unpack(reader);
}
