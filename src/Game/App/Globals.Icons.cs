/*
 * Chooses the icons for elements, stats, chests, gear, inbox items, bonuses and quest goals,
 * mostly as sprites in an atlas. Each method maps an enum value or a definition to a sprite name
 * and wraps it in the atlas address. Values without an icon are handled in one of three ways: a
 * warning and a substitute through Fallback, a silent default, or null, which leaves the choice to
 * the caller. Keep a method's way when adding cases, since its callers depend on it.
 */
using Morrowen.Utils.Runtime;
using Proto;
using static Proto.GearPiece.Types;
using static Proto.ProductBonus.Types;
using static StatsOutputTools.StatsOutputData;
using InboxIcon = Proto.InboxItem.Types.Icon;

public static partial class Globals
{
    public static string GetElementSpriteAddressByType(ElementalType element, TokenType tokenType)
    {
        // Morrowen is called "dark" in the art, so its pure essence becomes
        // "element_dark_Essences_Pure".
        var name = "element_" + (element == ElementalType.Morrowen ? "dark" : Lower(element));
        // The first arm comes before the token types: no token type, the neutral element or an
        // undefined element gives the plain frame without a warning. Only an unknown token type
        // for a real element reaches Fallback.
        var sprite = tokenType switch
        {
            _ when tokenType == 0 || element == ElementalType.Neutral || !Enum.IsDefined(element) => "element_frame",
            TokenType.Essence => name,
            TokenType.PureEssence => name + "_Essences_Pure",
            TokenType.PrimalEssence => name + "_Essences_Primal",
            _ => Fallback("element_frame", $"Unknown token type {tokenType}"),
        };
        return $"{ELEMENTS_ATLAS}[{sprite}]";
    }

    /// <summary>For a reward whose element is only drawn when the chest opens.</summary>
    public static string GetAnyElementSpriteAddress(TokenType tokenType) =>
        tokenType switch
        {
            TokenType.PureEssence => $"{ELEMENTS_ATLAS}[element_any_Essences_Pure]",
            TokenType.PrimalEssence => $"{ELEMENTS_ATLAS}[element_any_Essences_Primal]",
            _ => $"{ELEMENTS_ATLAS}[element_any]",
        };

    public static string GetCharacterPassiveSpriteAddress(string name) => $"Passives[{name}]";

    /// <summary>
    /// A stat without an icon shows the skeleton and logs a warning. The list of all icons below
    /// asks FindStatBonusIcon directly, so it skips such stats silently.
    /// </summary>
    public static string GetStatBonusSpriteAddress(StatType statType) =>
        GetCharacterPassiveSpriteAddress(FindStatBonusIcon(statType) ?? Fallback("icon_skeleton", "Missing StatType Icon " + statType));

    /// <summary>The icons of all stats that have one.</summary>
    public static IEnumerable<string> GetStatBonusSpriteAddresses() =>
        Enum.GetValues<StatType>().Select(FindStatBonusIcon).OfType<string>().Distinct().Select(GetCharacterPassiveSpriteAddress);

    /// <summary>
    /// Null means that the stat has no icon. Relative and absolute variants share one, which is why
    /// the list of addresses removes duplicates.
    /// </summary>
    private static string? FindStatBonusIcon(StatType statType) =>
        statType switch
        {
            StatType.Health or StatType.HealthAbs => "icon_health",
            StatType.Damage or StatType.DamageAbs => "icon_damage",
            StatType.Protection or StatType.ProtectionAbs => "icon_protection",
            StatType.Defense or StatType.DefenseAbs => "icon_defense",
            StatType.CriticalDamage or StatType.CriticalDamageAbs => "icon_extra_damage",
            StatType.CriticalChance => "icon_critical_chance",
            StatType.CriticalResistance => "icon_protected",
            StatType.ChargeRate or StatType.ChargeTime => "icon_gain_charge",
            StatType.SummonLevel => "icon_two_summons",
            _ => null,
        };

