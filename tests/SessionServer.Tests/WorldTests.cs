/*
 * Checks two validators of the game's content, WorldCheck.Check and WorldCheck.CheckReach, from
 * both sides. The authored world must come through both without a problem at several chosen
 * moments. Then one fault at a time is planted in a new snapshot, and the validator must report it
 * with the expected text. The faults stand in two tables, one for each validator, and IsReported
 * runs a single row. Both kinds of test get their snapshots from At, which ties the authored
 * content to a point in time.
 */
using Brightoak.Content.Validation;

namespace Brightoak.Server.Tests;

/// <summary>
/// A new rule in WorldCheck.Check gets its row in s_faults, one in CheckReach its row in
/// s_deadEnds, since each table is run against that one validator.
/// </summary>
public class WorldTests
{
    /// <summary>
    /// Each row changes a snapshot in place and names the start of the problem that must follow.
    /// Paths count from 0 and describe the world after the change: inserting a copy of the first
    /// loot at 0 pushes the original to 1, so the duplicate is reported at loots[1]. Many rows rely
    /// on positions and values in the authored content, so reordering that can break them: the
    /// scratch_bonus_available note is found by its id, yet its report expects index 2. The season
    /// row sets the timestamp to exactly world.Now, which must already count as past.
    /// </summary>
    private static readonly (Action<WorldSnapshot> Plant, string Report)[] s_faults =
    [
        (
            world => world.Config.Campaign.Pois[1].Levels[3].RewardChests[0] = "x",
            "campaign.pois[1].levels[3].reward_chests[0]: no chest 'x'"
        ),
        (world => world.Config.Campaign.Pois[1].Title = "poi:nowhere", "campaign.pois[1].title: no text"),
        (world => world.Config.Campaign.Pois[1].Music = "st_mus_polka", "campaign.pois[1].music: no music"),
        (world => world.Config.StorySequences[0].Steps[0].Text = "x", "story_sequences[0].steps[0].text: no text"),
        (world => world.Config.Heroes.Heroes_.RemoveAt(0), "new_account.starting_parties[0].heroes[0]: no hero 'Otho'"),
        (world => world.Config.HeroSkins.HeroSkins_[0].HeroId = CharacterTypeId.Raol, "hero_skins.hero_skins[0]: no alternative skin"),
        (world => world.Files.Spells.Remove(SpellTypeId.Fireball), "spells.spells[0].type_id: no spell"),
        (world => world.Files.Maps.Remove(MapIds.Castle), "pvp_modes.modes[0].game_play.level_id: no map"),
        (world => world.Shop.ProductsV2[0].UiId = "daily_9", "shop.products_v2[0].ui_id: no shop tile"),
        (world => world.Config.Loots.Loots_.Insert(0, world.Config.Loots.Loots_[0]), "loots.loots[1]: 'replay' is there twice"),
        (
            world => world.Config.Campaign.Pois[2].Levels[0].FullLevelRef = CampaignTable.LevelRef(CampaignTable.Intro, 0),
            "campaign.pois[2].levels[0]: 'cmp.intro.a' is there twice"
        ),
        (
            world => world.Config.DynamicMetaGameSetup.RateTheGame.CampaignLevelRef = "cmp.intro.z",
            "dynamic_meta_game_setup.rate_the_game.campaign_level_ref: no level 'cmp.intro.z'"
        ),
        // A hero of the schema whom nobody has drawn.
        (
            world => world.Config.Heroes.Heroes_.Add(new Proto.Config.Hero { Id = CharacterTypeId.Ualth }),
            $"heroes.heroes[{Roster.Heroes.Count}]: no drawings of hero 'Ualth'"
        ),
        (
            world => world.Config.DynamicMetaGameSetup.PassiveRules.HeroLevelRequirements[1] = 7,
            "texts.AlmanacTexts[passives_1]: should name the numbers 3, 7, 9, 12, 3"
        ),
        (
            world => world.Config.LocalNotifications.Notifications.Single(note => note.Id == "scratch_bonus_available").Offset = "00:00",
            "local_notifications.notifications[2].offset: must be above 0"
        ),
        (world => world.Config.DynamicMetaGameSetup.KeyRewards = null, "dynamic_meta_game_setup.key_rewards: is absent"),
        (
            world => world.Config.ElementalDungeons.DungeonSets[2].Floors.RemoveAt(0),
            "elemental_dungeons.dungeon_sets[2].floors: has 9 entries"
        ),
        (world => world.Config.Heroes.Heroes_[1].Passives.RemoveAt(0), "heroes.heroes[1].passives: has 3 entries instead of 4 (Raebert)"),
        (
            world => world.Config.LeaderboardPayouts.Payouts[0].PayoutForType[1].PlayerLevelRange[0]++,
            "leaderboard_payouts.payouts[0].payout_for_type: TypeSolo needs exactly one tier for each player level"
        ),
        (
            world => world.Config.BotBattles.BotBattleEvents[0].Levels[4].BotTeam.Heroes[0].Passives[0].PassiveId = PassiveId.ExtraArrows,
            "bot_battles.bot_battle_events[0].levels[4].bot_team.heroes[0].passives: has a skill that the hero can't learn"
        ),
        (
            world => world.Config.Heroes.Heroes_[3].Passives[0] = PassiveId.TrickShot,
            "heroes.heroes[3].passives: more than one uses an ability of its own, and only the first would work (Adaline)"
        ),
        (world => world.Config.TrophyProgress.Items[3].RequiredTrophies = 1, "trophy_progress.items: the trophies must rise"),
        (world => world.Config.TrophyProgress.Items[12].Reward.PlayerIcons.Clear(), "trophy_progress.items[12].reward: would be added"),
        (
            world => world.Config.DynamicMetaGameSetup.PlayerLevel.LevelUpPrize[2].Prize.FeaturesToUnlock.Add(FeatureId.MiniEvent),
            "dynamic_meta_game_setup.player_level.level_up_prize[2].prize.features_to_unlock: has one without a name"
        ),
        (
            world => world.Config.DynamicMetaGameSetup.PlayerLevel.LevelUpPrize[0].Prize.Keys = 3,
            "dynamic_meta_game_setup.player_level.level_up_prize[0].prize: holds something that belongs into its chest"
        ),
        (world => world.Config.Season.NextSeasonTimestamp.Seconds = world.Now, "season.next_season_timestamp: lies in the past"),
        (world => world.Events.Events.RemoveAt(0), "events.events: none runs"),
    ];

