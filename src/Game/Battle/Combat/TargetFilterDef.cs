/// <summary>Whom a power reaches within its area.</summary>
public sealed class TargetFilterDef
{
    /// <summary>Stands in where no filter is authored. Must not be changed.</summary>
    public static readonly TargetFilterDef Default = new();

    public bool AffectsSelf = true;
    public bool AffectsCharacters = true;
    public bool AffectsBuildings = true;
    public bool AffectsElevated = true;
    public float BelowHealthFraction = 1;
    public CombatMaths.TargetTeam TeamFilter;
}
