/*
 * Builds lists of sprite addresses as plain strings, and loads or draws nothing itself. Menus
 * joins fixed names, enums, rosters and definition files with what LiveScreens finds, while
 * Stories takes the story pages from that same list, so the two split it at one prefix.
 * LiveScreens walks snapshots of the authored world for now and for the three weeks after, and
 * AddressOf turns each field that it meets into an address or null. The result therefore depends
 * on the clock at the time of the call. No state is kept between calls.
 */
using Brightoak.Art;
using Brightoak.Content.Configuration;
using Brightoak.Content.Validation;
using Brightoak.Rules;
using Proto;

namespace Brightoak.Content;

/// <summary>The sprites without a fixed name that are drawn ahead of time. Drawing one on demand can stall a frame for a tenth of a second.</summary>
internal static class PreparedAddresses
{
    /// <summary>
    /// Menus leaves out whatever starts with this, and Stories keeps just that. The "image_name"
    /// case of AddressOf spells the same folder out in its own string, so both must change
    /// together, or the story pages would move into the menus' list.
    /// </summary>
    private const string StoryFolder = "Stories/";

    /// <summary>The battle's banners and the almanac show them.</summary>
    public static IEnumerable<string> LargeIcons =>
        from icon in (string[])["trophy", "skull", "swords", "star", "clock", "flame", "book", "castle", "chest_open", "orb"]
        select $"large_icon_{icon}";

    /// <summary>Whatever the menus may show, roughly in the order in which a new player meets it. The menu builds the shop with its other pages.</summary>
    public static IEnumerable<string> Menus() =>
        [
            .. SpriteArt.ShopAddresses,
            .. ChestPreviews(),
            .. ModeScreens(),
            .. Collection(),
            .. OpeningChests(),
            .. LiveScreens().Where(static address => !address.StartsWith(StoryFolder)),
        ];

    /// <summary>The pages of all stories. They wait for their images themselves.</summary>
    public static IEnumerable<string> Stories() => LiveScreens().Where(static address => address.StartsWith(StoryFolder));

    /// <summary>
    /// Gives the chests first, then for each of three purities the any-element sprite followed by
    /// one sprite per element. With n elements besides Neutral that makes 3 × (n + 1) token
    /// sprites.
    /// </summary>
    private static IEnumerable<string> ChestPreviews()
    {
        foreach (var visual in Enum.GetValues<ChestVisual>())
            yield return Globals.GetChestSpriteAddress(visual);
        foreach (var purity in (TokenType[])[TokenType.Essence, TokenType.PureEssence, TokenType.PrimalEssence])
        {
            yield return Globals.GetAnyElementSpriteAddress(purity);
            // Neutral is filtered out before the lookup, so no address is asked for it here.
            foreach (var element in Enum.GetValues<ElementalType>().Where(static element => element != ElementalType.Neutral))
                yield return Globals.GetElementSpriteAddressByType(element, purity);
        }
    }

    /// <summary>The large images of the maps and results, which would otherwise leave a hole for some seconds.</summary>
    private static IEnumerable<string> ModeScreens() =>
        [
            "WorldMap/world.png",
            .. from area in CampaignTable.MainAreas
            select Globals.GetAreaMapImageAddress(MapLayout.AreaMap(area, CampaignTable.MainAreaLevels)),
            .. CampaignTable.MainAreas.Select(Globals.GetAreaIconAddress),
            .. from mode in (string[])["castle_conquest", "race"]
            from part in (string[])["left", "right", "bar"]
            select $"Arena/{mode}_{part}.png",
            "Arena/duel_right.png",
            .. from marker in (string[])["normal", "hard", "boss"] select $"WorldMap/marker_{marker}.png",
            "Images/middle_battle_banner.png",
            "Images/kill_skeletons_banner.png",
            .. LargeIcons.Select(static icon => "Art/" + icon),
        ];

    /// <summary>
    /// Player icons are matched to heroes by the text of their enum names, not by number: an icon
    /// stays only if a hero's id reads the same, and a hero without such an icon adds none. Each
    /// piece of gear gives five addresses, of which four depend on its type alone. Two pieces of
    /// one type thus give ten, and Distinct leaves six at most.
    /// </summary>
    private static IEnumerable<string> Collection() =>
        [
            .. Roster.Heroes.Select(static hero => Globals.GetLargeHeroPortrait(hero.Id)),
            .. Enum.GetValues<PlayerIconId>()
                .IntersectBy(Roster.Heroes.Select(static hero => hero.Id.ToString()), static icon => icon.ToString())
                .Select(Globals.GetPlayerIconAddress),
            .. DefinitionFiles.ReadPassives().Passives.Select(static passive => Globals.GetCharacterPassiveSpriteAddress(passive.IconName)),
            .. DefinitionFiles
                .ReadGear()
                .Gear.SelectMany(static gear =>
                    new[]
                    {
                        Globals.GetGearSpriteAddress(gear),
                        Globals.GetGearBackgroundSpriteAddress(gear.Type),
                        Globals.GetGearBackgroundGlowSpriteAddress(gear.Type),
                        Globals.GetGearButtonSpriteAddress(gear.Type),
                        Globals.GetGearCompactButtonSpriteAddress(gear.Type),
                    }
                )
                .Distinct(),
            .. Globals.GetStatBonusSpriteAddresses(),
        ];

