/*
 * Carries out one action at a time, either at once or as a timed drag. RunBotAction sets up the
 * run state, Update starts the drag and moves it along a path, and Tick counts the time down, then
 * executes or cancels. The path is a list of points with matching time stamps, both read through
 * one index. Each step branches to a server or a client version, and ResetRunState must come last
 * because those versions read the running action and hero.
 */
using CharacterAssets;
using static Bots.BotAction;

namespace Bots;

/// <summary>Turns a bot's action into the input that a person would have given, so that the battle can't tell the two apart.</summary>
public sealed partial class BotActionRunner(PlayerGo player)
{
    private const float StraightDragTime = 0.2f;

    private readonly PlayerGo _player = player;
    private readonly List<Vec2> _pathPoints = [];

    /// <summary>For each point, the value of <see cref="_timer"/> at which the drag reaches it.</summary>
    private readonly List<float> _pathTimeStamps = [];
    private bool _spoofMirror;
    private bool _isRunning;
    private RunParams _runParams = RunParams.instantaneous;
    private CharacterGo? _hero;
    /// <summary>
    /// Seconds left until the action is executed. It counts down, so later points on the path have
    /// smaller time stamps.
    /// </summary>
    private float _timer;
    private bool _dragStarted;
    private Vec2 _pathStart;
    private float _timerAtDragStart;
    private int _pathIdx;
    private BotAction _action;

    public bool IsRunning => _isRunning;

    /// <summary>The card of the running action; none while a hero's special is dragged.</summary>
    private NewSpellAsset? DraggedSpell => _action.Action == ActionType.CastSpell ? _player.GetAssignedSpell(_action.SpellIndex) : null;

    public bool IsRunningActionOfType(ActionType type) => _isRunning && !_action.IsNone() && _action.Action == type;

    /// <summary>Does nothing while another action runs.</summary>
    public void RunBotAction(BotAction action, RunParams? runParams)
    {
        // The methods that create the parameters return null for action types they don't handle,
        // and such an action is dropped here.
        if (_isRunning || action.IsNone() || runParams is null)
            return;
        _spoofMirror = _player.IsServer && _player.LevelScene.GameMode.GetMirrorWorld(_player.Team);
        // Leaves _isRunning false, so another action may follow immediately.
        if (runParams.type == RunType.Instantaneous)
            ExecuteBotAction(action, instantaneous: true);
        else
            SetUpRunState(action, runParams);
    }

    public void CancelIfRunning()
    {
        if (!_isRunning)
            return;
        CancelBotAction();
        ResetRunState();
    }

    public void Tick()
    {
        if (!_isRunning)
            return;
        _timer -= Ticker.Dt.Fixed;
        // Checked before the timer, so an action that falls due in the very step in which the
        // battle ends is cancelled and not executed.
        if (!MayGoOn())
            CancelIfRunning();
        else if (_timer <= 0)
        {
            ExecuteBotAction(_action, instantaneous: false);
            ResetRunState();
        }
    }

    public void Update()
    {
        if (!_isRunning)
            return;
        if (!_dragStarted)
        {
            StartDrag();
            // Set even if StartDrag found nothing to drag, so the start is tried only once per
            // action.
            _dragStarted = true;
        }
        // Passes at most one point per Update. On the server these are the only moves, so the
        // number of points limits the commands; a client also fills the frames in between for a
        // smooth drag.
        if (_pathIdx < _pathPoints.Count && _timer <= _pathTimeStamps[_pathIdx])
            MoveDrag(_pathPoints[_pathIdx++]);
        else if (_player.IsClient && _pathPoints.Count > 0)
            MoveDrag(PositionBetweenPoints());
    }

    public string GetLogString(BotAction action)
    {
        var subject = action.Action switch
        {
            ActionType.HeroSpecialAbility => $", Hero SID={action.Hero}",
            ActionType.CastSpell => $", Spell={_player.GetAssignedSpell(action.SpellIndex)?.Def.Id}",
            _ => "",
        };
        var target = action.TargetCharacter is { } c ? $"{c.TypeId} (SID {c.SyncedObjectId})" : action.TargetPosition.ToString();
        return $"Player SID={_player.SyncedObjectId}, type={action.Action}{subject}, Target={target}";
    }

    private CharacterGo? FindHero(BotAction action) =>
        _player.Squad.Members.FirstOrDefault(hero => Exists(hero) && hero.SyncedObjectId == action.Hero);

    private void SetUpRunState(BotAction action, RunParams runParams)
    {
        _runParams = runParams;
        _action = action;
        _isRunning = true;
        // The whole duration, including any hover. Ticks before the first Update already use some
        // of it up, so StartDrag notes what is left.
        _timer = Rng.Range(runParams.minRunTime, runParams.maxRunTime);
        if (action.Action == ActionType.HeroSpecialAbility)
            _hero = FindHero(action);
    }

