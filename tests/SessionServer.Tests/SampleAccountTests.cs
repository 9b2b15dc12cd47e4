using Proto.Config;
using Proto.Player;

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

    /// <summary>The accepted texts of the sample screens would all change with it.</summary>
    [Fact]
    public void ANewHeroLeavesTheRestOfTheVeteransLuckAsItWas()
    {
        var before = Stored(static _ => { });
        var after = Stored(static config =>
        {
            var hero = new Hero(config.Heroes.Heroes_[^1]) { Id = CharacterTypeId.JargenSkeleton };
            config.Heroes.Heroes_.Add(hero);
            config.DynamicMetaGameSetup.PlayerLevel.LevelUpPrize[0].Prize.HeroUnlocks.Add(hero.Id);
        });
        Assert.Equal(before.Inventory.GearOwned.Select(piece => piece.Id), after.Inventory.GearOwned.Select(piece => piece.Id));

        static DbPlayer Stored(Action<GameConfiguration> change)
        {
            using var server = SampleServer.Start(GameWorld.Authored, SampleAccount.Fresh);
            change(server.Server.Realm.Config);
            return server.Player(server.AddGuest(SampleAccount.Veteran).PlayerId);
        }
    }
}
