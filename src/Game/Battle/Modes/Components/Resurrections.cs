/*
 * Takes a dead hero from OnCharacterDied, which starts a wait, to Revive, which checks the limits,
 * counts the revival and puts the hero back on the map. Tick advances the waits and, with
 * AutoResurrect, revives heroes whose wait is over; otherwise they stay listed until
 * OnManualResurrect or Cancel. PackUpdate sends the waits and both counters. Clients mirror the
 * waits in smoothed entries, from which progress and the revive state are read.
 */
using Network;
using static CombatMaths;
using Charge = ResurrectionDef.ResurrectionChargeBehaviour;

/// <summary>Brings dead heroes back after a wait, by themselves or when their player asks, within limits per hero and per team.</summary>
public sealed class Resurrections(GameModeBase gameMode, ResurrectionDef def) : GameModeComponent(gameMode)
{
    private sealed class ServerEntry(CharacterGo character, float resurrectTime)
    {
        public readonly CharacterGo Character = character;
        public readonly float ResurrectTime = resurrectTime;
        public float Timer;

        /// <summary>
        /// The first branch caps progress at 1 and also avoids dividing by a zero wait. 3 seconds
        /// of 12 give 0.25.
        /// </summary>
        public float Progress => Timer >= ResurrectTime ? 1 : Timer / ResurrectTime;
    }

    private sealed class ClientEntry(float resurrectTime)
    {
        public readonly ReplicatedTimer ReplicatedValue = new(0.05f, 0, resurrectTime);

        /// <summary>This client has asked for the revival.</summary>
        public bool IsReviving;

        public float Progress => resurrectTime > 0 ? ReplicatedValue.Progress : 1;
    }

    private readonly ResurrectionDef _def = def;
    private readonly OrderedDictionary<SyncedObjectId, ServerEntry> _serverResurrectionTimers = [];
    /// <summary>
    /// Revivals used so far by each hero, not deaths. The count also selects the next waiting time.
    /// </summary>
    private readonly OrderedDictionary<SyncedObjectId, int> _resurrectionCounters = [];
    private readonly OrderedDictionary<TeamId, int> _teamResurrectionCounters = [];
    private readonly Dictionary<SyncedObjectId, ClientEntry> _clientTimers = [];
    /// <summary>
    /// Scratch list of the heroes whose wait ended in the current Tick; it carries nothing from one
    /// call to the next.
    /// </summary>
    private readonly List<CharacterGo> _reusableResurrectionList = [];
    private readonly List<SyncedObjectId> _reusableUntouchedList = [];

    public bool UsesAutoResurrect => _def.AutoResurrect;

    /// <summary>Negative when there is no limit.</summary>
    public int GetTeamResurrectionsLeft(TeamId team) => _def.ResurrectionsPerTeam - _teamResurrectionCounters.GetValueOrDefault(team);

    /// <summary>Negative when there is no limit.</summary>
    public int GetCharacterResurrectionsLeft(CharacterGo character) =>
        _def.MaxResurrections - _resurrectionCounters.GetValueOrDefault(character.SyncedObjectId);

    /// <summary>From 0 to 1; 0 for a hero who isn't waiting.</summary>
    public float GetResurrectProgress(SyncedObjectId sid) =>
        _serverResurrectionTimers.GetValueOrDefault(sid)?.Progress ?? _clientTimers.GetValueOrDefault(sid)?.Progress ?? 0;

    /// <summary>
    /// Only client entries carry a revive request, so on the server this comes down to a finished
    /// wait.
    /// </summary>
    public bool CanHeroRevive(SyncedObjectId sid) => GetResurrectProgress(sid) >= 1 && !IsHeroReviving(sid);

    /// <summary>
    /// A request made too early stays set but counts only when progress reaches 1.
    /// </summary>
    public bool IsHeroReviving(SyncedObjectId sid) => _clientTimers.GetValueOrDefault(sid) is { IsReviving: true, Progress: >= 1 };

