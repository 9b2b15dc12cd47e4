using SkiaSharp;

namespace Brightoak.Art;

/// <summary>
/// Draws single images by address: interface, icons, cards, ground, scenery, effects and projectiles. Only the last part of an
/// address counts ("Ui/Buttons/button_green.png", "Cards[goblin_rarity]"). Names without an image of their own get one that fits
/// their words, and all others a plate with their name.
/// </summary>
public static class SpriteArt
{
    /// <summary>Width and height of every icon.</summary>
    public const int IconSize = 128;

    /// <summary>No drawing has this size, so it tells a name plate from real art.</summary>
    public const int PlateWidth = 192,
        PlateHeight = 96;

    /// <summary>Name suffixes that describe an action, although each may also occur in a character's name.</summary>
    private static readonly string[] s_actionSuffixes =
    [
        "aoemagic",
        "aura",
        "areadamage",
        "mageaoe",
        "crazedaoe",
        "scaledaoe",
        "montezfire",
        "alchemistdebuff",
    ];

    /// <summary>Every sprite with a fixed name, for filling the cache ahead of time.</summary>
    public static IEnumerable<string> Names =>
        [
            .. Parts.Names,
            .. Symbol.Names.Select(s => "icon_" + s),
            .. Marks.Names.Select(s => "icon_" + s),
            .. Sparks.Names.Select(s => "fx_" + s),
            .. SpellSprites.Names.Select(s => "fx_" + s),
            .. SceneryArt.Names,
            .. Backgrounds.Names,
            .. Stairwell.Names,
            .. Puppets.Names,
            .. Tiles.Names,
            "grass_a",
            "grass_b",
            .. Projectiles.Names,
        ];

    public static Bitmap Draw(string address)
    {
        var name = NameOf(address);
        var flat = string.Concat(name.Where(char.IsAsciiLetterOrDigit));
        return MenuArt.Draw(address, name)
            ?? Parts.Draw(name)
            ?? (name.StartsWith("fx_") ? Sparks.Draw(name[3..]) ?? SpellSprites.Draw(name[3..]) : null)
            ?? Tiles.Draw(name)
            ?? SceneryArt.Draw(name)
            ?? Backgrounds.Draw(name)
            ?? Stairwell.Draw(name)
            ?? Puppets.Draw(name)
            ?? (name.StartsWith("large_icon_") ? Icons.Find(name["large_".Length..], IconSize * 3) : null)
            ?? (name.StartsWith("icon_") || name.StartsWith("tab_") ? Icons.Find(name, IconSize) : null)
            ?? (name.StartsWith("projectile") || address.Contains("rojectile") ? Projectiles.Find(flat) : null)
            ?? Card(name, flat)
            ?? Icons.Find(name, IconSize)
            ?? Projectiles.Find(flat)
            ?? Plate(name);
    }

    /// <summary>A character's portrait, plain or as the card of its rarity.</summary>
    public static Bitmap Character(string codeName, bool framed = false, Rarity? rarity = null)
    {
        var design = CharacterDesigns.For(codeName);
        return Cards.Character(design with { Rarity = rarity ?? design.Rarity }, framed);
    }

    /// <summary>A character from head to foot as large menus show it, the given number of pixels high for a hero.</summary>
    public static Bitmap FullBody(string codeName, int height = 400)
    {
        var design = CharacterDesigns.For(codeName);
        var view = new View(height * 1.08f * design.Size, 14)
        {
            Elevation = 20,
            Outline = height / 90f,
            InnerLine = height / 170f,
            Samples = 2,
        };
        return Rasterizer.Draw(CharacterModels.Build(design, new Beat(Motion.Stand, 0)), view);
    }

    /// <summary>A spell's image, plain or as a card.</summary>
    public static Bitmap Spell(string codeName, bool framed = false, Rarity rarity = Rarity.Common) =>
        Cards.Spell(new Words(codeName).Flat, framed, rarity);

    public const int CardWidth = Cards.Width,
        CardHeight = Cards.Height;