    /// <summary>
    /// When no definition is found for the id, the small regular chest is shown.
    /// </summary>
    public static string GetChestSpriteAddressById(string id) =>
        GetChestSpriteAddress(World.GetChestDef(id)?.ChestVisual ?? ChestVisual.SmallRegular);

    /// <summary>
    /// The name comes from EnumTools and not from Lower, which would turn SmallRegular into
    /// "smallregular", without the underscore of the fallback name.
    /// </summary>
    public static string GetChestSpriteAddress(ChestVisual visual) =>
        $"ChestIcons[chest_{(Enum.IsDefined(visual) ? EnumTools.GetOriginalEnumName(visual).ToLowerInvariant() : Fallback("small_regular", $"Unknown chest visual {visual}"))}]";

    /// <summary>How the names of an opening chest's layers begin.</summary>
    public static string GetChestPartsName(ChestVisual visual) =>
        visual switch
        {
            ChestVisual.Empty => "free",
            ChestVisual.MediumMixedDouble => "mixed",
            _ => (visual.GetOriginalEnumValueName() ?? ChestVisual.SmallWoodenLog.GetOriginalEnumValueName()!).ToLowerInvariant(),
        };

    /// <summary>
    /// The definition's image path serves as the sprite name within the gear atlas, not as a file
    /// path.
    /// </summary>
    public static string GetGearSpriteAddress(GearDef gear) => $"{GEARS_ATLAS}[{gear.ImagePath}]";

    /// <summary>
    /// The sprite is named after the type, so Magic gives "magic_item_bg_glow"; a new gear type
    /// needs this sprite and the one without "_glow".
    /// </summary>
    public static string GetGearBackgroundGlowSpriteAddress(GearType type) => $"{GEARS_ATLAS}[{Lower(type)}_item_bg_glow]";

    public static string GetGearBackgroundSpriteAddress(GearType type) => $"{GEARS_ATLAS}[{Lower(type)}_item_bg]";

    /// <summary>
    /// Any type other than defense and magic gets the attack button, without a warning.
    /// </summary>
    public static string GetGearButtonSpriteAddress(GearType type) =>
        MainMenu(
            type switch
            {
                GearType.Defense => "defense_button",
                GearType.Magic => "magic_button",
                _ => "attack_button",
            }
        );

    /// <summary>
    /// The square defense sprite is spelled "defence", unlike the wide one above, so these names
    /// can't be derived by adding a suffix.
    /// </summary>
    public static string GetGearCompactButtonSpriteAddress(GearType type) =>
        MainMenu(
            type switch
            {
                GearType.Defense => "defence_button_square",
                GearType.Magic => "magic_button_square",
                _ => "attack_button_square",
            }
        );

    public static string GetStoneSpriteAddress(Proto.Config.Stone stone) => $"{STONES_ATLAS}[{stone.ImagePath}]";

    /// <summary>
    /// Null for an icon this client has no sprite for; the caller has to handle it. The three metal
    /// chests borrow the small, medium and large regular chest visuals.
    /// </summary>
    public static string? GetInboxItemIconAddress(InboxIcon icon) =>
        icon switch
        {
            InboxIcon.BronzeChest => GetChestSpriteAddress(ChestVisual.SmallRegular),
            InboxIcon.SilverChest => GetChestSpriteAddress(ChestVisual.MediumRegular),
            InboxIcon.GoldChest => GetChestSpriteAddress(ChestVisual.LargeRegular),
            InboxIcon.Gem => MainMenu("gem_icon_small_no_shadow"),
            InboxIcon.Coins => MainMenu("currency_icon_small_no_shadow"),
            InboxIcon.ClanShield => MainMenu("icon_guild"),
            InboxIcon.Envelope => MainMenu("Mail_Icon"),
            InboxIcon.Energy => MainMenu("energy_icon"),
            InboxIcon.MonthlyCard => MainMenu("monthly_card_icon"),
            InboxIcon.ArenaKeys => MainMenu("key_icon"),
            InboxIcon.Star => MainMenu("star_gold"),
            InboxIcon.EventCurrency => MainMenu("warpoint_icon"),
            InboxIcon.MatchWinMedal => MainMenu("medal_icon"),
            InboxIcon.Shop => MainMenu("icon_chest"),
            InboxIcon.Quests => MainMenu("point_bg_with_symbol"),
            InboxIcon.Leaderboard => MainMenu("season_leaderboard_icon"),
            InboxIcon.Deals => MainMenu("daily_deals_icon"),
            InboxIcon.Trophy => MainMenu("trophy"),
            InboxIcon.WrappedGift => MainMenu("wrapped_gift_icon"),
            _ => null,
        };

