/*
 * Checks that screens show the right value in the right place, by giving the account recognisable
 * numbers and reading the labels back. The one test edits a veteran account on the server,
 * launches the client, and then visits the top bar, arena, battle results, match history,
 * leaderboard, player profile, dungeon and campaign in turn. Texts and Beside turn what is shown
 * into strings, and CloseModal clears a window before the next is opened. The later sections rely
 * on the values set at the beginning and on panels opened before them.
 */
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Player.Progress;
using PlayResult = Proto.MatchViewResult.Types.PlayResult;

/// <summary>What a player reads: each value has a number of its own, so that one in the wrong place is noticed.</summary>
public sealed class ReadingTests : CollectionTest
{
    [Fact]
    public void Each_value_stands_in_its_own_place()
    {
        // The server runs before the client so that the edits are in place when the client first
        // loads the account.
        StartServer(SampleAccount.Veteran);
        Server.Edit(static player =>
        {
            player.Inventory.Wallet.Gold = 101;
            player.Inventory.Wallet.Gems = 202;
            player.Inventory.Wallet.GearUpgradeMaterial = new()
            {
                Common = 303,
                Rare = 404,
                Epic = 505,
            };
            player.Inventory.Player.Trophies = 606;
            player.Inventory.Player.MaxTrophies = 707;
            player.Progress.ElementalDungeon.CompletedFloors = 1;
            player.Progress.Campaign.UnlockedLevelProgress.Add(
                new UnlockedLevelProgress
                {
                    LevelRef = CampaignTable.LevelRef(CampaignTable.SideArea, 0),
                    BestDifficultyCompleted = 3,
                    Scores = { 808, 909 },
                }
            );
        });
        // Moved on before the client starts, so ages measured by the server's clock, such as those
        // in the arena history, include these two hours.
        Server.Clock.Advance(TimeSpan.FromHours(2));
        Launch();
        WaitForMenu();
        Wait(1);

        var bar = MainMenuScene.Instance!.TopBar;
        // The hooks are listed in the order of the expected amounts, so two swapped currencies
        // fail even though both numbers are on screen.
        Assert.Equal(
            ["101", "202", "303", "404", "505"],
            new[] { bar.CurrencyHook, bar.GemsHook, bar.CommonGearMaterialHook, bar.RareGearMaterialHook, bar.EpicGearMaterialHook }.Select(
                static hook => hook.Get<TopBarBoxHook>()!.PrimaryText!.Text
            )
        );

        // Newest first: the sample account won a castle, then lost a race and won one.
        var arena = OpenPanel<ArenaModePanel>();
        // The highest count, 707, was set apart from the current 606 so that showing the wrong one
        // is noticed.
        Assert.Equal("606", Shown<PlayerNameAndTrophyCountTitleBar>(arena).Single().TrophiesValueText.Text);
        // The first text of a slot is its title. Two different titles show that the slots are not
        // filled from the same mode.
        Assert.Equal(2, arena.Slots.Select(static slot => Texts(slot)[0]).Distinct().Count());
        foreach (var slot in arena.Slots)
        {
            // The last button of a slot opens its description, whose title must match the slot it
            // was opened from.
            Click(Shown<ScalingButton>(slot)[^1]);
            Assert.Equal(Texts(slot)[0], WaitForModal<MessageBoxLargeModal>().TitleText.Text);
            CloseModal();
        }
        ArenaHistoryModal.Open().Setup(Player.PlayerId!, true);
        WaitForModal<ArenaHistoryModal>();
        WaitUntilIdle();
        // Single throws if a row shows no age or more than one, so each row is checked for exactly
        // one.
        Assert.Equal(
            ["Victory 3h 0m ago", "Defeat 7h 0m ago", "Victory 1d 8h ago"],
            Shown<ArenaHistoryMatchBar>().Select(static row => $"{Texts(row)[0]} {Texts(row).Single(static text => text.EndsWith(" ago"))}")
        );
        // Each row must name the player once and a computer opponent once, which catches a row
        // that shows the same side twice.
        Assert.All(
            Shown<ArenaHistoryMatchBar>(),
            static row =>
            {
                Assert.Single(Texts(row), Player.DisplayName);
                Assert.Single(Texts(row), static text => text.EndsWith("(CPU)"));
            }
        );
        CloseModal();

        // The parts add up to the total: 1000 + 200 + 150 + 130 - 40 = 1440. They all differ, so a
        // bonus beside the wrong caption breaks the joined text. The penalty is given as a
        // positive 40 and must be shown with a minus sign.
        BattleResultModal
            .Open()
            .Setup(
                new()
                {
                    GameMode = GameplayConfig.Types.GameModeType.BotBattleRaceMode,
                    Reward = new()
                    {
                        BotBattleRewards = new()
                        {
                            WinBonusScore = 1000,
                            TimeBonusScore = 200,
                            HealthBonusScore = 150,
                            TowerHealthBonusScore = 130,
                            DeathPenaltyScore = 40,
                            TotalScore = 1440,
                        },
                    },
                }
            );
        Assert.Contains(
            "Victory, 1000, Time bonus, 200, Health bonus, 150, Tower health left, 130, Hero deaths, -40,",
            string.Join(", ", Texts(WaitForModal<BattleResultModal>()))
        );
        CloseModal();

        // Waves are counted over all floors. The victory has already led to the next one.
        var running = Player.MetaGame.GetCurrentActiveSpecialEventMode()!;
        var area = running.AreaScheduler.First(static area => area.GamePlay?.GameMode == GameplayConfig.Types.GameModeType.WaveChallenge);
        // Progress is set by hand to wave 10, the number from which both results below work out
        // their wave numbers.
        Player.MetaGame.GetEventAreaProgress(running.Id, area.Id)!.WaveChallenge = new() { HighestReachedWave = 10 };
        // A win with 5 waves cleaned ends at wave 10, so its rows run from 10 - 5 + 1 = 6 to 10. A
        // loss with 1 cleaned counts on from 10: wave 11 was cleaned, and 12 is the one after it.
        foreach (var (didWin, cleaned, waves) in new[] { (true, 5, "6, 7, 8, 9, 10"), (false, 1, "11, 12") })
        {
            BattleResultModal
                .Open()
                .Setup(
                    new()
                    {
                        GameMode = GameplayConfig.Types.GameModeType.WaveChallenge,
                        GameModeContext = new()
                        {
                            ContextType = GameModeContextType.SpecialEventContext,
                            SpecialEventParams = new() { EventId = running.Id, AreaId = area.Id },
                        },
                        DidWin = didWin,
                        WaveChallengeParams = new() { LastCleanedWave = cleaned },
                        Reward = new(),
                    }
                );
            // The digit test drops captions that start with "Wave " but carry no number. The
            // number is then the second word of the row.
            var rows = Texts(WaitForModal<BattleResultModal>()).Where(static text => text.StartsWith("Wave ") && text.Any(char.IsDigit));
            Assert.Equal(waves, string.Join(", ", rows.Select(static row => row.Split(' ')[1])));
            CloseModal();
        }

        // The opponent may have either seat.
        PlayerInfo own = new() { PlayerId = Player.PlayerId, DisplayName = "Me" },
            rival = new() { PlayerId = "rival", DisplayName = "Rival" };
        // The player stands third in this list of four, so a bar that simply took the first two
        // entries would show the wrong names.
        var teamMatch = arena.Root.Widget<ArenaHistoryMatchBar>();
        teamMatch.Setup(
            new()
            {
                Players =
                {
                    new PlayerInfo { DisplayName = "Partner" },
                    rival,
                    own,
                    new PlayerInfo { DisplayName = "Fourth" },
                },
            },
            Player.PlayerId!
        );
        // Intersect keeps the order of the shown texts, so this also checks that the player's own
        // name comes before the rival's, and that the other two names are absent.
        Assert.Equal(["Me", "Rival"], Texts(teamMatch).Intersect(["Partner", "Rival", "Me", "Fourth"]));
        Destroy(teamMatch.Object);
        // Both seat orders describe the same match, so the screens must look the player up by id
        // and not by position.
        foreach (var seats in new[] { (own, rival), (rival, own) })
        {
            var search = MatchMakingModal.Open();
            search.SetAssignment(new() { Players = { seats.Item1, seats.Item2 } });
            Assert.Contains("Rival", Texts(search));
            CloseModal();

            var past = arena.Root.Widget<ArenaHistoryMatchBar>();
            // Results are matched to players by index and are therefore swapped along with the
            // seats. The player wins both times, so "Defeat" would mean that the other seat's
            // result was read.
            past.Setup(
                new()
                {
                    Players = { seats.Item1, seats.Item2 },
                    PlayResults =
                    {
                        new PlayResult { DidWin = seats.Item1 == own },
                        new PlayResult { DidWin = seats.Item2 == own },
                    },
                },
                Player.PlayerId!
            );
            Assert.Equal("Victory", Texts(past)[0]);
            Destroy(past.Object);
        }

        LeaderboardListModal.Open().Setup();
        WaitForModal<LeaderboardListModal>();
        WaitUntilIdle();
        // The last match's trophies.
        Assert.Contains(
            Shown<LeaderboardBoard>(),
            static row => Texts(row) is var texts && texts[texts.IndexOf("Your score") + 1] == "260"
        );
        CloseModal();

        InspectPlayerModal.Open().Setup("", "");
        WaitForModal<InspectPlayerModal>();
        WaitUntilIdle();
        // The expected counts come from the player's own inventory, so the check holds when the
        // sample account gains heroes or spells.
        Assert.Equal($"{Player.Inventory.Heroes.Count}", Beside("Heroes unlocked"));
        Assert.Equal($"{Player.Inventory.Spells.Count}", Beside("Spells unlocked"));
        CloseModal();

        // A floor pays double the first time.
        var floors = OpenPanel<ElementalDungeonPanel>().Floors;
        // One floor was set as completed, so the first shows its repeat reward of 2-3, while the
        // second still shows the doubled one: 6-8 is twice 3-4.
        Assert.Equal(["2-3", "6-8"], floors.Take(2).Select(static floor => Texts(floor).Single(static text => text.Contains('-'))));

        var world = OpenPanel<CampaignPanel>();
        // The side area's level was given the scores 808 and 909. Hard must pick the second, so
        // the difficulty is set before the area is prepared and the map opened.
        world.SetDifficulty(CampaignPanel.Difficulty.Hard);
        world.PreparePoiPanel(Player.MetaGame.GetAreaById(CampaignTable.SideArea)!);
        Assert.Contains("909", Texts(OpenPanel<MapPanel>()));
    }

    /// <summary>
    /// Texts come in the order in which Shown yields the labels, and the checks that use an index
    /// or a joined string depend on it.
    /// </summary>
    private static List<string> Texts(Component part) => [.. Shown<Label>(part).Select(static label => label.Text)];

    /// <summary>The text that shares a row with a caption.</summary>
    private static string Beside(string caption) =>
        Shown<Label>()
            .Single(label => label.Text == caption)
            .Transform.Parent!.Object.AllInChildren<Label>()
            .Single(label => label.Text != caption)
            .Text;

    /// <summary>
    /// Waits until no modal is open at all, so it suits a single open window; with another one
    /// beneath, the wait would not be met.
    /// </summary>
    private static void CloseModal()
    {
        Root.GetTopModal(true)!.Close();
        Until(static () => !Root.IsModalOpen());
    }
}