    /// <summary>
    /// These rows leave entries in place but spoil how a player gets to them, or what a goal or map
    /// depends on. Unlocks are counted, and both directions are covered: one more Zao in the
    /// starting party gives 2, clearing the first level's features leaves Shop with 0. The text
    /// "gear: " stops after the prefix, so any gear problem satisfies that row.
    /// </summary>
    private static readonly (Action<WorldSnapshot> Plant, string Report)[] s_deadEnds =
    [
        (world => world.NewAccount.StartingParties[0].Heroes.Add(CharacterTypeId.Zao), "heroes: Zao is unlocked 2 times"),
        (
            world => world.Config.DynamicMetaGameSetup.PlayerLevel.LevelUpPrize[0].Prize.FeaturesToUnlock.Clear(),
            "features: Shop is unlocked 0 times"
        ),
        (
            world => world.Config.Season.MiniEvents.MiniEvents_.ToList().ForEach(mini => mini.AvailableAtPlayerLevel = 4),
            "mini_events: mini_essence_hunt_1 is there from level 4"
        ),
        (
            world => world.Config.Chests.Chests.SelectMany(chest => chest.Contents).ToList().ForEach(contents => contents.EpicGear = null),
            "gear: "
        ),
        (
            world => world.ArenaModes.RemoveAll(mode => mode.GameMode == GameplayConfig.Types.GameModeType.Basic2V2),
            "modes: Basic2V2 has no way in"
        ),
        (world => world.Files.Characters.Remove(CharacterTypeId.MPBaseMinion), "maps[modes/castle]: no character"),
        (
            world =>
                world.Config.Quests.Quests_[0].Goal = new()
                {
                    Type = QuestType.KillCountTrait,
                    KillCount = new() { EnemyTrait = { CharacterTrait.Crabs } },
                },
            "quests: no map has Crabs"
        ),
    ];

    /// <summary>
    /// The moments sit on both sides of a boundary: the last second of January and the first of
    /// February, then the last second of a Sunday and the first of the Monday after it. The fifth
    /// is a leap day. The Z fixes them to UTC, so the time zone of the machine doesn't shift them.
    /// </summary>
    [Theory]
    [InlineData("2027-01-31T23:59:59Z")]
    [InlineData("2027-02-01T00:00:00Z")]
    [InlineData("2027-03-07T23:59:59Z")]
    [InlineData("2027-03-08T00:00:00Z")]
    [InlineData("2028-02-29T12:00:00Z")]
    public void TheWorldPassesAtAwkwardMoments(string moment)
    {
        var world = At(DateTimeOffset.Parse(moment));

        // Both validators run before anything is asserted, so one failure lists the problems of
        // both, one below the other. No problems give an empty string.
        var problems = string.Join('\n', WorldCheck.Check(world).Concat(WorldCheck.CheckReach(world)));

        // The joined text is also passed as the message, so that a failure shows what is wrong
        // with the content and not just that something is.
        Assert.True(problems == "", problems);
    }

    /// <summary>
    /// Assert.All goes on after a failing row and reports the failures together with their indexes
    /// in the table.
    /// </summary>
    [Fact]
    public void PlantedFaultsAreReportedByTheirPath() => Assert.All(s_faults, fault => IsReported(fault, WorldCheck.Check));

    [Fact]
    public void WhatNoPlayerCanReachIsReported() => Assert.All(s_deadEnds, fault => IsReported(fault, WorldCheck.CheckReach));

    /// <summary>
    /// The match is by prefix on the problem's text, so a report may stop before details that don't
    /// matter. Other problems may appear beside the expected one, because a single change can break
    /// several rules.
    /// </summary>
    private static void IsReported((Action<WorldSnapshot> Plant, string Report) fault, Func<WorldSnapshot, List<Problem>> check)
    {
        // Each row gets a snapshot of its own. The rows stay independent only as long as a plant's
        // changes don't carry over into the next snapshot.
        var world = At(SampleServer.StartTime);
        fault.Plant(world);
        Assert.Contains(check(world), problem => $"{problem}".StartsWith(fault.Report));
    }

    /// <summary>
    /// Whole Unix seconds, the unit in which the season row of s_faults compares world.Now with a
    /// timestamp. Fractions of a second are dropped.
    /// </summary>
    private static WorldSnapshot At(DateTimeOffset time) => new(GameWorld.Authored, time.ToUnixTimeSeconds());
}
