/// <summary>Waits for some scaled seconds.</summary>
public sealed class GameActionWait(float seconds, bool blockInput) : GameActionBase
{
    private const string SpinnerId = "wait";

    private float _timer = seconds;

    public override void OnStart()
    {
        if (blockInput)
            Init.Instance.BusySpinner.Show(SpinnerId, false, true);
    }

    public override bool OnTick()
    {
        // A frame whose scaled delta is 0 does not shorten the wait.
        _timer -= Clock.Delta;
        if (_timer > 0)
            return true;
        // Runs even if OnStart showed nothing, so the spinner has to accept an id without a
        // request.
        Init.Instance.BusySpinner.Hide(SpinnerId);
        return false;
    }
}
