internal sealed partial class DefinitionChecks
{
    /// <summary>
    /// Checks what can only be judged with the whole character at hand: how the special ability is
    /// aimed, and whether ids and indexes in its lists lead to an action or projectile that it has.
    /// </summary>
    private void CheckCharacter(string path, CharacterDef character)
    {
        MustBePositive(path, nameof(character.Health), character.Health);
        // Specialisations are looked for before the area is asked for, so an ability without one
        // is passed over here.
        if (
            character.TargetableSpecialAbilityType == CharacterDef.TargetableType.Direction
            && character.SpecialAbility is { } special
            && special.GetAllSpecializations().Any()
            && special.GetCatchArea().AreaShape == CatchArea.Shape.Cone
        )
            Fault($"{path}.{nameof(character.TargetableSpecialAbilityType)}", "aims a cone with an arrow that shows only its middle");
        if (character.SpecialAbility is { } power)
            CheckAiming(path, character.TargetableSpecialAbilityType, power);
        // The index in the reported place counts from 0, so the second variation is
        // CharacterVariations[1].
        foreach (var (i, variation) in character.CharacterVariations.Index())
        {
            var place = $"{path}.CharacterVariations[{i}]";
            // The default form is let off this check; the character's own Health was checked
            // above.
            if (!variation.IsDefault())
                MustBePositive(place, nameof(variation.Health), variation.Health);
            // The default form needs one too, or the character would keep the other form's attack after changing back.
            if (!HasAction(character, variation.RegularAttackId, StringComparison.OrdinalIgnoreCase))
                Fault(place + ".RegularAttackId", $"names no action: \"{variation.RegularAttackId}\"");
        }
        // An empty OverrideId means that the upgrade replaces no action. Case matters here, unlike
        // for variations: "Slam" finds an action "slam" as a variation's RegularAttackId, but not
        // as an OverrideId.
        foreach (var (i, upgrade) in (character.SpecialAbilityUpgrades ?? []).Index())
        {
            if (upgrade.OverrideId.Length > 0 && !HasAction(character, upgrade.OverrideId, StringComparison.Ordinal))
                Fault($"{path}.SpecialAbilityUpgrades[{i}].OverrideId", $"names no action: \"{upgrade.OverrideId}\"");
        }
        // A receiver points into the character's own list of projectiles.
        foreach (var (i, receiver) in (character.HarvestReceivers ?? []).Index())
            MustHaveEntry($"{path}.HarvestReceivers[{i}].ProjectileIndex", receiver.ProjectileIndex, character.Projectiles);
    }

    // The mark of a path is drawn from the spell that flies along it, and there is no mark for the path of a charge.
    private void CheckAiming(string path, CharacterDef.TargetableType type, AbilityDef special)
    {
        // The pattern fails both for an ability without a power and for a power whose SpellId is
        // 0, so both are reported.
        if (type == CharacterDef.TargetableType.Path && special.GetPowerDef() is not { SpellId: not 0 })
            Fault(
                $"{path}.{nameof(CharacterDef.TargetableSpecialAbilityType)}",
                "is Path, but the power casts no spell that could show one"
            );
        // The remaining rules concern charges only.
        if (special.Charge is null)
            return;
        if (type == CharacterDef.TargetableType.UseCatchArea)
            Fault($"{path}.{nameof(CharacterDef.TargetableSpecialAbilityType)}", "is UseCatchArea, but a charge has a path and no area");
        if (special.CatchAreaOverrideForAiming is not null)
            Fault($"{path}.SpecialAbility.{nameof(special.CatchAreaOverrideForAiming)}", "would replace the path of the charge");
    }

