using System.Net;
using System.Text;
using Brightoak.UI;
using Article = Proto.Config.Almanac.Types.Article;

public sealed class AlmanacVideoTests : AppTest
{
    // Only the header of an image of 64 x 32, with an odd length so that its chunk is padded.
    private static readonly byte[] s_jpeg = [0xFF, 0xD8, 0xFF, 0xC0, 0, 11, 8, 0, 32, 0, 64];

    private static readonly byte[] s_video = Chunk(
        "RIFF",
        [
            .. "AVI "u8,
            .. Chunk("LIST", [.. "hdrl"u8, .. Chunk("avih", BitConverter.GetBytes(100_000))]),
            .. Chunk(
                "LIST",
                [.. "movi"u8, .. Chunk("00dc", s_jpeg), .. Chunk("01wb", [1, 2]), .. Chunk("00dc", []), .. Chunk("00dc", s_jpeg)]
            ),
        ]
    );

    [Fact]
    public void A_video_takes_the_place_of_its_thumbnail_and_loops()
    {
        using var web = Serve(s_jpeg, s_video);
        var (player, screen, play) = OpenArticle(web);
        Until(() => screen.Enabled);

        Click(play);
        Until(() => player.IsPlaying);
        Assert.Same(player.Texture, screen.Texture);
        Assert.Equal(new Vec2(580, 290), screen.Object.Rect.Size);
        Until(() => player.Frame == 2);
        Until(() => player.Frame == 0);
        Assert.True(player.IsPlaying);
    }

    [Fact]
    public void Files_of_another_kind_are_never_shown()
    {
        using var web = Serve([.. "<html>"u8], s_video[..40]);
        var (player, screen, play) = OpenArticle(web);
        var failed = false;
        player.Failed += _ => failed = true;

        Click(play);
        Until(() => failed);
        Until(() => ClaimErrors().Exists(static error => error.Contains("failed to download")));
        Assert.False(screen.Enabled);
    }

    private static byte[] Chunk(string id, byte[] data) =>
        [.. Encoding.ASCII.GetBytes(id), .. BitConverter.GetBytes(data.Length), .. data, .. new byte[data.Length % 2]];

    private static HttpListener Serve(byte[] thumbnail, byte[] video)
    {
        var web = new HttpListener { Prefixes = { $"http://127.0.0.1:{LoopbackPort.Free()}/" } };
        web.Start();
        Task.Run(async () =>
        {
            for (var i = 0; i < 2; i++)
            {
                var context = await web.GetContextAsync();
                context.Response.Close(context.Request.RawUrl == "/video" ? video : thumbnail, true);
            }
        });
        return web;
    }

    private (VideoPlayer Player, UiTexture Screen, ScalingButton Play) OpenArticle(HttpListener web)
    {
        DebugGlobals.EnableTutorials = false;
        Start(Brightoak.Server.SampleAccount.Veteran);
        var address = web.Prefixes.Single();
        var video = new Article.Types.Video
        {
            VideoUrl = address + "video",
            ThumbnailUrl = address + "thumbnail",
            Height = 400,
        };
        var article = new Article { Id = "film", Content = { new Article.Types.Content { Video = video } } };
        AlmanacArticleModal.Open().SetAlmanac(new() { Articles = { article } }).SelectArticle(article.Id);
        var modal = WaitForModal<AlmanacArticleModal>().Object;
        var screen = modal.GetInChildren<UiTexture>(true)!;
        return (modal.Get<VideoPlayer>()!, screen, screen.Transform.Parent!.Object.GetInChildren<ScalingButton>()!);
    }
}
