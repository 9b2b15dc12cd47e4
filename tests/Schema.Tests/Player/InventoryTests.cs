/*
 * Checks the queries on a player's inventory: gear, boosts, bit masks, counts and souls. The tests
 * fill an inventory with entries that nearly fit, such as empty slots, expired boosts or a token
 * of the wrong kind, so that a lookup which stops too early or too late returns a visibly
 * different result. Helpers at the end build the entries, and all boosts for heroes share one hero
 * id, which the queries use as well.
 */
using Proto;
using Proto.Player;
using Proto.Tutorial;
using static Proto.GearPiece.Types.GearId;
using static Proto.Player.Inventory.Types;

public class InventoryTests
{
    [Fact]
    public void Gear_is_found_in_the_store_first_and_on_heroes_when_asked()
    {
        // Ids and uids differ, so that the two kinds of lookup can't be confused. Two more pieces
        // on the second hero repeat the ids 10 and 11 under uids 3 and 4.
        var (worn, stored) = (Gear(10, uid: 1), Gear(11, uid: 2));
        var inventory = new Inventory
        {
            GearOwned = { Gear(0, uid: 0), stored },
            Heroes =
            {
                new Hero { Gear = { Gear(0, uid: 0), worn } },
                new Hero { Gear = { Gear(10, uid: 3), Gear(11, uid: 4) } },
            },
        };

        // Id 10 is worn but not stored, so it stays hidden until heroes are included. Then the
        // first hero's piece wins over the second's.
        Assert.Null(inventory.FindGear(worn.Id, false));
        Assert.Same(worn, inventory.FindGear(worn.Id, true));
        // Id 11 is also worn as uid 4, but the stored piece comes first even when heroes are
        // included.
        Assert.Same(stored, inventory.FindGear(stored.Id, true));
        // A lookup by uid takes no flag and reaches worn gear anyway, here on the first hero and
        // below on the second.
        Assert.Same(worn, inventory.FindGear(1));
        Assert.Equal(4u, inventory.FindGear(4)?.Uid);
        // Neither kind nor uid of an empty slot leads anywhere.
        Assert.Null(inventory.FindGear(Empty, true));
        // Slots with uid 0 exist both in the store and on a hero, so the null shows that 0 is
        // turned away and not merely missing.
        Assert.Null(inventory.FindGear(0));
    }

    [Fact]
    public void A_boost_ends_at_its_last_second_and_the_next_one_takes_over()
    {
        var inventory = new Inventory
        {
            UnlockHeroBoosts = { Boost(levels: 1, expireAt: 100), Boost(levels: 2, expireAt: 200) },
            UnlockSpellBoosts =
            {
                new UnlockSpellBoost { SpellId = SpellTypeId.Fireball, ExpireAt = 100 },
            },
        };

        // A boost holds while now is less than ExpireAt: at 99 the first one counts, at 100 it is
        // over and the second takes its place, at 200 that one is over too.
        Assert.Equal(1, inventory.GetUnlockHeroBoost(Hero, 99)?.LevelsBoosted);
        Assert.Equal(2, inventory.GetUnlockHeroBoost(Hero, 100)?.LevelsBoosted);
        Assert.Null(inventory.GetUnlockHeroBoost(Hero, 200));
        Assert.NotNull(inventory.GetUnlockSpellBoost(SpellTypeId.Fireball, 99));
        Assert.Null(inventory.GetUnlockSpellBoost(SpellTypeId.Fireball, 100));
    }

    [Fact]
    public void Masks_reach_to_their_last_bit_and_end_with_their_last_word()
    {
        var inventory = new Inventory
        {
            TutorialsSeen = 1UL << 63,
            ClientStickyBits = 1,
            DialoguesSeenBitmask = { ulong.MaxValue },
        };

        Assert.True(inventory.HasSeenTutorial(TutorialId.Test));
        Assert.False(inventory.HasSeenTutorial((TutorialId)62));
        // The sticky mask has just its lowest bit set, and None reads that bit instead of meaning
        // "nothing".
        Assert.True(inventory.HasStickyBit(ClientStickyBitsType.None));
        Assert.True(inventory.HasSeenDialogue((DialogueId)63));
        // A word holds 64 dialogues, so 64 is bit 0 of the second word. Until that word is added,
        // the answer is false and not an exception.
        Assert.False(inventory.HasSeenDialogue((DialogueId)64));
        inventory.DialoguesSeenBitmask.Add(1);
        Assert.True(inventory.HasSeenDialogue((DialogueId)64));
        Assert.False(inventory.HasSeenStory(0));
    }

    [Fact]
    public void Counts_come_from_the_first_entry_that_fits_entirely()
    {
        var inventory = new Inventory
        {
            Stones = { new Stone { Type = StoneType.StoneEnergy5 } },
            ElementalTokens =
            {
                Token(ElementalType.Fire, TokenType.PureEssence, 1),
                Token(ElementalType.Water, TokenType.Essence, 2),
                Token(ElementalType.Fire, TokenType.Essence, 3),
                Token(ElementalType.Fire, TokenType.Essence, 4),
            },
        };

        // The first two tokens each match in one property and are passed over. The third gives 3;
        // the fourth fits as well but is neither added nor preferred.
        Assert.Equal(3, inventory.GetTokensCountByType(ElementalType.Fire, TokenType.Essence));
        Assert.True(inventory.OwnsStoneByType(StoneType.StoneEnergy5));
        // The stone entry has no count. Being listed is enough to own the type, while the count
        // stays at 0.
        Assert.Equal(0, inventory.GetStoneCountByType(StoneType.StoneEnergy5));
    }

    [Theory]
    [InlineData(SoulState.Captured, 1)]
    [InlineData(SoulState.ReadyToCapture, 1)]
    [InlineData(SoulState.Collecting, 0)]
    [InlineData(SoulState.Activated, 0)]
    public void A_soul_asks_for_attention_when_something_can_be_done_with_it(SoulState state, int count)
    {
        var inventory = new Inventory
        {
            HeroSouls = new()
            {
                SoulsOwned =
                {
                    new HeroSoul { Id = (HeroSoulId)7, State = state },
                },
            },
        };

        Assert.Equal(count, inventory.HeroSoulInfoCount((HeroSoulId)7));
        // A soul that isn't owned counts 0 and doesn't throw.
        Assert.Equal(0, inventory.HeroSoulInfoCount((HeroSoulId)8));
    }

    [Fact]
    public void An_inventory_without_its_parts_owns_nothing()
    {
        // Message fields such as HeroSouls are null in a new inventory, so these queries have to
        // cope with a missing parent as well as with empty lists.
        var inventory = new Inventory();

        Assert.Null(inventory.FindHeroSoul(0));
        Assert.Equal(0, inventory.GetEventCurrencyOwned(0));
        Assert.False(inventory.OwnsPlayerIcon(0) || inventory.OwnsPlayerIconFrame(0) || inventory.OwnsHeroSkin(0));
    }

    private const CharacterTypeId Hero = (CharacterTypeId)1001;

    private static GearPieceData Gear(int id, uint uid) => new() { Id = (GearPiece.Types.GearId)id, Uid = uid };

    private static UnlockHeroBoost Boost(int levels, long expireAt) =>
        new()
        {
            HeroId = Hero,
            LevelsBoosted = levels,
            ExpireAt = expireAt,
        };

    private static ElementalToken Token(ElementalType element, TokenType type, int count) =>
        new()
        {
            ElementalType = element,
            TokenType = type,
            NumberOwned = count,
        };
}
