/*
 * Checks the game modes: campaign, elemental dungeons, mega bosses, and bot ladders with their
 * bots. CheckModes picks the rules by the type of the single message it gets, and nested messages
 * such as areas, levels and floors have cases of their own. Many rules compare the message with
 * the rest of the configuration through Config, Setup and the catalogue, so a change elsewhere can
 * make an untouched message fail. CanBeWon and TicketCost hold rules that several cases share.
 */
using Brightoak.Content.Configuration;
using Brightoak.Rules;
using Google.Protobuf;
using Proto;
using Proto.Config;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Content.Validation;

// The campaign, dungeons, bosses and bots.
internal sealed partial class ShapeCheck
{
    /// <summary>
    /// An upper limit that applies in addition to the exact number of floors taken from the deeper
    /// dungeon settings.
    /// </summary>
    private const int MaxDeeperFloors = 5;

    private void CheckModes(IMessage message)
    {
        switch (message)
        {
            case Campaign campaign:
                var threaded = campaign.Threads.SelectMany(thread => thread.Pois).ToList();
                // A main thread without areas isn't counted, so it neither meets this rule nor
                // breaks it.
                Expect(
                    campaign.Threads.Count(thread => thread.MainProgression && thread.Pois.Count > 0) == 1,
                    "threads",
                    "exactly one must be the main one"
                );
                // Threads with the areas 1, 2 and 2, 3 give four entries but three distinct ones,
                // and fail. A repeat within one thread fails in the same way.
                Expect(threaded.Distinct().Count() == threaded.Count, "threads", "an area may stand in only one");
                Expect(
                    !threaded.Contains(Setup.Tutorial.IntroPoi),
                    "threads",
                    "the intro would lock the next area on the harder difficulties"
                );
                break;
            case Campaign.Types.Area area:
                Count(area.Position, 2, "position");
                Present(area.Levels, "levels");
                // One level that can be won is enough to require the reward. An area made up of
                // endless runs may go without.
                if (area.Levels.Any(CanBeWon))
                    Present(area.ReplayReward, "replay_reward");
                Present(area.DropTableIds, "drop_table_ids");
                break;
            case Campaign.Types.Level level:
                // The dot belongs to the test: without it, the id "c1" would also accept a
                // reference that starts with "c10.".
                Expect(level.FullLevelRef.StartsWith(Config.Campaign.Id + "."), "full_level_ref", "must begin with the campaign's id");
                Present(level.LevelPath, "level_path");
                Present(level.EnergyCost, "energy_cost");
                if (CanBeWon(level))
                    Present(level.RewardChests, "reward_chests");
                Count(level.LevelDifficultyModification, Curves.Difficulties, "level_difficulty_modification");
                break;
            case ElementalDungeonsClientSetup dungeons:
                Count(dungeons.RewardContents, PlayerRules.RegularDungeonFloors, "reward_contents");
                Count(dungeons.FloorEnergyPlayCost, PlayerRules.RegularDungeonFloors, "floor_energy_play_cost");
                Present(dungeons.DeeperDungeonSettings?.SoulToEssenceConversion, "deeper_dungeon_settings.soul_to_essence_conversion");
                break;
            // This case must stand before the general one for the same type, which would otherwise
            // take the templates too. Contains compares by content, so a dungeon identical to a
            // template lands here as well. Templates need art on each floor because dungeons may
            // lean on them for it.
            case ElementalDungeonsClientSetup.Types.DungeonSet template when Config.ElementalDungeons.DefaultValues.Contains(template):
                Count(template.Floors, PlayerRules.RegularDungeonFloors, "floors");
                Expect(template.Floors.All(floor => floor.Art != ""), "floors", "has a floor without art");
                break;
            case ElementalDungeonsClientSetup.Types.DungeonSet dungeon:
                Count(dungeon.Floors, PlayerRules.RegularDungeonFloors, "floors");
                // Deeper floors need art of their own. Regular floors may lack it if a template
                // has the same elemental type; one floor without art is enough to make that
                // template necessary.
                Expect(
                    dungeon.DeeperDungeonFloors.All(floor => floor.Art != "")
                        && (
                            dungeon.Floors.All(floor => floor.Art != "")
                            || Config.ElementalDungeons.DefaultValues.Any(template => template.ElementalType == dungeon.ElementalType)
                        ),
                    "floors",
                    "has a floor without art"
                );
                AtMost(dungeon.DeeperDungeonFloors, MaxDeeperFloors, "deeper_dungeon_floors");
                // There must be as many deeper floors as floor settings. Without settings the
                // number is 0, so a dungeon may then have no deeper floors.
                Count(
                    dungeon.DeeperDungeonFloors,
                    Config.ElementalDungeons.DeeperDungeonSettings?.FloorSettings.Count ?? 0,
                    "deeper_dungeon_floors"
                );
                break;
            case ElementalDungeonsClientSetup.Types.FloorData floor:
                // Empty art passes here, because the cases for the whole dungeon set decide
                // whether a floor may go without.
                Expect(floor.Art == "" || floor.Art.Contains('/'), "art", "must be folder/name");
                break;
            case ElementalDungeonsClientSetup.Types.DeeperDungeonSettings.Types.FloorSetting deeper:
                Present(deeper.Reward?.Fragments, "reward.fragments");
                break;
            case MegaBossEvent chain:
                TicketCost(chain.TimedCurrencyCost);
                Present(chain.Levels, "levels");
                break;
            case MegaBossEvent.Types.Level boss:
                Positive(boss.BossHp, "boss_hp");
                Present(boss.StatBonuses, "stat_bonuses");
                break;
            case BotBattleEvent ladder:
                TicketCost(ladder.TimedCurrencyCost);
                var isRace = ladder.GameModeType == GameModeType.BotBattleRaceMode;
                // Rungs of a race may not carry castle modifiers. In a ladder of any other mode
                // they may not carry race modifiers. A rung without modifiers passes in both.
                Expect(
                    ladder.Levels.All(rung => isRace ? rung.CastleConquestModifiers is null : rung.RaceModeModifiers is null),
                    "levels",
                    "has modifiers of another mode"
                );
                break;
            case BotBattleEvent.Types.Level rung:
                Present(rung.BotTeam?.Heroes, "bot_team.heroes");
                // None means that neither kind of modifier is set. Only a rung that changes the
                // rules has to explain them.
                if (rung.GameplayModifiersCase != BotBattleEvent.Types.Level.GameplayModifiersOneofCase.None)
                    Present(rung.GameRuleText, "game_rule_text");
                break;
            // A bot whose hero isn't found matches no case, so the skill and gear rules are
            // skipped for it.
            case LoadoutInstance.Types.Hero bot when Config.FindHero(bot.HeroId) is { } hero:
                Expect(
                    bot.Passives.All(skill => hero.Passives.Contains(skill.PassiveId)),
                    "passives",
                    "has a skill that the hero can't learn"
                );
                // First throws if the catalogue lacks the gear, so this step relies on known gear
                // ids.
                var types = bot.GearPieces.Select(piece => world.Files.Catalogue.GearKinds.First(kind => kind.Id == piece.GearId).Type);
                // Compares the number of pieces of each type with the hero's slots of that type.
                // With slots A, A and B, two pieces of A pass, while three of A or one of C fail.
                // Slots may stay empty.
                Expect(
                    types.CountBy(type => type).All(worn => worn.Value <= hero.GearSlots.Count(slot => slot == worn.Key)),
                    "gear_pieces",
                    "don't fit the hero's slots"
                );
                break;
            case BotGameplay bots:
                Present(bots.Calibration, "calibration");
                Expect(
                    bots.PersonalityTemplates?.Templates.Any(template => template.Id == BotTable.OldBot) == true,
                    "personality_templates",
                    $"lacks '{BotTable.OldBot}'"
                );
                break;
            case BotEmotingPersonality personality:
                Positive(personality.Weight, "weight");
                break;
            case BotEmotingPersonality.Types.Emote emote:
                Positive(emote.Weight, "weight");
                break;
        }
    }

    /// <summary>
    /// A level without a gameplay config counts as winnable, since null differs from the endless
    /// runner mode.
    /// </summary>
    private static bool CanBeWon(Campaign.Types.Level level) => level.GameplayConfig?.Mode != GameModeType.EndlessRunner;

    /// <summary>
    /// A missing cost has no type and so matches no currency. Only the type is checked here, not
    /// the amount.
    /// </summary>
    private void TicketCost(TimedCurrency? cost) =>
        Expect(
            Config.TimedCurrencies.CurrencyDefinitions.Any(ticket => ticket.Type == cost?.Type),
            "timed_currency_cost",
            "names no ticket"
        );
}
