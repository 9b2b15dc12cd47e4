/*
 * Keeps the localization keys of the inspectors in one place, each created once when the class is
 * first used.
 */
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>The texts that only the inspectors show.</summary>
internal static class InspectorTexts
{
    public static readonly LocalizedKey Backstory = Key("backstory"),
        SpecialAbility = Key("special_ability"),
        Upgrade = Key("upgrade"),
        SkinName = Key("skin_name"),
        Hours = Key("hours"),
        Fragments = Key("fragments"),
        Affinity = Key("affinity"),
        SoulHint = Key("soul_hint"),
        SoulUnknown = Key("soul_unknown"),
        NotCollected = Key("not_collected"),
        AttackType = Key("attack_type"),
        EssenceSource = Key("essence_source");

    /// <summary>
    /// The prefix keeps these names apart from other general texts: "hours" becomes
    /// "inspect:hours".
    /// </summary>
    private static LocalizedKey Key(string name) => AppTexts.General("inspect:" + name);
}
