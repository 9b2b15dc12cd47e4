public sealed class HeroPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Heroes.txt");
}
