/*
 * A tutorial step that requires the auto-play action and can show a message box. The constructor
 * turns on the spot and the action display, and Pack and Unpack carry the box to the client.
 */
using LevelData;
using Network;

namespace Tutorial;

/// <summary>Points at the auto-play button until a later step replaces it.</summary>
public sealed class ForcedAutoplay : TutorialStep
{
    public MsgBox? MsgBox;

    public ForcedAutoplay()
    {
        ShowSpot = true;
        ShowAction = true;
    }

    public override TutorialState.UiFlag ActionRequiredUi => TutorialState.UiFlag.AutoPlay;
    internal override Type Code => Type.AutoPlay;

    /// <summary>
    /// Unpack reads in the same order, with the base fields first.
    /// </summary>
    public override void Pack(TypedBinaryWriter writer)
    {
        base.Pack(writer);
        writer.WriteObject(MsgBox);
    }

    protected override void Unpack(TypedBinaryReader reader)
    {
        base.Unpack(reader);
        MsgBox = reader.ReadObject<MsgBox>();
    }
}
