/*
 * Queues the calls that open and close battles in the various game modes, together with
 * matchmaking, reconnecting and playback lookups. Most modes come as a start call and an end call
 * with separate message types. Nothing here links the two or remembers that a start was made, so
 * the caller has to keep whatever the end request needs and issue them in order. Each method
 * returns the ApiCall it gets from Queue, except that PollMatchmaking goes through QueueLongPoll.
 */
using Proto.Api.Session;
using Proto.Api.Session.Campaign.V2;

namespace Session;

public sealed partial class SessionClient
{
    public ApiCall<MagicTowerEndRequest, MagicTowerEndResponse> MagicTowerEnd(MagicTowerEndRequest req) =>
        Queue<MagicTowerEndRequest, MagicTowerEndResponse>(EndpointShorthand.MagicTowerEnd, "magic_tower_end", req);

    public ApiCall<MagicTowerStartRequest, MagicTowerStartResponse> MagicTowerStart(MagicTowerStartRequest req) =>
        Queue<MagicTowerStartRequest, MagicTowerStartResponse>(EndpointShorthand.MagicTowerStart, "magic_tower_start", req);

    /// <summary>
    /// Sends the CampaignStart shorthand, the same one CampaignStartLevel uses, though its route is
    /// "campaign/hero_stat". Telling the two calls apart takes the route or the message types, not
    /// the shorthand.
    /// </summary>
    public ApiCall<CampaignGetHeroStatRequest, CampaignGetHeroStatResponse> CampaignGetHeroStat(CampaignGetHeroStatRequest req) =>
        Queue<CampaignGetHeroStatRequest, CampaignGetHeroStatResponse>(EndpointShorthand.CampaignStart, "campaign/hero_stat", req);

    /// <summary>
    /// The route has a "v2" segment that the hero stat route lacks. Two message namespaces are
    /// imported above, and a simple type name present in both would be an ambiguity error when
    /// used, so keep that in mind when adding campaign messages.
    /// </summary>
    public ApiCall<CampaignStartLevelRequest, CampaignStartLevelResponse> CampaignStartLevel(CampaignStartLevelRequest req) =>
        Queue<CampaignStartLevelRequest, CampaignStartLevelResponse>(EndpointShorthand.CampaignStart, "campaign/v2/start_level", req);

    public ApiCall<CampaignEndLevelRequest, CampaignEndLevelResponse> CampaignEndLevel(CampaignEndLevelRequest req) =>
        Queue<CampaignEndLevelRequest, CampaignEndLevelResponse>(EndpointShorthand.CampaignEnd, "campaign/v2/end_level", req);

    /// <summary>
    /// The route is one underscore-joined name without a slash, unlike the campaign and events mode
    /// routes. There is no single scheme for building a route from a mode name, so copy the strings
    /// exactly.
    /// </summary>
    public ApiCall<ElementalDungeonStartLevelRequest, ElementalDungeonStartLevelResponse> ElementalDungeonStartLevel(
        ElementalDungeonStartLevelRequest req
    ) =>
        Queue<ElementalDungeonStartLevelRequest, ElementalDungeonStartLevelResponse>(
            EndpointShorthand.ElementalDungeonStart,
            "elemental_dungeon_start_level",
            req
        );

    public ApiCall<ElementalDungeonEndLevelRequest, ElementalDungeonEndLevelResponse> ElementalDungeonEndLevel(
        ElementalDungeonEndLevelRequest req
    ) =>
        Queue<ElementalDungeonEndLevelRequest, ElementalDungeonEndLevelResponse>(
            EndpointShorthand.ElementalDungeonEnd,
            "elemental_dungeon_end_level",
            req
        );

    public ApiCall<EventsModeStartLevelRequest, EventsModeStartLevelResponse> EventsModeStartLevel(EventsModeStartLevelRequest req) =>
        Queue<EventsModeStartLevelRequest, EventsModeStartLevelResponse>(EndpointShorthand.EventsModeStart, "events_mode/start_level", req);

    public ApiCall<EventsModeEndLevelRequest, EventsModeEndLevelResponse> EventsModeEndLevel(EventsModeEndLevelRequest req) =>
        Queue<EventsModeEndLevelRequest, EventsModeEndLevelResponse>(EndpointShorthand.EventsModeEnd, "events_mode/end_level", req);

    /// <summary>
    /// The message types contain Mode, whereas the method, shorthand and route leave it out. The
    /// bot battle pair below follows the same pattern.
    /// </summary>
    public ApiCall<WaveChallengeModeStartRequest, WaveChallengeModeStartResponse> WaveChallengeStart(WaveChallengeModeStartRequest req) =>
        Queue<WaveChallengeModeStartRequest, WaveChallengeModeStartResponse>(
            EndpointShorthand.WaveChallengeStart,
            "wave_challenge_start",
            req
        );

