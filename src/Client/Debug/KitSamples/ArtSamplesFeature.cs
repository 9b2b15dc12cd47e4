/*
 * Registers five developer pages, each a grid of images. The address lists come partly from enum
 * values and game definitions run through the address helpers of Globals, and partly from names
 * written out by hand. Add wraps each list in a page that KitSamplesFeature.OpenPage builds, and
 * Sprites turns names into addresses within an atlas.
 */
using Brightoak.UI;
using Proto;
using static Globals;

namespace Brightoak;

/// <summary>Shows the art behind the addresses that follow from the game's ids.</summary>
[Feature]
public static class ArtSamplesFeature
{
    public static void Register()
    {
        Add("art-items", 86, 86, Items);
        Add("art-gear", 100, 100, GearAndPassives);
        Add("art-people", 86, 86, People);
        Add("art-places", 176, 176, Places);
        Add("art-pages", 238, 423, Pages);
    }

    /// <summary>
    /// Takes a function instead of a finished list, so the addresses are worked out each time the
    /// page opens and not at registration. GearAndPassives depends on this, as it reads
    /// World.GearIdDefMap only then. Width and height are the size of a grid cell.
    /// </summary>
    private static void Add(string name, float width, float height, Func<IEnumerable<string>> addresses) =>
        DevScenes.Add(
            name,
            () =>
                KitSamplesFeature.OpenPage(page =>
                {
                    var grid = page.Grid(width, height, gap: 2);
                    foreach (var address in addresses())
                        grid.Image(address);
                })
        );

    /// <summary>
    /// Several token types can share an address for one element, hence Distinct; OfType drops inbox
    /// icons that have no address. Enum.GetValues sorts by number, so Skip(5) and the slices pick
    /// by position: [1..4] takes the second to fourth value. A new value with a low number shifts
    /// them, and a slice throws if the enum has too few values, while Skip merely yields nothing.
    /// </summary>
    private static IEnumerable<string> Items() =>
        [
            .. Enum.GetValues<ChestVisual>().Select(GetChestSpriteAddress),
            .. Enum.GetValues<ElementalType>()
                .SelectMany(static element => Enum.GetValues<TokenType>().Select(token => GetElementSpriteAddressByType(element, token)))
                .Distinct(),
            .. Enum.GetValues<Proto.InboxItem.Types.Icon>().Skip(5).Select(GetInboxItemIconAddress).OfType<string>(),
            .. Sprites(STONES_ATLAS, "stone_energy stone_resurrection"),
            .. Sprites(
                GEARS_ATLAS,
                "attack_item_bg defense_item_bg magic_item_bg epic_item_bg attack_belt attack_bear_claw attack_ice_shard defense_vest"
            ),
            .. Sprites(
                GEARS_ATLAS,
                "defense_cloak defense_mark defense_helmet magic_ring magic_harp magic_fey_orb magic_pendant magic_tome"
            ),
            .. Sprites(
                "Passives",
                "passive_berserker passive_trick_shot passive_extra_arrows icon_protection icon_defense icon_two_summons icon_gain_charge"
            ),
            .. Enum.GetValues<TimedCurrencyType>()[1..4].Select(GetTimedCurrencyImageAddress),
            .. Enum.GetValues<HeroSoulId>()[3..9].Select(GetHeroSoulIcon),
        ];

    /// <summary>
    /// Gear follows the game's definitions by itself, but passives are listed by hand, so a new one
    /// appears here only once its name is added.
    /// </summary>
    private static IEnumerable<string> GearAndPassives() =>
        [
            .. World.GearIdDefMap.Values.Select(GetGearSpriteAddress),
            .. Sprites("Passives", "passive_improved_tactics passive_berserker passive_dazzling_strike passive_trick_shot"),
            .. Sprites("Passives", "passive_extra_arrows passive_strong_throw passive_resourceful passive_desperate_healing"),
            .. Sprites("Passives", "passive_toughness passive_stone_skin passive_power_attack passive_precision passive_assassin"),
            .. Sprites("Passives", "passive_healing_gift passive_resistance passive_rapid_recharge passive_chill_strike"),
            .. Sprites("Passives", "passive_regeneration passive_resilient"),
        ];

    /// <summary>
    /// The slices need enums of sufficient size: [1..33] takes 32 icons and throws below 33 values,
    /// and [..40] needs 40 frames. The open slice [1..] leaves out just the first speaker and grows
    /// with the enum. Banner numbers are padded to two digits, from clan_banner_01 to
    /// clan_banner_12, and the final null shows what the helper gives for a clan without a banner
    /// id.
    /// </summary>
    private static IEnumerable<string> People() =>
        [
            .. Enum.GetValues<PlayerIconId>()[1..33].Select(GetPlayerIconAddress),
            .. Enum.GetValues<PlayerIconFrameId>()[..40].Select(GetPlayerIconFrameAddress),
            .. Enum.GetValues<Dialogue.Types.DialogueSpeaker>()[1..].Select(GetSpeakerPortrait),
            .. Enumerable.Range(1, 12).Select(static number => GetClanBannerImageAddress($"clan_banner_{number:00}")),
            GetClanBannerImageAddress(null),
        ];

    /// <summary>
    /// Each word in the split strings is one whole argument for its helper, so "fire/floor_1" stays
    /// together as a single dungeon floor.
    /// </summary>
    private static IEnumerable<string> Places() =>
        [
            .. "meadow last_free_city blasted_woods bandit_trail haunted_keep frozen_halls".Split(' ').Select(GetAreaIconAddress),
            .. "fire/floor_1 water/floor_2 dark/floor_3 light/floor_4".Split(' ').Select(GetDungeonFloorArtAddress),
            .. "brightoak goblin_boss haunted winter".Split(' ').Select(GetEventBannerImageAddress),
            GetArenaBannerImageAddress(ActivePvpMode.Types.Presentation.Types.Icon.Race1, true),
            GetArenaBannerImageAddress(ActivePvpMode.Types.Presentation.Types.Icon.CastleConquest1, false),
            GetFriendlyMatchBarImageAddress(GameplayConfig.Types.GameModeType.RaceMode),
            GetCheckedSpriteAddress("shop/pack_bg_gold")!,
            GetCheckedSpriteAddress("popups/blue")!,
            GetLargeHeroPortrait(CharacterTypeId.Otho),
        ];

    /// <summary>
    /// Story pages are addressed directly as files, for example "Stories/BackStory/oak.png", while
    /// maps and elemental backgrounds go through the helpers.
    /// </summary>
    private static IEnumerable<string> Pages() =>
        [
            .. "oak falling_leaves siege dark_woods gnawed_oak fallen_troll bandits old_trail friends haunted_keep open_graves thaw lichs_tower tower_door lich fallen_tower way_home homecoming"
                .Split(' ')
                .Select(static page => $"Stories/BackStory/{page}.png"),
            "Images/splash_image.jpg",
            GetAreaMapImageAddress("meadow"),
            GetAreaMapImageAddress("haunted_keep"),
            GetElementalBg(ElementalType.Fire),
            GetElementalBg(ElementalType.Neutral),
        ];

    /// <summary>
    /// Sprites("Passives", "passive_toughness passive_precision") yields
    /// "Passives[passive_toughness]" and "Passives[passive_precision]". Names must be parted by
    /// exactly one space, as a second one would add the empty entry "Passives[]".
    /// </summary>
    private static IEnumerable<string> Sprites(string atlas, string names) => names.Split(' ').Select(name => $"{atlas}[{name}]");
}
