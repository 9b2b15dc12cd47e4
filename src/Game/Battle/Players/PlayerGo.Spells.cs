using CharacterAssets;
using Proto;

// Mana, and the hand of three spells with the queue that cast spells cycle through.
public sealed partial class PlayerGo
{
    public const float MANA_CHARGE_MAX = 10;
    public const int SPELL_SLOTS = 3;

    /// <summary>On a client, the casts that the server has yet to confirm are already paid.</summary>
    public float ManaCharge
    {
        get => _manaOnItsWay > 0 ? MathF.Max(_manaCharge - _manaOnItsWay, 0) : _manaCharge;
        set
        {
            AssertIsServer();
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
            AssertIsClient();
            return _assignedSpellsChanged;
        }
        set
        {
            AssertIsClient();
            _assignedSpellsChanged = value;
        }
    }

    private FixedLayoutDef? FixedLoadout => GameMode.LevelConfig?.FixedLoadout;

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

    public NewSpellAsset? GetAssignedSpell(int slot) => slot is >= 0 and < SPELL_SLOTS ? _assignedSpells[slot] : null;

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

    public CombatMaths.TeamId GetSpellTeam() => CombatMaths.GetSpellTeamFromPlayer(Team);

    /// <summary>Only whole units of mana pay.</summary>
    public bool CanCastSpell(SpellDef spellDef) => (int)ManaCharge >= spellDef.ManaCost;

    public bool CanCastSpell(SpellTypeId spellId) => FindSpellAsset(spellId) is { } spell && CanCastSpell(spell.Def);

    public bool SpendMana(float amount)
    {
        AssertIsServer();
        if (MathF.Floor(_manaCharge) < amount)
            return false;
        _manaCharge -= amount;
        return true;
    }

    public void GiveMana(float amount) => ManaCharge = MathF.Min(_manaCharge + amount, MANA_CHARGE_MAX);

    public void AddManaChargeModifier(float value)
    {
        AssertIsServer();
        ManaChargeModifier += value;
        Log.Player.Log($"Adding {value} to mana charge modifier for player SID {SyncedObjectId}. It is now {ManaChargeModifier}");
    }

    public void SetManaChargeModifier(float value)
    {
        AssertIsServer();
        ManaChargeModifier = value;
        Log.Player.Log($"Mana charge modifier for player SID {SyncedObjectId} is now {value}");
    }

    /// <summary>The level that a spell is played at, without boosts. A client reads it from its own player's inventory.</summary>
    public int GetSpellLevelFromInventory(SpellTypeId spellId)
    {
        if (FixedLoadout is { SpellLevels.Length: > 0 })
            return FixedSpellLevel(spellId) ?? 1;
        return (IsServer ? _inventory : FindFirst<Init>()?.Player.Inventory)?.FindSpell(spellId)?.Level ?? 1;
    }

    /// <summary>Hands a cast's magic instance to the effects that this client started for it ahead of the server's answer.</summary>
    public SpellVfxHandler? OnSpellMagicInstanceCreated(
        SpellVfxHandlerInstanceId runningSpellSpellVfxHandlerInstanceId,
        MagicInstanceGo magicInstance
    )
    {
        AssertIsClient();
        var handler = _runningSpellsVfx.Find(running => running.SpellVfxHandlerInstanceId == runningSpellSpellVfxHandlerInstanceId);
        handler?.SetMagicInstance(magicInstance);
        return handler;
    }

    /// <summary>The update that follows a cast's magic instance is the first one with the mana paid. A refused cast is forgotten after a while.</summary>
    private void CountManaOnItsWay()
    {
        _manaOnItsWay = 0;
        foreach (var cast in _runningSpellsVfx)
        {
            if (cast.IsUnanswered)
                _manaOnItsWay += cast.SpellAsset.Def.ManaCost;
        }
    }

    private void RemoveFinishedSpellEffects()
    {
        for (var i = _runningSpellsVfx.Count - 1; i >= 0; i--)
        {
            if (!_runningSpellsVfx[i].IsDone)
                continue;
            _runningSpellsVfx[i].Cleanup();
            _runningSpellsVfx.RemoveAt(i);
        }
    }

    private int? FixedSpellLevel(SpellTypeId spellId) =>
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

    private static NewSpellAsset? FindSpellAsset(SpellTypeId id) => NewCharacterAssets.Instance?.GetSpellAsset(id);
}
