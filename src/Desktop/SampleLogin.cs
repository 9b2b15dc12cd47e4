using Brightoak.Content.Configuration;
using Brightoak.Server;
using Proto;

namespace Brightoak.Desktop;

/// <summary>Lets the game log in to a sample account on a temporary server.</summary>
[Feature]
internal static class SampleLogin
{
    public static void Register() => AppSamples.PrepareAccount = StartThrowAwayServer;

    /// <summary>Points the game at the server, its clock and its sample account. Call it before the root wakes.</summary>
    public static void Use(SampleServer server)
    {
        Settings.DefaultServerUrl = server.Url;
        MathTools.TimeProvider = server.Clock;
        var save = SaveGame.Load();
        save.GuestId = server.GuestId;
        save.GuestAuthCode = server.GuestAuthCode;
    }

    private static void StartThrowAwayServer(string account)
    {
        // A folder of its own, so that a sample never overwrites the player's save game.
        var data = Directory.CreateTempSubdirectory("brightoak-sample-");
        App.DataFolder = data.FullName;
        var server = SampleServer.Start(GameWorld.Authored, Enum.Parse<SampleAccount>(account));
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            server.Dispose();
            data.Delete(true);
        };
        Use(server);
    }
}
