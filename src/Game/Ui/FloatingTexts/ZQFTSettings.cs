namespace Brightoak.UI;

/// <summary>All kinds of floating texts.</summary>
public sealed class ZQFTSettings : Asset
{
    public sealed class Preset
    {
        public string Id = "";
        public required Template Template;
        public ZQFTAnim Animation = new();
        public Color Color = Color.White;

        /// <summary>Moves on while the game pauses.</summary>
        public bool UnscaleTimeMode;

        /// <summary>Texts of this preset make way for each other: words go below older ones, numbers beside them.</summary>
        public bool AvoidsOverlap;
    }

    public sealed class PresetOverride
    {
        /// <summary>Nothing keeps the preset's colour.</summary>
        public Color Color;
    }

    public sealed class TemplateSettings
    {
        public required Template Template;
        public int PoolPreloadedCount = 5;
    }

    public List<Preset> Presets = [];
    public List<TemplateSettings> PoolSettings = [];

    public Preset? GetPresetById(string id)
    {
        foreach (var preset in Presets)
        {
            if (preset.Id == id)
                return preset;
        }
        return null;
    }
}
