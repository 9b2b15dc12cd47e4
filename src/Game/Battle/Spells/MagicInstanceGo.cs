/*
 * Holds the state of one cast and drives it in fixed ticks. After InitMagicInstance and Setup,
 * each Tick follows the target, counts down the delay, begins the magics once and then ticks them.
 * When all are done, a client shows the end and waits for the despawn, while the server files a
 * normal kill request, which the next tick turns into Remove. Kill files the same request from
 * outside. Flags such as _magicStarted and _magicStopped make each transition happen once.
 */
using CharacterAssets;
using Effects;
using Morrowen.Utils.Runtime.Extensions;
using static CombatMaths;

/// <summary>
/// A cast spell. It runs one magic for each kind in the spell's definition, after a start delay, and removes itself when all are done.
/// On the server the magics resolve powers; on clients the same magics only present.
/// </summary>
public abstract partial class MagicInstanceGo : NetworkBehaviour, Ticker.ITickable, Combat.IDamageBookable
{
    /// <summary>
    /// The value travels to clients as a byte at the despawn, so both sides must agree on the
    /// numbers.
    /// </summary>
    public enum KillRequest
    {
        None = 0,
        NormalStop = 1,
        InstantKill = 2,
    }

    private const float InitialScale = 1.1764706f;

    private readonly List<MagicBase> _magic = [];
    protected NewSpellAsset _baseSpellAsset = null!;
    private SpellDef _spellDef = null!;
    protected IReadOnlyCollection<string>? _modIds;
    protected int _spellLevel = 1;
    protected int _aspectLevel;
    private AimResult _aim;
    private Combat.PowerTags _powerTags;
    protected List<SyncedObjectId> _targets = [];

    // A player's spell has no source.
    protected CharacterGo? _source;
    protected Vec2 _sourcePosition;
    protected CharacterLevel? _casterCharacterLevel;
    protected TeamId _team;

    /// <summary>Seconds until the magics begin.</summary>
    protected float _delayStart = -1;
    private bool _isRunning;
    private bool _damageBooked;
    private bool _magicStarted;
    private bool _magicStopped;
    /// <summary>
    /// Set by the first PackUpdate, not by PackSpawn.
    /// </summary>
    private bool _hadPackSpawn;
    private KillRequest _killRequest;

    protected FollowType _followType;
    /// <summary>
    /// Sent with the spawn; a client uses it to find the character again if it wasn't there at the
    /// setup.
    /// </summary>
    private SyncedObjectId _followCharacterId;
    private SceneObject? _followObject;

    protected VfxHandle _startVfx;
    protected VfxHandle _runningVfx;
    private bool _shownRunningVfx;
    private bool _shownStopVfx;

    public Vec2 Position { get; set; }

    public Vec2 Direction { get; set; }

    public Vec2 LocalPosition => Transform.LocalPosition;

    /// <summary>The spell after its aspect and mods.</summary>
    public SpellDef SpellDef => _spellDef;

    public int SpellLevel => _spellLevel;

    /// <summary>The caster. It may have left the battle since.</summary>
    public CharacterGo? Source => _source;

    /// <summary>Where the caster stood at the cast.</summary>
    public Vec2 SourcePos => _sourcePosition;

    public AimResult Aim => _aim;

    public Combat.PowerTags PowerTags => _powerTags;

    /// <summary>
    /// An area given with the aim takes precedence over the one derived from the spell. It is
    /// worked out on each read.
    /// </summary>
    public CatchArea CatchArea => _aim.CustomCatchArea.IsNone() ? Targeting.GetCatchAreaForSpell(_spellDef, null) : _aim.CustomCatchArea;

    public LevelGo LevelGo => LevelScene.LevelGo!;

    /// <summary>Only on the server, and only for spells with a harvester.</summary>
    public MagicHarvestComponent? Harvest { get; set; }

    public TeamId Team
    {
        get
        {
            AssertIsServer();
            return _team;
        }
    }

    public CharacterLevel? CasterCharacterLevel
    {
        get
        {
            AssertIsServer();
            return _casterCharacterLevel;
        }
    }

    /// <summary>
    /// Null if the scene isn't a client scene, whereas the server counterpart below throws on a
    /// wrong type.
    /// </summary>
    public ClientLevelScene? ClientLevelScene
    {
        get
        {
            AssertIsClient();
            return LevelScene as ClientLevelScene;
        }
    }

    public ServerLevelScene ServerLevelScene
    {
        get
        {
            AssertIsServer();
            return (ServerLevelScene)LevelScene;
        }
    }

    public override SyncCircle SyncCircle => SyncCircle.Inf;

    /// <summary>
    /// Null once the caster is gone or if there never was one.
    /// </summary>
    public virtual PlayerGo? GetOwningPlayer() => Exists(_source) ? FindSyncedObjectWithId<PlayerGo>(_source.OwningPlayerId) : null;

