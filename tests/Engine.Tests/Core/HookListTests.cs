using System.Runtime.CompilerServices;

public class HookListTests : EngineTest
{
    private sealed class Listener : Component
    {
        protected internal override void OnAppPaused(bool paused) { }
    }

    [Fact]
    public void ADestroyedComponentIsLetGoEvenIfItsHookNeverRuns()
    {
        var listener = StartAndDestroy();
        EngineHost.RunFrames(2);
        GC.Collect();
        Assert.False(listener.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference StartAndDestroy()
    {
        var listener = New("Listener").Add<Listener>();
        EngineHost.RunFrames(1);
        Destroy(listener.Object);
        return new WeakReference(listener);
    }
}
