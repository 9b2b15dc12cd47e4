namespace Proto;

public sealed partial class GearUpgradeMaterial
{
    public void Clear() => Common = Rare = Epic = 0;

    /// <summary>A reward without material has none to add.</summary>
    public void Add(GearUpgradeMaterial? other)
    {
        if (other == null)
            return;

        Common += other.Common;
        Rare += other.Rare;
        Epic += other.Epic;
    }
}
