/*
 * Checks how AbilityBuilder turns an authored ability and a series of mods into the ability that
 * is used. The first tests build small abilities by hand and compare the result with the source,
 * which must stay untouched. The last one walks by reflection over the ability kinds and sets one
 * mod field at a time, with Sample supplying a value that can be told from the default.
 */
using Proto;

public class AbilityBuilderTests
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so every test starts from damage
    /// 10, level 1 and one trigger.
    /// </summary>
    private readonly AbilityDef _shot = new()
    {
        Id = "Shot",
        RangedCombat = new RangedAbilityDef
        {
            Power = new PowerDef
            {
                BaseDamage = 10,
                Summon = new SummonDef { CharacterId = CharacterTypeId.Golem, LevelAdd = 1 },
            },
        },
        Triggers = [new TriggeredActComponentDef { Delay = 1 }],
    };

    [Fact]
    public void Without_mods_the_authored_ability_itself_comes_out()
    {
        var other = new AbilityDef();
        var builder = new AbilityBuilder(_shot);

        Assert.Same(_shot, builder.Build(out var changed));
        Assert.False(changed);

        // The override comes out as the same object, not as a copy, and counts as a change even
        // without a mod.
        builder.OverrideAbility(other);
        Assert.Same(other, builder.Build(out changed));
        Assert.True(changed);
    }

    [Fact]
    public void Mods_apply_in_turn_to_private_copies()
    {
        var stronger = new AbilityModDef
        {
            PowerTime = 2,
            RangedCombat = new RangedAbilityDef.ModDef
            {
                PowerMod = new PowerDef.ModDef
                {
                    BaseDamage_Multiplier = 2,
                    SummonMod = new SummonDef.ModDef { LevelAdd_Addition = 3 },
                },
            },
            CloseCombat = new CloseCombatAbilityDef.ModDef { Power = new PowerDef() },
            AdditionalTriggers = [new TriggeredActComponentDef { Delay = 2 }],
        };
        // The same mod applied twice adds up: damage is 10 * 2 * 2 = 40, the level 1 + 3 + 3 = 7,
        // and the trigger with delay 2 is appended twice. PowerTime is replaced, so the last value
        // wins.
        var builder = new AbilityBuilder(_shot);
        builder.ApplyMod(stronger);
        builder.ApplyMod(stronger);
        builder.ApplyMod(new AbilityModDef { PowerTime = 3 });

        var built = builder.Build(out _);
        // A second build must give 40 again; if the mods worked on the first result it would be
        // 160.
        var again = builder.Build(out _);

        Assert.Equal(40, built.GetPowerDef()!.BaseDamage);
        Assert.Equal(7, built.GetPowerDef()!.Summon!.LevelAdd);
        Assert.Equal(3, built.PowerTime);
        // A mod for a kind that the ability lacks does not create that kind.
        Assert.Null(built.CloseCombat);
        Assert.Equal([1f, 2, 2], built.Triggers!.Select(trigger => trigger.Delay));
        Assert.Equal(40, again.GetPowerDef()!.BaseDamage);
        Assert.Equal(10, _shot.GetPowerDef()!.BaseDamage);
        Assert.Equal(1, _shot.GetPowerDef()!.Summon!.LevelAdd);
        Assert.Single(_shot.Triggers!);
    }

    [Fact]
    public void Single_powers_of_a_chant_can_be_changed()
    {
        var chant = new AbilityDef
        {
            Incantation = new IncantationAbilityDef { Powers = [new PowerDef(), new PowerDef()], Turn = true },
        };
        var builder = new AbilityBuilder(chant);
        // PowerMods match the powers by position. Null leaves the first power as the very same
        // object; the second has its damage set to 5 and then doubled to 10. The mod leaves Turn
        // out, and the result is expected to be false although the chant has it true.
        builder.ApplyMod(
            new AbilityModDef
            {
                Incantation = new IncantationAbilityDef.ModDef
                {
                    PowerMods = [null, new PowerDef.ModDef { BaseDamage = 5, BaseDamage_Multiplier = 2 }],
                },
            }
        );

        var built = builder.Build(out _).Incantation!;

        Assert.Same(chant.Incantation.Powers![0], built.Powers![0]);
        Assert.Equal(10, built.Powers[1].BaseDamage);
        Assert.False(built.Turn);
    }

    // Every field of every kind's mod has its counterpart: a forgotten line would leave an upgrade without effect.
    [Fact]
    public void Every_field_of_a_mod_reaches_its_kind()
    {
        foreach (var kindField in typeof(AbilityDef).GetFields().Where(field => field.FieldType.IsAssignableTo(typeof(AbilityKindDef))))
        {
            var modType = kindField.FieldType.GetNestedType("ModDef")!;
            // Fields such as BaseDamage_Multiplier have no namesake in the kind and are passed
            // over here.
            foreach (var field in modType.GetFields().Where(field => kindField.FieldType.GetField(field.Name) is not null))
            {
                // A fresh pair for each field makes sure that only the field under test can have
                // changed the target.
                var kind = (AbilityKindDef)Activator.CreateInstance(kindField.FieldType)!;
                var mod = Activator.CreateInstance(modType)!;
                var target = kindField.FieldType.GetField(field.Name)!;
                var (written, expected) = Sample(field.FieldType, target.GetValue(kind));
                field.SetValue(mod, written);

                kind.Modify((IModdableDef.IModDef)mod);

                Assert.True(Equals(expected, target.GetValue(kind)), $"{kindField.Name}.{field.Name}");
            }
        }
    }

    /// <summary>
    /// Returns what to write into the mod and what the kind should then hold. They differ only for
    /// SerializableBool3, which becomes a plain bool in the kind; it is the opposite of the old
    /// value, so that a missed copy shows.
    /// </summary>
    private static (object Written, object Expected) Sample(Type type, object? before)
    {
        if (type == typeof(SerializableBool3))
            return (new SerializableBool3(!(bool)before!), !(bool)before);
        object sample = type switch
        {
            _ when type == typeof(float) => 7.5f,
            _ when type == typeof(int) => 7,
            _ when type == typeof(string) => "other",
            _ when type == typeof(SoundDef) => new SoundDef("other"),
            _ when type == typeof(VfxRefDef) => new VfxRefDef("other"),
            _ when type == typeof(VfxSetupDef) => new VfxSetupDef { Vfx = new VfxRefDef("other") },
            _ when type == typeof(PathDef) => new PathDef { PathPoints = [new PathPointDef()] },
            _ when type.IsEnum => Enum.ToObject(type, (int)before! == 1 ? 2 : 1),
            _ when type.IsArray => Array.CreateInstance(type.GetElementType()!, 1),
            _ => Activator.CreateInstance(type)!,
        };
        return (sample, sample);
    }
}
