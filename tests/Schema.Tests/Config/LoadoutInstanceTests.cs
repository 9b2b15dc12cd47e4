/*
 * Checks the conversion of a loadout with levels into the plain form of ids, using the value
 * equality of messages.
 */
using Proto;
using Proto.Config;

public class LoadoutInstanceTests
{
    [Fact]
    public void A_level_loadout_keeps_every_slot_and_no_levels()
    {
        const CharacterTypeId Hero = (CharacterTypeId)7;
        var instance = new LoadoutInstance
        {
            HeroLeader = (CharacterTypeId)9,
            Heroes =
            {
                new LoadoutInstance.Types.Hero { HeroId = Hero, Level = 3 },
                new LoadoutInstance.Types.Hero(),
                new LoadoutInstance.Types.Hero { HeroId = Hero },
            },
            Spells =
            {
                new LoadoutInstance.Types.Spell { SpellId = SpellTypeId.Fireball, Level = 4 },
                new LoadoutInstance.Types.Spell(),
            },
        };

        var expected = new LevelLoadout
        {
            HeroLeader = 9,
            Heroes = { Hero, 0, Hero },
            SpellIds = { SpellTypeId.Fireball, 0 },
        };
        Assert.Equal(expected, instance.ConvertToLevelLoadout());
    }
}
