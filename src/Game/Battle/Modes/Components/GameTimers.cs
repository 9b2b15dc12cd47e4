/*
 * Keeps the battle clock on the server and a ReplicatedTimer following it on clients.
 * SetupTimerRules picks the rules and, on the server, the range; the change from Preparing to
 * Running starts the clock, and Update then moves it by frame time. GameModeRunningTime is
 * separate and grows by fixed steps in Tick. PackUpdate always sends the clock's value, but its
 * range and play state only after a change. The direction follows from start and target, so time
 * comparisons go through HasReached.
 */
using Network;
using Phase = LevelPhase.Phase;

/// <summary>The battle's clock, which counts from a start towards a target time, up or down. Clients run a smoothed copy of the server's.</summary>
public sealed partial class GameTimers(GameModeBase gameMode, GameTimerRulesDef[] timerRules) : GameModeComponent(gameMode)
{
    public enum PlayState : uint
    {
        Paused = 0,
        Playing = 1,
    }

    private const float SmoothingThreshold = 0.05f;

    private readonly GameTimerRulesDef[] _timerRules = timerRules;
    private GameTimerRulesDef? _chosenRules;
    private PlayState _gameModeTimerState = PlayState.Playing;
    private float _serverGameModeTimer;
    /// <summary>
    /// Bonus time granted since the last PackUpdate, which sends and clears it.
    /// </summary>
    private float _serverGameModeTimeBonus;
    /// <summary>
    /// The client clock's value before the current frame's step; warnings compare it with the new
    /// value.
    /// </summary>
    private float _clientPrevTimerValue;
    private float _startTime;
    /// <summary>
    /// Until a range is set, the clock counts up from 0 and never reaches its target.
    /// </summary>
    private float _targetTime = float.PositiveInfinity;
    private bool _syncStateChangeToClient;
    private bool _showTimer;

    /// <summary>Seconds of unpaused steps.</summary>
    public float GameModeRunningTime { get; private set; }

    /// <summary>Null on the server.</summary>
    public ReplicatedTimer? ClientGameModeTimer { get; private set; }
    /// <summary>
    /// Equal start and target count as up, so such a clock has reached its target from the start.
    /// </summary>
    public bool CountsUp => _startTime <= _targetTime;
    public bool CountsDown => !CountsUp;

    public void SetupTimerRules()
    {
        // The first rules that apply win, so their order in the array matters. Clients choose
        // rules as well, for their display, but receive the range from the server. A negative
        // start or target leaves the current range alone.
        _chosenRules = Array.Find(_timerRules, TimerRulesApply);
        if (_levelGo.IsServer && _chosenRules is { StartTime: >= 0, TargetTime: >= 0 })
            SetServerStartAndTargetTime(_chosenRules.StartTime, _chosenRules.TargetTime, true, "Set up timer rules");
    }

    public bool TimerRulesApply(GameTimerRulesDef rules)
    {
        var scene = _levelGo.LevelScene;
        // A flag that is false only rules out its own kind of scene.
        return (rules.AppliesForLocalServer || !scene.IsEmbeddedServer)
            && (rules.AppliesForServerInCloud || !scene.IsRemoteServer)
            && (rules.AppliesForObserver || scene is not IClientLevelScene { IsObserver: true });
    }

    /// <summary>
    /// Without resetTimer the clock keeps its value but may turn around: at 20 in a range from 0 to
    /// 60, a new range from 90 to 0 makes it count down from 20.
    /// </summary>
    public void SetServerStartAndTargetTime(float startTime, float targetTime, bool resetTimer, string debugReason)
    {
        _levelGo.AssertIsServer();
        Log.GameTime.LogFormat(
            "Setting game timer because '{0}', startTime={1}, targetTime={2}, resetTimer={3}",
            debugReason,
            startTime,
            targetTime,
            resetTimer
        );
        _startTime = startTime;
        _targetTime = targetTime;
        if (resetTimer)
            _serverGameModeTimer = startTime;
        _syncStateChangeToClient = true;
    }

    public bool CheckTimesUp()
    {
        _levelGo.AssertIsServer();
        return _chosenRules is { EnableTimesUp: true } && HasReached(_serverGameModeTimer, _targetTime);
    }

    public bool RestrictContinueFromGameover()
    {
        _levelGo.AssertIsServer();
        // A negative limit switches the restriction off. On a countdown from 100 with a limit of
        // 30, it holds from 30 downwards.
        return _chosenRules is { DisableGameoverContinueTime: >= 0 and var limit } && HasReached(_serverGameModeTimer, limit);
    }

    public void ApplyBonusTime(float bonus)
    {
        _levelGo.AssertIsServer();
        _serverGameModeTimer += bonus;
        // Recorded separately as well, because clients apply a bonus through AddTime and don't
        // treat it as drift of the server's clock.
        _serverGameModeTimeBonus += bonus;
    }

    public void SetGameModeTimerState(PlayState state)
    {
        // Or-ing keeps an earlier change pending, for instance a new range set just before a call
        // that leaves the state as it was.
        _syncStateChangeToClient |= state != _gameModeTimerState;
        _gameModeTimerState = state;
    }

    public void PauseServerTimer(string debugReason) => SetServerState(PlayState.Paused, "Pausing", debugReason);

