/*
 * Holds a character in its entrance for a fixed time and reports that it cannot be interrupted.
 * Run sets the pose and facing and, on clients, starts the fade and the effect; Tick counts the
 * time and moves the character; End turns collision on and makes it opaque. Run does not reset the
 * timer or the done flag.
 */
using Network;

/// <summary>Fades a character in, while it steps out of its spawner if the blackboard says so. Each instance runs once.</summary>
public sealed class SpawningAct(CharacterGo character) : ActBase("Spawning", character)
{
    private const float SpawnTime = 0.8f;
    private const float StepOutSpeed = 90;

    private bool _done;
    private float _timer;

    private bool StepsOut => _character.Blackboard.MoveWhenSpawned;

    public override bool IsDone() => _done;

    public override bool CanBeInterrupted() => false;

    public override void Run(ActParameters actParams)
    {
        base.Run(actParams);
        if (StepsOut)
            _character.EnableCollision(false);
        _character.SelectPose(StepsOut ? CharacterGo.LogicalPose.Move : CharacterGo.LogicalPose.Idle);
        _character.SetAngle(MathTools.AngleBetween(_character.GetLevelTarget(), _character.Position) < MathF.PI ? 90 : 270);
        _character.ForceUpdateAngle();
        _character.Renderer.SetTimeScale(1);
        if (_character.IsServer)
            return;
        _character.Renderer.LerpToAlpha(0, 1, SpawnTime);
        _character.Visuals.PlayBodyEffect(_character.Def.SpawnEffect);
    }

    public override void Tick()
    {
        if (_done)
            return;
        // Tested before the timer grows, so the step that finishes does not move the character.
        // Stepping out covers about 90 * 0.8 = 72 units.
        if (_timer >= SpawnTime)
            _done = true;
        else if (StepsOut)
            _character.Position += Vec2.Down * (StepOutSpeed * Ticker.Dt.Fixed);
        _timer += Ticker.Dt.Fixed;
    }

    public override void End()
    {
        // Runs whether or not the character stepped out or the fade reached its end.
        _character.EnableCollision(true);
        _character.Renderer.SetAlpha(1);
    }

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }

    public override string GetDebugString() => FormattableString.Invariant($"{Name}, Tm {_timer}/{SpawnTime}");
}
