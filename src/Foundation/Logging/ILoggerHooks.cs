using System.Text;

namespace ZQChannelLogger;

/// <summary>Where the channels' finished lines go, and what they need to build them.</summary>
public interface ILoggerHooks
{
    void Spam(string msg);
    void Log(string msg);
    void Warning(string msg);
    void Error(string msg);

    int GetFrameNum();

    /// <summary>An empty buffer that belongs to the caller until it is returned.</summary>
    StringBuilder GetStringBuilder();
    void ReturnStringBuilder(StringBuilder sb);
}
