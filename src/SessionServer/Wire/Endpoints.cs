using System.Collections.Frozen;
using Proto.Api.Session.Campaign.V2;

namespace Brightoak.Server;

/// <summary>The calls below /api/ that need a session, by path.</summary>
internal static class Endpoints
{
    public static FrozenDictionary<string, Endpoint> ByPath { get; } =
        new Dictionary<string, Endpoint>
        {
            ["ping"] = Endpoint.Of<EmptyRequest, EmptyResponse>((_, _) => new()),

            ["get_pending_notifications"] = Endpoint.Of<PendingNotificationsRequest, PendingNotificationsResponse>(ProfileCalls.Poll),
            ["sticky_bits"] = Endpoint.Of<StickyBitsRequest, StickyBitsResponse>(ProfileCalls.SetStickyBits),
            ["completed_tutorial"] = Endpoint.Of<CompletedTutorialRequest, CompletedTutorialResponse>(ProfileCalls.CompleteTutorial),
            ["completed_story"] = Endpoint.Of<CompletedStoryRequest, CompletedStoryResponse>(ProfileCalls.CompleteStories),
            ["dismiss_dialogue"] = Endpoint.Of<DialogueDismissRequest, DialogueDismissResponse>(ProfileCalls.DismissDialogue),
            ["dismiss_reminder"] = Endpoint.Of<ReminderDismissRequest, ReminderDismissResponse>(ProfileCalls.DismissReminder),
            ["newitems/consume"] = Endpoint.Of<ConsumeNewItemsRequest, ConsumeNewItemsResponse>(ProfileCalls.ConsumeNewItems),
            ["rated_the_game"] = Endpoint.Of<RatedTheGameRequest, RatedTheGameResponse>(ProfileCalls.RateTheGame),
            ["set_player_icon"] = Endpoint.Of<SetPlayerIconRequest, SetPlayerIconResponse>(ProfileCalls.SetIcon),
            ["player_inspect_stats"] = Endpoint.Of<PlayerStatsRequest, PlayerStatsResponse>(ProfileCalls.Inspect),

            ["clan_info_list"] = Endpoint.Of<ClanInfoListRequest, ClanInfoListResponse>(ClanCalls.List),
            ["find_clan"] = Endpoint.Of<FindClanRequest, FindClanResponse>(ClanCalls.Find),
            ["clan_info"] = Endpoint.Of<ClanInfoRequest, ClanInfoResponse>(ClanCalls.Describe),
            ["create_clan"] = Endpoint.Of<CreateClanRequest, CreateClanResponse>(ClanCalls.Create),
            ["join_clan"] = Endpoint.Of<ClanMemberStatusChangeRequest, JoinClanResponse>(ClanCalls.Join),
            ["join_clan_request"] = Endpoint.Of<RequestToJoinClanRequest, RequestToJoinClanResponse>(ClanCalls.Apply),
            ["leave_clan"] = Endpoint.Of<ClanMemberStatusChangeRequest, LeaveClanResponse>(ClanCalls.Leave),
            ["consume_clan_chest"] = Endpoint.Of<ConsumeClanChestRequest, ConsumeClanChestResponse>(ClanChest.Collect),
            ["clan_chest_info"] = Endpoint.Of<ClanChestInfoRequest, ClanChestInfoResponse>(ClanChest.Describe),
            ["change_clan_settings"] = Endpoint.Of<ChangeClanSettingsRequest, ChangeClanSettingsResponse>(ClanOfficeCalls.ChangeSettings),
            ["change_clan_message"] = Endpoint.Of<ChangeClanMessageRequest, ChangeClanMessageResponse>(ClanOfficeCalls.ChangeMessage),
            ["join_request_list"] = Endpoint.Of<PlayerJoinRequestListRequest, PlayerJoinRequestListResponse>(ClanOfficeCalls.ListRequests),
            ["accept_reject_join"] = Endpoint.Of<RequestToJoinClanAnswerRequest, RequestToJoinClanAnswerResponse>(
                ClanOfficeCalls.AnswerRequests
            ),
            ["kick_clan_member"] = Endpoint.Of<KickClanMemberRequest, KickClanMemberResponse>(ClanOfficeCalls.Kick),
            ["change_clan_member_role"] = Endpoint.Of<ChangeClanMemberRoleRequest, ChangeClanMemberRoleResponse>(
                ClanOfficeCalls.ChangeRole
            ),
            ["chat/share_loadout"] = Endpoint.Of<ShareLoadoutRequest, ShareLoadoutResponse>(ShareCalls.ShareLoadout),
            ["chat/share_playback"] = Endpoint.Of<SharePlaybackRequest, SharePlaybackResponse>(ShareCalls.SharePlayback),
            ["chat/del_friendly_msg"] = Endpoint.Of<DeleteFriendlyMatchMessagesRequest, DeleteFriendlyMatchMessagesResponse>(
                ShareCalls.WithdrawInvitations
            ),

            ["multi_equip_gear_uid"] = Endpoint.Of<MultiEquipGearUidRequest, MultiEquipGearUidResponse>(GearCalls.Equip),
            ["unequip_gear"] = Endpoint.Of<UnequipGearRequest, UnequipGearResponse>(GearCalls.Unequip),
            ["unequip_all_gear"] = Endpoint.Of<UnequipAllGearRequest, UnequipAllGearResponse>(GearCalls.UnequipAll),
            ["level_up_gear"] = Endpoint.Of<LevelUpGearRequest, LevelUpGearResponse>(GearCalls.LevelUp),
            ["multi_salvage_gear"] = Endpoint.Of<MultiSalvageGearRequest, MultiSalvageGearResponse>(GearCalls.Salvage),
            ["store_loadout"] = Endpoint.Of<StoreLoadoutRequest, StoreLoadoutResponse>(LoadoutCalls.Store),
            ["store_saved_loadout"] = Endpoint.Of<StoreSavedLoadoutRequest, StoreSavedLoadoutResponse>(LoadoutCalls.Save),
            ["load_saved_loadout"] = Endpoint.Of<LoadSavedLoadoutRequest, LoadSavedLoadoutResponse>(LoadoutCalls.Load),
            ["souls/capture"] = Endpoint.Of<CaptureHeroSoulRequest, CaptureHeroSoulResponse>(Souls.Capture),
            ["souls/activate"] = Endpoint.Of<ActivateHeroSoulRequest, ActivateHeroSoulResponse>(Souls.Activate),
            ["souls/remove"] = Endpoint.Of<RemoveHeroSoulRequest, RemoveHeroSoulResponse>(Souls.Remove),
            ["levelup"] = Endpoint.Of<PlayerLevelUpRequest, PlayerLevelUpResponse>(UpgradeCalls.LevelUpPlayer),
            ["hero_levelup"] = Endpoint.Of<HeroLevelUpRequest, HeroLevelUpResonse>(UpgradeCalls.LevelUpHero),
            ["spell_levelup"] = Endpoint.Of<SpellLevelUpRequest, SpellLevelUpResonse>(UpgradeCalls.LevelUpSpell),
            ["hero_power_upgrade"] = Endpoint.Of<HeroPowerUpgradeRequest, HeroPowerUpgradeResponse>(UpgradeCalls.UpgradeHeroPower),
            ["v2/passive_levelup"] = Endpoint.Of<LevelUpPassiveRequest, LevelUpPassiveResponse>(UpgradeCalls.LevelUpPassive),
            ["hero_skin_equip"] = Endpoint.Of<HeroSkinEquipRequest, HeroSkinEquipResponse>(UpgradeCalls.EquipSkin),
            ["use_stone"] = Endpoint.Of<UseStoneRequest, UseStoneResponse>(UpgradeCalls.UseStone),

            ["leaderboard/list"] = Endpoint.Of<GetLeaderBoardsListRequest, GetLeaderBoardsListResponse>(LeaderboardCalls.List),
            ["leaderboard/get"] = Endpoint.Of<GetLeaderBoardRequest, GetLeaderBoardResponse>(LeaderboardCalls.Page),
            ["leaderboard/contribution"] = Endpoint.Of<GetLeaderBoardClanContributionRequest, GetLeaderBoardClanContributionResponse>(
                LeaderboardCalls.Contributions
            ),

            ["mm/start"] = Endpoint.Of<StartMatchmakingRequest, StartMatchmakingResponse>(MatchCalls.Start),
            ["mm/stop"] = Endpoint.Of<StopMatchmakingRequest, StopMatchmakingResponse>(MatchCalls.Stop),
            ["mm/reconnect"] = Endpoint.Of<ReconnectMatchRequest, ReconnectMatchResponse>(MatchCalls.Reconnect),
            ["mm/friendly_list"] = Endpoint.Of<GetFriendlyMatchesRequest, GetFriendlyMatchesResponse>(MatchCalls.ListFriendly),
            ["get_pending_game_result"] = Endpoint.Of<PendingGameResultRequest, PendingGameResultResponse>(MatchCalls.Result),
            ["player_arena_history"] = Endpoint.Of<PlayerArenaHistoryRequest, PlayerArenaHistoryResponse>(Playbacks.History),
            ["ply/single"] = Endpoint.Of<GetPlaybackRequest, GetPlaybackResponse>(Playbacks.Find),

            ["bot_battle_start"] = Endpoint.Of<BotBattleModeStartRequest, BotBattleModeStartResponse>(BotBattleCalls.Start),
            ["bot_battle_end"] = Endpoint.Of<BotBattleModeEndRequest, BotBattleModeEndResponse>(BotBattleCalls.End),
            ["campaign/v2/start_level"] = Endpoint.Of<CampaignStartLevelRequest, CampaignStartLevelResponse>(CampaignCalls.Start),
            ["campaign/v2/end_level"] = Endpoint.Of<CampaignEndLevelRequest, CampaignEndLevelResponse>(CampaignCalls.End),
            ["campaign/hero_stat"] = Endpoint.Of<CampaignGetHeroStatRequest, CampaignGetHeroStatResponse>(
                CampaignCalls.HeroStats,
                errorMeansFailure: true
            ),
            ["events_mode/start_level"] = Endpoint.Of<EventsModeStartLevelRequest, EventsModeStartLevelResponse>(
                CampaignCalls.StartEventLevel
            ),
            ["events_mode/end_level"] = Endpoint.Of<EventsModeEndLevelRequest, EventsModeEndLevelResponse>(CampaignCalls.EndEventLevel),
            ["elemental_dungeon_start_level"] = Endpoint.Of<ElementalDungeonStartLevelRequest, ElementalDungeonStartLevelResponse>(
                DungeonCalls.Start
            ),
            ["elemental_dungeon_end_level"] = Endpoint.Of<ElementalDungeonEndLevelRequest, ElementalDungeonEndLevelResponse>(
                DungeonCalls.End
            ),
            ["deeper_dungeon_reset_timers"] = Endpoint.Of<DeeperDungeonsResetTimersRequest, DeeperDungeonsResetTimersResponse>(
                DungeonCalls.ResetTimers
            ),
            ["events_mode/update_event_progress"] = Endpoint.Of<EventProgressUpdateRequest, EventProgressUpdateResponse>(
                EventCalls.UpdateEvents
            ),
            ["mini_event/update_progress"] = Endpoint.Of<MiniEventProgressUpdateRequest, MiniEventProgressUpdateResponse>(
                EventCalls.UpdateMiniEvents
            ),
            ["ad_banner/update_progress"] = Endpoint.Of<AdBannerProgressUpdateRequest, AdBannerProgressUpdateResponse>(
                EventCalls.UpdateBanners
            ),
            ["events_mode/consume_spender_reward"] = Endpoint.Of<ConsumeEventSpenderRewardRequest, ConsumeEventSpenderRewardResponse>(
                EventCalls.CollectSpenderReward
            ),
            ["mega_boss_start"] = Endpoint.Of<MegaBossStartRequest, MegaBossStartResponse>(MegaBossCalls.Start),
            ["mega_boss_end"] = Endpoint.Of<MegaBossEndRequest, MegaBossEndResponse>(MegaBossCalls.End),
            ["magic_tower_start"] = Endpoint.Of<MagicTowerStartRequest, MagicTowerStartResponse>(TowerCalls.Start),
            ["magic_tower_end"] = Endpoint.Of<MagicTowerEndRequest, MagicTowerEndResponse>(TowerCalls.End),
            ["wave_challenge_start"] = Endpoint.Of<WaveChallengeModeStartRequest, WaveChallengeModeStartResponse>(WaveCalls.Start),
            ["wave_challenge_end"] = Endpoint.Of<WaveChallengeModeEndRequest, WaveChallengeModeEndResponse>(WaveCalls.End),

            ["ad/reward"] = Endpoint.Of<GetAdRewardRequest, GetAdRewardResponse>(Ads.Reward),
            ["consume_reward"] = Endpoint.Of<ConsumeRewardRequest, ConsumeRewardResponse>(BonusCalls.OpenKeyChest),
            ["scratch_reward"] = Endpoint.Of<CollectScratchRewardRequest, CollectScratchRewardResponse>(BonusCalls.Scratch),
            ["collect_daily_login"] = Endpoint.Of<CollectDailyLoginBonusRewardRequest, CollectDailyLoginBonusRewardResponse>(
                BonusCalls.CollectLoginBonus
            ),
            ["bonuses/consume"] = Endpoint.Of<ConsumeDailyBonusRewardRequest, ConsumeDailyBonusRewardResponse>(
                BonusCalls.CollectCalendarDay
            ),
            ["tp/consume"] = Endpoint.Of<ConsumeTrophyProgressRewardRequest, ConsumeTrophyProgressRewardResponse>(
                BonusCalls.CollectTrophyReward
            ),
            ["exp/start"] = Endpoint.Of<StartExpeditionRequest, StartExpeditionResponse>(ExpeditionCalls.Start),
            ["exp/consume"] = Endpoint.Of<ConsumeExpeditionRewardRequest, ConsumeExpeditionRewardResponse>(ExpeditionCalls.Collect),
            ["inbox/list"] = Endpoint.Of<InboxListRequest, InboxListResponse>(Inbox.List),
            ["inbox/accept"] = Endpoint.Of<InboxAcceptRequest, InboxAcceptResponse>(Inbox.Accept, errorMeansFailure: true),
            ["consume_quest"] = Endpoint.Of<ConsumeQuestRequest, ConsumeQuestResponse>(QuestCalls.Collect),
            ["consume_quest_point_reward"] = Endpoint.Of<ConsumeQuestPointsRewardRequest, ConsumeQuestPointsRewardResponse>(
                QuestCalls.CollectPointReward
            ),
            ["refresh_quests"] = Endpoint.Of<RefreshQuestsRequest, RefreshQuestsResponse>(QuestCalls.Refresh),
            ["voucher/accept"] = Endpoint.Of<AcceptVoucherRequest, AcceptVoucherResponse>(Vouchers.Accept),

            ["shop_inventory"] = Endpoint.Of<ShopInventoryRequest, ShopInventoryResponse>(ShopCalls.Inventory),
            ["purchase_product"] = Endpoint.Of<PurchaseProductRequest, PurchaseProductResponse>(ShopCalls.Buy, errorMeansFailure: true),
            ["iap/queue"] = Endpoint.Of<QueueIAPProductRequest, QueueIAPProductResponse>(StoreCalls.Announce),
            ["iap/notify_delayed"] = Endpoint.Of<NotifyIAPProductDelayedRequest, NotifyIAPProductDelayedResponse>(StoreCalls.MarkDelayed),
            ["iap/purchase2"] = Endpoint.Of<PurchaseIAPProductRequest, PurchaseIAPProductResponse>(StoreCalls.Deliver),
        }.ToFrozenDictionary();
}
