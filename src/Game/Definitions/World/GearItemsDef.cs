/// <summary>The content of "World/gear".</summary>
public sealed class GearItemsDef
{
    public GearDef[] Gear = [];
    public GearSet[] GearSets = [];
}
