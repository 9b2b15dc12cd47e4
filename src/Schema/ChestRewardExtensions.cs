using Google.Protobuf.Reflection;

namespace Proto;

public static class ChestRewardExtensions
{
    private static readonly EnumDescriptor Visuals = ChestRewardReflection.Descriptor.FindTypeByName<EnumDescriptor>(nameof(ChestVisual));

    /// <summary>The name as the schema writes it; in lower case it is the name of the chest's art.</summary>
    public static string? GetOriginalEnumValueName(this ChestVisual chestVisual) => Visuals.FindValueByNumber((int)chestVisual)?.Name;
}