    /// <summary>
    /// Tests the values without which a kind of ability cannot work. Kinds that have no case here
    /// pass unchecked, so a new kind with such a value needs its own case, and one in CheckMod if
    /// mods can change it.
    /// </summary>
    private void CheckKind(string path, AbilityKindDef kind)
    {
        switch (kind)
        {
            // The index means something only together with a character's projectiles, so without
            // an Owner it is not checked.
            case RangedAbilityDef ranged when Owner is not null:
                MustHaveEntry(path + ".ProjectileIndex", ranged.ProjectileIndex, Owner.Projectiles);
                break;
            case BeamAbilityDef beam:
                MustHaveArea(path, beam.CatchArea);
                break;
            case TargetedBeamAbilityDef beam:
                MustHaveArea(path, beam.CatchArea);
                MustBePositive(path, nameof(beam.PowerPeriod), beam.PowerPeriod);
                break;
            case ChargeAbilityDef charge:
                // Catches a missing path as well as one whose points are null or empty.
                if (charge.Path is not { PathPoints.Length: > 0 })
                    Fault(path + ".Path", "is missing");
                // Accepts null, so a missing path is reported once, by the test above.
                CheckChargePath(path, charge.Path);
                break;
            case LineAttackAbilityDef line:
                MustBePositive(path, nameof(line.Time), line.Time);
                break;
            case ChargeChainAbilityDef chain:
                MustBePositive(path, nameof(chain.InitialSpeed), chain.InitialSpeed);
                MustBePositive(path, nameof(chain.TimeBetweenTargets), chain.TimeBetweenTargets);
                break;
            // The comparison with false matters: without an Owner the expression is null, which is
            // not false, and nothing is reported. An Owner with no variations gives false and is
            // reported.
            case TransformAbilityDef transform when Owner?.CharacterVariations.Any(v => v.Id == transform.TransformedVariationId) == false:
                Fault(path + ".TransformedVariationId", $"names no variation: \"{transform.TransformedVariationId}\"");
                break;
        }
    }

    /// <summary>
    /// The counterpart of CheckKind for overrides. A mod need not set everything, so what it leaves
    /// out is passed over where CheckKind would call it missing.
    /// </summary>
    private void CheckMod(string path, IModdableDef.IModDef modDef)
    {
        switch (modDef)
        {
            // UnsetInt marks an index that the mod leaves alone; looking it up in the list would
            // report a fault that is not there.
            case RangedAbilityDef.ModDef mod when Owner is not null && mod.ProjectileIndex != DefMod.UnsetInt:
                MustHaveEntry(path + ".ProjectileIndex", mod.ProjectileIndex, Owner.Projectiles);
                break;
            // Matches only a mod that brings an area. Null leaves the ability's area in force,
            // which CheckKind covers.
            case BeamAbilityDef.ModDef { CatchArea: { } area }:
                MustHaveArea(path, area);
                break;
            case TargetedBeamAbilityDef.ModDef mod:
                if (mod.CatchArea is not null)
                    MustHaveArea(path, mod.CatchArea);
                MustBePositive(path, nameof(mod.PowerPeriod), mod.PowerPeriod);
                break;
            case ChargeAbilityDef.ModDef mod:
                // A null path is fine here, since the mod then changes none.
                CheckChargePath(path, mod.Path);
                break;
            case LineAttackAbilityDef.ModDef mod:
                MustBePositive(path, nameof(mod.Time), mod.Time);
                break;
            case ChargeChainAbilityDef.ModDef mod:
                MustBePositive(path, nameof(mod.InitialSpeed), mod.InitialSpeed);
                MustBePositive(path, nameof(mod.TimeBetweenTargets), mod.TimeBetweenTargets);
                break;
        }
    }

    private void MustHaveArea(string path, CatchAreaDef? area)
    {
        // A null area makes the left side null, which differs from false, so it is reported just
        // like an area that converts to none.
        if (area?.Convert().IsNone() != false)
            Fault(path + ".CatchArea", "is missing: a beam cannot do without");
    }

    private void CheckChargePath(string path, PathDef? chargePath)
    {
        // Null compares as not greater than 0, so a missing path or path definition raises nothing
        // here.
        if (chargePath?.Delay > 0)
            Fault(path + ".Path.Delay", "must be 0: charges start at once");
    }

    /// <summary>
    /// A character without a list of actions has no action, whatever the id. The caller chooses
    /// whether case counts.
    /// </summary>
    private static bool HasAction(CharacterDef character, string id, StringComparison comparison) =>
        character.Actions?.Any(action => action.Id.Equals(id, comparison)) == true;
}
