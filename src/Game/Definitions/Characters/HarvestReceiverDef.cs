/// <summary>What a character accepts of others' harvests, and what brings it.</summary>
public sealed class HarvestReceiverDef
{
    public enum HarvestResourceType
    {
        Anything = 0,
        Charge = 1,
        Hitpoints = 2,
    }

    /// <summary>Counts the projectiles of the receiver.</summary>
    public int ProjectileIndex;

    /// <summary>Counts those of the spell, where one harvests; negative: the receiver's.</summary>
    public int SpellProjectileIndex = -1;

    public HarvestResourceType Product;
}
