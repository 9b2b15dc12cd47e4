/// <summary>Turns the damage of a power into something good for friends.</summary>
public sealed class HarvesterDef
{
    public enum ReceiverType
    {
        Nearest = 0,
        Random = 1,
        Self = 2,
        All = 3,
    }

    /// <summary>What all receivers get: a part each, or everything each.</summary>
    public enum ReceiverSplitType
    {
        EvenSplit = 0,
        Duplicate = 1,
    }

    /// <summary>Whatever the damage.</summary>
    public float FixedAmount;

    public float DamageConversionFraction;

    /// <summary>The most damage that counts; 0: all of it.</summary>
    public float ConvertedDamageCap;

    public ReceiverType Receiver;
    public ReceiverSplitType ReceiverSplit;
    public CombatMaths.TeamId ReceiverTeamMask = CombatMaths.TeamId.Everyone;

    /// <summary>Without a certain product nothing is harvested.</summary>
    public HarvestReceiverDef.HarvestResourceType Product;

    /// <summary>Overrides the receivers' own definition.</summary>
    public HarvestReceiverDef? ForcedReceiverDef;

    public bool IsEnabled => Product != HarvestReceiverDef.HarvestResourceType.Anything;
}
