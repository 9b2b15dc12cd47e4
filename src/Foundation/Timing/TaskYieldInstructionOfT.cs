/// <summary>Lets a routine wait for a task and read its result afterwards.</summary>
public sealed class TaskYieldInstruction<T>(Task<T> task) : TaskYieldInstruction(task)
{
    public new Task<T> Task { get; } = task;
    public T Result => Task.Result;
}
