/*
 * Plays a full campaign battle on a real map with five heroes and four spells. One test repeats it
 * with many seeds and expects the heroes to win each time. The other records the state after every
 * step, first without clients and then with one and two of them, and expects equal records. The
 * shared setup is built once per test and copied where the seed differs.
 */
using Brightoak.Content;
using Brightoak.Content.Maps;
using Google.Protobuf;
using Proto;
using static LevelPhase.Phase;
using static Proto.CharacterTypeId;

/// <summary>The whole battle with the real definitions: the starting five cross a real map.</summary>
public sealed class OldFordTests : BattleTest
{
    /// <summary>
    /// Bounds both loops at 6300 steps, so that a battle that never ends fails an assertion instead
    /// of hanging the run.
    /// </summary>
    private const int MaxSteps = 35 * 180;

    private readonly BattleSetup _setup;

    public OldFordTests()
    {
        GameContent.Register();
        DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        var map = ByteString.CopyFrom(MapPack.Pack(LevelMaps.Compile("meadow/old_ford")));
        _setup = new BattleSetup
        {
            Config = new GameplayConfig
            {
                Mode = GameplayConfig.Types.GameModeType.Campaign,
                DifficultyOfLevel = 1,
                LevelData = map,
            },
            Heroes = [Raebert, Adaline, Otho, Raol, Dagmyr],
            HeroLevel = 2,
            Spells = [SpellTypeId.Fireball, SpellTypeId.HealSingle, SpellTypeId.ArrowRain, SpellTypeId.ChainLightning],
        };
    }

    [Fact]
    public void TheHeroesWinWhateverTheSeed()
    {
        for (var seed = 1; seed <= 50; seed++)
        {
            Start(_setup with { Seed = seed });
            // Leaves the loop as soon as the phase changes; running out of steps ends it too, and
            // then the winner decides.
            for (var step = 0; step < MaxSteps && Battle.Phase == Running; step++)
                Battle.Step();
            Assert.True(Battle.Mode.WinningTeam == CombatMaths.TeamId.HeroesA, $"Seed {seed}:\n{Battle.DescribeState()}");
        }
    }

    [Fact]
    public void ClientsFollowTheBattleToItsEndWithoutChangingIt()
    {
        // Definitions are shared by all battles in the process, so they are described before and
        // after to show that no battle has altered them.
        var definitions = DescribeDefinitions();
        var alone = Record(0);
        foreach (var clients in (int[])[1, 2])
            Assert.Equal(alone, Record(clients));
        Assert.Equal(definitions, DescribeDefinitions());
    }

    private List<string> Record(int clientCount)
    {
        Start(_setup);
        // Only the second client is mirrored, so the run with two clients covers both kinds.
        var clients = Enumerable.Range(0, clientCount).Select(index => Battle.AddClient(mirrored: index == 1, wait: false)).ToList();
        var states = new List<string>();
        while (Battle.Phase != Done && states.Count < MaxSteps)
        {
            Battle.Step();
            states.Add(Battle.DescribeState());
        }
        // Gives the clients half a second more to receive the last phase before their history is
        // checked; these steps are not recorded.
        Battle.Run(0.5f);
        Assert.All(clients, static client => Assert.Equal([Running, Completed, Done], client.Phases));
        return states;
    }

    private static string DescribeDefinitions() =>
        Json.Write(CharacterAssets.NewCharacterAssets.Instance!.AllCharacterAssets.Select(static asset => asset.Def))
        + World.DumpGameModes();
}
