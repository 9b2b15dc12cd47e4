/*
 * Turns a spell id and the data of a cast into a running instance. Setup resolves the asset,
 * builds the definition from aspect and mods, creates one magic for each kind present, and picks
 * whom to follow. The fields it fills feed its later steps, so their order matters: the mods come
 * before BuildSpell, the definition before CreateMagics, and the target ids before
 * FindLivingTargets. Ticking is enabled last.
 */
using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using Proto;
using static CombatMaths;

// Both sides build the same spell and the same magics: the update state has no framing between them.
public abstract partial class MagicInstanceGo
{
    /// <summary>Returns false if the server doesn't know the spell; the instance is then destroyed.</summary>
    protected bool Setup(
        SpellTypeId spellId,
        Vec2 pos,
        Vec2 dir,
        List<SyncedObjectId>? targetIds,
        Combat.PowerTags tagsToPassAlong,
        IReadOnlyCollection<string>? modIds,
        FollowType overriddenFollowType
    )
    {
        if (NewCharacterAssets.Instance?.GetSpellAsset(spellId) is not { } asset)
        {
            RefuseUnknownSpell(spellId);
            return false;
        }
        _baseSpellAsset = asset;
        Transform.SetLocalXY(pos);
        Position = pos;
        Direction = dir;
        _powerTags = tagsToPassAlong;
        _modIds = modIds;
        _spellDef = BuildSpell(asset.Def);
        _targets = targetIds ?? [];
        // The cast's own follow type wins; None means that the definition decides.
        _followType = overriddenFollowType != FollowType.None ? overriddenFollowType : _spellDef.Follow;

        var targets = FindLivingTargets();
        CreateMagics();
        // All magics exist before the first one is set up, and each is set up before it gets its
        // targets.
        foreach (var magic in _magic)
        {
            magic.Setup();
            magic.AddTargets(targets);
        }
        // Created after the magics' setup, so Harvest is still null while that runs.
        if (IsServer && _spellDef.Harvester is { } harvester)
            Harvest = new MagicHarvestComponent(this, harvester);
        // The client takes the character from the id in the spawn message rather than choosing
        // one, so it follows whom the server chose. If the id can't be resolved yet, Follow tries
        // again in later ticks.
        if (IsClient)
            FollowCharacter(FindSyncedObjectWithId<CharacterGo>(_followCharacterId));
        else if (_followType == FollowType.Target)
            FollowCharacter(targets.FirstOrDefault());
        else if (_followType == FollowType.Caster)
            FollowCharacter(_source);
        // Tick and OnUpdate do nothing until this is set.
        _isRunning = true;
        return true;
    }

    /// <summary>
    /// Both sides destroy the object, but only the client throws; on the server the error is logged
    /// and Setup returns false.
    /// </summary>
    private void RefuseUnknownSpell(SpellTypeId spellId)
    {
        Destroy(Object);
        if (IsClient)
            throw new UnexpectedNetworkStreamStateException($"The server cast the unknown spell '{spellId}'");
        Log.Magic.Error($"Can't cast the unknown spell '{spellId}'");
    }

    /// <summary>The aspect applies first, then the mods of the cast in their order.</summary>
    private SpellDef BuildSpell(SpellDef baseSpell)
    {
        var builder = new SpellBuilder(baseSpell);
        if (FindAspect(baseSpell) is { } aspect)
        {
            builder.OverrideSpell(aspect.Override);
            if (aspect.Mod is not null)
                builder.ApplyMod(aspect.Mod);
        }
        foreach (var id in _modIds ?? [])
        {
            // Mods are looked up in the base spell, not in what the aspect made of it. An unknown
            // id is skipped and the rest still apply.
            if (baseSpell.GetSpellMod(id) is { } mod)
                builder.ApplyMod(mod);
            else
                Log.Magic.Warning($"Unrecognized spell mod '{id}' for spell type '{baseSpell.Id}'");
        }
        return builder.Build();
    }

    private SpellAspectDef? FindAspect(SpellDef baseSpell)
    {
        // Levels count from 1; zero or less means no aspect.
        if (_aspectLevel <= 0)
            return null;
        if (baseSpell.Aspects is not { Length: > 0 } aspects)
        {
            Log.Magic.Warning($"No spell aspects defined for spell type '{baseSpell.Id}'");
            return null;
        }
        if (_aspectLevel > aspects.Length)
            Log.Magic.Warning($"Unrecognized spell aspect level {_aspectLevel} for spell type '{baseSpell.Id}'");
        // A level beyond the last aspect uses the last one: with three aspects, level 5 logs the
        // warning and returns index 2.
        return aspects[Math.Min(_aspectLevel, aspects.Length) - 1];
    }

    private List<CharacterGo> FindLivingTargets()
    {
        var living = new List<CharacterGo>();
        foreach (var id in _targets)
        {
            // Ids that no longer resolve and dead characters are dropped here, while _targets
            // keeps them. The order is kept, so a spell that follows its target takes the first
            // living one.
            if (FindSyncedObjectWithId<CharacterGo>(id) is { } target && target.IsActiveAndNotDead())
                living.Add(target);
        }
        return living;
    }

    // This is the order of the update state. Unlike in the definition, the chain comes before the arrows.
    private void CreateMagics()
    {
        // The checks are independent, so a spell may run several kinds at once. With Instant and
        // Arrow set, the list holds two magics, and the instant one packs and unpacks first.
        // Moving a check changes the update state on both sides.
        if (_spellDef.Instant is { } instant)
            _magic.Add(new InstantMagic(this, instant));
        if (_spellDef.Periodic is { } periodic)
            _magic.Add(new PeriodicMagic(this, periodic));
        if (_spellDef.Trigger is { } trigger)
            _magic.Add(new TriggerMagic(this, trigger));
        if (_spellDef.Moving is { } moving)
            _magic.Add(new MovingMagic(this, moving));
        if (_spellDef.Tornado is { } tornado)
            _magic.Add(new TornadoMagic(this, tornado));
        if (_spellDef.ChainMagic is { } chain)
            _magic.Add(new ChainMagic(this, chain));
        if (_spellDef.Arrow is { } arrow)
            _magic.Add(new ArrowMagic(this, arrow));
        if (_spellDef.PathMagic is { } path)
            _magic.Add(new PathMagic(this, path));
        if (_spellDef.Summon is { } summon)
            _magic.Add(new SummonMagic(this, summon));
    }
}
