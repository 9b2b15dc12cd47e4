public sealed class LoadoutPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Loadouts.txt");
}
