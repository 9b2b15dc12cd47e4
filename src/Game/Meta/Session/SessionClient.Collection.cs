/*
 * Queues the calls that change or inspect a player's collection: levels, skins, hero souls,
 * expeditions, quests and gear, plus player stats and match history. Every method forwards its
 * request to Queue with a fixed shorthand and route and returns the ApiCall unchanged. Costs,
 * ownership and level limits are not checked here, and no local collection is modified, so callers
 * work from the response. Routes follow several naming styles, so take them as literal values
 * instead of deriving them from method names.
 */
using Proto.Api.Session;

namespace Session;

public sealed partial class SessionClient
{
    /// <summary>
    /// The route is plain "levelup" with no mention of the player, while the hero and spell
    /// variants add a prefix: "hero_levelup" and "spell_levelup".
    /// </summary>
    public ApiCall<PlayerLevelUpRequest, PlayerLevelUpResponse> PlayerLevelUp(PlayerLevelUpRequest req) =>
        Queue<PlayerLevelUpRequest, PlayerLevelUpResponse>(EndpointShorthand.PlayerLevelUp, "levelup", req);

    public ApiCall<HeroLevelUpRequest, HeroLevelUpResonse> HandleHeroLevelUp(HeroLevelUpRequest req) =>
        Queue<HeroLevelUpRequest, HeroLevelUpResonse>(EndpointShorthand.HeroLevelUp, "hero_levelup", req);

    public ApiCall<HeroPowerUpgradeRequest, HeroPowerUpgradeResponse> HandleHeroPowerUpgrade(HeroPowerUpgradeRequest req) =>
        Queue<HeroPowerUpgradeRequest, HeroPowerUpgradeResponse>(EndpointShorthand.HeroPowerUpgrade, "hero_power_upgrade", req);

    public ApiCall<HeroSkinEquipRequest, HeroSkinEquipResponse> HandleHeroSkinEquip(HeroSkinEquipRequest req) =>
        Queue<HeroSkinEquipRequest, HeroSkinEquipResponse>(EndpointShorthand.HeroSkinEquip, "hero_skin_equip", req);

    public ApiCall<SpellLevelUpRequest, SpellLevelUpResonse> HandleSpellLevelUp(SpellLevelUpRequest req) =>
        Queue<SpellLevelUpRequest, SpellLevelUpResonse>(EndpointShorthand.SpellLevelUp, "spell_levelup", req);

    /// <summary>
    /// The "exp/" prefix in this route and in "exp/consume" stands for expedition, as the
    /// shorthands and message types show. Starting and consuming are independent calls, and nothing
    /// here waits for an expedition to finish.
    /// </summary>
    public ApiCall<StartExpeditionRequest, StartExpeditionResponse> ExpeditionStart(StartExpeditionRequest req) =>
        Queue<StartExpeditionRequest, StartExpeditionResponse>(EndpointShorthand.ExpeditionStart, "exp/start", req);

    public ApiCall<ConsumeExpeditionRewardRequest, ConsumeExpeditionRewardResponse> ExpeditionConsume(ConsumeExpeditionRewardRequest req) =>
        Queue<ConsumeExpeditionRewardRequest, ConsumeExpeditionRewardResponse>(EndpointShorthand.ExpeditionConsume, "exp/consume", req);

    /// <summary>
    /// The route carries a "v2/" prefix that appears in neither the method name, the message types
    /// nor the shorthand PassivLevelUp. Dropping it would address a different route and still
    /// compile.
    /// </summary>
    public ApiCall<LevelUpPassiveRequest, LevelUpPassiveResponse> LevelUpPassive(LevelUpPassiveRequest req) =>
        Queue<LevelUpPassiveRequest, LevelUpPassiveResponse>(EndpointShorthand.PassivLevelUp, "v2/passive_levelup", req);

    public ApiCall<UseStoneRequest, UseStoneResponse> UseStone(UseStoneRequest req) =>
        Queue<UseStoneRequest, UseStoneResponse>(EndpointShorthand.UseStone, "use_stone", req);

    /// <summary>
    /// Capture, activate and remove are three separate calls under "souls/", each with its own
    /// message types. Their order is not enforced here, so the caller has to know which one fits
    /// the soul's current state.
    /// </summary>
    public ApiCall<CaptureHeroSoulRequest, CaptureHeroSoulResponse> CaptureHeroSoul(CaptureHeroSoulRequest req) =>
        Queue<CaptureHeroSoulRequest, CaptureHeroSoulResponse>(EndpointShorthand.CaptureHeroSoul, "souls/capture", req);

    public ApiCall<ActivateHeroSoulRequest, ActivateHeroSoulResponse> ActivateHeroSoul(ActivateHeroSoulRequest req) =>
        Queue<ActivateHeroSoulRequest, ActivateHeroSoulResponse>(EndpointShorthand.ActivateHeroSoul, "souls/activate", req);

    public ApiCall<RemoveHeroSoulRequest, RemoveHeroSoulResponse> RemoveHeroSoul(RemoveHeroSoulRequest req) =>
        Queue<RemoveHeroSoulRequest, RemoveHeroSoulResponse>(EndpointShorthand.RemoveHeroSoul, "souls/remove", req);