    public ApiCall<WaveChallengeModeEndRequest, WaveChallengeModeEndResponse> WaveChallengeEnd(WaveChallengeModeEndRequest req) =>
        Queue<WaveChallengeModeEndRequest, WaveChallengeModeEndResponse>(EndpointShorthand.WaveChallengeEnd, "wave_challenge_end", req);

    public ApiCall<MegaBossStartRequest, MegaBossStartResponse> MegaBossStart(MegaBossStartRequest req) =>
        Queue<MegaBossStartRequest, MegaBossStartResponse>(EndpointShorthand.MegaBossStart, "mega_boss_start", req);

    public ApiCall<MegaBossEndRequest, MegaBossEndResponse> MegaBossEnd(MegaBossEndRequest req) =>
        Queue<MegaBossEndRequest, MegaBossEndResponse>(EndpointShorthand.MegaBossEnd, "mega_boss_end", req);

    public ApiCall<BotBattleModeStartRequest, BotBattleModeStartResponse> BotBattleStart(BotBattleModeStartRequest req) =>
        Queue<BotBattleModeStartRequest, BotBattleModeStartResponse>(EndpointShorthand.BotBattleStart, "bot_battle_start", req);

    public ApiCall<BotBattleModeEndRequest, BotBattleModeEndResponse> BotBattleEnd(BotBattleModeEndRequest req) =>
        Queue<BotBattleModeEndRequest, BotBattleModeEndResponse>(EndpointShorthand.BotBattleEnd, "bot_battle_end", req);

    /// <summary>
    /// Matchmaking is split into start, poll and stop calls under the "mm/" prefix. This method
    /// makes just the first of them; it does not begin polling, so the caller has to issue
    /// PollMatchmaking itself.
    /// </summary>
    public ApiCall<StartMatchmakingRequest, StartMatchmakingResponse> StartMatchmaking(StartMatchmakingRequest req) =>
        Queue<StartMatchmakingRequest, StartMatchmakingResponse>(EndpointShorthand.MatchMakingStart, "mm/start", req);

    public ApiCall<StopMatchmakingRequest, StopMatchmakingResponse> StopMatchmaking(StopMatchmakingRequest req) =>
        Queue<StopMatchmakingRequest, StopMatchmakingResponse>(EndpointShorthand.MatchMakingStop, "mm/stop", req);

    /// <summary>
    /// Goes through QueueLongPoll rather than Queue, with the same kinds of arguments. In long
    /// polling a server may hold a request open until it has something to report, so a slow answer
    /// is normal here and should not be read as a failure.
    /// </summary>
    public ApiCall<PollMatchmakingRequest, PollMatchmakingResponse> PollMatchmaking(PollMatchmakingRequest req) =>
        QueueLongPoll<PollMatchmakingRequest, PollMatchmakingResponse>(EndpointShorthand.MatchMakingPoll, "mm/poll", req);

    /// <summary>
    /// Belongs to the "mm/" routes but uses the shorthand MatchReconnect, without the MatchMaking
    /// prefix of the start, stop and poll members.
    /// </summary>
    public ApiCall<ReconnectMatchRequest, ReconnectMatchResponse> ReconnectToMatch(ReconnectMatchRequest req) =>
        Queue<ReconnectMatchRequest, ReconnectMatchResponse>(EndpointShorthand.MatchReconnect, "mm/reconnect", req);

    public ApiCall<GetFriendlyMatchesRequest, GetFriendlyMatchesResponse> GetFriendlyMatches(GetFriendlyMatchesRequest req) =>
        Queue<GetFriendlyMatchesRequest, GetFriendlyMatchesResponse>(EndpointShorthand.GetFriendlyMatches, "mm/friendly_list", req);

    /// <summary>
    /// Playback lookup has two steps with separate calls: "ply/list" for the list and "ply/single"
    /// for one playback. Neither method calls the other, so the caller carries the choice from the
    /// first response into the second request.
    /// </summary>
    public ApiCall<GetPlaybackListRequest, GetPlaybackListResponse> GetPlaybackList(GetPlaybackListRequest req) =>
        Queue<GetPlaybackListRequest, GetPlaybackListResponse>(EndpointShorthand.GetPlaybackList, "ply/list", req);

    public ApiCall<GetPlaybackRequest, GetPlaybackResponse> GetPlayback(GetPlaybackRequest req) =>
        Queue<GetPlaybackRequest, GetPlaybackResponse>(EndpointShorthand.GetPlayback, "ply/single", req);

    /// <summary>
    /// The word Active appears in the method and message names but not in the shorthand or in the
    /// route "pvp/list". No filtering happens here; the caller receives the response as delivered.
    /// </summary>
    public ApiCall<GetActivePvpModesRequest, GetActivePvpModesResponse> GetActivePvpModes(GetActivePvpModesRequest req) =>
        Queue<GetActivePvpModesRequest, GetActivePvpModesResponse>(EndpointShorthand.GetPvpList, "pvp/list", req);
}
