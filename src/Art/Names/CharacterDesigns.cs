/*
 * Turns a name into a CharacterDesign. For splits the name into known words and hashes its flat
 * form; a name with a hero word takes that hero's look and passes through Dressed, which lays
 * costumes over it, while servants and all other names go to Someone. Both ways end in For, which
 * sets the name and scales the size by the words.
 */
namespace Brightoak.Art;

/// <summary>Finds a character for a name: words in it choose body, gear and colours, its hash everything else.</summary>
internal static partial class CharacterDesigns
{
    private static readonly Palette s_air = new(0xCFE6F2, 0x9CCBE6, 0x5C84A8, 0xF4FFFF, 0xE8F4FA);
    private static readonly Palette s_earth = new(0xB48A5C, 0x8E7058, 0x5A4334, 0xFFC860, 0x6A4A34);
    private static readonly Palette s_gold = new(0xFFC83D, 0xFFE98A, 0xA8641E, 0xFFF3B0, 0xF3CB62);
    private static readonly Palette s_black = new(0x4A4560, 0x8A7FB0, 0x2A2638, 0xFF7A5A, 0x2E2438);
    private static readonly Palette s_ice = new(0x9FD8F2, 0xE4F8FF, 0x4A7FB0, 0xC8FBFF, 0xE8F8FF);
    private static readonly Palette s_blood = new(0x8E2F4A, 0xD8A03D, 0x4A2038, 0xFF5A5A, 0x2E2438);

    public static CharacterDesign For(string name)
    {
        var words = new Words(name);
        var hash = StableHash.Of(words.Flat);
        var hero = words.Found.FirstOrDefault(w => Heroes.Names.Contains(w));
        // Look gets the hero word alone, so what it draws by hash, such as skin tone, stays the
        // same in every costume of that hero.
        var design = hero != null && !IsServant(words) ? Dressed(Heroes.Look(hero), words) : Someone(words, hash);
        // New leaves the name empty and Look sets the hero word, so the full flat name is put in
        // here. Size is a factor on the design's own: 1.12 with "boss" gives 1.12 × 1.32, about
        // 1.48.
        return design with { Name = words.Flat, Size = design.Size * SizeOf(words) };
    }

    /// <summary>A hero's summons carry the hero's name, but are not heroes.</summary>
    private static bool IsServant(Words w) => w.Has("tentacle", "spirit", "skeleton", "totem", "leech", "bomb", "summon");

    /// <summary>
    /// The first matching row wins, so a name with both "dark" and "fire" is Fire. Without an
    /// element word the caller's choice stands.
    /// </summary>
    private static Element ElementOf(Words w, Element other) =>
        w.Has("frost", "ice", "water", "blue", "frozen") ? Element.Water
        : w.Has("fire", "red", "blasted") ? Element.Fire
        : w.Has("dark", "purple", "shade", "psion") ? Element.Shadow
        : w.Has("light") ? Element.Light
        : w.Has("elementalair") ? Element.Air
        : w.Has("green", "earth", "fey", "acid") ? Element.Nature
        : other;

    /// <summary>
    /// The largest is tested first: GOBLIN_MEGA_BOSS gets 1.55, not 1.32. "guy" cancels just the
    /// 1.2 step.
    /// </summary>
    private static float SizeOf(Words w) =>
        w.Has("mega") || w.Flat.Contains("megaboss") ? 1.55f
        : w.Has("boss", "giant") ? 1.32f
        : w.Has("large", "big", "champion", "alpha", "tank") && !w.Has("guy") ? 1.2f
        : w.Has("small", "summoned") ? 0.78f
        : 1;

    /// <summary>Another costume of a hero.</summary>
    private static CharacterDesign Dressed(CharacterDesign hero, Words w)
    {
        if (w.Has("beast", "transform", "wolf"))
        {
            // Returning here skips the costumes below. Skin and eyes come from the hero's own
            // palette, and 1.08 replaces the hero's size.
            return hero with { Body = Body.Wolf, Skin = hero.Palette.Main, Eyes = hero.Palette.Glow, Size = 1.08f };
        }

        // Each step from here on changes the result of the one before, so order matters: "gold"
        // with "black" ends in black colours but stays Legendary.
        hero = w.Has("gold", "golden") ? hero with { Colors = s_gold, Rarity = Rarity.Legendary } : hero;
        hero = w.Has("black", "dark") ? hero with { Colors = s_black } : hero;
        hero = w.Has("frozen", "ice", "snow") ? hero with { Colors = s_ice, Eyes = 0x8AE8FF } : hero;
        hero = w.Has("pirate")
            ? hero with
            {
                Headgear = Headgear.Bandana,
                Element = Element.Fire,
                Beard = hero.Hair == Hair.Long ? Beard.None : Beard.Goatee,
            }
            : hero;
        // A null Colors drops a palette set by the gold, black or ice step above; prince and elf
        // do the same.
        hero = w.Has("santa")
            ? hero with
            {
                Headgear = Headgear.WizardHat,
                Element = Element.Fire,
                Colors = null,
                Beard = Beard.Long,
            }
            : hero;
        hero = w.Has("prince")
            ? hero with
            {
                Headgear = Headgear.Crown,
                Element = Element.Water,
                Colors = null,
                Shield = false,
                Cape = true,
                Hair = Hair.Long,
                HairColor = 0x8A4A2A,
            }
            : hero;
        hero = w.Has("elf") ? hero with { Headgear = Headgear.FeatherCap, Element = Element.Nature, Colors = null } : hero;
        hero = w.Has("armored") ? hero with { Headgear = Headgear.GreatHelm, Role = Role.Tank, Cape = true } : hero;
        hero = w.Has("valkyrie") ? hero with { Headgear = Headgear.Winged, Wings = true, Role = Role.Tank, Element = Element.Light } : hero;
        // Coming last, this overrides the earlier headgear and colours: an armored chicken loses
        // the helm but keeps the Tank role and the cape.
        return w.Has("chicken")
            ? hero with
            {
                Colors = s_gold,
                Wings = true,
                Headgear = Headgear.None,
                Hair = Hair.Mohawk,
                HairColor = 0xD8402F,
            }
            : hero;
    }

    /// <summary>
    /// Each maker is asked only if those before it returned null, so Person is the last resort.
    /// </summary>
    private static CharacterDesign Someone(Words w, StableHash hash) =>
        Thing(w) ?? Creature(w, hash) ?? Fighter(w, hash) ?? Person(w, hash);

    private static CharacterDesign New(Body body, Role role, Element element) => new("", body, role, element);

    /// <summary>
    /// The rows are tried from the top, so a name with both "tank" and "healer" is a Healer.
    /// </summary>
    private static Role RoleOf(Words w, Role other) =>
        w.Has("shaman", "mage", "summoner", "caster", "witch", "wizard", "lich", "aoe", "magic", "alchemist", "riftspawner", "spirit")
            ? Role.Mage
        : w.Has("healer", "support", "healondeath") ? Role.Healer
        : w.Has("knight", "tank", "armor", "shield", "champion", "warrior") ? Role.Tank
        : w.Has("archer", "ranged", "shooter", "thrower", "spear", "piercingbolt") ? Role.Archer
        : w.Has("skirmisher", "jumper", "teleporter", "crazed") ? Role.Rogue
        : other;
}
