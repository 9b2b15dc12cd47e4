/*
 * Carries new projectiles from server to clients. PackUpdate drains the list that Spawn fills, and
 * UnpackUpdate rebuilds a unit per entry, after which the client flies it by itself. Powers,
 * bookings and attacker level are not sent.
 */
using CharacterAssets;
using Network;

public sealed partial class Projectiles
{
    /// <summary>
    /// Stands in for a definition that is missing or has no speed; Show compares against it to log
    /// the problem.
    /// </summary>
    private static readonly ProjectileDef s_unknownProjectile = new();

    /// <summary>Writes the projectiles spawned since the last call. Each is sent exactly once.</summary>
    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteInt(_newProjectiles.Count);
        // A unit released before this call has already left the list, so it is not sent.
        foreach (var unit in _newProjectiles)
        {
            // The order and types must match the reads in UnpackProjectile, or the rest of the
            // stream is misread.
            w.WriteString(unit.ProjectileId);
            w.WriteVector2(unit.Start);
            w.WriteVector2(unit.SpawnOffset);
            w.WriteVector2(unit.PredictedTargetPos);
            w.WriteSyncedObjectId(IdOf(unit.TargetGo));
            w.WriteSyncedObjectId(IdOf(unit.StartGo));
            w.WriteSyncedObjectId(IdOf(unit.AttackerGo));
            w.WriteFloat(unit.OriginalDistance);
            w.WriteFloat(unit.FlightPathWidth);
            w.WriteBool(unit.ReadyInstantly);
            w.WriteUInt(unit.projectileSpawnTicket);
            w.WriteUInt((uint)unit.TeamMask);
        }
        _newProjectiles.Clear();
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        for (var count = r.ReadInt(); count > 0; count--)
            UnpackProjectile(r);
    }

    private void UnpackProjectile(TypedBinaryReader r)
    {
        var projectileId = r.ReadString();
        var start = r.ReadVector2AbsPos();
        var offset = r.ReadVector2();
        var aimPoint = r.ReadVector2AbsPos();
        var target = ReadCharacter(r);
        var startGo = ReadCharacter(r);
        var attacker = ReadCharacter(r);
        var distance = r.ReadFloat();
        var width = r.ReadFloat();
        var readyInstantly = r.ReadBool();
        var ticket = r.ReadUInt();
        var teamMask = (CombatMaths.TeamId)r.ReadUInt();
        // Checked after all fields are read, so that the reader stands at the next projectile. No
        // unit is taken from the pool.
        if (_awaitedProjectilesToCancel.Remove(ticket))
        {
            SetProjectileState(ticket, ProjectileState.Cancelled);
            return;
        }

        var def = NewCharacterAssets.Instance?.GetProjectileDef(projectileId) is { Speed: > 0 } known ? known : s_unknownProjectile;
        // Starts where the shooter is shown, which may differ a little from where the server has it.
        var unit = TakeProjectileUnit(ticket, projectileId, def, startGo is null ? start : startGo.Position + offset, aimPoint);
        unit.TargetGo = target;
        unit.StartGo = startGo;
        unit.AttackerGo = attacker;
        // Taken from the server rather than measured from the client's own start, so both flights
        // last equally long.
        unit.OriginalDistance = distance;
        unit.FlightPathWidth = width;
        unit.TeamMask = teamMask;
        // Must come last: readying calls Show, which reads the characters set above.
        if (readyInstantly)
            ReadyProjectile(ticket);
    }

    /// <summary>
    /// An id that finds no existing character gives null, and the flight then relies on the points
    /// sent.
    /// </summary>
    private CharacterGo? ReadCharacter(TypedBinaryReader r) =>
        _levelGo.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId()) is var found && Exists(found) ? found : null;

    private static SyncedObjectId IdOf(CharacterGo? character) => Exists(character) ? character.SyncedObjectId : SyncedObjectId.Invalid;
}