    /// <summary>
    /// Ignored for a hero without a client entry. The mark vanishes with the entry once the server
    /// no longer lists the wait.
    /// </summary>
    public void SetHeroReviving(SyncedObjectId sid) => _clientTimers.GetValueOrDefault(sid)?.IsReviving = true;

    public void OnCharacterDied(CharacterGo? charGo)
    {
        _levelGo.AssertIsServer();
        if (!Exists(charGo) || !charGo.IsPlayerControlled)
            return;
        var sid = charGo.SyncedObjectId;
        if (_serverResurrectionTimers.ContainsKey(sid))
        {
            Log.GameMode.Error($"A dead character with SID {sid} wanted to be added twice to the resurrection list");
            return;
        }
        // A hero without revivals left gets no entry, so his progress stays 0 and a manual request
        // is refused.
        if (!HasRevivalLeft(charGo))
            return;
        if (_def.ResurrectionTime is not { Length: > 0 } times)
        {
            Log.GameMode.Error("The rules allow resurrections but give no ResurrectionTime");
            return;
        }
        // The last time repeats when the list runs out: with 5, 10 and 20 seconds, the first wait
        // is 5, the second 10, and the third and all later ones 20.
        _serverResurrectionTimers[sid] = new ServerEntry(
            charGo,
            times[Math.Min(_resurrectionCounters.GetValueOrDefault(sid), times.Length - 1)]
        );
    }

    public void OnManualResurrect(CharacterGo charGo)
    {
        _levelGo.AssertIsServer();
        // The server checks its own timer, so a request that arrives before the wait is over
        // changes nothing.
        if (!CanHeroRevive(charGo.SyncedObjectId))
            return;
        _serverResurrectionTimers.Remove(charGo.SyncedObjectId);
        Revive(charGo);
    }

    /// <summary>Drops the wait of a hero who is revived by other means.</summary>
    public void Cancel(CharacterGo hero) => _serverResurrectionTimers.Remove(hero.SyncedObjectId);

    public void Revive(CharacterGo character)
    {
        _levelGo.AssertIsServer();
        // Checked again because heroes of one team can become ready in the same tick. With one
        // team revival left, the first in the list takes it and the second is refused.
        if (!HasRevivalLeft(character))
            return;
        _teamResurrectionCounters[character.Team] = _teamResurrectionCounters.GetValueOrDefault(character.Team) + 1;
        _resurrectionCounters[character.SyncedObjectId] = _resurrectionCounters.GetValueOrDefault(character.SyncedObjectId) + 1;
        // The hero's own position serves as the search's input and as the starting value of its
        // result.
        var position = character.Position;
        _gameMode.PickRandomRespawnPoint(character.Team, position, ref position);
        character.Revive(position, true);
        // The revived face up the map, and those of the upper side would first have to turn around.
        character.SetAngle(MathTools.AngleTowardsX(_gameMode.GetTeamDirectionVector(character.Team)) * MathTools.RadToDeg);
        SetHeroChargeAfterResurrection(character);
    }

    /// <summary>
    /// The keep and highest modes read the hero's present charge, so they depend on what it is when
    /// this is called. With a ResurrectionCharge of 0.5, the highest mode turns 0.3 into 0.5 and
    /// leaves 0.8 alone.
    /// </summary>
    public void SetHeroChargeAfterResurrection(CharacterGo hero) =>
        hero.SetChargeNormalised(
            _def.ResurrectionChargeMode switch
            {
                Charge.Disabled or Charge.ReviveClearCharge => 0,
                Charge.ReviveKeepCharge => hero.ChargeNormalised,
                Charge.ReviveFixedCharge => _def.ResurrectionCharge,
                Charge.ReviveHighestCharge => MathF.Max(hero.ChargeNormalised, _def.ResurrectionCharge),
                _ => throw new ArgumentOutOfRangeException(nameof(hero), _def.ResurrectionChargeMode, null),
            }
        );

