namespace Brightoak.Server.Tests;

public class JourneyTests : ServerTest
{
    private const int SecondsPerBattle = 240;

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

    /// <summary>Wins every battle, buys every upgrade within reach and never pays.</summary>
    [Fact]
    public void APlayerWhoNeverPaysKeepsUpWithTheCampaign()
    {
        var client = Client(SampleAccount.Newcomer);
        for (var index = 0; index < 3; index++)
            PlayAndUpgrade(client, CampaignTable.LevelRef(CampaignTable.Intro, index));
        Assert.False(client.Rules.ShouldPlayIntroPoi());
        Assert.True(client.Inventory.HasUnlockedFeature(FeatureId.Shop));

        foreach (var (index, level) in client.Rules.IterateAllMainThreadLevels(1, skipCompleted: false).ToList().Index())
        {
            Assert.Equal(index >= CampaignTable.MainAreaLevels, client.Inventory.HasUnlockedFeature(FeatureId.LevelDifficulty));
            var squad = client.Inventory.Heroes.Select(hero =>
                client.Rules.GetRarityCorrectedHeroLevel(client.GameConfiguration.FindHero(hero.Id)!.Rarity, hero.Level)
            );
            Assert.InRange(squad.OrderDescending().Take(5).Average(), Curves.EnemyLevel(index + 1, 1) - 1, 12);
            PlayAndUpgrade(client, level);
        }
        Assert.InRange(client.Inventory.Player.Level, 10, 13);
        Assert.True(client.Inventory.HasUnlockedFeature(FeatureId.SoulsAndDeeperDungeons));
        Assert.Empty(client.Inventory.HeroesNotOwned);
    }

    private void PlayAndUpgrade(TestClient client, string level)
    {
        Advance(SecondsPerBattle);
        var end = client.PlayLevel(level);
        Assert.NotNull(end.GameResult.Reward.CampaignRewards.ChestWon);
        Assert.Equal(client.Inventory, end.NewInventory);

        while (true)
        {
            var rules = client.Rules;
            var inventory = client.Inventory;
            if (rules.CanLevelUp())
                client.Call("levelup", new PlayerLevelUpRequest { CurrentLevel = inventory.Player.Level });
            else if (inventory.Heroes.Where(rules.CanHeroLevelUp).MinBy(hero => hero.Level) is { } hero)
                client.Call("hero_levelup", new HeroLevelUpRequest { HeroId = hero.Id });
            else if (inventory.Spells.Where(rules.CanSpellLevelUp).MinBy(spell => spell.Level) is { } spell)
                client.Call("spell_levelup", new SpellLevelUpRequest { Spell = spell });
            else
                return;
        }
    }
}
