using Brightoak.Rules;
using Google.Protobuf;
using Proto;
using Proto.Ad;
using Proto.Config;
using Proto.Vantor;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using Icon = Proto.ActivePvpMode.Types.Presentation.Types.Icon;

namespace Brightoak.Content.Configuration;

/// <summary>What the session server sends beside the configuration, apart from shop and events.</summary>
internal static class ServiceTable
{
    public static AppConfiguration AppConfiguration() =>
        new()
        {
            Experiments = new(),
            Game = new()
            {
                Experiments = new(),
                // The widest view that any window has of the arena, so that a taller one shows nobody more of it.
                FogOfWar = new()
                {
                    Enabled = true,
                    AspectRatioWidth = 9,
                    AspectRatioHeight = 16,
                },
            },
            Client = new()
            {
                Experiments = new() { ShopShowDiscounts = true },
                FlushCacheCadence = 5,
                UnlockFeatureSignpost = true,
                DownloadAssets = new(),
                PoorConnectionIcon = new()
                {
                    MasterSwitch = true,
                    MsRoundTripTimePoor = 250,
                    MsRoundTripTimeVeryPoor = 500,
                    SecondsSinceNetworkUpdatePoor = 1,
                    SecondsSinceNetworkUpdateVeryPoor = 3,
                },
            },
        };

    public static AdConfig Ads()
    {
        static AdConfig.Types.PlacementRule Rule(PlacementId id, string text, FeatureId feature, Prize prize, int amount) =>
            new()
            {
                Id = id,
                VantorPlacementName = id.ToString(),
                ButtonTextKey = text,
                ButtonTextArgs = { new TextArg { Int = amount } },
                MaxStock = 3,
                StockRefillAmount = 1,
                StockRefillDur = new() { Seconds = 4 * GameCalendar.Hour },
                UnlockedFeature = feature,
                Reward = new() { Prize = prize },
            };
        return new()
        {
            PlacementRules =
            {
                Rule(PlacementId.PlacementCampaignNoEnergy, "ui:watch_to_play_anyway", FeatureId.Shop, new(), 0),
                Rule(PlacementId.PlacementMapGems, "ui:watch_to_get_gems", FeatureId.Shop, Prizes.Gems(5), 5),
                Rule(PlacementId.PlacementKeys, "ui:watch_to_get_keys", FeatureId.DailyBonus, Prizes.Keys(3), 3),
                Rule(PlacementId.PlacementKeysPool, "ui:watch_to_recharge_keys", FeatureId.ArenaMenu, new() { ArenaKeyPool = 4 }, 4),
            },
        };
    }

    public static Dictionary<string, VoucherPayouts> Vouchers() =>
        new()
        {
            ["BRIGHTOAK"] = new()
            {
                Filter = new() { MinPlayerLevel = 2 },
                Payouts =
                {
                    new VoucherPayouts.Types.Payout { StockInitial = 1000, Prize = Prizes.Gems(100).And(Prizes.Chest(ChestTable.Double)) },
                },
            },
        };

    public static InboxItem WelcomeMail() =>
        new()
        {
            Type = InboxItem.Types.Type.Gift,
            Icon = InboxItem.Types.Icon.WrappedGift,
            Title = "Welcome to the valley",
            Message = "The villagers have put a little together for your journey. Bring the light back!",
            Prize = Prizes.Chest(ChestTable.Welcome),
        };

    /// <summary>The first mode always runs; the others take turns by the hour beside it.</summary>
    public static PvpModes PvpModes()
    {
        PvpMode Mode(string key, GameModeType mode, string map, Icon icon, string name) =>
            new()
            {
                Key = ByteString.CopyFromUtf8(key),
                GamePlay = new() { GameMode = mode, LevelId = map },
                Presentation = new() { Icon = icon, SubTitle = name },
                LoadoutFilterId = HeroExtras.DefaultFilter,
            };
        return new()
        {
            ModeDuration = GameCalendar.Hour,
            Modes =
            {
                Mode("castle", GameModeType.CastleConquest, MapIds.Castle, Icon.CastleConquest1, "pvp:classic_arena"),
                Mode("race", GameModeType.RaceMode, MapIds.Race, Icon.Race1, "pvp:race_track"),
                Mode("two_versus_two", GameModeType.Basic2V2, MapIds.TwoVersusTwo, Icon.Invalid, "pvp:practice"),
                Mode("race_jungle", GameModeType.RaceMode, MapIds.JungleRace, Icon.Race1, "pvp:race_track"),
                Mode("meet_in_the_middle", GameModeType.MeetInTheMiddle, MapIds.MeetInTheMiddle, Icon.Invalid, "pvp:practice"),
            },
        };
    }

    /// <summary>For as long as a session can last, since clients get the list only at login.</summary>
    public static IEnumerable<ActivePvpMode> ArenaSchedule(PvpModes modes, long now) =>
        from offset in Enumerable.Range(0, (int)(SeasonTable.SessionEnd(now) / modes.ModeDuration - now / modes.ModeDuration))
        let turn = now / modes.ModeDuration + offset
        from mode in new[] { modes.Modes[0], modes.Modes[1 + (int)(turn % (modes.Modes.Count - 1))] }
        select new ActivePvpMode
        {
            Key = mode.Key,
            GameMode = mode.GamePlay.GameMode,
            Presentation = mode.Presentation.Clone(),
            LoadoutFilterId = mode.LoadoutFilterId,
            ElementalEnhancement = new(),
            StartTime = turn * modes.ModeDuration,
            Duration = modes.ModeDuration,
        };
}
