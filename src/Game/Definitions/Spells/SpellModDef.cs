/// <summary>A named change of a spell. It replaces whole kinds of magic, and only such as the spell has.</summary>
public sealed class SpellModDef
{
    /// <summary>
    /// SpellDef.GetSpellMod finds a mod by this exact text and returns the first match, so a second
    /// mod with the same id in one spell is never found.
    /// </summary>
    public string Id = "";

    // Only values above 0 count.
    public int ManaCost = -1;
    public AimAssistDef[]? AimAssist;
    public int TargetCap = -1;

    /// <summary>
    /// SpellBuilder puts these objects into the built spell as they are, without copying them, so
    /// every spell built with this mod shares them.
    /// </summary>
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
    public VfxRefDef StartEffect;
    public VfxRefDef RunningEffect;
    public VfxRefDef StopEffect;
    public VfxRefDef CharacterEffect;
    public VfxRefDef MissedCharacterEffect;

    /// <summary>
    /// Yields the kinds that are set, in the same order as SpellDef.KindAt. GetCatchArea relies on
    /// that order, and SpellBuilder sees only what is yielded here, so a new kind needs a branch
    /// here as well as in SpellDef.
    /// </summary>
    public IEnumerable<ISpellDefSpecialisation> GetAllSpecializations()
    {
        if (Instant is not null)
            yield return Instant;
        if (Periodic is not null)
            yield return Periodic;
        if (Trigger is not null)
            yield return Trigger;
        if (Moving is not null)
            yield return Moving;
        if (Tornado is not null)
            yield return Tornado;
        if (Arrow is not null)
            yield return Arrow;
        if (ChainMagic is not null)
            yield return ChainMagic;
        if (PathMagic is not null)
            yield return PathMagic;
        if (Summon is not null)
            yield return Summon;
    }

    /// <summary>The first area among the kinds, if any has one.</summary>
    public CatchArea GetCatchArea()
    {
        foreach (var kind in GetAllSpecializations())
        {
            // Kinds without an area are passed over, whereas SpellDef.GetCatchArea asks its first
            // kind alone. If Instant has none and Periodic has one, the result is that of
            // Periodic.
            var area = kind.GetCatchArea();
            if (!area.IsNone())
                return area;
        }
        return CatchArea.None;
    }
}