    public void ResumeServerTimer(string debugReason) => SetServerState(PlayState.Playing, "Resuming", debugReason);

    /// <summary>
    /// True when the step from time0 to time1 passes or touches the threshold in the clock's
    /// direction. Counting up, 9.9 to 10.1 crosses 10, but 10.1 to 9.9 doesn't; a clock that stands
    /// still crosses nothing.
    /// </summary>
    public bool TimerCrossedThreshold(float time0, float time1, float threshold) =>
        time0 != time1 && HasReached(time1, threshold) && HasReached(threshold, time0);

    public override void OnGamePhaseChange(Phase fromPhase, Phase toPhase)
    {
        if (fromPhase != Phase.Preparing || toPhase != Phase.Running)
            return;
        if (_levelGo.IsClient)
        {
            ClientGameModeTimer = new ReplicatedTimer(SmoothingThreshold, _startTime, _targetTime);
            return;
        }
        GameModeRunningTime = 0;
        // Update doesn't look at the phase, so this discards any time the clock gathered before
        // the battle began.
        _serverGameModeTimer = _startTime;
    }

    /// <summary>
    /// An overload, not an override: the mode has to call it with the pause mode, as the
    /// parameterless Tick does nothing here.
    /// </summary>
    public void Tick(LevelGo.PauseMode pauseMode)
    {
        if (_levelGo.IsServer && pauseMode == LevelGo.PauseMode.NotPaused)
            GameModeRunningTime += Ticker.Dt.Fixed;
    }

    public void Update(LevelGo.PauseMode pauseMode)
    {
        // A Paused state stops the clock in every case, while a paused level stops it unless the
        // rules ignore the pause mode. Without rules the pause mode is respected and time is
        // scaled.
        var running =
            _gameModeTimerState == PlayState.Playing
            && (pauseMode == LevelGo.PauseMode.NotPaused || _chosenRules is { RespectPauseMode: false });
        var delta = _chosenRules is { RespectTimeScaling: false } ? Clock.UnscaledDelta : Clock.Delta;
        if (running && _levelGo.IsServer)
            _serverGameModeTimer += CountsUp ? delta : -delta;
        if (ClientGameModeTimer is not { } timer)
            return;
        // Also while the clock stands still, so that a warning it has just passed isn't shown again in every frame.
        _clientPrevTimerValue = timer.Value;
        if (running)
            timer.Tick(delta);
        UpdateDisplay(timer.Value);
    }

    public override void PackSpawn(TypedBinaryWriter writer)
    {
        writer.WriteFloat(_serverGameModeTimer);
        writer.WriteFloat(GameModeRunningTime);
        PackState(writer);
    }

    public override void UnpackSpawn(TypedBinaryReader reader)
    {
        _serverGameModeTimer = reader.ReadFloat();
        GameModeRunningTime = reader.ReadFloat();
        // Must come before the lines below, which use the range it reads.
        UnpackState(reader);
        ClientGameModeTimer?.Reset(_startTime, _targetTime);
        ClientGameModeTimer?.SkipTo(_serverGameModeTimer);
        ClientGameModeTimer ??= new ReplicatedTimer(SmoothingThreshold, _startTime, _targetTime);
    }

    public override void PackUpdate(TypedBinaryWriter writer)
    {
        writer.WriteFloat(_serverGameModeTimer);
        writer.WriteFloat(_serverGameModeTimeBonus);
        writer.WriteFloat(GameModeRunningTime);
        writer.WriteBool(_syncStateChangeToClient);
        if (_syncStateChangeToClient)
            PackState(writer);
        // Bonus and flag cover the time since the previous call, so one packed message has to
        // serve all receivers; a second call would no longer contain them.
        _serverGameModeTimeBonus = 0;
        _syncStateChangeToClient = false;
    }

    public override void UnpackUpdate(TypedBinaryReader reader)
    {
        _serverGameModeTimer = reader.ReadFloat();
        // Read even when a state change makes it unneeded, to keep the stream in step.
        var bonus = reader.ReadFloat();
        GameModeRunningTime = reader.ReadFloat();
        if (reader.ReadBool())
        {
            UnpackState(reader);
            ClientGameModeTimer?.Reset(_startTime, _targetTime);
            return;
        }
        // The server's clock already holds the bonus: adding it after a snap would count it twice.
        ClientGameModeTimer?.AddTime(bonus);
        ClientGameModeTimer?.SetRabbitValue(_serverGameModeTimer);
    }

    private bool HasReached(float value, float mark) => CountsUp ? value >= mark : value <= mark;

    private void SetServerState(PlayState state, string verb, string debugReason)
    {
        _levelGo.AssertIsServer();
        Log.GameTime.Log($"{verb} game timer because '{debugReason}'");
        SetGameModeTimerState(state);
    }

    private void PackState(TypedBinaryWriter writer)
    {
        writer.WriteFloat(_startTime);
        writer.WriteFloat(_targetTime);
        writer.WriteUInt((uint)_gameModeTimerState);
    }

    private void UnpackState(TypedBinaryReader reader)
    {
        _startTime = reader.ReadFloat();
        _targetTime = reader.ReadFloat();
        _gameModeTimerState = (PlayState)reader.ReadUInt();
    }
}
