/*
 * Checks waiting inside routines: with a limit, on a task, and by running a routine to its end at
 * once. The routines write to a shared log, so the order of its entries shows when each wait
 * ended. The timeout test needs a host component and passing frames, while the others run without
 * either.
 */
using System.Collections;

public sealed class RoutineTests : EngineTest
{
    private sealed class Host : Component;

    private readonly List<string> _log = [];
    private readonly Host _host;

    public RoutineTests() => _host = New("host").Add<Host>();

    [Fact]
    public void Waiting_ends_with_the_routine_or_at_the_limit()
    {
        _host.Run(Outer());
        // Five frames suffice for the two yields of the first routine, but not for the limit of
        // the second.
        Frames(5);
        Assert.Equal(["short"], _log);
        Frames(60);
        Assert.Equal(["short", "dropped", "late"], _log);

        IEnumerator Outer()
        {
            yield return new RoutineWithTimeout(_host, Two(), 10);
            _log.Add("short");
            yield return new RoutineWithTimeout(_host, Endless(), 1);
            _log.Add("late");
        }

        IEnumerator Endless()
        {
            // The loop never ends by itself, so the finally block runs only when the enumerator is
            // disposed. "dropped" ahead of "late" shows that this happens before the waiting
            // routine goes on.
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                _log.Add("dropped");
            }
        }
    }

    [Fact]
    public void Tasks_hand_over_their_result_or_their_fault()
    {
        var source = new TaskCompletionSource<int>();
        var wait = new TaskYieldInstruction<int>(source.Task);
        Assert.True(wait.KeepWaiting);
        source.SetResult(5);
        Assert.Equal((false, 5), (wait.KeepWaiting, wait.Result));
        // The task's fault surfaces as the FormatException itself, not wrapped in an
        // AggregateException; Assert.Throws accepts only the exact type.
        Assert.Throws<FormatException>(() => new TaskYieldInstruction(Task.FromException(new FormatException())).KeepWaiting);
    }

    [Fact]
    public void A_routine_can_run_to_its_end_at_once()
    {
        // No frames pass here, so the call must step through the nested routine completely before
        // the outer one resumes.
        RoutineTools.RunRoutine(Outer());
        Assert.Equal(["inner", "outer"], _log);

        IEnumerator Outer()
        {
            yield return Inner();
            _log.Add("outer");
        }

        IEnumerator Inner()
        {
            yield return null;
            _log.Add("inner");
        }
    }

    private static IEnumerator Two()
    {
        yield return null;
        yield return null;
    }
}
