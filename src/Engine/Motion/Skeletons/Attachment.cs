namespace Brightoak.Engine;

/// <summary>Something that a slot can hold.</summary>
public abstract class Attachment(string slot, string name)
{
    public string Slot { get; } = slot;
    public string Name { get; } = name;

    public override string ToString() => $"{Slot}/{Name}";
}
