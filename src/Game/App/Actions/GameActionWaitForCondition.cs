/// <summary>
/// Holds the queue until the condition returns true, testing it on each tick from the starting
/// frame on, optionally under the busy spinner.
/// </summary>
public sealed class GameActionWaitForCondition(Func<bool> condition, bool blockInput) : GameActionBase
{
    private const string SpinnerId = "condition";

    public override void OnStart()
    {
        if (blockInput)
            Init.Instance.BusySpinner.Show(SpinnerId, false, true);
    }

    public override bool OnTick()
    {
        if (!condition())
            return true;
        Init.Instance.BusySpinner.Hide(SpinnerId);
        return false;
    }
}
