/*
 * Gives the text key for an id or enum value in one of three ways: a row in a map, a switch over
 * known values, or an entry name built from the value. The GetLocalizedKey overloads are told
 * apart by parameter type, so a second meaning for one type needs its own method name. Unlisted
 * values do not throw; depending on the method they give the EMPTY key, a general message or an
 * empty entry. Methods returning a key leave the text lookup to the caller, while
 * GetLocalizedDifficulty and its neighbours return text in the language selected at the call.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static Proto.GameplayConfig.Types;

public static partial class LocalizationGlobals
{
    /// <summary>
    /// The entry is built from the enum name, so renaming a skin also changes the entry it asks
    /// for. A member named Abc would read "skin:abc_title". Nothing here checks that the entry
    /// exists.
    /// </summary>
    public static LocalizedKey GetHeroSkinTitle(HeroSkinId skinId) => General($"skin:{Lower(skinId)}_title");

    /// <summary>
    /// Differs from the title only in the suffix, so a new skin needs both a "_title" and a "_desc"
    /// entry in the general table.
    /// </summary>
    public static LocalizedKey GetHeroSkinDescription(HeroSkinId skinId) => General($"skin:{Lower(skinId)}_desc");

    /// <summary>
    /// MetaGame makes a key without arguments, so CopyWithArguments creates a second key that
    /// carries the count for the placeholder. A count of 5 gives Arguments with the single item 5.
    /// </summary>
    public static LocalizedKey GetLocalizedKeyForQuestCount(CharacterTrait characterTrait, int count) =>
        MetaGame("que:trait_" + Lower(characterTrait)).CopyWithArguments(count);

    /// <summary>
    /// The id is appended in its own text form and not passed through Lower, so the entry must
    /// match its letter case.
    /// </summary>
    public static LocalizedKey HeroSoulName(HeroSoulId id) => MetaGame("hrs:id" + id);

    /// <summary>
    /// Expects a bare entry of the meta-game table. An id such as "table/entry" is not split here,
    /// unlike in FromFullId, and a null or blank value gives a key whose IsValid is false.
    /// </summary>
    public static LocalizedKey GetLocalizedPlayerName(string key) => MetaGame(key);

    /// <summary>
    /// The product's Title is used as an entry name, not as text to display.
    /// </summary>
    public static LocalizedKey GetLocalizedKey(ShopProductV2 product) => MetaGame(product.Title);

    /// <summary>
    /// A missing row comes back as null, and only then is the entry built from the name, so this
    /// overload never returns the EMPTY key. A value without an enum name prints as its number: 999
    /// would give "icn:999".
    /// </summary>
    public static LocalizedKey GetLocalizedKey(PlayerIconId playerIcon) =>
        PlayerIconToLocalizedKeyMap.GetValueOrDefault(playerIcon) ?? MetaGame("icn:" + Lower(playerIcon));

    public static LocalizedKey GetLocalizedKey(PlayerIconFrameId playerIconFrameId) =>
        PlayerIconFrameToLocalizedKeyMap.GetValueOrDefault(playerIconFrameId) ?? MetaGame("frm:" + Lower(playerIconFrameId));

    /// <summary>
    /// Only MegaBoss together with Clan has a title of its own. MegaBoss at another location gives
    /// "gm:solo_mega_boss_title", and another mode at Clan gives that mode's usual title.
    /// </summary>
    public static LocalizedKey GetLocalizedKey(GameModeType gameMode, GameProgressLocation progressLocation) =>
        gameMode == GameModeType.MegaBoss && progressLocation == GameProgressLocation.Clan
            ? GAME_MODE_CLAN_MEGA_BOSS
            : GetLocalizedKey(gameMode);

    public static LocalizedKey GetLocalizedKey(GameModeType gameMode) => Find(GameModeToLocalizedKeys, gameMode);

    public static LocalizedKey GetLocalizedKey(FeatureId featureId) => Find(FeatureNameMap, featureId);

    public static LocalizedKey GetLevelProgressGameModeLocalizedKey(LevelProgress.Types.GameMode gameMode) =>
        Find(LevelProgressGameModeMap, gameMode);

    public static LocalizedKey GetLocalizedKey(ElementalType elementalType) => Find(ElementToLocalizedKeyMap, elementalType);

    public static LocalizedKey GetLocalizedKey(TokenType tokenType) => Find(EssenceToLocalizedKeyMap, tokenType);

    public static LocalizedKey GetLocalizedKey(Rarity rarity) => Find(RarityToLocalizedKeyMap, rarity);

    public static LocalizedKey GetLocalizedKey(HeroRoleType role) => Find(HeroRoleToLocalizedKeyMap, role);

    public static LocalizedKey GetLocalizedKey(SortingTools.SortHeroes s) => Find(HeroSortersToLocalizedKeyMap, s);

    public static LocalizedKey GetLocalizedKey(SortingTools.SortSpells s) => Find(SpellSortersToLocalizedKeyMap, s);

    public static LocalizedKey GetLocalizedKey(SortingTools.SortGears s) => Find(GearSortersToLocalizedKeyMap, s);

    public static LocalizedKey GetLocalizedKey(StatsOutputTools.StatsOutputData.StatType statType) =>
        Find(StatsTypeToLocalizedKeysMap, statType);

    public static LocalizedKey GetLocalizedKey(CombatMaths.AreaCategory areaCategory) => Find(AreaCategoryToLocalizedKeyMap, areaCategory);

    public static LocalizedKey GetLocalizedKey(CombatMaths.AttackType attackType) => Find(AttackTypeToLocalizedKeyMap, attackType);

    public static LocalizedKey GetLocalizedKey(CombatMaths.SideEffectId sideEffect) => Find(SideEffectToLocalizedKeyMap, sideEffect);

    public static LocalizedKey GetHeroCardToast(Rarity rarity) => Find(RandomHeroToast, rarity);

    public static LocalizedKey GetSpellCardToast(Rarity rarity) => Find(RandomSpellToast, rarity);

    public static LocalizedKey GetGearCardToast(Rarity rarity) => Find(RandomGearToast, rarity);

    /// <summary>
    /// An unlisted code gives a general error message, where Find would give the EMPTY key.
    /// </summary>
    public static LocalizedKey GetLocalizedKey(ErrorBroker.ClientErrorCode error) =>
        ClientErrorMessages.GetValueOrDefault(error, ERR_CLIENT_ERROR);

    public static LocalizedKey GetLocalizedKey(Session.Error error) => RequestErrorMessages.GetValueOrDefault(error, ERR_SERVER_ERROR);

    /// <summary>
    /// The map follows the parameter type, not its name: Proto.Error reads SessionErrorMessages,
    /// while Session.Error reads RequestErrorMessages.
    /// </summary>
    public static LocalizedKey GetLocalizedKey(Proto.Error error) => SessionErrorMessages.GetValueOrDefault(error, ERR_SERVER_ERROR);

    /// <summary>
    /// Only 2, 3 and 4 have names of their own. Every other number, such as 0, 1, 5 or -1, reads as
    /// normal, so a further level needs a case here.
    /// </summary>
    public static LocalizedKey GetDifficultyLocalizedKey(int difficulty) =>
        difficulty switch
        {
            2 => MISC_DIFFICULTY_HARD,
            3 => MISC_DIFFICULTY_EXPERT,
            4 => MISC_DIFFICULTY_NIGHTMARE,
            _ => MISC_DIFFICULTY_NORMAL,
        };

    public static LocalizedKey GetCaptureName(SoulCaptureType captureType) =>
        captureType switch
        {
            SoulCaptureType.Release => UI_SOUL_RELEASE,
            SoulCaptureType.Small => UI_SOUL_CAPTURE_SMALL,
            SoulCaptureType.Medium => UI_SOUL_CAPTURE_MEDIUM,
            SoulCaptureType.Large => UI_SOUL_CAPTURE_LARGE,
            _ => UI_UNKNOWN,
        };

    /// <summary>
    /// Reasons match exactly, including letter case: "cheating" is found, "Cheating" is not. Null
    /// and unlisted reasons give the general ban message.
    /// </summary>
    public static LocalizedKey GetBannedReasonLocalizedKey(string? reason) =>
        reason switch
        {
            "cheating" => MSG_BANNED_ACCOUNT_CHEATING,
            "harassment" => MSG_BANNED_ACCOUNT_HARASSMENT,
            "profanity" => MSG_BANNED_ACCOUNT_PROFANITY,
            _ => MSG_BANNED_ACCOUNT,
        };

    /// <summary>An entry of the general table.</summary>
    public static string GetClanTypeLocalizedKey(ClanType clanType) =>
        clanType switch
        {
            ClanType.Open => "ui:clan_open",
            ClanType.Closed => "ui:clan_closed",
            _ => "",
        };

    /// <summary>An entry of the general table.</summary>
    public static string GetClanRoleLocalizedKey(ClanMemberRole role) =>
        role switch
        {
            ClanMemberRole.NotMember => "ui:clan_role_not_member",
            ClanMemberRole.Member => "ui:clan_role_member",
            ClanMemberRole.Elder => "ui:clan_role_elder",
            ClanMemberRole.CoLeader => "ui:clan_role_co_leader",
            ClanMemberRole.Leader => "ui:clan_role_leader",
            ClanMemberRole.Novice => "ui:clan_role_novice",
            ClanMemberRole.Captain => "ui:clan_role_captain",
            _ => "",
        };

    /// <summary>An entry of the meta-game table.</summary>
    public static string GetGearTypeLocalizedKey(GearPiece.Types.GearType gearType) =>
        gearType switch
        {
            GearPiece.Types.GearType.Attack => "misc:gear_type_attack",
            GearPiece.Types.GearType.Defense => "misc:gear_type_defense",
            GearPiece.Types.GearType.Magic => "misc:gear_type_magic",
            GearPiece.Types.GearType.Epic => "misc:gear_type_epic",
            _ => "",
        };

    /// <summary>An id for <see cref="LocalizedKey.FromFullId"/>.</summary>
    public static string GetGameModeName(GameModeType gameMode) => $"{LOC_METAGAME_TEXTS}/{_gameModeName.GetValueOrDefault(gameMode)}";

    /// <summary>An id for <see cref="LocalizedKey.FromFullId"/>.</summary>
    public static string GetGameModeInfo(GameModeType gameMode) => $"{LOC_METAGAME_TEXTS}/{_gameModeInfo.GetValueOrDefault(gameMode)}";

    public static string GetLocalizedDifficulty(int difficulty) => GetDifficultyLocalizedKey(difficulty).GetLocalizedString();

    public static string GetLocalizedLevelProgressGameModeName(LevelProgress.Types.GameMode gameMode) =>
        GetLevelProgressGameModeLocalizedKey(gameMode).GetLocalizedString();

    /// <summary>
    /// The clan getters return bare entries, so General has to add the table. An unlisted type
    /// gives "", and so a key whose IsValid is false.
    /// </summary>
    public static string GetLocalizedClanType(ClanType clanType) => General(GetClanTypeLocalizedKey(clanType)).GetLocalizedString();

    public static string GetLocalizedClanRole(ClanMemberRole role) => General(GetClanRoleLocalizedKey(role)).GetLocalizedString();

    /// <summary>
    /// Lower-cases without regard to the player's culture. Under Turkish rules a capital "I" would
    /// become a dotless "ı", and the built entry would no longer match the table.
    /// </summary>
    private static string Lower<T>(T value)
        where T : struct, Enum => value.ToString().ToLowerInvariant();

    /// <summary>
    /// EMPTY is qualified because the plain name would mean this class's own EMPTY field, which
    /// hides the one imported by the static using.
    /// </summary>
    private static LocalizedKey Find<T>(Dictionary<T, LocalizedKey> map, T value)
        where T : struct, Enum => map.GetValueOrDefault(value, LocalizationEntries.EMPTY);
}
