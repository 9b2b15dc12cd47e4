/*
 * Checks how SpellBuilder lays spell mods over a base spell. A builder starts from one SpellDef,
 * which OverrideSpell can swap for another, then takes mods through ApplyMod and hands out the
 * result from Build. Without mods, Build returns the very definition it was given.
 */
using Proto;

public class SpellBuilderTests
{
    [Fact]
    public void Mods_replace_only_the_kinds_of_magic_that_a_spell_has()
    {
        var spell = new SpellDef
        {
            Id = SpellTypeId.Fireball,
            ManaCost = 3,
            Instant = new InstantMagicDef(),
            CastSound = new SoundDef("boom"),
        };
        var first = new SpellModDef
        {
            ManaCost = 5,
            Instant = new InstantMagicDef(),
            Periodic = new PeriodicMagicDef(),
        };
        var second = new SpellModDef
        {
            ManaCost = 0,
            TargetCap = 0,
            Instant = new InstantMagicDef(),
            HitSound = new SoundDef("bang"),
        };
        var builder = new SpellBuilder(spell);
        Assert.Same(spell, builder.Build());

        builder.ApplyMod(first);
        builder.ApplyMod(second);
        var built = builder.Build();

        // The later mod wins for Instant, while the first mod's Periodic is dropped because the
        // spell has none to replace.
        Assert.Same(second.Instant, built.Instant);
        Assert.Null(built.Periodic);
        // A zero in a mod leaves the value alone: mana goes from 3 to 5 and stays 5.
        Assert.Equal((5, int.MaxValue, "boom", "bang"), (built.ManaCost, built.TargetCap, built.CastSound.Path, built.HitSound.Path));
        Assert.Equal(3, spell.ManaCost);
    }

    [Fact]
    public void An_override_takes_the_mods_too()
    {
        var other = new SpellDef { Tornado = new TornadoMagicDef() };
        var builder = new SpellBuilder(new SpellDef());
        builder.OverrideSpell(other);
        Assert.Same(other, builder.Build());

        builder.ApplyMod(new SpellModDef { TargetCap = 2 });
        Assert.Equal((2, other.Tornado), (builder.Build().TargetCap, builder.Build().Tornado));
    }
}
