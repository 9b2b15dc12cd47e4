using LoginError = Proto.Api.Session.LoginResponse.Types.LoginError;
using PickDocument = Proto.Api.Session.LoginRequest.Types.PickDocument;

namespace Brightoak.Server.Tests;

public class LoginTests : ServerTest
{
    private const string Password = "an acorn a day";

    [Fact]
    public void AnUnknownGuestKeepsItsIdAndGetsOnlyWhatItLacks()
    {
        var request = new LoginRequest
        {
            GuestId = "mine",
            GuestAuthCode = "secret",
            UtcOffset = 20 * GameCalendar.Hour,
        };

        var first = TestClient.LogIn(Server, request);
        request.UtcOffset = 0;
        request.GameCfgDigest = Server.Server.Realm.Published.Digest;
        request.MapPakDigest = ByteString.CopyFrom(System.Security.Cryptography.SHA1.HashData(GameWorld.Authored.MapPack));
        var second = TestClient.LogIn(Server, request);

        Assert.All(
            [first, second],
            login => Assert.Equal(("mine", first.PlinxUid, 14 * GameCalendar.Hour), (login.GuestId, login.PlinxUid, login.UtcOffset))
        );
        Assert.Equal((23, 9, 1), (first.Progress.LoadoutsById.Count, first.SavedLoadouts.Count, first.InboxItemCount));
        Assert.True(first.GameConfigurationBytes.Length > 0 && first.MapPakUrl != "");
        Assert.True(second.GameConfigurationBytes.Length == 0 && second.MapPakUrl == "");
    }

    [Theory]
    [InlineData(PickDocument.PickGuest)]
    [InlineData(PickDocument.PickGameservice)]
    public void ANameTakesOverItsGuestAndASecondGuestHasToPick(PickDocument pick)
    {
        var (first, second) = (TestClient.LogIn(Server, new()), TestClient.LogIn(Server, new()));

        Assert.Equal(first.PlinxUid, Named(first).PlinxUid);
        Assert.Equal(LoginError.ErrAuthFailed, Named(second, pick, "guessed").Error);
        Assert.Equal(LoginError.ErrMultiplePlayerDocuments, Named(second).Error);

        var picked = pick == PickDocument.PickGuest ? second : first;
        Assert.Equal(picked.PlinxUid, Named(second, pick).PlinxUid);
        Assert.Equal(picked.PlinxUid, Named(new()).PlinxUid);
        Assert.All(
            Directory.GetFiles(Server.Server.Realm.Options.DataFolder),
            file => Assert.DoesNotContain(Password, ReadOpenFile(file), StringComparison.Ordinal)
        );
    }

    private LoginResponse Named(LoginResponse guest, PickDocument pick = default, string password = Password) =>
        TestClient.LogIn(
            Server,
            new()
            {
                GameserviceId = "Robin",
                AuthCode = password,
                GuestId = guest.GuestId,
                GuestAuthCode = guest.GuestAuthCode,
                PickDocument = pick,
            }
        );
}
