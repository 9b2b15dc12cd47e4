// TODO: the pop-ups of the shop.
public static partial class ShopUtils
{
    public static GameActionBase? CreateActionFromProductPlacement(
        Player player,
        Proto.Shop.ProductPlacement promotion,
        float customAlpha
    ) => null;
}
