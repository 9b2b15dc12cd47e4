/*
 * Opens, places and destroys two groups of message boxes: those kept under an id until closed, and
 * the single box of the current tutorial step. NewMsgBox builds both, turning an anchor and
 * fractional offsets into a position inside VisibleArea. ShowTutorialStepMsgBox can be called on
 * each update, because it rebuilds the step's box just when the content differs. The three fields
 * of the step's box are set together and cleared together.
 */
using LevelData;
using Tutorial;

public sealed partial class LevelTutorialRunner
{
    private const float FitText = -1;

    private readonly Dictionary<uint, SceneObject?> _msgBoxes = [];
    private MsgBox? _currentTutorialStepMsgBox;
    /// <summary>
    /// Lets UpdateTutorial spot a box left by another step and remove it, even if the new step's
    /// box has equal content.
    /// </summary>
    private TutorialStep? _currentTutorialStepMsgBoxOwner;
    private SceneObject? _currentTutorialStepMsgBoxGo;

    public void OpenMsgBox(uint id, MsgBox msgBox, Action? buttonAction)
    {
        // Boxes that come before Setup are dropped here; Setup opens the player's boxes itself.
        if (_assignedPlayer is null)
            return;

        // Without this, reusing an id would overwrite the entry and leave the earlier box on
        // screen with nothing to close it by.
        CloseMsgBox(id);
        _msgBoxes[id] = NewMsgBox(msgBox, buttonAction);
    }

    public void CloseMsgBox(uint id)
    {
        if (_msgBoxes.Remove(id, out var box))
            Destroy(box);
    }

    public void CloseAllMsgBoxes()
    {
        foreach (var box in _msgBoxes.Values)
            Destroy(box);
        _msgBoxes.Clear();
        RemoveStepMsgBox();
    }

    /// <summary>Keeps the box that is shown if it equals the wanted one.</summary>
    public void ShowTutorialStepMsgBox(TutorialStep owner, MsgBox? msgBox, Action? buttonAction)
    {
        // A kept box also keeps its first button action; the one passed now is ignored.
        if (msgBox == _currentTutorialStepMsgBox)
            return;

        RemoveStepMsgBox();
        if (msgBox is null)
            return;

        _currentTutorialStepMsgBox = msgBox;
        _currentTutorialStepMsgBoxOwner = owner;
        _currentTutorialStepMsgBoxGo = NewMsgBox(msgBox, buttonAction);
    }

    public SceneObject? NewMsgBox(MsgBox msgBox, Action? buttonAction)
    {
        if (!Enum.IsDefined(msgBox.Anchor))
            throw new ArgumentOutOfRangeException(nameof(msgBox), msgBox.Anchor, "Unknown message box anchor");

        var area = VisibleArea();
        // Anchors count along rows of three from the top left. Anchor 5 gives row 1 and column 2:
        // the middle of the right edge, with pivot (1, 0.5). From 9 on, the row is 3 or more and
        // the box sits above the bottom layout.
        var (row, column) = Math.DivRem((int)msgBox.Anchor, 3);
        // Offsets are fractions of the visible area. They are subtracted at the right and top
        // edges, so a positive offset moves the box inwards from any edge.
        var offset = new Vec2(msgBox.OffsetX, msgBox.OffsetY) * area.Size;
        var x = column switch
        {
            0 => area.xMin + offset.x,
            1 => area.Center.x + offset.x,
            _ => area.xMax - offset.x,
        };
        var (y, pivotY) = row switch
        {
            0 => (area.yMax - offset.y, 1),
            1 => (area.Center.y + offset.y, 0.5f),
            2 => (area.yMin + offset.y, 0),
            _ => (_bottomLayout.GetLowestWorldYForTutorialMsgBox() + offset.y, 0),
        };
        var position = new Vec2(x, y);
        var pivot = new Vec2(column * 0.5f, pivotY);
        var width = msgBox.Width * area.width;

        Overlay.ShowTutorialAboveModals(false);
        if (msgBox.Style != MsgBox.BoxStyle.Old)
            return Overlay.NewMessageBoxV2(position, pivot, width, new TutorialMessageBoxConfig(msgBox, buttonAction));

        var align = msgBox.Align switch
        {
            MsgBox.TextAlign.Left => -1,
            MsgBox.TextAlign.Right => 1,
            _ => 0,
        };
        return buttonAction is null
            ? Overlay.NewMessageBox(msgBox.Text, position, pivot, width, FitText, align)
            : Overlay.NewMessageBoxWithButton(msgBox.Text, position, pivot, msgBox.ButtonText, buttonAction, width, FitText, align);
    }

    private void RemoveStepMsgBox()
    {
        Destroy(_currentTutorialStepMsgBoxGo);
        _currentTutorialStepMsgBoxGo = null;
        _currentTutorialStepMsgBox = null;
        _currentTutorialStepMsgBoxOwner = null;
    }

    /// <summary>The safe area in screen pixels, without the bars beside a battle in a wide window.</summary>
    private Rect VisibleArea()
    {
        var safe = Init.SafeArea;
        // The smaller of both sizes wins on each axis: a safe width of 1900 and a camera width of
        // 1000 give 1000, centred in the safe area.
        var size = new Vec2(MathF.Min(safe.width, _worldCamera.PixelWidth), MathF.Min(safe.height, _worldCamera.PixelHeight));
        return new Rect(safe.Center - size / 2, size);
    }
}
