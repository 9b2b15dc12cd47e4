/*
 * Holds the localization keys of the loadout screens as static fields, built once when the class
 * is first used.
 */
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>The texts that only the loadout screens show.</summary>
internal static class LoadoutTexts
{
    public static readonly LocalizedKey Change = Key("change"),
        ChangeHint = Key("change_hint"),
        HoldHint = Key("hold_hint"),
        NoMatch = Key("no_match"),
        NoSynergies = Key("no_synergies"),
        Current = Key("current"),
        LowPowerTitle = Key("low_power_title"),
        LowPower = Key("low_power"),
        PlayAnyway = Key("play_anyway"),
        AllElements = Key("all_elements"),
        AllRoles = Key("all_roles"),
        MostUsedHint = Key("most_used_hint"),
        Recommended = Key("recommended"),
        Yours = Key("yours"),
        Favored = Key("favored"),
        FilledWithGear = Key("filled_with_gear"),
        Saved = Key("saved"),
        SlotNumber = Key("slot_number");

    /// <summary>
    /// The prefix keeps short names apart from other general texts: "change" becomes
    /// "loadout:change". A name here must match its entry in the texts, which the compiler cannot
    /// check.
    /// </summary>
    private static LocalizedKey Key(string name) => AppTexts.General("loadout:" + name);
}
