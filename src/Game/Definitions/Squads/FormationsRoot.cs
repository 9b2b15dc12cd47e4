/// <summary>The designed formations of hero squads, as the file holds them.</summary>
public sealed class FormationsRoot
{
    public ConfigurationDef[] Configurations = [];
    public PatternDef[] Patterns = [];

    /// <summary>Gives each position of a pattern to a rank.</summary>
    public sealed class ConfigurationDef
    {
        /// <summary>A rank and the position within it; the values without a position are not accepted.</summary>
        public enum BriefSlotType
        {
            Unknown = 0,
            F = 100,
            F1 = 101,
            F2 = 102,
            F3 = 103,
            F4 = 104,
            F5 = 105,
            M = 200,
            M1 = 201,
            M2 = 202,
            M3 = 203,
            M4 = 204,
            M5 = 205,
            B = 300,
            B1 = 301,
            B2 = 302,
            B3 = 303,
            B4 = 304,
            B5 = 305,
        }

        public string Name = "";
        public string Pattern = "";

        /// <summary>One for each offset of the pattern.</summary>
        public BriefSlotType[] Slots = [];
    }

    public sealed class PatternDef
    {
        public string Name = "";

        /// <summary>Pairs of x and y, in cells.</summary>
        public float[][] Offsets = [];
    }
}
