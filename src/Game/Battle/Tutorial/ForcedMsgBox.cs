/*
 * Describes a tutorial step made of a message box and an optional UI element to spotlight, and
 * writes its fields after the base step's in the same order that it reads them.
 */
using LevelData;
using Network;
using Proto;

namespace Tutorial;

/// <summary>A message that stays until the player presses its button.</summary>
public sealed class ForcedMsgBox : TutorialStep
{
    public MsgBox? MsgBox;
    /// <summary>
    /// Zero means no element; the runner then puts a spot of zero size at the centre of the visible
    /// area.
    /// </summary>
    public UIElementId SpotUiElementId;

    internal override Type Code => Type.MsgBox;

    public override void Pack(TypedBinaryWriter writer)
    {
        base.Pack(writer);
        writer.WriteObject(MsgBox);
        writer.WriteUInt((uint)SpotUiElementId);
    }

    protected override void Unpack(TypedBinaryReader reader)
    {
        base.Unpack(reader);
        MsgBox = reader.ReadObject<MsgBox>();
        SpotUiElementId = (UIElementId)reader.ReadUInt();
    }
}
