using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>Tells whether the display has a window manager, which gives a window the focus back when the player asks for it.</summary>
internal static unsafe partial class WindowManager
{
    private const string X11 = "libX11.so.6";

    /// <summary>False only for a bare X display, such as a virtual one for recordings and tests.</summary>
    public static bool IsThereFor(SDL_Window* window)
    {
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display == 0)
            return true;
        var name = InternAtom(display, "_NET_SUPPORTING_WM_CHECK", false);
        var failed = GetProperty(display, GetRoot(display), name, 0, 1, false, 0, out _, out _, out var count, out _, out var data) != 0;
        if (data != 0)
            _ = Free(data);
        return !failed && count > 0;
    }

    [LibraryImport(X11, EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nuint InternAtom(nint display, string name, [MarshalAs(UnmanagedType.Bool)] bool onlyIfExists);

    [LibraryImport(X11, EntryPoint = "XDefaultRootWindow")]
    private static partial nuint GetRoot(nint display);

    [LibraryImport(X11, EntryPoint = "XGetWindowProperty")]
    private static partial int GetProperty(
        nint display,
        nuint window,
        nuint name,
        nint offset,
        nint length,
        [MarshalAs(UnmanagedType.Bool)] bool deletes,
        nuint wantedType,
        out nuint type,
        out int format,
        out nuint count,
        out nuint bytesLeft,
        out nint data
    );

    [LibraryImport(X11, EntryPoint = "XFree")]
    private static partial int Free(nint data);
}
