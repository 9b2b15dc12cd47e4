/// <summary>Builds the effective spell from the authored one, an override and mods.</summary>
public sealed class SpellBuilder(SpellDef baseSpell)
{
    /// <summary>
    /// Never written to here: without mods, Build hands out this object or the override itself, so
    /// whoever receives it holds the authored spell.
    /// </summary>
    private readonly SpellDef _baseSpell = baseSpell;
    private readonly List<SpellModDef> _spellMods = [];
    private SpellDef? _spellOverride;

    /// <summary>
    /// The last call wins, and null goes back to the base spell.
    /// </summary>
    public void OverrideSpell(SpellDef? spell) => _spellOverride = spell;

    public void ApplyMod(SpellModDef mod) => _spellMods.Add(mod);

    /// <summary>Without mods the result is an authored spell itself.</summary>
    public SpellDef Build()
    {
        // An override takes the place of the base spell entirely, and the mods then change the
        // override.
        var spell = _spellOverride ?? _baseSpell;
        if (_spellMods.Count == 0)
            return spell;

        // The copy is shallow: kinds of magic and arrays are still shared with the authored spell.
        // ModifySpell may therefore assign fields of the copy but must not write into the objects
        // behind them.
        spell = spell.Clone();
        // Mods run in the order of ApplyMod, so where two set the same cost, cap or kind, the
        // later one stays.
        foreach (var mod in _spellMods)
            ModifySpell(spell, mod);
        return spell;
    }

    private static void ModifySpell(SpellDef spell, SpellModDef mod)
    {
        // With 0 or less the spell keeps its cost, so a mod cannot make a spell free.
        if (mod.ManaCost > 0)
            spell.ManaCost = mod.ManaCost;
        DefMod.Replace(ref spell.AimAssist, mod.AimAssist);
        if (mod.TargetCap > 0)
            spell.TargetCap = mod.TargetCap;
        foreach (var kind in mod.GetAllSpecializations())
        {
            // Kinds are matched by exact type. A mod with Periodic and Instant changes only
            // Instant on a spell that has no Periodic.
            if (spell.GetAllSpecializations().Any(own => own.GetType() == kind.GetType()))
                spell.SetSpecialization(kind);
        }
        DefMod.Replace(ref spell.CastSound, mod.CastSound);
        DefMod.Replace(ref spell.HitSound, mod.HitSound);
        DefMod.Replace(ref spell.StartEffect, mod.StartEffect);
        DefMod.Replace(ref spell.RunningEffect, mod.RunningEffect);
        DefMod.Replace(ref spell.StopEffect, mod.StopEffect);
        DefMod.Replace(ref spell.CharacterEffect, mod.CharacterEffect);
        DefMod.Replace(ref spell.MissedCharacterEffect, mod.MissedCharacterEffect);
    }
}
