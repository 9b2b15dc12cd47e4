/*
 * Checks the rules of growth: the central setup, level costs, heroes and their passives, loadout
 * filters and recipes, and souls. CheckProgression picks the rules by the type of the message and
 * leaves the two longest cases to CheckSetup and CheckSoulTiers. Several lengths aren't fixed here
 * but read from the setup, so heroes and passives must be changed together with it. Setup and
 * DaysPerWeek also serve other parts of the class.
 */
using Brightoak.Content.Configuration;
using Google.Protobuf;
using Proto;
using Proto.Config;
using static Proto.DynamicMetaGameSetup.Types;

namespace Brightoak.Content.Validation;

// Costs, cards, loadouts and souls.
internal sealed partial class ShapeCheck
{
    private const int DaysPerWeek = 7;
    /// <summary>
    /// The number of entries in each of the four cost lists for passive skills.
    /// </summary>
    private const int PassiveRanks = 3;

    private DynamicMetaGameSetup Setup => Config.DynamicMetaGameSetup;

    private void CheckProgression(IMessage message)
    {
        switch (message)
        {
            case CampaignMeta campaign:
                Positive(campaign.EnergyRechargeTimeMinutes, "energy_recharge_time_minutes");
                Count(campaign.DefaultEnemyLevelModifications, Curves.Difficulties, "default_enemy_level_modifications");
                break;
            case DynamicMetaGameSetup setup:
                CheckSetup(setup);
                break;
            case PlayerLevelMeta levels:
                Present(levels.LevelUpXpRequirements, "level_up_xp_requirements");
                Present(levels.LevelUpChestIdCycle, "level_up_chest_id_cycle");
                // The index starts at 0 for level 1, so the list must read 4, 9, 16 and so on: the
                // entry at index 1 is (1 + 2) squared, or 9. An empty list passes.
                Expect(
                    levels.LevelUpCardsRequirements.Index().All(entry => entry.Item == (entry.Index + 2) * (entry.Index + 2)),
                    "level_up_cards_requirements",
                    "must be (level + 1) squared, which spells cost in any case"
                );
                break;
            case PassiveRules passives:
                // Needs one level requirement for each passive of a hero. Raising the number per
                // hero therefore calls for a longer list here, and for more passives on each hero.
                Count(passives.HeroLevelRequirements, passives.PassivesPerHero, "hero_level_requirements");
                Count(passives.SkillOneLevelUpCost, PassiveRanks, "skill_one_level_up_cost");
                Count(passives.SkillTwoLevelUpCost, PassiveRanks, "skill_two_level_up_cost");
                Count(passives.SkillThreeLevelUpCost, PassiveRanks, "skill_three_level_up_cost");
                Count(passives.SkillFourLevelUpCost, PassiveRanks, "skill_four_level_up_cost");
                break;
            case Hero hero:
                Expect(hero.ElementalType != ElementalType.Neutral, "elemental_type", "a neutral hero can buy no passive");
                Present(hero.Rarity, "rarity");
                Count(hero.Passives, Setup.PassiveRules.PassivesPerHero, "passives");
                Expect(
                    world.Files.SlotPassivesOf(hero.Id, hero.Passives).Count() <= 1,
                    "passives",
                    "more than one uses an ability of its own, and only the first would work"
                );
                Count(hero.GearSlots, Setup.GearRules.GearSlotsCount, "gear_slots");
                // The pattern "is var count" matches any number and only names it, so that it can
                // be tested twice. If the top level is 5, then 0 and 5 upgrades pass and 3 fail.
                Expect(
                    world.Files.Catalogue.GetSpecialAbilityUpgradeCount(hero.Id) is var count
                        && (count == 0 || count == Setup.HeroPowerUpgradeRules.MaxUpgradeLevel),
                    "id",
                    "the hero needs all power upgrades or none"
                );
                break;
            case LevelLoadoutFilters table:
                // Looks for the default filter and for one deeper dungeon filter per element. Each
                // gets its own check, so that the message can name the missing id.
                foreach (var id in Elements.All.Select(GameplayConfig.GetDeeperDungeonFloorFilter).Prepend(HeroExtras.DefaultFilter))
                    Expect(table.Filters.Any(filter => filter.Id == id), "filters", $"lacks '{id}'");
                break;
            case LevelLoadoutFilter filter:
                Positive(filter.HeroesCount, "heroes_count");
                Positive(filter.CoopHeroesCount, "coop_heroes_count");
                // The filter is tried on all configured heroes, so removing a hero or tightening
                // the filter can break this. The number for coop isn't compared with the heroes
                // that pass.
                Expect(
                    Config.Heroes.Heroes_.Count(hero => filter.IsHeroValid(hero.Id, Config)) >= filter.HeroesCount,
                    "heroes_count",
                    "too few heroes pass the filter"
                );
                break;
            case AutoLoadouts recipes:
                // Each mode in ReachCheck.Modes needs a recipe, except the coop campaign. One
                // recipe may serve several modes, and a mode added to that list needs one as well.
                foreach (var mode in ReachCheck.Modes.Where(mode => mode != GameplayConfig.Types.GameModeType.CoopCampaign))
                    Expect(recipes.Loadouts.Any(recipe => recipe.GameModes.Contains(mode)), "loadouts", $"none is for {mode}");
                break;
            case SoulTiers souls:
                CheckSoulTiers(souls);
                break;
            case HeroSoul soul:
                Positive(soul.FragmentsNeeded, "fragments_needed");
                Tint(soul.LevelColorTint);
                break;
            case SoulTiers.Types.SoulQualityInfo quality:
                // "[souls/rare]" passes, while "[rare]" fails for want of a slash and "souls/rare"
                // for want of brackets.
                Expect(
                    quality.LocalizedName is ['[', .., ']'] && quality.LocalizedName.Contains('/'),
                    "localized_name",
                    "must be [table/entry]"
                );
                Tint(quality.LevelColorTint);
                break;
        }
    }