    /// <summary>
    /// Null for a resource that has no bonus icon, so callers must check before loading.
    /// </summary>
    public static string? GetProductBonusIconAddress(ProductBonus bonus) =>
        bonus.BonusResource switch
        {
            Resource.Gems => MainMenu("gem_icon"),
            Resource.Gold => MainMenu("currency"),
            Resource.Keys => MainMenu("key_icon"),
            Resource.Energy => MainMenu("energy_icon"),
            Resource.EnergyMultiple => MainMenu("refill_energy_icon"),
            _ => null,
        };

    /// <summary>
    /// The enum name becomes part of the address: Blue gives
    /// "UI/MainMenu/ProductBonusTemplateBlue.template". Renaming a member would therefore break the
    /// lookup. Other visuals have no template and give null.
    /// </summary>
    public static string? GetProductBonusTemplateAddress(ProductBonus bonus) =>
        bonus.Visuals is Visuals.Blue or Visuals.Green or Visuals.Purple
            ? $"UI/MainMenu/ProductBonusTemplate{bonus.Visuals}.template"
            : null;

    /// <summary>
    /// The flag travels with the sprite because it depends on the same choice: some icons are drawn
    /// on a background and others stand alone.
    /// </summary>
    public static (string Address, bool ShowsBackground) GetQuestGoalIconAddress(QuestGoal goal)
    {
        const string Generic = "point_bg_with_symbol";
        // Only the first trait counts. Without a kill count this is null, which matches neither of
        // the trait arms below.
        var trait = goal.KillCount?.EnemyTrait.FirstOrDefault();
        // Order matters: the specific arms come first, and the range arm then gives the generic
        // icon to the remaining types between GoldSpent and LevelWonFirstTime, without a warning.
        // A kill count for another trait ends there if its type lies in that range. The range
        // follows the numeric values, so a type numbered beyond it reaches Fallback and is logged.
        var (sprite, showsBackground) = goal.Type switch
        {
            QuestType.GoldSpent or QuestType.GoldEarned => ("currency", false),
            QuestType.GemsSpent or QuestType.GemsEarned => ("gem_icon", false),
            QuestType.EnergySpent => ("energy_icon", true),
            QuestType.LevelProgress when goal.LevelProgress?.GameMode == LevelProgress.Types.GameMode.Arena => ("trophy", true),
            QuestType.TotalArenaMatchesWon => ("trophy", true),
            QuestType.KillCountTrait when trait == CharacterTrait.Restless => ("quest_restless kills", true),
            QuestType.KillCountTrait when trait == CharacterTrait.Goblins => ("quest_goblin_kills", true),
            QuestType.ExpeditionsCompleted => ("expedition_icon", true),
            QuestType.GearSalvaged => ("quest_salvage_gear", true),
            QuestType.ElementalTokenEarned or QuestType.ElementalTokenSpent => ("quest_normal_essence", true),
            QuestType.LevelWonFirstTime => ("campaign_burst", true),
            >= QuestType.GoldSpent and <= QuestType.LevelWonFirstTime => (Generic, false),
            _ => (Fallback(Generic, $"No icon for quest type {goal.Type}"), false),
        };
        return (MainMenu(sprite), showsBackground);
    }
}
