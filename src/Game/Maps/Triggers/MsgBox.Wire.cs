/*
 * Transfers a message box field by field and compares boxes by content. Write and Read must handle
 * the same fields in the same order and with matching types, because each read takes no field
 * name. A new field therefore belongs at the same place in both, and also in the == operator,
 * which would otherwise overlook a difference in it.
 */
using Network;

namespace LevelData;

public partial class MsgBox : TypedBinary.TypedSerialized
{
    /// <summary>Compares all fields, unlike <see cref="Equals"/>, which compares identity.</summary>
    public static bool operator ==(MsgBox? a, MsgBox? b) =>
        a is null || b is null
            ? ReferenceEquals(a, b)
            : a.Text == b.Text
                && a.Anchor == b.Anchor
                && a.Align == b.Align
                && a.OffsetX == b.OffsetX
                && a.OffsetY == b.OffsetY
                && a.Width == b.Width
                && a.ButtonText == b.ButtonText
                && a.Style == b.Style
                && a.CharacterImage == b.CharacterImage
                && a.CharacterNameLocId == b.CharacterNameLocId
                && a.CharacterOffsetX == b.CharacterOffsetX
                && a.CharacterOffsetY == b.CharacterOffsetY
                && a.CharacterScale == b.CharacterScale
                && a.CharacterInFront == b.CharacterInFront;

    /// <summary>
    /// Negates == so that the two cannot disagree, also for null: two nulls are equal, and a null
    /// and a box are not.
    /// </summary>
    public static bool operator !=(MsgBox? a, MsgBox? b) => !(a == b);

    /// <summary>
    /// Collections that use Equals keep two boxes with the same content apart, and a box stays the
    /// same key when its fields change.
    /// </summary>
    public override bool Equals(object? other) => ReferenceEquals(this, other);

    /// <summary>
    /// Draws on none of the fields here, so boxes that == calls equal may have different hashes.
    /// </summary>
    public override int GetHashCode() => base.GetHashCode();

    public virtual void Read(TypedBinaryReader reader)
    {
        Text = reader.ReadString();
        // Enums travel as their numbers, so renumbering a member changes what the other side
        // reads.
        Anchor = (CornerAnchor)reader.ReadUInt();
        Align = (TextAlign)reader.ReadUInt();
        OffsetX = reader.ReadFloat();
        OffsetY = reader.ReadFloat();
        Width = reader.ReadFloat();
        ButtonText = reader.ReadString();
        Style = (BoxStyle)reader.ReadUInt();
        CharacterImage = reader.ReadString();
        CharacterNameLocId = reader.ReadString();
        CharacterOffsetX = reader.ReadFloat();
        CharacterOffsetY = reader.ReadFloat();
        CharacterScale = reader.ReadFloat();
        CharacterInFront = reader.ReadBool();
    }

    public virtual void Write(TypedBinaryWriter writer)
    {
        writer.WriteString(Text);
        writer.WriteUInt((uint)Anchor);
        writer.WriteUInt((uint)Align);
        writer.WriteFloat(OffsetX);
        writer.WriteFloat(OffsetY);
        writer.WriteFloat(Width);
        writer.WriteString(ButtonText);
        writer.WriteUInt((uint)Style);
        writer.WriteString(CharacterImage);
        writer.WriteString(CharacterNameLocId);
        writer.WriteFloat(CharacterOffsetX);
        writer.WriteFloat(CharacterOffsetY);
        writer.WriteFloat(CharacterScale);
        writer.WriteBool(CharacterInFront);
    }
}
