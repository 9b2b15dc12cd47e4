using Proto.Ad;
using Proto.Api.Session.Campaign.V2;
using Proto.Matchmaker;
using Proto.Player;
using Proto.Shop;

namespace Brightoak.Server.Tests;

internal sealed partial class Deeds
{
    public static GameplayResult Battle { get; } =
        new()
        {
            RemainingHealthPercentage = 60,
            SecondsToFinishLevel = 100,
            KillCounts =
            {
                new KillCount { EnemyTrait = { CharacterTrait.Goblins }, Count = 20 },
            },
        };

    public CampaignCookie? PlayLevel(TestClient player, string levelRef, int difficulty, bool win, AdRewardRequest? ad = null)
    {
        var start = diary.Call<CampaignStartLevelResponse>(
            player,
            "campaign/v2/start_level",
            new CampaignStartLevelRequest
            {
                LevelRef = levelRef,
                Difficulty = difficulty,
                LoadoutId = LoadoutId.CampaignEasy,
                AdRewardReq = ad,
            },
            reply => diary.Describe(reply.GenericParams)
        );
        if (start.Cookie is not null)
            EndLevel(player, start.Cookie, win);
        return start.Cookie;
    }

    public void EndLevel(TestClient player, CampaignCookie cookie, bool win) =>
        diary.Call<CampaignEndLevelResponse>(
            player,
            "campaign/v2/end_level",
            new CampaignEndLevelRequest
            {
                Cookie = cookie,
                DidWin = win ? 1 : 0,
                GameplayResult = Battle,
            },
            reply =>
                string.Join(
                    ", ",
                    (reply.GameResult?.Reward.CampaignRewards?.UnlockedLevelRefs ?? [])
                        .Select(level => $"opens {level}")
                        .Concat(Offers(reply.ProductPlacement))
                ),
            win ? "won" : "lost"
        );

    /// <summary>A match in the arena, or a co-op battle.</summary>
    /// <param name="fetchesOther">False if the other one is away when it ends.</param>
    public void Fight(string mode, TestClient winner, TestClient other, bool fetchesOther = true) =>
        diary.Step(
            winner,
            $"wins a match ({mode}) with {diary.NameOf(other)}",
            () =>
            {
                foreach (var player in new[] { other, winner })
                    player.Call("mm/start", Search(mode));
                return Finish(
                    winner,
                    fetchesOther ? [winner, other] : [winner],
                    mode.StartsWith("coop") ? [winner.Id, other.Id] : [winner.Id]
                );
            }
        );

    public void FightFriend(TestClient winner, TestClient owner, StartMatchmakingRequest invitation) =>
        diary.Step(
            winner,
            $"wins a friendly match against {diary.NameOf(owner)}",
            () =>
            {
                owner.Call("mm/start", invitation);
                var cookie = winner
                    .Call<GetFriendlyMatchesResponse>("mm/friendly_list", new EmptyRequest())
                    .Matches.Single(match => match.PlayerInfo.PlayerId == owner.Id)
                    .Cookie;
                winner.Call(
                    "mm/start",
                    new StartMatchmakingRequest
                    {
                        FriendlyMatchParams = new() { OwnerPlayerId = owner.Id, Cookie = cookie },
                    }
                );
                return Finish(winner, [winner, owner], [winner.Id]);
            }
        );

    public void FightBot(string mode, TestClient player, bool win) =>
        diary.Step(
            player,
            $"{(win ? "wins" : "loses")} a match ({mode}) against a bot",
            () =>
            {
                player.Call("mm/start", Search(mode));
                return $"{Finish(player, [player], win ? [player.Id] : [])}, against {Bot()}";
            }
        );

    public EventsModeCookie StartEventLevel(TestClient player, string level, int difficulty) =>
        diary
            .Call<EventsModeStartLevelResponse>(
                player,
                "events_mode/start_level",
                new EventsModeStartLevelRequest
                {
                    LevelRef = level,
                    Difficulty = difficulty,
                    GameModeContext = player.EventArea(EventTable.LevelsArea),
                },
                null,
                $"{level} {difficulty}"
            )
            .Cookie;

    public void EndEventLevel(TestClient player, EventsModeCookie cookie) =>
        diary.Call(
            player,
            "events_mode/end_level",
            new EventsModeEndLevelRequest
            {
                Cookie = cookie,
                DidWin = 1,
                GameplayResult = Battle,
            },
            "won"
        );

    public void PlayWaves(TestClient player, int cleared)
    {
        var start = diary.Call<WaveChallengeModeStartResponse>(
            player,
            "wave_challenge_start",
            new WaveChallengeModeStartRequest { GameModeContext = player.EventArea(EventTable.WavesArea) },
            null,
            ""
        );
        diary.Call(player, "wave_challenge_end", new WaveChallengeModeEndRequest { Cookie = start.Cookie, LastCleanedWave = cleared });
    }

