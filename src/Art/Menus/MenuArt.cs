/*
 * Turns the address of a menu picture into a bitmap. Draw cuts the folder off the address and
 * switches on it, then hands the name to a method of this class or to ShopArt, Scenes, Parts or
 * SpriteArt. Names without a picture of their own are mostly settled by the words in them, through
 * ElementIn, ColorsFor and Has, with a hash of the name as the last resort for colours. These
 * helpers, the palettes and Size are shared by the whole class.
 */
namespace Brightoak.Art;

/// <summary>Draws what the menus load by folder or atlas. The server picks the names in them, so every name gets a drawing of the right kind.</summary>
internal static partial class MenuArt
{
    /// <summary>
    /// Side of the square pictures. Many coordinates are written out for 192, such as the frame
    /// ornaments at 28 and 164, so a new value here does not scale them.
    /// </summary>
    private const int Size = 192;

    /// <summary>
    /// This and the gold must stay above the palette list, and the list above the elements. Static
    /// fields are set from top to bottom, and a later one would still be empty when it is read.
    /// </summary>
    private static readonly Palette s_air = new(0x8FD8D0, 0xE0FAF4, 0x3F7F8C, 0xF4FFFF, 0);
    private static readonly Palette s_gold = new(0xFFC83D, 0xFFE98A, 0xA8641E, 0xFFF3B0, 0);
    /// <summary>
    /// Code throughout the class counts on places 0 to 3 being fire, water, nature and shadow. The
    /// full list also feeds the picks by hash and the slices of AnyElement, so a new entry changes
    /// those.
    /// </summary>
    private static readonly Palette[] s_palettes =
    [
        Palette.Of(Element.Fire),
        Palette.Of(Element.Water),
        Palette.Of(Element.Nature),
        Palette.Of(Element.Shadow),
        s_gold,
        s_air,
    ];

    /// <summary>
    /// ElementIn takes the first row whose word is anywhere in the name, so a name with both fire
    /// and light counts as fire.
    /// </summary>
    private static readonly (string Word, Palette Colors, string Symbol)[] s_elements =
    [
        ("fire", s_palettes[0], "flame"),
        ("water", s_palettes[1], "drop"),
        ("earth", s_palettes[2], "leaf"),
        ("dark", s_palettes[3], "moon"),
        ("aether", s_gold, "sun"),
        ("light", s_gold, "sun"),
        ("air", s_air, "air"),
    ];

    /// <summary>
    /// Values lack the prefix icon_, which MainMenu puts in front before it asks Icons.
    /// </summary>
    private static readonly Dictionary<string, string> s_mainMenu = new()
    {
        ["currency"] = "coin",
        ["currency_icon_small_no_shadow"] = "coin",
        ["star_gold"] = "star",
        ["monthly_card_icon"] = "cards",
        ["reward_card_image"] = "cards",
        ["chest_reward_image"] = "chest_open",
        ["warpoint_icon"] = "medal",
        ["medal_icon"] = "medal",
        ["point_bg_with_symbol"] = "scroll",
        ["daily_deals_icon"] = "bag",
        ["wrapped_gift_icon"] = "gift",
        ["expedition_icon"] = "boot",
        ["quest_restless_kills"] = "skull",
        ["quest_salvage_gear"] = "hammer",
        ["quest_normal_essence"] = "crystal",
        ["campaign_burst"] = "flag",
        ["refill_energy_icon"] = "bolt",
        ["energy_icon"] = "bolt",
        ["key_icon"] = "key",
    };

    /// <summary>
    /// For speakers whose name is not that of a character. Draw uses a name that is missing here as
    /// the character itself.
    /// </summary>
    private static readonly Dictionary<string, string> s_speakers = new()
    {
        ["prince"] = "OthoPrince",
        ["pirate"] = "BjorPirate",
        ["scorchedbeast"] = "FireShade",
        ["cosmistwalker"] = "Cultist",
        ["tmbpsionenvoy"] = "Psion",
        ["hodfriendlyghost"] = "Ghost",
        ["wowgoodwitch"] = "Vrimyra",
        ["thepalequeen"] = "Lich",
        ["tnbmasterofsecrets"] = "Leovani",
        ["gotcchaliceknight"] = "Cruzo",
        ["twawarriorspirit"] = "Korl",
        ["twowstormcrow"] = "Qus",
    };

