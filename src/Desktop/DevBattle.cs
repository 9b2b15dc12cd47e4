using System.Collections;
using Proto;
using Proto.Api;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Desktop;

/// <summary>A battle that is entered directly, without a start call or a reward. It always runs on the embedded server, with bots in the other seats.</summary>
/// <param name="Level">A map's id; null for the mode's usual map.</param>
public sealed record DevBattle(GameModeType Mode, string? Level = null, int Seed = 1, bool AutoPlay = false)
{
    /// <summary>Swaps the player with the last bot. In most modes for several players that seat sees the world mirrored.</summary>
    public bool TakesLastSeat { get; init; }

    /// <summary>Joins the player's squad.</summary>
    public SquadChoice Squad { get; init; } = SquadChoice.Usual;

    private static Player Player => Init.Instance.Player;

    /// <summary>Logs in to a throw-away account and starts the battle from the main menu.</summary>
    public void Open(string account)
    {
        const string Sample = "battle";
        AppSamples.Add(Sample, Start, account);
        DevScenes.TryOpen(Sample);
    }

    /// <summary>Starts the battle in a game that is logged in.</summary>
    public void Start()
    {
        var config = SampleBattles.CreateConfig(Mode, Level, Seed, Player.GameConfiguration!);
        config.Dev = new() { DevMode = true };
        ClientLevelScene.LoadScene(
            new ClientLevelScene.StartArgs
            {
                GameplayConfig = config,
                ClientFlow = new GameModeClientFlow { GameplayConfig = config },
                ServerStartArgs = CreateSeats(config),
            }
        );
        if (AutoPlay)
            Init.Instance.Run(SwitchOnAutoPlay());
    }

    internal static object UntilReady() =>
        Wait.Until(static () => ClientLevelScene.FindCurrentClientScene()?.IsAsyncInitComplete() == SceneRoot.InitCompleteResult.Ready);

    private GameServerStartArgs CreateSeats(GameplayConfig config)
    {
        var args = GameServerStartArgs.CreateForGameplayConfig(GameplayConfig.CreateDummy());
        args.GameConfig = config;
        SampleBattles.FillSeats(args, Player.GameConfiguration!, Player.AppConfiguration);
        Squad.Join(args.Players[0], config, Player.GameConfiguration!);
        if (!TakesLastSeat)
            return args;
        (args.Players[0], args.Players[^1]) = (args.Players[^1], args.Players[0]);
        // The client logs in with the first seat's cookie, and the server passes over bots when it looks for its owner.
        args.Players[0].AuthCookie = args.Players[^1].AuthCookie;
        return args;
    }

    private static IEnumerator SwitchOnAutoPlay()
    {
        yield return UntilReady();
        var scene = ClientLevelScene.FindCurrentClientScene()!;
        if (scene.SetNewAutoPlayState(true))
            yield break;
        scene.LocalPlayer!.ClientUseBotInArena = true;
        scene.LocalPlayer.SetUpBotObjects();
    }
}
