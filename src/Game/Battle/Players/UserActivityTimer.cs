/// <summary>Seconds of running battle since a player last acted or, on a client, touched the screen.</summary>
public sealed class UserActivityTimer(PlayerGo player)
{
    public float ScaledTimeSinceLastAction { get; private set; }
    public float UnscaledTimeSinceLastAction { get; private set; }

    // Since the last action or touch, whichever came later.
    public float ScaledTimeSinceLastInteraction { get; private set; }
    public float UnscaledTimeSinceLastInteraction { get; private set; }

    public void OnAction()
    {
        ScaledTimeSinceLastAction = 0;
        UnscaledTimeSinceLastAction = 0;
        OnInteraction();
    }

    public void Update()
    {
        if (!player.Activity.IsBattleRunning)
            return;
        if (player.IsClient && Pointer.Held)
            OnInteraction();
        ScaledTimeSinceLastAction += Clock.Delta;
        ScaledTimeSinceLastInteraction += Clock.Delta;
        UnscaledTimeSinceLastAction += Clock.UnscaledDelta;
        UnscaledTimeSinceLastInteraction += Clock.UnscaledDelta;
    }

    private void OnInteraction()
    {
        ScaledTimeSinceLastInteraction = 0;
        UnscaledTimeSinceLastInteraction = 0;
    }
}
