namespace Brightoak.Engine;

/// <summary>The platform of servers and tests: it opens nothing and records what it was asked to open.</summary>
public sealed class HeadlessPlatform : IPlatform
{
    public string PreferredLocale { get; set; } = "en";
    public List<Uri> OpenedUrls { get; } = [];

    public bool OpenUrl(Uri url)
    {
        OpenedUrls.Add(url);
        return true;
    }

    public void ReleaseMemory() { }
}
