using System.Net;
using System.Net.Sockets;
using System.Text;

public class WebGetTests
{
    [Fact]
    public void AnAnswerIsKeptWithItsStatus()
    {
        using var request = Ask(
            "HTTP/1.1 206 Partial Content\r\nContent-Length: 5\r\nConnection: close\r\n\r\nhello",
            out var asked,
            ("Range", "bytes=7-")
        );
        Assert.Contains("Range: bytes=7-", asked);
        Assert.Equal(
            (206, false, null, "hello"),
            (request.Status, request.IsHttpError, request.NetworkError, Encoding.ASCII.GetString(request.Body))
        );
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", "no answer within")] // then nothing more
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 999999999\r\n\r\nhalf", "too long")]
    [InlineData("no answer\r\n\r\n", "")]
    public void ABrokenAnswerIsAnError(string answer, string error)
    {
        using var request = Ask(answer, out _);
        Assert.Contains(error, request.NetworkError!);
        Assert.Empty(request.Body);
    }

    private static WebGet Ask(string answer, out string asked, params (string, string)[] headers)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var request = new WebGet($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/", TimeSpan.FromSeconds(0.5), headers);
        using var client = server.AcceptTcpClient();
        using var stream = client.GetStream();
        var buffer = new byte[4096];
        asked = Encoding.ASCII.GetString(buffer, 0, stream.Read(buffer));
        stream.Write(Encoding.ASCII.GetBytes(answer));
        Assert.True(SpinWait.SpinUntil(() => request.Done, TimeSpan.FromSeconds(30)));
        return request;
    }
}
