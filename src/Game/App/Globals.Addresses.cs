/*
 * Turns ids, enum values and names from the server into the addresses under which images are
 * loaded. An address is either a file path or an atlas with a sprite name in brackets. The methods
 * only build strings and do not check that the asset exists, so the words in them must match the
 * asset names exactly. Png, MainMenu, Lower and Fallback at the end are shared with the icon
 * methods in the other half of the class; Fallback logs a warning and supplies a usable name where
 * a value is unknown.
 */
using Proto;
using static Proto.GameplayConfig.Types;

public static partial class Globals
{
    public static string GetAreaMapImageAddress(string name) => Png("WorldMap/AreaMaps/", name);

    /// <summary>
    /// Sprites in an atlas have no extension, so "forest.png" gives "AreaIcons[forest]".
    /// </summary>
    public static string GetAreaIconAddress(string name) => $"AreaIcons[{name.Replace(".png", "")}]";

    public static string GetEventMapImageAddress(string name) => Png("Events/Maps/", name);

    public static string GetEventBannerImageAddress(string name) => Png("Events/Banners/", name);

    public static string GetShopBannerImageAddress(string name) => Png("Events/ShopBanners/", name);

    public static string GetBonusCalendarRewardImageAddress(string name) => $"BonusCalendarRewards[{name}]";

    public static string GetBonusCalendarBannerImageAddress(string name) => Png("NewPlayerBonus/Banners/", name);

    public static string GetChatInfoMessageIcon(string name) => Png("Chat/", name);

    public static string GetEventCurrencyIcon(string name) => Png("Events/Currencies/", name);

    /// <summary>
    /// The two halves of a banner are separate images: a race icon gives "Arena/race_left.png" and
    /// "Arena/race_right.png".
    /// </summary>
    public static string GetArenaBannerImageAddress(ActivePvpMode.Types.Presentation.Types.Icon icon, bool left) =>
        $"Arena/{ArenaBannerName(icon)}_{(left ? "left" : "right")}.png";

    /// <summary>Empty for a mode that has no friendly matches.</summary>
    public static string GetFriendlyMatchBarImageAddress(GameModeType gameMode) =>
        gameMode switch
        {
            GameModeType.RaceMode => "Arena/race_bar.png",
            GameModeType.CastleConquest => "Arena/castle_conquest_bar.png",
            _ => "",
        };

    public static string GetTimedCurrencyImageAddress(TimedCurrencyType type)
    {
        // The variants with a time limit share the ticket of their base type.
        var ticket = type switch
        {
            TimedCurrencyType.MegabossSolo or TimedCurrencyType.MegabossSoloThreeHours => "megaboss_solo",
            TimedCurrencyType.MegabossClan or TimedCurrencyType.MegabossClanThreeHours => "megaboss_clan",
            TimedCurrencyType.BotBattle or TimedCurrencyType.BotBattleThirtyMinutes => "bot",
            _ => Fallback("megaboss_solo", $"Unable to find timed currency image address for {type}"),
        };
        return $"Events/Tickets/{ticket}_ticket.png";
    }

    public static string GetLargeHeroPortrait(CharacterTypeId typeId) => $"LargeHeroPortraits/inspect_{Lower(typeId)}.png";

    public static string GetSpeakerPortrait(Dialogue.Types.DialogueSpeaker speaker) => $"DialogueSpeakers/{Lower(speaker)}.png";

    /// <summary>
    /// The tutorial souls use their names in lower case, as in "hero_soul_id_tutorial.png". The
    /// others append the value directly; one without a name prints as its number, so 7 gives
    /// "hero_soul_id7.png".
    /// </summary>
    public static string GetHeroSoulIcon(HeroSoulId id) =>
        id is HeroSoulId.Tutorial or HeroSoulId.TutorialTwo or HeroSoulId.TutorialThree
            ? $"HeroSouls/Icons/hero_soul_id_{Lower(id)}.png"
            : $"HeroSouls/Icons/hero_soul_id{id}.png";

    /// <summary>
    /// These strings are keys for analytics, not addresses; changing one would split a soul's
    /// records in two.
    /// </summary>
    public static string GetSoulAnalyticsString(HeroSoulId id) =>
        id switch
        {
            HeroSoulId.Tutorial => "HERO_SOUL_ID_TUTORIAL",
            0 => "Invalid",
            _ => "HERO_SOUL_ID" + id,
        };

