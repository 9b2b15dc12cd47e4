public sealed class OfferPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Offers.txt");
}
