/*
 * Checks content that depends on the current time, with world.Now as the one clock, in seconds.
 * CheckWhatRuns looks at the world as a whole and names fields by their full path, while
 * CheckLiveData judges a single message by its type and passes events and their areas on to
 * CheckEvent and CheckEventArea. IsRunning and Ahead hold the two time rules: a period must
 * contain the present, or a moment must still lie ahead. The outcome can therefore change as the
 * clock moves, even if the content stays the same.
 */
using Google.Protobuf;
using Proto;
using Proto.Config;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Content.Validation;

// What follows the clock. A refresh time in the past makes the client ask, or restart, again and again.
internal sealed partial class ShapeCheck
{
    private const int ArenaModesShown = 2;

    private void CheckWhatRuns()
    {
        Present(world.AppConfiguration.Game, "app_configuration.game");
        Present(world.AppConfiguration.Client, "app_configuration.client");
        Present(world.NewAccount.StartingParties, "new_account.starting_parties");

        // One running event is enough; others may be over or still to come.
        Expect(world.Events.Events.Any(run => IsRunning(run.TimeValidity)), "events.events", "none runs");
        // Only the first entries of the list are looked at, so their order matters, and a list
        // with a single mode fails because its count can't reach 2. The end is exclusive: a mode
        // that starts at 900 and lasts 100 no longer runs at 1000.
        Expect(
            world.ArenaModes.Take(ArenaModesShown).Count(mode => mode.StartTime <= world.Now && world.Now < mode.StartTime + mode.Duration)
                == ArenaModesShown,
            "arena_modes",
            "the first two must run"
        );

        // Protobuf reads an unset number as 0, so without the test for 0 an unset dungeon of the
        // day would match a set that has no id either.
        Expect(
            Config.ElementalDungeons.DungeonSets.Any(dungeon => dungeon.Id != 0 && dungeon.Id == world.Dungeon.TodaysDungeon),
            "dungeon.todays_dungeon",
            "names no dungeon"
        );
        Count(world.Dungeon.WeeksElementalTypes, DaysPerWeek, "dungeon.weeks_elemental_types");
        Ahead(world.Dungeon.TomorrowTimeStamp, "dungeon.tomorrow_time_stamp");

        Ahead(world.Shop.DailyOffersNextRefreshAt, "shop.daily_offers_next_refresh_at");
        Ahead(world.Shop.ScheduledDealsNextRefreshAt, "shop.scheduled_deals_next_refresh_at");
        Ahead(world.Shop.ProductPacksNextRefreshAt, "shop.product_packs_next_refresh_at");
    }

    private void CheckLiveData(IMessage message)
    {
        switch (message)
        {
            case GameSeasonConfiguration season:
                // A missing timestamp counts as 0 and so fails as a time in the past.
                Ahead(season.NextSeasonTimestamp?.Seconds ?? 0, "next_season_timestamp");
                Present(season.CurrentSeason, "current_season");
                // Protobuf messages compare by content, so two separate copies with the same
                // fields pass. A season without trophy progress fails.
                Expect(
                    season.TrophyProgress?.Equals(Config.TrophyProgress) == true,
                    "trophy_progress",
                    "differs from the root's, and both are read"
                );
                Expect(season.MiniEvents?.MiniEvents_.Any(mini => IsRunning(mini.TimeValidity)) == true, "mini_events", "none runs");
                break;
            case Proto.LiveOps.MiniEvents.Types.MiniEvent mini:
                Present(mini.QuestIds, "quest_ids");
                Present(mini.Banner, "banner");
                break;
            case SpecialEvents.Types.Event run:
                CheckEvent(run);
                break;
            case SpecialEvents.Types.AreaScheduler area:
                CheckEventArea(area);
                break;
            case ShopProductV2 product:
                // A prize generator makes up for a missing or otherwise unaccepted price. Without
                // one, the price must be of a kind listed here, so a new kind has to be added to
                // the list.
                Expect(
                    product.HasPrizeGenerator
                        || product.PriceCase
                            is ShopProductV2.PriceOneofCase.Free
                                or ShopProductV2.PriceOneofCase.GoldPrice
                                or ShopProductV2.PriceOneofCase.GemPrice
                                or ShopProductV2.PriceOneofCase.EventCurrencyPrice
                                or ShopProductV2.PriceOneofCase.CatalogTag,
                    "price",
                    "is absent or of a deprecated kind"
                );
                // Unlike the season's timestamp, a missing end is allowed here: it becomes the
                // largest possible time and so lies ahead.
                Ahead(product.ValidUntil?.Seconds ?? long.MaxValue, "valid_until");
                break;
            // The pattern matches only stylings with a generic banner. Others reach no case and
            // may lack the address.
            case ProductShopStyling { GenericBanner: not null } styling:
                Present(styling.TemplateAddress, "template_address");
                break;
            case ShopPlanDescriptor plan:
                // A gap at any step of these paths reads as 0, so a plan without purchase content,
                // tick content or logic fails as well.
                Positive(plan.PurchaseContent?.FixedReward?.Gems ?? 0, "purchase_content.fixed_reward.gems");
                Positive(plan.TickContent?.FixedReward?.Gems ?? 0, "tick_content.fixed_reward.gems");
                Positive(plan.Logic?.TickRate?.Seconds ?? 0, "logic.tick_rate");
                break;
            case Proto.Ad.AdConfig.Types.PlacementRule ad:
                Positive(ad.StockRefillDur?.Seconds ?? 0, "stock_refill_dur");
                break;
        }
    }

