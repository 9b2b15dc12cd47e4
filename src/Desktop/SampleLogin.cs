using Brightoak.Server;
using Proto;

namespace Brightoak.Desktop;

/// <summary>Lets the game log in to the account of a sample server.</summary>
internal static class SampleLogin
{
    /// <summary>Points the game at the server and its account, and runs it on the server's clock. Call it before the root wakes.</summary>
    public static void Use(SampleServer server)
    {
        Settings.DefaultServerUrl = server.Url;
        MathTools.TimeProvider = server.Clock;
        UseAccount(server);
    }

    public static void UseAccount(SampleServer server)
    {
        var save = SaveGame.Load();
        save.GuestId = server.GuestId;
        save.GuestAuthCode = server.GuestAuthCode;
    }
}
