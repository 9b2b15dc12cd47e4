/*
 * Pairs player icons, icon frames, elements, essences, rarities, hero roles and sort orders with
 * the keys of their texts. The maps are filled once, when the static class is initialised, and are
 * then read by the GetLocalizedKey overloads and the card toast getters. These hand out the stored
 * LocalizedKey itself, so callers share one instance per row. C# does not define the
 * initialisation order between partial declarations, so a row may call General or MetaGame, which
 * use only constants, but must not rely on a static field from another declaration of this class.
 */
using Proto;
using static SortingTools;

public static partial class LocalizationGlobals
{
    /// <summary>
    /// A row here wins over the entry that GetLocalizedKey builds from the enum name. Each row
    /// equals that built entry, for example AleonDark gives "icn:aleondark" either way, so a row
    /// saves creating a new key on every call. An icon must have a row when its entry differs from
    /// "icn:" plus its lower-cased name.
    /// </summary>
    private static readonly Dictionary<PlayerIconId, LocalizedKey> PlayerIconToLocalizedKeyMap = new()
    {
        [PlayerIconId.MoonlightVillain] = MetaGame("icn:moonlightvillain"),
        [PlayerIconId.AleonDark] = MetaGame("icn:aleondark"),
        [PlayerIconId.SalvaMonsterHunter] = MetaGame("icn:salvamonsterhunter"),
        [PlayerIconId.YeraBanshee] = MetaGame("icn:yerabanshee"),
        [PlayerIconId.OthoArmor] = MetaGame("icn:othoarmor"),
        [PlayerIconId.DyaneDawnbringer] = MetaGame("icn:dyanedawnbringer"),
        [PlayerIconId.RaolChicken] = MetaGame("icn:raolchicken"),
        [PlayerIconId.CruzoBlackKnight] = MetaGame("icn:cruzoblackknight"),
        [PlayerIconId.RaebertGold] = MetaGame("icn:raebertgold"),
        [PlayerIconId.DagmyrValkyrie] = MetaGame("icn:dagmyrvalkyrie"),
        [PlayerIconId.VillainBattleForSouthmarsh] = MetaGame("icn:villainbattleforsouthmarsh"),
        [PlayerIconId.VargrWhite] = MetaGame("icn:vargrwhite"),
        [PlayerIconId.KatarynGolden] = MetaGame("icn:kataryngolden"),
        [PlayerIconId.ElsiBunny] = MetaGame("icn:elsibunny"),
        [PlayerIconId.VillainCaravanOfSouls] = MetaGame("icn:villaincaravanofsouls"),
    };

