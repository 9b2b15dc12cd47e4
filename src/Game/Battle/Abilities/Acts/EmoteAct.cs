/*
 * Runs an emote on one clock that starts at minus the initial delay and crosses zero when the
 * emote animation is due. Run either starts the animation at once or loops the lead-in, and Tick
 * then starts the emote, turns the character and finally marks the act done. PackUpdate and
 * UnpackUpdate carry nothing, so what a replica needs has to come with the parameters given to
 * Run.
 */
using Network;
using AnimationId = CharacterGo.AnimationId;

/// <summary>Plays one animation, after an optional looping lead-in, while the character turns to a target or an angle.</summary>
public sealed class EmoteAct(CharacterGo character) : ActBase("Emote", character)
{
    /// <summary>Seconds since the emote animation started; negative during the lead-in.</summary>
    private float _timer;
    private bool _done;
    private float _animTime;
    private AnimationId _animationId = AnimationId.Stand;
    private bool _startedAnimation;
    private float _targetAngleDeg;
    private CharacterGo? _target;

    public override bool IsDone() => _done;

    public override bool CanBeInterrupted() => _done;

    public void SetDone() => _done = true;

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        // Parameters of another type fall back to the defaults: Stand, no delay and no turning.
        var emote = runParams as EmoteActParameters ?? new EmoteActParameters();
        _done = false;
        // A delay of 0.5 starts the clock at -0.5; a negative delay counts as none.
        _timer = emote.InitialDelay > 0 ? -emote.InitialDelay : 0;
        _target = emote.Target;
        _targetAngleDeg = emote.TurnToAngleDeg;
        _animationId = OrStand(emote.EmoteAnim);
        _startedAnimation = false;
        if (_timer >= 0)
            StartAnimation();
        else
            _character.SetAnimation(OrStand(emote.LeadInAnim), 1, true, false);
    }

    public override void Tick()
    {
        if (_done)
            return;
        // The length is compared only after the start, since _animTime may still hold the value of
        // an earlier run.
        if (_startedAnimation && _timer > _animTime)
            _done = true;
        else if (!_startedAnimation && _timer >= 0)
            StartAnimation();

        // A living reference to a target wins over the angle; if the target disappears, the angle
        // takes over.
        if (Exists(_target))
            FacePoint(_target.Position);
        else if (_targetAngleDeg >= 0)
            _character.SetTargetAngle(_targetAngleDeg);
        _timer += Ticker.Dt.Fixed;
    }

    public override void End() => SetDone();

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }

    /// <summary>
    /// A null id and an id without text both become Stand.
    /// </summary>
    private static AnimationId OrStand(AnimationId? id) => id is null || id.ToString() == "" ? AnimationId.Stand : id;

    private void StartAnimation()
    {
        _animTime = _character.SetAnimation(_animationId, 1, false, true);
        _startedAnimation = true;
    }
}
