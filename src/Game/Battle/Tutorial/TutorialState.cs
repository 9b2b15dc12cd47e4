/*
 * Keeps a player's tutorial steps and message boxes, and carries them from the writing side to the
 * reading side. Changes go through the step and box methods, which mark what is dirty; Pack then
 * writes those parts, or everything for a spawn. Unpack mirrors Pack's order, boxes first and step
 * second, and reports the differences through callbacks. SetActiveStep is the single way in for a
 * new step on the writing side, and there the lasting UI permissions are merged into it.
 */
using LevelData;
using Network;

namespace Tutorial;

/// <summary>A player's in-level tutorial: the current step, the steps after it and the open message boxes. The server decides all of it.</summary>
public partial class TutorialState(bool isServer)
{
    public readonly record struct MsgBoxInfo(uint UniqueIndex, string Id, MsgBox MsgBox);

    /// <summary>
    /// Written in place of a count. It has to be negative, because zero is a real count and tells
    /// the reader to close all boxes.
    /// </summary>
    private const int BoxesUnchanged = -1;

    private readonly Queue<TutorialStep> _queuedSteps = [];
    private List<MsgBoxInfo> _msgBoxes = [];
    /// <summary>
    /// Permissions that outlast a step. They start as 63 without 16, which is 47: everything but
    /// skipping the tutorial.
    /// </summary>
    private UiFlag _globalEnabledUi = UiFlag.All & ~UiFlag.SkipTutorial;
    private uint _nextMsgBoxIndex;
    private bool _moveChanged;
    private bool _msgBoxesChanged;
    private bool _disabled;

    public bool IsServer => isServer;
    public TutorialStep? Step { get; private set; }
    public IReadOnlyList<MsgBoxInfo> MsgBoxes => _msgBoxes;
    public bool HeroAbilitiesAllowed => Step?.HeroAbilitiesAllowed ?? true;
    public ForcedSpell? ForcedSpell => Step as ForcedSpell;
    public ForcedHeroAbility? ForcedHeroAbility => Step as ForcedHeroAbility;

    public void QueueStep(TutorialStep step)
    {
        // Starts the step at once when nothing is running or waiting; otherwise it waits for
        // StopCurrentStep.
        if (Step is not null || _queuedSteps.Count > 0)
            _queuedSteps.Enqueue(step);
        else
            SetActiveStep(step);
    }

    /// <summary>Replaces the current step and all queued ones.</summary>
    public void SetStep(TutorialStep step)
    {
        if (Step is not null)
            Warn($"replaced step {Step.GetType().Name} with {step.GetType().Name}");
        while (_queuedSteps.TryDequeue(out var queued))
            Warn($"removed queued step {queued.GetType().Name} for {step.GetType().Name}");
        SetActiveStep(step);
    }

    public void StopCurrentStep()
    {
        if (Step is null)
            return;

        // Set here for the case of an empty queue, where SetActiveStep isn't reached and the
        // reader must still learn that the step is gone.
        _moveChanged = true;
        if (!_queuedSteps.TryDequeue(out var next))
        {
            Step = null;
            return;
        }

        Warn($"replaced step {Step.GetType().Name} with queued {next.GetType().Name}");
        SetActiveStep(next);
    }

    /// <summary>Ends the tutorial for good: later steps are refused.</summary>
    public void Disable()
    {
        _disabled = true;
        _queuedSteps.Clear();
        Step = null;
        _moveChanged = true;
    }

    /// <summary>Replaces an open box of the same id.</summary>
    public void ShowMsgBox(string id, MsgBox msgBox)
    {
        _msgBoxes.RemoveAll(box => box.Id == id);
        // A replacement gets a fresh index although its id is the same. If box 1 is replaced by
        // box 2, the reader sees 1 vanish and 2 appear, so it closes the old box and opens the new
        // one.
        _msgBoxes.Add(new MsgBoxInfo(++_nextMsgBoxIndex, id, msgBox));
        _msgBoxesChanged = true;
    }

    public void CloseMsgBox(string id) => CloseMsgBox(box => box.Id == id, id);

    public void CloseMsgBox(uint uniqueIndex) => CloseMsgBox(box => box.UniqueIndex == uniqueIndex, uniqueIndex);

