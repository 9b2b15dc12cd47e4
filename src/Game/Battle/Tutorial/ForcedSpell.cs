using LevelData;
using Network;
using Proto;

namespace Tutorial;

/// <summary>The player must cast a certain spell into a circle on the map.</summary>
public sealed class ForcedSpell : TutorialStep
{
    public SpellTypeId SpellId;
    public Vec2 TargetCenter;
    public float TargetRadius;
    public MsgBox? MsgBox;

    /// <summary>Replaces <see cref="MsgBox"/> while the card is being dragged.</summary>
    public MsgBox? MsgBox2;

    public override TutorialState.UiFlag ActionRequiredUi => TutorialState.UiFlag.Spells;
    internal override Type Code => Type.Spell;

    public override void Pack(TypedBinaryWriter writer)
    {
        base.Pack(writer);
        writer.WriteInt((int)SpellId);
        writer.WriteVector2(TargetCenter);
        writer.WriteFloat(TargetRadius);
        writer.WriteObject(MsgBox);
        writer.WriteObject(MsgBox2);
    }

    protected override void Unpack(TypedBinaryReader reader)
    {
        base.Unpack(reader);
        SpellId = (SpellTypeId)reader.ReadInt();
        TargetCenter = reader.ReadVector2();
        TargetRadius = reader.ReadFloat();
        MsgBox = reader.ReadObject<MsgBox>();
        MsgBox2 = reader.ReadObject<MsgBox>();
    }
}
