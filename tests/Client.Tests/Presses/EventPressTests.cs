public sealed class EventPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Events.txt");
}