    public static IEnumerable<string> ShopAddresses => ShopArt.Addresses;

    public static IEnumerable<string> ClanBannerNames => MenuArt.ClanBannerNames;

    public static IEnumerable<string> ProjectileNames => Projectiles.Names;

    /// <summary>A projectile pointing to the right; an arrow if the name gives no hint.</summary>
    public static Bitmap Projectile(string name) => Projectiles.Find(new Words(name).Flat) ?? Projectiles.Find("arrow")!;

    /// <summary>The same sign in the size of a card.</summary>
    public static Bitmap PlateCard(string name) =>
        Bitmap.Paint(CardWidth, CardHeight, canvas => Pen.Put(canvas, Plate(name), CardWidth / 2f, CardHeight / 2f, CardWidth - 16));

    /// <summary>A sign with a name on it, for everything that has no image.</summary>
    public static Bitmap Plate(string name)
    {
        const int Width = PlateWidth;
        const int Height = PlateHeight;
        var lines = name.Split(['_', ' ', '-'], StringSplitOptions.RemoveEmptyEntries)
            .Chunk(2)
            .Select(c => string.Join(' ', c))
            .Take(3)
            .ToArray();
        return Bitmap.Paint(
            Width,
            Height,
            canvas =>
            {
                Pen.Fill(canvas, new SKRect(0, 0, Width, Height), 18, Pen.Ink);
                Pen.Fill(canvas, new SKRect(4, 4, Width - 4, Height - 4), 15, Pen.Hex(0xD9A168), Pen.Hex(0xB07645));
                Pen.Fill(canvas, new SKRect(10, 10, Width - 10, Height - 10), 10, Pen.Hex(0xE4B277), Pen.Hex(0xC98F56));
                for (var i = 0; i < lines.Length; i++)
                {
                    var text = char.ToUpperInvariant(lines[i][0]) + lines[i][1..];
                    var size = MathF.Min(24, 24 * (Width - 36) / MathF.Max(1, TitleLetters.Measure(text, 24)));
                    TitleLetters.Bold(canvas, text, Width / 2f, Height / 2f + (i - (lines.Length - 1) / 2f) * 27 + size / 2, size);
                }
            }
        );
    }

    private static Bitmap? Card(string name, string flat)
    {
        var framed = name.EndsWith("_rarity");
        var key = framed ? name[..^"_rarity".Length] : name;
        var words = new Words(key.StartsWith("skin_") ? key[5..] : key);
        if (key.EndsWith("_special_attack"))
        {
            return Cards.Spell(flat, framed);
        }

        return IsCharacterName(words) ? Character(words.Flat, framed)
            : SpellRules.Matches(words.Flat) && !name.Contains("icon") ? Cards.Spell(words.Flat, framed)
            : null;
    }

    /// <summary>Names of spells may hold those of characters ("bandit archer volley"), but always have something more.</summary>
    internal static bool IsCharacterName(Words words)
    {
        var known = words.Found.Sum(w => w.Length) + words.Flat.Count(char.IsDigit);
        if (words.Flat == "lightning" || s_actionSuffixes.Any(words.Flat.EndsWith))
        {
            return false;
        }

        return known == words.Flat.Length || known >= words.Flat.Length * 0.6f && !SpellRules.Matches(words.Flat);
    }

    /// <summary>The sprite in brackets or the file's name, in lower case with underscores between words.</summary>
    private static string NameOf(string address)
    {
        var open = address.IndexOf('[');
        var name = open >= 0 ? address[(open + 1)..].TrimEnd(']') : Path.GetFileNameWithoutExtension(address.TrimEnd('/'));
        var result = new System.Text.StringBuilder();
        for (var i = 0; i < name.Length; i++)
        {
            if (char.IsUpper(name[i]) && i > 0 && char.IsLower(name[i - 1]))
            {
                result.Append('_');
            }

            result.Append(name[i] is ' ' or '-' ? '_' : char.ToLowerInvariant(name[i]));
        }

        return result.Length == 0 ? "unnamed" : result.ToString();
    }
}
