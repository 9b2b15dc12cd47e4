/*
 * Queues clan operations: looking clans up, creating and configuring them, managing membership and
 * join requests, and sharing items through chat routes. Each method passes its request unread to
 * Queue with a fixed shorthand and route, and returns the resulting ApiCall. No clan state is held
 * or updated here, so a caller that shows clan data must apply the response or query again after a
 * change. Role and membership rules are not checked before a call is queued.
 */
using Proto.Api.Session;

namespace Session;

public sealed partial class SessionClient
{
    public ApiCall<ClanInfoRequest, ClanInfoResponse> GetClanInfo(ClanInfoRequest req) =>
        Queue<ClanInfoRequest, ClanInfoResponse>(EndpointShorthand.ClanInfo, "clan_info", req);

    public ApiCall<ClanChestInfoRequest, ClanChestInfoResponse> GetClanChestInfo(ClanChestInfoRequest req) =>
        Queue<ClanChestInfoRequest, ClanChestInfoResponse>(EndpointShorthand.ClanChestInfo, "clan_chest_info", req);

    public ApiCall<ClanInfoListRequest, ClanInfoListResponse> GetClanInfoList(ClanInfoListRequest req) =>
        Queue<ClanInfoListRequest, ClanInfoListResponse>(EndpointShorthand.ClanInfoList, "clan_info_list", req);

    public ApiCall<FindClanRequest, FindClanResponse> FindClan(FindClanRequest req) =>
        Queue<FindClanRequest, FindClanResponse>(EndpointShorthand.FindClan, "find_clan", req);

    /// <summary>
    /// Separate from GetClanChestInfo, which has its own route. This method does not look at the
    /// chest first, so any check beforehand is up to the caller.
    /// </summary>
    public ApiCall<ConsumeClanChestRequest, ConsumeClanChestResponse> ConsumeClanChest(ConsumeClanChestRequest req) =>
        Queue<ConsumeClanChestRequest, ConsumeClanChestResponse>(EndpointShorthand.ConsumeClanChest, "consume_clan_chest", req);

    public ApiCall<CreateClanRequest, CreateClanResponse> CreateClan(CreateClanRequest req) =>
        Queue<CreateClanRequest, CreateClanResponse>(EndpointShorthand.CreateClan, "create_clan", req);

    public ApiCall<ChangeClanSettingsRequest, ChangeClanSettingsResponse> ChangeClanSettings(ChangeClanSettingsRequest req) =>
        Queue<ChangeClanSettingsRequest, ChangeClanSettingsResponse>(EndpointShorthand.ChangeClanSettings, "change_clan_settings", req);

    public ApiCall<ChangeClanMessageRequest, ChangeClanMessageResponse> ChangeClanMessage(ChangeClanMessageRequest req) =>
        Queue<ChangeClanMessageRequest, ChangeClanMessageResponse>(EndpointShorthand.ChangeClanMessage, "change_clan_message", req);

    public ApiCall<RequestToJoinClanRequest, RequestToJoinClanResponse> RequestToJoinClan(RequestToJoinClanRequest req) =>
        Queue<RequestToJoinClanRequest, RequestToJoinClanResponse>(EndpointShorthand.JoinClanRequest, "join_clan_request", req);

    /// <summary>
    /// One endpoint serves both answers. The shorthand and route are constant, so whether the join
    /// request is accepted or rejected can only be expressed in the contents of req.
    /// </summary>
    public ApiCall<RequestToJoinClanAnswerRequest, RequestToJoinClanAnswerResponse> AcceptRejectJoinRequestAnswer(
        RequestToJoinClanAnswerRequest req
    ) =>
        Queue<RequestToJoinClanAnswerRequest, RequestToJoinClanAnswerResponse>(EndpointShorthand.JoinClanAnswer, "accept_reject_join", req);

    /// <summary>
    /// Shares its request type with LeaveClan, so the compiler accepts the same request object for
    /// either method. The method chosen, through its shorthand and route, decides whether the call
    /// is a join or a leave.
    /// </summary>
    public ApiCall<ClanMemberStatusChangeRequest, JoinClanResponse> JoinClan(ClanMemberStatusChangeRequest req) =>
        Queue<ClanMemberStatusChangeRequest, JoinClanResponse>(EndpointShorthand.JoinClan, "join_clan", req);

    /// <summary>
    /// Takes the same ClanMemberStatusChangeRequest as JoinClan but has its own response type, so a
    /// handler written for one response will not compile against the other.
    /// </summary>
    public ApiCall<ClanMemberStatusChangeRequest, LeaveClanResponse> LeaveClan(ClanMemberStatusChangeRequest req) =>
        Queue<ClanMemberStatusChangeRequest, LeaveClanResponse>(EndpointShorthand.LeaveClan, "leave_clan", req);

    public ApiCall<KickClanMemberRequest, KickClanMemberResponse> KickClanMember(KickClanMemberRequest req) =>
        Queue<KickClanMemberRequest, KickClanMemberResponse>(EndpointShorthand.KickClanMember, "kick_clan_member", req);

    public ApiCall<ChangeClanMemberRoleRequest, ChangeClanMemberRoleResponse> ChangeClanMemberRole(ChangeClanMemberRoleRequest req) =>
        Queue<ChangeClanMemberRoleRequest, ChangeClanMemberRoleResponse>(
            EndpointShorthand.ChangeClanMemberRole,
            "change_clan_member_role",
            req
        );

    public ApiCall<PlayerJoinRequestListRequest, PlayerJoinRequestListResponse> GetJoinRequestList(PlayerJoinRequestListRequest req) =>
        Queue<PlayerJoinRequestListRequest, PlayerJoinRequestListResponse>(EndpointShorthand.JoinRequestList, "join_request_list", req);

    public ApiCall<SharePlaybackRequest, SharePlaybackResponse> SharePlayback(SharePlaybackRequest req) =>
        Queue<SharePlaybackRequest, SharePlaybackResponse>(EndpointShorthand.SharePlayback, "chat/share_playback", req);

    /// <summary>
    /// Sends the SharePlayback shorthand, as the method above does, with the route
    /// "chat/share_loadout". Code that distinguishes calls by shorthand alone cannot separate the
    /// two; the route and the message types can.
    /// </summary>
    public ApiCall<ShareLoadoutRequest, ShareLoadoutResponse> ShareLoadout(ShareLoadoutRequest req) =>
        Queue<ShareLoadoutRequest, ShareLoadoutResponse>(EndpointShorthand.SharePlayback, "chat/share_loadout", req);

    /// <summary>
    /// The route shortens the name to "chat/del_friendly_msg" and the shorthand ends in Msg, so
    /// neither matches a search for the full method name.
    /// </summary>
    public ApiCall<DeleteFriendlyMatchMessagesRequest, DeleteFriendlyMatchMessagesResponse> DeleteFriendlyMatchMessages(
        DeleteFriendlyMatchMessagesRequest req
    ) =>
        Queue<DeleteFriendlyMatchMessagesRequest, DeleteFriendlyMatchMessagesResponse>(
            EndpointShorthand.DeleteFriendlyMatchMsg,
            "chat/del_friendly_msg",
            req
        );
}