    /// <summary>Null for an address outside the menus' folders.</summary>
    /// <param name="name">The last part of the address, in lower case with underscores.</param>
    public static Bitmap? Draw(string address, string name)
    {
        // An address is either an atlas with the sprite in brackets or a path:
        // Gears[attack_item_bg] gives Gears, and Clans/BannerIcons/clan_banner_03 gives
        // Clans/BannerIcons.
        var end = address.Contains('[') ? address.IndexOf('[') : address.LastIndexOf('/');
        // With neither bracket nor slash the end is -1, which Max makes 0, and the empty folder
        // falls through to null. Folder names must match in case. Where a folder has two lines,
        // the one with a condition stands first and the other takes the rest; Images and
        // TutorialPopups have no second line, so their other names give null.
        return address[..Math.Max(end, 0)] switch
        {
            "MainMenu" or "Shop" => ShopArt.Draw(name) ?? MainMenu(name),
            "Gears" => Gear(name),
            "CardItems" => CardItem(name),
            "Characters/Icons/CharacterType" => RoleIcon(name),
            "Elements&Stones" => ElementOrStone(name),
            "Passives" when !name.StartsWith("icon_") => Passive(name),
            "Passives" => name == "icon_protection" ? Thing("aura", s_palettes[3]) : Icon(name, SymbolFor(name)),
            "PlayerIcons" => name.StartsWith("icon_frame_") ? IconFrame(name[11..]) : Portrait(name.Replace("icon_", "")),
            "ChestIcons" => Chest(name),
            "CardBacks" => CardBack(Enum.Parse<Rarity>(name, true)),
            "ChestParts" => ChestPart(name),
            "AreaIcons" => Scenes.Island(name),
            "BonusCalendarRewards" when name.StartsWith("gems_in_frame_") => GemsInFrame(name[14..]),
            "BonusCalendarRewards" => name.StartsWith("special_") ? SpecialDay(name) : Icon(name, "gift"),
            "Chat" => Icon(name, "star"),
            "Events/Currencies" => Thing("token", s_air),
            "Events/Tickets" => Thing(
                "ticket",
                s_palettes[
                    name.Contains("solo") ? 0
                    : name.Contains("clan") ? 3
                    : 1
                ]
            ),
            "Clans/BannerIcons" => ClanBanner(name),
            "HeroSouls/Icons" => Soul(name),
            "HeroSouls/Ui" => Parts.Draw(
                name switch
                {
                    "soul_box_collecting" => "panel_dark",
                    "soul_box_ready_activation" => "panel_violet",
                    "soul_box_ready_capture" => "panel_highlight",
                    _ => "slot",
                }
            ),
            "LargeHeroPortraits" => SpriteArt.FullBody(name.Replace("inspect_", ""), 480),
            "TutorialPopups" when name.EndsWith("_standing") => SpriteArt.FullBody(name.Replace("_standing", ""), 440),
            "DialogueSpeakers" => SpriteArt.FullBody(s_speakers.GetValueOrDefault(name, name), 440),
            "Dungeon/Backgrounds" => Scenes.Cave(ElementIn(name)?.Colors),
            "WorldMap" => Scenes.MapPart(name),
            "WorldMap/AreaMaps" => Scenes.AreaMap(name),
            "Events/Maps" => Scenes.Map(name),
            "Events/Banners" or "NewPlayerBonus/Banners" => Scenes.Banner(name),
            "Events/ShopBanners" => Scenes.ShopBanner(name),
            "Expeditions" => Scenes.Expedition(name),
            "Events/MegaBoss" => Scenes.Boss(name),
            "Images" when name.EndsWith("_banner") => Scenes.Clash(name.Contains("skeleton")),
            "Arena" => Scenes.Arena(name),
            "Shop/Templates" or "LargePopupSprites" => ShopArt.Draw(name)
                ?? Scenes.Sunburst(ColorsFor(name), name.StartsWith("pack_") ? 360 : 900),
            var folder when folder.StartsWith("Dungeon/ED_") => Scenes.Gate(
                ElementIn(folder.ToLowerInvariant())?.Colors ?? s_palettes[2],
                name
            ),
            var folder when folder.StartsWith("Stories/") => Scenes.Story(name),
            _ => null,
        };
    }

