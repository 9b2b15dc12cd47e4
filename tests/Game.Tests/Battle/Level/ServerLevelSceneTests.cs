/*
 * Covers what the server does around the fighting: waiting for clients, letting late ones in,
 * checking logins and squads, setting hero levels, pausing and recording. Tests start a battle
 * with Start, join clients with AddClient where they need them, and compare the server's state
 * with what the clients see. Start arguments and configuration normally go into the BattleSetup
 * before Start; the squad test instead edits them afterwards and calls FindSquadFault itself.
 */
using Google.Protobuf;
using Network;
using Proto;
using Proto.Config;
using static LevelPhase.Phase;

public sealed class ServerLevelSceneTests : BattleTest
{
    /// <summary>
    /// Shared by several tests, so none of them may change it.
    /// </summary>
    private static readonly GameplayConfig s_coop = new() { Mode = GameplayConfig.Types.GameModeType.CoopCampaign };

    [Fact]
    public void TheLevelWaitsForEveryHumanAndNobodyReportsForAnother()
    {
        Start(
            new BattleSetup
            {
                Config = s_coop,
                Players = 2,
                WaitForClients = true,
            }
        );
        var first = Battle.AddClient();
        // The first client sends a ready report carrying 1, the other player's number, and then
        // claims that everything is created. Neither message may start the level or make the
        // director ready.
        first.Registry.Director!.BuildCommand(DirectorGo.CmdReportClientState).WriteInt(1).Send();
        first.LevelGo!.BuildCommand(LevelGo.CmdServerCreatedAll).Send();
        Battle.Run(2);
        Assert.Equal((Starting, false), (Battle.Phase, first.Registry.Director.IsReady()));

        // Only the second player's own connection releases the level, for both clients.
        var second = Battle.AddClient();
        Battle.Run(1);
        Assert.All([first, second], static client => Assert.Equal(Running, client.Phases[^1]));
        // Each client must recognise its own player. For the second one that is the player of
        // HeroesB.
        Assert.Same(second.LocalPlayer, second.GameMode.GetPlayer(CombatMaths.TeamId.HeroesB));
    }

    [Fact]
    public void AClientThatJoinsLateSkipsTheCountdownAndSeesTheSameBattle()
    {
        Start();
        var early = Battle.AddClient();
        Battle.Run(8);
        // The foe appears only after the early client has been playing for eight seconds, and is
        // fought for four more before the late client joins. The late client must therefore
        // receive a battle already under way.
        var foe = Battle.Spawn(TestCharacters.Dummy, 600, 550, LevelData.AiMode.Coma);
        Battle.Run(4);
        var late = Battle.AddClient();
        Battle.Run(0.5f);

        // Running is the only phase the late client ever sees, so no countdown was replayed for
        // it.
        Assert.Equal([Running], late.Phases);
        Assert.Equal((false, true), (early.Registry.Director!.ClientLateJoined, late.Registry.Director!.ClientLateJoined));
        // The lower bound matters: equal hitpoints below would prove little if the foe were
        // already dead.
        Assert.InRange(late.Find(foe)!.Hitpoints, 1, 900);
        Assert.Equal(early.Find(foe)!.Hitpoints, late.Find(foe)!.Hitpoints);
        Assert.Equal(Battle.Mode.Timers.GameModeRunningTime, late.GameMode.Timers.ClientGameModeTimer!.Value, 0.5f);
    }

    /// <summary>
    /// An empty squad and a None slot are accepted. A character that is not a configured hero, an
    /// undefined id, and even one unknown spell are each refused.
    /// </summary>
    [Theory]
    [InlineData(true, new CharacterTypeId[0], 0)]
    [InlineData(true, new[] { TestCharacters.Hero, CharacterTypeId.None }, 0)]
    [InlineData(false, new[] { TestCharacters.Hero, TestCharacters.Dummy }, 0)]
    [InlineData(false, new[] { (CharacterTypeId)123456 }, 0)]
    [InlineData(false, new[] { TestCharacters.Hero }, 1)]
    [InlineData(false, new[] { TestCharacters.Hero }, 16)]
    public void OnlySquadsOfHeroesAndSpellsAreAccepted(bool isAccepted, CharacterTypeId[] heroes, int unknownSpells)
    {
        Start();
        // Only this character is configured as a hero, which is why the Dummy is refused although
        // battles can spawn it.
        Battle.Server.GameConfiguration.Heroes = new() { Heroes_ = { new Hero { Id = TestCharacters.Hero } } };
        var squad = Battle.Player.StartArgs!.Progress.LoadoutsById[(int)LoadoutId.CampaignEasy];
        // Clears the default heroes first, so the verdict depends on the case's list alone.
        squad.Heroes.Clear();
        squad.Heroes.Add(heroes);
        squad.SpellIds.Add(Enumerable.Repeat((SpellTypeId)123456, unknownSpells));

        Assert.Equal(isAccepted, Battle.Server.FindSquadFault() is null);
    }

