namespace Brightoak.Engine;

/// <summary>The layers by which cameras choose what they draw.</summary>
public static class Layers
{
    public const int Default = 0,
        Tiled = 1,
        TiledEffects = 2,
        Effects = 3,
        Server = 4,
        Ui = 5,
        UiParticles = 8,
        UiModalParticles = 9,
        UiModal = 10;

    private static readonly string?[] s_names =
    [
        "Default",
        "Tiled",
        "TiledEffects",
        "Effects",
        "Server",
        "UI",
        null,
        null,
        "UI Particles",
        "UI Modal Particles",
        "UI Modal",
    ];

    /// <summary>The layer's number, or -1 when no layer has the name.</summary>
    public static int Find(string name) => Array.IndexOf(s_names, name);

    public static uint Mask(params ReadOnlySpan<int> layers)
    {
        uint mask = 0;
        foreach (var layer in layers)
            mask |= 1u << layer;
        return mask;
    }
}
