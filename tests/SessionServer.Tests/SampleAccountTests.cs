namespace Brightoak.Server.Tests;

public class SampleAccountTests : ServerTest
{
    [Fact]
    public void EverySampleAccountLogsIn()
    {
        foreach (var account in Enum.GetValues<SampleAccount>())
        {
            var client = Client(account);
            Assert.Equal(client.Inventory, client.Login.Inventory);
            Assert.False(client.Rules.CanLevelUp());
            Assert.False(client.Rules.CheckPendingMiniEvent());
        }
    }
}
