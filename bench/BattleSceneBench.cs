/*
 * Times one engine step of the full game while it plays a campaign battle. Setup boots the engine,
 * content and an embedded server, opens the battle and steps until the client scene exists;
 * AddCrowd then waits for that scene to be ready and fills the server's side, and 700 further
 * frames let the fight develop. Cleanup takes it all down again.
 */
using BenchmarkDotNet.Attributes;
using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using Brightoak.Server;
using LevelData;

namespace Brightoak.Bench;

/// <summary>One frame of a real battle in the whole game: embedded server, client, effects and HUD, up to the graphics driver.</summary>
[MemoryDiagnoser]
public class BattleSceneBench
{
    private const int PerRow = 10;

    private SampleServer _server = null!;

    [Params(100)]
    public int Characters { get; set; }

    [GlobalSetup]
    public void Setup()
    {
        EngineHost.Reset();
        EngineHost.Start(
            new SteppedClock(),
            new NoInput(),
            new NoRenderDevice { IsVisible = true },
            new FixedTextShaper(),
            new NoImageCodec(),
            new SilentOutput()
        );
        App.DataFolder = Directory.CreateTempSubdirectory("brightoak-bench-").FullName;
        GameBootstrap.Register();
        _server = SampleServer.Start(GameWorld.Authored, SampleAccount.MidGame);
        AppSamples.PrepareAccount = _ => SampleLogin.Use(_server);
        Session.SessionClient.Transport = new BlockingTransport();
        new DevBattle(Proto.GameplayConfig.Types.GameModeType.Campaign, "intro/a").Open(nameof(SampleAccount.MidGame));
        // Nothing else advances the host here, so the loop has to step it. AddCrowd relies on the
        // scene and uses it without a null check.
        while (ClientLevelScene.FindCurrentClientScene() is null)
            EngineHost.Step();

        AddCrowd(Characters, EngineHost.Step);
        EngineHost.RunFrames(20 * 35);
    }

    [GlobalCleanup]
    public void Cleanup()
    {
        // The path is kept for the end: the folder is deleted only after the host is reset and the
        // server disposed.
        var data = App.DataFolder;
        EngineHost.Reset();
        _server.Dispose();
        Directory.Delete(data, true);
    }

    [Benchmark]
    public void Frame() => EngineHost.Step();

    /// <summary>Lets a battle that has begun to load finish loading, and fills it up with goblins on both sides.</summary>
    internal static void AddCrowd(int characters, Action step)
    {
        // Nobody may die, or the crowd would thin out while it is measured.
        foreach (var asset in CharacterAssets.NewCharacterAssets.Instance!.AllCharacterAssets)
            asset.Def.Health = 10_000_000;
        while (ClientLevelScene.FindCurrentClientScene()!.IsAsyncInitComplete() != SceneRoot.InitCompleteResult.Ready)
            step();

        var battle = ServerLevelScene.Instance!;
        var center = battle.Registry.AllPlayers[0].Squad.SquadCenterPosition;
        // Counting starts at the characters already present, so the parameter is a total; a battle
        // that has as many gets none.
        for (var i = battle.Registry.AllCharacters.Count; i < characters; i++)
        {
            // Index 53 gives row 5, column 3: a Goblin at 90 left of the squad and 350 above its
            // y, outside the player's crew. Rows 0 to 4, indices below 50, are on the player's
            // side.
            var (row, column) = Math.DivRem(i, PerRow);
            var entity = new Entity
            {
                type = i % 3 == 0 ? "GoblinSpearThrower" : "Goblin",
                x = center.x - 270 + column * 60,
                y = center.y + row * 70,
                mode = AiMode.Seek,
                crew = row < 5 ? AiCrew.PlayerCrew1 : AiCrew.None,
                level = 1,
            };
            battle.LevelGo!.SpawnEnemy(entity, true, null);
        }
    }
}
