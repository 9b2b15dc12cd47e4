/// <summary>Whom a power reaches within its area.</summary>
public sealed class TargetFilterDef
{
    /// <summary>The default where no filter is authored. Do not modify it.</summary>
    public static readonly TargetFilterDef Default = new();

    public bool AffectsSelf = true;
    public bool AffectsCharacters = true;
    public bool AffectsBuildings = true;
    public bool AffectsElevated = true;
    public float BelowHealthFraction = 1;
    public CombatMaths.TargetTeam TeamFilter;
}
