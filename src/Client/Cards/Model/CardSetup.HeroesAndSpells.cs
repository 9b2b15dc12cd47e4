/*
 * Creates the card models for heroes and spells, either at a level that the caller gives or from
 * the player's inventory. Both ways begin in a Shared method, which fills in art, rarity, amount
 * and toast text, and go on to SetHeroProgress or SetSpellProgress for the level text and card
 * counts. If the inventory lacks the hero or spell, MarkNotOwned takes the place of that second
 * step. The amount must be set before the progress, because a negative one changes which level's
 * cost is used.
 */
using CharacterAssets;
using Proto;
using static LocalizationEntries;
using static LocalizationGlobals;

public partial class CardSetup
{
    /// <summary>A negative amount stands for cards that a level-up has just used.</summary>
    private bool ShowsSpentCards => Amount is < 0 and not NoAmount;

    /// <summary>A hero at a fixed level, such as another player's.</summary>
    public static HeroCardSetup CreateHeroCard(
        CharacterTypeId id,
        int level,
        int cardsOwned = -1,
        int specialAbilityLevel = 0,
        bool showAsNew = false,
        int amount = NoAmount,
        PrefixType prefix = PrefixType.Empty,
        CardSpriteSettings? cardSpriteSettings = null
    )
    {
        var card = CreateHeroCardShared(id, amount, prefix, cardSpriteSettings);
        card.Level = level;
        card.SpecialAbilityLevel = specialAbilityLevel;
        card.IsItNewCard = showAsNew;
        // There is no hero record to check here, so a special ability level of 1 or more is itself
        // taken to mean that the ability is in training.
        SetHeroProgress(card, level, specialAbilityLevel, cardsOwned, specialAbilityLevel >= 1);
        return card;
    }

    /// <summary>The player's own hero, or how it would start if it is not owned.</summary>
    public static HeroCardSetup CreateHeroCardFromInventory(
        CharacterTypeId id,
        int amount = NoAmount,
        PrefixType prefix = PrefixType.Empty,
        CardSpriteSettings? cardSpriteSettings = null
    )
    {
        var card = CreateHeroCardShared(id, amount, prefix, cardSpriteSettings);
        // Covers both a missing inventory and a hero that is not in it.
        if (Owned?.FindHero(id) is not { } hero)
        {
            // The cost is looked up for level 0, the step before the level 1 that MarkNotOwned
            // writes on the card.
            card.MarkNotOwned(Rules.GetCardsRequiredForLevelingUpCard(0));
            return card;
        }

        var inventory = Init.Instance.Player.Inventory;
        // New means that all copies came with this amount: at level 1, 5 owned with an amount of 5
        // is new, but 12 owned with an amount of 5 is not.
        card.IsItNewCard = hero.Level == 1 && amount == hero.CardsOwned;
        // Comparing with true makes a missing NewItems count as not new.
        card.IsCardInNewItems = inventory.NewItems?.Heroes.Contains(id) == true;
        card.LevelBoostText = BoostText(inventory.GetUnlockHeroBoost(id)?.LevelsBoosted);
        SetHeroProgress(
            card,
            hero.Level,
            hero.SpecialAbilityLevel,
            hero.CardsOwned,
            Rules.HeroMeetsSpecialAbilityUpgradeRequirements(hero)
        );
        return card;
    }

    /// <summary>A spell at a fixed level; null for a spell without an asset.</summary>
    public static SpellCardSetup? CreateSpellCard(
        SpellTypeId id,
        int level,
        int cardsOwned = -1,
        bool showAsNew = false,
        int amount = NoAmount,
        PrefixType prefix = PrefixType.Empty,
        CardSpriteSettings? cardSpriteSettings = null
    )
    {
        // The null is passed on to the caller, who has to expect it for a spell without an asset.
        if (CreateSpellCardShared(id, amount, prefix, cardSpriteSettings) is not { } card)
            return null;
        card.IsItNewCard = showAsNew;
        SetSpellProgress(card, level, cardsOwned);
        return card;
    }

    /// <summary>The player's own spell, or how it would start if it is not owned; null for a spell without an asset.</summary>
    public static SpellCardSetup? CreateSpellCardFromInventory(
        SpellTypeId id,
        int amount = NoAmount,
        PrefixType prefix = PrefixType.Empty,
        CardSpriteSettings? cardSpriteSettings = null
    )
    {
        if (CreateSpellCardShared(id, amount, prefix, cardSpriteSettings) is not { } card)
            return null;
        if (Owned?.FindSpell(id) is not { } spell)
        {
            // Set by hand because this branch skips SetSpellProgress, which sets the level for
            // owned spells.
            card.Level = 1;
            card.MarkNotOwned(Rules.CalcSpellCardRequirementForNextLevel(0));
            return card;
        }

        var inventory = Init.Instance.Player.Inventory;
        // The same rule as for heroes: level 1, and the amount accounts for all copies owned.
        card.IsItNewCard = spell.Level == 1 && amount == spell.CardsOwned;
        card.IsCardInNewItems = inventory.NewItems?.Spells.Contains(id) == true;
        card.LevelBoostText = BoostText(inventory.GetUnlockSpellBoost(id)?.LevelsBoosted);
        SetSpellProgress(card, spell.Level, spell.CardsOwned);
        return card;
    }

