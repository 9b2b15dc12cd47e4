using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>
/// Emits particles and simulates them on game time. All settings may change while it runs; start values apply to particles spawned
/// afterwards. Lengths are in the object's units.
/// </summary>
public sealed partial class ParticleEmitter : Component
{
    private readonly List<Particle> _particles = [];
    private Vec2 _lastPlace;
    private float _owed,
        _notified;
    private bool _hasPlace,
        _isMoving;
    private int _startedIn = -1;

    public float Duration { get; set; } = 5;
    public bool Looping { get; set; } = true;
    public bool PlaysWhenActive { get; set; } = true;
    public int MaxCount { get; set; } = 1000;

    /// <summary>False for an emitter that only emits on request.</summary>
    public bool Emits { get; set; } = true;
    public float RateOverTime { get; set; } = 10;

    /// <summary>Particles for each unit of the world that the emitter moves.</summary>
    public float RateOverDistance { get; set; }
    public List<Burst> Bursts { get; } = [];

    public EmitterShape Shape { get; set; } = EmitterShape.Cone;
    public float ShapeRadius { get; set; } = 1;

    /// <summary>Degrees between the cone's axis and its side.</summary>
    public float ShapeAngle { get; set; } = 25;

    public Spread Lifetime { get; set; } = 5;
    public Spread StartSpeed { get; set; } = 5;

    /// <summary>Particles keep their proportions while width and height are given alike.</summary>
    public Spread StartSizeX { get; set; } = 1;
    public Spread StartSizeY { get; set; } = 1;
    public Spread StartSizeZ { get; set; } = 1;

    /// <summary>Degrees.</summary>
    public Spread StartRotation { get; set; }

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; set; }

    /// <summary>Each particle gets one of the colours between the two.</summary>
    public Color StartColor { get; set; } = Color.White;
    public Color? OtherStartColor { get; set; }

    /// <summary>Downwards, in units of the world per second squared.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of the speed that is lost each second.</summary>
    public float Drag { get; set; }

    /// <summary>Factors over a particle's life, from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }
    public Gradient? ColorOverLife { get; set; }

    /// <summary>Particles move with the object; otherwise they stay where they are in the world.</summary>
    public bool IsLocal { get; set; } = true;

    /// <summary>Sprites shown one after another during a particle's life.</summary>
    public List<Sprite> Sprites { get; } = [];
    public float SpriteRounds { get; set; } = 1;

    /// <summary>The point of the sprite that lies on the particle's position, as fractions from the lower left.</summary>
    public Vec2 Pivot { get; set; } = new(0.5f, 0.5f);

    /// <summary>Starts each particle at another sprite.</summary>
    public bool RandomSprite { get; set; }

    public bool HasSubEmitters { get; set; } = true;
    public List<SubEmitter> SubEmitters { get; } = [];

    /// <summary>Whether the two channels are given to the shader.</summary>
    public bool HasCustomData { get; set; }
    public Vec2 Custom1 { get; set; }
    public Rect Custom2 { get; set; }

    /// <summary>True from the start until the last particle is gone.</summary>
    public bool IsPlaying { get; private set; }
    public bool IsEmitting { get; private set; }
    public int Count => _particles.Count;

    /// <summary>Seconds since the start of the loop.</summary>
    public float Time { get; private set; }

    internal ReadOnlySpan<Particle> Particles => CollectionsMarshal.AsSpan(_particles);

    /// <summary>Starts a new loop, or resumes emitting after a stop. Emitters on children are not affected.</summary>
    public void Play()
    {
        if (IsEmitting)
            return;
        IsPlaying = true;
        IsEmitting = true;
        Time = 0;
        _owed = 0;
        _notified = -1;
        _hasPlace = false;
        _startedIn = Clock.Frame;
    }

    /// <summary>Ends emitting; the living particles go on unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsEmitting = false;
        if (clear)
            _particles.Clear();
        if (Count == 0)
            IsPlaying = false;
    }

    /// <summary>Emits particles now, whether the emitter plays or not.</summary>
    public void Emit(int count)
    {
        for (var i = 0; i < count && Count < MaxCount; i++)
            Spawn();
        if (Count > 0)
            IsPlaying = true;
    }

    protected internal override void OnEnabled()
    {
        MotionSystem.Add(this);
        if (PlaysWhenActive)
            Play();
    }

    protected internal override void OnDisabled() => Stop(true);
}
