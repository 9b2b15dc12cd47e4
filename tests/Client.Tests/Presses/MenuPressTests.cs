public sealed class MenuPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Menu.txt");
}
