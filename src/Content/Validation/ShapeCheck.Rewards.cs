/*
 * Checks what players are given: chests, mail, quests, calendars, trophy and clan rewards, and
 * leaderboard payouts. CheckRewards picks the rules by the type of the message, and most cases
 * that hold a prize pass it on to ShowsACard, which asks whether the player would get to see it.
 * Prizes for a level-up go to CheckLevelUp instead, because their screen shows other things. Both
 * methods work by elimination: they copy the prize, empty the parts that are dealt with and
 * measure what remains.
 */
using Brightoak.Content.Configuration;
using Google.Protobuf;
using Proto;
using Proto.Config;
using RewardFilter = Proto.Chest.Types.RewardFilter;

namespace Brightoak.Content.Validation;

// Chests, quests, calendars, clans and payouts.
internal sealed partial class ShapeCheck
{
    /// <summary>
    /// The most point rewards that one set of fixed quests may have.
    /// </summary>
    private const int MaxPointRewards = 5;
    /// <summary>
    /// The highest number of points that a reward may ask for; exactly 100 is still allowed.
    /// </summary>
    private const int MaxQuestPoints = 100;

    /// <summary>The client has no sentence for most of these, and only the client knows the minutes played.</summary>
    private static readonly QuestType[] s_unusableQuestTypes =
    [
        QuestType.QuestInvalid,
        QuestType.ElementalTokenEarned,
        QuestType.ElementalTokenSpent,
        QuestType.LevelWonFirstTime,
        QuestType.MinutesPlayedToday,
        QuestType.HeroPowerUpgradeLevelReached,
        QuestType.SpellAspectLevelReached,
    ];

    private void CheckRewards(IMessage message)
    {
        switch (message)
        {
            case Chest chest:
                // Contents with an unset level, which reads as 0, count as available too. A chest
                // whose contents start at levels 5 and 10 fails, since a player at level 1 would
                // find nothing in force.
                Expect(chest.Contents.Any(contents => contents.AvailableAtPlayerLevel <= 1), "contents", "none is in force at level 1");
                Present(chest.Title, "title");
                break;
            case Chest.Types.ContentGroup cards:
                // Equal numbers are fine and give a fixed amount of cards.
                Expect(cards.MinCards <= cards.MaxCards, "min_cards", "is above max_cards");
                break;
            case RewardFilter filter:
                Expect(filter.VersionFilter is null, "version_filter", "the content has no versions");
                // The default stands for a filter that was left unset, which is allowed beside the
                // two named values.
                Expect(
                    filter.OwnershipFilter
                        is default(RewardFilter.Types.OwnershipFilter)
                            or RewardFilter.Types.OwnershipFilter.Unlocked
                            or RewardFilter.Types.OwnershipFilter.Owned,
                    "ownership_filter",
                    "chests never hold locked cards"
                );
                break;
            case DropTables.Types.DropTableEntry entry:
                Present(entry.Mode, "mode");
                break;
            case InboxItem mail:
                ShowsACard(mail.Prize, "prize");
                break;
            case DynamicMetaGameSetup.Types.PlayerLevelMeta.Types.LevelUpPrize level:
                CheckLevelUp(level.Prize);
                break;
            case Expeditions.Types.Item trip:
                Positive(trip.Id, "id");
                ShowsACard(trip.Reward, "reward");
                break;
            case QuestDefinition quest:
                // A quest without a goal fails here too, because the pattern needs one before its
                // type is looked up.
                Expect(quest.Goal is { } goal && !s_unusableQuestTypes.Contains(goal.Type), "goal", "can't be counted or shown");
                // The prize is optional, but ShowsACard rejects a missing one, so it is called
                // only when there is a prize.
                if (quest.Prize is not null)
                    ShowsACard(quest.Prize, "prize");
                break;
            case FixedQuests set:
                AtMost(set.Rewards, MaxPointRewards, "rewards");
                break;
            case FixedQuests.Types.PointReward reward:
                Expect(reward.PointsRequirement <= MaxQuestPoints, "points_requirement", $"is above {MaxQuestPoints}");
                ShowsACard(reward.Prize, "prize");
                break;
            case TrophyProgress road:
                Expect(Rises(road.Items.Select(step => (long)step.RequiredTrophies)), "items", "the trophies must rise");
                break;
            case TrophyProgress.Types.Item step:
                // A step that is no milestone may still have a bonus. Only the reverse, a
                // milestone without one, is refused.
                Expect(!step.Milestone || step.Bonus is not null, "bonus", "a milestone needs one");
                ShowsACard(step.Reward, "reward");
                break;
            case DailyBonusCalendar calendar:
                // The first day has index 0, and the entries must stand in the order of their
                // days: 0, 1, 2 passes, 1, 2, 3 doesn't.
                Expect(CountsFrom(0, calendar.Bonuses.Select(bonus => (long)bonus.DayIndex)), "bonuses", "the days must count from 0");
                break;
            case DailyBonusCalendar.Types.DailyBonus bonus:
                Present(bonus.Collectable?.Presentation, "collectable.presentation");
                ShowsACard(bonus.Collectable?.Reward, "collectable.reward");
                break;
            case Stones stones:
                foreach (var type in new[] { StoneType.StoneResurrection, StoneType.StoneEnergy5 })
                    Expect(stones.Stones_.Any(stone => stone.Type == type), "stones", $"lacks {type}");
                break;
            case TimedCurrencyRules rules:
                Positive(rules.RechargeTimeSecs, "recharge_time_secs");
                Positive(rules.CurrencyPerRefill, "currency_per_refill");
                break;
            case EventCurrencyDefinition currency:
                Present(currency.TextIconAddress, "text_icon_address");
                break;
            case ClanRules clans:
                // The pattern needs at least two roles with the leader at the end. The order of
                // the roles before the leader isn't tested.
                Expect(clans.ClanHierarchy is [.., _, ClanMemberRole.Leader], "clan_hierarchy", "must rise to the leader");
                Expect(
                    clans.ClanHierarchy.All(role => clans.RoleDefinitions.Any(rights => rights.Role == role)),
                    "role_definitions",
                    "a role has none"
                );
                Present(clans.TotalizerChests, "totalizer_chests");
                Present(clans.ClanNameCharacterLimit, "clan_name_character_limit");
                break;
            case LeaderBoards.Types.LeaderBoardPayouts board:
                // Each type that occurs is tested at each level from 1 to the top. Tiers for 1 to
                // 10 and 10 to 20 clash at level 10, where two apply; with 1 to 10 and 12 to 20,
                // level 11 has none. A type without any tier isn't noticed here.
                foreach (var type in board.PayoutForType.Select(tier => tier.Type).Distinct())
                    Expect(
                        Enumerable
                            .Range(1, Curves.TopPlayerLevel)
                            .All(level => board.PayoutForType.Count(tier => tier.Type == type && IsFor(tier, level)) == 1),
                        "payout_for_type",
                        $"{type} needs exactly one tier for each player level"
                    );
                break;
            case LeaderBoards.Types.LeaderBoardPayout tier:
                // Both upper limits must stay at 0. The lower one must be 1 for clans and 0 for
                // the other types, so no tier can set a threshold of its own.
                Expect(
                    tier is { MaxContribution: 0, MaxPlayersCount: 0 }
                        && tier.MinContribution == (tier.Type == LeaderBoards.Types.LeaderBoardType.TypeClan ? 1 : 0),
                    "min_contribution",
                    "the server pays everybody who has scored, and nobody else"
                );
                break;
            case LeaderBoards.Types.RankPayout payout:
                Expect(payout.Rank.Count is 1 or 2, "rank", "must be one rank, or the first and last of a band");
                ShowsACard(payout.Reward, "reward");
                break;
        }
    }

