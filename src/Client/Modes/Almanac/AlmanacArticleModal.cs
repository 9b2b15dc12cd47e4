/*
 * Shows one article of an Almanac as a scrolling list of titles, texts, images and videos. Callers
 * open the modal, pass the data with SetAlmanac and then call SelectArticle, which rebuilds the
 * list block by block. All videos share one player: a tap on play prepares it, and OnUpdate starts
 * it on the chosen screen when it is ready. The modal owns its downloads and thumbnail textures,
 * and frees them in OnDestroyed, where it also reports how long it was open.
 */
using System.Collections;
using Brightoak.UI;
using Proto.Config;
using static LocalizationGlobals;
using Article = Proto.Config.Almanac.Types.Article;

/// <summary>One article of the almanac. A link in its text opens another article on top.</summary>
public class AlmanacArticleModal : Modal, ITemplate
{
    private const float BlockWidth = 580;

    private static readonly TimeSpan s_downloadPatience = TimeSpan.FromSeconds(30);

    private readonly List<Texture> _thumbnails = [];
    private readonly List<WebGet> _downloads = [];
    private UiRect _articleContent = null!;
    private LocalizedRichText _articleTitle = null!;
    private VideoPlayer _videoPlayer = null!;
    /// <summary>
    /// The screen for which a video is being prepared or played, or null if there is none.
    /// </summary>
    private UiTexture? _videoPlayerTarget;
    /// <summary>
    /// Empty at first, so that selecting an article too early logs an unknown id and doesn't fail
    /// on null.
    /// </summary>
    private Almanac _almanac = new();
    private string? _currentArticleId;
    private float _analyticsViewStartTime;

    public static AlmanacArticleModal Open() => OpenModal<AlmanacArticleModal>();

    /// <summary>A text may name its table before a slash.</summary>
    public static LocalizedKey KeyOf(string text) =>
        text == "" ? EMPTY : LocalizedKey.FromFullId(text, LocalizationEntries.LOC_ALMANAC_TEXTS);

