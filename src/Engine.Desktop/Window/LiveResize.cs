using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Brightoak.Engine.Desktop;

/// <summary>
/// Keeps the game running while its window is dragged or resized. Windows and macOS return from reading events only when the mouse button
/// is released; meanwhile they ask for new frames from inside that call.
/// </summary>
internal sealed unsafe class LiveResize : IDisposable
{
    private readonly GCHandle _self;
    private readonly Action _step;
    private bool _isStepping;

    /// <param name="step">Runs one frame. It must not read events.</param>
    public LiveResize(Action step)
    {
        _step = step;
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&OnEvent, GCHandle.ToIntPtr(_self));
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&OnEvent, GCHandle.ToIntPtr(_self));
        _self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool OnEvent(nint self, SDL_Event* e)
    {
        // Exposures at any other time carry 0: the next frame comes anyway.
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 != 0)
            ((LiveResize)GCHandle.FromIntPtr(self).Target!).Step();
        return true;
    }

    private void Step()
    {
        if (_isStepping || !MainThread.IsCurrent)
            return;
        _isStepping = true;
        try
        {
            _step();
        }
        catch (Exception exception)
        {
            // It can't pass through the system's code.
            EngineLog.Write(exception);
        }
        _isStepping = false;
    }
}
