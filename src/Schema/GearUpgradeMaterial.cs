namespace Proto;

public sealed partial class GearUpgradeMaterial
{
    public void Clear() => Common = Rare = Epic = 0;

    public void Add(GearUpgradeMaterial other)
    {
        Common += other.Common;
        Rare += other.Rare;
        Epic += other.Epic;
    }
}