    public ApiCall<ConsumeQuestRequest, ConsumeQuestResponse> ConsumeQuest(ConsumeQuestRequest req) =>
        Queue<ConsumeQuestRequest, ConsumeQuestResponse>(EndpointShorthand.ConsumeQuest, "consume_quest", req);

    /// <summary>
    /// The route says "point" in the singular, whereas the method, types and shorthand say Points.
    /// Converting the method name to snake case would give "consume_quest_points_reward", which is
    /// not the string sent.
    /// </summary>
    public ApiCall<ConsumeQuestPointsRewardRequest, ConsumeQuestPointsRewardResponse> ConsumeQuestPointsReward(
        ConsumeQuestPointsRewardRequest req
    ) =>
        Queue<ConsumeQuestPointsRewardRequest, ConsumeQuestPointsRewardResponse>(
            EndpointShorthand.ConsumeQuestPointsReward,
            "consume_quest_point_reward",
            req
        );

    public ApiCall<RefreshQuestsRequest, RefreshQuestsResponse> RefreshQuests(RefreshQuestsRequest req) =>
        Queue<RefreshQuestsRequest, RefreshQuestsResponse>(EndpointShorthand.RefreshQuests, "refresh_quests", req);

    /// <summary>
    /// Not the same as CollectDailyLoginBonusReward, which uses "collect_daily_login" with other
    /// message types. This one goes to "bonuses/consume", so check which bonus a caller means
    /// before reusing either.
    /// </summary>
    public ApiCall<ConsumeDailyBonusRewardRequest, ConsumeDailyBonusRewardResponse> DailyBonusConsume(ConsumeDailyBonusRewardRequest req) =>
        Queue<ConsumeDailyBonusRewardRequest, ConsumeDailyBonusRewardResponse>(EndpointShorthand.DailyBonusConsume, "bonuses/consume", req);

    public ApiCall<PlayerStatsRequest, PlayerStatsResponse> GetInspectPlayerStats(PlayerStatsRequest req) =>
        Queue<PlayerStatsRequest, PlayerStatsResponse>(EndpointShorthand.PlayerInspectStats, "player_inspect_stats", req);

    public ApiCall<PlayerArenaHistoryRequest, PlayerArenaHistoryResponse> GetArenaMatchHistory(PlayerArenaHistoryRequest req) =>
        Queue<PlayerArenaHistoryRequest, PlayerArenaHistoryResponse>(EndpointShorthand.PlayerArenaHistory, "player_arena_history", req);

    /// <summary>
    /// Here too the route differs from the name by one letter: "deeper_dungeon_reset_timers" has a
    /// singular dungeon, while the shorthand and types have Dungeons.
    /// </summary>
    public ApiCall<DeeperDungeonsResetTimersRequest, DeeperDungeonsResetTimersResponse> DeeperDungeonsResetTimers(
        DeeperDungeonsResetTimersRequest req
    ) =>
        Queue<DeeperDungeonsResetTimersRequest, DeeperDungeonsResetTimersResponse>(
            EndpointShorthand.DeeperDungeonsResetTimers,
            "deeper_dungeon_reset_timers",
            req
        );

    public ApiCall<MultiEquipGearUidRequest, MultiEquipGearUidResponse> MultiEquipGearUid(MultiEquipGearUidRequest req) =>
        Queue<MultiEquipGearUidRequest, MultiEquipGearUidResponse>(EndpointShorthand.MultiEquipGearUid, "multi_equip_gear_uid", req);

    public ApiCall<UnequipGearRequest, UnequipGearResponse> UnequipGear(UnequipGearRequest req) =>
        Queue<UnequipGearRequest, UnequipGearResponse>(EndpointShorthand.UnequipGear, "unequip_gear", req);

    /// <summary>
    /// Still takes a request object although it covers all gear, unlike AcceptEula, which builds
    /// its own. It is a single call and does not loop over UnequipGear.
    /// </summary>
    public ApiCall<UnequipAllGearRequest, UnequipAllGearResponse> UnequipAllGear(UnequipAllGearRequest req) =>
        Queue<UnequipAllGearRequest, UnequipAllGearResponse>(EndpointShorthand.UnequipAllGear, "unequip_all_gear", req);

    /// <summary>
    /// This route writes "level_up" with an underscore, while the player, hero, spell and passive
    /// routes write "levelup".
    /// </summary>
    public ApiCall<LevelUpGearRequest, LevelUpGearResponse> LevelUpGear(LevelUpGearRequest req) =>
        Queue<LevelUpGearRequest, LevelUpGearResponse>(EndpointShorthand.LevelUpGear, "level_up_gear", req);

    /// <summary>
    /// The whole batch travels in one request, so there is one ApiCall and one response for all the
    /// gear in it, not one per item.
    /// </summary>
    public ApiCall<MultiSalvageGearRequest, MultiSalvageGearResponse> MultiSalvageGear(MultiSalvageGearRequest req) =>
        Queue<MultiSalvageGearRequest, MultiSalvageGearResponse>(EndpointShorthand.MultiSalvageGear, "multi_salvage_gear", req);

    public ApiCall<FuseGearRequest, FuseGearResponse> FuseGear(FuseGearRequest req) =>
        Queue<FuseGearRequest, FuseGearResponse>(EndpointShorthand.FuseGear, "fuse_gear", req);
}
