/*
 * Moves a character towards target points over time, on server and client alike. The Trigger
 * methods run on the server: TryCreatePull takes a remote-control ticket, OnPullStarted traces for
 * obstacles and may switch off collision, and the pull waits in a pending list or flag until
 * PackUpdate writes it. UnpackUpdate adds it on the client under the fixed client ticket. From
 * then on Tick advances the timers, Move steps the character through its RemoteControl component,
 * and OnPullEnded gives back the ticket and the collision. On the server a started pull must
 * therefore end through OnPullEnded.
 */
using Network;
using TraceType = SimpleCollision.CharacterCharacterCollisionTraceType;

/// <summary>
/// Drags the character towards points: any number of regular pulls, and one top-priority pull that overrides them. The server sends
/// each pull once; after that both sides run it on their own.
/// </summary>
public sealed partial class PullComponent(CharacterGo character) : CharacterComponentBase(character)
{
    public sealed record CollisionParams(
        bool DisableCollisionDuringPull,
        bool TraceAnyCollision,
        bool TraceCharacterCollision,
        TraceType CharacterCollisionType
    );

    private const string DisablerKey = "PullComponent";
    private const float ReachedDistanceSq = 1e-6f;

    public static readonly CollisionParams DefaultCollisionParams = new(false, true, false, TraceType.AllCollisions);
    public static readonly CollisionParams SingleTargetCollisionParams = new(true, true, true, TraceType.CollisionsWithEqualOrHeavier);
    public static readonly CollisionParams PrioritySingleTargetCollisionParams = new(true, true, false, TraceType.AllCollisions);

    private readonly List<PullRequest> _pulls = [];
    private readonly List<PullRequest> _pendingPullRequests = [];
    private PullRequest? _topPriorityPull;
    /// <summary>
    /// Set when the state of the top-priority pull, its absence included, has to go into the next
    /// update.
    /// </summary>
    private bool _topPriorityPullPending;

    public bool HasPullsLeft => _pulls.Count > 0 || _topPriorityPull is not null;

    public bool HasConstrainingPull() => _topPriorityPull is { Constrained: true } || _pulls.Exists(static pull => pull.Constrained);

    public void TriggerPull(
        Vec2 pullTowardsPosition,
        float time,
        float pullSpeed,
        CollisionParams collisionParams,
        PullRequest.PullType type
    )
    {
        if (TryCreatePull(pullTowardsPosition, time, pullSpeed, collisionParams, type) is not { } pull)
            return;
        _pulls.Add(pull);
        // The count is sent as a byte.
        if (_pendingPullRequests.Count < byte.MaxValue)
            _pendingPullRequests.Add(pull);
        // The pending list holds the same object, so the target and speed that OnPullStarted may
        // change still reach the clients.
        OnPullStarted(pull);
        _character.ReevaluateCurrentBrain("Pull");
    }

    public void TriggerPullPercentage(Vec2 pullTowardsPosition, float time, float percentage, CollisionParams collisionParams)
    {
        // Speed shrinks with the distance: a point 10 units away, with time 2 and percentage 0.5,
        // gives a target 5 units away and a speed of 5 * 0.5 = 2.5.
        var speed = SpeedFor(pullTowardsPosition, time) * percentage;
        TriggerPull(
            Vec2.Lerp(_character.Position, pullTowardsPosition, percentage),
            time,
            speed,
            collisionParams,
            PullRequest.PullType.ConstantTime
        );
    }

