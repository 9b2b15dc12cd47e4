/*
 * Carries the squad's members, order, camera and encounter state from the server to its clients.
 * The stream has no field names or lengths, so each Unpack method must read exactly what its Pack
 * partner writes, in the same order. Spawn data holds the whole order, while an update holds it
 * only after a change. Member ids wait in _pendingMembers until UpdatePendingMembers can resolve
 * them all.
 */
using Network;

// The squad's part of its player's spawn and update state.
public sealed partial class HeroSquad
{
    public void PackSpawn(TypedBinaryWriter w)
    {
        // The count is one byte; checked throws above 255 instead of wrapping round.
        w.WriteByte(checked((byte)_members.Count), true);
        foreach (var entry in _members)
            w.WriteSyncedObjectId(entry.Hero.SyncedObjectId);
        // Not marked as sent: clients that already have the player learn of the order only through the update.
        PackStateData(w, CurrentStateData);
        w.WriteSyncedObjectId(AttackOrderTarget?.SyncedObjectId ?? SyncedObjectId.Invalid);
        w.WriteInt(_lastInteractionId);
    }

    public void UnpackSpawn(TypedBinaryReader r)
    {
        for (int count = r.ReadByte(); count > 0; count--)
            _pendingMembers.Add(r.ReadSyncedObjectId());
        UpdatePendingMembers();
        // Whoever gave the order on the server, a client files it under Default.
        SetState(UnpackStateData(r), OrderRequestSource.Default);
        _attackOrderTarget = _playerGo.FindSyncedObjectWithId<CharacterGo>(r.ReadSyncedObjectId());
        _lastInteractionId = r.ReadInt();
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        // Compares with the order last sent, so several changes between two updates cost one
        // transfer.
        var changed = CurrentStateData != _lastServerSentData;
        _lastServerSentData = CurrentStateData;
        w.WriteBool(changed);
        if (changed)
            PackStateData(w, CurrentStateData);
        w.WriteInt(_lastInteractionId);
        w.WriteVector2(SquadCameraPos);
        w.WriteFloat(SquadCameraZoomTarget);
        w.WriteInt((int)_autoEncounterState);
        w.WriteBool(_anyoneHasSpottedTarget);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        if (r.ReadBool())
        {
            SetState(UnpackStateData(r), OrderRequestSource.Default);
            ShowMarker(false);
        }
        _lastInteractionId = r.ReadInt();
        SquadCameraPos = r.ReadVector2AbsPos();
        SquadCameraZoomTarget = r.ReadFloat();
        _autoEncounterState = (AutoEncounterState)r.ReadInt();
        _anyoneHasSpottedTarget = r.ReadBool();
    }

    /// <summary>Takes on the members once all their characters have arrived and the HUD is ready for them.</summary>
    public void UpdatePendingMembers()
    {
        // Without a client scene the comparison with false fails, so there is no wait for a HUD.
        if (_pendingMembers.Count == 0 || _playerGo.ClientLevelScene?.IsUiReady() == false)
            return;
        var heroes = _pendingMembers.Select(_playerGo.FindSyncedObjectWithId<CharacterGo>).OfType<CharacterGo>().ToList();
        // All or nothing: the ids stay pending and a later call tries again.
        if (heroes.Count < _pendingMembers.Count)
            return;
        SetHeroes(heroes);
        _pendingMembers.Clear();
        UpdateSquadCoords();
    }

    /// <summary>
    /// Area size, direction and opponent are not sent.
    /// </summary>
    private static void PackStateData(TypedBinaryWriter w, StateRequestData order)
    {
        w.WriteUInt((uint)order.State);
        w.WriteBool(order.EnableSquadOrderTimeout);
        if (order.State is StateType.HoldPosition or StateType.DefendPosition)
            w.WriteVector2(order.Position);
    }

    private static StateRequestData UnpackStateData(TypedBinaryReader r)
    {
        var state = r.ReadUInt();
        ArgumentOutOfRangeException.ThrowIfGreaterThan(state, (uint)StateType.StandOff);
        // Initializers run in written order, so the flag is read after the state, as it was
        // written.
        var order = new StateRequestData { State = (StateType)state, EnableSquadOrderTimeout = r.ReadBool() };
        if (order.State is not (StateType.HoldPosition or StateType.DefendPosition))
            return order;
        order.Position = r.ReadVector2();
        // The direction is not in the stream, so it gets a fixed value.
        order.AreaDir = Vec2.Up;
        return order;
    }
}