    /// <summary>
    /// Works like the icon map, under the prefix "frm:". Digits pass through lower-casing
    /// unchanged, so NewYear2021 gives "frm:newyear2021" with or without its row. A frame left out
    /// here still gets a key, so do not treat the map as the list of existing frames.
    /// </summary>
    private static readonly Dictionary<PlayerIconFrameId, LocalizedKey> PlayerIconFrameToLocalizedKeyMap = new()
    {
        [PlayerIconFrameId.MonsterTrap] = MetaGame("frm:monstertrap"),
        [PlayerIconFrameId.MonsterMouth] = MetaGame("frm:monstermouth"),
        [PlayerIconFrameId.ValentinesDay21] = MetaGame("frm:valentinesday21"),
        [PlayerIconFrameId.BashWinnerJan21] = MetaGame("frm:bashwinnerjan21"),
        [PlayerIconFrameId.Flowers] = MetaGame("frm:flowers"),
        [PlayerIconFrameId.PlayersCouncil] = MetaGame("frm:playerscouncil"),
        [PlayerIconFrameId.BladeAndDagger] = MetaGame("frm:bladeanddagger"),
        [PlayerIconFrameId.GoldenSnake] = MetaGame("frm:goldensnake"),
        [PlayerIconFrameId.NewYear2021] = MetaGame("frm:newyear2021"),
        [PlayerIconFrameId.MarchBashBronze21] = MetaGame("frm:marchbashbronze21"),
        [PlayerIconFrameId.MarchBashSilver21] = MetaGame("frm:marchbashsilver21"),
        [PlayerIconFrameId.MarchBashGold21] = MetaGame("frm:marchbashgold21"),
        [PlayerIconFrameId.AprilBashBronze21] = MetaGame("frm:aprilbashbronze21"),
        [PlayerIconFrameId.AprilBashSilver21] = MetaGame("frm:aprilbashsilver21"),
        [PlayerIconFrameId.AprilBashGold21] = MetaGame("frm:aprilbashgold21"),
        [PlayerIconFrameId.Easter21] = MetaGame("frm:easter21"),
        [PlayerIconFrameId.StoneSplinters] = MetaGame("frm:stonesplinters"),
        [PlayerIconFrameId.BurntWood] = MetaGame("frm:burntwood"),
        [PlayerIconFrameId.Toad] = MetaGame("frm:toad"),
        [PlayerIconFrameId.Anvil] = MetaGame("frm:anvil"),
        [PlayerIconFrameId.Shamrock] = MetaGame("frm:shamrock"),
        [PlayerIconFrameId.RiamoHorns] = MetaGame("frm:riamohorns"),
        [PlayerIconFrameId.MistFrame] = MetaGame("frm:mistframe"),
        [PlayerIconFrameId.BraidedPattern] = MetaGame("frm:braidedpattern"),
        [PlayerIconFrameId.GoldRingsChain] = MetaGame("frm:goldringschain"),
        [PlayerIconFrameId.DimensionOfDreadPortal] = MetaGame("frm:dimensionofdreadportal"),
        [PlayerIconFrameId.ScarletCloth] = MetaGame("frm:scarletcloth"),
        [PlayerIconFrameId.TarotCardDeath] = MetaGame("frm:tarotcarddeath"),
    };

    /// <summary>
    /// Read through Find, so an element without a row gets the EMPTY key; no entry is built from
    /// its name as for icons. Neutral has a row and therefore does not take that path.
    /// </summary>
    private static readonly Dictionary<ElementalType, LocalizedKey> ElementToLocalizedKeyMap = new()
    {
        [ElementalType.Neutral] = MetaGame("elm:"),
        [ElementalType.Air] = LocalizationEntries.ELM_AIR,
        [ElementalType.Morrowen] = LocalizationEntries.ELM_MORROWEN,
        [ElementalType.Earth] = LocalizationEntries.ELM_EARTH,
        [ElementalType.Fire] = LocalizationEntries.ELM_FIRE,
        [ElementalType.Aether] = LocalizationEntries.ELM_AETHER,
        [ElementalType.Water] = LocalizationEntries.ELM_WATER,
    };

    /// <summary>
    /// GetLocalizedKey accepts any TokenType, but only these have a row and the others give the
    /// EMPTY key. The entry cannot be derived from the enum name: Essence reads
    /// "esc:basic_essence".
    /// </summary>
    private static readonly Dictionary<TokenType, LocalizedKey> EssenceToLocalizedKeyMap = new()
    {
        [TokenType.Essence] = MetaGame("esc:basic_essence"),
        [TokenType.PureEssence] = MetaGame("esc:pure_essence"),
        [TokenType.PrimalEssence] = MetaGame("esc:primal_essence"),
    };

    /// <summary>
    /// Names the rarities themselves. The three toast maps below use the same enum for other texts,
    /// so a new rarity needs a row in all four; where one is forgotten, the lookup gives the EMPTY
    /// key and raises no error.
    /// </summary>
    private static readonly Dictionary<Rarity, LocalizedKey> RarityToLocalizedKeyMap = new()
    {
        [Rarity.Common] = MetaGame("misc:rarity_common"),
        [Rarity.Rare] = MetaGame("misc:rarity_rare"),
        [Rarity.Epic] = MetaGame("misc:rarity_epic"),
    };

    /// <summary>
    /// These names live in the meta-game table, while the label for sorting by role,
    /// "ui:sort_by_role", lives in the general table.
    /// </summary>
    private static readonly Dictionary<HeroRoleType, LocalizedKey> HeroRoleToLocalizedKeyMap = new()
    {
        [HeroRoleType.RoleDamage] = MetaGame("misc:role_damage"),
        [HeroRoleType.RoleTank] = MetaGame("misc:role_tank"),
        [HeroRoleType.RoleHealer] = MetaGame("misc:role_healer"),
        [HeroRoleType.RoleSupport] = MetaGame("misc:role_support"),
    };

