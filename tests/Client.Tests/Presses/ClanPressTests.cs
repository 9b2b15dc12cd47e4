public sealed class ClanPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Clans.txt");
}
