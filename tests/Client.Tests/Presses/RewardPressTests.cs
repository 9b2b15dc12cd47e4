/// <summary>
/// Presses through the samples that FileOf assigns to Rewards.txt, such as chests and prizes.
/// </summary>
public sealed class RewardPressTests : PressTest
{
    [Fact]
    public void Every_button_does_what_it_should() => PressEverything("Rewards.txt");
}
