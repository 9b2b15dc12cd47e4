/*
 * Sends actors to places around their squad on the server and watches them until each has arrived,
 * stopped or died, or the timeout is over. Run fills the watch list and Update empties it, giving
 * living actors their end pose. On a client the list stays empty, so only the synchronisation
 * point makes it wait for the server.
 */
namespace MiniCut;

/// <summary>Gathers the actors around their squad's centre and waits until they have arrived.</summary>
public sealed class CmdCharacterMovementRunner(Blackboard blackboard, MiniCutDef.CharacterMovementCmdDef cmd)
    : CommandRunnerBase(blackboard)
{
    private readonly record struct CharacterMonitor(CharacterGo Actor, Vec2 TargetPos);

    private const float GatherRadius = 200;
    private const float ArrivalDistance = 20;

    private readonly List<CharacterMonitor> _monitoredCharacters = [];
    private float _timeout;
    /// <summary>
    /// Tells RunToEnd whether the command is still to be started or only has to be cut short.
    /// </summary>
    private bool _hasRun;

    public override bool SyncPoint => true;

    public override bool IsDone() => _monitoredCharacters.Count == 0 || _timeout <= 0;

    public override void Run()
    {
        _hasRun = true;
        _timeout = cmd.Timeout;
        if (_levelGo.IsClient)
            return;
        foreach (var actor in GetActors(cmd.Actors))
        {
            if (!IsAvailable(actor) || !TryGrab(actor))
                continue;
            // Without a squad the target is the actor's own position, so it counts as arrived at
            // the first update.
            var target = actor.Position;
            actor.GetSquad()?.CalcPositionRelativeToSquad(actor, GatherRadius, ref target);
            DebugTools.AddCircle(2, target, 10, Color.White);
            var parameters = MovementActParameters.Position(target);
            if (!string.IsNullOrEmpty(cmd.MovementAnimation))
                parameters.moveAnimId = cmd.MovementAnimation;
            parameters.moveSpeedMultiplier = cmd.MovementSpeedMultiplier;
            actor.StartAct(CharacterGo.ActSlotId.Movement, parameters, "MiniCut CharacterMovement Cmd");
            _monitoredCharacters.Add(new CharacterMonitor(actor, target));
        }
    }

    public override void RunToEnd()
    {
        if (!_hasRun)
            Run();
        // Ends the waiting only; actors still in the list get no end pose.
        _timeout = 0;
    }

    public override void Update(float dt)
    {
        _timeout -= dt;
        // Runs backwards so that RemoveAt doesn't shift entries that are still to be visited.
        for (var i = _monitoredCharacters.Count - 1; i >= 0; i--)
        {
            var (actor, target) = _monitoredCharacters[i];
            var alive = Exists(actor) && !actor.IsDead();
            // An actor that has stopped short of its target also counts as finished, so it can't
            // hold up the others until the timeout.
            if (alive && actor.IsMoving() && Vec2.Distance(actor.Position, target) >= ArrivalDistance)
                continue;
            _monitoredCharacters.RemoveAt(i);
            // A negative end angle becomes 0.
            if (alive)
                actor.StartAct(
                    CharacterGo.ActSlotId.Emote,
                    new EmoteActParameters { EmoteAnim = cmd.EndAnimation, TurnToAngleDeg = MathF.Max(cmd.EndAngle, 0) },
                    "MiniCut CharacterMovement Cmd End Animation"
                );
        }
    }
}
