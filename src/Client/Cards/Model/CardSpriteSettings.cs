/*
 * Keeps the picture and optional rarity backing for the kinds of card, and picks among them by
 * rarity, stone type or soul quality. All configs are instance fields filled by Item when the
 * object is constructed, and Default is the ready-made instance. The getters only choose among
 * these fields: those that take a rarity share Pick, while stones and souls have their own
 * switches. A value that a switch doesn't list throws instead of falling back to some other
 * picture.
 */
using Proto;

/// <summary>The <see cref="CardConfig"/> of every kind of card.</summary>
public sealed class CardSpriteSettings
{
    /// <summary>
    /// Creating it runs the field initializers below. They use only the static Item method, so they
    /// don't depend on another static field being set first.
    /// </summary>
    public static readonly CardSpriteSettings Default = new();

    /// <summary>
    /// These three share one picture and have no backing, so the configs alone don't show the
    /// rarity.
    /// </summary>
    public readonly CardConfig CommonHero = Item("unknown_hero");
    public readonly CardConfig RareHero = Item("unknown_hero");
    public readonly CardConfig EpicHero = Item("unknown_hero");
    /// <summary>
    /// Same picture as above, but here the backing carries the rarity.
    /// </summary>
    public readonly CardConfig UnknownCommonHero = Item("unknown_hero", Rarity.Common);
    public readonly CardConfig UnknownRareHero = Item("unknown_hero", Rarity.Rare);
    public readonly CardConfig UnknownEpicHero = Item("unknown_hero", Rarity.Epic);
    /// <summary>
    /// Spells follow the pattern of the heroes: one picture, first without a backing and then with
    /// one for each rarity.
    /// </summary>
    public readonly CardConfig CommonSpell = Item("unknown_spell");
    public readonly CardConfig RareSpell = Item("unknown_spell");
    public readonly CardConfig EpicSpell = Item("unknown_spell");
    public readonly CardConfig UnknownCommonSpell = Item("unknown_spell", Rarity.Common);
    public readonly CardConfig UnknownRareSpell = Item("unknown_spell", Rarity.Rare);
    public readonly CardConfig UnknownEpicSpell = Item("unknown_spell", Rarity.Epic);
    public readonly CardConfig GoldCard = Item("gold");
    public readonly CardConfig GemsCard = Item("gems");
    public readonly CardConfig EnergyCard = Item("energy");
    public readonly CardConfig EventCurrencyCard = Item("token");
    /// <summary>
    /// The rarity is part of the picture's name here, so no backing is set.
    /// </summary>
    public readonly CardConfig ShardsCommonCard = Item("shards_common");
    public readonly CardConfig ShardsRareCard = Item("shards_rare");
    public readonly CardConfig ShardsEpicCard = Item("shards_epic");
    public readonly CardConfig GenericEssenceCard = Item("essence");
    public readonly CardConfig KeyCard = Item("key");
    public readonly CardConfig EnergyStone = Item("stone_energy");
    public readonly CardConfig ResurrectionStone = Item("stone_resurrection");
    /// <summary>
    /// Gear combines four pictures with three rarities. GetRandomGearCardConfig returns only the
    /// plain picture; the magical, attack and defence variants have to be read from their fields.
    /// </summary>
    public readonly CardConfig UnknownGearCommon = Item("unknown_gear", Rarity.Common);
    public readonly CardConfig UnknownGearCommonMagical = Item("unknown_gear_magical", Rarity.Common);
    public readonly CardConfig UnknownGearCommonAttack = Item("unknown_gear_attack", Rarity.Common);
    public readonly CardConfig UnknownGearCommonDefence = Item("unknown_gear_defence", Rarity.Common);
    public readonly CardConfig UnknownGearRare = Item("unknown_gear", Rarity.Rare);
    public readonly CardConfig UnknownGearRareMagical = Item("unknown_gear_magical", Rarity.Rare);
    public readonly CardConfig UnknownGearRareAttack = Item("unknown_gear_attack", Rarity.Rare);
    public readonly CardConfig UnknownGearRareDefence = Item("unknown_gear_defence", Rarity.Rare);
    public readonly CardConfig UnknownGearEpic = Item("unknown_gear", Rarity.Epic);
    public readonly CardConfig UnknownGearEpicMagical = Item("unknown_gear_magical", Rarity.Epic);
    public readonly CardConfig UnknownGearEpicAttack = Item("unknown_gear_attack", Rarity.Epic);
    public readonly CardConfig UnknownGearEpicDefence = Item("unknown_gear_defence", Rarity.Epic);
    /// <summary>
    /// Belongs to SoulQuality.Invalid, a soul whose quality isn't known.
    /// </summary>
    public readonly CardConfig RandomHeroSoul = Item("soul_0");
    public readonly CardConfig SoulQuality1 = Item("soul_1");
    public readonly CardConfig SoulQuality2 = Item("soul_2");
    public readonly CardConfig SoulQuality3 = Item("soul_3");
    public readonly CardConfig SoulQuality4 = Item("soul_4");
    public readonly CardConfig SoulQuality5 = Item("soul_5");

