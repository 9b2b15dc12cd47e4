/*
 * Turns one resource reference of a product into one card, or into null when there is nothing to
 * show. CreateCard takes its amounts from chest contents through the counting methods of
 * RewardTools, while CreatePlaceholderCard uses fixed amounts and needs no contents. Both switch
 * on the resource type and hand a type without a case to Unsupported, which logs and returns null.
 * Cards for random heroes, spells and gear end in CreateUnknownCard, reached through Unknown for
 * real amounts and through Sample for placeholders.
 */
using Proto;
using static CardSetup;
using static CardSetup.PrefixType;
using static LocalizationGlobals;
using static Proto.Chest.Types;
using static RewardTools;
using Resource = Proto.RewardResourceRef.Types.RewardResourceType;

// Single cards, for templates that give each resource of a product a place of its own.
public static partial class CardUtils
{
    /// <summary>
    /// Fills the numeric arguments of CreateHeroCard and CreateSpellCard for which a resource
    /// reference has no value.
    /// </summary>
    private const int NotGiven = -1;

    /// <summary>Returns null if the contents hold none of the resource.</summary>
    public static CardSetup? CreateCard(RewardResourceRef resource, CardSpriteSettings settings, ChestContents? contents)
    {
        // With null contents the prize is null too, so the lookups by index find nothing and the
        // counts come out as 0; both lead to a null card without a separate check.
        var (rarity, index, prize) = (resource.Rarity, resource.ResourceIndex, contents?.FixedReward);
        switch (resource.Type)
        {
            case Resource.Hero:
                // An id in the reference wins over the index. Without one, the zero-based index
                // picks a stack of the fixed reward: with stacks for A and B, index 1 gives B, and
                // index 2 gives null and so no card.
                var hero = resource.Character != 0 ? resource.Character : prize?.HeroCards.ElementAtOrDefault(index)?.Id;
                // The amount is the sum over the fixed reward's stacks of this hero, not the size
                // of the indexed stack. With (A, 10), (B, 5), (A, 20), index 0 shows 30 for A. A
                // named hero that the reward lacks counts 0 and gets no card.
                return hero is { } heroId && CountHeroCards(contents, heroId) is not 0 and var heroCards
                    ? CreateHeroCard(heroId, NotGiven, NotGiven, NotGiven, false, heroCards, Cross, settings)
                    : null;
            case Resource.Spell:
                // Resolved as for heroes: the id if there is one, else the position among the
                // fixed spell stacks.
                var spell = resource.Spell != 0 ? resource.Spell : prize?.SpellCards.ElementAtOrDefault(index)?.TypeId;
                return spell is { } spellId && CountSpellCards(contents, spellId) is not 0 and var spellCards
                    ? CreateSpellCard(spellId, NotGiven, NotGiven, false, spellCards, Cross, settings)
                    : null;
            case Resource.Gear:
                // Gear has no stacks: an entry is a single piece, so the number on the card is how
                // many entries share the id.
                var gear = resource.Gear != 0 ? resource.Gear : prize?.GearPieces.ElementAtOrDefault(index)?.Id;
                return gear is { } gearId && CountGear(contents, gearId) is not 0 and var pieces ? CreateGearCard(gearId, pieces) : null;
            case Resource.RandomHero:
                // The config and toast getters are passed as methods, not called here, so that
                // Unknown can skip them when the contents hold no such cards.
                return Unknown(rarity, settings.GetRandomHeroCardConfig, GetHeroCardToast, CountRandomHeroCards(contents, rarity));
            case Resource.RandomSpell:
                return Unknown(rarity, settings.GetRandomSpellCardConfig, GetSpellCardToast, CountRandomSpellCards(contents, rarity));
            case Resource.RandomGear:
                return Unknown(rarity, settings.GetRandomGearCardConfig, GetGearCardToast, CountRandomGearPieces(contents, rarity));
            case Resource.Gold:
                // Tests the upper end, so a chance of gold is enough for a card: a range of 0 to
                // 500 is shown, while 0 to 0 gives null. The range already includes the gold of
                // the fixed reward.
                return CountGold(contents) is { Max: not 0 } gold ? CreateGoldCard(gold.Min, settings.GoldCard, Plus, gold.Max) : null;
            case Resource.Gems:
                return CountGems(contents) is { Max: not 0 } gems ? CreateGemsCard(gems.Min, settings.GemsCard, Plus, gems.Max) : null;
            case Resource.Energy:
                return CountEnergy(contents) is not 0 and var energy ? CreateEnergyCard(energy, settings.EnergyCard, Plus) : null;
            case Resource.EnergyMultiples:
                return CountEnergyMultiplier(contents) is not 0 and var multiple
                    ? CreateEnergyCard(multiple, settings.EnergyCard, Plus)
                    : null;
            case Resource.EventCurrency:
                // Stacks of other event currencies are left out of the sum, as the type is fixed
                // to Generic. The result is a single number, hence NoRange.
                return CountEventCurrency(contents, EventCurrencyType.Generic) is not 0 and var points
                    ? CreateEventCurrencyCard(points, EventCurrencyType.Generic, Plus, NoRange)
                    : null;
            case Resource.GearShards:
                return CountGearShards(contents, rarity) is { Min: not 0 } shards
                    ? CreateGearMaterialCard(shards.Min, rarity, settings.GetShardsCardConfig(rarity), Plus, shards.Max)
                    : null;
            case Resource.Keys:
                return CountKeys(contents) is not 0 and var keys ? CreateKeyCard(keys, settings.KeyCard) : null;
            case Resource.Essence:
                // The index counts matching stacks, not all stacks. If the first and third stacks
                // fit the element and token, index 1 picks the third. The card shows that one
                // stack, with no summing as for heroes.
                return Enumerate(contents, resource.Element, resource.Token).ElementAtOrDefault(index) is { } essence
                    ? CreateElementalCard(essence, settings.GenericEssenceCard, Plus)
                    : null;
            case Resource.Stone:
                return EnumerateStones(contents, resource.Stone).ElementAtOrDefault(index) is { } stone
                    ? CreateStoneCard(resource.Stone, settings.GetStoneCardConfig(stone.Type), stone.Count, Cross)
                    : null;
            case Resource.HeroSoul:
                // A named soul must be present in the fixed reward, or the lookup gives null and
                // no card is made. From the stack found, the card gets just the id.
                var soul =
                    resource.Soul != 0
                        ? prize?.HeroSouls.FirstOrDefault(stack => stack.Id == resource.Soul)
                        : prize?.HeroSouls.ElementAtOrDefault(index);
                return soul is null ? null : CreateHeroSoulCard(soul.Id, 1, SoulCaptureType.Invalid);
            default:
                return Unsupported(resource.Type);
        }
    }

