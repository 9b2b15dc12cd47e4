using Network;

/// <summary>One kind of magic at work inside a magic instance.</summary>
public abstract partial class MagicBase(MagicInstanceGo magicInstance, PowerDef? powerDef)
{
    protected readonly MagicInstanceGo _magicInstance = magicInstance;
    private readonly PowerDef? _powerDef = powerDef;

    /// <summary>One list for all magics of the instance: a search by one of them replaces the targets of all.</summary>
    protected List<CharacterGo> _targets = [];
    protected IDamageBookingHelper? _bookingHelper;
    protected uint _powerClusterTicket;

    // Hits and misses that haven't been sent to clients yet.
    protected readonly List<CharacterGo> _pendingCharacterVfx = [];
    protected readonly List<Vec2> _pendingMissedCharacterVfx = [];

    public PowerDef? Power => _powerDef;

    public bool HasUnsentEffects => _pendingCharacterVfx.Count > 0 || _pendingMissedCharacterVfx.Count > 0;

    protected bool IsServer => _magicInstance.IsServer;

    protected SpellDef Spell => _magicInstance.SpellDef;

    /// <summary>Null for a player's spell, and once the caster has left the battle.</summary>
    protected CharacterGo? Caster => Exists(_magicInstance.Source) ? _magicInstance.Source : null;

    protected Combat Combat => _magicInstance.ServerLevelScene.Combat;

    protected AimResult InstanceAim => AimAt(_magicInstance.Position, _magicInstance.Direction);

    public void AddTargets(List<CharacterGo> targets) => _targets = targets;

    public void AddTarget(CharacterGo target) => _targets.Add(target);

    public int GetLevel() => _magicInstance.Source?.Level ?? _magicInstance.SpellLevel;

    public virtual void Setup() { }

    /// <summary>Called once on the server, in the instance's first tick.</summary>
    /// <param name="startDelay">Seconds until <see cref="Begin"/>.</param>
    public virtual void BookDamage(float startDelay) { }

    /// <summary>Called once, when the instance's start delay has passed.</summary>
    public virtual void Begin() { }

    public virtual void Tick() { }

    public virtual void FrameUpdate() { }

    /// <summary>May be called more than once, and on a client before <see cref="Begin"/>.</summary>
    public virtual void End() { }

    public abstract bool IsDone();

    public void ReleaseBookings() => _bookingHelper?.Release();

    public virtual void DebugDraw() { }

    public virtual float GetProgressNorm() => 0;

    public virtual void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteUInt(_pendingCharacterVfx.Count);
        foreach (var character in _pendingCharacterVfx)
            w.WriteSyncedObjectId(IdOf(character));
        _pendingCharacterVfx.Clear();
        w.WriteUInt(_pendingMissedCharacterVfx.Count);
        foreach (var position in _pendingMissedCharacterVfx)
            w.WriteVector2AbsPos(position);
        _pendingMissedCharacterVfx.Clear();
    }

    public virtual void UnpackUpdate(TypedBinaryReader r)
    {
        for (var count = r.ReadUInt(); count > 0; count--)
        {
            if (FindCharacter(r.ReadSyncedObjectId()) is { } character)
                _magicInstance.ShowCharacterVfx(character, character.Position, false);
        }
        for (var count = r.ReadUInt(); count > 0; count--)
            _magicInstance.ShowCharacterVfx(null, r.ReadVector2AbsPos(), true);
    }

    protected static SyncedObjectId IdOf(CharacterGo? character) => Exists(character) ? character.SyncedObjectId : SyncedObjectId.Invalid;

    protected static AimResult AimAt(Vec2 position, Vec2 direction) => AimResult.Create(position, direction, CatchArea.None);

    protected static float Progress(float time, float duration) => duration > 0 ? MathF.Min(time / duration, 1) : 1;

    protected CharacterGo? FindCharacter(SyncedObjectId id) =>
        _magicInstance.FindSyncedObjectWithId<CharacterGo>(id) is { } found && Exists(found) ? found : null;

    /// <summary>An aim at the target, pointing away from the instance.</summary>
    protected AimResult AimOn(CharacterGo target)
    {
        var offset = target.Position - _magicInstance.Position;
        return AimResult.Create(
            target,
            target.Position,
            offset == Vec2.Zero ? _magicInstance.Direction : offset.Normalized,
            CatchArea.None
        );
    }

    protected void FindCharacters(TargetFilterDef filter, AimResult aim, CatchArea area, List<CharacterGo> matches) =>
        Targeting.GetCharactersInCatchArea(_magicInstance.LevelGo, _magicInstance.Team, filter, aim, area, true, ref matches);

    /// <summary>Refills the target list from an area around the instance, sorted and capped as the spell says.</summary>
    protected void FindTargetsInArea(TargetFilterDef filter, CatchArea area, ISet<CharacterGo>? exclusions = null) =>
        Targeting.GetCharactersInCatchAreaForSpell(
            Spell,
            _magicInstance.LevelGo,
            _magicInstance.Team,
            filter,
            InstanceAim,
            area,
            true,
            ref _targets,
            exclusions
        );

    /// <summary>Searches by the spell's size categories, for the kinds without an area of their own.</summary>
    protected void FindTargetsForSpell(List<CharacterGo> matches) =>
        TargetingMathTools.FindTargetsForSpell(
            ref matches,
            Caster,
            Spell,
            _magicInstance.Position,
            _magicInstance.Direction,
            _magicInstance.LevelScene,
            _magicInstance.Team,
            SizeComponent.HitTest.Shape
        );

    protected void ClearTargetMarkers()
    {
        if (IsServer)
            return;
        foreach (var target in _targets)
        {
            if (target.IsActiveAndNotDead())
                target.ClearTargetVfx();
        }
    }

    protected void Book(CharacterGo target, PowerDef? power)
    {
        if (power is not null)
            _bookingHelper?.Book(target, power, _magicInstance.PowerTags);
    }

    protected uint RetrieveBooking(CharacterGo? target, PowerDef? power) =>
        target is null || power is null ? 0 : _bookingHelper?.RetrieveBooking(target, power, _magicInstance.PowerTags) ?? 0;

    /// <summary>The powers resolved from now on count as one attack.</summary>
    protected void StartPowerCluster()
    {
        if (IsServer)
            _powerClusterTicket = Combat.GetPowerClusterTicket();
    }

    /// <summary>Resolves a power and hands in the booking that the magic holds for it, if there is one.</summary>
    protected void Resolve(CharacterGo? target, AimResult aim, PowerDef? power) =>
        Combat.ResolvePower(
            new Combat.ResolvePowerParcel
            {
                Target = target,
                Aim = aim,
                Power = power,
                // An area power ignores its ticket, so that booking stays here until it is released.
                DamageBookingTicket = power is { IsAoe: true } ? 0 : RetrieveBooking(target, power),
                PowerTags = _magicInstance.PowerTags,
                PowerCluster = _powerClusterTicket,
                Attacker = Caster,
                AttackerLevel = GetLevel(),
                AttackerTeam = _magicInstance.Team,
                AttackerSpell = _magicInstance,
            }
        );
}
