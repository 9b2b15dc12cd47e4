using System.Collections;

public static class RoutineTools
{
    /// <summary>Something to yield that never waits.</summary>
    public sealed class Promise<T> : WaitObject
    {
        public override bool KeepWaiting => false;
    }

    public sealed class Yield;

    /// <summary>Runs a coroutine to completion synchronously. It runs nested coroutines, but waits for nothing else.</summary>
    public static void RunRoutine(IEnumerator routine)
    {
        for (var step = 0; routine.MoveNext(); step++)
        {
            if (routine.Current is IEnumerator inner)
                RunRoutine(inner);
            else if (routine.Current is { } unknown)
                EngineLog.Write(LogLevel.Warning, $"RunRoutine: got unknown value: {unknown}");
            if (step % 1000 == 999)
                EngineLog.Write(LogLevel.Log, "RunRoutine: waiting...");
            Thread.Sleep(1);
        }
    }
}
