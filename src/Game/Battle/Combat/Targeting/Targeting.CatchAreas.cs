public static partial class Targeting
{
    public static CatchArea GetCatchAreaForSpell(SpellDef spellDef, IEnumerable<string>? modIds) => CatchArea.Of(spellDef, modIds);

    public static CatchArea GetCatchAreaForPower(PowerDef powerDef) => CatchArea.Of(powerDef);

    /// <summary>Cuts an area down to a size. It never enlarges one.</summary>
    public static CatchArea ScaleCatchArea(CatchArea sourceCatchArea, float newSize)
    {
        // With a GetMaxSize of 3, a request for 5 stays at 3 and a request for 2 gives 2. There is
        // no lower bound, so zero passes straight through.
        var size = MathF.Min(newSize, sourceCatchArea.GetMaxSize());
        // Each arm replaces one measure and copies the rest, so line width, cone angle and cone
        // minimum width survive. None and AimTarget come back unchanged.
        return sourceCatchArea.AreaShape switch
        {
            CatchArea.Shape.Circle => sourceCatchArea with { CircleRadius = size },
            CatchArea.Shape.Line => sourceCatchArea with { LineLength = size },
            CatchArea.Shape.Cone => sourceCatchArea with { ConeLength = size },
            CatchArea.Shape.Path or CatchArea.Shape.MultiplePaths => sourceCatchArea with { PathScale = size },
            _ => sourceCatchArea,
        };
    }

    public static float DeriveRawAttackRangeValue(CharacterGo attacker, AbilityDef ability) =>
        CombatMaths.DeriveRawAttackRangeValue(attacker, ability);

    /// <summary>
    /// Fields not set here, such as AffectsCharacters and AffectsElevated, keep whatever a new
    /// TargetFilterDef starts with.
    /// </summary>
    public static TargetFilterDef GetTargetFilterForSpell(SpellDef spell) =>
        new()
        {
            TeamFilter = spell.TeamFilter,
            AffectsSelf = spell.CanTargetSelf,
            AffectsBuildings = spell.CanTargetBuildings,
            BelowHealthFraction = spell.BelowHealthFraction,
        };
}
