/// <summary>Shakes the view at a moment of its effect.</summary>
public sealed class HapticShockVfx : Effects.ScriptedVfx
{
    /// <summary>
    /// Counts down only while _isWaiting is set, so a delay of zero or less fires in the first
    /// update after Play.
    /// </summary>
    private float _timer;
    private bool _isWaiting;

    public Shock.Magnitude ShockMagnitude { get; set; }

    /// <summary>Seconds from the part's start.</summary>
    public float Delay { get; set; }

    /// <summary>
    /// True only while the shock is pending, which keeps a root that waits for its parts from
    /// finishing before the shock is sent.
    /// </summary>
    public override bool IsPlaying() => _isWaiting;

    public override void Play()
    {
        base.Play();
        _timer = Delay;
        _isWaiting = true;
    }

    public override void Stop()
    {
        base.Stop();
        _isWaiting = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_isWaiting)
            return;
        _timer -= Clock.Delta;
        if (_timer > 0)
            return;
        if (!Exists(ClientLevelScene))
            SetClientLevelScene(Object.GetInParents<ClientLevelScene>());
        ClientLevelScene?.Shock.AddShock(ShockMagnitude);
        // Clears the waiting flag, so one Play gives one shock.
        Stop();
    }
}