    /// <summary>Returns null if the character can't be pulled or already has a top-priority pull.</summary>
    public PullRequest? TriggerTopPriorityPull(
        Vec2 pullTowardsPosition,
        float time,
        bool constrained,
        string pose,
        CollisionParams collisionParams,
        bool paused
    )
    {
        // The existing pull is checked first, so a call refused for it takes no ticket that nobody
        // would hand back.
        if (
            _topPriorityPull is not null
            || TryCreatePull(
                pullTowardsPosition,
                time,
                SpeedFor(pullTowardsPosition, time),
                collisionParams,
                PullRequest.PullType.ConstantTime
            )
                is not { } pull
        )
            return null;
        pull.Constrained = constrained;
        pull.Pose = pose;
        pull.Paused = paused;
        _topPriorityPull = pull;
        _topPriorityPullPending = true;
        // A paused pull already holds its ticket, but its obstacle trace and collision change wait
        // for Start.
        if (!paused)
            OnPullStarted(pull);
        _character.ReevaluateCurrentBrain("Pull");
        return pull;
    }

    public void ReleaseTopPriorityPull(bool syncToClient)
    {
        if (_topPriorityPull is { } pull)
            OnPullEnded(pull);
        _topPriorityPull = null;
        // Clients end a timed-out pull by themselves, which is why Tick passes false. The |= keeps
        // a change that is already waiting to be sent.
        _topPriorityPullPending |= syncToClient && _character.IsServer;
    }

    public void Tick()
    {
        for (var i = _pulls.Count - 1; i >= 0; i--)
        {
            var pull = _pulls[i];
            if (pull.Paused)
                continue;
            // Under a top-priority pull the timers of regular pulls run on without movement, so
            // those pulls may end before they get to move again.
            if (TickPullRequest(pull, disableMovement: _topPriorityPull is not null))
            {
                OnPullEnded(pull);
                _pulls.RemoveAt(i);
            }
            // Counted a second time, so a regular pull lasts half its duration. Remote servers do the same.
            pull.Timer += Ticker.Dt.Fixed;
        }
        if (_topPriorityPull is not null && TickPullRequest(_topPriorityPull, disableMovement: false))
            ReleaseTopPriorityPull(false);
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteByte((byte)_pendingPullRequests.Count, true);
        foreach (var pull in _pendingPullRequests)
            pull.Serialize(w);
        _pendingPullRequests.Clear();
        w.WriteBool(_topPriorityPullPending);
        if (!_topPriorityPullPending)
            return;
        _topPriorityPullPending = false;
        // Two flags tell three cases apart: unchanged (false), released (true, false) and present
        // (true, true, then the pull).
        w.WriteBool(_topPriorityPull is not null);
        _topPriorityPull?.Serialize(w);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        for (int count = r.ReadByte(); count > 0; count--)
            _pulls.Add(PullRequest.Deserialize(r, this));
        // Replacing the old pull without OnPullEnded loses nothing: a client's copy has no ticket
        // to return and no CollisionParams.
        if (r.ReadBool())
            _topPriorityPull = r.ReadBool() ? PullRequest.Deserialize(r, this) : null;
    }

    public override void DebugDraw()
    {
        foreach (var pull in _topPriorityPull is null ? _pulls : _pulls.Append(_topPriorityPull))
        {
            DebugTools.DrawArrow(pull.PullFromPosition, pull.PullTowardsPosition, 10, Color.White);
            DebugTools.DrawArrow(_character.Position, pull.PullTowardsPosition, 10, pull.ReachedTarget ? Color.Green : Color.Red);
        }
    }

    /// <summary>
    /// A time of 0 or less gives speed 0 instead of a division by zero; 6 units in 2 seconds give
    /// 3.
    /// </summary>
    private float SpeedFor(Vec2 goal, float time) => time > 0 ? Vec2.Distance(_character.Position, goal) / time : 0;

    private PullRequest? TryCreatePull(Vec2 goal, float time, float speed, CollisionParams collisionParams, PullRequest.PullType type)
    {
        _character.AssertIsServer();
        // A KnockBackScale of 0 or less rules out the pull without asking for a ticket; an
        // immovable character gets the invalid ticket from RequestRemoteControl.
        var ticket =
            _character.Def.KnockBackScale > 0
                ? _character.RemoteControl.RequestRemoteControl("PullToPosition")
                : RemoteControlComponent.INVALID_RC_TICKET;
        if (ticket == RemoteControlComponent.INVALID_RC_TICKET)
            return null;
        return new PullRequest(this)
        {
            RemoteControlTicket = ticket,
            Type = type,
            CollisionParams = collisionParams,
            PullFromPosition = _character.Position,
            PullTowardsPosition = goal,
            Speed = speed,
            Duration = time,
        };
    }

