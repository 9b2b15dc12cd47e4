/*
 * Builds the tips that ShellFeature.Register puts in InitScene.Hints. Tips about a topic go
 * through About, which derives the text keys and the picture; the others name a character or a
 * spell and bring only a body text. Texts are given by key, so a new tip also needs its
 * localization entries.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

/// <summary>The tips of the loading screen. Each appears once the player is far enough to use it.</summary>
internal static class LoadingHints
{
    public static Hints Create() =>
        new(
            About("mana", "hud_mana"),
            About("aiming", "icon_aim"),
            About("powers", "icon_star"),
            About("upgrades", "icon_upgrade"),
            About("energy", "icon_bolt", 1),
            About("elements", "icon_flame", 2),
            About("chests", "icon_chest", 1),
            About("loadouts", "icon_swords", 2),
            About("gear", "icon_shield", 3),
            About("quests", "icon_scroll", 3),
            About("clans", "icon_castle", 6),
            About("difficulty", "icon_crown", 4),
            new Hints.Hint { CharacterId = CharacterTypeId.Otho, LocalizedBody = AppTexts.General("hint:front_line") },
            new Hints.Hint { CharacterId = CharacterTypeId.Raol, LocalizedBody = AppTexts.General("hint:back_line") },
            new Hints.Hint { CharacterId = CharacterTypeId.Adaline, LocalizedBody = AppTexts.General("hint:healer") },
            new Hints.Hint { SpellId = SpellTypeId.Fireball, LocalizedBody = AppTexts.General("hint:area_spells") }
        );

    /// <summary>
    /// One topic yields two keys: "mana" gives "hint:mana_title" and "hint:mana". The level
    /// defaults to 0 for tips that need no progress, while "clans" passes 6.
    /// </summary>
    private static Hints.Hint About(string topic, string icon, int minPlayerLevel = 0) =>
        new()
        {
            Icon = UiArt.Address(icon),
            LocalizedTitle = AppTexts.General($"hint:{topic}_title"),
            LocalizedBody = AppTexts.General($"hint:{topic}"),
            MinPlayerLevel = minPlayerLevel,
        };
}