    /// <summary>A card with a made-up amount, to preview a template that has no contents yet.</summary>
    public static CardSetup? CreatePlaceholderCard(RewardResourceRef resource, CardSpriteSettings settings)
    {
        var rarity = resource.Rarity;
        // The fallback goes into some of the config lookups below. Toasts and the rarity stored on
        // the card keep the value from the reference, even when it is Invalid.
        var orCommon = rarity == Rarity.Invalid ? Rarity.Common : rarity;
        // An arm with a guard has to stand before the plain arm of the same type, which would
        // otherwise take its cases. Gear with an id gets its own card, and gear without one falls
        // through to the unknown sample.
        return resource.Type switch
        {
            Resource.Hero => Sample(settings.UnknownRareHero, GetHeroCardToast(Rarity.Rare), 300),
            Resource.RandomHero => Sample(settings.GetRandomHeroCardConfig(rarity), GetHeroCardToast(rarity), 300),
            Resource.Spell => Sample(settings.GetRandomSpellCardConfig(orCommon), GetSpellCardToast(rarity), 300),
            Resource.RandomSpell => Sample(settings.GetRandomSpellCardConfig(rarity), GetSpellCardToast(rarity), 300),
            Resource.Gold => CreateGoldCard(1000, settings.GoldCard, Plus, NoRange),
            Resource.Gems => CreateGemsCard(100, settings.GemsCard, Plus, NoRange),
            Resource.Energy => CreateEnergyCard(25, settings.EnergyCard, Plus),
            Resource.EventCurrency => CreateEventCurrencyCardPlaceholder(1000),
            Resource.GearShards => CreateGearMaterialCard(1000, rarity, settings.GetShardsCardConfig(orCommon), Plus, NoRange),
            Resource.Keys => CreateKeyCard(100, settings.KeyCard),
            Resource.Essence => CreateElementalCard(
                new ElementalTokensReward
                {
                    ElementalType = resource.Element,
                    TokenType = resource.Token,
                    MinTokens = 1000,
                    MaxTokens = 1000,
                },
                settings.GenericEssenceCard,
                Plus
            ),
            Resource.Gear when resource.Gear != 0 => CreateGearCard(resource.Gear, 1),
            Resource.Gear => Sample(settings.UnknownGearCommon, GetGearCardToast(rarity), 1),
            Resource.RandomGear => Sample(settings.GetRandomGearCardConfig(orCommon), GetGearCardToast(rarity), 3),
            Resource.EnergyMultiples => CreateEnergyCard(3, settings.EnergyCard, Plus),
            Resource.Stone => CreateStoneCard(
                resource.Stone,
                settings.GetStoneCardConfig(resource.Stone != 0 ? resource.Stone : StoneType.StoneEnergy5),
                10,
                Cross
            ),
            Resource.HeroSoul when resource.Soul != 0 => CreateHeroSoulCard(resource.Soul, 1, SoulCaptureType.Invalid),
            Resource.HeroSoul => RandomSoul(1, 1, resource.SoulQuality, settings),
            _ => Unsupported(resource.Type),
        };

        // Takes the rarity from the enclosing method. The amount is a single made-up number, so
        // there is no upper end and no check for zero.
        CardSetup Sample(CardConfig config, LocalizedKey toast, int amount) =>
            CreateUnknownCard(rarity, config, toast, amount, NoRange, Cross);
    }

    /// <summary>
    /// Builds a card for items known just by rarity. The getters run after the check of the range,
    /// so an empty one costs no lookup. A range of 0 to 3 still makes a card, since the upper end
    /// decides.
    /// </summary>
    private static CardSetup? Unknown(
        Rarity rarity,
        Func<Rarity, CardConfig> config,
        Func<Rarity, LocalizedKey> toast,
        (int Min, int Max) range
    ) => range.Max == 0 ? null : CreateUnknownCard(rarity, config(rarity), toast(rarity), range.Min, range.Max, Cross);

    /// <summary>
    /// Gives callers the same null as an empty reward; the warning in the log is what tells the two
    /// apart. Returning a card type lets it serve as a return value and as a switch arm.
    /// </summary>
    private static CardSetup? Unsupported(Resource type)
    {
        EngineLog.Write(LogLevel.Warning, $"CardSetupProxy: Resource type {type} not supported yet");
        return null;
    }
}
