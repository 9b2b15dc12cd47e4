/*
 * Frames small models as square icons and turns free-form icon names into symbols. Draw sets the
 * scale, line widths and position for a model. Find tries a mark first, then a symbol's exact
 * name, then the ordered rules and last any symbol name found inside the text, and has the result
 * drawn by Symbol.Draw in colours from ColorsOf. Symbol.Draw in turn comes back to Draw here with
 * the finished model.
 */
using System.Numerics;

namespace Brightoak.Art;

/// <summary>Draws small models as icons and finds the symbol that a name asks for.</summary>
internal static class Icons
{
    /// <summary>Name fragments and their symbols, the most specific first. A name that is itself a symbol's gets that symbol.</summary>
    private static readonly (string Part, string Symbol)[] s_rules =
    [
        ("missing", ""),
        ("energy", "bolt"),
        ("stamina", "bolt"),
        ("gold", "coin"),
        ("coin", "coin"),
        ("diamond", "gem"),
        ("gem", "gem"),
        ("soul", "flame"),
        ("hitpoint", "heart"),
        ("health", "heart"),
        ("magicprotection", "sun"),
        ("defen", "shield"),
        ("protect", "shield"),
        ("fortitude", "shield"),
        ("armor", "shield"),
        ("attackspeed", "boot"),
        ("speed", "boot"),
        ("extradamage", "axe"),
        ("damage", "swords"),
        ("attack", "swords"),
        ("battle", "swords"),
        ("arena", "swords"),
        ("pvp", "swords"),
        ("criticalchance", "aim"),
        ("vampir", "heart"),
        ("summon", "aura"),
        ("trapped", "trap"),
        ("taunt", "fist"),
        ("rage", "fist"),
        ("stun", "stars"),
        ("daze", "stars"),
        ("slow", "clock"),
        ("timer", "clock"),
        ("time", "clock"),
        ("revenge", "swords"),
        ("removedebuff", "sun"),
        ("curse", "skull"),
        ("skeleton", "skull"),
        ("fright", "skull"),
        ("poison", "skull"),
        ("bone", "bone"),
        ("charge", "bolt"),
        ("frozen", "snow"),
        ("chill", "snow"),
        ("frail", "potion"),
        ("weaken", "potion"),
        ("vulnerab", "aim"),
        ("heal", "cross"),
        ("shop", "bag"),
        ("store", "bag"),
        ("bag", "bag"),
        ("inventory", "bag"),
        ("mail", "letter"),
        ("inbox", "letter"),
        ("message", "letter"),
        ("settings", "gear"),
        ("option", "gear"),
        ("friend", "people"),
        ("clan", "people"),
        ("guild", "people"),
        ("social", "people"),
        ("profile", "people"),
        ("quest", "scroll"),
        ("mission", "scroll"),
        ("news", "scroll"),
        ("deck", "book"),
        ("spell", "book"),
        ("codex", "book"),
        ("trophy", "cup"),
        ("leaderboard", "cup"),
        ("league", "cup"),
        ("rank", "cup"),
        ("vip", "crown"),
        ("hero", "crown"),
        ("king", "crown"),
        ("ticket", "ticket"),
        ("voucher", "ticket"),
        ("upgrade", "hammer"),
        ("craft", "hammer"),
        ("forge", "hammer"),
        ("event", "star"),
        ("xp", "star"),
        ("map", "flag"),
        ("campaign", "flag"),
        ("goal", "flag"),
        ("home", "castle"),
        ("search", "eye"),
        ("watch", "eye"),
        ("elixir", "potion"),
        ("fire", "flame"),
        ("water", "drop"),
        ("nature", "leaf"),
        ("earth", "leaf"),
        ("light", "sun"),
        ("shadow", "moon"),
        ("dark", "moon"),
        ("chestopen", "chest_open"),
    ];

    public static Bitmap Draw(Model model, int size, float yaw, float elevation, float zoom = 1)
    {
        // A symbol is about 0.56 units across, so at size 100 it gets 132 pixels per unit and
        // covers about 74 pixels.
        var view = new View(size * 1.32f * zoom, yaw)
        {
            Elevation = elevation,
            Outline = size / 36f,
            InnerLine = size / 80f,
            Samples = 2,
        };

        // Seen from above, the near corner of a deep model lies below its foot, and would be cut off.
        var depthBelowFoot = -Rasterizer.Extent(model, view).Low.Y * view.PixelsPerUnit + 2 * view.Outline;
        // The foot normally stands at 0.89 of the height, which brings a symbol's centre, 0.3
        // units up, to about the middle of the icon. The foot is raised only if the lowest point
        // needs more room: at size 100 a corner 0.1 units below it takes 13.2 pixels plus 5.6 for
        // the outline, so the foot goes to about 81.
        return Rasterizer.Draw(model, view, size, size, new Vector2(size / 2f, MathF.Min(size * 0.89f, size - depthBelowFoot)));
    }

    /// <summary>The icon for a name such as "icon_gold" or "tab_shop", or null when no symbol fits.</summary>
    public static Bitmap? Find(string name, int size)
    {
        // Only the part after the last underscore is tried, or the whole name if there is none.
        if (Marks.Draw(name[(name.LastIndexOf('_') + 1)..]) is { } mark)
        {
            return mark;
        }

        // Rule parts are written without underscores, so "attack_speed" must become "attackspeed"
        // before it can match.
        var flat = string.Concat(name.Where(char.IsAsciiLetterOrDigit));
        // The first rule that fits wins, so longer parts must stand before the shorter ones they
        // contain: "stat_attack_speed" meets "attackspeed" and gets a boot, before "attack" could
        // give it swords. If no rule fits, the default tuple has a null symbol.
        var symbol =
            Symbol.Names.Where(s => name == s || name.EndsWith("_" + s)).MaxBy(s => s.Length)
            ?? s_rules.FirstOrDefault(r => flat.Contains(r.Part)).Symbol;
        // Runs only on null. The empty symbol of the "missing" rule is not null, so it skips this
        // search and makes Find return null. The longest name wins, so that "chestopen" is not
        // taken for "chest" and "stars" not for "star".
        symbol ??= Symbol.Names.Where(s => flat.Contains(s.Replace("_", ""))).MaxBy(s => s.Length);
        return string.IsNullOrEmpty(symbol) ? null : Symbol.Draw(symbol, ColorsOf(flat, symbol), size);
    }

    private static Palette ColorsOf(string flat, string symbol)
    {
        // A rarity in the name comes before the symbol's own colours. Only Main changes, and the
        // other colours stay those of water. The comparison is in lower case, so the name must be
        // too.
        foreach (var rarity in Enum.GetValues<Rarity>())
        {
            if (flat.Contains(rarity.ToString().ToLowerInvariant()))
            {
                return Palette.Of(Element.Water) with { Main = Palette.Of(rarity).Jewel };
            }
        }

        // A gem with "blue" in its name fails the first case and falls through to water, like the
        // symbols not listed. For symbols whose maker ignores the palette this choice has no
        // effect.
        return symbol switch
        {
            "gem" when !flat.Contains("blue") => Palette.Of(Element.Shadow) with { Main = 0xE04AC8 },
            "flame" or "helmet" or "fist" or "boomerang" or "flag" or "burst" or "ticket" => Palette.Of(Element.Fire),
            "leaf" or "potion" or "plus" or "boot" => Palette.Of(Element.Nature),
            "moon" or "aura" or "skull" or "book" => Palette.Of(Element.Shadow),
            "sun" => Palette.Of(Element.Light),
            _ => Palette.Of(Element.Water),
        };
    }
}
