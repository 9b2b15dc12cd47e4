using System.Runtime.InteropServices;

namespace Brightoak.Engine.Desktop;

/// <summary>The GNU C library's allocator, from which the graphics driver and the rasterizer take their memory. Elsewhere it does nothing.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1,
        MapThreshold = -3,
        MostArenas = -8;

    /// <summary>
    /// By default each thread keeps a heap of its own, and once a texture has been freed, the next ones of its size leave holes in them.
    /// </summary>
    public static void Configure()
    {
        var setOption = (delegate* unmanaged<int, int, int>)Find("mallopt");
        if (setOption is null)
            return;
        setOption(MapThreshold, 4 << 20);
        setOption(TrimThreshold, 4 << 20);
        setOption(MostArenas, 4);
    }

    /// <summary>Returns the heap's free pages to the system.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
        if (trim is not null)
            trim(0);
    }

    public static nint Find(string function) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out var address)
            ? address
            : 0;
}
