using Brightoak.Content.Configuration;
using Proto;

namespace Brightoak.Content;

/// <summary>The sprites without a fixed name that are drawn ahead of time. Drawing one on demand can stall a frame for a tenth of a second.</summary>
internal static class PreparedAddresses
{
    public static IEnumerable<string> ChestPreviews()
    {
        foreach (var visual in Enum.GetValues<ChestVisual>())
            yield return Globals.GetChestSpriteAddress(visual);
        foreach (var purity in (TokenType[])[TokenType.Essence, TokenType.PureEssence, TokenType.PrimalEssence])
        {
            yield return Globals.GetAnyElementSpriteAddress(purity);
            foreach (var element in Enum.GetValues<ElementalType>().Where(static element => element != ElementalType.Neutral))
                yield return Globals.GetElementSpriteAddressByType(element, purity);
        }
    }

    /// <summary>The large images of the maps and results, which would otherwise leave a hole for some seconds.</summary>
    public static IEnumerable<string> ModeScreens() =>
        [
            "WorldMap/world.png",
            .. CampaignTable.MainAreas.Select(Globals.GetAreaMapImageAddress),
            .. CampaignTable.MainAreas.Select(Globals.GetAreaIconAddress),
            .. from mode in (string[])["castle_conquest", "race"]
            from part in (string[])["left", "right", "bar"]
            select $"Arena/{mode}_{part}.png",
            .. from marker in (string[])["normal", "hard", "boss"] select $"WorldMap/marker_{marker}.png",
            "Images/cheering_heroes.png",
            "Images/middle_battle_banner.png",
            "Images/kill_skeletons_banner.png",
            "Events/MegaBoss/goblin_boss.png",
        ];

    public static IEnumerable<string> Collection() =>
        [
            .. Roster.Heroes.Select(static hero => Globals.GetLargeHeroPortrait(hero.Id)),
            .. DefinitionFiles.ReadPassives().Passives.Select(static passive => Globals.GetCharacterPassiveSpriteAddress(passive.IconName)),
            .. DefinitionFiles
                .ReadGear()
                .Gear.SelectMany(static gear =>
                    new[]
                    {
                        Globals.GetGearSpriteAddress(gear),
                        Globals.GetGearBackgroundSpriteAddress(gear.Type),
                        Globals.GetGearBackgroundGlowSpriteAddress(gear.Type),
                    }
                )
                .Distinct(),
            .. GameWorld.Authored.MetaGame.StartingPlayerIcons.Select(Globals.GetPlayerIconAddress),
            .. GameWorld.Authored.MetaGame.StartingPlayerIconFrames.Select(Globals.GetPlayerIconFrameAddress),
        ];

    public static IEnumerable<string> OpeningChests() =>
        [
            .. from rarity in (string[])["common", "rare", "epic"] select $"CardBacks/{rarity}.png",
            .. from visual in Enum.GetValues<ChestVisual>()
            from layer in (string[])["top", "top_open", "front", "back"]
            select $"ChestParts/{Globals.GetChestPartsName(visual)}_{layer}.png",
        ];
}
