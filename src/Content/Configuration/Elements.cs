using Proto;
using static Proto.ElementalType;

namespace Brightoak.Content.Configuration;

internal static class Elements
{
    public static IReadOnlyList<ElementalType> All { get; } = [Air, ElementalType.Morrowen, Earth, Fire, Aether, Water];

    /// <summary>The word that ids and text keys use.</summary>
    public static string Word(ElementalType element) =>
        element switch
        {
            ElementalType.Morrowen => "dark",
            Aether => "light",
            _ => element.ToString().ToLowerInvariant(),
        };

    public static ElementalType Opposite(ElementalType element) =>
        element switch
        {
            Air => Earth,
            Earth => Air,
            Fire => Water,
            Water => Fire,
            Aether => ElementalType.Morrowen,
            _ => Aether,
        };

    public static ElementalEnhancement Strong(ElementalType element) => new() { StrongPresence = { element } };
}
