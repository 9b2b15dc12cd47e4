public sealed class GearPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Gear.txt");
}
