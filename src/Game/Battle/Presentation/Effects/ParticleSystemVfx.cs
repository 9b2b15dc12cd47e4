/*
 * Plays, sizes and ends a particle emitter as one part of a larger effect. Play sets the
 * particles' size before it starts the emitter, OnUpdate keeps the emitter's radius current and
 * stops the part once a non-looping emitter has run dry, and RunToEnd turns an end mode into calls
 * on the emitter before it hands the time limit to the base. SetDiameter stores a size that the
 * other steps use again, so it may come before or after Play.
 */
using static Effects.RootVfx;

/// <summary>Drives the particle emitter on its object.</summary>
public sealed class ParticleSystemVfx : Effects.ScriptedVfx
{
    /// <summary>Selects the authored size.</summary>
    private const float NoDiameter = -1;

    private ParticleEmitter? _ps;
    private ParticleDrawer? _renderer;
    private float _diameter = NoDiameter;
    private bool _nonRendered,
        _checkedIfNonRendered;

    /// <summary>Moves the emitter's radius along the curve in each loop.</summary>
    public bool AnimateEmitterRadius { get; set; }
    public Curve EmitterRadiusAnimation { get; set; } = new();
    public float EmitterRadiusAnimMin { get; set; }
    public float EmitterRadiusAnimMax { get; set; } = 100;

    /// <summary>Whether the emitter's radius grows with the diameter.</summary>
    public bool EmitterScaleRadius { get; set; }

    public Vec3 ParticleSize { get; set; } = Vec3.One;

    /// <summary>Whether the part sets the size of particles at all.</summary>
    public bool ScaleParticles { get; set; }

    public float BaseEmitterRadius { get; set; } = 100;

    /// <summary>Whether the part can be fitted to a size.</summary>
    public bool AllowSetDiameter { get; set; }

    // The part's own end mode overrides the root's.
    public bool UseCustomRunToEndTime { get; set; }
    public float OverridenRunToEndTime { get; set; }
    public bool UseCustomRunToEndMode { get; set; }
    public StopMode OverridenRunToEndMode { get; set; }

    public bool UseUvScrolling { get; set; }
    public Vec2 UvScrollSpeed { get; set; }
    public Vec2 UvScrollOffset { get; set; }
    public Vec2 UvTiling { get; set; } = Vec2.One;

    /// <summary>The emitter; forgotten at each stop, so that an idle part costs nothing.</summary>
    public ParticleEmitter? Ps => _ps ??= Get<ParticleEmitter>();

    /// <summary>
    /// Goes through Ps first, so an object without an emitter has no drawer here either.
    /// </summary>
    public ParticleDrawer? Renderer => Ps is null ? null : _renderer ??= Get<ParticleDrawer>();

    /// <summary>Feeds other emitters and is never seen itself.</summary>
    public bool NonRendered
    {
        get
        {
            // The answer is kept from the first read, so switching the drawer on or off later does
            // not change it.
            if (!_checkedIfNonRendered)
            {
                _nonRendered = Renderer is { Enabled: false };
                _checkedIfNonRendered = true;
            }
            return _nonRendered;
        }
    }

    /// <summary>
    /// With a functional radius of 50 and a diameter of 200 the factor is 200 / 100 = 2, which
    /// doubles whatever is scaled by it.
    /// </summary>
    private float ScaleFactor => _diameter / (2 * FunctionalRadius);
    /// <summary>
    /// A diameter of zero or NoDiameter leaves the radius unscaled.
    /// </summary>
    private bool ScalesRadius => AllowSetDiameter && EmitterScaleRadius && _diameter > 0;

    /// <summary>
    /// Living particles count as playing, so the part lasts until the last one is gone, even after
    /// emission has stopped.
    /// </summary>
    public override bool IsPlaying() => Ps is { } ps && (ps.IsPlaying || ps.IsEmitting || ps.Count > 0);

    public override void Play()
    {
        base.Play();
        SetParticleSize();
        if (UseUvScrolling)
            SetUvScrollingMode();
        Ps?.Play();
    }

