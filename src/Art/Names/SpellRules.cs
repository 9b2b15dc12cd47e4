/*
 * Maps a flat spell name to a symbol and an element by searching it for fragments. For takes the
 * first rule whose fragment occurs in the name, lets an element named in the text override the
 * rule's own, and falls back on the name's hash if no rule fits. Order in the table therefore
 * matters: "antiheal" and "healingcurse" must come before "heal", and "arrowrain" before "arrow",
 * or the shorter fragment would take their names. Matches searches the same table plus four
 * general words, so a new rule also widens what counts as an action.
 */
namespace Brightoak.Art;

/// <summary>Finds the symbol and the colours of a spell from its name.</summary>
internal static class SpellRules
{
    /// <summary>Name fragments, the most specific first; the first match wins.</summary>
    private static readonly (string Part, string Symbol, Element Element)[] s_rules =
    [
        ("fireball", "flame", Element.Fire),
        ("healoasis", "drop", Element.Nature),
        ("waterwave", "wave", Element.Water),
        ("stasistrap", "trap", Element.Shadow),
        ("golem", "golem", Element.Nature),
        ("chainlightning", "bolt", Element.Light),
        ("arrowrain", "arrows", Element.Nature),
        ("boomerang", "boomerang", Element.Fire),
        ("healsingle", "heart", Element.Light),
        ("tornado", "tornado", Element.Water),
        ("antiheal", "bone", Element.Shadow),
        ("healingcurse", "skull", Element.Shadow),
        ("bonecurse", "bone", Element.Shadow),
        ("cursehealing", "skull", Element.Shadow),
        ("removedebuff", "sun", Element.Light),
        ("myconid", "mushroom", Element.Fire),
        ("summoneggs", "web", Element.Shadow),
        ("summon", "aura", Element.Shadow),
        ("reinforcements", "flag", Element.Fire),
        ("spawn", "aura", Element.Shadow),
        ("web", "web", Element.Shadow),
        ("meteor", "meteor", Element.Fire),
        ("rock", "stone", Element.Nature),
        ("earthquake", "stone", Element.Nature),
        ("explo", "burst", Element.Fire),
        ("clusterbomb", "bomb", Element.Fire),
        ("grenade", "potion", Element.Fire),
        ("alchemist", "potion", Element.Nature),
        ("hammer", "hammer", Element.Fire),
        ("axe", "axe", Element.Fire),
        ("rapier", "swords", Element.Fire),
        ("sword", "swords", Element.Fire),
        ("morningstar", "hammer", Element.Light),
        ("volley", "arrows", Element.Nature),
        ("multishot", "arrows", Element.Nature),
        ("arrow", "arrow", Element.Water),
        ("shooter", "arrow", Element.Fire),
        ("ballista", "arrow", Element.Fire),
        ("bolt", "moon", Element.Water),
        ("moon", "moon", Element.Water),
        ("missiles", "stars", Element.Shadow),
        ("lightning", "bolt", Element.Light),
        ("shock", "bolt", Element.Water),
        ("tempest", "bolt", Element.Water),
        ("blizzard", "snow", Element.Water),
        ("iceblast", "snow", Element.Water),
        ("freez", "snow", Element.Water),
        ("frost", "snow", Element.Water),
        ("chill", "snow", Element.Water),
        ("slow", "clock", Element.Water),
        ("rejuvenate", "leaf", Element.Nature),
        ("regenerate", "leaf", Element.Nature),
        ("heal", "cross", Element.Light),
        ("aid", "cross", Element.Light),
        ("protect", "shield", Element.Water),
        ("armor", "shield", Element.Light),
        ("revenge", "thorns", Element.Fire),
        ("rage", "fist", Element.Fire),
        ("buffattack", "fist", Element.Fire),
        ("taunt", "fist", Element.Nature),
        ("knockback", "fist", Element.Water),
        ("pull", "chain", Element.Shadow),
        ("chain", "chain", Element.Light),
        ("sprint", "boot", Element.Nature),
        ("charge", "boot", Element.Fire),
        ("phase", "ghost", Element.Water),
        ("daze", "stars", Element.Light),
        ("stun", "stars", Element.Light),
        ("mind", "eye", Element.Shadow),
        ("beholder", "eye", Element.Fire),
        ("vulnerab", "aim", Element.Fire),
        ("weaken", "broken_sword", Element.Nature),
        ("fright", "skull", Element.Shadow),
        ("acid", "potion", Element.Nature),
        ("poison", "skull", Element.Nature),
        ("snake", "skull", Element.Nature),
        ("sludge", "drop", Element.Nature),
        ("splash", "drop", Element.Nature),
        ("vampir", "fangs", Element.Shadow),
        ("drain", "heart", Element.Shadow),
        ("lifesteal", "heart", Element.Shadow),
        ("fan", "tornado", Element.Fire),
        ("incinerate", "flame", Element.Fire),
        ("firestorm", "flame", Element.Fire),
        ("fire", "flame", Element.Fire),
        ("burn", "flame", Element.Fire),
        ("flame", "flame", Element.Fire),
        ("ignite", "flame", Element.Fire),
        ("montez", "flame", Element.Fire),
        ("blast", "burst", Element.Fire),
        ("aura", "aura", Element.Shadow),
        ("aoe", "burst", Element.Shadow),
        ("spirit", "aura", Element.Light),
        ("circle", "aura", Element.Light),
    ];

