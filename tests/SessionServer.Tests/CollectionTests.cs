namespace Brightoak.Server.Tests;

public class CollectionTests : ServerTest
{
    [Fact]
    public void APassiveTakesEachOfItsEssences()
    {
        var client = Client(SampleAccount.Veteran);
        var hero = client.Inventory.Heroes[0];
        var definition = client.GameConfiguration.FindHero(hero.Id)!;
        int[] Owned() =>
            [
                .. from type in new[] { TokenType.PureEssence, TokenType.PrimalEssence }
                select client
                    .Inventory.ElementalTokens.Single(token => token.ElementalType == definition.ElementalType && token.TokenType == type)
                    .NumberOwned,
            ];
        foreach (var (slot, rank, pure, primal) in new[] { (0, 2, 2, 0), (0, 3, 4, 1), (1, 2, 4, 0), (1, 3, 8, 2) })
        {
            var before = Owned();
            client.Call(
                "v2/passive_levelup",
                new LevelUpPassiveRequest
                {
                    HeroId = hero.Id,
                    PassiveId = definition.Passives[slot],
                    NewLevel = rank,
                }
            );
            Assert.Equal([before[0] - pure, before[1] - primal], Owned());
        }
    }

    [Fact]
    public void EachLevelOfAPieceTakesTenMoreShardsOfItsRarity()
    {
        var client = Client(SampleAccount.Veteran);
        var kind = GameWorld.Authored.Catalogue.GearKinds.First(kind => kind.Rarity == Rarity.Rare);
        var uid = client.Inventory.GearOwned.First(piece => piece.Id == kind.Id && piece.Level == 1).Uid;
        var (common, rare) = (client.Inventory.Wallet.GearUpgradeMaterial.Common, client.Inventory.Wallet.GearUpgradeMaterial.Rare);
        foreach (var price in new[] { 10, 20, 30 })
        {
            client.Call("level_up_gear", new LevelUpGearRequest { GearUid = uid });
            rare -= price;
            Assert.Equal(
                (common, rare),
                (client.Inventory.Wallet.GearUpgradeMaterial.Common, client.Inventory.Wallet.GearUpgradeMaterial.Rare)
            );
        }
    }

    [Fact]
    public void EachModeKeepsASquadOfItsOwn() =>
        Assert.Distinct(
            from mode in Enum.GetValues<GameplayConfig.Types.GameModeType>()
            where mode != GameplayConfig.Types.GameModeType.SchoolLevel
            from id in Enumerable.Range(1, 4).Select(difficulty => LoadoutCalls.IdFor(mode, difficulty)).Distinct()
            where id != LoadoutId.LoadoutInvalid
            select id
        );

    [Fact]
    public void OnlyWhatWasLookedAtLosesItsMark()
    {
        var client = Client(SampleAccount.Veteran);
        var spells = client.Inventory.Spells.Take(3).Select(spell => spell.TypeId).ToList();
        Server.Edit(player => player.Inventory.NewItems.Spells.Add(spells), client.Id);
        var gear = client.Inventory.NewItems.GearUids;
        client.Call("newitems/consume", new ConsumeNewItemsRequest { ItemsToConsume = new() { Spells = { spells[1] } } });
        Assert.Equal([spells[0], spells[2]], client.Inventory.NewItems.Spells);
        Assert.Equal(gear, client.Inventory.NewItems.GearUids);
    }

    [Fact]
    public void StonesAreUsedUpOneByOneAndOnlyOwnedSkinsAreWorn()
    {
        var client = Client(SampleAccount.Veteran);
        var stone = new UseStoneRequest { StoneType = StoneType.StoneEnergy5 };
        var others = client.Inventory.Stones.Where(owned => owned.Type != stone.StoneType).ToList();
        Assert.NotEmpty(others);
        for (var left = 2; left >= 0; left--)
        {
            var energy = client.Inventory.Wallet.Energy;
            client.Call("use_stone", stone);
            Assert.Equal(
                (left, energy + 5),
                (client.Inventory.GetStoneByType(stone.StoneType)?.NumberOwned ?? 0, client.Inventory.Wallet.Energy)
            );
        }
        client.IsRefused(Error.NotEnoughFunds, "use_stone", stone);
        Assert.Equal(others, client.Inventory.Stones);

        foreach (
            var skin in client.GameConfiguration.HeroSkins.HeroSkins_.Where(skin => client.Inventory.FindHero(skin.HeroId) is not null)
        )
        {
            var isOwned = client.Inventory.OwnsHeroSkin(skin.Id);
            var wear = new HeroSkinEquipRequest { HeroId = skin.HeroId, SkinToEquip = skin.Id };
            Assert.Equal(isOwned, client.ErrorOf("hero_skin_equip", wear) == Error.Ok);
            Assert.Equal(isOwned, client.Inventory.FindHero(skin.HeroId)!.Skin == skin.AssetId);
        }
    }
}
