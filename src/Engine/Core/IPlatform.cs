namespace Brightoak.Engine;

/// <summary>What the game asks of the operating system besides its window.</summary>
public interface IPlatform
{
    /// <summary>The user's language as a code such as "en" or "pt-BR"; empty if it is unknown.</summary>
    string PreferredLocale { get; }

    /// <summary>Shows an http or https address in the user's browser. Returns false if that fails.</summary>
    bool OpenUrl(Uri url);

    /// <summary>Collects all garbage and returns unused memory to the system. It takes several frames' time, so call it between scenes.</summary>
    void ReleaseMemory();
}
