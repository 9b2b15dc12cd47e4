/*
 * Carries the mode's state from the server's instance to the clients' instances: a full snapshot
 * when the level object spawns, and the changing part with later updates. PackSpawn pairs with
 * UnpackSpawn and PackUpdate with UnpackUpdate. The halves of a pair must touch the same fields in
 * the same order, because the stream does not name them. Timers, level phase, kill counter and
 * staged fights add their own share when called in turn, and commands for staged fights come in
 * separately through OnCommand.
 */
using Network;
using static CombatMaths;

/// <summary>The mode's share of the level object's replicated state. Modes append theirs after calling the base.</summary>
public abstract partial class GameModeBase
{
    private static readonly uint gameModeSpawnTag = TypedBinary.Tag('g', 'm', 'd', 's');

    public virtual void PackSpawn(TypedBinaryWriter writer)
    {
        // The count takes one byte, so at most 255 teams can be replicated.
        writer.WriteByte((byte)TeamCount, true);
        foreach (var team in Teams)
            PackTeam(writer, team);
        LevelPhase.PackSpawn(writer);
        Timers.PackSpawn(writer);
        writer.WriteInt(_stagedFights.Count);
        foreach (var fight in _stagedFights)
            fight.PackSpawn(writer);
        // No flag says whether an intro follows, so server and client must agree on having one, or
        // the reads after it slip.
        _raceIntro?.PackSpawn(writer);
        writer.WriteDebugTag(gameModeSpawnTag);
        writer.WriteBool(_useDebugInfo);
        if (_useDebugInfo)
            DebugPackSpawn(writer);
    }

    public virtual void UnpackSpawn(TypedBinaryReader reader)
    {
        for (var left = reader.ReadByte(); left > 0; left--)
        {
            var team = UnpackTeam(reader);
            team.Player = _levelGo.FindSyncedObjectWithId<PlayerGo>(team.PlayerSid);
            // Replaces any earlier team under the same id; fields that are not replicated hold
            // their defaults. Player stays null if the player object has not arrived, and
            // OnClientReady looks again.
            _teams[team.TeamId] = team;
        }
        LevelPhase.UnpackSpawn(reader);
        Timers.UnpackSpawn(reader);
        // Only tested against zero. The loop goes by the client's own fights, which must match the
        // server's in number and order.
        if (reader.ReadInt() > 0)
        {
            foreach (var fight in _stagedFights)
                fight.UnpackSpawn(reader);
        }
        _raceIntro?.UnpackSpawn(reader);
        reader.AssertDebugTag(gameModeSpawnTag);
        _useDebugInfo = reader.ReadBool();
        if (_useDebugInfo)
            DebugUnpackSpawn(reader);
    }

    public virtual void PackUpdate(TypedBinaryWriter writer)
    {
        // Clients take "no winner" for "still running", and then expect no reason.
        writer.WriteUInt((uint)WinningTeam);
        if (WinningTeam != TeamId.None)
            writer.WriteUInt((uint)GameOverProperties!.Reason);
        Timers.PackUpdate(writer);
        Resurrections?.PackUpdate(writer);
        KillCounter.PackUpdate(writer);
        LevelPhase.PackUpdate(writer);
        foreach (var fight in _stagedFights)
        {
            // An idle fight costs one bool. With two fights of which the second runs, the stream
            // holds false, true and then the second one's data.
            writer.WriteBool(fight.IsRunning);
            if (fight.IsRunning)
                fight.PackUpdate(writer);
        }
        MiniCuts.PackUpdate(writer);
        _raceIntro?.PackUpdate(writer);
        writer.WriteBool(_useDebugInfo);
        if (_useDebugInfo)
            DebugPackUpdate(writer);
    }

    public virtual void UnpackUpdate(TypedBinaryReader reader)
    {
        var winner = (TeamId)reader.ReadUInt();
        // The reason is read only if there is a winner, since PackUpdate writes it only then. The
        // object is made anew with each update, so a reference kept from an earlier one goes
        // stale.
        GameOverProperties =
            winner == TeamId.None
                ? null
                : new GameOverProperties { WinningTeam = winner, Reason = (GameOverProperties.ReasonType)reader.ReadUInt() };
        Timers.UnpackUpdate(reader);
        Resurrections?.UnpackUpdate(reader);
        KillCounter.UnpackUpdate(reader);
        LevelPhase.UnpackUpdate(reader);
        foreach (var fight in _stagedFights)
        {
            if (reader.ReadBool())
                fight.UnpackUpdate(reader);
        }
        MiniCuts.UnpackUpdate(reader);
        _raceIntro?.UnpackUpdate(reader);
        _useDebugInfo = reader.ReadBool();
        if (_useDebugInfo)
            DebugUnpackUpdate(reader);
    }

    public virtual void OnCommand(int cmd, TypedBinaryReader buffer)
    {
        // The name comes first in the buffer and is consumed here; the fight reads the rest. A
        // name with no match drops the command without a log entry.
        if (_levelGo.IsClient && cmd is >= LevelGo.CmdStagedFightStartFight and <= LevelGo.CmdStagedFightCompleteFight)
            FindStagedFight(buffer.ReadString())?.OnCommand(cmd, buffer);
    }

    // Written only in battles among developers.
    protected virtual void DebugPackSpawn(TypedBinaryWriter writer) { }

    protected virtual void DebugUnpackSpawn(TypedBinaryReader reader) { }

    protected virtual void DebugPackUpdate(TypedBinaryWriter writer) { }

    protected virtual void DebugUnpackUpdate(TypedBinaryReader reader) { }

    private static void PackTeam(TypedBinaryWriter w, Team team)
    {
        w.WriteSyncedObjectId(team.PlayerSid);
        w.WriteUInt((uint)team.TeamId);
        w.WriteUInt((uint)team.ClientId);
        w.WriteVector2(team.SpawnCenter);
        w.WriteRect(team.DestinationArea);
        w.WriteVector2(team.DirectionVector);
        w.WriteRect(team.VictoryArea);
        w.WriteUInt(team.ColorOverlay);
        w.WriteBool(team.MirrorWorld);
    }

    /// <summary>
    /// Initialisers run in the order written, so this order is the stream's and must follow
    /// PackTeam line by line.
    /// </summary>
    private static Team UnpackTeam(TypedBinaryReader r) =>
        new()
        {
            PlayerSid = r.ReadSyncedObjectId(),
            TeamId = (TeamId)r.ReadUInt(),
            ClientId = (ClientId)r.ReadUInt(),
            SpawnCenter = r.ReadVector2AbsPos(),
            DestinationArea = r.ReadRect(),
            DirectionVector = r.ReadVector2RelPos(),
            VictoryArea = r.ReadRect(),
            ColorOverlay = r.ReadUInt(),
            MirrorWorld = r.ReadBool(),
        };
}
