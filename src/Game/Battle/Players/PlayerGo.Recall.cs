// Calling the squad back to its respawn points, on a cooldown.
public sealed partial class PlayerGo
{
    /// <summary>
    /// Null when the game mode's modifiers define no interactions; no recall is possible then.
    /// </summary>
    private PlayerInteractionDef? Interactions => GameMode.Modifiers.Interactions;

    public int GetRecallCount() => _recallsUsed;

    public bool HaveRecallsLeft() => Interactions is { } rules && (rules.MaxRecalls == 0 || _recallsUsed < rules.MaxRecalls);

    public bool IsRecallOrderReady() =>
        Interactions is { } rules
        && (rules.MaxRecalls < 0 || _recallsUsed < rules.MaxRecalls)
        && (IsServer ? _serverRecallOrderCooldown >= _serverRecallOrderCooldownTarget : _clientRecallOrderCooldown.IsDone);

    /// <summary>The cooldown that would follow a recall now. The authored ones are used in turn.</summary>
    public float CalcRecallCooldown()
    {
        // An infinite cooldown never runs out, so no further recall becomes ready through waiting.
        if (!HaveRecallsLeft())
            return float.PositiveInfinity;
        // With cooldowns 10, 20 and 30 and three recalls used, 3 % 3 = 0 picks 10 again. An empty
        // or missing list means no cooldown.
        return Interactions!.RecallCooldown is { Length: > 0 } cooldowns ? cooldowns[_recallsUsed % cooldowns.Length] : 0;
    }

    /// <summary>What is left of the cooldown, from 1 down to 0.</summary>
    public float GetClientRecallOrderCooldown()
    {
        if (IsClient)
            return 1 - _clientRecallOrderCooldown.Progress;
        // The server's value counts up to its target: 5 of 20 gives 1 - 0.25 = 0.75. The check on
        // the target avoids dividing by zero when there is no cooldown.
        return _serverRecallOrderCooldownTarget > 0 ? 1 - _serverRecallOrderCooldown / _serverRecallOrderCooldownTarget : 0;
    }

    public void HandleRecallButton()
    {
        AssertIsClient();
        // The client applies the recall before the server has agreed, and sends the same id with
        // the command.
        UseRecall(++_lastInteractionId);
        BuildCommand(CmdRecallSquad).WriteInt(_lastInteractionId).Send();
        UserActivityTimer.OnAction();
    }

    public void UseRecall(int interactionId)
    {
        Log.Player.Log(IsServer ? "[Server] Squad Recall" : "[Client] Squad Recall");
        // Read before the count goes up, because the count selects the cooldown; the other order
        // would skip the first one.
        var cooldown = CalcRecallCooldown();
        _recallsUsed++;
        if (IsServer)
        {
            _serverRecallOrderCooldownTarget = cooldown;
            _serverRecallOrderCooldown = 0;
            // Other kinds of recall order end here on the server, with the count and cooldown
            // updated but the squad not recalled by this method.
            if (Interactions?.RecallOrder != PlayerInteractionDef.RecallOrderType.Teleport)
                return;
            Squad.Recall();
        }
        else
            _clientRecallOrderCooldown = NewRecallClock(cooldown);
        CameraOperator?.CameraController.PositionCameraAt(Vec2.Zero);
    }

    private void OnCmdRecallSquad(int interactionId)
    {
        // The server checks again by its own cooldown and count. A refused request is dropped
        // without a reply from here.
        if (!InteractionsEnabled || !IsRecallOrderReady())
            return;
        CountUserAction();
        UseRecall(interactionId);
    }

    private static ReplicatedTimer NewRecallClock(float cooldown) => new(0.05f, 0, cooldown);
}