    /// <summary>
    /// Returns null for an unknown id, and the first article if an id occurs twice.
    /// </summary>
    public static Article? FindArticle(Almanac almanac, string id) => almanac.Articles.FirstOrDefault(article => article.Id == id);

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        Frame(null, out _articleTitle, tone: Tone.Blue).ScrollList(out _articleContent, Theme.GapLarge).FitContent(980);
        _videoPlayer = Object.Add<VideoPlayer>();
        _videoPlayer.Failed += static message => Log.MainMenu.Warning(message);
    }

    public AlmanacArticleModal SetAlmanac(Almanac almanac)
    {
        _almanac = almanac;
        return this;
    }

    public void SelectArticle(string articleId)
    {
        // Comes before the content is cleared, because the screen in use is one of the children
        // that go.
        StopVideo();
        if (FindArticle(_almanac, articleId) is not { } article)
        {
            // The article shown before stays in place, and so does its id for the analytics.
            Log.MainMenu.Error($"unknown articleId \"{articleId}\"");
            return;
        }

        _currentArticleId = articleId;
        _articleContent.ClearChildren();
        // The first title, wherever it stands, becomes the modal's heading and is left out of the
        // list. It is compared by reference, so a second title with the same text still appears.
        var header = article.Content.FirstOrDefault(static block => block.Title is not null);
        _articleTitle.Show(KeyOf(header?.Title.Text ?? ""));
        foreach (var block in article.Content.Where(block => !ReferenceEquals(block, header)))
            AddBlock(block);
        // Back to the top, since the list may have been scrolled in the previous article.
        _articleContent.AnchoredPosition = Vec2.Zero;
    }

    public override void OnBackPressed() => Close();

    protected override void OnStart()
    {
        base.OnStart();
        _analyticsViewStartTime = Clock.UnscaledTime;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Preparing takes a while, so this polls until the video is ready. Once it plays, or if
        // its screen is gone, there is nothing to do.
        if (!_videoPlayer.IsPrepared || _videoPlayer.IsPlaying || !Exists(_videoPlayerTarget))
            return;
        ShowTexture(_videoPlayerTarget, _videoPlayer.Texture!);
        _videoPlayer.Looping = true;
        _videoPlayer.Play();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Includes downloads that are still running, since the list keeps each one from its start.
        _downloads.ForEach(static download => download.Dispose());
        _thumbnails.ForEach(static thumbnail => Destroy(thumbnail));
        if (Init.IsItSasfe)
            Init.Analytics.SendGameEvent(
                "almanac_article",
                new() { ["article_id"] = _currentArticleId, ["duration"] = Clock.UnscaledTime - _analyticsViewStartTime }
            );
    }

    /// <summary>
    /// A block is drawn as the first kind that is set, and one of no known kind adds nothing.
    /// </summary>
    private void AddBlock(Article.Types.Content block)
    {
        if (block.Title is { } title)
            _articleContent.Heading(KeyOf(title.Text));
        else if (block.Text is { } text)
            AddText(text);
        else if (block.Image is { } image)
            _articleContent.AsyncImage(BlockWidth, image.Height).LoadSpriteByAddress(image.Address);
        else if (block.Video is { } video)
            AddVideo(video);
    }

    private void AddText(Article.Types.Text text)
    {
        var label = _articleContent.Body(KeyOf(text.Text_)).Left();
        // Needed for the label to receive the taps on its links.
        label.CatchesPointer = true;
        // The new modal gets the same almanac, and this one stays open beneath it.
        label.GetOrAddTextLinkClickHandler().OnLinkClicked += id => Open().SetAlmanac(_almanac).SelectArticle(id);
    }

    private void AddVideo(Article.Types.Video video)
    {
        var frame = _articleContent.Box("Video").Sized(BlockWidth, video.Height).Backed(PanelStyle.Dark);
        var screen = frame.Box("Screen").Sized(BlockWidth, video.Height).Object.Add<UiTexture>();
        // Hidden until ShowTexture gives it a picture.
        screen.Enabled = false;
        if (IsWebAddress(video.ThumbnailUrl))
            Run(DownloadVideoThumb(video.ThumbnailUrl, screen));
        // Without a playable address the block is only a thumbnail, with no play button.
        if (!IsWebAddress(video.VideoUrl))
            return;

        var play = frame.IconButton("icon_play", ButtonRole.Confirm, 96);
        play.OnClick.Add(() => OnPlayVideo(video, screen, play));
    }

    private void OnPlayVideo(Article.Types.Video video, UiTexture screen, ScalingButton playButton)
    {
        // Must come first, because it also clears the target that is set below.
        StopVideo();
        _videoPlayer.Url = video.VideoUrl;
        _videoPlayer.Prepare();
        _videoPlayerTarget = screen;
        playButton.SetShown(false);
    }

    /// <summary>
    /// Empty and relative addresses fail to parse as absolute, and schemes such as file are turned
    /// down.
    /// </summary>
    private static bool IsWebAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    private IEnumerator DownloadVideoThumb(string url, UiTexture screen)
    {
        var download = new WebGet(url, s_downloadPatience);
        _downloads.Add(download);
        yield return Wait.Until(() => download.Done);
        // The article may have changed during the wait, and the screen is then gone.
        if (!Exists(screen))
            Log.MainMenu.Warning("image destroyed during download of " + url);
        else if (download.Error is not null || !ImageHeader.TryReadSize(download.Body, out _, out _))
            Log.MainMenu.Error($"failed to download {url}: {download.Error ?? "not an image"}");
        else if (screen.Texture is null)
        {
            _thumbnails.Add(Texture.FromEncoded(download.Body));
            ShowTexture(screen, _thumbnails[^1]);
        }
    }

    /// <summary>
    /// Fits the texture into the frame and keeps its proportions: 1280 by 720 in 580 by 320 takes
    /// the smaller scale, 0.444, and becomes about 569 by 320. It measures the parent, because the
    /// screen's own size changes with each texture.
    /// </summary>
    private static void ShowTexture(UiTexture screen, Texture texture)
    {
        var room = screen.Transform.Parent!.Object.Rect.Size;
        var scale = MathF.Min(room.x / texture.Width, room.y / texture.Height);
        screen.Sized(texture.Width * scale, texture.Height * scale).Texture = texture;
        screen.Enabled = true;
    }

    private void StopVideo()
    {
        // The player's texture goes with the video.
        if (Exists(_videoPlayerTarget) && _videoPlayer.IsPlaying)
            _videoPlayerTarget.Enabled = false;
        _videoPlayer.Stop();
        _videoPlayerTarget = null;
    }
}
