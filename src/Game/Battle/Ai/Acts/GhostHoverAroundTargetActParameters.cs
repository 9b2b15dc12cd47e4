/*
 * Tells GhostHoverAroundTargetAct whom to approach and how fast. Only the limits travel here; the
 * curve planned from them goes out with the act's own update. Pack and Unpack must keep the same
 * field order.
 */
using Network;

public sealed class GhostHoverAroundTargetActParameters(CharacterGo? target, float minDuration, float maxSpeed)
    : ActParameters(Type.GhostHoverAroundTarget)
{
    /// <summary>
    /// Gives an instance usable limits, 1 second and 100 units per second, before Unpack overwrites
    /// them.
    /// </summary>
    public GhostHoverAroundTargetActParameters()
        : this(null, 1, 100) { }

    public CharacterGo? Target { get; private set; } = target;
    public float MinDuration { get; private set; } = minDuration;

    /// <summary>The highest mean speed, in units per second.</summary>
    public float MaxSpeed { get; private set; } = maxSpeed;

    public override void Pack(TypedBinaryWriter w)
    {
        // A missing target is written as the invalid id, so the field is present either way.
        w.WriteSyncedObjectId(Exists(Target) ? Target.SyncedObjectId : SyncedObjectId.Invalid);
        w.WriteFloat(MinDuration);
        w.WriteFloat(MaxSpeed);
    }

    public override void Unpack(TypedBinaryReader r, NetworkBehaviour resolver)
    {
        Target = resolver.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId());
        MinDuration = r.ReadFloat();
        MaxSpeed = r.ReadFloat();
    }
}
