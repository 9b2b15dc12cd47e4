/// <summary>Builds a character's effective ability from the authored one, an override and mods.</summary>
public sealed class AbilityBuilder(AbilityDef baseAbility)
{
    private readonly AbilityDef _baseAbility = baseAbility;
    private readonly List<AbilityModDef> _abilityMods = [];
    private AbilityDef? _abilityOverride;

    public void OverrideAbility(AbilityDef? abilityOverride) => _abilityOverride = abilityOverride;

    /// <summary>A mod that is applied twice counts twice.</summary>
    public void ApplyMod(AbilityModDef abilityMod) => _abilityMods.Add(abilityMod);

    /// <summary>Without mods the result is an authored ability itself.</summary>
    public AbilityDef Build(out bool madeAnyChanges)
    {
        var ability = _abilityOverride ?? _baseAbility;
        madeAnyChanges = _abilityOverride is not null || _abilityMods.Count > 0;
        if (_abilityMods.Count == 0)
            return ability;

        ability = ability.Clone();
        foreach (var mod in _abilityMods)
            ability.Modify(mod);
        return ability;
    }
}
