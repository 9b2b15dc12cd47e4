using CharacterAssets;
using Network;
using Proto;
using static PlayerGo;

/// <summary>A player's mana and spell cards.</summary>
public sealed class HandComponent(PlayerGo player) : PlayerComponentBase(player)
{
    private const byte HandFollows = 7;

    // Mana and spells. The filled slots of the hand always come first.
    private readonly NewSpellAsset?[] _assignedSpells = new NewSpellAsset?[SPELL_SLOTS];
    private readonly Queue<NewSpellAsset> _spellQueue = [];
    private readonly List<SpellVfxHandler> _runningSpellsVfx = [];
    private List<SpellTypeId> _initialSpells = [];
    private NewSpellAsset? _nextSpell;
    private bool _assignedSpellsChanged;
    private float _manaCharge;

    /// <summary>On a client: the casts that are on their way to the server. It does not know of them yet.</summary>
    private readonly List<SpellDef> _castsOnTheirWay = [];
    private float _manaOnItsWay;

    /// <summary>On a client, the casts that the server has yet to confirm are already paid.</summary>
    public float ManaCharge
    {
        get => _manaOnItsWay > 0 ? MathF.Max(_manaCharge - _manaOnItsWay, 0) : _manaCharge;
        set
        {
            _player.AssertIsServer();
            _manaCharge = value;
        }
    }

    /// <summary>A factor on mana generation. Clients learn it only at spawn.</summary>
    public float ManaChargeModifier { get; private set; } = 1;

    /// <summary>On a client: whether the HUD has to redraw the hand. The HUD clears it.</summary>
    public bool SpellsChanged
    {
        get
        {
            _player.AssertIsClient();
            return _assignedSpellsChanged;
        }
        set
        {
            _player.AssertIsClient();
            _assignedSpellsChanged = value;
        }
    }

    private FixedLayoutDef? FixedLoadout => _player.GameMode.LevelConfig?.FixedLoadout;

    /// <summary>Deals the hand, shuffled unless the level fixes the order. Ids without a spell are left out.</summary>
    public void SetInitialSpellSelection(IEnumerable<SpellTypeId>? spellIds)
    {
        _spellQueue.Clear();
        if (spellIds is not null)
        {
            _initialSpells = [.. spellIds];
            var shuffle = FixedLoadout?.RandomizeSpellOrder ?? true;
            for (var undealt = _initialSpells.ToList(); undealt.Count > 0; )
            {
                var index = shuffle ? Rng.Range(0, undealt.Count) : 0;
                if (FindSpellAsset(undealt[index]) is { } spell)
                    _spellQueue.Enqueue(spell);
                undealt.RemoveAt(index);
            }
        }
        AssignSpells();
    }

    public void AssignSpells()
    {
        _nextSpell ??= TakeQueuedSpell();
        for (var slot = 0; slot < SPELL_SLOTS && _nextSpell is not null; slot++)
        {
            if (_assignedSpells[slot] is not null)
                continue;
            _assignedSpells[slot] = _nextSpell;
            _nextSpell = TakeQueuedSpell();
            _assignedSpellsChanged = true;
        }
    }

    /// <summary>On a client, a card whose cast the server has yet to confirm has already left its slot.</summary>
    public NewSpellAsset? GetAssignedSpell(int slot) =>
        slot is >= 0 and < SPELL_SLOTS && _assignedSpells[slot] is { } spell && !_castsOnTheirWay.Contains(spell.Def) ? spell : null;

    /// <summary>The slot that holds the spell, or -1.</summary>
    public int GetAssignedSpellIdx(NewSpellAsset spell) => SlotOf(spell.Def.Id);

    public NewSpellAsset? GetAssignedSpellWithId(SpellTypeId id) => GetAssignedSpell(SlotOf(id));

    /// <summary>The number of slots, filled or not.</summary>
    public int GetAssignedSpellsCount() => SPELL_SLOTS;