    public override void Tick()
    {
        foreach (var entry in _clientTimers.Values)
            entry.ReplicatedValue.Tick(Ticker.Dt.Fixed);
        _reusableResurrectionList.Clear();
        for (var i = 0; i < _serverResurrectionTimers.Count; i++)
        {
            // Stepping i back keeps the entry that moves into the freed place from missing this
            // tick.
            if (!TickEntry(_serverResurrectionTimers.GetAt(i).Value))
                _serverResurrectionTimers.RemoveAt(i--);
        }
        // Revived only after the loop, so that nothing a revival sets off can change the table
        // while it is being indexed.
        foreach (var hero in _reusableResurrectionList)
            Revive(hero);
    }

    public override void PackUpdate(TypedBinaryWriter writer)
    {
        PackTable(
            writer,
            _serverResurrectionTimers,
            static (w, sid, entry) =>
            {
                w.WriteSyncedObjectId(sid);
                w.WriteFloat(entry.Timer);
                w.WriteFloat(entry.ResurrectTime);
            }
        );
        PackTeamCounts(writer, _teamResurrectionCounters);
        PackTable(
            writer,
            _resurrectionCounters,
            static (w, sid, count) =>
            {
                w.WriteSyncedObjectId(sid);
                w.WriteUInt(count);
            }
        );
    }

    public override void UnpackUpdate(TypedBinaryReader reader)
    {
        _reusableUntouchedList.Clear();
        // Starts with all known waits and loses each one the message mentions. Those left over
        // have ended on the server and are removed below.
        _reusableUntouchedList.AddRange(_clientTimers.Keys);
        for (var left = reader.ReadByte(); left > 0; left--)
        {
            var sid = reader.ReadSyncedObjectId();
            var timer = reader.ReadFloat();
            var resurrectTime = reader.ReadFloat();
            // Only an unknown hero gets a new entry; a known one keeps its smoothing and its
            // revive request.
            if (!_reusableUntouchedList.Remove(sid))
                _clientTimers[sid] = new ClientEntry(resurrectTime);
            _clientTimers[sid].ReplicatedValue.SetRabbitValue(timer);
        }
        foreach (var sid in _reusableUntouchedList)
            _clientTimers.Remove(sid);
        UnpackTeamCounts(reader, _teamResurrectionCounters);
        _resurrectionCounters.Clear();
        for (var left = reader.ReadByte(); left > 0; left--)
            _resurrectionCounters[reader.ReadSyncedObjectId()] = (int)reader.ReadUInt();
    }

    /// <summary>Returns whether the hero is still waiting.</summary>
    private bool TickEntry(ServerEntry entry)
    {
        entry.Timer += Ticker.Dt.Fixed;
        if (entry.Progress < 1)
            return true;
        // The team's revivals may have run out during the wait, and then the entry is dropped. The
        // hero's own limit was checked at death and is checked again in Revive.
        if (!TeamHasRevivalLeft(entry.Character.Team))
            return false;
        if (!Exists(entry.Character))
        {
            Log.GameMode.Error("A character was destroyed before it could be respawned");
            return false;
        }
        if (_def.AutoResurrect)
            _reusableResurrectionList.Add(entry.Character);
        // Without AutoResurrect the finished entry stays, so clients keep receiving full progress
        // and the player can still ask.
        return !_def.AutoResurrect;
    }

    /// <summary>
    /// A negative limit means no limit, while 0 allows no revival at all. With MaxResurrections at
    /// 2, a hero revived twice has 0 left and stays dead.
    /// </summary>
    private bool HasRevivalLeft(CharacterGo character) =>
        (_def.MaxResurrections < 0 || GetCharacterResurrectionsLeft(character) > 0) && TeamHasRevivalLeft(character.Team);

    private bool TeamHasRevivalLeft(TeamId team) => _def.ResurrectionsPerTeam < 0 || GetTeamResurrectionsLeft(team) > 0;
}
