/// <summary>The client's fixed names, and the addresses of the art that belongs to the game's ids.</summary>
public static partial class Globals
{
    /// <summary>
    /// Constants are compiled into the assemblies that use them, so after a change here those must
    /// be built again.
    /// </summary>
    public const string CHESTS_DESCRIPTOR = "World/chests";
    public const string GAMEMODES_DESCRIPTOR = "World/gamemodes";
    public const string SPELLS_DESCRIPTOR = "World/spells";
    public const string GEAR_DESCRIPTOR = "World/gear";
    public const string CLANRULES_DESCRIPTOR = "World/clanrules";
    public const string FORMATIONS_DESCRIPTOR = "World/formations";

    public const string TiledLayerName = "Tiled";
    public const string TiledEffectsLayerName = "TiledEffects";
    public const string UiLayerName = "UI";
    public const string UiModalLayerName = "UI Modal";
    public const string EffectsLayerName = "Effects";
    public const string CHARACTER_SORTING_LAYER_NAME = "Characters";

    public const float SPELL_CAST_DURATION = 1;
    public const float GO_Z = 0;
    public const float GROUND_Z = 10;
    /// <summary>
    /// Lies between GO_Z at 0 and GROUND_Z at 10, so the debug ground shares its depth with neither
    /// of them. Keep that order when one of the three changes.
    /// </summary>
    public const float DEBUG_GROUND_Z = 9;
    public const float CHARACTER_PIVOT_Y = 0.377f;

    public const int DevLocalMultiplayerLauncherPort = 19000;
    public const int DevLocalMultiplayerEnginePort = 19001;
    /// <summary>
    /// Repeats DevLocalMultiplayerLauncherPort as text, so the two must change together. The
    /// loopback host reaches only a launcher on the same machine.
    /// </summary>
    public const string DEV_LOCAL_MULTIPLAYER_URL = "http://127.0.0.1:19000/";
    public const string SfxPath = "Assets/Sound/Sfx";

    public const int NOMINAL_HERO_COUNT = 5;
    public const int NOMINAL_SPELL_COUNT = 5;

    public const string GEARS_ATLAS = "Gears";
    public const string STONES_ATLAS = "Elements&Stones";
    /// <summary>
    /// Names the same atlas as STONES_ATLAS; if one of them moves to another atlas, the other does
    /// not follow.
    /// </summary>
    public const string ELEMENTS_ATLAS = "Elements&Stones";
    public const string MAIN_MENU_ATLAS = "MainMenu";
    /// <summary>
    /// Has the value of MAIN_MENU_ATLAS, so modal art is looked up in the main menu's atlas.
    /// </summary>
    public const string MODAL_ATLAS = "MainMenu";
    public const string CARDS_ATLAS_ADDRESS = "Cards";
    public const string SHOP_ATLAS = "Shop";
    /// <summary>
    /// Shares its value with CARDS_ATLAS_ADDRESS, but the two are set apart and must be edited
    /// apart.
    /// </summary>
    public const string SPECIAL_ABILITY_CARDS_ATLAS_ADDRESS = "Cards";
    public const string PROJECTILE_ATLAS_ADDRESS = "ProjectileAtlas";

    public const string ADDRESS_MODALS_LABEL = "modal";
    public const string ADDRESS_CLAN_BANNERS_LABEL = "clan_banners";
    public const string CLANS_BANNERS_ADDRESS = "Clans/BannerIcons";
    public const string INGAME_ENCOUNTER_ADDRESS = "InGame/Encounter";
    public const string NO_CLAN_BANNER_IMAGE_NAME = "no_clan_banner";
    public const string ALL_CHARACTERS_ADDRESS = "All";
    public const string ALL_CHARACTERS_ASSET_PATH = "Assets/Globals/All.characters";

    public const string UI_AREA_BUTTON_ASSET_ID = "UI/MainMenu/AreaButton";
    public const string UI_PROGRESSION_DOT_ASSET_ID = "UI/MainMenu/ProgressionDot";
    public const string UI_CLOCK_TIMER_ASSET_ID = "UI/MainMenu/ClockTimer";
    public const string UI_LEADERBOARD_MEMBER_ASSET_ID = "UI/MainMenu/LeaderboardMember";
    public const string UI_LEADERBOARD_PAYOUT_ASSET_ID = "UI/MainMenu/LeaderboardPayout";
    public const string UI_LEADERBOARD_BOARD_ASSET_ID = "UI/MainMenu/LeaderboardBoard";
    public const string POPUPS_ADDRESS_BASE = "LargePopupSprites";
    public const string SHOP_TEMPLATES_ADDRESS_BASE = "Shop/Templates";
    /// <summary>
    /// The part before the brackets equals MAIN_MENU_ATLAS and the part inside names one image, so
    /// renaming the atlas means changing this string and the next one too.
    /// </summary>
    public const string UI_MONTHLY_CARD_ICON = "MainMenu[reward_card_image]";
    public const string UI_FPB_CHEST_CARD_ICON = "MainMenu[chest_reward_image]";

    /// <summary>
    /// Only the reference is read-only. The elements can still be written and all readers share
    /// this one array, so treat it as fixed.
    /// </summary>
    public static readonly string[] ADDRESS_DOWNLOAD_KEYS = ["download", "Locale", "Locale-en"];
}
