using LevelData;
using Network;
using Proto;

namespace Tutorial;

/// <summary>The player must use a certain hero's ability: dragged into a circle if the step has one, otherwise tapped.</summary>
public sealed class ForcedHeroAbility : TutorialStep
{
    public CharacterTypeId HeroId;

    /// <summary>If set, the aim snaps to a character of this type inside the circle.</summary>
    public CharacterTypeId TargetHeroTypeId;
    public Vec2 TargetCenter;
    public float TargetRadius;
    public MsgBox? MsgBox;

    /// <summary>Replaces <see cref="MsgBox"/> while the ability is being aimed.</summary>
    public MsgBox? MsgBox2;

    public bool HasTarget => TargetRadius > 0;
    public override TutorialState.UiFlag ActionRequiredUi => TutorialState.UiFlag.HeroAbilities;
    internal override Type Code => Type.HeroAbility;

    public override void Pack(TypedBinaryWriter writer)
    {
        base.Pack(writer);
        writer.WriteUInt((uint)HeroId);
        writer.WriteUInt((uint)TargetHeroTypeId);
        writer.WriteVector2(TargetCenter);
        writer.WriteFloat(TargetRadius);
        writer.WriteObject(MsgBox);
        writer.WriteObject(MsgBox2);
    }

    protected override void Unpack(TypedBinaryReader reader)
    {
        base.Unpack(reader);
        HeroId = (CharacterTypeId)reader.ReadUInt();
        TargetHeroTypeId = (CharacterTypeId)reader.ReadUInt();
        TargetCenter = reader.ReadVector2();
        TargetRadius = reader.ReadFloat();
        MsgBox = reader.ReadObject<MsgBox>();
        MsgBox2 = reader.ReadObject<MsgBox>();
    }
}