    /// <summary>
    /// Read from the config on each access, and may be null.
    /// </summary>
    public Sprite? GoldCardSprite => GoldCard.Sprite;

    public Sprite? GemsCardSprite => GemsCard.Sprite;

    /// <summary>
    /// Rare gives RareHero, which has no backing; GetRandomHeroCardConfig gives UnknownRareHero for
    /// it, with a Rare backing.
    /// </summary>
    public CardConfig GetHeroCardConfig(Rarity rarity) => Pick(rarity, CommonHero, RareHero, EpicHero);

    public CardConfig GetSpellCardConfig(Rarity rarity) => Pick(rarity, CommonSpell, RareSpell, EpicSpell);

    public CardConfig GetRandomHeroCardConfig(Rarity rarity) => Pick(rarity, UnknownCommonHero, UnknownRareHero, UnknownEpicHero);

    public CardConfig GetRandomSpellCardConfig(Rarity rarity) => Pick(rarity, UnknownCommonSpell, UnknownRareSpell, UnknownEpicSpell);

    public CardConfig GetShardsCardConfig(Rarity rarity) => Pick(rarity, ShardsCommonCard, ShardsRareCard, ShardsEpicCard);

    public CardConfig GetRandomGearCardConfig(Rarity rarity) => Pick(rarity, UnknownGearCommon, UnknownGearRare, UnknownGearEpic);

    /// <summary>
    /// A new stone type needs its own arm here, or asking for its card throws.
    /// </summary>
    public CardConfig GetStoneCardConfig(StoneType stoneType) =>
        stoneType switch
        {
            StoneType.StoneEnergy5 => EnergyStone,
            StoneType.StoneResurrection => ResurrectionStone,
            _ => throw new ArgumentOutOfRangeException(nameof(stoneType), stoneType, null),
        };

    /// <summary>
    /// Invalid is an accepted input and gives the random soul; only values outside the listed six
    /// throw.
    /// </summary>
    public CardConfig GetHeroSoulCardConfig(SoulQuality quality) =>
        quality switch
        {
            SoulQuality.Invalid => RandomHeroSoul,
            SoulQuality.One => SoulQuality1,
            SoulQuality.Two => SoulQuality2,
            SoulQuality.Three => SoulQuality3,
            SoulQuality.Four => SoulQuality4,
            SoulQuality.Five => SoulQuality5,
            _ => throw new ArgumentOutOfRangeException(nameof(quality), quality, null),
        };

    /// <summary>
    /// "gold" becomes "CardItems/gold.png". Without a backing argument, Backing is null.
    /// </summary>
    private static CardConfig Item(string name, Rarity? backing = null) => new($"CardItems/{name}.png") { Backing = backing };

    /// <summary>
    /// The arguments must be passed in the order common, rare, epic; since all have the same type,
    /// the compiler won't notice a swap.
    /// </summary>
    private static CardConfig Pick(Rarity rarity, CardConfig common, CardConfig rare, CardConfig epic) =>
        rarity switch
        {
            Rarity.Common => common,
            Rarity.Rare => rare,
            Rarity.Epic => epic,
            _ => throw new ArgumentOutOfRangeException(nameof(rarity), rarity, null),
        };
}
