/*
 * Holds the tables by which MessageText decides what to write about a message's fields: what to
 * leave out, what to call a field and how to show its value. Entries are field names in snake case
 * and must match exactly, including case. The tables overlap, so a renamed field has to change in
 * each one that lists it: area_progress, for example, is in s_plainParents, s_names and s_stock.
 * They are filled once, when the class is initialised, and are shared by all instances, so code
 * that uses them must not change them.
 */
namespace Brightoak.Server.Tests;

internal sealed partial class MessageText
{
    /// <summary>Ids that are new in each run, counters behind the scenes, and what follows from other fields.</summary>
    private static readonly HashSet<string> s_noise =
    [
        .. Words(
            """
            uid uid_counter gear_uid_counter gear_uids unique_id unique_product_id clan_db_key clan_key match_id signature cookie
            mega_boss_cookie internal generation total_num_logins furthest_easy_level_analytics_id furthest_medium_level_analytics_id
            furthest_hard_level_analytics_id analytics_id ui_id version source presentation can_purchase refreshes_daily use_custom_prize
            max_product_stock valid_until when_offered placement_history time_stamp timestamp msg_id message_data channel_id
            player_level_when_added player_level_at_start player_level_at_first_post arena_mode_timer_started energy_timer_started
            timer_started scratch_bonus_keys_collected special_event_id reference_id origin_id products_version shop_version time_validity
            leaderboard_data player_id player_name nickname sharing_player_name sharing_player_id product daily_deals_v2
            daily_deals_refreshed_at last_progress_reset last_tick_time successful_ticks mini_event purchased_plan tick_rate total_ticks
            redeemed_at product_pack_offers last_post_timestamp chest_level reward_context first_failure_at last_failure_at
            delete_at_timestamp skin_id last_interaction vantor_placement_name button_text_key weeks_elemental_types inbox_id
            """
        ),
    ];

    /// <summary>Players see these only later, or elsewhere. So most texts leave them out.</summary>
    private static readonly HashSet<string> s_details =
    [
        .. Words(
            """
            interactions dialogues_seen_bitmask stories_seen_bitmask trophy_count new_chest_timestamp shop_inventory_version
            total_logins_at_last_ask analytic_attempts_easy analytic_attempts_medium analytic_attempts_hard analytic_attempts_nightmare
            """
        ),
    ];

    /// <summary>Messages and lists whose elements say enough by their own names.</summary>
    private static readonly HashSet<string> s_plainParents =
    [
        .. Words(
            """
            inventory wallet player rewards progress expeditions shop_data hero_souls souls_owned customizations clan_info chest_info
            clan_message_info heroes spells gear gear_owned passives_owned stones elemental_tokens event_currency timed_currency quests
            quest_info campaign unlocked_level_progress events products placements special_msg info_message user_info boards area_progress
            elemental_dungeon_info element_dungeon_info
            """
        ),
    ];

    /// <summary>By these an element of a list is known again. They need no name.</summary>
    private static readonly HashSet<string> s_keys =
    [
        .. Words(
            """
            id uid type type_id category hero_id spell_id level_ref difficulty elemental_type token_type code product_id
            virtual_product_id mini_event_id ad_banner_id level_idx modifier_type title boss_id
            """
        ),
    ];

    /// <summary>What players call a field; nothing where its value is enough.</summary>
    private static readonly Dictionary<string, string> s_names = new()
    {
        ["ad_placements"] = "ad",
        ["amount"] = "",
        ["analytic_attempts_easy"] = "tries",
        ["analytic_attempts_medium"] = "tries on hard",
        ["analytic_attempts_hard"] = "tries on expert",
        ["analytic_attempts_nightmare"] = "tries on nightmare",
        ["area_progress"] = "area",
        ["arena_mode_key_pool"] = "arena key pool",
        ["arena_mode_timer"] = "arena keys refill since",
        ["boards"] = "",
        ["best_difficulty_completed"] = "difficulties won",
        ["cards_owned"] = "cards",
        ["chest_id"] = "",
        ["count"] = "",
        ["currency_type"] = "",
        ["current_stock"] = "stock",
        ["daily_bonus_can_collect_at"] = "next daily bonus",
        ["daily_bonus_collect_index"] = "days collected",
        ["daily_mode_keys"] = "keys",
        ["energy_refill_timer"] = "energy refills since",
        ["expire_at"] = "ends",
        ["expires_at"] = "ends",
        ["event_currency_advanced"] = "meter",
        ["event_currency_earned"] = "earned",
        ["gear_material"] = "shards",
        ["gear_materials"] = "shards",
        ["gear_upgrade_material"] = "shards",
        ["inbox_item_count"] = "mails",
        ["int_value"] = "",
        ["last_posted_score"] = "score",
        ["leader_board_progress"] = "board",
        ["message"] = "",
        ["new_chest_timestamp"] = "next chest",
        ["number_owned"] = "",
        ["pending_real_purchases"] = "announced",
        ["product_stock"] = "stock",
        ["progress"] = "",
        // Despite its name, the field holds the end.
        ["running_expedition_start_time"] = "expedition ends",
        ["scratch_bonus_state"] = "scratched boxes",
        ["shop_inventory_version"] = "shop version",
        ["special_ability_level"] = "power",
        ["special_event"] = "event",
        ["state"] = "",
        ["text"] = "",
        ["tomorrow_time_stamp"] = "tomorrow",
    };

    /// <summary>Whole numbers that are places on a scale. Of all others only the difference is written.</summary>
    private static readonly HashSet<string> s_scales =
    [
        "level",
        "current_tier",
        "tier",
        "current_boss_index",
        "quest_index",
        "running_expedition_id",
        "product_stock",
        "special_ability_level",
        "todays_dungeon",
        "tomorrows_dungeon",
    ];

    /// <summary>Of what comes into these lists only the names are written.</summary>
    private static readonly HashSet<string> s_stock = ["products", "area_progress"];

    /// <summary>Lists of ids, which say nothing to a reader.</summary>
    private static readonly HashSet<string> s_ids = ["gear_pieces", "matchmaking_msg_ids"];

    /// <summary>
    /// Both fields also have an entry in s_names, "scratched boxes" and "difficulties won", and
    /// neither is in s_scales. Keep it that way when adding a field: the label in s_names has to
    /// make sense in front of the value, and s_scales is for whole numbers that are places on a
    /// scale, such as level or tier. A name missing from s_names is no error for the compiler, nor
    /// is a misspelt one here, as all these tables hold plain strings.
    /// </summary>
    private static readonly HashSet<string> s_masks = ["scratch_bonus_state", "best_difficulty_completed"];

    /// <summary>
    /// Splits at any white space, since a null separator array means just that, so the lists above
    /// can be wrapped and indented freely. The cast is needed because a bare null would fit more
    /// than one overload of Split. Removing empty entries drops what runs of spaces and line breaks
    /// would leave: "uid  type", with two spaces, gives two words, not three, and blank text gives
    /// none. A word listed twice does no harm, as the sets keep one. Being static, the method can
    /// be called from the field initialisers above, although it stands below them.
    /// </summary>
    private static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
}
