/*
 * Runs a spell whose hits travel along paths. Begin starts the paths without delay and queues the
 * rest; Tick starts those when due, advances each flight, moves its carrier and, on the server,
 * looks for characters to hit. The lists _flights and _attachedMagics are matched by index:
 * TriggerPath adds a flight on both sides, while the id is added by the server and reaches the
 * client through PackUpdate and UnpackUpdate. The spell is done once all paths have started and
 * all flights have finished.
 */
using Morrowen.Utils.Runtime.Extensions;
using Network;

/// <summary>
/// Sends blades, orbs and boomerangs along authored paths from the caster. Both sides fly them; the server hits the characters that they
/// touch. A path can carry another spell along, which follows a carrier object.
/// </summary>
public sealed class PathMagic(MagicInstanceGo magicInstance, PathMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private sealed class DelayedPath(int index, float timer)
    {
        public readonly int Index = index;
        public float Timer = timer;
    }

    /// <summary>
    /// One started path. Carrier stays null until Attach has found the instance of the attached
    /// spell, and for good if the path carries none.
    /// </summary>
    private sealed class Flight(FlightData data, bool overrideLastPoint, HitCooldowns cooldowns)
    {
        public readonly FlightData Data = data;
        public readonly bool OverrideLastPoint = overrideLastPoint;
        public readonly HitCooldowns Cooldowns = cooldowns;
        public SceneObject? Carrier;
    }

    private readonly PathMagicDef _pathMagicDef = def;
    private readonly PathDef[] _paths = def.Paths ?? [];
    private readonly CatchArea _movingCatchArea =
        def.MovingCatchArea?.Convert()
        ?? new CatchArea { AreaShape = CatchArea.Shape.Circle, CircleRadius = CombatMaths.AREAS[CombatMaths.AreaCategory.Small] / 2 };
    private readonly TargetFilterDef _targetFilter = new() { AffectsSelf = false, TeamFilter = magicInstance.SpellDef.TeamFilter };
    private readonly HitCooldowns _sharedDamageCooldowns = new();
    private readonly List<DelayedPath> _delayedPaths = [];

    // Both in the order in which the flights started, which is the same on both sides. A flight without a spell has the invalid id.
    private readonly List<Flight> _flights = [];
    private readonly List<SyncedObjectId> _attachedMagics = [];
    /// <summary>
    /// How many ids have been written so far. PackUpdate moves it on, so each id goes out in one
    /// update only and the client can simply append what it reads.
    /// </summary>
    private int _attachedMagicsSent;

    /// <summary>Where the paths are laid out from.</summary>
    private Vec2 _centerPosition;

    /// <summary>Where flights start, and where those that follow the caster end.</summary>
    private Vec2 _casterPosition;
    private bool _isDone;

    /// <summary>
    /// If true, all flights hold the same HitCooldowns object, so a hit by one path also counts for
    /// the others.
    /// </summary>
    private bool SharesCooldowns => _pathMagicDef.CooldownType == PathMagicDef.DamageCooldownType.SharedBetweenPaths;

    public override bool IsDone() => _isDone;

    public override void Begin()
    {
        // The centre is fixed here and doesn't follow the caster later, unlike _casterPosition.
        _centerPosition = Caster?.Position ?? _magicInstance.Position;
        _casterPosition = _centerPosition;
        // Must come before TriggerPath, which puts the first flight point at _casterPosition.
        FollowCaster();
        for (var i = 0; i < _paths.Length; i++)
        {
            if (_paths[i].Delay > 0)
                _delayedPaths.Add(new DelayedPath(i, _paths[i].Delay));
            else
                TriggerPath(i);
        }
        StartPowerCluster();
    }

    public override void Tick()
    {
        if (_isDone)
            return;
        // Runs before the flights advance, so a path that starts now also makes its first move in
        // this step.
        var done = TickDelayedPaths();
        FollowCaster();
        _sharedDamageCooldowns.Tick();
        for (var i = 0; i < _flights.Count; i++)
        {
            var flight = _flights[i];
            flight.Data.Advance(flight.OverrideLastPoint ? _casterPosition : Vec2.Zero, Ticker.Dt.Fixed);
            // One unfinished flight is enough to keep the spell going. Without any paths, done
            // stays true and the spell ends in its first step.
            done &= flight.Data.IsDone();
            // On a client the flight can be older than the update with its id, hence the check of
            // the count.
            if (flight.Carrier is null && i < _attachedMagics.Count)
                Attach(flight, _attachedMagics[i]);
            // Comes after Attach, so that a new carrier is put in place in the same step.
            flight.Carrier?.Transform.SetLocalXY(flight.Data.Position);
            if (IsServer)
                Hit(flight);
        }
        _isDone = done;
    }

    /// <summary>
    /// Paths that are still waiting don't start any more, because _isDone stops Tick.
    /// </summary>
    public override void End()
    {
        foreach (var flight in _flights)
        {
            flight.Data.End();
            Destroy(flight.Carrier);
        }
        _flights.Clear();
        _sharedDamageCooldowns.Clear();
        _isDone = true;
    }

    public override void DebugDraw()
    {
        if (!IsServer)
            return;
        foreach (var flight in _flights)
        {
            flight.Data.DebugDraw();
            if (Power is not null)
                _movingCatchArea.DebugDraw(flight.Data.Position, flight.Data.MoveDirection.Normalized);
        }
    }

    /// <summary>
    /// UnpackUpdate reads in the same order. The position is sent as well, for clients that can't
    /// find the caster.
    /// </summary>
    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        w.WriteSyncedObjectId(IdOf(Caster));
        w.WriteVector2AbsPos(Caster?.Position ?? _magicInstance.Position);
        w.WriteInt(_attachedMagics.Count - _attachedMagicsSent);
        while (_attachedMagicsSent < _attachedMagics.Count)
            w.WriteSyncedObjectId(_attachedMagics[_attachedMagicsSent++]);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        var caster = FindCharacter(r.ReadSyncedObjectId());
        var position = r.ReadVector2AbsPos();
        _casterPosition = caster?.Position ?? position;
        for (var count = r.ReadInt(); count > 0; count--)
            _attachedMagics.Add(r.ReadSyncedObjectId());
    }

    /// <summary>
    /// Without a caster the last known position stays in use. Clients add the offset of the
    /// attachment point, so what they show starts there, while the server works with the bare
    /// position.
    /// </summary>
    private void FollowCaster()
    {
        if (Caster is not { } caster)
            return;
        _casterPosition = caster.Position;
        if (!IsServer && caster.Renderer is { } renderer)
            _casterPosition += renderer.GetAttachmentPointOffset(_pathMagicDef.StartAttachmentPoint);
    }

    /// <summary>Returns whether all paths had started before this step.</summary>
    private bool TickDelayedPaths()
    {
        // Stays true only if no timer was running at the start of the step. With a delay of 0.5
        // and steps of 0.25, the path starts in the second step, which still returns false; the
        // third returns true. So the spell can't end in the step that starts its last path.
        var allStarted = true;
        foreach (var delayed in _delayedPaths)
        {
            if (delayed.Timer <= 0)
                continue;
            allStarted = false;
            delayed.Timer -= Ticker.Dt.Fixed;
            if (delayed.Timer <= 0)
                TriggerPath(delayed.Index);
        }
        return allStarted;
    }

    /// <summary>
    /// Takes the index into _paths, which can differ from the index of the flight, as delayed paths
    /// start later.
    /// </summary>
    private void TriggerPath(int index)
    {
        var path = _magicInstance.MirrorHeight == 0 ? _paths[index] : _paths[index].Copy(mirrored: true);
        var effect = IsServer ? null : _magicInstance.BorrowEffect(path.RunningVfx);
        var data = new FlightData(path, _centerPosition, _magicInstance.CatchArea.PathScale, _magicInstance.Direction, effect);
        data.ReplaceFlightPoint(0, _casterPosition);
        // A path that ends where it starts has to return to the caster too, so its last point is
        // moved along with the first.
        if (data.LastPointIsStart)
            data.ReplaceFlightPoint(data.GetNumFlightPoints() - 1, _casterPosition);
        _flights.Add(new Flight(data, path.OverrideLastPoint, SharesCooldowns ? _sharedDamageCooldowns : new HitCooldowns()));
        // An id is added even if nothing was spawned, to keep both lists in step. If the first
        // flight has no spell and the second has one, the ids are Invalid and then the spell's,
        // and flight 1 finds its own.
        if (IsServer)
            _attachedMagics.Add(SpawnAttachedMagic(index)?.SyncedObjectId ?? SyncedObjectId.Invalid);
    }

    private OtherMagicInstanceGo? SpawnAttachedMagic(int index)
    {
        // A missing list, a list that is too short and an id of 0 all mean that the path carries
        // no spell.
        var spellId = _pathMagicDef.AttachedMagicIds?.ElementAtOrDefault(index) ?? 0;
        if (spellId == 0 || Caster is not { } caster)
            return null;
        string[]? mods = _pathMagicDef.AttachedMagicModIds?.ElementAtOrDefault(index) is { Length: > 0 } mod ? [mod] : null;
        return _magicInstance.ServerLevelScene.SpawnCharacterSpell(
            caster,
            spellId,
            mods,
            InstanceAim,
            [],
            _magicInstance.PowerTags,
            _magicInstance.CasterCharacterLevel!,
            CombatMaths.FollowType.RemotelyControlled
        );
    }

    /// <summary>A client may learn the id before it has the instance, so this is tried in every step.</summary>
    private void Attach(Flight flight, SyncedObjectId magicId)
    {
        if (_magicInstance.FindSyncedObjectWithId<MagicInstanceGo>(magicId) is not { } attached || !Exists(attached))
            return;
        // The carrier shares the spell's parent, so the local position that Tick sets is measured
        // from the same origin.
        flight.Carrier = New("PathMagicInstance", attached.Transform.Parent);
        attached.SetFollowingObject(flight.Carrier);
    }

    private void Hit(Flight flight)
    {
        // Shared cooldowns were already ticked in Tick. Doing it here too would run them down once
        // more for each flight.
        if (!SharesCooldowns)
            flight.Cooldowns.Tick();
        var data = flight.Data;
        var aim = AimAt(data.Position, data.MoveDirection.Normalized);
        // Separate from the passing hits below: this resolves the path's own power, without a
        // target, in the area that the flight supplies.
        if (data.ShouldTriggerPowerDef)
            Resolve(null, aim.CopyWithCustomCatchArea(data.CatchArea), data.PathPowerDef);
        FindCharacters(_targetFilter, aim.CopyWithCustomCatchArea(_movingCatchArea), _movingCatchArea, _targets);
        HitPassedTargets(aim, flight.Cooldowns, _pathMagicDef.DamageCooldownTime);
    }
}
