/// <summary>Emits small bursts of particles at random intervals of game time.</summary>
public class RandomParticleEmitter : Component
{
    public float _minDelay = 1;
    public float _maxDelay = 10;
    public int _minEmitted = 1;
    public int _maxEmitted = 1;
    public ParticleEmitter? _particleSystem;

    private float _nextEmitAt;

    protected override void OnStart()
    {
        _particleSystem ??= Get<ParticleEmitter>();
        Schedule();
    }

    protected override void OnUpdate()
    {
        if (Clock.Time < _nextEmitAt || !Exists(_particleSystem))
            return;
        _particleSystem.Emit(Rng.Range(_minEmitted, _maxEmitted + 1));
        Schedule();
    }

    private void Schedule() => _nextEmitAt = Clock.Time + Rng.Range(_minDelay, _maxDelay);
}
