/// <summary>Keeps an aim on its moving target, but no further than a set distance from where the target first stood.</summary>
public sealed class TrackTargetComponent(CharacterGo character, ActBase actBase) : ActComponent(character, actBase)
{
    private Vec2 _aimPos;
    /// <summary>
    /// Centre of the allowed circle; it is set in Configure and does not follow the target.
    /// </summary>
    private Vec2 _initialTargetPosition;
    private float _maxDeviation;
    /// <summary>
    /// The aim as it was given. Each Process call starts from it, while the processed result is
    /// kept apart.
    /// </summary>
    private AimResult _incomingAimResult = AimResult.NoneResults;
    private AimResult _lastProcessedAimResult = AimResult.NoneResults;
    private TargetProcessingDef? _targetProcessing;

    public Vec2 AimPosition => _aimPos;

    public Vec2 DirectionToAimPos => _character.DirectionToOther(_aimPos);

    public float DistanceToAimPos => Vec2.Distance(_character.Position, _aimPos);

    /// <summary>Null for a position aim, and once the target has left the battle.</summary>
    public CharacterGo? Target => Exists(_lastProcessedAimResult.Character) ? _lastProcessedAimResult.Character : null;

    /// <summary>
    /// Processes the aim first, because both the aim position and the centre of the circle come
    /// from the processed result.
    /// </summary>
    public void Configure(AimResult aimResult, TargetProcessingDef? targetProcessing, float maxDev)
    {
        _incomingAimResult = aimResult;
        _targetProcessing = targetProcessing;
        _maxDeviation = maxDev;
        Process();
        _aimPos = _lastProcessedAimResult.Position;
        _initialTargetPosition = _aimPos;
    }

    public void TrackUpdate()
    {
        Process();
        // With a centre of (0, 0) and a deviation of 100, a target at (300, 0) gives an aim of
        // (100, 0). If the result is no longer valid, the last aim position stays.
        if (_lastProcessedAimResult.IsValid())
            _aimPos = MathTools.CapAtDistFromSource(_initialTargetPosition, _lastProcessedAimResult.Position, _maxDeviation);
    }

    /// <summary>
    /// Leaves the positions as they were; Configure must run before the next TrackUpdate.
    /// </summary>
    public void Clear()
    {
        _incomingAimResult = AimResult.NoneResults;
        _lastProcessedAimResult = AimResult.NoneResults;
        _targetProcessing = null;
    }

    private void Process() => Targeting.ProcessAimResult(_character, _targetProcessing, _incomingAimResult, ref _lastProcessedAimResult);
}
