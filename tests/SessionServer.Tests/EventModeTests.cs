using Proto.Player;

namespace Brightoak.Server.Tests;

/// <summary>The second battle of each event mode goes on where the first one ended.</summary>
public class EventModeTests : ServerTest
{
    [Fact]
    public void TheTowerPaysForEachNewCheckpointAndStartsAtTheLast()
    {
        var client = Client(SampleAccount.Veteran);
        foreach (var (start, reached, keys) in new[] { (1, 12, 2 + 2 * 3), (10, 14, 0), (10, 16, 1 + 3), (15, 9, 0) })
        {
            var before = client.Inventory.Rewards.DailyModeKeys;
            Assert.Equal(start, client.Call<MagicTowerStartResponse>("magic_tower_start", new EmptyRequest()).StartFloor);
            client.Call("magic_tower_end", new MagicTowerEndRequest { FloorReached = reached });
            Assert.Equal(before + keys, client.Inventory.Rewards.DailyModeKeys);
        }
        Assert.Equal(16, client.GameProgress.MagicTower.HighestReachedFloor);
    }

    [Fact]
    public void AWavePaysFullyOnceAndTheNextFloorFollowsAClearedOne()
    {
        var client = Client(SampleAccount.Veteran);
        Server.Edit(player => player.Inventory.Wallet.Energy = 100, client.Id);
        foreach (var (cleared, energy, coins) in new[] { (3, 3, 3 * 15), (5, 3, 3 * 4 + 2 * 15), (2, 4, 2 * 15), (2, 4, 2 * 4) })
        {
            var before = client.Inventory;
            var start = new WaveChallengeModeStartRequest { GameModeContext = client.EventArea(EventTable.WavesArea) };
            var cookie = client.Call<WaveChallengeModeStartResponse>("wave_challenge_start", start).Cookie;
            client.Call("wave_challenge_end", new WaveChallengeModeEndRequest { LastCleanedWave = cleared, Cookie = cookie });
            var after = client.Inventory;
            Assert.Equal((energy, coins), (before.Wallet.Energy - after.Wallet.Energy, Coins(after) - Coins(before)));
        }
    }

    [Fact]
    public void ALadderOpensItsNextRungAfterTwoWinsAndKeepsTheBestScore()
    {
        var client = Client(SampleAccount.Veteran);
        Server.Edit(player => player.Inventory.Wallet.TimedCurrency.ToList().ForEach(tickets => tickets.Amount = 9), client.Id);
        var good = new GameResult
        {
            DidWin = true,
            GameplayResult = new()
            {
                SecondsToFinishLevel = 180,
                RemainingHealthPercentage = 100,
                NumOwnHeroDeaths = 2,
            },
            // The towers don't count.
            ParamsCastleConquest = new() { PctOwnCastleHealthLeft = 50 },
        };
        var poor = new GameResult
        {
            DidWin = true,
            GameplayResult = new() { SecondsToFinishLevel = 360 },
        };
        BotBattleModeStartRequest Rung(int index) =>
            new()
            {
                BotBattleId = EventModeTable.CastleLadder,
                BotIndex = index,
                GameModeContext = client.EventArea(EventTable.CastleArea),
            };

        foreach (
            var (rung, result, coins, chests, score) in new[]
            {
                (0, new GameResult(), 0, 0, 0),
                (0, good, 30, 0, 1000 + 250 + 250 + 125 - 40),
                (0, poor, 50, 1, 1000),
                (1, poor, 40, 0, 1000),
            }
        )
        {
            if (chests == 1)
                client.IsRefused(Error.NotUnlocked, "bot_battle_start", Rung(1));
            var cookie = client.Call<BotBattleModeStartResponse>("bot_battle_start", Rung(rung)).Cookie;
            var end = new BotBattleModeEndRequest { Cookie = cookie, GameResult = result };
            var rewards = client.Call<BotBattleModeEndResponse>("bot_battle_end", end).GameResult.Reward.BotBattleRewards;
            Assert.Equal(
                (coins, chests, score),
                (
                    rewards.PrizesWon.SelectMany(prize => prize.EventCurrency).Sum(stack => stack.Count),
                    rewards.ChestsWon.Count,
                    rewards.TotalScore
                )
            );
        }
        var area = client.Rules.GetEventAreaProgress(client.Login.CurrentEvents.Events[0].Id, EventTable.CastleArea)!;
        Assert.Equal([1585, 1000, 0, 0, 0], area.BotBattle.LevelProgress.Select(rung => rung.HighScore));
    }

