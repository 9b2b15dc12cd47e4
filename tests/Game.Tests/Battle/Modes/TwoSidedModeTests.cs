/*
 * Checks the modes in which two sides of players meet: two duels of squads, a race and the siege
 * of a castle. StartMode starts any of them with one shared rule set and lets LayOut arrange the
 * map, so the tests can rely on fixed lanes, building names and crews. Most tests then concede,
 * kill or ask the server's mode a question and compare the winner or team it gives. Sides of two
 * are written as combined TeamId flags.
 */
using LevelData;
using static CombatMaths;
using static CombatMaths.TeamId;
using static Proto.GameplayConfig.Types.GameModeType;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using Reason = GameOverProperties.ReasonType;

public sealed class TwoSidedModeTests : ModeTest
{
    /// <summary>
    /// The castle's first wave comes after two seconds. The second phase sends three characters
    /// instead of one, which is how the tests tell the phases apart.
    /// </summary>
    private const string Rules = """
        { "RaceMode": { "BaseTag": "base" },
          "CastleConquestLevelDef": { "InitialSpawnerDelay": 2,
            "Phases": [{ "SpawnerDelay": 5, "SpawnedCharacter": "Golem" }, { "SpawnerDelay": 5, "SpawnedCharacter": "Golem", "SpawnedCount": 3 }] },
          "TeamEscalationSetups": [{ "EffectType": "SpawnCharacter", "SpawnedCharacter": "Goblin", "TargetCount": 2 }] }
        """;

    /// <summary>
    /// In Basic2V2 the sides are A with B and C with D, so one player who concedes loses the game
    /// for the partner too.
    /// </summary>
    [Theory]
    [InlineData(MeetInTheMiddle, HeroesA, HeroesB)]
    [InlineData(Basic2V2, HeroesC, HeroesA | HeroesB)]
    [InlineData(Basic2V2, HeroesB, HeroesC | HeroesD)]
    [InlineData(RaceMode, HeroesB, HeroesA)]
    [InlineData(CastleConquest, HeroesA, HeroesB)]
    public void TheOtherSideWinsWhenAPlayerConcedes(GameModeType mode, TeamId quitter, TeamId winner)
    {
        StartMode(mode).Mode.ConcedeDefeat(quitter);
        Assert.Equal((winner, Reason.Aborted), (Battle.Mode.WinningTeam, Battle.Mode.GameOverProperties!.Reason));
    }

    [Theory]
    [InlineData(RaceMode, true)]
    [InlineData(CastleConquest, true)]
    [InlineData(Basic2V2, false)]
    [InlineData(MeetInTheMiddle, false)]
    public void AnIdlePlayerForfeitsOnlyTheAssaultOfABase(GameModeType mode, bool forfeits)
    {
        StartMode(mode).Mode.OnInactivityForfeit(HeroesB);
        Assert.Equal(forfeits, Battle.Mode.IsGameOver);
        if (!forfeits)
            return;
        // By now the ending has begun, and the heroes handed over to the mini-cut must be those of
        // the winner alone.
        Battle.Run(0.5f);
        Assert.Equal(
            [HeroesA],
            Registry
                .GetAllHeroes()
                .Where(static hero => hero.CurrentBrain?.Id == CharacterGo.BrainId.MiniCutActor)
                .Select(static hero => hero.Team)
        );
        Until(() => Battle.Phase == LevelPhase.Phase.Done);
        Assert.Equal((HeroesA, Reason.Forfeited), (Battle.Mode.WinningTeam, Battle.Mode.GameOverProperties!.Reason));
    }

    [Theory]
    [InlineData(MeetInTheMiddle, HeroesB)]
    [InlineData(Basic2V2, HeroesC | HeroesD)]
    [InlineData(RaceMode, HeroesA)]
    [InlineData(CastleConquest, HeroesB)]
    public void ATieHasAFixedWinner(GameModeType mode, TeamId winner)
    {
        StartMode(mode);
        // Everybody dies before the mode is stepped again, so it finds both sides beaten at once
        // and has to settle on the winner given in the row.
        Kill(Registry.AllCharacters);

        Assert.Equal(winner, Battle.Mode.WinningTeam);
    }

    [Fact]
    public void HeroesFaceTheirGoalBeforeTheStart()
    {
        StartMode(RaceMode);
        // 90 degrees points towards larger y: the squads spawn around 400 and the bases stand at
        // 2500.
        Assert.All(Registry.GetAllHeroes(), static hero => Assert.Equal(90, hero.ServerAngle));
    }

    [Fact]
    public void ASideOfTwoPlaysOnWhileOneOfItsSquadsLives()
    {
        StartMode(Basic2V2);
        // One squad of each side falls, which leaves B and C. When C falls too, its side has
        // nobody left.
        Kill(Registry.GetAllHeroes().Where(static hero => hero.Team is HeroesA or HeroesD));
        Assert.False(Battle.Mode.IsGameOver);

        Kill(Registry.GetAllHeroes().Where(static hero => hero.Team is HeroesC));
        Assert.Equal(HeroesA | HeroesB, Battle.Mode.WinningTeam);
    }

