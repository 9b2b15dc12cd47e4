/*
 * Checks how ports are handed out to battles, using real loopback sockets to occupy some of them.
 * Take yields a port from options.BattlePorts that stays reserved until Release, and it skips
 * ports in use and the one just released. When the range is used up it returns 0 and logs an
 * error, while an address that can't be bound makes it throw.
 */
using System.Net;
using System.Net.Sockets;

namespace Brightoak.Server.Tests;

public sealed class BattlePlacesTests
{
    [Fact]
    public async Task BattlesTakeFreePortsNextToTheServers()
    {
        List<string> errors = [];
        var own = LoopbackPort.Free();
        var options = new ServerOptions(GameWorld.Authored, "") { Listen = new(IPAddress.Loopback, own), LogError = errors.Add };
        var places = new BattlePlaces(options);
        // A UDP socket on the port right after the server's own blocks what would otherwise be a
        // candidate.
        using var other = new UdpClient(new IPEndPoint(IPAddress.Loopback, own + 1));

        var first = await places.Take(TestContext.Current.CancellationToken);
        places.Release(first);
        var second = await places.Take(TestContext.Current.CancellationToken);
        Assert.NotEqual(own + 1, first);
        // Clients of the first battle may still knock there.
        Assert.NotEqual(first, second);
        Assert.All([first, second], port => Assert.Contains(port, options.BattlePorts));
        Assert.Empty(errors);
        places.Release(second);

        // With the whole range taken, the battle server has to look elsewhere.
        var listeners = options.BattlePorts.Select(static port => new TcpListener(IPAddress.Loopback, port)).ToList();
        try
        {
            foreach (var listener in listeners)
                if (BattlePort.Find(IPAddress.Loopback, ((IPEndPoint)listener.LocalEndpoint).Port) is not null)
                    listener.Start();
            Assert.Equal(0, await places.Take(TestContext.Current.CancellationToken));
            Assert.Single(errors);
        }
        finally
        {
            listeners.ForEach(static listener => listener.Dispose());
        }
    }

    [Fact]
    public async Task WhileTheServersAddressIsGoneNoPlaceIsLost()
    {
        // Nobody has this one.
        var places = new BattlePlaces(new ServerOptions(GameWorld.Authored, "") { Listen = new(IPAddress.Parse("192.0.2.1"), 7010) });
        using var soon = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        // If a failed Take kept its place, repeated failures would use up the range and end in 0
        // instead of an exception. ThrowsAsync accepts exactly SocketException, so a cancellation
        // after the minute would fail the test too.
        for (var battle = 0; battle < 100; battle++)
            await Assert.ThrowsAsync<SocketException>(() => places.Take(soon.Token));
    }
}
