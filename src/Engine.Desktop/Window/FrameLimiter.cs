using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>Sleeps so that frames come no faster than a given rate.</summary>
internal sealed class FrameLimiter
{
    private const ulong NanosecondsPerSecond = 1_000_000_000;

    private ulong _nextFrameAt;

    public void Wait(int frameRate)
    {
        if (frameRate <= 0)
            return;
        var now = SDL_GetTicksNS();
        if (now < _nextFrameAt)
            SDL_DelayNS(_nextFrameAt - now);
        // Counted from the deadline, so that oversleeping doesn't add up; a slow frame earns no burst of fast ones.
        _nextFrameAt = Math.Max(_nextFrameAt, now) + NanosecondsPerSecond / (ulong)frameRate;
    }
}