    /// <summary>The last boss is followed by himself.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ClanMatesWearDownOneBossAndALateBlowDoesNotReachTheNext(bool isLast)
    {
        TestClient[] mates = [Client(SampleAccount.Veteran), Client(SampleAccount.Veteran)];
        Server.Edit(player => player.Inventory.Wallet.TimedCurrency.ToList().ForEach(tickets => tickets.Amount = 20), mates[0].Id);
        var chain = mates[0].GameConfiguration.MegaBosses.MegaBossEvents.Single(chain => chain.Id == EventModeTable.ClanBoss);
        var defeated = isLast ? chain.Levels.Count - 1 : 0;
        for (var boss = 0; boss < defeated; boss++)
            End(mates[0], Start(mates[0]), 0, win: true);

        var health = Start(mates[0]).SignedData.BossHp;
        var total = End(mates[0], Start(mates[0]), 500).GameResult.MegaBossParams.TotalDamageDealt;
        var late = Start(mates[1]);
        Assert.Equal(health - 500, late.SignedData.BossHp);
        Assert.Equal(total + 300, End(mates[0], Start(mates[0]), 300).GameResult.MegaBossParams.TotalDamageDealt);

        Assert.Equal(++defeated, End(mates[0], Start(mates[0]), 0, win: true).MegaBossProgress.CurrentBossIndex);
        var next = mates[0].LogIn().ClanMegaBossProgress.Single();
        var blow = End(mates[1], late, 400);
        Assert.Equal((defeated, next.HpLeft), (blow.MegaBossProgress.CurrentBossIndex, blow.MegaBossProgress.HpLeft));
        Assert.Equal(blow.MegaBossProgress, mates[1].LogIn().ClanMegaBossProgress.Single());
        // The boss whom they fought has fallen all the same.
        Assert.Single(blow.GameResult.Reward.MegaBossRewards.ChestsWon);
        Assert.Empty(End(mates[1], Start(mates[1]), 400).GameResult.Reward.MegaBossRewards.ChestsWon);
    }

    [Fact]
    public void WhoeverFightsABossThatFallsGetsOneChestHoweverManyFollow()
    {
        TestClient[] mates = [Client(SampleAccount.Veteran), Client(SampleAccount.Veteran)];
        foreach (var mate in mates)
            Server.Edit(player => player.Inventory.Wallet.TimedCurrency.ToList().ForEach(tickets => tickets.Amount = 20), mate.Id);
        int Gifts() => mates[1].Stored.Inbox.Count(mail => mail.Title == "inbox:boss_title");

        // Whoever has wounded the boss before gets the chest in the inbox.
        foreach (var (hasWounded, gifts, chests) in new[] { (false, 0, 1), (true, 1, 0) })
        {
            if (hasWounded)
                End(mates[1], Start(mates[1]), 100);
            var before = Gifts();
            var late = Start(mates[1]);
            for (var fallen = 0; fallen < 2; fallen++)
                End(mates[0], Start(mates[0]), 0, win: true);
            Assert.Equal(chests, End(mates[1], late, 400).GameResult.Reward.MegaBossRewards.ChestsWon.Count);
            Assert.Equal(before + gifts, Gifts());
        }
    }

    private static MegaBossModeCookie Start(TestClient client) =>
        client
            .Call<MegaBossStartResponse>(
                "mega_boss_start",
                new MegaBossStartRequest { GameModeContext = client.EventArea(EventTable.ClanBossArea) }
            )
            .MegaBossCookie;

    private static MegaBossEndResponse End(TestClient client, MegaBossModeCookie cookie, int damage, bool win = false) =>
        client.Call<MegaBossEndResponse>(
            "mega_boss_end",
            new MegaBossEndRequest
            {
                MegaBossCookie = cookie,
                DamageDealt = damage,
                DidWin = win,
            }
        );

    private static int Coins(Inventory inventory) => inventory.GetEventCurrencyOwned(EventCurrencyType.Generic);
}
