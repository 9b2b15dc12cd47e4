[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

/// <summary>Gives each test a fresh engine and the lines that it logged.</summary>
public abstract class EngineTest
{
    protected List<string> Faults { get; } = [];

    protected EngineTest()
    {
        EngineHost.Reset();
        EngineLog.Received += (text, _, level) =>
        {
            if (level >= LogLevel.Error) Faults.Add(text);
        };
    }

    protected static void Frames(int count = 1) => EngineHost.RunFrames(count);
}
