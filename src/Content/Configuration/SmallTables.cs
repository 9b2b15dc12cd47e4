/*
 * Supplies the small configuration tables: expeditions, login calendar, stones, tickets, event
 * currency, clan rules and phone notifications. Each method builds a new message from constants,
 * without regard to time or player, and keeps no state between calls. The entries refer to each
 * other by position, id or enum value, and texts and pictures are mostly named after the entry, so
 * a new or moved entry often needs a change in another place as well.
 */
using Brightoak.Rules;
using Proto;
using Proto.Config;
using Proto.LiveOps;
using static Proto.ClanMemberRole;
using Expedition = Proto.Expeditions.Types.Item;
using TimeTrigger = Proto.LocalNotification.Types.TimeTrigger;

namespace Brightoak.Content.Configuration;

/// <summary>The tables that are too short for a file of their own.</summary>
internal static class SmallTables
{
    /// <summary>
    /// Tickets ties each of these currencies to its recharge rules, so a further ticket needs a
    /// definition there too.
    /// </summary>
    public const TimedCurrencyType SoloBossTicket = TimedCurrencyType.MegabossSoloThreeHours;
    public const TimedCurrencyType ClanBossTicket = TimedCurrencyType.MegabossClanThreeHours;
    public const TimedCurrencyType BotTicket = TimedCurrencyType.BotBattle;

    public static Expeditions Expeditions()
    {
        // Both lists draw on this counter, and initializers run in the order written: the first
        // expeditions get 1 to 3, the others 4 to 12. A trip added in the middle renumbers those
        // after it, so anything that kept an id would find another trip. Counting starts at 1
        // because 0 is what protobuf gives for an unset number.
        var id = 0u;
        // The calendar's units are seconds, so a trip of 15 minutes lasts 900. The name has to
        // exist both as a text under "exp:" and as a picture.
        Expedition Trip(string name, int minutes, Prize reward) =>
            new()
            {
                Id = ++id,
                Title = "exp:" + name,
                Art = name,
                Duration = (ulong)(minutes * GameCalendar.Minute),
                Reward = reward,
            };
        return new()
        {
            FirstExpeditions =
            {
                Trip("orchard", 1, Prizes.Gold(80)),
                Trip("mill", 3, Prizes.Gems(10)),
                Trip("watchtower", 5, Prizes.Chest(ChestTable.Replay)),
            },
            Items =
            {
                Trip("market", 15, Prizes.Gold(150)),
                Trip("ferry", 60, Prizes.Chest(ChestTable.Level)),
                Trip("barrows", 240, Prizes.Chest(ChestTable.Double)),
                Trip("smithy", 15, Prizes.Shards(12)),
                Trip("quarry", 60, Prizes.Gold(500)),
                Trip("armoury", 240, Prizes.Chest(ChestTable.Gear)),
                Trip("spring", 15, Prizes.Energy(8)),
                Trip("caves", 60, Prizes.Gems(12)),
                Trip("shrine", 240, Prizes.Chest(ChestTable.Essence)),
            },
            DevTimeScale = 1,
        };
    }

