/*
 * Checks how DefinitionReader turns JSON texts into characters, spells and passives. One test
 * reads a valid character and looks at defaults and derived values. The others feed it broken
 * texts and expect a FormatException that names the source and the place of the fault. The
 * theories wrap each row in a small outer object, so a row holds little more than the Def itself.
 */
using Proto;

public class DefinitionReaderTests
{
    /// <summary>
    /// A close combat ability, pasted into larger texts below: as a valid regular attack, and as an
    /// ability that a passive may not fire by itself.
    /// </summary>
    private const string Blow = """{ "CloseCombat": { "Power": { "BaseDamage": 12 }, "CatchArea": { "AimTarget": true } } }""";

    [Fact]
    public void What_a_text_leaves_out_keeps_its_default()
    {
        // With two dollar signs only double braces insert a value, so the single braces of the
        // JSON can stand as they are.
        var goblin = DefinitionReader.ReadCharacter(
            $$"""
            {
              "typeId": "Goblin",
              "Def": {
                "Health": 120, "Traits": ["Goblins", "Wargs"], "SideEffectImmunities": ["Frozen"], "RegularAttack": {{Blow}},
                "SpecialAbilityUpgrades": [{ "Mod": { "Beam": { "OnlyDamageOnce": false }, "JumpAttack": { "MoveStartTime": 1 } } }],
                "HeroPortraitAdjustment": { "offset": [3, 4] }, "AppearEffect": { "Path": "Puff" }
              }
            }
            """,
            "goblin.json"
        );

        // The typeId also supplies the atlas name and CharTypeId, and the walk speed of 100 is the
        // default, as the text gives none.
        Assert.Equal(("Goblin", "Goblin", 100f), (goblin.atlasName, goblin.Def.CharTypeId, goblin.Def.WalkSpeed));
        Assert.True(goblin.Def.HasTraits([CharacterTrait.Goblins, CharacterTrait.Wargs]));
        // One matching trait is not enough; all the traits asked for must be there.
        Assert.False(goblin.Def.HasTraits([CharacterTrait.Goblins, CharacterTrait.Psions]));
        Assert.Equal(CatchArea.Shape.AimTarget, goblin.Def.RegularAttack!.GetCatchArea().AreaShape);
        Assert.Equal(new Vec2(3, 4), goblin.Def.HeroPortraitAdjustment.offset);
        // The path was gathered from AppearEffect, not listed in the text.
        Assert.Equal(["Puff"], goblin.UsedVfxPaths);

        var mod = goblin.Def.SpecialAbilityUpgrades![0].Mod!;
        // A mod must tell "set to false" from "not mentioned", hence three states for a bool and a
        // special number for a float. Otherwise a mod would reset the values it leaves out.
        Assert.Equal((SerializableBool3.False, SerializableBool3.None), (mod.Beam!.OnlyDamageOnce, mod.JumpAttack!.HideWhenMoving));
        Assert.Equal(DefMod.UnsetFloat, mod.JumpAttack.MoveEndTime);
    }

