namespace Brightoak.Art;

internal enum Headgear
{
    None,
    Plume,
    Horned,
    Winged,
    GreatHelm,
    Circlet,
    FeatherHood,
    FeatherCap,
    Bandana,
    Headband,
    Hood,
    MaskedHood,
    WizardHat,
    RoundCap,
    Veil,
    Crown,
    StrawHat,
    SkullMask,
    Antlers,
    Leaves,
}