    [Fact]
    public void ACastleFallsOnlyAfterItsTowers_WhoseLossStrengthensTheAttackersMinions()
    {
        // The first wave is due at two seconds, so there is no minion at 1.8 and one at 2.2.
        StartMode(CastleConquest, playerLevel: 17).Run(1.8f);
        var castle = Named("base2");
        Assert.Equal((7, 7), (castle.Level, Named("tower2").Level));
        Assert.Empty(Minions(EnemiesA));
        Battle.Run(0.4f);
        Assert.Equal(6, Assert.Single(Minions(EnemiesA)).Level);

        // Tower and outpost both shield the castle. It stays shielded after the first loss and
        // opens after the second, while the other side's castle keeps its shield.
        Kill(Named("tower2"));
        Assert.True(IsShielded(castle));
        Kill(Named("outpost2"));
        Assert.Equal((false, true), (IsShielded(castle), IsShielded(Named("base1"))));
        Battle.Run(5);
        // The attackers go from one minion to 1 + 3 = 4, because the towers they destroyed moved
        // them on to the second phase. The other side is still in the first and has 1 + 1 = 2.
        Assert.Equal((4, 2), (Minions(EnemiesA).Count, Minions(EnemiesB).Count));
        Assert.All(Minions(EnemiesA), minion => Assert.Equal(castle.Position, minion.GetLevelTarget()));
        Assert.All(Minions(EnemiesB), minion => Assert.Equal(Named("base1").Position, minion.GetLevelTarget()));

        castle.Hurt(1);
        Battle.Step();
        Kill(castle);
        var (won, lost) = (Battle.Server.GetCachedGameResult(HeroesA)!, Battle.Server.GetCachedGameResult(HeroesB)!);
        Assert.Equal((true, false), (won.DidWin, lost.DidWin));
        Assert.Equal(
            new()
            {
                OppTowerDestroyed = true,
                OppCastleDestroyed = true,
                FirstBloodCastle = true,
                PctOwnTowerHealthLeft = 100,
                PctOwnCastleHealthLeft = 100,
            },
            won.ParamsCastleConquest
        );
        // The loser destroyed nothing and has no building health left, so its result equals an
        // empty message.
        Assert.Equal(new(), lost.ParamsCastleConquest);

        static bool IsShielded(CharacterGo building) => building.PriorityType == CharacterDef.PriorityType.None;

        // Buildings placed on the map have an instance name and spawned minions have none, which
        // keeps the castles and towers out of the count.
        List<CharacterGo> Minions(TeamId team) => LivingEnemies.FindAll(c => c.Team == team && c.InstanceName == "");
    }

    [Fact]
    public void EverySecondFallenHeroEarnsTheOtherSideAMinion()
    {
        StartMode(CastleConquest, heroes: 3);
        var victims = Registry.GetAllHeroes().Where(static hero => hero.Team == HeroesB).ToList();

        // Each side loses one hero here. The tower does not count as a fallen hero, so neither
        // side has reached the two that a reward needs.
        Kill(victims[0], Battle.Hero, Named("tower2"));
        Assert.Empty(Rewards());
        Kill(victims[1], victims[2]);
        // HeroesB has now lost three heroes. The second earned a minion for the other side, and
        // the third is one short of the next.
        Assert.Equal([EnemiesA], Rewards());

        IEnumerable<TeamId> Rewards() => LivingEnemies.Where(static c => c.TypeId == TestCharacters.Melee).Select(static c => c.Team);
    }

    [Fact]
    public void ARivalWhoComesBackIsSeenAgain()
    {
        StartMode(CastleConquest);
        var rival = Registry.GetAllHeroes().Single(static hero => hero.Team == HeroesB);
        var seen = Battle.Player.Squad.TargetSharing;
        // The second pass is the real check: after a death and a revival the same rival must be
        // accepted as seen once more.
        foreach (var _ in (int[])[1, 2])
        {
            seen.AddSeenTarget(rival);
            Assert.Equal([rival], seen.SeenTargets);
            Kill(rival);
            Battle.Run(1);
            Assert.False(seen.HasAnySeenTargets);
            rival.Revive(rival.Position, true);
        }
    }

    [Theory]
    [InlineData(HeroesA, 300)]
    [InlineData(HeroesB, 900)]
    public void AFallenRacerComesBackBehindTheirSquad(TeamId team, float lane)
    {
        StartMode(RaceMode).Run(6);
        var squad = Battle.Mode.GetPlayer(team)!.Squad;
        var position = Vec2.Zero;
        Battle.Mode.PickRandomRespawnPoint(team, position, ref position);
        Assert.Equal((lane, squad.SquadBackY - 300), (position.x, position.y));
    }