    /// <summary>
    /// Each row gives a Def and a piece of the expected message. Most rows set Health to 1, since 0
    /// is itself a fault, so that the fault named is the one meant. The row with two variations
    /// shows that "default" needs no Health of its own while "Beast" at index 1 does. Faults inside
    /// a mod are found as well, as the last row shows with a PowerPeriod of 0.
    /// </summary>
    [Theory]
    [InlineData("""{ "Healht": 3 }""", "Healht")]
    [InlineData("""{ "Size": "Biggest" }""", "$.Def.Size")]
    [InlineData("""{ "Health": 0 }""", "Def.Health must")]
    [InlineData("""{ "Health": 1, "WalkAnim": { "Fps": 0 } }""", "Def.WalkAnim.Fps must")]
    [InlineData("""{ "Health": 1, "SpecialAbility": { "Id": "Idle" } }""", "Def.SpecialAbility is of no kind")]
    [InlineData(
        """{ "Health": 1, "CharacterVariations": [{ "Id": "default" }, { "Id": "Beast" }] }""",
        "Def.CharacterVariations[1].Health must"
    )]
    [InlineData(
        """{ "Health": 1, "CharacterVariations": [{ "Id": "Beast", "Health": 1 }] }""",
        "Def.CharacterVariations[0].RegularAttackId names"
    )]
    [InlineData("""{ "Health": 1, "CharacterVariations": [{ "Id": "default" }] }""", "Def.CharacterVariations[0].RegularAttackId names")]
    [InlineData(
        """{ "Health": 1, "SpecialAbilityUpgrades": [{ "OverrideId": "Leap" }] }""",
        "Def.SpecialAbilityUpgrades[0].OverrideId names"
    )]
    [InlineData(
        """{ "Health": 1, "TargetableSpecialAbilityType": "Direction", "SpecialAbility": { "CloseCombat": { "CatchArea": { "ConeAngle": 90, "ConeLength": 200 } } } }""",
        "Def.TargetableSpecialAbilityType aims"
    )]
    [InlineData(
        """{ "Health": 1, "TargetableSpecialAbilityType": "Path", "SpecialAbility": { "CastMagic": { "Power": {} } } }""",
        "Def.TargetableSpecialAbilityType is Path"
    )]
    [InlineData(
        """{ "Health": 1, "SpecialAbility": { "CatchAreaOverrideForAiming": { "LineWidth": 9 }, "Charge": { "Path": { "PathPoints": [{}] } } } }""",
        "Def.SpecialAbility.CatchAreaOverrideForAiming would"
    )]
    [InlineData("""{ "Health": 1, "HarvestReceivers": [{}] }""", "Def.HarvestReceivers[0].ProjectileIndex is 0")]
    [InlineData("""{ "Health": 1, "Projectiles": [{ "Speed": 0 }] }""", "Def.Projectiles[0].Speed must")]
    [InlineData("""{ "Health": 1, "Actions": [{ "RangedCombat": {} }] }""", "Def.Actions[0].RangedCombat.ProjectileIndex is -1")]
    [InlineData("""{ "Health": 1, "Actions": [{ "Beam": {} }] }""", "Def.Actions[0].Beam.CatchArea is")]
    [InlineData("""{ "Health": 1, "Actions": [{ "TargetedBeam": { "CatchArea": {} } }] }""", "Def.Actions[0].TargetedBeam.CatchArea is")]
    [InlineData(
        """{ "Health": 1, "Actions": [{ "TargetedBeam": { "PowerPeriod": 0, "CatchArea": { "CircleRadius": 1 } } }] }""",
        "TargetedBeam.PowerPeriod must"
    )]
    [InlineData("""{ "Health": 1, "Actions": [{ "ChargeChain": { "InitialSpeed": 0 } }] }""", "ChargeChain.InitialSpeed must")]
    [InlineData("""{ "Health": 1, "Actions": [{ "ChargeChain": { "TimeBetweenTargets": -1 } }] }""", "ChargeChain.TimeBetweenTargets must")]
    [InlineData("""{ "Health": 1, "Actions": [{ "Charge": {} }] }""", "Def.Actions[0].Charge.Path is missing")]
    [InlineData("""{ "Health": 1, "Actions": [{ "Charge": { "Path": { "Delay": 1, "PathPoints": [{}] } } }] }""", "Charge.Path.Delay must")]
    [InlineData(
        """{ "Health": 1, "Actions": [{ "Transform": { "TransformedVariationId": "Beast" } }] }""",
        "Transform.TransformedVariationId names"
    )]
    [InlineData("""{ "Health": 1, "CustomPassiveBonuses": [{ "Effect": "FreeRegular" }] }""", "Def.CustomPassiveBonuses[0].Effect fires")]
    [InlineData("""{ "Health": 1, "CustomPassiveBonuses": [{ "EnableWhen": "IsOnlyTank" }] }""", "CustomPassiveBonuses[0].EnableWhen is")]
    [InlineData("""{ "Health": 1, "CustomPassiveBonuses": [{ "Trigger": "SquadCreation" }] }""", "CustomPassiveBonuses[0].Effect is None")]
    [InlineData(
        """{ "Health": 1, "CustomPassiveBonuses": [{ "Trigger": "HealedByAtLeast", "PowerDefs": [{ "Healing": 1 }] }] }""",
        "TriggerPowerTagsForbidden must"
    )]
    [InlineData(
        """{ "Health": 1, "SpecialAbilityUpgrades": [{ "Mod": { "TargetedBeam": { "PowerPeriod": 0 } } }] }""",
        "Mod.TargetedBeam.PowerPeriod must"
    )]
    public void Broken_characters_are_refused_with_source_and_place(string def, string fault)
    {
        var refusal = Assert.Throws<FormatException>(() =>
            DefinitionReader.ReadCharacter($$"""{ "typeId": "Goblin", "Def": {{def}} }""", "goblin.json")
        );
        Assert.StartsWith("goblin.json", refusal.Message);
        // Only a part is compared, so a row still passes when its text has further faults.
        Assert.Contains(fault, refusal.Message);
    }

