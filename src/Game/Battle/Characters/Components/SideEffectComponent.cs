/*
 * Keeps the conditions of a character, timed on the server and mirrored on clients. On the server
 * TriggerSideEffect checks immunity, works out the duration and adds an instance to the entry of
 * its kind; TickServer counts the instances down and drops an entry with its last one. PackUpdate
 * sends the kinds without their timers, and UnpackUpdate builds the client's own entries from
 * them. On the server _activeSideEffects mirrors the entries, so AddInstance and RemoveEntry
 * change both together. Entries and instances come from pools and must not be used after
 * RemoveEntry.
 */
using Morrowen.Utils;
using Network;
using static CombatMaths;

/// <summary>
/// The timed conditions of a character. Each application is an instance with its own timer; a kind is active while any of its
/// instances has time left, and is never stronger for having several.
/// </summary>
public sealed partial class SideEffectComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private readonly Dictionary<SideEffectId, SideEffectEntry> _sideEffectEntries = [];
    private readonly LazyPool<SideEffectEntry> _entryPool = new(static entry => entry.Reset(), 1, 5);
    /// <summary>
    /// Null on clients, whose entries hold no instances, so the code that reaches the pool with !
    /// runs on the server only.
    /// </summary>
    private readonly LazyPool<SideEffectInstanceEntry>? _instancePool = character.IsServer
        ? new(static instance => instance.Reset(), 1, 5)
        : null;
    private SideEffectId _activeSideEffects;

    /// <summary>Also holds the kinds that ended since the last update, so that clients see even the shortest.</summary>
    private SideEffectId _sideEffectsToSync;

    public SideEffectId ActiveSideEffects => _activeSideEffects;

    /// <summary>Whether any kind of the mask is active.</summary>
    public bool HasSideEffect(SideEffectId sideEffectMask) => (_activeSideEffects & sideEffectMask) != 0;

    /// <summary>
    /// Pass a single kind: Array.IndexOf looks for an exact match, so a mask of two kinds isn't
    /// found even if both are listed. An active HealDebuffs blocks the debuffs as well.
    /// </summary>
    public bool IsImmuneToSideEffect(SideEffectId sideEffectId) =>
        _character.Def.SideEffectImmunities is { } immunities && Array.IndexOf(immunities, sideEffectId) >= 0
        || HasSideEffect(SideEffectId.HealDebuffs) && (sideEffectId & SideEffectId.Debuffs) != 0;

    /// <summary>Counts kinds, not instances.</summary>
    public int CountSideEffects(SideEffectId mask)
    {
        // Goes by entries, so on a client a kind that has ended still counts until TickClient
        // removes its entry.
        var count = 0;
        foreach (var kind in _sideEffectEntries.Keys)
        {
            if ((kind & mask) != 0)
                count++;
        }
        return count;
    }

    public void TriggerSideEffect(
        SyncedObjectId sourceId,
        int gameplayLevel,
        CharacterLevel? sourceCharacterLevel,
        TeamId sourceTeam,
        PowerDef powerDef,
        bool bypassMagicalResistance
    ) =>
        TriggerSideEffect(
            new SideEffectTriggerParcel(
                sourceId,
                gameplayLevel,
                sourceCharacterLevel,
                sourceTeam,
                powerDef.SideEffectId,
                powerDef.RespectArchetype,
                powerDef.RespectResistance,
                powerDef.ForceRespectResistance,
                powerDef.SideEffectTimer,
                powerDef.SideEffectLevelTimeMultiplier,
                powerDef.SideEffectLevelAdd,
                powerDef.SideEffectMinTime,
                powerDef.SideEffectParams,
                bypassMagicalResistance
            )
        );

    public void TriggerSideEffect(
        SyncedObjectId sourceId,
        int gameplayLevel,
        CharacterLevel? sourceCharacterLevel,
        TeamId sourceTeam,
        SideEffectDef sideEffect,
        bool bypassMagicalResistance
    ) =>
        TriggerSideEffect(
            new SideEffectTriggerParcel(
                sourceId,
                gameplayLevel,
                sourceCharacterLevel,
                sourceTeam,
                sideEffect.SideEffectId,
                sideEffect.RespectArchetype,
                sideEffect.RespectResistance,
                sideEffect.ForceRespectResistance,
                sideEffect.SideEffectTimer,
                sideEffect.SideEffectLevelTimeMultiplier,
                sideEffect.SideEffectLevelAdd,
                sideEffect.SideEffectMinTime,
                sideEffect.SideEffectParams,
                bypassMagicalResistance
            )
        );

    /// <summary>An application that lasts no time adds no instance, but still has all its other consequences.</summary>
    public void TriggerSideEffect(in SideEffectTriggerParcel seParcel)
    {
        _character.AssertIsServer();
        var kind = seParcel.sideEffectId;
        // Leaves before the command is sent, so a building that the effect doesn't apply to
        // announces no immunity either.
        if (_character.ArcheType == ArcheType.Building && seParcel.respectArchetype)
            return;
        var isImmune = IsImmuneToSideEffect(kind);
        // Has to run before AddInstance, which makes HasSideEffect true. Renewing a kind that is
        // still active sends no command.
        if (isImmune || !HasSideEffect(kind))
            _character.SendSideEffectReceivedCmd(
                new Combat.SideEffectParcel
                {
                    SourceId = seParcel.sourceId,
                    SideEffectId = kind,
                    IsTargetImmune = isImmune,
                }
            );
        if (isImmune)
            return;

        var found = _character.FindSyncedObjectWithId<CharacterGo>(seParcel.sourceId);
        var source = Exists(found) ? found : null;
        if (CalculateDuration(seParcel) is > 0 and var duration)
            AddInstance(seParcel, duration);

        if (kind == SideEffectId.Revenge)
            _character.SetReflectedDamagePct(_character.GameMode.Modifiers.SideEffects.RevengeReflectedDamageMultiplier);
        if (kind == SideEffectId.Taunted)
            _character.TargetFinder.SetTauntTarget(source);
        // A character that should handle external influences goes to that brain even when taunted;
        // the Fighting brain is only the second choice.
        if (_character.ShouldHandleExternalInfluences())
            _character.ActivateBrain(CharacterGo.BrainId.ExternalInfluence, false, "Blocking side effect activated");
        else if (kind == SideEffectId.Taunted)
            _character.ActivateBrain(CharacterGo.BrainId.Fighting, false, "Taunt started");
        // Ends the debuffs already there; IsImmuneToSideEffect refuses new ones for as long as
        // HealDebuffs is active.
        if (kind == SideEffectId.HealDebuffs)
            CancelSideEffects(SideEffectId.Debuffs);
        // Raised for each application that gets this far, renewals included, unlike the command
        // above.
        _character.LevelScene.GameplayEvents.TriggerOnSideEffectStart(kind, source, _character);
    }

    /// <summary>The kinds stay active until the next tick.</summary>
    public void CancelSideEffects(SideEffectId sideEffectMask)
    {
        _character.AssertIsServer();
        foreach (var entry in _sideEffectEntries.Values)
        {
            if ((entry.Id & sideEffectMask) == 0)
                continue;
            // TickServer then takes the timers below 0 and removes the instances. One added after
            // the cancel has its own timer and keeps the kind active.
            foreach (var instance in entry.Instances)
                instance.Timer = 0;
        }
    }

    public void ClearAllSideEffects(string debugReason)
    {
        // Unlike CancelSideEffects, this works at once. On the server _sideEffectsToSync is left
        // alone, so the next update still names the kinds and the one after it drops them.
        foreach (var entry in _sideEffectEntries.Values)
            RemoveEntry(entry);
        _activeSideEffects = SideEffectId.None;
    }

    public void OnCharacterDie()
    {
        // Comes before the clearing, which hands the curse's instances back to the pool.
        if (_character.IsServer && _sideEffectEntries.TryGetValue(SideEffectId.SummonCurse, out var curse))
            TriggerCurseSummon(curse.Instances);
        ClearAllSideEffects("Character died");
    }

    public void Tick()
    {
        if (_character.IsServer)
            TickServer();
        else
            TickClient();
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        var kinds = (uint)_sideEffectsToSync;
        w.WriteUInt(uint.PopCount(kinds));
        // Each round drops the lowest set bit through kinds & (kinds - 1). For 0b1010 the count is
        // 2 and the values written are 2 and 8.
        for (; kinds != 0; kinds &= kinds - 1)
            w.WriteUInt(1u << (int)uint.TrailingZeroCount(kinds));
        _sideEffectsToSync = _activeSideEffects;
    }

    public string GetDebugString() =>
        string.Concat(
            _sideEffectEntries.Values.Select(entry =>
                _character.IsClient
                    ? $"{entry.Id}, "
                    : $"{entry.Id} ({string.Join(", ", entry.Instances.Select(static instance => FormattableString.Invariant($"{instance.Timer:0.0}s")))}), "
            )
        );

    private float CalculateDuration(in SideEffectTriggerParcel parcel)
    {
        // bypassMagicalResistance beats both other flags; forceRespectResistance applies
        // resistance even to a kind outside AffectedByMagicalResistance.
        var isResisted =
            !parcel.bypassMagicalResistance
            && (
                parcel.forceRespectResistance
                || parcel.respectResistance && (parcel.sideEffectId & SideEffectId.AffectedByMagicalResistance) != 0
            );
        var scale = isResisted ? CalculateMagicalEffectScale(_character, parcel.gameplayLevel, parcel.sideEffectLevelAdd) : 1;
        var full = CalculateSideEffectTimer(
            parcel.gameplayLevel,
            _character.GameMode.Modifiers.SideEffects,
            parcel.sideEffectTimer,
            parcel.sideEffectLevelTimeMultiplier,
            parcel.sideEffectLevelAdd
        );
        // The minimum limits what resistance can take away but never exceeds the full time. With
        // full 4, scale 0.25 and minimum 2 the result is max(1, 2) = 2; with minimum 6 it is
        // max(1, 4) = 4.
        return MathF.Max(scale * full, MathF.Min(parcel.sideEffectMinTime, full));
    }

    private void AddInstance(in SideEffectTriggerParcel parcel, float duration)
    {
        // A new application isn't merged with earlier ones: 3 seconds followed at once by 1 second
        // leave the kind active for 3 seconds.
        var instance = _instancePool!.TakeWrapperless()!;
        instance.ParamsDef = parcel.sideEffectParams;
        instance.Timer = duration;
        instance.SourceId = parcel.sourceId;
        instance.SourceTeam = parcel.sourceTeam;
        instance.SourceCharacterLevel = parcel.sourceCharacterLevel;
        instance.SourceLevel = parcel.gameplayLevel;
        var entry = _sideEffectEntries.GetValueOrDefault(parcel.sideEffectId) ?? AddEntry(parcel.sideEffectId);
        entry.Instances.Add(instance);
        _activeSideEffects |= entry.Id;
        _sideEffectsToSync |= entry.Id;
    }

    private SideEffectEntry AddEntry(SideEffectId kind)
    {
        var entry = _entryPool.TakeWrapperless()!;
        entry.Id = kind;
        return _sideEffectEntries[kind] = entry;
    }

    /// <summary>Safe while the entries are enumerated: a dictionary allows removals then.</summary>
    private void RemoveEntry(SideEffectEntry entry)
    {
        // The Id and the effect are read before the entry returns to the pool, whose reset
        // callback clears them.
        if (entry.ShownVisuals)
            EndVisuals(entry);
        foreach (var instance in entry.Instances)
            _instancePool!.Return(instance);
        _sideEffectEntries.Remove(entry.Id);
        _activeSideEffects &= ~entry.Id;
        _entryPool.Return(entry);
    }

    private void TickServer()
    {
        if (_activeSideEffects == SideEffectId.None)
            return;
        foreach (var entry in _sideEffectEntries.Values)
        {
            var instances = entry.Instances;
            for (var i = instances.Count - 1; i >= 0; i--)
            {
                instances[i].Timer -= Ticker.Dt.Fixed;
                if (instances[i].Timer > 0)
                    continue;
                _instancePool!.Return(instances[i]);
                instances.RemoveAt(i);
            }
            if (instances.Count == 0)
                RemoveEntry(entry);
        }
    }

    /// <summary>Of the curses that one side laid for the same character type, only the one of the highest level summons.</summary>
    private void TriggerCurseSummon(List<SideEffectInstanceEntry> instances)
    {
        var curses = new List<CurseSummonEntry>();
        foreach (var instance in instances)
        {
            if (instance.ParamsDef?.Summon is not { CharacterId: not Proto.CharacterTypeId.None, Count: not 0 } summon)
                continue;
            // A level of 1 or more in the definition wins, then the source's own level, then the
            // plain level stored with the instance. The source's level is cloned because the next
            // statement changes it.
            var level =
                summon.Level >= 1
                    ? CharacterLevel.Create(summon.Level)
                    : instance.SourceCharacterLevel?.Clone() ?? CharacterLevel.Create(instance.SourceLevel);
            // The adjustment applies to whichever level was chosen: a BaseLevel of 10 with
            // LevelMultiply 2 and LevelAdd 1 becomes 21.
            level.BaseLevel = level.BaseLevel * summon.LevelMultiply + summon.LevelAdd;

            var side = ExpandToTrueTeam(instance.SourceTeam);
            var rival = curses.FindIndex(curse =>
                curse.Summon.CharacterId == summon.CharacterId && ExpandToTrueTeam(curse.SourceTeam) == side
            );
            // On a tie the earlier curse stays. Of gameplay levels 7, 9 and 9 for one character
            // type and side, the first 9 is left.
            if (rival >= 0 && curses[rival].SummonLevel.GameplayLevel >= level.GameplayLevel)
                continue;
            if (rival >= 0)
                curses.RemoveAt(rival);
            curses.Add(new CurseSummonEntry(summon, level, instance.SourceTeam));
        }
        // Summoning waits until all curses are compared, since a later one can still replace an
        // earlier one. Each summon is made for the team that laid the curse.
        foreach (var curse in curses)
            _character.ServerLevelScene.Summons.SummonCharacters(
                curse.Summon,
                curse.SummonLevel,
                curse.SourceTeam,
                _character.Abilities.AimAtOwnPosition()
            );
    }
}