    /// <summary>
    /// Symbols for names that no rule fits. The hash picks by position, so adding, removing or
    /// moving an entry changes the symbols of such spells.
    /// </summary>
    private static readonly string[] s_others = ["sun", "star", "burst", "stars", "moon", "aura", "eye", "fist", "swords", "leaf", "crown"];

    /// <summary>True if the name describes an action rather than a character.</summary>
    public static bool Matches(string flat) =>
        s_rules.Any(r => flat.Contains(r.Part))
        || flat.Contains("spell")
        || flat.Contains("power")
        || flat.Contains("ability")
        || flat.Contains("special");

    /// <summary>
    /// Expects the name in lower case without separators, as Words.Flat gives it. The search is
    /// case-sensitive and takes no account of word limits, so "Fire_Ball" would find neither
    /// "fireball" nor "fire".
    /// </summary>
    public static (string Symbol, Element Element) For(string flat)
    {
        // Used only if no rule fits. Hashing the whole name keeps the symbol and element of an
        // unknown spell the same in every run.
        var hash = StableHash.Of(flat);
        // If nothing matches, FirstOrDefault returns a tuple of default values. A null part is the
        // sign of that; the element in it is then just the enum's zero value and must not be used.
        var (part, symbol, element) = s_rules.FirstOrDefault(r => flat.Contains(r.Part));
        // An element in the name beats the rule's but leaves the symbol alone: "firearrow" matches
        // "arrow", whose element is Water, and becomes an arrow of Fire. "darkspell" fits no rule,
        // so its symbol comes from the hash, but "dark" still makes it Shadow.
        return part == null
            ? (hash.Pick<string>("symbol", s_others), ElementOf(flat) ?? (Element)hash.Pick("element", 5))
            : (symbol, ElementOf(flat) ?? element);
    }

    /// <summary>
    /// Returns null if the name tells no element, which lets For use the rule's or the drawn one.
    /// Water is tested first, so a name with both "frost" and "fire" is Water. Light needs the full
    /// "elementallight", so "lightning" is left to its rule, and "elementalair" gives Light too,
    /// not Air.
    /// </summary>
    private static Element? ElementOf(string flat) =>
        flat.Contains("water") || flat.Contains("frost") || flat.Contains("ice") ? Element.Water
        : flat.Contains("fire") ? Element.Fire
        : flat.Contains("dark") || flat.Contains("psion") || flat.Contains("shade") ? Element.Shadow
        : flat.Contains("earth") || flat.Contains("fey") || flat.Contains("acid") ? Element.Nature
        : flat.Contains("elementallight") || flat.Contains("elementalair") ? Element.Light
        : null;
}
