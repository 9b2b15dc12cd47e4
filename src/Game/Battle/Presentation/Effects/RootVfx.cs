using Morrowen.Utils.Runtime.Extensions;

namespace Effects;

/// <summary>
/// A visual effect. Its parts do the visible work; the root leads them through a start, a loop and an end, and gives the effect back to
/// its pool when none of them plays any more.
/// </summary>
public partial class RootVfx : Component
{
    public enum PlaybackType
    {
        /// <summary>Until all parts have ended by themselves.</summary>
        Once = 0,

        /// <summary>Until the owner ends it.</summary>
        Endless = 1,

        /// <summary>For the effect's duration.</summary>
        Timed = 2,
    }

    /// <summary>How parts stop when their phase is over.</summary>
    public enum StopMode
    {
        StopEmittingAndWaitForExistingParticles = 0,
        KillImmediately = 1,
        StopEmittingThenWaitForTimer = 2,
        WaitThenKill = 3,
        LetItStopOnItsOwn = 4,
    }

    /// <summary>How an effect on a character follows the character's direction.</summary>
    public enum RotationModeType
    {
        FreelyRotate = 0,
        MatchCharacterRotationAtStart = 1,
        FollowCharacterRotationWhenAttached = 2,
    }

    public enum State
    {
        Stopped = 0,
        InitialDelay = 1,
        Start = 2,
        Normal = 3,
        End = 4,
    }

    private readonly List<ScriptedVfx> _vfxChildren = [];
    private EffectPool? _pool;
    private ClientLevelScene? _clientLevelScene;
    private Rotation _initialLocalRotation;
    private State _state;
    private float _timer;

    /// <summary>The seconds of one loop of an endless effect, or of the whole of a timed one.</summary>
    public float Duration { get; set; } = 2;

    public PlaybackType Playback { get; set; }

    /// <summary>The radius in world units that the art was made for.</summary>
    public float FunctionalRadius { get; set; } = 100;

    /// <summary>Seconds.</summary>
    public float InitialDelay { get; set; }

    public StopMode RunToEndMode { get; set; }

    /// <summary>Seconds that parts have for their end, where the mode asks for a limit.</summary>
    public float WaitTime { get; set; } = 0.35f;

    /// <summary>Keeps the effect upright, whatever direction is asked for.</summary>
    public bool NoRotation { get; set; }

    public bool MirrorWithCharacterSprite { get; set; }
    public RotationModeType RotationMode { get; set; }

    /// <summary>Seconds from the end of the initial delay.</summary>
    public float StartStateDuration { get; set; }

    /// <summary>How often the effect has been played.</summary>
    public int UseCount { get; private set; }

    public Vec3 InitialLocalScale { get; private set; }

    protected VfxPlayArgs? PlayArgs { get; private set; }

    public void SetArgs(VfxPlayArgs? vfxPlayArgs) => PlayArgs = vfxPlayArgs;

    public void SetClientLevelScene(ClientLevelScene? scene)
    {
        _clientLevelScene = scene;
        foreach (var part in _vfxChildren)
            part.SetClientLevelScene(scene);
    }

    /// <summary>Starts the effect where it is.</summary>
    public virtual void Play()
    {
        UseCount++;
        foreach (var part in _vfxChildren)
        {
            if (!Exists(part))
                continue;
            if (part.Get<ParticleEmitter>() is { } emitter)
                emitter.PlaysWhenActive = false;
            if (part.FetchId != "")
                MakeFetchable(part);
        }
        SetEnabled(true);
        _state = State.InitialDelay;
        _timer = InitialDelay > 0 ? -InitialDelay : 0;
    }

    /// <summary>Starts the effect at a local position.</summary>
    public virtual void Play(Vec2 pos)
    {
        Play();
        SetPos(pos);
    }

    public void Stop() => Stop(true);

    /// <summary>Ends the effect at once.</summary>
    public virtual void Stop(bool alsoDisable)
    {
        Enter(State.Stopped);
        _pool?.ReturnEffect(this);
        if (alsoDisable)
            SetEnabled(false);
    }

    /// <summary>Lets the effect finish: end parts start, and the others stop according to their end modes.</summary>
    public void RunToEnd()
    {
        if (_state != State.Stopped)
            Enter(State.End);
    }

    public bool IsPlaying() => _state != State.Stopped;

    public void SetPos(Vec2 worldPos) => Transform.SetLocalGoXY(worldPos);

    /// <summary>Rotates the effect's up axis to the direction.</summary>
    public void SetDirection(Vec3 forward)
    {
        if (!NoRotation)
            Transform.Rotation = Rotation.FromDegrees(Vec2.SignedAngle(Vec2.Up, forward));
    }

    /// <summary>Fits all parts that can be fitted; a negative diameter asks for the authored size.</summary>
    public void SetDiameter(float diameter)
    {
        foreach (var part in _vfxChildren)
        {
            if (Exists(part))
                part.SetDiameter(diameter);
        }
    }

    public void SetSize(Vec2 size)
    {
        foreach (var part in _vfxChildren)
        {
            if (Exists(part))
                part.SetSize(size);
        }
    }

    public void SetEnabled(bool enable)
    {
        Object.SetActive(enable);
        if (enable)
            SetVisible(true);
    }

    /// <summary>Shows or hides the particles; hidden ones are still simulated.</summary>
    public void SetVisible(bool visible)
    {
        foreach (var part in _vfxChildren)
        {
            if (part is ParticleSystemVfx { NonRendered: false } particles && Exists(part) && particles.Renderer is { } renderer)
                renderer.Enabled = visible;
        }
    }

    /// <summary>Binds the effect to its lender and removes the traces of its last borrower.</summary>
    internal void Lend(EffectPool pool, ClientLevelScene? scene)
    {
        _pool = pool;
        SetClientLevelScene(scene);
        SetArgs(null);
        Transform.LocalScale = InitialLocalScale;
        Transform.LocalRotation = _initialLocalRotation;
        SetDiameter(-1);
    }

    /// <summary>An idle effect must not keep a finished battle in memory.</summary>
    internal void ForgetPool()
    {
        _pool = null;
        SetClientLevelScene(null);
    }

    protected override void OnWake()
    {
        InitialLocalScale = Transform.LocalScale;
        _initialLocalRotation = Transform.LocalRotation;
        Object.AllInChildren(_vfxChildren, true);
        foreach (var part in _vfxChildren)
        {
            part.SetRootVfx(this);
            part.SetFunctionalRadius(FunctionalRadius);
            part.SetClientLevelScene(_clientLevelScene);
        }
    }
}
