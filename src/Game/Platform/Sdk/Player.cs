namespace Vantor;

/// <summary>The player's identity at the publisher.</summary>
public sealed class Player(string playerId, string customerId)
{
    public string GetPlayerId() => playerId;

    public string GetCustomerId() => customerId;
}
