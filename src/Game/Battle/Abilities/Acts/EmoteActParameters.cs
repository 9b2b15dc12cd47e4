/*
 * Carries the settings of an emote from the sender to EmoteAct.Run. Pack and Unpack must handle
 * the fields in the same order, because the stream holds values without names.
 */
using Network;

public sealed class EmoteActParameters() : ActParameters(Type.Emote)
{
    /// <summary>The character to face.</summary>
    public CharacterGo? Target;

    /// <summary>Loops during the initial delay.</summary>
    public CharacterGo.AnimationId? LeadInAnim;
    public CharacterGo.AnimationId? EmoteAnim;

    /// <summary>The facing without a target; a negative angle leaves it alone.</summary>
    public float TurnToAngleDeg = -1;
    public float InitialDelay;

    public override void Pack(TypedBinaryWriter w)
    {
        // A target that no longer exists is sent as the invalid id.
        w.WriteSyncedObjectId(Exists(Target) ? Target.SyncedObjectId : SyncedObjectId.Invalid);
        w.WriteString(EmoteAnim?.ToString() ?? "");
        w.WriteString(LeadInAnim?.ToString() ?? "");
        w.WriteFloat(TurnToAngleDeg);
        w.WriteFloat(InitialDelay);
    }

    public override void Unpack(TypedBinaryReader r, NetworkBehaviour resolver)
    {
        Target = resolver.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId());
        EmoteAnim = r.ReadString();
        LeadInAnim = r.ReadString();
        var angle = r.ReadFloat();
        // On a mirrored reader 90 becomes 270. A negative angle skips this, because 360 - (-1) =
        // 361 would turn "leave it alone" into a real facing.
        TurnToAngleDeg = angle >= 0 && r.MirrorHeight != 0 ? MathTools.ModAngle(360 - angle) : angle;
        InitialDelay = r.ReadFloat();
    }
}