    /// <summary>
    /// The prefix "ui:" is part of the entry and does not choose the table; calling General does.
    /// With MetaGame the same entry would be looked up in the wrong table.
    /// </summary>
    private static readonly Dictionary<SortHeroes, LocalizedKey> HeroSortersToLocalizedKeyMap = new()
    {
        [SortHeroes.Name] = General("ui:sort_by_name"),
        [SortHeroes.Level] = General("ui:sort_by_level"),
        [SortHeroes.Role] = General("ui:sort_by_role"),
        [SortHeroes.Element] = General("ui:sort_by_element"),
        [SortHeroes.Rarity] = General("ui:sort_by_rarity"),
        [SortHeroes.Unlock] = General("ui:sort_by_unlock"),
        [SortHeroes.New] = General("ui:sort_by_new"),
    };

    /// <summary>
    /// Apart from Cost, these rows name the same entries as the hero sorters, so rewording
    /// "ui:sort_by_level" changes both lists.
    /// </summary>
    private static readonly Dictionary<SortSpells, LocalizedKey> SpellSortersToLocalizedKeyMap = new()
    {
        [SortSpells.Name] = General("ui:sort_by_name"),
        [SortSpells.Level] = General("ui:sort_by_level"),
        [SortSpells.Cost] = General("ui:sort_by_cost"),
        [SortSpells.Unlock] = General("ui:sort_by_unlock"),
        [SortSpells.Rarity] = General("ui:sort_by_rarity"),
        [SortSpells.New] = General("ui:sort_by_new"),
    };

    /// <summary>
    /// Name, Level, Rarity and New share their entries with the hero and spell sorters; Type and
    /// Equipped occur only here. Lookups go by key, so the order of the rows has no effect.
    /// </summary>
    private static readonly Dictionary<SortGears, LocalizedKey> GearSortersToLocalizedKeyMap = new()
    {
        [SortGears.Type] = General("ui:sort_by_type"),
        [SortGears.Name] = General("ui:sort_by_name"),
        [SortGears.Level] = General("ui:sort_by_level"),
        [SortGears.Rarity] = General("ui:sort_by_rarity"),
        [SortGears.New] = General("ui:sort_by_new"),
        [SortGears.Equipped] = General("ui:sort_by_equipped"),
    };

    /// <summary>
    /// Read by GetHeroCardToast, which has its own name because GetLocalizedKey(Rarity) is already
    /// taken by the plain rarity names.
    /// </summary>
    private static readonly Dictionary<Rarity, LocalizedKey> RandomHeroToast = new()
    {
        [Rarity.Common] = LocalizationEntries.UI_COMMON_HERO_CARDS,
        [Rarity.Rare] = LocalizationEntries.UI_RARE_HERO_CARDS,
        [Rarity.Epic] = LocalizationEntries.UI_EPIC_HERO_CARDS,
    };

    /// <summary>
    /// Must cover the same rarities as the hero and gear toasts, since each getter reads only its
    /// own map.
    /// </summary>
    private static readonly Dictionary<Rarity, LocalizedKey> RandomSpellToast = new()
    {
        [Rarity.Common] = LocalizationEntries.UI_COMMON_SPELL_CARDS,
        [Rarity.Rare] = LocalizationEntries.UI_RARE_SPELL_CARDS,
        [Rarity.Epic] = LocalizationEntries.UI_EPIC_SPELL_CARDS,
    };

    /// <summary>
    /// Read by GetGearCardToast; a rarity without a row gives the EMPTY key.
    /// </summary>
    private static readonly Dictionary<Rarity, LocalizedKey> RandomGearToast = new()
    {
        [Rarity.Common] = LocalizationEntries.UI_COMMON_GEAR,
        [Rarity.Rare] = LocalizationEntries.UI_RARE_GEAR,
        [Rarity.Epic] = LocalizationEntries.UI_EPIC_GEAR,
    };
}
