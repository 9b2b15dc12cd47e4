/*
 * Gathers what the server would send at one moment, so that the checks share one state. The
 * configuration, events, shop and the like are fetched once, at construction, while StoreTags and
 * AppConfiguration ask the content at each access. Walk flattens the messages into one list of
 * values with paths, which WorldCheck passes to several checks.
 */
using Brightoak.Content.Configuration;
using Brightoak.Rules;
using Google.Protobuf;
using Proto;
using Proto.Config;
using Proto.LiveOps;

namespace Brightoak.Content.Validation;

/// <summary>The world at one moment: the configuration, what the server sends beside it, and the files. Its members are copies.</summary>
public sealed class WorldSnapshot(IServerContent content, long now)
{
    public long Now => now;

    public GameConfiguration Config { get; } = content.Configuration(now);

    public ContentIndex Files { get; } = new(content.Catalogue);

    /// <summary>Without the part that the configuration repeats.</summary>
    public ServerSideMetaGame NewAccount { get; } = new(content.MetaGame) { Shared = null };

    public SpecialEvents Events { get; } = content.Events(now);

    public AdBanners Banners { get; } = content.Banners(now);

    /// <summary>
    /// The shop depends on a player level, and the snapshot takes it at the top one.
    /// </summary>
    public ShopInventoryInfo Shop { get; } = content.Shop(now, Curves.TopPlayerLevel);

    public PvpModes PvpModes { get; } = content.PvpModes.Clone();

    /// <summary>
    /// Like Dungeon, this is no root of Walk, so a check that needs it must read it here.
    /// </summary>
    public List<ActivePvpMode> ArenaModes { get; } = [.. content.ArenaModes(now)];

    public ElementalDungeonInfo Dungeon { get; } = content.Dungeon(now);

    internal IEnumerable<string> StoreTags => content.StorePrices.Keys;

    internal Proto.Vantor.AppConfiguration AppConfiguration => content.AppConfiguration;

    /// <summary>Returns every value that is set, anywhere in the world.</summary>
    internal List<FieldValue> Walk()
    {
        (string Name, IMessage Message)[] roots =
        [
            ("", Config),
            ("new_account", NewAccount),
            ("events", Events),
            ("banners", Banners),
            ("shop", Shop),
            ("pvp_modes", PvpModes),
            ("bots", content.Bots),
            ("ads", content.Ads),
            ("soul_bonuses", content.SoulBonuses),
            ("welcome_mail", content.WelcomeMail),
            ("first_purchase_plan", content.FirstPurchasePlan),
            .. content.Vouchers.Select(voucher => ($"vouchers[{voucher.Key}]", (IMessage)voucher.Value)),
        ];
        // Each root's name starts the paths below it; the configuration's is empty, so its paths
        // begin with a field. All roots append to one list. WorldCheck.NameEntry takes the last
        // matching entry as the innermost, so parents must stay ahead of their children.
        List<FieldValue> values = [];
        foreach (var (name, message) in roots)
            FieldValue.Collect(message, name, values);
        return values;
    }
}