    public NewSpellAsset? GetNextSpell() => _nextSpell;

    public IEnumerable<NewSpellAsset?> GetAssignedSpells() => _assignedSpells;

    /// <summary>The hand, the queue and the next spell, in this order. A client does not know the queue.</summary>
    public IEnumerable<NewSpellAsset> GetSpells() => _assignedSpells.Concat(_spellQueue).Append(_nextSpell).OfType<NewSpellAsset>();

    public IEnumerable<SpellTypeId> GetInitialSpells() => _initialSpells;

    public CombatMaths.TeamId GetSpellTeam() => CombatMaths.GetSpellTeamFromPlayer(_player.Team);

    /// <summary>Only whole units of mana pay.</summary>
    public bool CanCastSpell(SpellDef spellDef) => (int)ManaCharge >= spellDef.ManaCost;

    public bool CanCastSpell(SpellTypeId spellId) => FindSpellAsset(spellId) is { } spell && CanCastSpell(spell.Def);

    public bool SpendMana(float amount)
    {
        _player.AssertIsServer();
        if (MathF.Floor(_manaCharge) < amount)
            return false;
        _manaCharge -= amount;
        return true;
    }

    public void GiveMana(float amount) => ManaCharge = MathF.Min(_manaCharge + amount, MANA_CHARGE_MAX);

    public void AddManaChargeModifier(float value)
    {
        _player.AssertIsServer();
        ManaChargeModifier += value;
        Log.Player.Log($"Adding {value} to mana charge modifier for player SID {_player.SyncedObjectId}. It is now {ManaChargeModifier}");
    }

    public void SetManaChargeModifier(float value)
    {
        _player.AssertIsServer();
        ManaChargeModifier = value;
        Log.Player.Log($"Mana charge modifier for player SID {_player.SyncedObjectId} is now {value}");
    }

    /// <summary>The level that a spell is played at, without boosts. A client reads it from its own player's inventory.</summary>
    public int GetSpellLevelFromInventory(SpellTypeId spellId)
    {
        if (FixedLoadout is { SpellLevels.Length: > 0 })
            return FixedSpellLevel(spellId) ?? 1;
        return (_player.IsServer ? _player.Inventory : FindFirst<Init>()?.Player.Inventory)?.FindSpell(spellId)?.Level ?? 1;
    }

    /// <summary>Hands a cast's magic instance to the effects that this client started for it ahead of the server's answer.</summary>
    public SpellVfxHandler? OnSpellMagicInstanceCreated(
        SpellVfxHandlerInstanceId runningSpellSpellVfxHandlerInstanceId,
        MagicInstanceGo magicInstance
    )
    {
        _player.AssertIsClient();
        var handler = _runningSpellsVfx.Find(running => running.SpellVfxHandlerInstanceId == runningSpellSpellVfxHandlerInstanceId);
        handler?.SetMagicInstance(magicInstance);
        return handler;
    }

    /// <summary>
    /// The update that follows a cast's magic instance is the first one with the mana paid and the next card. A refused cast is forgotten
    /// after a while, and its card comes back.
    /// </summary>
    private void CountCastsOnTheirWay()
    {
        var before = _castsOnTheirWay.Count;
        _castsOnTheirWay.Clear();
        _manaOnItsWay = 0;
        foreach (var cast in _runningSpellsVfx)
        {
            if (cast.IsUnanswered)
                AddCastOnItsWay(cast.SpellAsset.Def);
        }
        _assignedSpellsChanged |= _castsOnTheirWay.Count < before;
    }

    public void RemoveFinishedSpellEffects()
    {
        for (var i = _runningSpellsVfx.Count - 1; i >= 0; i--)
        {
            if (!_runningSpellsVfx[i].IsDone)
                continue;
            _runningSpellsVfx[i].Cleanup();
            _runningSpellsVfx.RemoveAt(i);
        }
    }

