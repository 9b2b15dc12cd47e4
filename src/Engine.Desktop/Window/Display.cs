using SDL;
using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>Starts the video system and tells whether a window can be opened.</summary>
public static unsafe class Display
{
    /// <summary>
    /// Says what is missing and what to do about it; null if a window can be opened. Call it on the thread that will open the window.
    /// </summary>
    public static string? Problem
    {
        get
        {
            if (SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0)
                return null;
            // Left to itself, SDL falls back to a driver that shows nothing. Wayland's library complains aloud without its folder.
            if (OperatingSystem.IsLinux())
            {
                SDL_SetHint(
                    SDL_HINT_VIDEO_DRIVER,
                    Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { Length: > 0 } ? "x11,wayland" : "x11"
                );
                // With the XInput extension, SDL gets each click from the device and from the pointer that it moves. Under a window manager the
                // second one is late, and a quick click counts twice. Without it, the X server turns a finger into the mouse.
                SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
            }
            return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)
                ? null
                : $"There is no display ({SDL_GetError()}): start this in a desktop session, or with xvfb-run -a in front.";
        }
    }

    /// <summary>Shows an error in a box of the system, for when the game can't draw. Without a display it does nothing.</summary>
    public static void ShowError(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);
}
