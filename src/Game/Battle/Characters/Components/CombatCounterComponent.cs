/// <summary>Counts regular attacks, and how many in a row went to the same target.</summary>
public sealed class CombatCounterComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private int _regularAttackCounter;
    private int _regularAttackChainCounter;
    private SyncedObjectId _lastTarget;
    private uint _lastPowerCluster;

    public int GetRegularAttackCount() => _regularAttackCounter;

    public int GetRegularAttackChainCount() => _regularAttackChainCounter;

    /// <summary>All hits of one power cluster count as one attack.</summary>
    public void OnResolvePower(CharacterGo? target, Combat.PowerTags powerTags, uint powerClusterTicket)
    {
        // Ticket 0 is exempt from the duplicate check, so each such hit counts as its own attack.
        if (!powerTags.HasFlag(Combat.PowerTags.RegularAttack) || powerClusterTicket != 0 && powerClusterTicket == _lastPowerCluster)
            return;
        var targetId = Exists(target) ? target.SyncedObjectId : SyncedObjectId.Invalid;
        // Resetting before Increment makes this attack the first of a new chain: targets A, A, B
        // give chains of 1, 2, 1 and a total of 3. Attacks without a valid target give a chain of
        // 1 each.
        if (targetId == SyncedObjectId.Invalid || targetId != _lastTarget)
            ResetChain();
        Increment(targetId, powerClusterTicket);
    }

    public void Increment(SyncedObjectId targetId, uint powerCluster)
    {
        _lastTarget = targetId;
        _lastPowerCluster = powerCluster;
        _regularAttackCounter++;
        _regularAttackChainCounter++;
    }

    /// <summary>
    /// The total count is left alone, so it also survives death; forgetting the ticket lets the
    /// next hit count again.
    /// </summary>
    public void ResetChain()
    {
        _regularAttackChainCounter = 0;
        _lastTarget = SyncedObjectId.Invalid;
        _lastPowerCluster = 0;
    }

    public void OnCharacterDie() => ResetChain();
}