    public static DailyBonusCalendar Calendar()
    {
        // The position is the day. DayIndex counts from 0 and the text keys from 1, so the first
        // reward has index 0 and the text "cal:day_1". The extras further down are attached by
        // index and do not move along when rewards are reordered.
        Prize[] rewards =
        [
            Prizes.Gold(300),
            Prizes.Gems(50),
            Prizes.Chest(ChestTable.Double),
            Prizes.Chest(ChestTable.Gear),
            Prizes.Gems(100).And(Prizes.Frame(PlayerIconFrameId.GoldLeaves)),
            Prizes.Chest(ChestTable.Essence),
            Prizes.Chest(ChestTable.Giant),
        ];
        var calendar = new DailyBonusCalendar
        {
            Bonuses =
            {
                rewards.Select(
                    (reward, day) =>
                        new DailyBonusCalendar.Types.DailyBonus
                        {
                            DayIndex = (uint)day,
                            Collectable = new()
                            {
                                Reward = reward,
                                Presentation = new() { TitleText = $"cal:day_{day + 1}", InfoText = $"cal:info_{day + 1}" },
                            },
                        }
                ),
            },
        };
        // A row shows one prize only, so this one's image has to show the frame as well.
        calendar.Bonuses[4].Collectable.Presentation.Icon = "gems_in_frame_goldleaves";
        // Counted from the end, so this stays with the last day, now the giant chest, even if the
        // calendar grows.
        calendar.Bonuses[^1].Collectable.Presentation.ButtonImage = "special_chest_open";
        calendar.Bonuses[0].MiniEvent = new()
        {
            Id = "first-day",
            AvailableAtPlayerLevel = MiniEventTable.FirstPlayerLevel,
            QuestIds = { QuestTable.FirstDayPrize },
            Banner = new()
            {
                Image = "first_day",
                Title = "me:new_player_day_0",
                SubTitle = "me:new_player_day_0_subtitle",
                Description = "mini:first_day_desc",
            },
        };
        // Id and origin id are the same because there is just one such banner, unlike the
        // pedlar's, which gets a new id each day.
        calendar.Bonuses[1].AdBanner = new AdBanner
        {
            Id = "second-day",
            OriginId = "second-day",
            Banner = new()
            {
                Image = "welcome_back",
                Title = "evt:welcome_back",
                SubTitle = "evt:welcome_back_subtitle",
            },
        };
        return calendar;
    }

    /// <summary>
    /// Gives a name and a picture to the two kinds of stone that the shop sells and puts in deals;
    /// a third kind sold there would need an entry here.
    /// </summary>
    public static Stones Stones() =>
        new()
        {
            Stones_ =
            {
                new Proto.Config.Stone
                {
                    Type = StoneType.StoneResurrection,
                    Name = "st:resurrection",
                    Description = "st:resurrection_desc",
                    ImagePath = "stone_resurrection",
                },
                new Proto.Config.Stone
                {
                    Type = StoneType.StoneEnergy5,
                    Name = "st:energy",
                    Description = "st:energy_desc",
                    ImagePath = "stone_energy",
                },
            },
        };

    /// <summary>
    /// Rules say how a ticket recharges, definitions say which tickets exist, and RulesId joins
    /// them. The solo and clan tickets share one rule but remain two currencies.
    /// </summary>
    public static TimedCurrencies Tickets() =>
        new()
        {
            Rules =
            {
                new TimedCurrencyRules
                {
                    // One ticket comes back every three hours, so an empty purse is full after 3 *
                    // 3 = 9 hours; bot tickets take 5 * 1 = 5. The maximum is no hard limit, as
                    // CanOverflowMax allows more.
                    Id = TimedCurrencyRulesId.MegabossThreeHours,
                    MaxCanOwn = 3,
                    RechargeTimeSecs = 3 * GameCalendar.Hour,
                    CurrencyPerRefill = 1,
                    CanOverflowMax = true,
                },
                new TimedCurrencyRules
                {
                    Id = TimedCurrencyRulesId.BotBattle,
                    MaxCanOwn = 5,
                    RechargeTimeSecs = GameCalendar.Hour,
                    CurrencyPerRefill = 1,
                    CanOverflowMax = true,
                },
            },
            CurrencyDefinitions =
            {
                new TimedCurrencyDefinition
                {
                    Type = SoloBossTicket,
                    RulesId = TimedCurrencyRulesId.MegabossThreeHours,
                    DisplayedName = "cur:solo_boss_ticket",
                },
                new TimedCurrencyDefinition
                {
                    Type = ClanBossTicket,
                    RulesId = TimedCurrencyRulesId.MegabossThreeHours,
                    DisplayedName = "cur:clan_boss_ticket",
                },
                new TimedCurrencyDefinition
                {
                    Type = BotTicket,
                    RulesId = TimedCurrencyRulesId.BotBattle,
                    DisplayedName = "cur:bot_battle_ticket",
                },
            },
        };

