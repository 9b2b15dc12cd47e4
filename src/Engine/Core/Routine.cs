/*
 * Runs iterators as coroutines that belong to a component and spread over frames. On an active
 * object, Start runs the body at once up to its first real wait; from then on ResumeAll goes
 * through the shared list and lets those whose wait is over go on in Move. A yielded enumerator is
 * stacked on top of its caller, so the innermost body runs first. Ending, failing and Drop mark a
 * routine as done, and ResumeAll takes it off the list only after its loop.
 */
using System.Collections;

namespace Brightoak.Engine;

/// <summary>A coroutine that belongs to a component.</summary>
public sealed class Routine
{
    private static readonly List<Routine> s_all = [];
    private static bool s_hasDone;

    private readonly Stack<IEnumerator> _bodies = new();
    private object? _waitsFor;
    private int _askedInFrame;
    private bool _isMoving;

    private Routine(Component owner) => Owner = owner;

    public bool Done { get; private set; }

    /// <summary>The exception that ended the routine.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Whether a routine goes on once this frame is drawn.</summary>
    internal static bool IsAnyAwaitingDrawing => s_all.Exists(static routine => !routine.Done && routine._waitsFor == Wait.EndOfFrame);

    internal Component Owner { get; }

    internal static Routine Start(Component owner, IEnumerator body)
    {
        var routine = new Routine(owner);
        routine._bodies.Push(body);
        if (!Exists(owner) || !owner.Object.ActiveInHierarchy)
        {
            EngineLog.Write(LogLevel.Error, "A routine cannot run on an inactive object", owner);
            routine.Done = true;
            return routine;
        }
        s_all.Add(routine);
        routine.Move();
        return routine;
    }

    internal static void DropAllOf(Component owner)
    {
        // Drop leaves the list as it is, so the index stays valid even if a finally block starts
        // another routine.
        for (var i = 0; i < s_all.Count; i++)
        {
            if (s_all[i].Owner == owner)
                s_all[i].Drop();
        }
    }

    /// <summary>Resumes each routine whose wait is over; after drawing those that waited for the end of the frame.</summary>
    internal static void ResumeAll(bool endOfFrame)
    {
        // Routines started during the pass are added behind count; Start has already moved them,
        // so they wait for a later pass.
        var count = s_all.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = s_all[i];
            if (!routine.Done && (routine._waitsFor == Wait.EndOfFrame) == endOfFrame)
                routine.Resume(endOfFrame);
        }
        if (!s_hasDone)
            return;
        s_hasDone = false;
        s_all.RemoveAll(static r => r.Done);
    }

    internal static void Reset() => s_all.Clear();

    /// <summary>Stops the coroutine; its finally blocks run.</summary>
    internal void Drop()
    {
        if (Done)
            return;
        Done = s_hasDone = true;
        // An iterator cannot be disposed while its own MoveNext runs, so in that case Move's
        // finally block does it afterwards.
        if (!_isMoving)
            DisposeBodies();
    }

    private void Resume(bool endOfFrame)
    {
        // Asked at most once a frame: a yield return null in frame 7 lets the body go on in frame
        // 8 at the earliest.
        if (!endOfFrame && _askedInFrame == Clock.Frame)
            return;
        _askedInFrame = Clock.Frame;
        try
        {
            if (!endOfFrame && MustWait(false))
                return;
        }
        catch (Exception exception)
        {
            Fail(exception);
            return;
        }
        Move();
    }

    /// <summary>Advances the innermost enumerator to its next yield.</summary>
    private void Move()
    {
        // The body draws from its scene's stream. The previous one is restored at the end, because
        // a body may start another routine midway.
        var random = Rng.Current;
        Rng.Current = Owner.Object.Scene.Random ?? Rng.Global;
        _isMoving = true;
        try
        {
            while (_bodies.TryPeek(out var body))
            {
                var goesOn = body.MoveNext();
                // The body may have dropped its own routine, for example by deactivating its
                // owner's object.
                if (Done)
                    break;
                if (!goesOn)
                {
                    (_bodies.Pop() as IDisposable)?.Dispose();
                    continue;
                }

                _waitsFor = body.Current;
                _askedInFrame = Clock.Frame;
                // A nested body starts right away, and a wait that is already over costs no frame.
                if (_waitsFor is IEnumerator inner)
                    _bodies.Push(inner);
                else if (MustWait(true))
                    return;
            }
            if (!Done)
                Done = s_hasDone = true;
        }
        catch (Exception exception)
        {
            Fail(exception);
        }
        finally
        {
            _isMoving = false;
            Rng.Current = random;
            if (Done)
                DisposeBodies();
        }
    }

    /// <summary>
    /// Null and other plain values wait just once: justYielded is true in Move and false in Resume.
    /// </summary>
    private bool MustWait(bool justYielded) =>
        _waitsFor switch
        {
            WaitObject wait => wait.KeepWaiting,
            Routine other => !other.Done,
            Handle handle => !handle.Done,
            Task task => !HasEnded(task),
            _ => justYielded,
        };

    /// <summary>Rethrows the exception of a faulted task.</summary>
    private static bool HasEnded(Task task)
    {
        if (task.IsCompleted)
            task.GetAwaiter().GetResult();
        return task.IsCompleted;
    }

    /// <summary>
    /// Routines that wait for this one look only at Done, so they go on after a failure too.
    /// </summary>
    private void Fail(Exception exception)
    {
        Error = exception;
        Done = s_hasDone = true;
        EngineLog.Write(exception, Owner);
        if (!_isMoving)
            DisposeBodies();
    }

    private void DisposeBodies()
    {
        while (_bodies.TryPop(out var body))
            Safe.Run(() => (body as IDisposable)?.Dispose());
    }
}
