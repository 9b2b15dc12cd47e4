namespace Brightoak.Art;

/// <summary>What stands out from a two-legged body, so that its outline alone tells who it is.</summary>
[Flags]
internal enum Ornament
{
    None = 0,

    /// <summary>A rusty sword that somebody left in it.</summary>
    Impaled = 1 << 0,

    /// <summary>Ribs that have grown out of the back.</summary>
    Bones = 1 << 1,

    /// <summary>A stiff collar of long points behind the head.</summary>
    Collar = 1 << 2,

    /// <summary>Skulls that circle around it.</summary>
    Souls = 1 << 3,

    /// <summary>A skull too large for any hat, with a shining stone in its forehead.</summary>
    Cranium = 1 << 4,

    /// <summary>A shining ring behind the head.</summary>
    Halo = 1 << 5,

    /// <summary>Crystals that float around it.</summary>
    Shards = 1 << 6,

    /// <summary>Horns on the shoulders that close above the head like pincers.</summary>
    Pincers = 1 << 7,

    /// <summary>Round plates on both hands.</summary>
    Discs = 1 << 8,

    /// <summary>Glasses of harvested light on the back.</summary>
    Jars = 1 << 9,

    /// <summary>Crystals that grow out of the back.</summary>
    Brood = 1 << 10,

    /// <summary>A lizard's spread collar of skin.</summary>
    Frill = 1 << 11,

    /// <summary>A lizard's long crest, and feathers on its arms.</summary>
    Crest = 1 << 12,

    /// <summary>A lizard's shell, and a club at the end of its tail.</summary>
    Shell = 1 << 13,

    /// <summary>Upright feathers on the head, and spare spears on the back.</summary>
    Feathers = 1 << 14,

    /// <summary>A high sail along a lizard's back.</summary>
    Sail = 1 << 15,

    /// <summary>Horns of its own, not a helmet's.</summary>
    Horns = 1 << 16,
}