    public int? FixedSpellLevel(SpellTypeId spellId) =>
        FixedLoadout is { Spells: { } spells, SpellLevels: { } levels }
        && Array.IndexOf(spells, spellId) is >= 0 and var index
        && index < levels.Length
            ? levels[index]
            : null;

    private int SlotOf(SpellTypeId id)
    {
        for (var slot = 0; slot < SPELL_SLOTS; slot++)
        {
            if (_assignedSpells[slot]?.Def.Id == id)
                return slot;
        }
        return -1;
    }

    private NewSpellAsset? TakeQueuedSpell() => _spellQueue.TryDequeue(out var spell) ? spell : null;

    public static NewSpellAsset? FindSpellAsset(SpellTypeId id) => NewCharacterAssets.Instance?.GetSpellAsset(id);

    public void PackSpawn(TypedBinaryWriter w)
    {
        PackHand(w);
        w.WriteFloat(ManaChargeModifier);
    }

    public void UnpackSpawn(TypedBinaryReader r)
    {
        UnpackHand(r);
        ManaChargeModifier = r.ReadFloat();
    }

    public void PackInitialSpells(TypedBinaryWriter w)
    {
        w.WriteByte(checked((byte)_initialSpells.Count), true);
        foreach (var spell in _initialSpells)
            w.WriteInt((int)spell);
    }

    public void UnpackInitialSpells(TypedBinaryReader r)
    {
        _initialSpells = [];
        for (int count = r.ReadByte(); count > 0; count--)
        {
            if (r.ReadInt() is not 0 and var id)
                _initialSpells.Add((SpellTypeId)id);
        }
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteFloat(_manaCharge);
        w.WriteByte(_assignedSpellsChanged ? HandFollows : (byte)0, true);
        if (_assignedSpellsChanged)
            PackHand(w);
        _assignedSpellsChanged = false;
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        _manaCharge = r.ReadFloat();
        CountCastsOnTheirWay();
        if (r.ReadByte() != 0)
            UnpackHand(r);
    }

    /// <summary>The card goes to the end of the queue, and the next one takes its slot.</summary>
    public void ReplaceCard(int slot, NewSpellAsset spell)
    {
        _spellQueue.Enqueue(spell);
        _assignedSpells[slot] = null;
        AssignSpells();
    }

    public void AddRunningSpell(SpellVfxHandler handler) => _runningSpellsVfx.Add(handler);

    /// <summary>On a client: takes the card and its price before the server knows of the cast.</summary>
    public void AddCastOnItsWay(SpellDef spell)
    {
        _castsOnTheirWay.Add(spell);
        _manaOnItsWay += spell.ManaCost;
    }

    private void PackHand(TypedBinaryWriter w)
    {
        var filled = _assignedSpells.OfType<NewSpellAsset>().ToList();
        w.WriteUInt(filled.Count);
        foreach (var spell in filled)
            w.WriteInt((int)spell.Def.Id);
        w.WriteBool(_nextSpell is not null);
        if (_nextSpell is not null)
            w.WriteInt((int)_nextSpell.Def.Id);
    }

    private void UnpackHand(TypedBinaryReader r)
    {
        var filled = r.ReadUInt();
        if (filled > SPELL_SLOTS)
            throw new NetworkStreamException($"A hand of {filled} spells");
        for (var slot = 0; slot < SPELL_SLOTS; slot++)
            _assignedSpells[slot] = slot < filled ? UnpackSpell(r) : null;
        _nextSpell = r.ReadBool() ? UnpackSpell(r) : null;
        _assignedSpellsChanged = true;
    }

    private NewSpellAsset? UnpackSpell(TypedBinaryReader r)
    {
        var spell = FindSpellAsset((SpellTypeId)r.ReadInt());
        if (spell is not null)
            _player.ClientLevelScene?.AddPredictedSpellUsage(spell);
        return spell;
    }
}
