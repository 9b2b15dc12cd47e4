using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;

/// <summary>The program as <c>--server</c> runs it.</summary>
public sealed class ServerProcessTests : GameTest
{
    private const int Purchases = 200;
    private const int Gems = 100_000;

    private readonly HttpClient _http = new(new SocketsHttpHandler { UseCookies = false, UseProxy = false });
    private Process? _process;
    private string _url = "";
    private string _cookie = "";

    public override void Dispose()
    {
        _process?.Kill();
        _process?.WaitForExit();
        _http.Dispose();
        base.Dispose();
    }

    [Fact]
    public void KillingTheServerDuringPurchasesLosesNeitherPriceNorGoods()
    {
        var guest = CreateRichAccount();
        var random = new Random(1);
        var login = StartAndLogIn(guest);
        var product = login.ShopInventory.ProductsV2.First(static product =>
            product is { GemPrice: > 0, MaxProductStock: 0, Prize.Gold: > 0 }
        );
        var gold = login.Inventory.Wallet.Gold;

        for (var bought = 0; bought < Purchases; )
        {
            var confirmed = bought + BuyUntilKilled(product, random.Next(40, 80));
            var wallet = StartAndLogIn(guest).Inventory.Wallet;

            // The call that was cut off may have been stored.
            bought = (Gems - wallet.Gems) / product.GemPrice;
            Assert.InRange(bought, confirmed, confirmed + 1);
            Assert.Equal((Gems - bought * product.GemPrice, gold + bought * product.Prize.Gold), (wallet.Gems, wallet.Gold));
        }
    }

    private static SampleServer.Guest CreateRichAccount()
    {
        using var server = LocalServer.Start(new(GameWorld.Authored, Path.Combine(App.DataFolder, "server")));
        var guest = SampleAccounts.Create(server, SampleAccount.MidGame);
        server.Realm.Transact(() => server.Realm.Player(guest.PlayerId).Wallet.Gems = Gems);
        return guest;
    }

    private LoginResponse StartAndLogIn(SampleServer.Guest guest)
    {
        var address = $"127.0.0.1:{LoopbackPort.Free()}";
        _url = "http://" + address;
        _process = Process.Start(
            new ProcessStartInfo(
                Path.Combine(AppContext.BaseDirectory, "Brightoak"),
                ["--server", "--listen", address, "--data", App.DataFolder]
            )
            {
                RedirectStandardOutput = true,
            }
        )!;
        Assert.Contains(_url, _process.StandardOutput.ReadLine());

        var login = Call("login", new LoginRequest { GuestId = guest.GuestId, GuestAuthCode = guest.AuthCode }, LoginResponse.Parser);
        _cookie = login.Cookie;
        return login;
    }

    /// <summary>Returns how many purchases were confirmed. The kill comes from another thread, so that it meets a call under way.</summary>
    private int BuyUntilKilled(ShopProductV2 product, int killAfter)
    {
        var process = _process!;
        for (var confirmed = 0; ; confirmed++)
        {
            if (confirmed == killAfter)
                Task.Delay(5).ContinueWith(_ => process.Kill());
            try
            {
                Assert.NotNull(
                    Call(
                        "purchase_product",
                        new PurchaseProductRequest { UniqueProductId = product.UniqueId },
                        PurchaseProductResponse.Parser
                    ).Product
                );
            }
            catch (Exception failure) when (confirmed >= killAfter && failure is HttpRequestException or IOException or SocketException)
            {
                process.WaitForExit();
                return confirmed;
            }
        }
    }

    private TReply Call<TReply>(string path, IMessage request, MessageParser<TReply> parser)
        where TReply : IMessage<TReply>
    {
        using var post = new HttpRequestMessage(HttpMethod.Post, $"{_url}/api/{path}")
        {
            Content = new ByteArrayContent(request.ToByteArray()),
        };
        post.Headers.Add("Cookie", "ses=" + _cookie);
        using var response = _http.Send(post);
        Assert.Equal(HttpStatusCode.OK, response.StatusCode);
        using var body = response.Content.ReadAsStream();
        body.ReadByte();
        return parser.ParseFrom(body);
    }
}
