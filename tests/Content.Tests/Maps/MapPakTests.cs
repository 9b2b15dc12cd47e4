using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Brightoak.Content.Maps;
using LevelData;
using LevelData.Tiled;

public class MapPakTests : MapsTest
{
    private static readonly byte[] s_first = [1, 2, 3],
        s_second = [4, 5];

    private byte[] Pack
    {
        get
        {
            MapPack.Write(PackPath, [("one", s_first), ("Two", s_second), ("one", s_second)]);
            var pack = File.ReadAllBytes(PackPath);
            File.Delete(PackPath);
            return pack;
        }
    }

    [Fact]
    public void MapsAreFoundByTheirNameInAnyCase()
    {
        File.WriteAllBytes(PackPath, Pack);

        Assert.Equal(s_first, MapPak.Instance.GetMapData("ONE"));
        Assert.Equal(s_second, MapPak.Instance.GetMapData("two"));
        Assert.Null(MapPak.Instance.GetMapData("three"));
        Assert.Equal(SHA1.HashData(File.ReadAllBytes(PackPath)), MapPak.Instance.Digest);
    }

    [Fact]
    public void ADamagedPackIsRefusedAndTheLoadedOneStays()
    {
        var pack = Pack;
        File.WriteAllBytes(PackPath, pack);
        Assert.True(MapPak.Instance.HasPak);

        foreach (
            var (damaged, message) in new (byte[], string)[]
            {
                ([], "expected MPAK header"),
                ([.. "MPAC"u8, .. pack[4..]], "expected MPAK header"),
                ([.. "MPAK"u8], "expected version 2 pak (got 0"),
                ([.. pack[..7], 3, .. pack[8..]], "expected version 2 pak (got 3"),
                ([.. pack[..8], 255, 255, 255, 255, .. pack[12..]], "are asked of a file"),
                ([.. pack[..12], .. new byte[pack.Length - 12]], ""),
            }
        )
        {
            var path = Path.Combine(App.DataFolder, "damaged");
            File.WriteAllBytes(path, damaged);
            Assert.False(MapPak.Instance.ReadAndValidatePak(path));
            Assert.Contains(message, ClaimErrors()[^1]);
        }
        Assert.Equal(s_first, MapPak.Instance.GetMapData("one"));
    }

    [Fact]
    public void AMapThatIsCutOffFailsToLoad()
    {
        ExpectError("are asked of a file");
        ExpectError("failed to load level nowhere");
        File.WriteAllBytes(PackPath, Pack[..^7]);
        foreach (var id in (string[])["one", "nowhere"])
        {
            var loader = new TiledMapLoader(id, null, false);
            Run(loader.CreateMap(null, 0.01f));
            Frames(2);
            Assert.Null(loader.Map);
            Assert.IsType<InvalidDataException>(loader.Error);
        }
    }

    [Fact]
    public void ADownloadTakesThePlaceOfTheOldPackOnlyWhenItIsSound()
    {
        ExpectError("all.mpak");
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var address = $"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/all.mpak";
        var pack = Pack;

        Download(address, server, "200 OK", pack);
        Assert.Equal(pack, File.ReadAllBytes(PackPath));
        Assert.Equal(s_first, MapPak.Instance.GetMapData("one"));

        // Without an address it comes from the same place again.
        Download("", server, "404 Not Found", pack);
        Download("", server, "200 OK", []);
        Download("", server, "200 OK", pack[..9]);
        Assert.Equal(pack, File.ReadAllBytes(PackPath));
        Assert.Equal(s_first, MapPak.Instance.GetMapData("one"));
    }

    [Fact]
    public void AfterAFailedDownloadTheNextOneMayStart()
    {
        var player = new Player(Proto.SaveGame.Load());
        for (var i = 0; i < 2; i++)
        {
            var routine = Run(player.DownloadMapPak("http://127.0.0.1:1/all.mpak", false, false));
            Assert.True(player.IsDownloadingMapPak);
            Wait(routine);
            Assert.False(player.IsDownloadingMapPak || player.IsMapPakReady);
        }
    }

    private static void Download(string address, TcpListener server, string status, byte[] body)
    {
        var routine = Run(MapPak.Instance.DownloadPakAsync(address, false));
        using (var client = server.AcceptTcpClient())
        {
            var stream = client.GetStream();
            while (!new StreamReader(stream, leaveOpen: true).ReadLine()!.StartsWith("GET")) { }
            stream.Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"));
            stream.Write(body);
        }
        Wait(routine);
    }

    private static void Wait(Routine routine)
    {
        while (!routine.Done)
        {
            Thread.Sleep(1);
            Frames();
        }
    }
}