    /// <summary>
    /// Composes paths from word lists and enums. A new ChestVisual brings its four layers by
    /// itself, whereas a new rarity or item must be added to its list. Souls are named by the
    /// enum's integer: the quality with value 2 gives CardItems/soul_2.png, so renumbering the enum
    /// changes which files are asked for.
    /// </summary>
    private static IEnumerable<string> OpeningChests() =>
        [
            .. from rarity in (string[])["common", "rare", "epic"] select $"CardBacks/{rarity}.png",
            .. from visual in Enum.GetValues<ChestVisual>()
            from layer in (string[])["top", "top_open", "front", "back"]
            select $"ChestParts/{Globals.GetChestPartsName(visual)}_{layer}.png",
            .. from item in (string[])["gold", "gems", "energy", "essence", "token", "key", "stone_energy", "stone_resurrection"]
            select $"CardItems/{item}.png",
            .. from rarity in (string[])["common", "rare", "epic"] select $"CardItems/shards_{rarity}.png",
            .. from kind in (string[])["hero", "spell", "gear", "gear_magical", "gear_attack", "gear_defence"]
            select $"CardItems/unknown_{kind}.png",
            .. from quality in Enum.GetValues<SoulQuality>() select $"CardItems/soul_{(int)quality}.png",
        ];

    /// <summary>What the server's data names in the coming weeks, and the images of messages, clans and the dungeon.</summary>
    private static IEnumerable<string> LiveScreens()
    {
        // Unix seconds, so the week added below must be in seconds too. It is read once, which
        // gives all four snapshots the same base.
        var now = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
        // This is only a query: the worlds are walked when the result is enumerated, and again
        // with each further enumeration. Menus copies the result into its list at once, but
        // Stories hands the query on to its caller.
        var named =
            from week in Enumerable.Range(0, 4)
            from value in new WorldSnapshot(GameWorld.Authored, now + week * GameCalendar.Week).Walk()
            select AddressOf(value);
        // Unlike the query above, this list is filled at once. A ProductBonus is made for each
        // resource only because the icon lookup takes a whole bonus.
        IEnumerable<string?> others =
        [
            .. Enum.GetValues<Proto.InboxItem.Types.Icon>().Select(Globals.GetInboxItemIconAddress),
            .. Enum.GetValues<ElementalType>().Select(Globals.GetElementalBg),
            .. from resource in Enum.GetValues<ProductBonus.Types.Resource>()
            select Globals.GetProductBonusIconAddress(new ProductBonus { BonusResource = resource }),
            Globals.GetEventCurrencyIcon("eventpoint_icon"),
            .. from banner in SpriteArt.ClanBannerNames select $"Art/{Globals.CLANS_BANNERS_ADDRESS}/{banner}",
        ];
        // OfType drops the nulls that AddressOf gives for fields without an image. Distinct is
        // needed because a value present in several weeks is met once in each; the first
        // occurrence keeps its place.
        return named.Concat(others).OfType<string>().Distinct();
    }

    /// <summary>
    /// Chooses by the value's type where that suffices, and by the field's name where the value is
    /// a plain string. Cases are tried from the top, so a guarded one must stay above its general
    /// form: a "banner_image" whose owner isn't Event gets the MegaBoss folder, and only an Event's
    /// reaches the next case. An "image" that is empty or has another owner, an "art" without a
    /// slash, and a null value match nothing and give null.
    /// </summary>
    private static string? AddressOf(FieldValue value) =>
        (value.Field.Name, value.Value) switch
        {
            (_, PlayerIconId icon) => Globals.GetPlayerIconAddress(icon),
            (_, PlayerIconFrameId frame) => Globals.GetPlayerIconFrameAddress(frame),
            (_, HeroSoulId soul) => Globals.GetHeroSoulIcon(soul),
            (_, TimedCurrencyType ticket) => Globals.GetTimedCurrencyImageAddress(ticket),
            (_, Dialogue.Types.DialogueSpeaker speaker) => Globals.GetSpeakerPortrait(speaker),
            (_, QuestGoal goal) => Globals.GetQuestGoalIconAddress(goal).Address,
            (_, Proto.Config.Stone stone) => Globals.GetStoneSpriteAddress(stone),
            ("image_name", string page) => $"Stories/BackStory/{page}.png",
            (_, Expeditions.Types.Item trip) => $"Expeditions/{trip.Art}.png",
            (_, SpecialEvents.Types.Event run) => Globals.GetEventMapImageAddress(run.MapImage),
            ("banner_image", string name) when value.Owner != nameof(SpecialEvents.Types.Event) => $"Events/MegaBoss/{name}.png",
            ("banner_image", string name) => Globals.GetEventBannerImageAddress(name),
            ("image", string name) when name != "" && value.Owner == nameof(BannerPresentation) => Globals.GetEventBannerImageAddress(name),
            ("image", string name) when name != "" && value.Owner == "ShopBanner" => Globals.GetShopBannerImageAddress(name),
            ("art", string art) when art.Contains('/') => Globals.GetDungeonFloorArtAddress(art),
            ("map_asset_path", string name) => Globals.GetAreaMapImageAddress(name),
            ("icon_asset_path", string name) => Globals.GetAreaIconAddress(name),
            ("button_image", string name) => Globals.GetBonusCalendarRewardImageAddress(name),
            ("icon_address", string name) => Globals.GetEventCurrencyIcon(name),
            ("address", string address) => address.StartsWith("Art/") ? address : Globals.GetCheckedSpriteAddress(address),
            _ => null,
        };
}