    public static string GetHeroSoulPanelItemBox(SoulState state) =>
        state switch
        {
            SoulState.Collecting => "HeroSouls/Ui/soul_box_collecting.png",
            SoulState.Captured or SoulState.Activated => "HeroSouls/Ui/soul_box_ready_activation.png",
            SoulState.ReadyToCapture => "HeroSouls/Ui/soul_box_ready_capture.png",
            _ => "",
        };

    public static string GetHeroSoulPanelItemEmpty() => "HeroSouls/Ui/soul_box_empty.png";

    public static string GetElementalBg(ElementalType element)
    {
        // Three elements have a word that differs from their name. Any other defined one uses its
        // name in lower case, so a new element needs an image named after it.
        var word = element switch
        {
            ElementalType.Neutral => "closed",
            ElementalType.Morrowen => "dark",
            ElementalType.Aether => "light",
            _ => Enum.IsDefined(element) ? Lower(element) : "invalid elementaltype",
        };
        return $"Dungeon/Backgrounds/{word}.png";
    }

    /// <param name="art">An atlas and a sprite in it, joined by a slash.</param>
    public static string GetDungeonFloorArtAddress(string art)
    {
        // "earth/floor" gives "Dungeon/ED_earth_Floor_Art.spriteatlas[floor]". The fallback
        // contains a slash too, so there are always two parts to read.
        var parts = (art.Contains('/') ? art : Fallback("earth/floor", $"Dungeon floor art \"{art}\" names no atlas")).Split('/');
        return $"Dungeon/ED_{parts[0]}_Floor_Art.spriteatlas[{parts[1]}]";
    }

    public static string GetPlayerIconAddress(PlayerIconId id) => $"PlayerIcons[icon_{Lower(id)}]";

    public static string GetPlayerIconFrameAddress(PlayerIconFrameId id) => $"PlayerIcons[icon_frame_{Lower(id)}]";

    /// <summary>The id comes from other players, and any address would be drawn and stored, so an unknown one gives the blank banner.</summary>
    public static string GetClanBannerImageAddress(string? icon) =>
        $"{CLANS_BANNERS_ADDRESS}/{(IsClanBanner(icon) ? icon : NO_CLAN_BANNER_IMAGE_NAME)}.png";

    /// <summary>
    /// Accepts exactly "clan_banner_01" to "clan_banner_12". Null, "clan_banner_1" and anything
    /// with a path in it fail the comparison. A new banner needs the upper number raised.
    /// </summary>
    private static bool IsClanBanner(string? icon) => Enumerable.Range(1, 12).Any(number => icon == $"clan_banner_{number:00}");

    /// <summary>
    /// The character type keeps its capitals here, unlike in the portrait addresses, which use
    /// Lower.
    /// </summary>
    public static string GetCharacterSpritesAddress(CharacterTypeId typeId, string atlasName, bool lowRes) =>
        $"{(lowRes ? "Low" : "High")}/{atlasName}/{typeId}_sprites.asset";

    /// <summary>The address of an image that the server names as "shop/NAME" or "popups/NAME"; null for anything else.</summary>
    public static string? GetCheckedSpriteAddress(string imageRef) =>
        imageRef.Split('/') switch
        {
            ["shop", var name] when name.StartsWith("pack_bg_") || name.StartsWith("popup_bg_") =>
                $"{SHOP_TEMPLATES_ADDRESS_BASE}/{name}.png",
            ["shop", var name] => MainMenu(name),
            ["popups", var name] => $"{POPUPS_ADDRESS_BASE}/{name}.png",
            _ => null,
        };

    /// <summary>
    /// Every defined icon but the castle one shares the race banner; only undefined values log a
    /// warning.
    /// </summary>
    private static string ArenaBannerName(ActivePvpMode.Types.Presentation.Types.Icon icon) =>
        icon == ActivePvpMode.Types.Presentation.Types.Icon.CastleConquest1 ? "castle_conquest"
        : Enum.IsDefined(icon) ? "race"
        : Fallback("race", $"Unknown arena icon {icon}");

    /// <summary>
    /// Names come with or without the extension: "a" and "a.png" both give "a.png" after the
    /// folder.
    /// </summary>
    private static string Png(string folder, string name) => folder + name + (name.Contains(".png") ? "" : ".png");

    private static string MainMenu(string sprite) => $"{MAIN_MENU_ATLAS}[{sprite}]";

    private static string Lower<T>(T value)
        where T : struct, Enum => value.ToString().ToLowerInvariant();

    // The server may know values that this client doesn't.
    private static string Fallback(string name, string warning)
    {
        // Returning the name lets a switch arm warn and supply its value in one expression.
        Log.AssetAddress.Warning(warning);
        return name;
    }
}
