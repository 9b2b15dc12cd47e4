/// <summary>
/// Covers the shop samples that the earlier Offers.txt entry does not take.
/// </summary>
public sealed class ShopPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Shop.txt");
}