    private void CheckSetup(DynamicMetaGameSetup setup)
    {
        var keys = setup.KeyRewards;
        Positive(keys.KeysPerChest, "key_rewards.keys_per_chest");
        Positive(keys.ArenaPoolRechargeTimeMinutes, "key_rewards.arena_pool_recharge_time_minutes");
        Positive(keys.ArenaPoolRechargeKeyCount, "key_rewards.arena_pool_recharge_key_count");
        Present(keys.KeysInScratchBonus, "key_rewards.keys_in_scratch_bonus");
        Present(keys.ChestPrizeCycle, "key_rewards.chest_prize_cycle");

        // Prizes and boxes are separate lists, and both need one entry for each day of the week.
        Count(setup.DailyLoginBonus.Prizes, DaysPerWeek, "daily_login_bonus.prizes");
        Count(setup.DailyLoginBonus.UsedBoxes, DaysPerWeek, "daily_login_bonus.used_boxes");

        var powers = setup.HeroPowerUpgradeRules;
        Present(powers.UpgradeCommonGoldRequirements, "hero_power_upgrade_rules.upgrade_common_gold_requirements");
        Present(powers.UpgradeRareGoldRequirements, "hero_power_upgrade_rules.upgrade_rare_gold_requirements");
        Present(powers.UpgradeEpicGoldRequirements, "hero_power_upgrade_rules.upgrade_epic_gold_requirements");
        Expect(setup.SpellAspectRules.MaxUpgradeLevel == 0, "spell_aspect_rules.max_upgrade_level", "must be 0, as no call buys an aspect");
    }

    private void CheckSoulTiers(SoulTiers souls)
    {
        // The order of the list counts too: 1, 2, 3 passes, 1, 3 has a gap.
        Expect(CountsFrom(1, souls.Tiers.Select(tier => (long)tier.Tier)), "tiers", "must count from 1 without a gap");
        // An empty list fails, as the pattern needs a last tier. Earlier tiers aren't tested for
        // the flag.
        Expect(souls.Tiers is [.., { IsMaxLevel: true }], "tiers", "the last must be the max level");
        // One value of the enum goes without an entry, hence the minus 1. A quality added to the
        // enum needs another entry here.
        Count(souls.SoulQualityInfo, Enum.GetValues<SoulQuality>().Length - 1, "soul_quality_info");
        // Only these four capture types are required. An entry of another type is neither demanded
        // nor refused.
        foreach (var type in new[] { SoulCaptureType.Release, SoulCaptureType.Small, SoulCaptureType.Medium, SoulCaptureType.Large })
            Expect(souls.SoulCapture.Any(capture => capture.CaptureType == type), "soul_capture", $"lacks {type}");
    }

    /// <summary>
    /// After the # come exactly six hex digits in either case: "#1A2b3C" passes, while the short
    /// "#FFF" and an eight-digit form with alpha fail.
    /// </summary>
    private void Tint(string tint) =>
        Expect(tint is ['#', .. { Length: 6 } digits] && digits.All(char.IsAsciiHexDigit), "level_color_tint", "must be #RRGGBB");
}
