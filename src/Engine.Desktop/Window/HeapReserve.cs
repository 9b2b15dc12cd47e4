using System.Runtime.InteropServices;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// Prepares memory for a software renderer, which clears each new texture. The system hands out memory piece by piece as it is first
/// written, and for the sprites' pages that takes longer than all else that opens a window. So another thread writes it first.
/// </summary>
internal sealed unsafe class HeapReserve : IDisposable
{
    private const int SystemPage = 4096;
    private const int MostMaps = -4,
        UsualMaps = 65536,
        LargePages = 14;

    private static readonly delegate* unmanaged<int, int, int> s_setOption = (delegate* unmanaged<int, int, int>)NativeHeap.Find("mallopt");

    private readonly Task _writing = Task.CompletedTask;
    private void* _block;

    /// <summary>Does nothing where a graphics card or another system than Linux has the textures.</summary>
    public HeapReserve(int bytes)
    {
        if (s_setOption is null || Directory.Exists("/dev/dri"))
            return;
        // Large blocks would otherwise get fresh memory each time, instead of what was freed.
        s_setOption(MostMaps, 0);
        _block = NativeMemory.Alloc((nuint)bytes);
        var start = (nint)_block;
        _writing = Task.Run(() => Write(start, bytes));
    }

    /// <summary>Frees the memory for the next large allocation of this thread.</summary>
    public void Release()
    {
        _writing.Wait();
        NativeMemory.Free(_block);
        _block = null;
    }

    public void Dispose()
    {
        Release();
        if (s_setOption is not null)
            s_setOption(MostMaps, UsualMaps);
    }

    private static void Write(nint start, int bytes)
    {
        var advise = (delegate* unmanaged<nint, nint, int, int>)NativeHeap.Find("madvise");
        var firstPage = (start + SystemPage - 1) & -SystemPage;
        if (advise is not null)
            advise(firstPage, start + bytes - firstPage, LargePages);
        for (var at = start; at < start + bytes; at += SystemPage)
            *(byte*)at = 0;
    }
}
