namespace Brightoak.Server.Tests;

public sealed class BoostTests : ServerTest
{
    // Days from the sample clock's start, which is a day without boosts.
    private const int GoldRush = 1;
    private const int ExpeditionRush = 2;
    private const int SalvageDay = 3;
    private const int ArenaDay = 4;
    private const int EssenceHunt = 5;

    [Fact]
    public void Chests_hold_double_gold_from_midnight_to_midnight()
    {
        var client = Client(SampleAccount.Veteran);
        Server.Grant(new() { Keys = 100 }, client.Id);
        foreach (var factor in new[] { 1, 2, 1 })
        {
            var chest = client.Call<ConsumeRewardResponse>("consume_reward", new ConsumeRewardRequest()).Chest;
            var contents = client
                .GameConfiguration.Chests.Chests.First(kind => kind.Id == chest.ChestId)
                .Contents.First(contents => contents.AvailableAtPlayerLevel == chest.ChestLevel);
            Assert.InRange(chest.Gold, factor * contents.GoldMin, factor * contents.GoldMax);
            Advance(GoldRush * GameCalendar.Day - GameCalendar.Hour);
        }
    }

    [Fact]
    public void A_boost_that_the_client_computes_with_waits_until_the_client_hears_of_it()
    {
        Advance((ArenaDay - 1) * GameCalendar.Day);
        var client = Client(SampleAccount.MidGame);
        var cycle = client.GameConfiguration.DynamicMetaGameSetup.KeyRewards.KeysInScratchBonus;
        int Scratch(int slot) =>
            client
                .Call<CollectScratchRewardResponse>("scratch_reward", new CollectScratchRewardRequest { ScratchedSlot = slot })
                .KeysAmount;

        Advance(13 * GameCalendar.Hour);
        Assert.Equal(cycle[0], Scratch(1));
        client.Call("mini_event/update_progress", new MiniEventProgressUpdateRequest());
        Assert.Equal(ModifierType.KeysMultiplier, Assert.Single(client.LogIn().Modifiers).ModifierType);
        Assert.Equal(2 * cycle[1], Scratch(2));
    }

    [Fact]
    public void Expeditions_salvage_and_the_dungeon_are_boosted_on_their_days()
    {
        var client = Client(SampleAccount.MidGame);
        void GoTo(int day)
        {
            Advance(SampleServer.StartTime.AddDays(day).ToUnixTimeSeconds() - Server.Clock.UnixTime);
            client.LogIn();
        }

        GoTo(ExpeditionRush);
        var trip = client.GameConfiguration.Expeditions.FirstExpeditions[0];
        client.Call("exp/start", new StartExpeditionRequest { Id = trip.Id });
        Assert.Equal(Server.Clock.UnixTime + (long)trip.Duration / 2, client.Inventory.Expeditions.RunningExpeditionStartTime);

        GoTo(SalvageDay);
        Server.Grant(
            new() { GearPieces = { GameWorld.Authored.Catalogue.GearKinds.First(kind => kind.Rarity == Rarity.Common).NewPiece() } },
            client.Id
        );
        var shards = client.Inventory.Wallet.GearUpgradeMaterial.Common;
        client.Call("multi_salvage_gear", new MultiSalvageGearRequest { GearUids = { client.Inventory.GearOwned[^1].Uid } });
        Assert.Equal(
            shards + 2 * client.Rules.CalcSalvageMaterialAmount(Rarity.Common, 1).Common,
            client.Inventory.Wallet.GearUpgradeMaterial.Common
        );

        GoTo(EssenceHunt);
        var start = new ElementalDungeonStartLevelRequest { DungeonId = client.ElementalDungeonInfo.TodaysDungeon, Floor = 1 };
        var cookie = client.Call<ElementalDungeonStartLevelResponse>("elemental_dungeon_start_level", start).Cookie;
        var won = client.Call<ElementalDungeonEndLevelResponse>(
            "elemental_dungeon_end_level",
            new ElementalDungeonEndLevelRequest { DidWin = true, Cookie = cookie }
        );
        var plain = client.Rules.GetElementalDungeonRewards(1)!.FirstReward[0];
        Assert.InRange(won.Prize.ElementalTokens[0].Count, 2 * plain.MinTokens, 2 * plain.MaxTokens);
    }
}
