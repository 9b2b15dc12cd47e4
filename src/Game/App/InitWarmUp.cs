using System.Text.Json;
using Brightoak.Saving;
using Google.Protobuf;
using Proto;

namespace Brightoak;

/// <summary>
/// Does once what the root does when it wakes, but with nothing in it, so that the runtime has loaded and compiled the code by then. Has no
/// effect, so it may run on any thread, while the window opens.
/// </summary>
public static class InitWarmUp
{
    public static void Run()
    {
        var save = new SaveGame();
        save.SetDefaults();
        save.HintLastShownAt["hint"] = 1;
        _ = SaveGame.Parser.ParseFrom(save.Clone().ToByteArray());
        _ = JsonSerializer.Deserialize<CredentialStore.Entry>(JsonSerializer.SerializeToUtf8Bytes(CredentialStore.Entry.Empty));
        _ = GameModeList.Shared;
        _ = new Vantor.Ads(new Vantor.Session(Settings.GetVantorParameters(null)));
    }
}