    private void OnPullStarted(PullRequest pull)
    {
        if (pull.CollisionParams is { TraceAnyCollision: true } collision)
            StopAtObstacle(pull, collision);
        if (pull.CollisionParams is { DisableCollisionDuringPull: true })
            _character.CollisionObject.Disabler.TurnOn(DisablerKey);
        _topPriorityPullPending |= pull == _topPriorityPull;
    }

    private void StopAtObstacle(PullRequest pull, CollisionParams collision)
    {
        var mask = collision.TraceCharacterCollision
            ? SimpleCollision.Mask.Everything
            : SimpleCollision.Mask.Everything & ~SimpleCollision.Mask.CharacterCharacter;
        var stop = pull.PullTowardsPosition;
        if (
            _character.LevelGo.Collision.TraceCollision(
                _character.CollisionObject,
                pull.PullTowardsPosition,
                ref stop,
                mask,
                collision.CharacterCollisionType
            ) != CollisionTraceResult.StoppedEarly
        )
            return;
        var fullDistance = Vec2.Distance(pull.PullFromPosition, pull.PullTowardsPosition);
        pull.PullTowardsPosition = stop;
        // Keeps the travel time: 10 units at speed 5, stopped after 4, go on at speed 2 and still
        // take 2 seconds. The distance check avoids dividing by almost nothing.
        if (pull.Type == PullRequest.PullType.ConstantTime && fullDistance > 0.001f)
            pull.Speed *= Vec2.Distance(pull.PullFromPosition, stop) / fullDistance;
    }

    private void OnPullEnded(PullRequest pull)
    {
        // The client ticket was never requested, and CompleteRemoteControl logs an error for it.
        if (pull.RemoteControlTicket != RemoteControlComponent.CLIENT_SIDE_PULL_TICKET)
            _character.RemoteControl.CompleteRemoteControl(pull.RemoteControlTicket);
        if (pull.CollisionParams is { DisableCollisionDuringPull: true })
            _character.CollisionObject.Disabler.Close(DisablerKey);
    }

    /// <summary>Returns whether the pull has ended.</summary>
    private bool TickPullRequest(PullRequest pull, bool disableMovement)
    {
        if (pull.Paused)
            return false;
        // Time alone ends a pull here. One that has reached its target stays, keeping its ticket
        // and its collision setting, until Timer exceeds Duration.
        if (pull.Timer > pull.Duration)
            return true;
        if (!disableMovement && !pull.ReachedTarget)
            Move(pull);
        pull.Timer += Ticker.Dt.Fixed;
        return false;
    }

    private void Move(PullRequest pull)
    {
        var toTarget = pull.PullTowardsPosition - _character.Position;
        if (toTarget.SqrLength <= ReachedDistanceSq)
        {
            pull.ReachedTarget = true;
            return;
        }
        _character.RemoteControl.RemoteControl(pull.RemoteControlTicket, toTarget.Normalized, pull.Speed * Ticker.Dt.Fixed, true, false);
        var whole = pull.PullTowardsPosition - pull.PullFromPosition;
        // Once the character has passed the target, toTarget points back along the pull: with a
        // pull from 0 to 10 and the character at 12, the product is -2 * 10 = -20. A pull of
        // almost no length has no usable direction, so only the distance check above can mark it
        // as reached.
        pull.ReachedTarget = whole.SqrLength > ReachedDistanceSq && Vec2.Dot(toTarget, whole) < 0;
    }
}