    public void Pack(TypedBinaryWriter writer, bool spawn)
    {
        PackMsgBoxes(writer, spawn);
        // NoOp says that the step is unchanged, while None says that there is no step. A spawn
        // skips this shortcut, since the reader has no earlier state to keep.
        if (!spawn && !_moveChanged)
        {
            writer.WriteUInt((uint)TutorialStep.Type.NoOp);
            return;
        }

        writer.WriteUInt((uint)(Step?.Code ?? TutorialStep.Type.None));
        Step?.Pack(writer);
        _moveChanged = false;
    }

    public void Unpack(
        TypedBinaryReader reader,
        Action<TutorialStep> cleared,
        Action<TutorialStep> set,
        Action<uint, MsgBox> msgBoxOpen,
        Action<uint> msgBoxClose
    )
    {
        // A negative count leaves the boxes as they are, and no box data follows it.
        if (reader.ReadInt() is >= 0 and var count)
            UnpackMsgBoxes(reader, count, msgBoxOpen, msgBoxClose);

        var code = (TutorialStep.Type)reader.ReadUInt();
        if (code == TutorialStep.Type.NoOp)
            return;

        // Runs while Step still holds the previous step, and before the new one is read, so the
        // old step is cleared before the new one is set.
        if (Step is { } previous)
            cleared(previous);
        Step = code == TutorialStep.Type.None ? null : TutorialStep.Read(code, reader);
        if (Step is not null)
            set(Step);
    }

    private void SetActiveStep(TutorialStep step)
    {
        if (_disabled)
        {
            Warn("unable to set new set, Disable() has been called");
            return;
        }

        // Compares references: setting the same object again sends nothing, but an equal copy
        // counts as a new step.
        if (step == Step)
            return;

        // Disabled flags are removed first and enabled ones added after, so a flag in both ends up
        // enabled. From 47, disabling 1 and enabling 16 gives 46 and then 62. The result also
        // holds for later steps.
        if (step is EnableDisableUi change)
            _globalEnabledUi = _globalEnabledUi & ~change.Disabled | change.Enabled;
        // The step takes a copy of the mask, so this must come after the change above.
        step.Activate(_globalEnabledUi);
        _moveChanged = true;
        Step = step;
    }

    private void CloseMsgBox(Predicate<MsgBoxInfo> match, object name)
    {
        if (_msgBoxes.RemoveAll(match) > 0)
            _msgBoxesChanged = true;
        else
            Warn($"can't close unknown msg box \"{name}\"");
    }

    private void PackMsgBoxes(TypedBinaryWriter writer, bool spawn)
    {
        if (!spawn && !_msgBoxesChanged)
        {
            writer.WriteInt(BoxesUnchanged);
            return;
        }

        writer.WriteInt(_msgBoxes.Count);
        foreach (var box in _msgBoxes)
        {
            writer.WriteUInt(box.UniqueIndex);
            writer.WriteString(box.Id);
            writer.WriteObject(box.MsgBox);
        }

        _msgBoxesChanged = false;
    }

    private void UnpackMsgBoxes(TypedBinaryReader reader, int count, Action<uint, MsgBox> open, Action<uint> close)
    {
        var before = _msgBoxes;
        // The new list is in place before the callbacks run, so a callback that reads MsgBoxes
        // sees the new state.
        _msgBoxes = [];
        for (var i = 0; i < count; i++)
            _msgBoxes.Add(new MsgBoxInfo(reader.ReadUInt(), reader.ReadString(), reader.ReadObject<MsgBox>() ?? new MsgBox()));

        // Boxes are matched by index, so one that is in both lists is neither closed nor reopened.
        // Closing comes before opening.
        foreach (var box in before.ExceptBy(_msgBoxes.Select(box => box.UniqueIndex), box => box.UniqueIndex))
            close(box.UniqueIndex);
        foreach (var box in _msgBoxes.ExceptBy(before.Select(box => box.UniqueIndex), box => box.UniqueIndex))
            open(box.UniqueIndex, box.MsgBox);
    }

    private static void Warn(string message) => EngineLog.Write(LogLevel.Warning, "[tutorial] " + message);
}
