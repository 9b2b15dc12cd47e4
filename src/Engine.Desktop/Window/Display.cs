using System.Runtime.InteropServices;

namespace Brightoak.Engine.Desktop;

/// <summary>Tells whether a window can be opened: without a display the window library ends the process, which nothing can catch.</summary>
public static class Display
{
    private static readonly Lazy<string?> s_problem = new(OperatingSystem.IsLinux() ? FindProblem : static () => null);

    /// <summary>What is missing and what to do about it; none when a window can be opened.</summary>
    public static string? Problem => s_problem.Value;

    private static string? FindProblem()
    {
        try
        {
            var display = XOpenDisplay(0);
            if (display == 0)
                return "there is no display: start this in a desktop session, or with xvfb-run -a in front";
            _ = XCloseDisplay(display);
            return null;
        }
        catch (DllNotFoundException)
        {
            return "the library libX11.so.6 is missing: install the package libx11-6";
        }
    }

    [DllImport("libX11.so.6")]
    private static extern nint XOpenDisplay(nint name);

    [DllImport("libX11.so.6")]
    private static extern int XCloseDisplay(nint display);
}
