namespace Brightoak.Engine;

/// <summary>Calls the components' hooks in order. An exception in one hook doesn't stop the others.</summary>
internal static class FrameDriver
{
    private static readonly HookList s_fixed = new(Hook.FixedStep),
        s_update = new(Hook.Update),
        s_late = new(Hook.LateUpdate),
        s_paused = new(Hook.AppPaused);
    private static List<Component> s_waiting = [],
        s_starting = [];
    private static int s_lastNumber;
    private static float s_fixedTime;
    private static bool s_pausedNow;

    public static int NextNumber() => ++s_lastNumber;

    public static void WaitForStart(Component component)
    {
        if (component.WaitsForStart)
            return;
        component.WaitsForStart = true;
        s_waiting.Add(component);
    }

    public static void Forget(Component component)
    {
        if (!component.IsStarted)
            return;
        foreach (var list in (ReadOnlySpan<HookList>)[s_fixed, s_update, s_late, s_paused])
            list.Forget(component);
    }

    /// <summary>Runs pending start hooks in order of creation, until there are no more.</summary>
    public static void RunStarts()
    {
        while (s_waiting.Count > 0)
        {
            (s_waiting, s_starting) = (s_starting, s_waiting);
            s_starting.Sort(static (a, b) => a.Number.CompareTo(b.Number));
            foreach (var component in s_starting)
            {
                component.WaitsForStart = false;
                if (!component.IsRunning || component.IsStarted)
                    continue;
                component.IsStarted = true;
                foreach (var list in (ReadOnlySpan<HookList>)[s_fixed, s_update, s_late, s_paused])
                    list.Add(component);
                Call(component, Hook.Start);
            }
            s_starting.Clear();
        }
    }

    public static void RunFixedSteps()
    {
        s_fixedTime += Clock.Delta;
        var frameDelta = Clock.Delta;
        while (s_fixedTime >= Clock.FixedDelta)
        {
            s_fixedTime -= Clock.FixedDelta;
            Clock.Delta = Clock.FixedDelta;
            s_fixed.Run();
            MotionSystem.Step(StepPhase.Fixed);
        }
        Clock.Delta = frameDelta;
    }

    public static void RunUpdates() => s_update.Run();

    public static void RunLateUpdates()
    {
        s_late.Run();
        // This list runs only when the window loses or gains the focus, and would keep whole scenes alive until then.
        s_paused.DropDestroyed();
    }

    public static void NotifyPause(bool paused)
    {
        if (s_pausedNow == paused)
            return;
        s_pausedNow = paused;
        s_paused.Run();
    }

    public static void NotifyRectChanged(SceneObject o)
    {
        for (var i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i].IsRunning)
                Call(o.Components[i], Hook.RectChanged);
        }
    }

    public static void Call(Component component, Hook hook)
    {
        if (!component.Hooks.Has(hook))
            return;
        var random = Rng.Current;
        Rng.Current = component.Object.Scene.Random ?? Rng.Global;
        try
        {
            switch (hook)
            {
                case Hook.Wake:
                    component.OnWake();
                    break;
                case Hook.Enabled:
                    component.OnEnabled();
                    break;
                case Hook.Start:
                    component.OnStart();
                    break;
                case Hook.FixedStep:
                    component.OnFixedStep();
                    break;
                case Hook.Update:
                    component.OnUpdate();
                    break;
                case Hook.LateUpdate:
                    component.OnLateUpdate();
                    break;
                case Hook.RectChanged:
                    component.OnRectChanged();
                    break;
                case Hook.AppPaused:
                    component.OnAppPaused(s_pausedNow);
                    break;
                case Hook.Disabled:
                    component.OnDisabled();
                    break;
                case Hook.Destroyed:
                    component.OnDestroyed();
                    break;
            }
        }
        catch (Exception exception)
        {
            EngineLog.Write(exception, component);
        }
        finally
        {
            Rng.Current = random;
        }
    }

    public static void Reset()
    {
        foreach (var list in (ReadOnlySpan<HookList>)[s_fixed, s_update, s_late, s_paused])
            list.Clear();
        s_waiting.Clear();
        s_starting.Clear();
        s_lastNumber = 0;
        s_fixedTime = 0;
        s_pausedNow = false;
    }
}
