using Proto.Ad;
using Proto.LiveOps;
using Proto.Vantor;

namespace Brightoak.Rules;

/// <summary>
/// Everything authored that a session server hands out or decides by. Members are called from any thread. What the
/// properties return is shared and must not be changed; the methods build new messages.
/// </summary>
public interface IServerContent
{
    ICatalogue Catalogue { get; }

    /// <summary>The archive of all maps.</summary>
    byte[] MapPack { get; }

    ServerSideMetaGame MetaGame { get; }

    AppConfiguration AppConfiguration { get; }

    AdConfig Ads { get; }

    RandomStatBonuses SoulBonuses { get; }

    /// <summary>Teams and names of the computer-run players.</summary>
    BotConfig Bots { get; }

    /// <summary>Gives a computer-run player's team gear, skills and the like, as a player of the level would have them. It stays as strong as it was.</summary>
    LoadoutInstance EquipBots(LoadoutInstance team, int playerLevel);

    /// <summary>All arena modes, whether they run now or not.</summary>
    PvpModes PvpModes { get; }

    /// <summary>By upper-case code.</summary>
    IReadOnlyDictionary<string, VoucherPayouts> Vouchers { get; }

    IReadOnlyList<string> ClanBanners { get; }

    InboxItem WelcomeMail { get; }

    /// <summary>What the test store charges, in cents by catalogue tag.</summary>
    IReadOnlyDictionary<string, int> StorePrices { get; }

    ShopPlanDescriptor FirstPurchasePlan { get; }

    /// <summary>The same for all moments of one month.</summary>
    GameConfiguration Configuration(long now);

    /// <summary>The running event and the next. The same for all moments of one week.</summary>
    SpecialEvents Events(long now);

    /// <summary>The same for all moments of one day.</summary>
    AdBanners Banners(long now);

    /// <summary>The shop with its full stock. The server picks the cards of tiles that name a prize generator.</summary>
    ShopInventoryInfo Shop(long now, int playerLevel);

    /// <summary>The price of a daily offer of cards.</summary>
    (int Cards, int Gold) DailyCardOffer(Rarity rarity, int playerLevel);

    /// <summary>Sorted by their end.</summary>
    IReadOnlyList<ActivePvpMode> ArenaModes(long now);

    ElementalDungeonInfo Dungeon(long now);
}
