using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

namespace Brightoak;

/// <summary>The sample states of the mode screens.</summary>
internal static class ModeSamples
{
    private const string Veteran = "Veteran";

    private static Player Player => Init.Instance.Player;

    public static void Register()
    {
        AppSamples.Add("locked-modes", static () => { }, "Newcomer");
        AppSamples.Add("dungeon", static () => MenuPanels.Show<ElementalDungeonPanel>());
        AppSamples.Add(
            "dungeon-deeper",
            static () =>
            {
                Player.GameProgress.ElementalDungeon.CompletedFloors = 10;
                MenuPanels.Show<ElementalDungeonPanel>();
            },
            Veteran
        );
        AppSamples.Add("dungeon-info", static () => ElementalDungeonInfoModal.Open());
        AppSamples.Add("expeditions", static () => MenuPanels.Show<ExpeditionPanel>());
        AppSamples.Add("almanac", static () => MenuPanels.Show<AlmanacPanel>());
        AppSamples.Add(
            "almanac-article",
            static () => AlmanacArticleModal.Open().SetAlmanac(Player.GameConfiguration.Almanac).SelectArticle("elements")
        );
        AppSamples.Add("arena", static () => MenuPanels.Show<ArenaModePanel>(), Veteran);
        AppSamples.Add("arena-history", static () => ArenaHistoryModal.Open().Setup(Player.PlayerId!, true), Veteran);
        AppSamples.Add(
            "matchmaking",
            static () =>
            {
                var modal = MatchMakingModal.Open();
                modal.SetupPlayer1Heroes(Player.GameProgress.GetLoadout(LoadoutId.CampaignEasy));
                modal.SetAssignment(null);
                modal.CancelCallback = modal.Close;
            }
        );
        AppSamples.Add("matchmaking-team", ShowTeams);
        AppSamples.Add("friendly-list", static () => FriendlyMatchListModal.Open().Setup(MatchType.ClanFriendly), Veteran);
        AppSamples.Add("friendly-setup", static () => FriendlyMatchSetupModal.Open().Setup(MatchType.ClanFriendly), Veteran);
        AppSamples.Add("wave-challenge", static () => StartWaveChallengeModal.Open().Setup(ContextOf(GameModeType.WaveChallenge)), Veteran);
        AppSamples.Add(
            "bot-battle",
            static () => BotBattleModeModal.Open().Setup(ContextOf(GameModeType.BotBattleCastleConquest), -1),
            Veteran
        );
        AppSamples.Add("mega-boss", static () => MegaBossModeModal.Open().Setup(ContextOf(GameModeType.MegaBoss), null), Veteran);
        AppSamples.Add(
            "mega-boss-list",
            static () =>
                InspectMegaBossesModal
                    .Open()
                    .Setup(
                        LocalizationGlobals.GetLocalizedKey(GameModeType.MegaBoss),
                        Player.GameConfiguration.MegaBosses.MegaBossEvents[0],
                        new() { CurrentBossIndex = 2 }
                    )
        );
        AppSamples.Add("cloud-battle-info", static () => CloudBattleInfoModal.Open());
        AppSamples.Add(
            "replay-rewards",
            static () =>
            {
                var area = Player.MetaGame.GetFirstArea()!;
                ReplayRewardInfoModal.Open(area.ReplayReward, area.DropTableIds[0]);
            }
        );
        RegisterResults();
    }

    private static void ShowTeams()
    {
        var squad = Player.GameProgress.GetLoadout(LoadoutId.CampaignEasy);
        var modal = MatchMakingModal.Open();
        modal.SetupPlayer1Heroes(squad);
        modal.SetAssignment(
            new()
            {
                Players =
                {
                    Seat("Quillon", PlayerIconId.Otho),
                    Seat("Wilhelmina of Norland", PlayerIconId.Dagmyr),
                    Seat("Tamsin", PlayerIconId.Raol),
                },
            }
        );

        PlayerInfo Seat(string name, PlayerIconId icon) =>
            new()
            {
                PlayerId = name,
                DisplayName = name,
                PlayerIcon = icon,
                UsedHeroes = { squad!.Heroes.Reverse() },
            };
    }

