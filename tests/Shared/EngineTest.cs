using System.Runtime.CompilerServices;

[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

/// <summary>Gives each test a fresh engine and an empty data folder. A logged error or exception fails the test unless the test claims it.</summary>
public abstract class EngineTest : IDisposable
{
    private readonly ErrorWatch _errors;
    private readonly string _dataFolder = CreateDataFolder();

    protected EngineTest()
    {
        EngineHost.Reset();
        App.DataFolder = _dataFolder;
        _errors = new ErrorWatch();
    }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        // Objects get their last hooks now, so that what they log or write belongs to this test.
        EngineHost.Reset();
        Directory.Delete(_dataFolder, true);
        _errors.AssertAllClaimed();
    }

    /// <summary>In memory where the system offers that: each save game waits until the disk has it, and a busy one takes its time.</summary>
    private static string CreateDataFolder()
    {
        const string Memory = "/dev/shm";
        return Directory.Exists(Memory)
            ? Directory.CreateDirectory(Path.Combine(Memory, "brightoak-test-" + Path.GetRandomFileName())).FullName
            : Directory.CreateTempSubdirectory("brightoak-test-").FullName;
    }

    /// <summary>Claims every error that contains the text, whether logged before or after. The test fails if there is none.</summary>
    protected void ExpectError(string text) => _errors.Expect(text);

    /// <summary>Claims and returns all errors logged so far.</summary>
    protected List<string> ClaimErrors() => _errors.ClaimAll();

    protected static void Frames(int count = 1) => EngineHost.RunFrames(count);

    /// <summary>Runs frames until the condition holds, and fails if it doesn't within the limit.</summary>
    protected static void Until(Func<bool> condition, int maxFrames = 2000, [CallerArgumentExpression(nameof(condition))] string text = "")
    {
        for (var frame = 0; !condition(); frame++)
        {
            if (frame == maxFrames)
                Assert.Fail($"Still false after {maxFrames} frames: {text}");
            EngineHost.Step();
        }
    }
}
