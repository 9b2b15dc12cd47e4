/*
 * Sends a staged fight to clients and rebuilds it there from ids. A client that joins late gets
 * the running stage through PackSpawn and UnpackSpawn; later changes arrive as commands in
 * OnCommand, and the state with its timer or boss health through PackUpdate and UnpackUpdate. Both
 * ways into a stage end in ClientStageSetup, which stores the setup and matches the characters
 * already present. OnReplicaSpawned adds those that appear later. Each pack method and its reader
 * must keep the same field order.
 */
using Network;

/// <summary>The fight on the wire, and the client's copy of the stage.</summary>
public sealed partial class StagedFightDirector
{
    /// <summary>
    /// Holds ids instead of characters, so that a replica which isn't there yet can still be
    /// matched when it spawns.
    /// </summary>
    private sealed record ClientSetup(
        string StageName,
        string Title,
        List<SyncedObjectId> ControlledCharacters,
        SyncedObjectId MainActorSid
    );

    /// <summary>Kept for the whole stage, because the characters' replicas come and go with the camera.</summary>
    private ClientSetup? _clientSetup;

    public void PackSpawn(TypedBinaryWriter writer)
    {
        writer.WriteBool(IsRunning);
        if (_currentStage is not null)
            PackStage(writer, _currentStage);
    }

    public void UnpackSpawn(TypedBinaryReader reader)
    {
        // Cleared first, so that a false flag, after which nothing more is read, leaves IsRunning
        // false.
        _currentStage = null;
        if (!reader.ReadBool())
            return;
        OnClientStartFight();
        ClientStageSetup(UnpackStage(reader));
    }

    public void PackUpdate(TypedBinaryWriter writer)
    {
        // None and Finished are sent without a float, so the reader must know the state before it
        // knows how much follows.
        writer.WriteInt((int)CurrentState);
        if (CurrentState == State.Intro)
            writer.WriteFloat(_serverStateTimer);
        else if (CurrentState == State.Gameplay)
            writer.WriteFloat(Exists(PrimaryEnemy) ? PrimaryEnemy.HealthNormalised : 0);
    }

    public void UnpackUpdate(TypedBinaryReader reader)
    {
        var state = (State)reader.ReadInt();
        // Thrown before anything else is read, since an unknown state doesn't tell whether a float
        // follows.
        if (!Enum.IsDefined(state))
            throw new NetworkStreamException($"Unknown staged fight state {(int)state}");
        if (state == State.Intro)
            ShowIntroTime(reader.ReadFloat());
        else if (state == State.Gameplay)
            ShowBossHealth(reader.ReadFloat());
        CurrentState = state;
    }

    /// <summary>The game mode has already read the fight's name.</summary>
    public void OnCommand(int cmd, TypedBinaryReader reader)
    {
        _levelGo.AssertIsClient();
        switch (cmd)
        {
            case LevelGo.CmdStagedFightStartFight:
                OnClientStartFight();
                break;
            case LevelGo.CmdStagedFightStartStage:
                OnClientStartStage(UnpackStage(reader));
                break;
            case LevelGo.CmdStagedFightEndStage:
                // The stage's tag isn't needed here, but it must be read to move past it.
                reader.ReadString();
                OnClientEndStage();
                break;
            case LevelGo.CmdStagedFightCompleteFight:
                var results = new List<StagedFightResult>();
                // The count is read once, then pairs in the order in which CompleteFight writes
                // them: damage, then stages.
                for (var left = reader.ReadCount(); left > 0; left--)
                    results.Add(new StagedFightResult(reader.ReadInt(), reader.ReadInt()));
                OnClientCompleteFight(results);
                break;
        }
    }

    /// <summary>Called before the replica reads its current act, which may be one of the fight's extra attacks.</summary>
    public void OnReplicaSpawned(CharacterGo character)
    {
        if (_clientSetup is not { } setup)
            return;
        if (character.SyncedObjectId == setup.MainActorSid)
            PrimaryEnemy = character;
        if (setup.ControlledCharacters.Contains(character.SyncedObjectId) && MatchWithStage(character) is { } actor)
        {
            // ChangeActors compares by id. If the old entry stayed, the new replica would pass for
            // one that was already there and get no extra attacks.
            _controlled.RemoveAll(old => old.Character.SyncedObjectId == character.SyncedObjectId);
            ChangeActors([.. _controlled, actor]);
        }
    }

    private void PackStage(TypedBinaryWriter writer, StagedFightDef.StageDef stage)
    {
        writer.WriteString(stage.Tag);
        writer.WriteString(_title);
        // An actor that is dead or gone still takes a slot, as Invalid, so the count holds: three
        // actors with the second dead give 3, id, Invalid, id.
        writer.WriteInt(_controlled.Count);
        foreach (var (character, _) in _controlled)
            writer.WriteSyncedObjectId(
                Exists(character) && character.IsActiveAndNotDead() ? character.SyncedObjectId : SyncedObjectId.Invalid
            );
        writer.WriteSyncedObjectId(PrimaryEnemy?.SyncedObjectId ?? SyncedObjectId.Invalid);
    }

    private static ClientSetup UnpackStage(TypedBinaryReader reader)
    {
        var stageName = reader.ReadString();
        var title = reader.ReadString();
        var controlled = new List<SyncedObjectId>();
        for (var left = reader.ReadCount(); left > 0; left--)
            controlled.Add(reader.ReadSyncedObjectId());
        return new ClientSetup(stageName, title, controlled, reader.ReadSyncedObjectId());
    }

    private void OnClientStartStage(ClientSetup setup)
    {
        ClientStageSetup(setup);
        CurrentState = State.None;
        DropTargetIndicator();
    }

    private void ClientStageSetup(ClientSetup setup)
    {
        _clientSetup = setup;
        _title = setup.Title;
        // Must be set before ChangeActors, because MatchWithStage looks the characters up in the
        // current stage.
        _currentStage = FindStage(setup.StageName);
        // Null while the boss has no replica here; OnReplicaSpawned then fills it in.
        PrimaryEnemy = _levelGo.FindSyncedObjectWithId<CharacterGo>(setup.MainActorSid);
        ChangeActors([
            .. setup
                .ControlledCharacters.Select(_levelGo.FindSyncedObjectWithId<CharacterGo>)
                .Select(MatchWithStage)
                .OfType<ControlledCharacter>(),
        ]);
    }

    private ControlledCharacter? MatchWithStage(CharacterGo? character) =>
        Exists(character) && _currentStage?.Characters?.FirstOrDefault(def => def.TiledName == character.InstanceName) is { } def
            ? new ControlledCharacter(character, def)
            : null;

    private void OnClientEndStage()
    {
        // From here on OnReplicaSpawned ignores new replicas. The actors and _currentStage stay
        // until the next stage or the end of the fight, so characters that carry over keep their
        // attacks.
        _clientSetup = null;
        CurrentState = State.None;
        HideStage();
    }

    private void OnClientCompleteFight(List<StagedFightResult> results)
    {
        ChangeActors([]);
        DropTargetIndicator();
        _currentStage = null;
        CurrentState = State.Finished;
        _levelGo.GameMode.SetStagedFightResultsCache(results, "GameServer reported fight completed");
    }
}