    private void ResetRunState()
    {
        _isRunning = false;
        _action = None;
        _timer = 0;
        _hero = null;
        // SetUpPathPoints only appends, so leftovers would become the start of the next drag's
        // path.
        _pathPoints.Clear();
        _pathTimeStamps.Clear();
        _pathIdx = 0;
        _dragStarted = false;
        _pathStart = Vec2.Zero;
        _timerAtDragStart = 0;
    }

    private bool MayGoOn()
    {
        // Only a hero's special depends on its hero; a spell goes on whatever happens to the
        // squad.
        if (
            _action.Action == ActionType.HeroSpecialAbility
            && !(Exists(_hero) && _hero.IsActiveAndNotDead() && _player.CanUseSpecial(_hero))
        )
            return false;
        var mode = _player.LevelScene.GameMode;
        return !_player.IsPaused
            && mode.LevelPhase.CurrentPhase == LevelPhase.Phase.Running
            && !mode.IsGameOver
            && (_player.IsServer || ClientMayAct());
    }

    private void StartDrag()
    {
        if ((_player.IsServer ? StartServerDrag() : StartClientDrag()) is not { } start)
            return;
        _pathStart = start;
        _timerAtDragStart = _timer;
        SetUpPathPoints();
    }

    private void SetUpPathPoints()
    {
        var target = _action.GetTargetPosition();
        if (_runParams.type == RunType.StraightToTarget)
        {
            _pathPoints.AddRange(_pathStart, target);
            // With 1.2 s left the stamps are 1.2 and 1.0: the drag reaches the target after 0.2 s
            // and stays on it for the last second.
            _pathTimeStamps.AddRange(_timer, _timer - StraightDragTime);
            return;
        }
        var count = _runParams.numPoints;
        var way = target - _pathStart;
        // Half the distance between two points, scaled by the fuzziness. A way of 10 with 5 points
        // and a fuzziness of 0.5 gives 10 / 10 * 0.5 = 0.5.
        var maxOffset = way.Length / (2 * count) * _runParams.fuzziness;
        for (var i = 0; i < count; i++)
        {
            var share = (i + 1f) / count;
            // The last point gets no offset, so the path ends exactly on the target.
            var offset = i < count - 1 ? Rng.PointInCircle() * maxOffset : Vec2.Zero;
            _pathPoints.Add(_pathStart + way * share + offset);
            // A power above 1 makes the drag fast at first and slow near the target. With 0.9 s
            // left, a hover of 0.1 and a power of 2, the halfway point is due at 0.9 - 0.8 * 0.25
            // = 0.7 and the last at 0.1.
            _pathTimeStamps.Add(_timer - (_timer - _runParams.hoverTime) * MathF.Pow(share, _runParams.timePower));
        }
    }

    /// <summary>After the last point the drag follows the target, which may have moved on.</summary>
    private Vec2 PositionBetweenPoints()
    {
        var (from, fromTime) = _pathIdx == 0 ? (_pathStart, _timerAtDragStart) : (_pathPoints[_pathIdx - 1], _pathTimeStamps[_pathIdx - 1]);
        var (to, toTime) =
            _pathIdx < _pathPoints.Count ? (_pathPoints[_pathIdx], _pathTimeStamps[_pathIdx]) : (_action.GetTargetPosition(), 0);
        // Both differences are negative because time counts down: from 1.0 to 0.8 with the timer
        // at 0.9 gives -0.1 / -0.2 = 0.5. Equal stamps, as after the last point with no hover,
        // would divide by zero, so the drag then stays at its starting point.
        return Vec2.Lerp(from, to, fromTime == toTime ? 0 : Math.Clamp((_timer - fromTime) / (toTime - fromTime), 0, 1));
    }

    private void MoveDrag(Vec2 position)
    {
        if (_player.IsServer)
            MoveServerDrag(position);
        else
            MoveClientDrag(position);
    }

    private void ExecuteBotAction(BotAction action, bool instantaneous)
    {
        if (_player.IsServer)
            ExecuteServerBotAction(action, instantaneous);
        else
            ExecuteClientBotAction(action, instantaneous);
    }

    private void CancelBotAction()
    {
        // On the server a cancel is the end command alone; without a use command after it, nothing
        // is cast.
        if (_player.IsClient)
            CancelClientDrag();
        else
            ExecuteServerBotAction(_action.Action == ActionType.CastSpell ? _player.GetSpellDragEndCmd() : _player.GetPortraitDragEndCmd());
    }
}