    private static void RegisterResults()
    {
        AddResult(
            "result-arena",
            static () =>
                new()
                {
                    GameMode = GameModeType.CastleConquest,
                    DidWin = true,
                    Reward = new()
                    {
                        ArenaKeys = 5,
                        Trophies = 28,
                        RewardsCastleConquest = new()
                        {
                            Victory = 3,
                            OppTowerDestroyed = 2,
                            FirstBloodCastle = 1,
                            DailyBonus = 1,
                        },
                    },
                }
        );
        AddResult(
            "result-race-lost",
            static () =>
                new()
                {
                    GameMode = GameModeType.RaceMode,
                    Reward = new()
                    {
                        ArenaKeys = 2,
                        Trophies = -7,
                        RewardsRacing = new() { Victory = 1, DailyBonus = 1 },
                    },
                }
        );
        AddResult("result-waves", static () => Waves(false));
        AddResult(
            "result-waves-won",
            static () =>
            {
                var place = ContextOf(GameModeType.WaveChallenge).SpecialEventParams;
                Player
                    .MetaGame.GetEventProgress(place.EventId)!
                    .AreaProgress.Insert(
                        0,
                        new()
                        {
                            Id = place.AreaId,
                            WaveChallenge = new() { HighestReachedWave = 20 },
                        }
                    );
                return Waves(true);
            }
        );
        AddResult(
            "result-mega-boss",
            static () =>
                new()
                {
                    GameMode = GameModeType.MegaBoss,
                    GameModeContext = ContextOf(GameModeType.MegaBoss),
                    MegaBossParams = new()
                    {
                        MegaBossId = Player.GameConfiguration.MegaBosses.MegaBossEvents[0].Id,
                        DamageDealt = 4200,
                        TotalDamageDealt = 15800,
                        HpAtStart = 9000,
                        ProgressType = GameProgressLocation.Event,
                    },
                    Reward = new() { MegaBossRewards = new() { PrizeWon = new() { Gold = 420 } } },
                }
        );

        AddResult(
            "result-team-lost",
            static () =>
                new()
                {
                    GameMode = GameModeType.Basic2V2,
                    GameplayResult = new() { RemainingHealthPercentage = 40 },
                }
        );
        AddResult(
            "result-event-level",
            static () =>
                new()
                {
                    GameMode = GameModeType.EventsModeLevel,
                    DidWin = true,
                    Reward = new()
                    {
                        CampaignRewards = new()
                        {
                            WinBonusScore = 1000,
                            HealthBonusScore = 320,
                            TimeBonusScore = 150,
                            ResurrectionPenaltyScore = -200,
                            TotalScore = 1270,
                            NewBestScore = true,
                        },
                    },
                }
        );
        AddResult(
            "result-bots",
            static () =>
                new()
                {
                    GameMode = GameModeType.BotBattleRaceMode,
                    DidWin = true,
                    Reward = new()
                    {
                        BotBattleRewards = new()
                        {
                            WinBonusScore = 1000,
                            TimeBonusScore = 150,
                            HealthBonusScore = 320,
                            TowerHealthBonusScore = 80,
                            DeathPenaltyScore = 100,
                            TotalScore = 1450,
                        },
                    },
                }
        );

        static void AddResult(string name, Func<GameResult> create) =>
            AppSamples.Add(name, () => BattleResultModal.Open().Setup(create()), Veteran);
    }

    private static GameResult Waves(bool didWin)
    {
        List<Prize> prizes = [new() { Gold = 40 }, new() { Gold = 60, EventCurrency = { new EventCurrencyStack { Count = 15 } } }];
        for (var wave = 3; didWin && wave <= 5; wave++)
            prizes.Add(new() { Gold = 20 * wave, EventCurrency = { new EventCurrencyStack { Count = 5 * wave } } });
        return new()
        {
            GameMode = GameModeType.WaveChallenge,
            DidWin = didWin,
            GameModeContext = ContextOf(GameModeType.WaveChallenge),
            WaveChallengeParams = new() { LastCleanedWave = prizes.Count },
            Reward = new() { WaveChallengeRewards = new() { PrizesWon = { prizes } } },
        };
    }

    private static GameModeContext ContextOf(GameModeType mode)
    {
        var running = Player.MetaGame.GetCurrentActiveSpecialEventMode()!;
        var area = running.AreaScheduler.First(area => area.GamePlay?.GameMode == mode);
        return new()
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = running.Id, AreaId = area.Id },
        };
    }
}
