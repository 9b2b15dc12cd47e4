/*
 * Sets up a player's spell and decides who shows its effects. On the server, Setup works out how
 * much of the cast time is left. On a client, UnpackSpawn calls the same Setup, and
 * AdoptOrStartEffects asks the owner for the handler that is already playing the effects. If there
 * is one, it supplies the remaining delay and shows the running and stop effects; otherwise this
 * instance plays them itself with the delay that the server sent.
 */
using Effects;
using Network;
using Proto;
using static CombatMaths;

/// <summary>
/// A spell that a player cast from the hand. The casting client has already started the effects when the card was released; there the
/// instance takes them over, which hides the network delay.
/// </summary>
public sealed class PlayerMagicInstanceGo : MagicInstanceGo
{
    /// <summary>
    /// Null on the server, and on clients where there was nothing to take over. The methods that
    /// show effects branch on this.
    /// </summary>
    private SpellVfxHandler? _spellVfxHandler;
    private PlayerGo? _owner;
    private SpellVfxHandlerInstanceId _runningSpellSpellVfxHandlerInstanceId;

    public PlayerGo? Owner => _owner;

    /// <summary>
    /// Uses the owner's client id, or this object's own if the owner is unknown.
    /// </summary>
    private VfxPlayArgs? PlayArgs => ClientLevelScene?.CreateVfxPlayArgs(_owner?.ClientId ?? ClientId);

    public override PlayerGo? GetOwningPlayer() => _owner;

    public override RootVfx? GetRunningVfx() => _spellVfxHandler?.RunningVfx ?? base.GetRunningVfx();

    public void Setup(
        PlayerGo? owner,
        SpellVfxHandlerInstanceId runningSpellSpellVfxHandlerInstanceId,
        float networkDelay,
        int level,
        int aspectLevel,
        SpellTypeId spellId,
        Vec2 pos,
        Vec2 dir,
        List<SyncedObjectId>? targetIds,
        Combat.PowerTags tagsToPassAlong,
        FollowType overriddenFollowType
    )
    {
        _owner = owner;
        // Set before the inherited Setup is called, as are the levels.
        _team = owner?.GetSpellTeam() ?? TeamId.None;
        _spellLevel = level;
        _aspectLevel = aspectLevel;
        _runningSpellSpellVfxHandlerInstanceId = runningSpellSpellVfxHandlerInstanceId;
        if (!Setup(spellId, pos, dir, targetIds, tagsToPassAlong, null, overriddenFollowType))
            return;
        Object.Name = $"PlayerMagic {spellId} SID {SyncedObjectId}";
        if (IsClient)
        {
            AdoptOrStartEffects();
            return;
        }
        // Time that the command spent on its way is taken off the cast time. With a cast time of
        // 0.5, a delay of 0.2 leaves 0.3, a delay of 0.9 leaves 0 and is logged, and a negative
        // one leaves the full 0.5.
        if (networkDelay > Globals.SPELL_CAST_DURATION)
            Log.Magic.Log($"MagicInstanceGo: network delay > SPELL_CAST_DURATION ({networkDelay} > {Globals.SPELL_CAST_DURATION})");
        // A command that isn't timed reports a negative delay.
        _delayStart = Globals.SPELL_CAST_DURATION - Math.Clamp(networkDelay, 0, Globals.SPELL_CAST_DURATION);
    }

    /// <summary>
    /// UnpackSpawn must read the same fields in the same order. The power tags aren't among them.
    /// </summary>
    public override void PackSpawn(TypedBinaryWriter w)
    {
        base.PackSpawn(w);
        w.WriteSyncedObjectId(_owner?.SyncedObjectId ?? SyncedObjectId.Invalid);
        w.WriteInt((int)_baseSpellAsset.Def.Id);
        w.WriteVector2(Position);
        w.WriteVector2(Direction);
        w.WriteByte((byte)_runningSpellSpellVfxHandlerInstanceId, true);
        w.WriteInt(_targets.Count);
        foreach (var id in _targets)
            w.WriteUInt((uint)id);
        w.WriteFloat(_delayStart);
        w.WriteInt(_spellLevel);
        w.WriteInt(_aspectLevel);
        w.WriteInt((int)_followType);
    }

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        base.UnpackSpawn(r);
        var owner = FindSyncedObjectWithId<PlayerGo>(r.ReadSyncedObjectId());
        var spellId = (SpellTypeId)r.ReadInt();
        var pos = r.ReadVector2AbsPos();
        var dir = r.ReadVector2RelPos();
        var handlerId = (SpellVfxHandlerInstanceId)r.ReadByte();
        var targets = new List<SyncedObjectId>();
        for (var count = r.ReadInt(); count > 0; count--)
            targets.Add((SyncedObjectId)r.ReadUInt());
        var delay = r.ReadFloat();
        var level = r.ReadInt();
        var aspectLevel = r.ReadInt();
        var followType = (FollowType)r.ReadInt();
        // The 0 for the network delay has no effect, as clients leave Setup before it is used.
        Setup(owner, handlerId, 0, level, aspectLevel, spellId, pos, dir, targets, Combat.PowerTags.None, followType);
        // Has to follow Setup, which looks for the handler. A handler that was taken over has
        // already set the delay from its own clock, and the server's value must not replace it.
        if (_spellVfxHandler is null)
            _delayStart = delay;
    }

    protected override void ShowRunningVfx()
    {
        if (_spellVfxHandler is not null)
        {
            _spellVfxHandler.ShowRunningVfx();
            return;
        }
        // Without a handler, the start effect has to be ended here before the running one begins.
        _startVfx.RunToEnd();
        _runningVfx = PlayAreaEffect(SpellDef.RunningEffect, true, PlayArgs);
    }

    protected override void ShowStopVfx()
    {
        if (_spellVfxHandler is not null)
            _spellVfxHandler.ShowStopVfx();
        else
            PlayAreaEffect(SpellDef.StopEffect, false, PlayArgs);
    }

    private void AdoptOrStartEffects()
    {
        ClientLevelScene?.AddPredictedSpellUsage(_baseSpellAsset);
        // The id tells the owner which of its running casts belongs to this instance. Without an
        // owner there is no handler.
        _spellVfxHandler = _owner?.OnSpellMagicInstanceCreated(_runningSpellSpellVfxHandlerInstanceId, this);
        if (_spellVfxHandler is not null)
        {
            // Counts from the moment when the effects started here. With a cast time of 0.5 and
            // effects that are 0.2 old, 0.3 remain; older effects than the cast time leave 0.
            _delayStart = MathF.Max(Globals.SPELL_CAST_DURATION - _spellVfxHandler.TimeSinceStarted, 0);
            return;
        }
        _startVfx = PlayAreaEffect(SpellDef.StartEffect, true, PlayArgs);
        // Whoever watches a player hears the cards that the player heard.
        if (_owner is { IsLocalPlayer: true } && ClientLevelScene is { IsObserver: true })
            SpellVfxHandler.PostCastSound(SpellDef);
    }
}
