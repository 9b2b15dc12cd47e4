/// <summary>Whom a power reaches within its area.</summary>
public sealed class TargetFilterDef
{
    public bool AffectsSelf = true;
    public bool AffectsCharacters = true;
    public bool AffectsBuildings = true;
    public bool AffectsElevated = true;
    public float BelowHealthFraction = 1;
    public CombatMaths.TargetTeam TeamFilter;
}