    /// <summary>
    /// Lane 300 belongs to HeroesA and lane 900 to HeroesB. On their own track summons join the
    /// usual enemy team of their side; on the rival's they get a team of their own, F for A and E
    /// for B. A summoner who is already an enemy keeps its team.
    /// </summary>
    [Theory]
    [InlineData(SpellsA, 300, EnemiesA)]
    [InlineData(SpellsA, 900, EnemiesF)]
    [InlineData(HeroesB, 300, EnemiesE)]
    [InlineData(SpellsB, 5000, EnemiesB)]
    [InlineData(EnemiesC, 900, EnemiesC)]
    public void ASummonInARaceFightsAgainstWhoeverElseRunsThatTrack(TeamId summoner, float x, TeamId team) =>
        Assert.Equal(team, StartMode(RaceMode).Mode.CalculateSummonTeam(summoner, new Vec2(x, 1500)));

    [Theory]
    [InlineData(HeroesA, EnemiesF, CharacterGo.UiOwnerAttitude.Friendly)]
    [InlineData(HeroesA, EnemiesE, CharacterGo.UiOwnerAttitude.Hostile)]
    [InlineData(HeroesB, EnemiesE, CharacterGo.UiOwnerAttitude.Friendly)]
    [InlineData(HeroesB, EnemiesF, CharacterGo.UiOwnerAttitude.Hostile)]
    public void ARacersSummonsAreFriendsOnTheRivalsTrackToo(TeamId viewer, TeamId summons, CharacterGo.UiOwnerAttitude attitude) =>
        Assert.Equal(attitude, StartMode(RaceMode).Mode.GetTeamUiAttitude(viewer, summons));

    [Fact]
    public void APlayerTellsTheirOwnSquadFromAPartnersAndFromOpponents()
    {
        StartMode(Basic2V2);
        var client = Battle.AddClient();
        Battle.Run(1);
        // Ordering by team puts the viewer's squad first, then the partner's, then the two
        // opposing squads, which fixes the order of the expected colours.
        var colors = client.Registry.GetAllHeroes().OrderBy(static hero => hero.Team).Select(SideColors.Of);
        Assert.Equal([SideColors.Own, SideColors.Partner, SideColors.Opponent, SideColors.Opponent], colors);
        Assert.Equal(CharacterGo.UiOwnerAttitude.Friendly, Battle.Mode.GetTeamUiAttitude(HeroesA, EnemiesB));
    }

    [Fact]
    public void EachRacerAimsIntoTheirOwnLane() =>
        Assert.Equal(
            [(HeroesA, 0), (HeroesB, 1)],
            StartMode(RaceMode).Server.Registry.AllPlayers.Select(player => (player.Team, Battle.Mode.GetValidInteractionAreaId(player)))
        );

    /// <summary>
    /// The other modes take one player a side, while Basic2V2 needs four. The player level is
    /// written into the start arguments because the castle test reads building and minion levels
    /// that follow from it.
    /// </summary>
    private TestBattle StartMode(GameModeType mode, int playerLevel = 4, int heroes = 1) =>
        Start(
            new BattleSetup
            {
                Config = ConfigOf(mode),
                Players = mode == Basic2V2 ? 4 : 2,
                Heroes = [.. Enumerable.Repeat(TestCharacters.Hero, heroes)],
                LevelConfig = Rules,
                EditStartArgs = args => args.Players.ToList().ForEach(player => player.Inventory.Player.Level = playerLevel),
                EditMap = map => LayOut(map, mode),
            }
        );

    /// <summary>The first crew on the left and the second on the right; in a race a wall parts them.</summary>
    private static void LayOut(Map map, GameModeType mode)
    {
        foreach (var (index, team) in map.teamSpawnInfo.Index())
        {
            // Even indices go left and odd ones right. The integer division puts the first pair at
            // y 400 and the next at 2400, so in Basic2V2 the two sides start at opposite ends.
            var x = index % 2 == 0 ? 300 : 900;
            team.Crew = AiCrew.PlayerCrew1 + index;
            team.SpawnArea = RectangleTrs.FromRaw(new Vec2(x, 400 + index / 2 * 2000), Vec2.Up, new Vec2(300, 300));
            if (mode == RaceMode)
                team.DestinationArea = new Rect(x - 100, 2400, 200, 200);
            // The names built from the index, such as "base2" for the second crew, are what the
            // tests look up. The "base" tag is the one the race's rules ask for.
            if (mode is RaceMode or CastleConquest)
                map.entities.Add(Place($"base{index + 1}", x, 2500, team.Crew, "base,castle"));
            if (mode == CastleConquest)
                map.entities.AddRange([
                    Place($"tower{index + 1}", x, 2000, team.Crew, "tower"),
                    Place($"outpost{index + 1}", x, 1600, team.Crew, "tower"),
                ]);
        }
        var width = map.tileSize.x * Map.CollisionScale;
        // The collision map is one flat array of rows. Starting in the middle of the first row and
        // adding a whole width blocks the same column in every row: with a width of 10, cells 5,
        // 15, 25 and so on. Outside a race the condition fails at once and no wall is built.
        for (var cell = width / 2; mode == RaceMode && cell < map.collisionMap.Length; cell += width)
            map.collisionMap[cell] = true;
    }
}