    /// <summary>
    /// Some rows close the Def early and go on with spellCircleColor, which thereby lands beside
    /// the Def in the outer object. These rows cover demands made on a spell that has such a
    /// colour, for example that it does not cover a cone. The cone is found both in AreaShape and
    /// in the catch area of an Instant.
    /// </summary>
    [Theory]
    [InlineData("""{ "Id": "Fireball" }""", "Def has no kind of magic")]
    [InlineData("""{ "Tornado": {} }""", "Def.Id is missing")]
    [InlineData("""{ "Id": "Fireball", "Moving": {} }""", "Def.Moving.CatchArea must")]
    [InlineData("""{ "Id": "Fireball", "Moving": { "Speed": 0, "CatchArea": { "LineWidth": 1 } } }""", "Def.Moving.Speed must")]
    [InlineData("""{ "Id": "Fireball", "Trigger": {}, "AreaShape": "Line" }""", "Def.AreaShape is Line")]
    [InlineData("""{ "Id": "Fireball", "PathMagic": {} }""", "Def.PathMagic.Paths are missing")]
    [InlineData(
        """{ "Id": "Fireball", "PathMagic": { "Paths": [{ "PathPoints": [{}] }] } }""",
        "Def.PathMagic.Paths[0].PathPoints[0].Speed must"
    )]
    [InlineData(
        """{ "Id": "Fireball", "PathMagic": { "Paths": [{}, {}], "AttachedMagicIds": ["Heal"] } }""",
        "Def.PathMagic.AttachedMagicIds must"
    )]
    [InlineData("""{ "Id": "Fireball", "ChainMagic": { "JumpType": "Projectile" } }""", "Def.ChainMagic.SpellProjectileIndex is -1")]
    [InlineData("""{ "Id": "Fireball", "Arrow": {} }, "spellCircleColor": "#FF0000" """, "Def.Arrow needs")]
    [InlineData("""{ "Id": "Fireball", "PathMagic": { "Paths": [{}] } }, "spellCircleColor": "#FF0000" """, "Def.PathMagic needs")]
    [InlineData("""{ "Id": "Fireball", "Tornado": {}, "AreaShape": "Cone" }, "spellCircleColor": "#FF0000" """, "Def covers a cone")]
    [InlineData(
        """{ "Id": "Fireball", "Instant": { "CatchArea": { "ConeAngle": 9, "ConeLength": 9 } } }, "spellCircleColor": "#FF0000" """,
        "Def covers a cone"
    )]
    [InlineData(
        """{ "Id": "Fireball", "Tornado": {}, "AimAssist": [{ "Selection": "Self" }] }, "spellCircleColor": "#FF0000" """,
        "Def.AimAssist[0].Selection is"
    )]
    public void Broken_spells_are_refused_with_source_and_place(string def, string fault)
    {
        // The row is pasted in unquoted before the last brace, which is what lets it add a
        // neighbour to Def.
        var refusal = Assert.Throws<FormatException>(() => DefinitionReader.ReadSpell($$"""{ "Def": {{def}} }""", "fireball.json"));
        Assert.StartsWith("fireball.json", refusal.Message);
        Assert.Contains(fault, refusal.Message);
    }

    [Fact]
    public void A_text_is_refused_with_all_its_faults_at_once()
    {
        // The first passive has no ability to fire, and the second has one of close combat where a
        // ranged one is needed.
        var refusal = Assert.Throws<FormatException>(() =>
            DefinitionReader.ReadPassives(
                $$"""
                { "Passives": [{ "Effect": "FreePassiveAbility" }, { "Effect": "FreePassiveAbility", "PassiveAbilities": [{{Blow}}] }] }
                """,
                "passives.json"
            )
        );
        // Here the whole message is compared: one line for each fault, each with the source in
        // front, in the order of the list. Reading must therefore go on after the first fault and
        // throw only at the end.
        Assert.Equal(
            [
                "passives.json: Passives[0].PassiveAbilities are missing",
                "passives.json: Passives[1].PassiveAbilities[0] fires an ability by itself, which only works with ranged ones",
            ],
            refusal.Message.Split('\n')
        );
    }
}