    private void CheckEvent(SpecialEvents.Types.Event run)
    {
        Expect(!run.Id.Contains(':'), "id", "a colon separates the parts of progress keys");
        // Only the end is checked, so an event may start later. A missing end counts as 0 and
        // fails.
        Ahead(run.TimeValidity?.To?.Seconds ?? 0, "time_validity");
        Expect(
            run.BannerVisibility is null or { HoursBefore: not null, HoursAfter: not null },
            "banner_visibility",
            "needs both durations"
        );
        // The first test also keeps the remainder from dividing by zero. With 3 checkpoints per
        // level, 6 pass and 7 fail. An empty list passes, but only if the number per level is
        // above 0.
        Expect(
            run.BonusMeterCheckpointsPerLevel > 0 && run.SpenderBonusMeter.Count % run.BonusMeterCheckpointsPerLevel == 0,
            "spender_bonus_meter",
            "must fill whole levels"
        );
        Expect(
            Rises(run.SpenderBonusMeter.Select(checkpoint => (long)checkpoint.CurrencySpent)),
            "spender_bonus_meter",
            "the amounts must rise"
        );
        // The products of all banners are counted in one list, so an id that is repeated within a
        // single banner fails too.
        Expect(
            run.ProductBanners.SelectMany(banner => banner.Products).CountBy(id => id).All(product => product.Value == 1),
            "product_banners",
            "a product may be in only one"
        );
    }

    private void CheckEventArea(SpecialEvents.Types.AreaScheduler area)
    {
        Present(area.TimeValidity, "time_validity");
        Present(area.Presentation, "presentation");
        Expect(area.PlayerLevelRange.Count == 0, "player_level_range", "would hold for the whole event");
        // An area without a battle is done here. Rules that hold for all areas must stand above
        // this line.
        if (area.GamePlay is not { } play)
            return;

        // Each mode needs its own data: a campaign battle an existing area, a bot battle a ladder
        // with both the same id and the same mode. A missing bot battle mode matches no ladder.
        // Modes without an arm are refused, so a new one needs an arm here before events can use
        // it.
        var fits = play.GameMode switch
        {
            GameModeType.Campaign => Config.Campaign.Pois.Any(poi => poi.Id == play.LevelId),
            GameModeType.WaveChallenge => play.WaveChallengeMode is { WavesPerFloor: > 0, Reward.Count: > 0 },
            GameModeType.MegaBoss => play.MegaBossMode is not null,
            GameModeType.BotBattleCastleConquest or GameModeType.BotBattleRaceMode => Config.BotBattles.BotBattleEvents.Any(ladder =>
                ladder.Id == play.BotBattleMode?.BotBattleId && ladder.GameModeType == play.GameMode
            ),
            GameModeType.MagicTower => true,
            _ => false,
        };
        Expect(fits, "game_play", $"does not describe a battle of {play.GameMode} that the event map can start");
    }

    /// <summary>
    /// The start is included and the end is not: a period from 100 to 200 runs at 100 but not at
    /// 200. If the period or either end is missing, the comparison with null is false and nothing
    /// runs.
    /// </summary>
    private bool IsRunning(TimeRange? period) => period?.From?.Seconds <= world.Now && world.Now < period.To?.Seconds;

    /// <summary>
    /// A time equal to the present fails too.
    /// </summary>
    private void Ahead(long time, string field) => Expect(time > world.Now, field, "lies in the past");
}
