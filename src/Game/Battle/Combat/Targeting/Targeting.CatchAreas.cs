public static partial class Targeting
{
    private const float ConeMinWidth = 50;

    /// <summary>The area of a mod wins over that of the spell; a spell without any falls back on its size categories.</summary>
    public static CatchArea GetCatchAreaForSpell(SpellDef spellDef, IEnumerable<string>? modIds)
    {
        if (modIds is not null)
        {
            foreach (var id in modIds)
            {
                if (spellDef.GetSpellMod(id)?.GetCatchArea() is { } modded && !modded.IsNone())
                    return modded;
            }
        }

        var area = spellDef.GetCatchArea();
        return area.IsNone() ? FromCategories(spellDef) : area;
    }

    public static CatchArea GetCatchAreaForPower(PowerDef powerDef)
    {
        if (powerDef.IsAoe)
            return Circle(powerDef.RangeFilter);
        if (powerDef.SpellId == 0)
            return CatchArea.None;
        return CharacterAssets.NewCharacterAssets.Instance?.GetSpellAsset(powerDef.SpellId)?.Def is { } spell
            ? GetCatchAreaForSpell(spell, powerDef.SpellModIds)
            : CatchArea.None;
    }

    /// <summary>Cuts an area down to a size. It never enlarges one.</summary>
    public static CatchArea ScaleCatchArea(CatchArea sourceCatchArea, float newSize)
    {
        var size = MathF.Min(newSize, sourceCatchArea.GetMaxSize());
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

    public static TargetFilterDef GetTargetFilterForSpell(SpellDef spell) =>
        new()
        {
            TeamFilter = spell.TeamFilter,
            AffectsSelf = spell.CanTargetSelf,
            AffectsBuildings = spell.CanTargetBuildings,
            BelowHealthFraction = spell.BelowHealthFraction,
        };

    private static CatchArea FromCategories(SpellDef spell) =>
        spell.AreaShape switch
        {
            CombatMaths.AreaShape.Circle => Circle(spell.RangeFilter),
            CombatMaths.AreaShape.Cone => new CatchArea
            {
                AreaShape = CatchArea.Shape.Cone,
                ConeAngle = CombatMaths.SPREAD[spell.AreaSpread],
                ConeMinWidth = ConeMinWidth,
                ConeLength = CombatMaths.AREAS[spell.RangeFilter],
            },
            CombatMaths.AreaShape.Rect or CombatMaths.AreaShape.Path or CombatMaths.AreaShape.Line => throw new NotImplementedException(
                $"Spells have no area of the shape {spell.AreaShape}"
            ),
            _ => CatchArea.None,
        };

    private static CatchArea Circle(CombatMaths.AreaCategory size) =>
        new() { AreaShape = CatchArea.Shape.Circle, CircleRadius = CombatMaths.AREAS[size] * 0.5f };
}