    /// <summary>Must be called before the setup.</summary>
    public void InitMagicInstance(AimResult aim) => _aim = aim;

    /// <summary>The instance ends in its next tick after the start delay. Of several calls the last one counts.</summary>
    public void Kill(bool instantKill)
    {
        AssertIsServer();
        _killRequest = instantKill ? KillRequest.InstantKill : KillRequest.NormalStop;
    }

    /// <summary>
    /// Only sets the object: unlike FollowCharacter, it stores no id for clients and doesn't attach
    /// the spell to a character.
    /// </summary>
    public void SetFollowingObject(SceneObject? followObject) => _followObject = followObject;

    public void CancelFollowing()
    {
        // The type has to be cleared along with the object, or Follow would look the character up
        // again in the next tick.
        _followType = FollowType.None;
        _followCharacterId = SyncedObjectId.Invalid;
        _followObject = null;
    }

    /// <summary>
    /// Nothing counts as done before Begin. A spell without magics is done right after it, because
    /// the check holds for an empty list.
    /// </summary>
    public bool IsAllMagicDone() => _magicStarted && _magic.TrueForAll(static magic => magic.IsDone());

    public void EndAllMagic()
    {
        foreach (var magic in _magic)
        {
            magic.End();
            // Undoes on the server what BookDamage reserved in the first tick.
            if (IsServer)
                magic.ReleaseBookings();
        }
    }

    public bool ShouldTick() => _isRunning && Exists(this) && Object.ActiveInHierarchy;

    public void Tick()
    {
        // Runs before the delay check, so the spell keeps up with its target while it waits, and
        // the magics then tick at the current position.
        Follow();
        if (IsServer && !_damageBooked)
        {
            // Booked once, in the first tick, with the delay still to come: 0.5 passes 0.5, and
            // the default of -1 passes 0.
            _damageBooked = true;
            foreach (var magic in _magic)
                magic.BookDamage(MathF.Max(_delayStart, 0));
        }
        // With a step of 0.02, a delay of 0.05 leaves 0.03, then 0.01, then less than zero, so the
        // magics begin in the third tick. The default of -1 begins them in the first.
        _delayStart -= Ticker.Dt.Fixed;
        if (_delayStart > 0)
            return;
        if (!_magicStarted)
            Begin();
        foreach (var magic in _magic)
            magic.Tick();

        // Checked before completion, so a request filed at the bottom of this method takes effect
        // one tick later, after the magics have ticked once more.
        if (_killRequest != KillRequest.None && IsServer)
            Remove();
        if (_magicStopped || !IsAllMagicDone())
            return;
        _magicStopped = true;
        if (IsClient)
            ShowEnd();
        else if (_killRequest == KillRequest.None)
            _killRequest = KillRequest.NormalStop;
    }

    public void DebugDraw()
    {
        foreach (var magic in _magic)
            magic.DebugDraw();
    }

    protected override void OnWake() => Transform.LocalScale *= InitialScale;

    protected override void OnUpdate()
    {
        if (!_isRunning || _delayStart > 0)
            return;
        foreach (var magic in _magic)
            magic.FrameUpdate();
    }

    private void Follow()
    {
        // Looks the character up each tick until it is found. After that the object is set and the
        // lookup stops.
        if (_followType is FollowType.Target or FollowType.Caster && _followObject is null)
            FollowCharacter(FindSyncedObjectWithId<CharacterGo>(_followCharacterId));
        // If the followed object is gone, the spell stays at its last position.
        if (!Exists(_followObject))
            return;
        Position = _followObject.Transform.LocalPosition;
        Transform.SetLocalXY(Position);
    }

    private void FollowCharacter(CharacterGo? character)
    {
        if (!Exists(character))
            return;
        // The stored id is what PackSpawn sends. The attachment made here is undone in
        // StopFollowing.
        _followCharacterId = character.SyncedObjectId;
        _followObject = character.Object;
        character.AttachMagicInstance(this);
    }

    private void StopFollowing()
    {
        // The object may have come from SetFollowingObject and not be a character, hence the null
        // check.
        if (Exists(_followObject))
            _followObject.Get<CharacterGo>()?.RemoveMagicInstance(this);
        CancelFollowing();
    }

    private void Begin()
    {
        _magicStarted = true;
        foreach (var magic in _magic)
            magic.Begin();
        if (IsClient)
            ShowStart();
    }

    private void Remove()
    {
        // The magics end before the harvest is delivered, so anything they still harvest while
        // ending is included. The harvest comes before following stops and the object goes.
        EndAllMagic();
        Harvest?.OnSpellEnded();
        StopFollowing();
        // Stops further ticks, so Remove can't run again while the object waits for its last
        // update to be packed.
        _isRunning = false;
        // Clients get the spawn and the last hits first, however short the spell was.
        if (_hadPackSpawn && !_magic.Exists(static magic => magic.HasUnsentEffects))
            Destroy(Object);
        else
            DeleteAfterNextPackUpdate = true;
    }
}
