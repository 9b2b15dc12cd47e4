/// <summary>Whom a power reaches within its area.</summary>
public sealed class TargetFilterDef
{
    private static readonly TargetFilterDef s_default = new();

    public bool AffectsSelf = true;
    public bool AffectsCharacters = true;
    public bool AffectsBuildings = true;
    public bool AffectsElevated = true;
    public float BelowHealthFraction = 1;
    public CombatMaths.TargetTeam TeamFilter;

    /// <summary>The authored filter. Without one, whatever may be aimed at is affected. The result must not be changed.</summary>
    public static TargetFilterDef Of(TargetFilterDef? authored, AimFilterDef? aimFilter) => authored ?? aimFilter?.ToTargetFilters() ?? s_default;
}
