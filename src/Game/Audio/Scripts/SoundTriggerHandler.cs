/// <summary>Acts at chosen moments of its own life.</summary>
public abstract class SoundTriggerHandler : Component
{
    public SoundTriggers Triggers { get; set; } = SoundTriggers.Start;

    /// <summary>Gets the object whose trigger fired.</summary>
    public abstract void HandleEvent(SceneObject? source);

    protected override void OnWake() => Fire(SoundTriggers.Awake);

    protected override void OnStart() => Fire(SoundTriggers.Start);

    protected override void OnDestroyed() => Fire(SoundTriggers.Destroy);

    protected override void OnEnabled() => Fire(SoundTriggers.Enable);

    private void Fire(SoundTriggers trigger)
    {
        if ((Triggers & trigger) != 0)
            HandleEvent(Object);
    }
}
