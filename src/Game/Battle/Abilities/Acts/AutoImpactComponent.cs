/*
 * Carries hits from the server to the impact effects on clients. Add queues each newly hit
 * character, Tick keeps the queued positions current, and PackUpdate sends the queue and empties
 * it; on the other side, UnpackUpdate plays one effect for each entry. The set of seen ids
 * outlives the sending, so Clear has to be called between runs for a character to be reported
 * again.
 */
using Network;

/// <summary>Tells clients whom an attack hit, once for each character and run, so that they can play the impact effect.</summary>
public sealed class AutoImpactComponent(CharacterGo character, ActBase actBase, VfxSetupDef impactEffect) : ActComponent(character, actBase)
{
    /// <summary>
    /// The id and position are kept beside the character, so a hit can still be sent after the
    /// character has ceased to exist.
    /// </summary>
    private readonly record struct Entry(CharacterGo Character, SyncedObjectId Sid, Vec2 ImpactPos);

    private readonly List<Entry> _newDamagedEnemies = [];
    /// <summary>
    /// Holds the reported and the disabled characters alike.
    /// </summary>
    private readonly HashSet<SyncedObjectId> _seenEnemies = [];
    private readonly VfxSetupDef _impactEffect = impactEffect;

    public void Clear()
    {
        _newDamagedEnemies.Clear();
        _seenEnemies.Clear();
    }

    public void Add(CharacterGo? target)
    {
        // HashSet.Add returns false for a known id, so a beam that hits the same character four
        // times queues one entry.
        if (Exists(target) && _seenEnemies.Add(target.SyncedObjectId))
            _newDamagedEnemies.Add(new Entry(target, target.SyncedObjectId, target.Position));
    }

    /// <summary>These characters are never reported in this run.</summary>
    public void DisableTargets(params ReadOnlySpan<CharacterGo?> targets)
    {
        // This only blocks later calls of Add; an entry already queued is still sent.
        foreach (var target in targets)
        {
            if (target is not null)
                _seenEnemies.Add(target.SyncedObjectId);
        }
    }

    public void Tick()
    {
        for (var i = 0; i < _newDamagedEnemies.Count; i++)
        {
            // The entry is a copy, so the changed one has to be written back by index. A character
            // that no longer exists keeps its last position.
            var entry = _newDamagedEnemies[i];
            if (Exists(entry.Character))
                _newDamagedEnemies[i] = entry with { ImpactPos = entry.Character.Position };
        }
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteInt(_newDamagedEnemies.Count);
        foreach (var entry in _newDamagedEnemies)
        {
            w.WriteSyncedObjectId(entry.Sid);
            w.WriteVector2AbsPos(entry.ImpactPos);
        }
        _newDamagedEnemies.Clear();
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        for (var count = r.ReadInt(); count > 0; count--)
        {
            // Both values are read before the id is checked, or the next entry would start at the
            // wrong place in the stream.
            var sid = r.ReadSyncedObjectId();
            var position = r.ReadVector2AbsPos();
            if (sid != SyncedObjectId.Invalid)
                ShowImpact(_character.FindSyncedObjectWithId<CharacterGo>(sid), position);
        }
    }

    private void ShowImpact(CharacterGo? target, Vec2 position)
    {
        var effect = _character.VisualTweaks?.TweakVfx(_impactEffect) ?? _impactEffect;
        if (!effect.IsSet || _character.ClientLevelScene?.Effects is not { } pool)
            return;
        // If this client can't find the character, the effect plays at the position that was sent,
        // without a direction.
        if (Exists(target))
            pool.TriggerEffect(target, effect, _character.Forward);
        else
            pool.TriggerEffect(position, effect, Vec2.Zero);
    }
}
