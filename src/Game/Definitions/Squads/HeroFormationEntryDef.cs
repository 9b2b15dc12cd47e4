/// <summary>Where in its squad a hero likes to walk.</summary>
public sealed class HeroFormationEntryDef
{
    public Formations.SlotType SlotType;
}
