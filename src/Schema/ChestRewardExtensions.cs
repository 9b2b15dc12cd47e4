using System.Reflection;
using Google.Protobuf.Reflection;

namespace Proto;

public static class ChestRewardExtensions
{
    // From the attributes, because the descriptor of the enum would bring those of half the schema with it, at each start.
    private static readonly Dictionary<ChestVisual, string?> Names = Enum.GetValues<ChestVisual>()
        .ToDictionary(
            static visual => visual,
            static visual => typeof(ChestVisual).GetField(visual.ToString())?.GetCustomAttribute<OriginalNameAttribute>()?.Name
        );

    /// <summary>The name as the schema writes it; in lower case it is the name of the chest's art.</summary>
    public static string? GetOriginalEnumValueName(this ChestVisual chestVisual) => Names.GetValueOrDefault(chestVisual);
}
