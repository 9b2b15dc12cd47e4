using static CombatMaths;

/// <summary>
/// A card that players cast, or a spell that characters cast. All its kinds of magic run side by side; the first one tells the
/// spell's power and area.
/// </summary>
public sealed class SpellDef
{
    private const int KindCount = 9;

    public Proto.SpellTypeId Id;
    public string DisplayName = "Spell";
    public int ManaCost = 1;
    public float BaseSpellPower;
    public Proto.ElementalType ElementalType;
    public TargetTeam TeamFilter;
    public TargetFilter TargetFilter = TargetFilter.None;
    public FollowType Follow;

    // The area of a spell whose first kind has none.
    public AreaShape AreaShape;
    public AreaCategory RangeFilter = AreaCategory.Medium;
    public SpreadCategory AreaSpread = SpreadCategory.Medium;

    public AimAssistDef[]? AimAssist;
    public bool CanTargetSelf = true;
    public bool CanTargetBuildings = true;
    public int TargetCap = int.MaxValue;
    public bool ShowTargetPreview;

    /// <summary>Players can place it only where one of their heroes could walk to.</summary>
    public bool OnlyOnHeroPathfinder;

    /// <summary>A new one ends the one that the same character has running.</summary>
    public bool SingleInstance;

    /// <summary>The targets are those of the moment of casting.</summary>
    public bool KeepTargets;

    public float BelowHealthFraction = 1;
    public ProjectileDef[]? Projectiles;
    public SpellHarvesterDef? Harvester;

    public InstantMagicDef? Instant;
    public PeriodicMagicDef? Periodic;
    public TriggerMagicDef? Trigger;
    public MovingMagicDef? Moving;
    public TornadoMagicDef? Tornado;
    public ArrowMagicDef? Arrow;
    public ChainMagicDef? ChainMagic;
    public PathMagicDef? PathMagic;
    public SummonMagicDef? Summon;

    public SoundDef CastSound;
    public SoundDef HitSound;
    public SoundDef MissedCharacterEffectSound;
    public SoundDef CharacterEffectSound;

    // While the spell waits, while it runs and when it stops.
    public VfxRefDef StartEffect;
    public VfxRefDef RunningEffect;
    public VfxRefDef StopEffect;

    public VfxRefDef CharacterEffect;

    /// <summary>Shown if no character was hit.</summary>
    public VfxRefDef MissedCharacterEffect;

    // Where effects begin that are stretched to the characters.
    public Vec2 CharacterEffectStartOffset;
    public CatchAreaDef? CharacterEffectStartArea;

    public CatchAreaDef? MissedCharacterArea;
    public SpellModDef[]? Mods;

    /// <summary>One for each aspect level, from the first on.</summary>
    public SpellAspectDef[]? Aspects;

    public SpellDef Clone() => (SpellDef)MemberwiseClone();

    public IEnumerable<ISpellDefSpecialisation> GetAllSpecializations()
    {
        for (var i = 0; i < KindCount; i++)
        {
            if (KindAt(i) is { } kind)
                yield return kind;
        }
    }

    public void SetSpecialization(ISpellDefSpecialisation? specialisation)
    {
        switch (specialisation)
        {
            case InstantMagicDef kind:
                Instant = kind;
                break;
            case PeriodicMagicDef kind:
                Periodic = kind;
                break;
            case TriggerMagicDef kind:
                Trigger = kind;
                break;
            case MovingMagicDef kind:
                Moving = kind;
                break;
            case TornadoMagicDef kind:
                Tornado = kind;
                break;
            case ArrowMagicDef kind:
                Arrow = kind;
                break;
            case ChainMagicDef kind:
                ChainMagic = kind;
                break;
            case PathMagicDef kind:
                PathMagic = kind;
                break;
            case SummonMagicDef kind:
                Summon = kind;
                break;
        }
    }

    public PowerDef? GetPowerDef() => First().GetPowerDef();

    public IEnumerable<PowerDef?> GetAllPowerDefs() => GetAllSpecializations().SelectMany(kind => kind.GetAllPowerDefs());

    public CatchArea GetCatchArea() => First().GetCatchArea();

    public bool GetTargetsCharacters() => Periodic?.TargetCharacters ?? Instant?.TargetCharacters ?? true;

    public SpellModDef? GetSpellMod(string id)
    {
        foreach (var mod in Mods ?? [])
        {
            if (mod.Id == id)
                return mod;
        }
        return null;
    }

    private ISpellDefSpecialisation First()
    {
        for (var i = 0; i < KindCount; i++)
        {
            if (KindAt(i) is { } kind)
                return kind;
        }
        throw new NotImplementedException($"The spell {Id} has no kind of magic");
    }

    private ISpellDefSpecialisation? KindAt(int order) =>
        order switch
        {
            0 => Instant,
            1 => Periodic,
            2 => Trigger,
            3 => Moving,
            4 => Tornado,
            5 => Arrow,
            6 => ChainMagic,
            7 => PathMagic,
            8 => Summon,
            _ => null,
        };
}
