public sealed class ModePressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Modes.txt");
}
