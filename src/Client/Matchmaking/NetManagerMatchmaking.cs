/*
 * Turns a game mode flow into a matchmaking request, opens the modal for it and hands both to
 * Matchmaking, whose coroutine runs on Init. When a match is assigned, the callback loads the
 * battle scene with the same flow.
 */
using System.Collections;
using Brightoak.UI;
using Google.Protobuf;
using Proto.Api.Session;
using Session;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

/// <summary>Connects the search for a match to its modal and to the battle scene.</summary>
public static class NetManagerMatchmaking
{
    extension(NetManager)
    {
        public static void ShowMatchmakingModal(GameModeClientFlow flow) => Init.Instance.Run(ShowMatchmakingModalAsync(flow));
    }

    /// <summary>
    /// There is no yield here, so this isn't an iterator: the request is built and the modal opened
    /// during the call itself, and only the enumerator from Run is spread over frames. The flow
    /// must have a gameplay config.
    /// </summary>
    private static IEnumerator ShowMatchmakingModalAsync(GameModeClientFlow flow)
    {
        var root = Init.Instance;
        var config = flow.GameplayConfig!;
        // A flow without Pvp searches for a standard match. The key falls back to empty bytes,
        // because Protobuf doesn't accept null for a bytes field.
        var request = new StartMatchmakingRequest
        {
            MatchType = flow.Pvp?.MatchType ?? MatchType.Standard,
            FriendlyMatchParams = flow.Pvp?.FriendlyMatchParams,
            PvpModeKey = flow.Pvp?.PvpModeKey ?? ByteString.Empty,
        };
        var modal = MatchMakingModal.Open();
        if (config.Mode == Proto.GameplayConfig.Types.GameModeType.CoopCampaign)
        {
            modal.SeeksPartner = true;
            modal.Msg = AppTexts.General("modes:partners_see_map");
        }
        modal.SetupPlayer1Heroes(root.GameModeList.GetDescriptor(config.Mode)!.GetLevelLoadout(root.Player.GameProgress, config));
        // Whoever opened a clan match withdraws its invitation, however the search ends.
        if (request is { MatchType: MatchType.ClanFriendly, FriendlyMatchParams: null })
        {
            // Replaces the message of the co-op branch if both apply.
            modal.Msg = AppTexts.General("modes:clan_sees_invitation");
            modal.OnClosedCallback += Matchmaking.SendDeleteFriendlyMatchChatMessages;
        }
        return new Matchmaking(
            root.Player.SessionClient,
            request,
            modal,
            assignment => ClientLevelScene.LoadScene(assignment, flow, null)
        ).Run();
    }
}
