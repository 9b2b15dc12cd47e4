using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>The user's language and browser, and the process's memory.</summary>
internal sealed unsafe class DesktopPlatform : IPlatform
{
    /// <summary>More than a start leaves in memory, which is thus spared the pause.</summary>
    private const long SmallestWorthReleasing = 420 << 20;

    public string PreferredLocale
    {
        get
        {
            int count;
            var locales = SDL_GetPreferredLocales(&count);
            if (locales is null)
                return "";
            var language = count > 0 ? PtrToStringUTF8(locales[0]->language) : null;
            var country = count > 0 ? PtrToStringUTF8(locales[0]->country) : null;
            SDL_free(locales);
            return string.IsNullOrEmpty(country) ? language ?? "" : $"{language}-{country}";
        }
    }

    public bool OpenUrl(Uri url) => SDL_OpenURL(url.AbsoluteUri);

    public void ReleaseMemory()
    {
        if (Environment.WorkingSet < SmallestWorthReleasing)
            return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        NativeHeap.Trim();
    }
}
