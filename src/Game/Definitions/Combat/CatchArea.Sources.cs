using static CombatMaths;

// The areas that spells and powers are authored with.
public partial struct CatchArea
{
    private const float AuthoredConeMinWidth = 50;

    /// <summary>The area of a mod wins over that of the spell; a spell without any falls back on its size categories.</summary>
    public static CatchArea Of(SpellDef spell, IEnumerable<string>? modIds)
    {
        if (modIds is not null)
        {
            foreach (var id in modIds)
            {
                if (spell.GetSpellMod(id)?.GetCatchArea() is { } modded && !modded.IsNone())
                    return modded;
            }
        }

        var area = spell.GetCatchArea();
        return area.IsNone() ? FromCategories(spell) : area;
    }

    /// <summary>None for a power that neither has an area nor casts a spell.</summary>
    public static CatchArea Of(PowerDef power)
    {
        if (power.IsAoe)
            return OfSize(power.RangeFilter);
        if (power.SpellId == 0)
            return None;
        return CharacterAssets.NewCharacterAssets.Instance?.GetSpellAsset(power.SpellId)?.Def is { } spell
            ? Of(spell, power.SpellModIds)
            : None;
    }

    private static CatchArea FromCategories(SpellDef spell) =>
        spell.AreaShape switch
        {
            CombatMaths.AreaShape.Circle => OfSize(spell.RangeFilter),
            CombatMaths.AreaShape.Cone => new CatchArea
            {
                AreaShape = Shape.Cone,
                ConeAngle = SPREAD[spell.AreaSpread],
                ConeMinWidth = AuthoredConeMinWidth,
                ConeLength = AREAS[spell.RangeFilter],
            },
            CombatMaths.AreaShape.Rect or CombatMaths.AreaShape.Path or CombatMaths.AreaShape.Line => throw new NotImplementedException(
                $"Spells have no area of the shape {spell.AreaShape}"
            ),
            _ => None,
        };

    private static CatchArea OfSize(AreaCategory size) => new() { AreaShape = Shape.Circle, CircleRadius = AREAS[size] * 0.5f };
}