    public static EventCurrencies EventCurrencies() =>
        new()
        {
            CurrencyDefinitions =
            {
                new EventCurrencyDefinition
                {
                    Type = EventCurrencyType.Generic,
                    DisplayedName = "cur:event",
                    IconAddress = "event_coin",
                    TextIconAddress = "event_coin",
                },
            },
        };

    public static ClanRules ClanRules()
    {
        // Runs from lowest to highest, and the position is the rank that Rights compares. A role
        // put in another place gains or loses rights without any other change.
        ClanMemberRole[] hierarchy = [Novice, Member, Elder, Captain, CoLeader, Leader];
        ClanRules.Types.RoleDefinition Rights(ClanMemberRole role, int rank)
        {
            bool AtLeast(ClanMemberRole other) => rank >= Array.IndexOf(hierarchy, other);
            // The range stops before the role's own rank, so nobody has power over equals. An
            // Elder, at 2, gets Novice and Member; Novice and Member themselves get an empty list.
            var subordinates = AtLeast(Elder) ? hierarchy[..rank] : [];
            // A Captain, at rank 3, may kick and promote Novice, Member and Elder but demote only
            // Member and Elder, since there is nothing below a Novice. The slice from 1 would
            // throw on an empty array, but it is taken for Captain and above only, whose list has
            // at least three roles.
            return new()
            {
                Role = role,
                CanKick = { subordinates },
                CanPromote = { AtLeast(Captain) ? subordinates : [] },
                CanDemote = { AtLeast(Captain) ? subordinates[1..] : [] },
                CanHandleJoinRequests = AtLeast(Elder),
                CanChangeMessage = AtLeast(Captain),
                CanEditSettings = AtLeast(CoLeader),
            };
        }
        ClanRules.Types.TotalizerChest Chest(string id, int wins) => new() { ChestId = id, WinRequirement = wins };
        // Select passes each role's position as the rank, so the definitions come in the order of
        // the hierarchy. The weekday is .NET's number, in which Sunday is 0 and Monday 1.
        return new()
        {
            CreationCost = 1000,
            MemberCapacity = 50,
            ClanHierarchy = { hierarchy },
            RoleDefinitions = { hierarchy.Select(Rights) },
            TotalizerChests = { Chest(ChestTable.Level, 10), Chest(ChestTable.Double, 20), Chest(ChestTable.Triple, 30) },
            TotalizerChestRules = new()
            {
                MinWins = 0,
                NewChestTimeOfWeek = new() { Weekday = (int)DayOfWeek.Monday },
            },
            ActivityWeights = new(),
            ClanMessageExpirationHours = 72,
            ClanNameCharacterLimit = new() { Min = 3, Max = 20 },
        };
    }

    public static LocalNotifications Notifications()
    {
        // The id also names the body text, "energy_is_full" giving "not:energy_is_full", while the
        // title is the same for all of them.
        static LocalNotification Note(string id, TimeTrigger trigger, string offset = "00:00") =>
            new()
            {
                Id = id,
                Title = "not:title",
                Body = "not:" + id,
                TimeTrigger = trigger,
                Offset = offset,
                Enabled = true,
            };
        return new()
        {
            Notifications =
            {
                Note("expedition_finished", TimeTrigger.ExpeditionFinished),
                Note("energy_is_full", TimeTrigger.EnergyIsFull),
                // It counts from the moment the player leaves: the boxes are renewed at midnight, but nobody wants to hear of it then.
                Note("scratch_bonus_available", TimeTrigger.ScratchBonusAvailable, "1|10:00"),
                // This one, too, can be collected from midnight on.
                Note("daily_login_calendar_ready", TimeTrigger.DailyLoginBonusAvailable, "0|18:00"),
            },
        };
    }
}