    /// <summary>
    /// Client numbers follow the player's index. The cookie of player 1 is refused because that
    /// player is a bot, and a mere prefix of a cookie does not match.
    /// </summary>
    [Theory]
    [InlineData("cookie0", 0)]
    [InlineData("cookie1", -1)]
    [InlineData("cookie", -1)]
    [InlineData("", -1)]
    public void OnlyAHumansCookieLogsIn(string cookie, int expected)
    {
        Start(
            new BattleSetup
            {
                Config = s_coop,
                Players = 2,
                EditStartArgs = static args =>
                {
                    args.Players[0].Geohash = "u4pruy";
                    args.Players[1].IsBot = true;
                },
            }
        );
        string id = "",
            name = "",
            country = "",
            geohash = "";
        Assert.Equal(
            (ClientId)expected,
            Battle.Server.OnClientConnected(System.Text.Encoding.UTF8.GetBytes(cookie), ref id, ref name, ref country, ref geohash)
        );
        // Only the first three characters of the stored geohash are handed out: "u4pruy" becomes
        // "u4p".
        Assert.Equal(expected == 0 ? "u4p" : "", geohash);
    }

    [Fact]
    public void AFixedLoadoutsLevelsGoBySlotAndGainFromRarityElementAndBoost()
    {
        Start(
            new BattleSetup
            {
                Config = new()
                {
                    Mode = GameplayConfig.Types.GameModeType.Campaign,
                    ElementalEnhancement = new() { StrongPresence = { ElementalType.Fire }, SuperiorPresence = { ElementalType.Fire } },
                },
                Configuration = new()
                {
                    Heroes = new()
                    {
                        Heroes_ =
                        {
                            new Hero
                            {
                                // Only the Ranged hero has an entry here, so the hero in the first
                                // slot gains nothing from rarity or element.
                                Id = TestCharacters.Ranged,
                                Rarity = Rarity.Epic,
                                ElementalType = ElementalType.Fire,
                            },
                        },
                    },
                },
                LevelConfig =
                    $$"""{ "FixedLoadout": { "Heroes": ["{{TestCharacters.Hero}}", "None", "{{TestCharacters.Ranged}}"], "HeroLevels": [5, 6, 7] } }""",
                EditStartArgs = static args =>
                {
                    // The first boost ran out an hour ago and is worth 50 levels; the second is
                    // valid for another hour and worth 3. Counting the expired one would be
                    // obvious in the result.
                    foreach (var seconds in new[] { -3600, 3600 })
                        args.Players[0]
                            .Inventory.UnlockHeroBoosts.Add(
                                new Proto.Player.Inventory.Types.UnlockHeroBoost
                                {
                                    HeroId = TestCharacters.Hero,
                                    LevelsBoosted = seconds > 0 ? 3 : 50,
                                    ExpireAt = MathTools.GetUnixTime() + seconds,
                                }
                            );
                },
            }
        );
        // The None slot uses up level 6, so the second hero starts from 7, not 6. The first gains
        // 3 from its boost and reaches 8; the second gains 4 and 6 from its rarity and element and
        // reaches 17.
        Assert.Equal([5 + 3, 7 + 4 + 6], Battle.Heroes.Select(static hero => hero.Level));
    }

    [Fact]
    public void AnOpenModalFreezesTheBattleButKeepsTheConnection()
    {
        var app = TestRoot.Make();
        Start();
        var client = Battle.AddClient();
        var modal = MessageBoxSmallModal.Open();
        Battle.Run(1);
        var frozenAt = Battle.Mode.Timers.GameModeRunningTime;
        // A connection that lapsed during these forty frozen seconds would show up in the state or
        // the reconnect count checked at the end.
        Battle.Run(40);
        Assert.Equal((LevelGo.PauseMode.HardPause, frozenAt), (Battle.Level.CurrentPauseMode, Battle.Mode.Timers.GameModeRunningTime));

        modal.Close();
        // Waits until the app no longer reports a modal, because the clock may only be expected to
        // move after that.
        Until(() => !app.IsModalOpen());
        Battle.Run(1);
        Assert.True(Battle.Mode.Timers.GameModeRunningTime > frozenAt);
        Assert.Equal((ClientEndpoint.ConnectState.CONNECTED, 0), (client.Endpoint.State, client.Endpoint.RTTStats.Reconnects));
    }

    [Fact]
    public void ARecordingsHeaderHoldsNoCookies()
    {
        var path = Path.Combine(App.DataFolder, "battle.rec");
        Start().Server.RecordPlayback(path);
        Battle.Run(1);
        // Ends the battle, and the recording with it, before the file is opened for reading.
        Battle.Dispose();

        var reader = new PlaybackFileReader(path, ClientId.Nobody);
        reader.Update();
        var player = Assert.Single(reader.GetMeta()!.StartArgs.Players);
        Assert.Equal(("tester0", ByteString.Empty), (player.PlayerId, player.AuthCookie));
    }
}