    private static HeroCardSetup CreateHeroCardShared(
        CharacterTypeId id,
        int amount,
        PrefixType prefix,
        CardSpriteSettings? cardSpriteSettings
    )
    {
        var asset = id.GetHeroCharacterAsset();
        // A hero without a definition is treated as Common, with default role and element, so that
        // a card can still be made.
        var def = World.GetHeroDef(id) ?? new Proto.Config.Hero { Rarity = Rarity.Common };
        // A missing portrait is only logged. The card is still returned, with a null sprite and,
        // if the whole asset is missing, a null name.
        if (asset?.portrait is null)
            EngineLog.Write(LogLevel.Error, $"Portrait {id} is not loaded");

        // The prefix text is found by the enum's numeric value, so _prefixTable has to stay in the
        // order of PrefixType. Config stays null unless the caller passes sprite settings.
        return new HeroCardSetup(id)
        {
            CardType = CardType.Hero,
            LocalizedName = asset?.LocalizedName,
            Sprite = asset?.portrait,
            Rarity = def.Rarity,
            Amount = amount,
            AmountPrefix = _prefixTable[(int)prefix],
            RoleSprite = NewCharacterAssets.Instance!.GetHeroTypeIconSprite(def.RoleType),
            RoleType = def.RoleType,
            AttackRangeType = asset?.Def.GetAttackRangeType(null) ?? default,
            ElementalType = def.ElementalType,
            Config = cardSpriteSettings?.GetHeroCardConfig(def.Rarity),
            ToastLocalizedText = UI_RARITY_HERO_WITH_NAME.CopyWithArguments(
                Word(def.Rarity),
                asset?.LocalizedName.GetLocalizedString() ?? ""
            ),
        };
    }

    private static void SetHeroProgress(HeroCardSetup card, int level, int specialAbilityLevel, int cardsOwned, bool trainsSpecialAbility)
    {
        // Level 10 with a trained ability at 2 shows both numbers. If the ability is at 0, or
        // trainsSpecialAbility is false, only the 10 is shown.
        card.LevelText =
            trainsSpecialAbility && specialAbilityLevel >= 1
                ? UI_LEVEL_NUMBER_PLUS.CopyWithArguments(level, specialAbilityLevel)
                : UI_LEVEL_NUMBER.CopyWithArguments(level);
        card.CardsOwned = cardsOwned;
        // The order of the cases matters. After a level-up, a hero now at level 5 with an amount
        // of -20 shows the cost of level 4, which those cards paid. Otherwise a hero at its
        // maximum gets -1, one below the level cap the cost of its next level, and one at the cap
        // the cost of the next ability level if it can train. The bar takes -1 as no next level.
        card.CardsRequired =
            card.ShowsSpentCards ? Rules.GetCardsRequiredForLevelingUpCard(level - 1)
            : card.IsMaxLevel() ? -1
            : !Rules.IsMaxHeroLevel(level) ? Rules.GetCardsRequiredForLevelingUpCard(level)
            : trainsSpecialAbility && !Rules.IsMaxHeroSpecialAbilityLevel(specialAbilityLevel, card.HeroId, true)
                ? Rules.GetCardsRequiredForUpgradingHeroSpecialAbility(specialAbilityLevel)
            : -1;
    }

    private static SpellCardSetup? CreateSpellCardShared(
        SpellTypeId id,
        int amount,
        PrefixType prefix,
        CardSpriteSettings? cardSpriteSettings
    )
    {
        // Unlike a hero, which gets a card even without an asset, a spell without one gets none.
        if (id.GetSpellAsset() is not { } asset)
            return null;

        // A spell without a definition counts as Common.
        var rarity = World.GetSpellDef(id)?.Rarity ?? Rarity.Common;
        return new SpellCardSetup(id)
        {
            CardType = CardType.Spell,
            LocalizedName = asset.LocalizedName,
            Sprite = asset.cardFront,
            Rarity = rarity,
            Amount = amount,
            AmountPrefix = _prefixTable[(int)prefix],
            ManaCost = (int)asset.Def.ManaCost,
            Config = cardSpriteSettings?.GetSpellCardConfig(rarity),
            ToastLocalizedText = UI_RARITY_SPELL_WITH_NAME.CopyWithArguments(Word(rarity), asset.LocalizedName.GetLocalizedString()),
        };
    }

    private static void SetSpellProgress(SpellCardSetup card, int level, int cardsOwned)
    {
        card.Level = level;
        card.LevelText = UI_LEVEL_NUMBER.CopyWithArguments(level);
        card.CardsOwned = cardsOwned;
        // As for heroes, but without an ability stage: a spell now at level 3 with a negative
        // amount shows the cost of level 2.
        card.CardsRequired =
            card.ShowsSpentCards ? Rules.CalcSpellCardRequirementForNextLevel(level - 1)
            : card.IsMaxLevel() ? -1
            : Rules.CalcSpellCardRequirementForNextLevel(level);
    }

    /// <summary>
    /// Null means that there is no boost at all, while a boost of 0 levels would still produce a
    /// text.
    /// </summary>
    private static LocalizedKey? BoostText(int? levels) => levels is { } boost ? UI_LEVEL_BOOST_NUMBER.CopyWithArguments(boost) : null;

    /// <summary>
    /// Sets both new flags without looking at NewItems, and always writes level 1. The caller
    /// supplies the cost, since heroes and spells have different rules for it.
    /// </summary>
    private void MarkNotOwned(int cardsRequired)
    {
        IsItNewCard = true;
        IsCardInNewItems = true;
        LevelText = UI_LEVEL_NUMBER.CopyWithArguments("1");
        CardsRequired = cardsRequired;
    }
}
