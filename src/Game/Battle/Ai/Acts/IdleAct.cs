using Network;

/// <summary>Stands, facing a fixed point if one is given. It is done from the start, so a brain may replace it at any step.</summary>
public sealed class IdleAct(CharacterGo character) : ActBase("Idle", character)
{
    private Vec2 _turnTowards;
    private bool _doTurn;

    public override bool IsDone() => true;

    public override void Run(ActParameters actParams)
    {
        base.Run(actParams);
        _character.SelectPose(CharacterGo.LogicalPose.Idle);
        var idle = actParams as IdleActParameters ?? IdleActParameters.NoneParameters;
        _doTurn = idle.Direction != Vec2.Zero || idle.Position != Vec2.Zero;
        _turnTowards = idle.Direction != Vec2.Zero ? _character.Position + idle.Direction : idle.Position;
    }

    public override void Tick()
    {
        if (_doTurn && _turnTowards != _character.Position)
            _character.SetTargetAngle(MathTools.AngleTowards(_character.Position, _turnTowards) * MathTools.RadToDeg);
    }

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }

    public override string GetDebugString() => $"{Name}, Turning: {_doTurn}";
}
