using System.Text;

namespace Brightoak.Server.Tests;

/// <summary>A server of its own for each test, on the authored world. Whatever the server logs fails the test.</summary>
public abstract class ServerTest : IDisposable
{
    private SampleServer? _server;

    protected SampleServer Server => _server ??= SampleServer.Start(GameWorld.Authored, SampleAccount.Fresh, Configure);

    protected int ExpectedErrors { get; set; }

    protected static CancellationToken Cancellation => TestContext.Current.CancellationToken;

    public void Dispose()
    {
        _server?.Dispose();
        Assert.Equal(ExpectedErrors, _server?.Errors.Count ?? 0);
    }

    /// <summary>Reads a file that the server may have open, as Windows allows only to those who share it.</summary>
    protected static string ReadOpenFile(string path)
    {
        using var reader = new StreamReader(File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
        return reader.ReadToEnd();
    }

    protected virtual ServerOptions Configure(ServerOptions options) => options;

    private protected TestClient Client(SampleAccount account) => new(Server, Server.AddGuest(account));

    protected void Advance(long seconds) => Server.Clock.Advance(TimeSpan.FromSeconds(seconds));
}
