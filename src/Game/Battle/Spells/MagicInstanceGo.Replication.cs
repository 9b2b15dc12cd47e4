/*
 * Writes and reads the spell's network state: the aim and followed character at the spawn, each
 * magic's state in updates, and the kill request at the despawn. Each reader must take its values
 * in the writer's order.
 */
using Network;

public abstract partial class MagicInstanceGo
{
    public override void PackSpawn(TypedBinaryWriter w)
    {
        AimResult.Serialize(_aim, w);
        w.WriteSyncedObjectId(_followCharacterId);
    }

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        _aim = AimResult.Deserialize(r, this);
        _followCharacterId = r.ReadSyncedObjectId();
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        // Remove reads this flag to decide whether the object may be destroyed at once.
        _hadPackSpawn = true;
        foreach (var magic in _magic)
            magic.PackUpdate(w);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        foreach (var magic in _magic)
            magic.UnpackUpdate(r);
    }

    public override void PackDespawn(TypedBinaryWriter w, bool destroyed) => w.WriteByte((byte)_killRequest, true);

    public override bool UnpackDespawn(TypedBinaryReader r)
    {
        var request = (KillRequest)r.ReadByte();
        EndAllMagic();
        StopFollowing();
        if (request == KillRequest.NormalStop)
        {
            // A short spell can despawn before the client's own delay has run out, so its start is
            // shown first; the flag prevents a repeat.
            ShowStart();
            ShowEnd();
        }
        else if (request == KillRequest.InstantKill)
        {
            StopRunningVfx(true);
        }
        // Nothing else would end a start effect that continued as the running effect.
        _startVfx.RunToEnd();
        return true;
    }
}
