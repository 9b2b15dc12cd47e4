/// <summary>The rules for calling the squad back.</summary>
public sealed class PlayerInteractionDef
{
    public enum RecallOrderType
    {
        Teleport = 0,
        Return = 1,
    }

    /// <summary>Seconds after each recall, used in turn.</summary>
    public float[] RecallCooldown = [];
    public float InitialRecallCooldown;
    public int MaxRecalls;
    public RecallOrderType RecallOrder;
}
