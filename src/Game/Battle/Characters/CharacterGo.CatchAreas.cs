// The areas of abilities, enlarged by the character's stat bonuses.
public abstract partial class CharacterGo
{
    /// <summary>
    /// Uses the ability's own area, with neither the aiming override nor the fallback.
    /// </summary>
    public CatchArea GetModifiedAbilityCatchArea(AbilityDef abilityDef, bool isSpecialAbility) =>
        ModifyCatchAreaFromCharacterBonuses(abilityDef.GetCatchArea(), isSpecialAbility);

    public CatchArea GetModifiedAbilityCatchAreaForAiming(AbilityDef abilityDef, bool isSpecialAbility)
    {
        // Tries the aiming override, then the ability's own area, then the fallback, and stops at
        // the first that isn't None. The bonus is applied once, at the end.
        var area = abilityDef.CatchAreaOverrideForAiming?.Convert() ?? CatchArea.None;
        if (area.IsNone())
            area = abilityDef.GetCatchArea();
        if (area.IsNone())
            area = GetFallbackCatchArea(abilityDef);
        return ModifyCatchAreaFromCharacterBonuses(area, isSpecialAbility);
    }

    /// <summary>Only radii and lengths grow; widths and angles stay.</summary>
    public CatchArea ModifyCatchAreaFromCharacterBonuses(CatchArea input, bool isSpecialAbility)
    {
        // The bonus is a fraction: 0.2 makes a circle of radius 5 one of 6, and 0 leaves it as it
        // is. The with expressions return a changed copy, so the input keeps its size.
        var scale = 1 + (isSpecialAbility ? _specialAbilityAreaBonus : _regularAbilityAreaBonus);
        return input.AreaShape switch
        {
            CatchArea.Shape.Circle => input with { CircleRadius = input.CircleRadius * scale },
            CatchArea.Shape.Line => input with { LineLength = input.LineLength * scale },
            CatchArea.Shape.Cone => input with { ConeLength = input.ConeLength * scale },
            _ => input,
        };
    }

    /// <summary>-1 without an ability.</summary>
    public float GetAbilityAreaDiameter(AbilityDef? ability, bool isSpecialAbility) =>
        ability is null ? -1 : GetModifiedAbilityCatchAreaForAiming(ability, isSpecialAbility).GetDiameter();

    /// <summary>
    /// Inherits the -1 for a character that has no special ability.
    /// </summary>
    public float GetSpecialAbilityAreaDiameterForPreviewUi() => GetAbilityAreaDiameter(SpecialAbility, true);

    private CatchArea GetFallbackCatchArea(AbilityDef abilityDef)
    {
        Log.Characters.Warning($"Character {_typeId} is falling back on getting catch area from backup code.");
        // The area of the ability's power is tried first. Failing that, only a circle can be
        // derived, from the attack range; another shape throws.
        var area = abilityDef.GetPowerDef() is { } power ? Targeting.GetCatchAreaForPower(power) : CatchArea.None;
        if (!area.IsNone())
            return area;
        if (abilityDef.AreaShape != CombatMaths.AreaShape.Circle)
            throw new NotImplementedException($"{abilityDef.AreaShape} shape phased out");
        if (DebugGlobals.ShowManualAiming)
            Log.Characters.Log($"{_typeId} is getting ability catch area of type circle", this);
        return new CatchArea { AreaShape = CatchArea.Shape.Circle, CircleRadius = CombatMaths.DeriveRawAttackRangeValue(this, abilityDef) };
    }
}
