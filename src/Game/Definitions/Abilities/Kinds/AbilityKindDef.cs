/// <summary>The base of the kinds of ability, with the answers that most of them give.</summary>
public abstract class AbilityKindDef : IAbilityDefSpecialisation, IModdableDef
{
    public abstract PowerDef? GetPowerDef();

    public virtual IEnumerable<PowerDef?> GetAllPowerDefs() => [GetPowerDef()];

    public virtual AimedPowerDef[]? GetAimedPowerDefs() => null;

    public abstract CatchArea GetCatchArea();

    public virtual AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.None;

    public IModdableDef Clone() => (IModdableDef)MemberwiseClone();

    public abstract void Modify(IModdableDef.IModDef? modDef);

    /// <summary>For kinds that hit the one they aim at unless they have an area.</summary>
    protected static CatchArea OrAimTarget(CatchArea area) => area.IsNone() ? CatchArea.AimTarget : area;

    protected static CatchArea AreaOf(PowerDef? power) => power is null ? CatchArea.None : CatchArea.Of(power);
}