    public override void Stop()
    {
        base.Stop();
        if (Ps is not { } ps)
            return;
        // Puts the radius back to where a new loop begins, and has to happen before the emitter is
        // forgotten below.
        if (AnimateEmitterRadius)
            ps.ShapeRadius = AnimatedRadius(0);
        else if (ScalesRadius)
            ps.ShapeRadius = BaseEmitterRadius * ScaleFactor;
        ps.Stop(true);
        // OnUpdate leaves early while this is null; the next read of Ps fetches the emitter again.
        _ps = null;
    }

    public override void RunToEnd(StopMode stopMode, float runToEndDuration)
    {
        if (UseCustomRunToEndMode)
            stopMode = OverridenRunToEndMode;
        // The limit matters only for StopEmittingThenWaitForTimer and WaitThenKill. The other
        // modes replace it with -1, even when it comes from OverridenRunToEndTime.
        var limit = UseCustomRunToEndTime ? OverridenRunToEndTime : runToEndDuration;
        switch (stopMode)
        {
            case StopMode.StopEmittingAndWaitForExistingParticles:
                Ps?.Stop();
                limit = -1;
                break;
            case StopMode.KillImmediately:
                Ps?.Stop(true);
                limit = -1;
                break;
            case StopMode.StopEmittingThenWaitForTimer:
                Ps?.Stop();
                break;
            case StopMode.WaitThenKill:
                break;
            case StopMode.LetItStopOnItsOwn:
                limit = -1;
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(stopMode), stopMode, "Particles end in an unknown way");
        }
        base.RunToEnd(stopMode, limit);
    }

    public override void SetDiameter(float diameter)
    {
        _diameter = diameter;
        if (!AllowSetDiameter || Ps is not { } ps)
            return;
        // A base radius of 100 with a factor of 2 becomes 200, and a negative diameter restores
        // the base radius. Zero changes nothing here, and an animated radius is left to OnUpdate,
        // which would overwrite it anyway.
        if (EmitterScaleRadius && diameter != 0 && !AnimateEmitterRadius)
            ps.ShapeRadius = diameter > 0 ? BaseEmitterRadius * ScaleFactor : BaseEmitterRadius;
        SetParticleSize();
    }

    public override void SetSize(Vec2 size) => SetDiameter(size.x);

    /// <summary>Gives all new particles one colour.</summary>
    public void SetStartTint(Color color)
    {
        if (Ps is { } ps)
        {
            ps.StartColor = color;
            ps.OtherStartColor = null;
        }
    }

    /// <summary>
    /// Reads the property for its side effect: the drawer's state is remembered before later
    /// switches can change it.
    /// </summary>
    protected override void OnStart() => _ = NonRendered;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_ps is null)
            return;
        if (_ps.IsPlaying)
        {
            if (AnimateEmitterRadius)
                _ps.ShapeRadius = AnimatedRadius(_ps.Time / _ps.Duration);
            else if (AllowSetDiameter)
                _ps.ShapeRadius = ScalesRadius ? BaseEmitterRadius * ScaleFactor : BaseEmitterRadius;
        }
        // A looping emitter is never stopped here, since it may have moments without particles.
        if (!IsPlaying() && !_ps.Looping)
            Stop();
    }

    /// <summary>
    /// Takes the share of the loop that has passed, from 0 to 1. With limits of 0 and 100, a curve
    /// value of 0.5 gives 50, and a scale factor of 2 makes that 100.
    /// </summary>
    private float AnimatedRadius(float time)
    {
        var radius = EmitterRadiusAnimMin + (EmitterRadiusAnimMax - EmitterRadiusAnimMin) * EmitterRadiusAnimation.At(time);
        return ScalesRadius ? radius * ScaleFactor : radius;
    }

    private void SetParticleSize()
    {
        if (!ScaleParticles || Ps is not { } ps)
            return;
        // NoDiameter is negative and selects the authored size, while a diameter of zero shrinks
        // new particles to nothing.
        var size = AllowSetDiameter && _diameter >= 0 ? ParticleSize * ScaleFactor : ParticleSize;
        ps.StartSizeX = size.x;
        ps.StartSizeY = size.y;
        ps.StartSizeZ = size.z;
    }

    private void SetUvScrollingMode()
    {
        if (Ps is not { } ps)
            return;
        ps.HasCustomData = true;
        ps.Custom1 = UvScrollSpeed;
        ps.Custom2 = new Rect(UvScrollOffset, UvTiling);
    }
}