    /// <summary>
    /// Tries fixed names, then the table, then the name itself as an icon: key_icon asks for
    /// icon_key. Null when Icons finds nothing, and Draw passes that on.
    /// </summary>
    private static Bitmap? MainMenu(string name) =>
        name switch
        {
            "quest_goblin_kills" => Portrait("goblin"),
            "attack_button" or "attack_button_square" => Parts.Draw("button_red"),
            "defense_button" or "defence_button_square" => Parts.Draw("button_blue"),
            "magic_button" or "magic_button_square" => Parts.Draw("button_purple"),
            _ => s_mainMenu.TryGetValue(name, out var symbol) ? Icons.Find("icon_" + symbol, Size) : Icons.Find(name, Size),
        };

    /// <summary>
    /// Unlike MainMenu this cannot come back empty-handed: a name unknown to Icons gets the
    /// fallback symbol in colours chosen by ColorsFor.
    /// </summary>
    private static Bitmap Icon(string name, string fallback) => Icons.Find(name, Size) ?? Thing(fallback, ColorsFor(name));

    /// <summary>A golden row of the bonus calendar, with its prize standing out above it.</summary>
    private static Bitmap SpecialDay(string name) =>
        Bitmap.Paint(
            630,
            196,
            canvas =>
            {
                // The row covers 32 to 182 from the top, while the prize, 184 high round 92,
                // begins at 0. That is why it stands 32 above the row.
                var row = Pen.Box(13, 32, 604, 150);
                Pen.Fill(canvas, row, 20, Pen.Ink);
                Pen.Fill(canvas, Pen.Inset(row, 4), 17, Pen.Hex(0xFFF0A8), Pen.Hex(0xFFC23A));
                Pen.Glow(canvas, 525, 107, 72, Pen.Hex(0xFFFFFF));
                Pen.Put(canvas, Icon(name, "gift"), 520, 92, 184);
            }
        );

    /// <summary>For a day that gives both.</summary>
    private static Bitmap GemsInFrame(string frame) =>
        Bitmap.Paint(
            Size,
            Size,
            canvas =>
            {
                // The border goes first and the gems over its clear middle, at 66 percent of the
                // size, about 127.
                Pen.Put(canvas, IconFrame(frame), Size / 2f, Size / 2f, Size);
                Pen.Put(canvas, CardItem("gems"), Size / 2f, Size / 2f, Size * 0.66f);
            }
        );

    private static Bitmap Thing(string symbol, Palette colors) => Symbol.Draw(symbol, colors, Size);

    /// <summary>
    /// FirstOrDefault on tuples gives an empty tuple, not null, when nothing fits. The test on Word
    /// turns that into a real null, so that callers can use ?. and ?? on the result.
    /// </summary>
    private static (string Word, Palette Colors, string Symbol)? ElementIn(string name) =>
        s_elements.FirstOrDefault(element => name.Contains(element.Word)) is { Word: not null } found ? found : null;

    /// <summary>
    /// The order of the lines decides. The word health contains heal, and is red only because the
    /// first line is asked before the one for nature. A name without a known word gets a palette by
    /// its hash, so it keeps the same colours each time.
    /// </summary>
    private static Palette ColorsFor(string name) =>
        Has(name, "fire", "blood", "rage", "berserk", "red", "scarlet", "health") ? s_palettes[0]
        : Has(name, "ice", "frost", "froz", "snow", "water", "blue", "sea", "moon") ? s_palettes[1]
        : Has(name, "oak", "leaf", "leaves", "green", "fey", "earth", "emerald", "heal", "wood") ? s_palettes[2]
        : Has(name, "shad", "dark", "dead", "purple", "psion", "curse", "dread", "witch") ? s_palettes[3]
        : Has(name, "gold", "sun", "holy", "bless", "light") ? s_gold
        : Has(name, "air", "swift", "sky") ? s_air
        : StableHash.Of(name).Pick<Palette>("colors", s_palettes);

    /// <summary>
    /// Compares case and looks anywhere in the name, so both the parts and the name are expected in
    /// lower case.
    /// </summary>
    private static bool Has(string name, params ReadOnlySpan<string> parts)
    {
        foreach (var part in parts)
        {
            if (name.Contains(part))
                return true;
        }
        return false;
    }
}
