/*
 * Sets up a character's spell on both sides and carries it to clients. The server calls the public
 * Setup; PackSpawn then writes what clients need, and UnpackSpawn reads it in the same order and
 * calls the same Setup. That method fills in the caster's data before it hands over to the
 * inherited Setup. Effects are started on clients only.
 */
using Network;
using Proto;
using static CombatMaths;

/// <summary>A spell that a character cast. It starts without delay.</summary>
public sealed class OtherMagicInstanceGo : MagicInstanceGo
{
    private SyncedObjectId _casterId;

    /// <param name="casterLevel">Null on clients.</param>
    public void Setup(
        SyncedObjectId casterSyncedObjectId,
        CharacterLevel? casterLevel,
        SpellTypeId spellId,
        Vec2 pos,
        Vec2 dir,
        List<SyncedObjectId>? targetIds,
        Combat.PowerTags tagsToPassAlong,
        IReadOnlyCollection<string>? modIds,
        FollowType overriddenFollowType
    )
    {
        // A client may not find the caster. The source position read in UnpackSpawn then stays in
        // place, and the team isn't set here.
        _source = FindSyncedObjectWithId<CharacterGo>(casterSyncedObjectId);
        if (_source is not null)
        {
            _casterId = casterSyncedObjectId;
            _sourcePosition = _source.Position;
            _team = _source.Team;
        }
        _casterCharacterLevel = casterLevel;
        _delayStart = 0;
        // If the inherited Setup fails, the spell gets neither a name nor effects.
        if (!Setup(spellId, pos, dir, targetIds, tagsToPassAlong, modIds, overriddenFollowType))
            return;
        Object.Name = $"OtherMagic {spellId} SID {SyncedObjectId}";
        if (IsServer)
            return;
        ClientLevelScene?.AddPredictedSpellUsage(_baseSpellAsset);
        _startVfx = PlayAreaEffect(SpellDef.StartEffect, true);
    }

    public override void PackSpawn(TypedBinaryWriter w)
    {
        base.PackSpawn(w);
        w.WriteInt((int)SpellDef.Id);
        w.WriteUInt((uint)_casterId);
        // A caster that no longer exists is written as the zero vector, so that the field is still
        // there for the reader.
        w.WriteVector2(Exists(_source) ? _source.Position : Vec2.Zero);
        w.WriteVector2(Position);
        w.WriteVector2(Direction);
        w.WriteInt(_targets.Count);
        foreach (var id in _targets)
            w.WriteSyncedObjectId(id);
        w.WriteInt((int)_followType);
        // A missing list is written as a count of 0 and arrives as an empty list.
        w.WriteInt(_modIds?.Count ?? 0);
        foreach (var id in _modIds ?? [])
            w.WriteString(id);
    }

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        base.UnpackSpawn(r);
        var spellId = (SpellTypeId)r.ReadInt();
        var casterId = (SyncedObjectId)r.ReadUInt();
        // Set before Setup, which replaces it with the caster's current position if it finds the
        // caster.
        _sourcePosition = r.ReadVector2AbsPos();
        var pos = r.ReadVector2AbsPos();
        var dir = r.ReadVector2RelPos();
        var targets = new List<SyncedObjectId>();
        for (var count = r.ReadInt(); count > 0; count--)
            targets.Add(r.ReadSyncedObjectId());
        var followType = (FollowType)r.ReadInt();
        var modIds = new List<string>();
        for (var count = r.ReadInt(); count > 0; count--)
            modIds.Add(r.ReadString());
        // The caster's level and the power tags aren't sent, so clients pass null and None.
        Setup(casterId, null, spellId, pos, dir, targets, Combat.PowerTags.None, modIds, followType);
    }

    protected override void ShowRunningVfx()
    {
        // If both are the same effect, the start effect simply goes on.
        if (TweakVfx(SpellDef.RunningEffect).ToString() != TweakVfx(SpellDef.StartEffect).ToString())
            _runningVfx = PlayAreaEffect(SpellDef.RunningEffect, true);
    }

    protected override void ShowStopVfx() => PlayAreaEffect(SpellDef.StopEffect, false);
}
