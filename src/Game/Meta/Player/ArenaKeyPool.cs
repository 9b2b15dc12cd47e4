using Proto;
using Rewards = Proto.Player.Inventory.Types.Rewards;

/// <summary>The keys that arena matches can still pay. They refill in the local inventory until the server's next word.</summary>
public sealed class ArenaKeyPool(Player player)
{
    public int Keys
    {
        get
        {
            Refill();
            return Pool.ArenaModeKeyPool;
        }
    }

    public bool IsRecharging => Pool.ArenaModeTimerStarted == 1 && Period > 0 && Settings.ArenaPoolRechargeKeyCount > 0;

    public long SecondsToNextKeys => Pool.ArenaModeTimer + Period - player.ServerTimeRaw;

    private Rewards Pool => player.Inventory.Rewards;
    private DynamicMetaGameSetup.Types.KeyRewardMeta Settings => player.MetaGameSetup.KeyRewards;
    private int Period => (int)(Settings.ArenaPoolRechargeTimeMinutes * 60);

    private void Refill()
    {
        while (IsRecharging && SecondsToNextKeys <= 0)
        {
            Pool.ArenaModeTimer += Period;
            Pool.ArenaModeKeyPool = Math.Min(Pool.ArenaModeKeyPool + Settings.ArenaPoolRechargeKeyCount, Settings.KeysInArenaPool);
            if (Pool.ArenaModeKeyPool == Settings.KeysInArenaPool)
                Pool.ArenaModeTimerStarted = 0;
        }
    }
}
