using System.Runtime.ExceptionServices;

/// <summary>Lets a routine wait for a task; the task's exception surfaces in the routine.</summary>
public class TaskYieldInstruction(Task task) : WaitObject
{
    public Task Task { get; } = task;

    public override bool KeepWaiting
    {
        get
        {
            if (Task.Exception is { } exception)
                ExceptionDispatchInfo.Throw(exception.InnerException ?? exception);
            return !Task.IsCompleted;
        }
    }
}
