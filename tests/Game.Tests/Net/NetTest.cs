using Network;

/// <summary>Runs servers and clients frame by frame.</summary>
public abstract class NetTest : GameTest
{
    protected readonly List<TestServer> Servers = [];
    protected readonly List<NetTestClient> Clients = [];

    protected TestServer Serve(bool useDeflate, params IServerTransport[] transports)
    {
        var server = new TestServer(useDeflate, transports);
        Servers.Add(server);
        return server;
    }

    protected NetTestClient Join(int id, IClientTransport transport)
    {
        var client = new NetTestClient(id, transport);
        Clients.Add(client);
        return client;
    }

    protected NetTestClient JoinLocally(int id, LocalServerTransport server)
    {
        var transport = new LocalClientTransport();
        transport.Connect(new LocalClientTransport.ConnectArgs { ServerTransport = server });
        return Join(id, transport);
    }

    /// <summary>Runs frames of a battle; seven of them hold one replication tick.</summary>
    protected void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            Frames();
            foreach (var server in Servers)
                server.Endpoint.Update();
            foreach (var client in Clients)
                client.Endpoint.UpdateNetwork();
        }
    }

    /// <summary>Runs in real time, for transports that need it.</summary>
    protected void RunUntil(Func<bool> done, string what)
    {
        var end = Environment.TickCount64 + 30_000;
        while (!done())
        {
            Assert.True(Environment.TickCount64 < end, $"Waited in vain for {what}");
            Thread.Sleep(2);
            Run(1);
        }
    }
}