    public void FightBoss(TestClient player, uint area, int damage)
    {
        var start = diary.Call<MegaBossStartResponse>(
            player,
            "mega_boss_start",
            new MegaBossStartRequest { GameModeContext = player.EventArea(area) },
            reply => $"{reply.MegaBossHpFraction:0.###} of its health",
            area == EventTable.ClanBossArea ? "the clan's" : "their own"
        );
        if (start.MegaBossCookie is { } cookie)
            diary.Call<MegaBossEndResponse>(
                player,
                "mega_boss_end",
                new MegaBossEndRequest { MegaBossCookie = cookie, DamageDealt = damage },
                reply => diary.Describe(reply.MegaBossProgress)
            );
    }

    public void ClimbLadder(TestClient player, uint area, int rung, bool win)
    {
        var isCastle = area == EventTable.CastleArea;
        var start = diary.Call<BotBattleModeStartResponse>(
            player,
            "bot_battle_start",
            new BotBattleModeStartRequest
            {
                BotBattleId = isCastle ? EventModeTable.CastleLadder : EventModeTable.RaceLadder,
                BotIndex = rung,
                GameModeContext = player.EventArea(area),
            },
            null,
            $"{(isCastle ? "castle" : "race")}, bot {rung + 1}"
        );
        if (start.Cookie is { } cookie)
            diary.Call(
                player,
                "bot_battle_end",
                new BotBattleModeEndRequest
                {
                    Cookie = cookie,
                    GameResult = new() { DidWin = win, GameplayResult = Battle },
                },
                win ? "won" : "lost"
            );
    }

    public void ClimbTower(TestClient player, int floor)
    {
        diary.Call<MagicTowerStartResponse>(
            player,
            "magic_tower_start",
            new MagicTowerStartRequest(),
            reply => $"from floor {reply.StartFloor}"
        );
        diary.Call(player, "magic_tower_end", new MagicTowerEndRequest { FloorReached = floor });
    }

    public void Explore(TestClient player, ElementalDungeonStartLevelRequest floor)
    {
        floor.DungeonId = player.Login.ElementalDungeonInfo.TodaysDungeon;
        var start = diary.Call<ElementalDungeonStartLevelResponse>(player, "elemental_dungeon_start_level", floor, null);
        if (start.Cookie is { } cookie)
            diary.Call(
                player,
                "elemental_dungeon_end_level",
                new ElementalDungeonEndLevelRequest { Cookie = cookie, DidWin = true },
                "won"
            );
    }

    public static StartMatchmakingRequest Search(string mode) => new() { PvpModeKey = ByteString.CopyFromUtf8(mode) };

    /// <summary>Ends the battle that the first player is about to enter, and fetches the results.</summary>
    private string Finish(TestClient first, TestClient[] fetching, string[] winnerIds)
    {
        var poll = new PollMatchmakingResponse();
        while (poll.Assignment?.Assignment.ServerPort is null or 0)
        {
            var request = new PollMatchmakingRequest { Cursor = poll.Cursor }.ToByteArray();
            poll = (PollMatchmakingResponse)
                TestClient.Read(TestClient.Post(server.Url + "/apilp/mm/poll", request, first.Cookie), PollMatchmakingResponse.Parser);
        }
        battles.Finish(winnerIds);
        var ended = new PendingGameResultRequest { MatchId = poll.Assignment.Assignment.MatchId };
        return string.Join(
                ", ",
                fetching.Select(player =>
                {
                    var reward = player.Call<PendingGameResultResponse>("get_pending_game_result", ended).Result.Reward;
                    return $"{diary.NameOf(player)} gets ({diary.Describe(reward)})";
                })
            ) + $", in ({Arena()})";
    }

    /// <summary>What the battle server was told.</summary>
    private string Arena()
    {
        var args = battles.LastOrder!.Args;
        var battle = new GameplayConfig(args.GameConfig) { MapLoaderConfig = null };
        static string Bonus(Proto.Config.TrophyProgress.Types.Item.Types.Bonus? bonus) =>
            bonus is null ? "" : $" with {bonus.CastleConquest.CastleMod.Add} levels more";
        var seats = args.Players.Select(seat =>
            $"{seat.DisplayName}{Bonus(seat.TrophyBonus)}: {diary.Describe(seat.Progress.LoadoutsById[(int)LoadoutCalls.IdFor(battle.Mode)])}"
        );
        return $"{diary.Describe(battle)}{Bonus(args.AvgTrophyBonus)}; {string.Join("; ", seats)}";
    }

    /// <summary>The other side's heroes with their levels.</summary>
    private string Bot() =>
        string.Join(", ", battles.LastOrder!.Args.Players[^1].Inventory.Heroes.Select(hero => $"{hero.Id} of level {hero.Level}"));
}
