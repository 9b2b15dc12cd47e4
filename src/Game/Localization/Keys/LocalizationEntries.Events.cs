/*
 * Gives each MetaGame text in this group a compile-checked name, so callers hold a LocalizedKey
 * instead of repeating a string. The fields are filled once, by static initialisers that pass the
 * entry to the private MetaGame helper in the class's main part, which pairs it with the table
 * name "MetaGameTexts" and an empty argument array. That helper reads only a constant, so the keys
 * depend on no initialisation order between the parts of the class. No text is looked up here: an
 * entry that is mistyped still compiles and still yields a key.
 */
using static LocalizationGlobals;

// Challenge rules, events, notifications and features.
public static partial class LocalizationEntries
{
    /// <summary>
    /// NOT in these names is the entry's "not:" prefix in upper case, not a negation:
    /// NOT_ENERGY_IS_FULL stands for "not:energy_is_full". The prefix belongs to the entry string
    /// and has to be passed along with it.
    /// </summary>
    public static readonly LocalizedKey NOT_SCRATCH_BONUS_AVAILABLE = MetaGame("not:scratch_bonus_available");
    public static readonly LocalizedKey NOT_EXPEDITION_FINISHED = MetaGame("not:expedition_finished");
    public static readonly LocalizedKey NOT_ENERGY_IS_FULL = MetaGame("not:energy_is_full");
    /// <summary>
    /// The number of messages differs by day: day 2 has three keys, while days 1 and 3 to 6 have
    /// two each. Code that walks day and index pairs therefore can't use one fixed upper bound;
    /// NOT_DAY2_3 exists, NOT_DAY3_3 does not.
    /// </summary>
    public static readonly LocalizedKey NOT_DAY1_1 = MetaGame("not:day1_1");
    public static readonly LocalizedKey NOT_DAY1_2 = MetaGame("not:day1_2");
    public static readonly LocalizedKey NOT_DAY2_1 = MetaGame("not:day2_1");
    public static readonly LocalizedKey NOT_DAY2_2 = MetaGame("not:day2_2");
    public static readonly LocalizedKey NOT_DAY2_3 = MetaGame("not:day2_3");
    public static readonly LocalizedKey NOT_DAY3_1 = MetaGame("not:day3_1");
    public static readonly LocalizedKey NOT_DAY3_2 = MetaGame("not:day3_2");
    public static readonly LocalizedKey NOT_DAY4_1 = MetaGame("not:day4_1");
    public static readonly LocalizedKey NOT_DAY4_2 = MetaGame("not:day4_2");
    public static readonly LocalizedKey NOT_DAY5_1 = MetaGame("not:day5_1");
    public static readonly LocalizedKey NOT_DAY5_2 = MetaGame("not:day5_2");
    public static readonly LocalizedKey NOT_DAY6_1 = MetaGame("not:day6_1");
    public static readonly LocalizedKey NOT_DAY6_2 = MetaGame("not:day6_2");
    public static readonly LocalizedKey NOT_MEGABOSS_SOLO_TICKET_REFILL = MetaGame("not:megaboss_solo_ticket_refill");
    public static readonly LocalizedKey NOT_MEGABOSS_CLAN_TICKET_REFILL = MetaGame("not:megaboss_clan_ticket_refill");
    public static readonly LocalizedKey NOT_ARENABRAWL_TICKET_REFILL = MetaGame("not:arenabrawl_ticket_refill");
    /// <summary>
    /// The generic event messages have a day2 key of their own, "not:new_event_generic_day2", which
    /// is unrelated to the numbered "not:day2_1" to "not:day2_3" above. A search for "day2" finds
    /// both kinds.
    /// </summary>
    public static readonly LocalizedKey NOT_NEW_EVENT_GENERIC_OPEN = MetaGame("not:new_event_generic_open");
    public static readonly LocalizedKey NOT_NEW_EVENT_GENERIC_DAY2 = MetaGame("not:new_event_generic_day2");
    public static readonly LocalizedKey NOT_GEM_CARD_REWARD_RECEIVED = MetaGame("not:gem_card_reward_received");
    public static readonly LocalizedKey NOT_DAILY_LOGIN_CALENDAR_READY = MetaGame("not:daily_login_calendar_ready");
    public static readonly LocalizedKey FT_CLANS = MetaGame("ft:clans");
    public static readonly LocalizedKey FT_SHOP = MetaGame("ft:shop");
    public static readonly LocalizedKey FT_ARENA = MetaGame("ft:arena");
    public static readonly LocalizedKey FT_COOP = MetaGame("ft:coop");
    public static readonly LocalizedKey FT_EXPEDITION = MetaGame("ft:expedition");
    public static readonly LocalizedKey FT_ELEMENTAL_DUNGEONS = MetaGame("ft:elemental_dungeons");
    public static readonly LocalizedKey FT_EVENT = MetaGame("ft:event");
    public static readonly LocalizedKey FT_DAILY_BONUS = MetaGame("ft:daily_bonus");
    public static readonly LocalizedKey FT_LOADOUT_STORAGE = MetaGame("ft:loadout_storage");
    public static readonly LocalizedKey FT_AUTO_EQUIP = MetaGame("ft:auto_equip");
    /// <summary>
    /// The "ft:" entries write "deeperdungeons" as one plural word, whereas the "flt:" entries
    /// further down write "deeper_dungeon". A rename or search has to cover both spellings.
    /// </summary>
    public static readonly LocalizedKey FT_SOULS_DEEPERDUNGEONS = MetaGame("ft:souls_deeperdungeons");
    public static readonly LocalizedKey FT_DEEPERDUNGEONS = MetaGame("ft:deeperdungeons");
    public static readonly LocalizedKey FT_SPECIAL_SOULS = MetaGame("ft:special_souls");
    /// <summary>
    /// The "flt:" entries name restrictions on heroes and spells, but they are only text keys.
    /// Nothing in this class reads the counts or bans out of the name, so editing an entry changes
    /// which text is requested and not which rule applies.
    /// </summary>
    public static readonly LocalizedKey FLT_DEFEAT_ONLY_3_HEROES = MetaGame("flt:defeat_only_3_heroes");
    public static readonly LocalizedKey FLT_DEFEAT_NO_TANKS = MetaGame("flt:defeat_no_tanks");
    public static readonly LocalizedKey FLT_DEFEAT_ONLY_RANGED_HEROES = MetaGame("flt:defeat_only_ranged_heroes");
    public static readonly LocalizedKey FLT_DEFEAT_ONLY_MELEE_HEROES = MetaGame("flt:defeat_only_melee_heroes");
    public static readonly LocalizedKey FLT_DEFEAT_NO_HEALERS = MetaGame("flt:defeat_no_healers");
    public static readonly LocalizedKey FLT_DEFEAT_ONLY_FEMALE_HEROES = MetaGame("flt:defeat_only_female_heroes");
    public static readonly LocalizedKey FLT_DEFEAT_ONLY_MALE_HEROES = MetaGame("flt:defeat_only_male_heroes");
    /// <summary>
    /// The same limit occurs under two verbs: "flt:defeat_only_4_heroes_3_spells" here and
    /// "flt:complete_only_4_heroes_3_spells" below. They are separate entries, so a change to the
    /// wording of one leaves the other as it was.
    /// </summary>
    public static readonly LocalizedKey FLT_DEFEAT_ONLY_4_HEROES_3_SPELLS = MetaGame("flt:defeat_only_4_heroes_3_spells");
    public static readonly LocalizedKey FLT_DEFEAT_NO_SPELLS = MetaGame("flt:defeat_no_spells");
    public static readonly LocalizedKey FLT_COMPLETE_ONLY_4_HEROES_3_SPELLS = MetaGame("flt:complete_only_4_heroes_3_spells");
    public static readonly LocalizedKey FLT_COMPLETE_NO_SPELLS = MetaGame("flt:complete_no_spells");
    public static readonly LocalizedKey FLT_COMPLETE_2_HEROES = MetaGame("flt:complete_2_heroes");
    public static readonly LocalizedKey FLT_COMPLETE_3_HEROES_3_SPELLS = MetaGame("flt:complete_3_heroes_3_spells");
    /// <summary>
    /// Swapping DEFEAT for COMPLETE doesn't reliably give a valid name.
    /// FLT_DEFEAT_ONLY_FEMALE_HEROES ends in HEROES, but its counterpart here is
    /// FLT_COMPLETE_ONLY_FEMALE, and the male pair differs in the same way.
    /// </summary>
    public static readonly LocalizedKey FLT_COMPLETE_ONLY_FEMALE = MetaGame("flt:complete_only_female");
    public static readonly LocalizedKey FLT_COMPLETE_ONLY_MALE = MetaGame("flt:complete_only_male");
    public static readonly LocalizedKey FLT_COMPLETE_NO_AIR_FIRE = MetaGame("flt:complete_no_air_fire");
    public static readonly LocalizedKey FLT_DEFEAT_4_HEROES_NO_EARTH_WATER = MetaGame("flt:defeat_4_heroes_no_earth_water");
    public static readonly LocalizedKey FLT_EVENT_PT_NO_CC_META = MetaGame("flt:event_pt_no_cc_meta");
    /// <summary>
    /// From here on, many names open with the limits, heroes first and spells second:
    /// 4_HEROES_5_SPELLS. The digit can follow FLT_ directly because the prefix already supplies
    /// the letter with which the identifier starts.
    /// </summary>
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_NO_RM_META = MetaGame("flt:4_heroes_5_spells_no_rm_meta");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_NO_DAMAGE = MetaGame("flt:4_heroes_5_spells_no_damage");
    /// <summary>
    /// The 5 heroes, 5 spells bans on a single element are not kept together. Fire, dark and light
    /// stand here, while air, earth and water follow after the RTS and BOSS entries, so look in
    /// both places before adding one.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_FIRE = MetaGame("flt:5_heroes_5_spells_no_fire");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_DARK = MetaGame("flt:5_heroes_5_spells_no_dark");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_LIGHT = MetaGame("flt:5_heroes_5_spells_no_light");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_TOD_LANDLUBBERS = MetaGame("flt:4_heroes_5_spells_tod_landlubbers");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_TOD_SEADOGS = MetaGame("flt:4_heroes_5_spells_tod_seadogs");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_TOD_MINGZU_ESEPPE = MetaGame("flt:2_heroes_3_spells_tod_mingzu_eseppe");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_TANKS = MetaGame("flt:5_heroes_5_spells_no_tanks");
    /// <summary>
    /// The entry has a capital S in "Spells", which the upper-case field name cannot show.
    /// Lower-casing the field name would give "flt:3_heroes_5_spells", a different string, so copy
    /// the literal and don't rebuild it from the name.
    /// </summary>
    public static readonly LocalizedKey FLT_3_HEROES_5_SPELLS = MetaGame("flt:3_heroes_5_Spells");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_HEALERS = MetaGame("flt:5_heroes_5_spells_no_healers");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_DAMAGE = MetaGame("flt:5_heroes_5_spells_no_damage");
    public static readonly LocalizedKey FLT_3_HEROES_3_SPELLS_NO_LIGHT = MetaGame("flt:3_heroes_3_spells_no_light");
    /// <summary>
    /// A zero is spelled out as a count here, where other entries say "no_spells". This literal
    /// also has the capital S of "flt:3_heroes_5_Spells".
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_0_SPELLS = MetaGame("flt:5_heroes_0_Spells");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_MM_ZASHA_EREMY = MetaGame("flt:2_heroes_3_spells_mm_zasha_eremy");
    /// <summary>
    /// The call is wrapped only because of its length; the argument is still one complete entry. A
    /// search by line for MetaGame(" followed by the entry passes over wrapped keys such as this
    /// one, so search for the entry text itself.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_MM_NO_AIR_POPULAR_SPELLS = MetaGame(
        "flt:5_heroes_3_spells_mm_no_air_popular_spells"
    );
    public static readonly LocalizedKey FLT_3_HEROES_4_SPELLS_MM_NO_LIGHT = MetaGame("flt:3_heroes_4_spells_mm_no_light");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_MM_ONLY_COMMONS = MetaGame("flt:4_heroes_5_spells_mm_only_commons");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_RTS_NO_WATER = MetaGame("flt:5_heroes_5_spells_rts_no_water");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_JUMPERS_CHARGERS = MetaGame("flt:5_heroes_5_spells_no_jumpers_chargers");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_SUPPORT = MetaGame("flt:5_heroes_5_spells_boss_no_support");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_AIR = MetaGame("flt:5_heroes_5_spells_no_air");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_EARTH = MetaGame("flt:5_heroes_5_spells_no_earth");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_WATER = MetaGame("flt:5_heroes_5_spells_no_water");
    /// <summary>
    /// "Event_BSM" keeps its mixed case in the literal, unlike the lower-case
    /// "flt:event_pt_no_cc_meta" above. Both appear as FLT_EVENT_ in the field names, which
    /// therefore don't tell the two styles apart.
    /// </summary>
    public static readonly LocalizedKey FLT_EVENT_BSM_RAEM_LEOVANI = MetaGame("flt:Event_BSM_raem_leovani");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_STUNNERS_CHEAP_SPELLS = MetaGame(
        "flt:5_heroes_5_spells_no_stunners_cheap_spells"
    );
    public static readonly LocalizedKey FLT_EVENT_BSM_5_HEROES_5_SPELLS_BAN_POP_DAMAGE = MetaGame(
        "flt:Event_BSM_5_heroes_5_spells_ban_pop_damage"
    );
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_NO_SUPPORT = MetaGame("flt:4_heroes_5_spells_no_support");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_NO_RANGED = MetaGame("flt:4_heroes_5_spells_no_ranged");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_ONLY_DARK_LIGHT = MetaGame("flt:5_heroes_5_spells_only_dark_light");
    /// <summary>
    /// Only the spell count separates this entry from "flt:5_heroes_5_spells_no_fire", and a
    /// further one below adds "_brawl" to it. Compare whole strings when choosing between them,
    /// since a match on the beginning of the entry would accept the brawl one too.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_NO_FIRE = MetaGame("flt:5_heroes_3_spells_no_fire");
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_NO_WATER = MetaGame("flt:5_heroes_3_spells_no_water");
    public static readonly LocalizedKey FLT_4_HEROES_4_SPELLS_NO_COMMONS = MetaGame("flt:4_heroes_4_spells_no_commons");
    /// <summary>
    /// The word "spells" is absent after the second 5, in the entry and so in the field name.
    /// "flt:5_heroes_5_light_and_earth" is built the same way, but
    /// "flt:5_heroes_5_spells_light_and_water" has the word, so the pattern can't be completed from
    /// one example.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_LIGHT_AND_DARK = MetaGame("flt:5_heroes_5_light_and_dark");
    public static readonly LocalizedKey FLT_3_HEROES_3_SPELLS_COS_VANY_VADOMA_YLGA = MetaGame("flt:3_heroes_3_spells_cos_vany_vadoma_ylga");
    /// <summary>
    /// These six keys carry an element and no hero or spell count. Code that reads limits from the
    /// digits in a name would find none here.
    /// </summary>
    public static readonly LocalizedKey FLT_DEEPER_DUNGEON_FIRE = MetaGame("flt:deeper_dungeon_fire");
    public static readonly LocalizedKey FLT_DEEPER_DUNGEON_WATER = MetaGame("flt:deeper_dungeon_water");
    public static readonly LocalizedKey FLT_DEEPER_DUNGEON_AIR = MetaGame("flt:deeper_dungeon_air");
    public static readonly LocalizedKey FLT_DEEPER_DUNGEON_EARTH = MetaGame("flt:deeper_dungeon_earth");
    public static readonly LocalizedKey FLT_DEEPER_DUNGEON_DARK = MetaGame("flt:deeper_dungeon_dark");
    public static readonly LocalizedKey FLT_DEEPER_DUNGEON_LIGHT = MetaGame("flt:deeper_dungeon_light");
    /// <summary>
    /// This key and the next differ only in their last two letters, LC against CC, and both
    /// literals have them in upper case. Elsewhere the same letters are mostly lower case and
    /// inside the entry, as in "flt:5_heroes_3_spells_lc_only_common" just below.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_MB_STRONG_WILLED_LC = MetaGame("flt:5_heroes_5_spells_mb_strong_willed_LC");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_MB_STRONG_WILLED_CC = MetaGame("flt:5_heroes_5_spells_mb_strong_willed_CC");
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_LC_ONLY_COMMON = MetaGame("flt:5_heroes_3_spells_lc_only_common");
    public static readonly LocalizedKey FLT_5_HEROES_4_SPELLS_LC_LIGHT_AIR_FIRE = MetaGame("flt:5_heroes_4_spells_lc_light_air_fire");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_TMB_LC_ANSH_PRYYA = MetaGame("flt:2_heroes_3_spells_tmb_lc_ansh_pryya");
    /// <summary>
    /// With BOSS in the name this is a different text from "flt:5_heroes_5_spells_no_earth". The
    /// bans on fire, dark, air and tanks likewise exist with and without that word, so leaving it
    /// out still compiles and silently picks the other entry.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_EARTH = MetaGame("flt:5_heroes_5_spells_boss_no_earth");
    public static readonly LocalizedKey FLT_4_HEROES_4_SPELLS_HOTD_NO_CROWD_CONTROL_CC = MetaGame(
        "flt:4_heroes_4_spells_hotd_no_crowd_control_CC"
    );
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_HOTD_LC_REVNA_IROSHI = MetaGame("flt:2_heroes_3_spells_hotd_lc_revna_iroshi");
    public static readonly LocalizedKey FLT_4_HEROES_3_SPELLS_ONLY_EARTH_WATER = MetaGame("flt:4_heroes_3_spells_only_earth_water");
    /// <summary>
    /// The closing "LC" is upper case in the literal. Lower-casing it to match entries such as
    /// "flt:5_heroes_5_spells_lc_aew" would produce another entry string under an unchanged field
    /// name, and the compiler would not notice.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_COLD_WEATHER_HEROES_LC = MetaGame(
        "flt:5_heroes_5_spells_cold_weather_heroes_LC"
    );
    public static readonly LocalizedKey FLT_4_HEROES_3_SPELLS_BOSS = MetaGame("flt:4_heroes_3_spells_boss");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_FIRE = MetaGame("flt:5_heroes_5_spells_boss_no_fire");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_HOTD_LC_NORLANDHEROES_W_IROSHI = MetaGame(
        "flt:2_heroes_3_spells_hotd_lc_norlandheroes_w_iroshi"
    );
    /// <summary>
    /// Six keys in a row share everything but a final group of three letters. The group is the
    /// whole difference between them, so a slip of one letter, such as adw for adf, names another
    /// existing entry and compiles.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_AEW = MetaGame("flt:5_heroes_5_spells_lc_aew");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_DFL = MetaGame("flt:5_heroes_5_spells_lc_dfl");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_ADW = MetaGame("flt:5_heroes_5_spells_lc_adw");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_EFL = MetaGame("flt:5_heroes_5_spells_lc_efl");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_ADF = MetaGame("flt:5_heroes_5_spells_lc_adf");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_ELW = MetaGame("flt:5_heroes_5_spells_lc_elw");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_ONLY_AIR_LIGHT_BRAWL = MetaGame("flt:4_heroes_5_spells_only_air_light_brawl");
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_NO_FIRE_BRAWL = MetaGame("flt:5_heroes_3_spells_no_fire_brawl");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_DARK = MetaGame("flt:5_heroes_5_spells_boss_no_dark");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_SNIPERS = MetaGame("flt:5_heroes_5_spells_boss_no_snipers");
    public static readonly LocalizedKey FLT_3_HEROES_5_SPELLS_WOW_ONLY_SUPPORT = MetaGame("flt:3_heroes_5_spells_wow_only_support");
    /// <summary>
    /// Light comes before air here, while "flt:4_heroes_5_spells_only_air_light_brawl" above has
    /// them the other way round. Element order isn't fixed across the entries, so a search for one
    /// order can miss the other.
    /// </summary>
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_ONLY_LIGHT_AIR = MetaGame("flt:4_heroes_5_spells_only_light_air");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_NO_DARK_EARTH = MetaGame("flt:5_heroes_5_spells_lc_no_dark_earth");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_WOW_LC_GELFRAT_VRIMYRA = MetaGame(
        "flt:2_heroes_3_spells_wow_lc_gelfrat_vrimyra"
    );
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_AIR = MetaGame("flt:5_heroes_5_spells_boss_no_air");
    /// <summary>
    /// "castle_brawl" stands in front of the restriction, whereas the entries above put "brawl" at
    /// the very end. Testing for a "_brawl" ending would therefore miss this one.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_CASTLE_BRAWL_NO_DARK = MetaGame("flt:5_heroes_5_spells_castle_brawl_no_dark");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_ONLY_DARK_LIGHT_WATER = MetaGame(
        "flt:5_heroes_5_spells_only_dark_light_water"
    );
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_NO_JUMPERS_CHARGERS = MetaGame("flt:4_heroes_5_spells_no_jumpers_chargers");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_ONLY_MORROWEN_WATER = MetaGame("flt:5_heroes_5_spells_only_morrowen_water");
    public static readonly LocalizedKey FLT_3_HEROES_4_SPELLS_TNB_CC = MetaGame("flt:3_heroes_4_spells_tnb_cc");
    /// <summary>
    /// "No_Air_Light" has capitals in the literal only. Were a second entry added that differed
    /// just in case, the naming rule would give it this same field name, and the class would not
    /// compile with both.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_AIR_LIGHT = MetaGame("flt:5_heroes_5_spells_No_Air_Light");
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_LC_ONLY_DAMAGE = MetaGame("flt:4_heroes_5_spells_lc_only_damage");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LC_NO_LEADER = MetaGame("flt:5_heroes_5_spells_lc_no_leader");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_TNB_LC_BAKONJA_YANHUAN = MetaGame(
        "flt:2_heroes_3_spells_tnb_lc_bakonja_yanhuan"
    );
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_TANKS = MetaGame("flt:5_heroes_5_spells_boss_no_tanks");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_DFL = MetaGame("flt:5_heroes_5_spells_boss_dfl");
    public static readonly LocalizedKey FLT_3_HEROES_5_SPELLS_LC_ONLY_STARTER_HEROES = MetaGame(
        "flt:3_heroes_5_spells_lc_only_starter_heroes"
    );
    public static readonly LocalizedKey FLT_4_HEROES_3_SPELLS_LC_ONLY_TANKS_DAMAGE = MetaGame("flt:4_heroes_3_spells_lc_only_tanks_damage");
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_LC_ONLY_RANGED = MetaGame("flt:5_heroes_3_spells_lc_only_ranged");
    /// <summary>
    /// The spell count is 4 here, against 5 in FLT_5_HEROES_5_SPELLS_NO_HEALERS; the rest of the
    /// two names is identical.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_4_SPELLS_NO_HEALERS = MetaGame("flt:5_heroes_4_spells_no_healers");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_GOTC_LC_LIROY_GYRTRUDE = MetaGame(
        "flt:2_heroes_3_spells_gotc_lc_liroy_gyrtrude"
    );
    public static readonly LocalizedKey FLT_4_HEROES_5_SPELLS_ONLY_RANGED = MetaGame("flt:4_heroes_5_spells_only_ranged");
    /// <summary>
    /// This entry ends in "no_common", and "flt:4_heroes_4_spells_no_commons" further up has the
    /// same text plus a final s. They are two separate keys, and it takes the last letter to tell
    /// which one a caller uses.
    /// </summary>
    public static readonly LocalizedKey FLT_4_HEROES_4_SPELLS_NO_COMMON = MetaGame("flt:4_heroes_4_spells_no_common");
    public static readonly LocalizedKey FLT_5_HEROES_4_SPELLS_NO_EARTH_WATER = MetaGame("flt:5_heroes_4_spells_no_earth_water");
    /// <summary>
    /// Among the BOSS entries with a ban on one element, this one alone has 3 spells; those for
    /// earth, fire, dark and air have 5. Replacing the element in one of their names with WATER
    /// gives no existing field.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_3_SPELLS_BOSS_NO_WATER = MetaGame("flt:5_heroes_3_spells_boss_no_water");
    /// <summary>
    /// The whole of "flt:5_heroes_5_spells_no_damage" is the beginning of this entry, so these two
    /// need an exact comparison as well.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_DAMAGE_BERSERKER = MetaGame("flt:5_heroes_5_spells_no_damage_berserker");
    public static readonly LocalizedKey FLT_2_HEROES_5_SPELLS_RACE = MetaGame("flt:2_heroes_5_spells_race");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_NO_LEADER = MetaGame("flt:5_heroes_5_spells_boss_no_leader");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_ONLY_FLW = MetaGame("flt:5_heroes_5_spells_boss_only_flw");
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_LIGHT_AND_WATER = MetaGame("flt:5_heroes_5_spells_light_and_water");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_TWA_LC_LATYRA_QUS = MetaGame("flt:2_heroes_3_spells_twa_lc_latyra_qus");
    public static readonly LocalizedKey FLT_5_HEROES_5_LIGHT_AND_EARTH = MetaGame("flt:5_heroes_5_light_and_earth");
    public static readonly LocalizedKey FLT_3_HEROES_5_SPELLS_LC_HEROIC_HEALING = MetaGame("flt:3_heroes_5_spells_lc_heroic_healing");
    /// <summary>
    /// NO is repeated for each ban here, while FLT_5_HEROES_5_SPELLS_NO_AIR_LIGHT writes it once
    /// before two elements. Both forms are in use, so splitting a name at NO doesn't give a
    /// dependable list of bans.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_NO_TANKS_NO_FIRE = MetaGame("flt:5_heroes_5_spells_no_tanks_no_fire");
    public static readonly LocalizedKey FLT_2_HEROES_3_SPELLS_WOW3_LC_FRYG_AIRIK = MetaGame("flt:2_heroes_3_spells_wow3_lc_fryg_airik");
    public static readonly LocalizedKey FLT_3_HEROES_5_SPELLS_NO_AIR = MetaGame("flt:3_heroes_5_spells_no_air");
    public static readonly LocalizedKey FLT_4_HEROES_4_SPELLS_ONLY_DAMAGE_SPELLS = MetaGame("flt:4_heroes_4_spells_only_damage_spells");
    /// <summary>
    /// LEW holds the same letters as the ELW of FLT_5_HEROES_5_SPELLS_LC_ELW in another order. The
    /// letter groups follow no single order, so check each arrangement before concluding that a
    /// combination has no key.
    /// </summary>
    public static readonly LocalizedKey FLT_5_HEROES_5_SPELLS_BOSS_ONLY_LEW = MetaGame("flt:5_heroes_5_spells_boss_only_lew");
    /// <summary>
    /// Three keys end in ONLY_DAMAGE_SPELLS and differ only in their counts: 4 heroes and 4 spells,
    /// 3 and 4, and 4 and 3. The last two are mirror images, so exchanging the numbers gives a
    /// valid but different key.
    /// </summary>
    public static readonly LocalizedKey FLT_3_HEROES_4_SPELLS_ONLY_DAMAGE_SPELLS = MetaGame("flt:3_heroes_4_spells_only_damage_spells");
    public static readonly LocalizedKey FLT_4_HEROES_3_SPELLS_ONLY_DAMAGE_SPELLS = MetaGame("flt:4_heroes_3_spells_only_damage_spells");
    /// <summary>
    /// An event's title, subtitle and description are three independent keys, related only by a
    /// shared beginning. Nothing in this class groups them, so a caller has to pick all three from
    /// the same event itself.
    /// </summary>
    public static readonly LocalizedKey ME_BIG_FAT_ENERGY_DAY = MetaGame("me:big_fat_energy_day");
    public static readonly LocalizedKey ME_BIG_FAT_ENERGY_DAY_SUBTITLE = MetaGame("me:big_fat_energy_day_subtitle");
    public static readonly LocalizedKey ME_BIG_FAT_ENERGY_DAY_DESC = MetaGame("me:big_fat_energy_day_desc");
    public static readonly LocalizedKey ME_SALVAGE_GEAR_DAY = MetaGame("me:salvage_gear_day");
    public static readonly LocalizedKey ME_SALVAGE_GEAR_DAY_SUBTITLE = MetaGame("me:salvage_gear_day_subtitle");
    public static readonly LocalizedKey ME_SALVAGE_GEAR_DAY_DESC = MetaGame("me:salvage_gear_day_desc");
    /// <summary>
    /// The title ends in DAY but its companions don't: they are ME_ARENA_WINS_SUBTITLE and
    /// ME_ARENA_WINS_DESC. Adding _SUBTITLE to a title works for ME_SALVAGE_GEAR_DAY and fails
    /// here; the arena wins totalizer below has the same irregularity.
    /// </summary>
    public static readonly LocalizedKey ME_ARENA_WINS_DAY = MetaGame("me:arena_wins_day");
    public static readonly LocalizedKey ME_ARENA_WINS_SUBTITLE = MetaGame("me:arena_wins_subtitle");
    public static readonly LocalizedKey ME_ARENA_WINS_DESC = MetaGame("me:arena_wins_desc");
    public static readonly LocalizedKey ME_NORMAL_ESSENCE_EARNED = MetaGame("me:normal_essence_earned");
    public static readonly LocalizedKey ME_NORMAL_ESSENCE_EARNED_SUBTITLE = MetaGame("me:normal_essence_earned_subtitle");
    public static readonly LocalizedKey ME_NORMAL_ESSENCE_EARNED_DESC = MetaGame("me:normal_essence_earned_desc");
    public static readonly LocalizedKey ME_GEMS_SPENT_TOTALIZER = MetaGame("me:gems_spent_totalizer");
    public static readonly LocalizedKey ME_GEMS_SPENT_TOTALIZER_SUBTITLE = MetaGame("me:gems_spent_totalizer_subtitle");
    public static readonly LocalizedKey ME_GEMS_SPENT_TOTALIZER_DESC = MetaGame("me:gems_spent_totalizer_desc");
    public static readonly LocalizedKey ME_GOBLIN_KILL_COUNT_TOTALIZER = MetaGame("me:goblin_kill_count_totalizer");
    public static readonly LocalizedKey ME_GOBLIN_KILL_COUNT_TOTALIZER_SUBTITLE = MetaGame("me:goblin_kill_count_totalizer_subtitle");
    public static readonly LocalizedKey ME_GOBLIN_KILL_COUNT_TOTALIZER_DESC = MetaGame("me:goblin_kill_count_totalizer_desc");
    public static readonly LocalizedKey ME_RESTLESS_KILL_COUNT_TOTALIZER = MetaGame("me:restless_kill_count_totalizer");
    public static readonly LocalizedKey ME_RESTLESS_KILL_COUNT_TOTALIZER_SUBTITLE = MetaGame("me:restless_kill_count_totalizer_subtitle");
    public static readonly LocalizedKey ME_RESTLESS_KILL_COUNT_TOTALIZER_DESC = MetaGame("me:restless_kill_count_totalizer_desc");
    /// <summary>
    /// The burst and rush events end their third key in DESCRIPTION, while those above use DESC.
    /// Code that forms an entry from an event's name has to allow for both endings.
    /// </summary>
    public static readonly LocalizedKey ME_CAMPAIGN_BURST = MetaGame("me:campaign_burst");
    public static readonly LocalizedKey ME_CAMPAIGN_BURST_SUBTITLE = MetaGame("me:campaign_burst_subtitle");
    public static readonly LocalizedKey ME_CAMPAIGN_BURST_DESCRIPTION = MetaGame("me:campaign_burst_description");
    public static readonly LocalizedKey ME_ARENA_WINS_TOTALIZER_DAY = MetaGame("me:arena_wins_totalizer_day");
    public static readonly LocalizedKey ME_ARENA_WINS_TOTALIZER_SUBTITLE = MetaGame("me:arena_wins_totalizer_subtitle");
    public static readonly LocalizedKey ME_ARENA_WINS_TOTALIZER_DESC = MetaGame("me:arena_wins_totalizer_desc");
    public static readonly LocalizedKey ME_GOLD_BURST = MetaGame("me:gold_burst");
    public static readonly LocalizedKey ME_GOLD_BURST_SUBTITLE = MetaGame("me:gold_burst_subtitle");
    public static readonly LocalizedKey ME_GOLD_BURST_DESCRIPTION = MetaGame("me:gold_burst_description");
    public static readonly LocalizedKey ME_EXPEDITION_RUSH = MetaGame("me:expedition_rush");
    public static readonly LocalizedKey ME_EXPEDITION_RUSH_SUBTITLE = MetaGame("me:expedition_rush_subtitle");
    public static readonly LocalizedKey ME_EXPEDITION_RUSH_DESCRIPTION = MetaGame("me:expedition_rush_description");
    public static readonly LocalizedKey ME_GOLD_RUSH = MetaGame("me:gold_rush");
    /// <summary>
    /// The two underscores in a row are present in the entry, "me:gold_rush__totalizer_subtitle",
    /// and are carried over one for one. The description on the next line has a single underscore
    /// there, so tidying either string to match the other would change the entry it asks for.
    /// </summary>
    public static readonly LocalizedKey ME_GOLD_RUSH__TOTALIZER_SUBTITLE = MetaGame("me:gold_rush__totalizer_subtitle");
    public static readonly LocalizedKey ME_GOLD_RUSH_TOTALIZER_DESCRIPTION = MetaGame("me:gold_rush_totalizer_description");
    /// <summary>
    /// The new player event has a title and a subtitle here and no description key, so a display
    /// that expects all three parts must cope with two.
    /// </summary>
    public static readonly LocalizedKey ME_NEW_PLAYER_DAY_0 = MetaGame("me:new_player_day_0");
    public static readonly LocalizedKey ME_NEW_PLAYER_DAY_0_SUBTITLE = MetaGame("me:new_player_day_0_subtitle");
    /// <summary>
    /// For the expedition rush only the description has a TOTALIZER form. The title and subtitle
    /// keys of that event, declared above, are without the word.
    /// </summary>
    public static readonly LocalizedKey ME_EXPEDITION_RUSH_TOTALIZER_DESCRIPTION = MetaGame("me:expedition_rush_totalizer_description");
    /// <summary>
    /// Shop titles and shop descriptions are two separate lists, of seven and ten keys, and no
    /// ending occurs in both. Which description goes with which title can't be worked out from the
    /// names; the caller must choose the pair.
    /// </summary>
    public static readonly LocalizedKey ME_SHOP_TITLE_POPUPSHOP = MetaGame("me:shop_title_popupshop");
    public static readonly LocalizedKey ME_SHOP_TITLE_DAILYOFFER = MetaGame("me:shop_title_dailyoffer");
    public static readonly LocalizedKey ME_SHOP_TITLE_SPECIALSALE = MetaGame("me:shop_title_specialsale");
    public static readonly LocalizedKey ME_SHOP_TITLE_HEROSHOP = MetaGame("me:shop_title_heroshop");
    public static readonly LocalizedKey ME_SHOP_TITLE_SPELLSHOP = MetaGame("me:shop_title_spellshop");
    public static readonly LocalizedKey ME_SHOP_TITLE_GEARSHOP = MetaGame("me:shop_title_gearshop");
    public static readonly LocalizedKey ME_SHOP_TITLE_RESOURCESHOP = MetaGame("me:shop_title_resourceshop");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_LIMITEDTIME = MetaGame("me:shop_description_limitedtime");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_HEROSKINS = MetaGame("me:shop_description_heroskins");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_PLAYERICONS = MetaGame("me:shop_description_playericons");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_TANKS = MetaGame("me:shop_description_tanks");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_HEALERS = MetaGame("me:shop_description_healers");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_DAMAGE = MetaGame("me:shop_description_damage");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_SUPPORTERS = MetaGame("me:shop_description_supporters");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_GEAR = MetaGame("me:shop_description_gear");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_EXCLUSIVEOFFERS = MetaGame("me:shop_description_exclusiveoffers");
    public static readonly LocalizedKey ME_SHOP_DESCRIPTION_TIMEDDEALS = MetaGame("me:shop_description_timeddeals");
    /// <summary>
    /// This stem has a subtitle and a description but no title field, unlike
    /// ME_NORMAL_ESSENCE_EARNED, so cutting the ending off the name doesn't lead to a key.
    /// </summary>
    public static readonly LocalizedKey ME_DOUBLE_ALL_ESSENCE_EARNED_SUBTITLE = MetaGame("me:double_all_essence_earned_subtitle");
    public static readonly LocalizedKey ME_DOUBLE_ALL_ESSENCE_EARNED_DESC = MetaGame("me:double_all_essence_earned_desc");
    /// <summary>
    /// The prefix does not select the table. These "ui:" entries go through MetaGame like the rest
    /// and so point to "MetaGameTexts"; moving one to another table means calling a different
    /// helper, not changing the prefix.
    /// </summary>
    public static readonly LocalizedKey UI_FALLBACK_BANNER_TITLE = MetaGame("ui:fallback_banner_title");
    public static readonly LocalizedKey UI_FALLBACK_BANNER_SUBTITLE = MetaGame("ui:fallback_banner_subtitle");
    /// <summary>
    /// The entry contains spaces and a capital letter and has no prefix. Each space becomes one
    /// underscore in the field name, but must remain a space in the literal.
    /// </summary>
    public static readonly LocalizedKey DO_NOT_USE_1 = MetaGame("Do not use 1");
    public static readonly LocalizedKey DO_NOT_USE_2 = MetaGame("Do not use 2");
    /// <summary>
    /// The leading underscore is not in the entry. It is there because a C# identifier can't begin
    /// with a digit, which makes this an exception to the naming rule. The key is also distinct
    /// from FLT_5_HEROES_4_SPELLS_NO_EARTH_WATER, whose entry has the "flt:" prefix.
    /// </summary>
    public static readonly LocalizedKey _5_HEROES_4_SPELLS_NO_EARTH_WATER = MetaGame("5_heroes_4_spells_no_earth_water");
    /// <summary>
    /// "pp" is followed by an underscore in the entry itself, not by a colon. The field name would
    /// look the same in either case, so only the literal shows which one is right.
    /// </summary>
    public static readonly LocalizedKey PP_EPIC_HERO_PACK_HUGE_TITLE = MetaGame("pp_epic_hero_pack_huge_title");
    public static readonly LocalizedKey PP_EPIC_HERO_PACK_HUGE_DESC = MetaGame("pp_epic_hero_pack_huge_desc");
    public static readonly LocalizedKey SHO = MetaGame("sho");
}