    /// <summary>
    /// Both ends belong to the range. A range that doesn't have exactly two entries, such as an
    /// empty one, doesn't narrow the tier, which then holds for all levels.
    /// </summary>
    private static bool IsFor(LeaderBoards.Types.LeaderBoardPayout tier, int playerLevel) =>
        tier.PlayerLevelRange is not [var first, var last] || (first <= playerLevel && playerLevel <= last);

    /// <summary>The level-up screen lists some parts of the prize and then opens the chests. Nobody would hear of anything else.</summary>
    private void CheckLevelUp(Prize prize)
    {
        // A feature whose key is the empty entry would appear on the screen without a name.
        Expect(
            prize.FeaturesToUnlock.All(feature => !LocalizationGlobals.GetLocalizedKey(feature).Equals(LocalizationEntries.EMPTY)),
            "prize.features_to_unlock",
            "has one without a name"
        );
        // Works on a copy, so the content itself keeps its values. Here the single values that
        // need no chest are reset; the lists follow below, as they can only be emptied and not
        // assigned.
        var unseen = new Prize(prize)
        {
            RefillEnergy = false,
            AbsoluteEnergyCap = 0,
            HeroSoulCap = 0,
            Gems = 0,
            Gold = 0,
        };
        unseen.HeroUnlocks.Clear();
        unseen.SpellIdUnlocks.Clear();
        unseen.FeaturesToUnlock.Clear();
        unseen.ChestPrizes.Clear();
        // A protobuf message with nothing set takes 0 bytes, so any size above that means
        // something is left over. Gold with a chest passes; add hero cards outside the chest and
        // it fails. A field added to Prize is refused as well until it is reset above.
        Expect(unseen.CalculateSize() == 0, "prize", "holds something that belongs into its chest");
    }

    /// <summary>Screens show a prize by its first card, and unlocks have none.</summary>
    private void ShowsACard(Prize? prize, string field)
    {
        // A missing prize is treated as an empty one and so fails below. The clone keeps the
        // clearing away from the real prize.
        var goods = prize?.Clone() ?? new();
        goods.HeroUnlocks.Clear();
        goods.SpellIdUnlocks.Clear();
        goods.FeaturesToUnlock.Clear();
        // What remains must take up at least a byte, so a prize made up of unlocks alone fails.
        Expect(goods.CalculateSize() > 0, field, "yields no card");
        // The goods listed here get no notice of their own, so they need company that opens the
        // reveal, which then turns over all cards. One stone with 50 gold fails, one stone with a
        // hero card passes, and 50 gold alone passes without a reveal. Goods of a new silent kind
        // have to be added to the pattern, or they would slip through.
        Expect(
            goods
                is { Stones.Count: 0, HeroSkins.Count: 0, HeroSouls.Count: 0, TimedCurrency.Count: 0, MaxEnergyMultiple: 0 }
                    and { HeroLevelBoosts.Count: 0, SpellLevelBoosts.Count: 0 }
                || OpensTheReveal(goods),
            field,
            "would be added without a word"
        );
    }

    /// <summary>Collected coins, gems and energy only fly to the top bar. Any of these has all cards of the prize turned over instead.</summary>
    private static bool OpensTheReveal(Prize prize) =>
        prize.HeroCards.Count
            + prize.SpellCards.Count
            + prize.GearPieces.Count
            + prize.EventCurrency.Count
            + prize.ElementalTokens.Count
            + prize.PlayerIcons.Count
            + prize.PlayerIconFrames.Count
            + prize.Keys
            > 0
        || prize.GearMaterials is { Common: > 0 } or { Rare: > 0 } or { Epic: > 0 };
}
