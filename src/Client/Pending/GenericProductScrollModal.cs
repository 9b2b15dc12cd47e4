/*
 * Provides the entry points of an offer list: Open returns null, and SetupBanner neither calls
 * fetch nor keeps its arguments.
 */
using ShopBanner = Proto.LiveOps.AdBanner.Types.ShopInfo.Types.ShopBanner;

// TODO: a list of offers.
public partial class GenericProductScrollModal : Modal
{
    public static GenericProductScrollModal? Open() => null;

    public void SetupBanner(
        ShopBanner title,
        ShopBanner description,
        Func<IList<Proto.ShopProductV2>?> fetch,
        string eventId,
        long endTime
    ) { }
}
