/*
 * Runs the battle's phases as a state machine on the server and lets clients follow. The server
 * changes phase through RequestPhase, or in Update when Preparing or Completed has used up its
 * time. All changes go through SetPhase, which stores the phase, tells GameMode and then LevelGo,
 * and resets the timers. Clients keep what they receive in ClientsShadowedServerPhase and apply it
 * only after OnClientReady.
 */
using Network;

/// <summary>The phases of a battle. The server decides each change; a client follows once it has reported ready.</summary>
public sealed class LevelPhase(LevelGo level)
{
    public enum Phase
    {
        Starting = 0,
        Preparing = 1,
        Running = 2,
        Intermission = 3,
        GameOver = 4,
        Completed = 5,
        Done = 6,
    }

    private readonly LevelGo _levelGo = level;
    /// <summary>
    /// Runs on by itself between updates, so a client's countdown moves in every frame and not only
    /// when a packet arrives.
    /// </summary>
    private ReplicatedTimer _clientTimer = NewClientTimer(0);
    private bool _hasReceivedReady;

    public Phase CurrentPhase { get; private set; }

    /// <summary>On a client: the phase last received.</summary>
    public Phase ClientsShadowedServerPhase { get; private set; }

    /// <summary>Unscaled seconds since the last change; on a client the value last received.</summary>
    public float CurrentTimer { get; private set; }
    public float TotalPreparePhaseTime { get; private set; } = 1;
    public float TotalCompletedPhaseTime { get; private set; } = 2;

    public float ClientTimer
    {
        get
        {
            _levelGo.AssertIsClient();
            return _clientTimer.Value;
        }
    }

    public static bool IsSoftPausePhase(Phase phase) => phase != Phase.Running;

    public bool IsCurrentPhaseSoftPause() => IsSoftPausePhase(CurrentPhase);

    public void SetPreparePhaseTime(float time) => TotalPreparePhaseTime = time;

    public void SetCompletedPhaseTime(float time) => TotalCompletedPhaseTime = time;

    public void RequestPhase(Phase newPhase)
    {
        _levelGo.AssertIsServer();
        SetPhase(newPhase);
    }

    public void OnClientReady()
    {
        _levelGo.AssertIsClient();
        _hasReceivedReady = true;
        // Catches up in one step: a client that joins in mid-battle goes from Starting straight to
        // Running. If the server is still in Starting, the next change comes through UnpackUpdate.
        if (CurrentPhase == Phase.Starting && ClientsShadowedServerPhase != Phase.Starting)
            SetPhase(ClientsShadowedServerPhase);
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        // A client only moves its displayed time and never changes phase on its own.
        if (_levelGo.IsClient)
        {
            _clientTimer.Tick(Clock.UnscaledDelta);
            return;
        }
        // Unscaled time goes on even while a hard pause holds the time scale at 0.
        CurrentTimer += Clock.UnscaledDelta;
        if (CurrentPhase == Phase.Preparing && CurrentTimer >= TotalPreparePhaseTime)
            SetPhase(Phase.Running);
        else if (CurrentPhase == Phase.Completed && CurrentTimer >= TotalCompletedPhaseTime)
            SetPhase(Phase.Done);
    }

    public void PackSpawn(TypedBinaryWriter w)
    {
        w.WriteByte((byte)CurrentPhase, true);
        w.WriteFloat(CurrentTimer);
    }

    public void UnpackSpawn(TypedBinaryReader r)
    {
        ClientsShadowedServerPhase = Checked((Phase)r.ReadByte());
        CurrentTimer = r.ReadFloat();
        _clientTimer = NewClientTimer(CurrentTimer);
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteByte((byte)CurrentPhase, true);
        // The time follows only during Preparing. The reader decides by the phase it has just read
        // whether a float comes next, so both conditions must stay the same.
        if (CurrentPhase == Phase.Preparing)
            w.WriteFloat(CurrentTimer);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        ClientsShadowedServerPhase = Checked((Phase)r.ReadByte());
        if (ClientsShadowedServerPhase == Phase.Preparing)
        {
            CurrentTimer = r.ReadFloat();
            _clientTimer.SetRabbitValue(CurrentTimer);
        }
        // Only the latest phase counts. If the server goes from Running to GameOver and back
        // between two updates, the client notices nothing.
        if (_hasReceivedReady && ClientsShadowedServerPhase != CurrentPhase)
            SetPhase(ClientsShadowedServerPhase);
    }

    private void SetPhase(Phase newPhase)
    {
        Checked(newPhase);
        var from = CurrentPhase;
        var side = _levelGo.IsServer ? "[Server]" : _levelGo.LevelScene.RootTransform.Object.Name;
        Log.LevelPhase.Log($"{side} Changing level phase from {from} to {newPhase}");
        // An unlisted change is logged and still carried out. Clients aren't checked, since they
        // may skip phases when they catch up.
        if (_levelGo.IsServer && !IsAllowed(from, newPhase))
            Log.LevelPhase.Error($"{side} Invalid state transition! From {from} to {newPhase}");
        // Stored before the two calls, so both see the new phase as current. The timers are reset
        // only after them, so during the calls CurrentTimer still holds the old time.
        CurrentPhase = newPhase;
        _levelGo.GameMode.OnGamePhaseChange(from, newPhase);
        _levelGo.OnGamePhaseChange(from, newPhase);

        // A client that joins during the countdown goes on from the server's time.
        if (_levelGo.IsServer || newPhase != Phase.Preparing)
        {
            CurrentTimer = 0;
            _clientTimer = NewClientTimer(0);
        }
        else
        {
            // With 3 seconds of the countdown already received, the display starts at 3 and not at
            // 0.
            _clientTimer = NewClientTimer(CurrentTimer);
        }
    }

    /// <summary>
    /// Starting may lead anywhere and Done nowhere. A phase can't follow itself, apart from
    /// Starting: Running to Running is refused.
    /// </summary>
    private static bool IsAllowed(Phase from, Phase to) =>
        (from, to)
            is
                (Phase.Starting, _)
                or
                (Phase.Preparing, Phase.Running or Phase.Completed)
                or
                (Phase.Running, Phase.Intermission or Phase.GameOver or Phase.Completed)
                or
                (Phase.Intermission, Phase.Running or Phase.GameOver or Phase.Completed)
                or
                (Phase.GameOver, Phase.Running or Phase.Completed)
                or
                (Phase.Completed, Phase.Done);

    /// <summary>
    /// Stops an undefined value, such as a received byte 7, before it is stored as a phase.
    /// </summary>
    private static Phase Checked(Phase newPhase) =>
        Enum.IsDefined(newPhase) ? newPhase : throw new ArgumentOutOfRangeException(nameof(newPhase), newPhase, null);

    private static ReplicatedTimer NewClientTimer(float start) => new(0.05f, start, float.PositiveInfinity);
}
