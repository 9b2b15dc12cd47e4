/// <summary>When and how often dead heroes come back.</summary>
public sealed class ResurrectionDef
{
    public enum ResurrectionChargeBehaviour
    {
        Disabled = 0,
        ReviveClearCharge = 1,
        ReviveKeepCharge = 2,
        ReviveFixedCharge = 3,
        ReviveHighestCharge = 4,
    }

    /// <summary>Per hero; negative means unlimited.</summary>
    public int MaxResurrections;

    /// <summary>Seconds to wait, by the number of the hero's earlier revivals. The last entry holds for all later ones.</summary>
    public float[] ResurrectionTime = [];
    public bool AutoResurrect = true;

    /// <summary>Negative means unlimited.</summary>
    public int ResurrectionsPerTeam = -1;
    public ResurrectionChargeBehaviour ResurrectionChargeMode;
    public float ResurrectionCharge;
}
