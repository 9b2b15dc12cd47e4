/*
 * Carries out what the viewer can do with the inspected clan: join it, ask to join, take a request
 * back, leave it or set its message, and open the windows for editing and for requests. Server
 * actions go through Send, where apply updates the player's data, show changes or closes this
 * modal, and refused returns whether it has dealt with the error. The role, member count, clan and
 * pending flag that decide between the cases come from earlier replies and can lag behind the
 * server, which is why a vanished clan or an existing membership has its own handling.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

public partial class InspectClanModal
{
    private const int ClanMessageCharacterLimit = 100;

    public void OnJoinButtonPressed() => JoinClan();

    /// <summary>
    /// Both the join and the cancel button end here, and the first case that applies wins. If the
    /// capacity were 50, a clan showing 50 members would give the full notice whether open or
    /// closed, while one with 49 would be asked or joined according to its type.
    /// </summary>
    public void JoinClan()
    {
        // A request can be taken back even if the clan has filled up since.
        if (_joinRequestIsPending)
            Ask("ui:clan_join_request_title", "ui:clan_join_request_message", () => ChangeJoinRequestState(false));
        else if (_playerCount >= ClanConfig.MemberCapacity)
            Notify("ui:clan_is_full_title", "ui:clan_is_full_message");
        else if (_clanInfo.ClanType == ClanType.Closed)
            ChangeJoinRequestState(true);
        else
            JoinOpenClan();
    }

    public void ChangeJoinRequestState(bool requestToJoin) =>
        this.Send(
            Calls.RequestToJoinClan(new RequestToJoinClanRequest { TargetClanKey = _clanInfo.ClanDbKey, WantsToJoin = requestToJoin }),
            // The answer may already be waiting: computer-run leaders give it at once.
            apply: static _ => PollMembership(),
            show: _ =>
            {
                if (requestToJoin)
                    Notify("ui:clan_request_sent_title", "ui:clan_request_sent_message");
                // The next press reads this flag in JoinClan: true asks about taking the request
                // back, false goes by the clan's size and type again.
                _joinRequestIsPending = requestToJoin;
                CancelJoinRequestButton.SetShown(requestToJoin);
                JoinButton.SetShown(!requestToJoin);
                // JoinCaption knows only the clan type, so this also replaces an invitation
                // caption that ShowJoinControls may have set.
                JoinButton.CaptionLabel().Show(JoinCaption());
            },
            refused: reply => CloseIfClanIsGone(reply.Error) || CloseIfAccepted(reply.Error)
        );

    /// <summary>
    /// The three cases differ only in their question and all lead to LeaveClan. _playerCount is the
    /// number of names in the last reply, so 1 means that the leader is alone and is asked about
    /// deleting the clan.
    /// </summary>
    public void OnLeaveButtonPressed()
    {
        if (_roleOfLocalPlayer != ClanMemberRole.Leader)
            Ask("ui:clan_leaving_title", "ui:clan_leaving_message", LeaveClan).RequireClick();
        else if (_playerCount == 1)
            Ask("ui:clan_delete_title", "ui:clan_delete_message", LeaveClan).RequireClick();
        else
            Ask("ui:clan_leaving_leader_title", "ui:clan_leaving_leader_message", LeaveClan).RequireClick();
    }

    public void LeaveClan() =>
        this.Send(
            Calls.LeaveClan(new ClanMemberStatusChangeRequest { StatusChangeType = StatusChangeType.Leave }),
            apply: reply =>
            {
                _callback?.Invoke("", StatusChangeType.Leave);
                // Once the player's clan no longer matches the displayed key,
                // OnPlayerClanInfoRefreshed ignores the change, so the clan just left is not
                // fetched again.
                LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Leave clan");
                LocalPlayer.UpdateClanMegaBossProgressByServer(clanMegaBossProgress: [], "Leave clan");
                ClanBrowserPanel.SetClanListUpdatePending();
                // The next poll says that there is no clan, and so brings back the resources that founding one needs.
                LocalPlayer.SetPendingNotifications();
            },
            show: _ => Close()
        );

    /// <summary>
    /// The player's own clan record is preferred; the one fetched for this modal fills in while the
    /// player's data does not yet know of a clan.
    /// </summary>
    public void OnEditButtonPressed() => CreateClanModal.Open().Setup(true, LocalPlayer.ClanInfo ?? _clanInfo, ClanDescriptionText.Text);

    public void OnRequestsButtonPressed() => ClanRequestsModal.Open().Setup(LocalPlayer.ClanInfo ?? _clanInfo);

    /// <summary>
    /// Sends nothing if the role lacks the permission or the text equals the current message, where
    /// a missing message counts as empty. The comparison is exact, so a changed space or capital
    /// letter makes a new message.
    /// </summary>
    public void SendChangeMessageRequest(string newMessage)
    {
        if (
            !Permissions.CanChangeClanMessage(_roleOfLocalPlayer)
            || newMessage == (LocalPlayer.PlayerClanInfo?.ClanMessageInfo?.Message ?? "")
        )
            return;
        // The two known errors produce a notice and leave this modal open, since only show closes
        // it. Any other error yields null, which makes refused return false.
        this.Send(
            Calls.ChangeClanMessage(new ChangeClanMessageRequest { NewMessage = newMessage }),
            apply: static reply => LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Changed clan message"),
            show: _ => Close(),
            refused: reply =>
                reply.Error.Error switch
                {
                    Error.ClanMessageHasProfanity => Notify("ui:clan_msg_profanity_title", "ui:clan_msg_profanity_body", newMessage.Trim()),
                    Error.ClanNameOrDescLockedBySupport => Notify("ui:clan_name_locked_title", "ui:clan_name_locked_body"),
                    _ => null,
                }
                    is not null
        );
    }

    /// <summary>Polls at once, since the main menu doesn't while a modal is open.</summary>
    private static void PollMembership()
    {
        LocalPlayer.SetPendingNotifications();
        LocalPlayer.CheckForPendingNotifications();
    }

    /// <summary>An applicant hears of having been accepted only with the next poll, and may press a stale button until then.</summary>
    private bool CloseIfAccepted(ResponseError error)
    {
        if (error.Error != Error.AlreadyMemberOfClan)
            return false;
        Close();
        Notify("clans:accepted_title", "clans:accepted_message");
        PollMembership();
        return true;
    }

    private void OnClanMessageButtonPressed()
    {
        var input = DevInputBoxModal
            .Open()
            .SetInputCharacterLimit(ClanMessageCharacterLimit)
            .SetLocalizedMessage(UI_SET_CLAN_MESSAGE_TITLE, UI_SET_CLAN_MESSAGE, "ui:ok");
        // The handler closes the box through its variable, so it can be attached only after the
        // variable has been assigned. The box closes without waiting for the reply, whereas this
        // modal closes only when the server has taken the message.
        input.SetOnClick(text =>
        {
            SendChangeMessageRequest(text);
            input.Close();
        });
    }

    private void JoinOpenClan() =>
        this.Send(
            Calls.JoinClan(
                new ClanMemberStatusChangeRequest { StatusChangeType = StatusChangeType.Join, TargetClanKey = _displayedClanDbKey }
            ),
            apply: OnJoined,
            refused: reply =>
            {
                if (reply.Error.Error != Error.AlreadyMemberOfClan)
                    return false;
                Notify("ui:error", "ui:join_fail_already_in_clan", reply.PlayerClanInfo?.ClanInfo?.Name ?? "");
                // The refusal carries the clan that the player is already in, so its data is taken
                // over as if the join had succeeded.
                OnJoined(reply);
                return true;
            }
        );

    /// <summary>
    /// Can run when the modal no longer exists, hence the check before closing; the player's data
    /// is updated in either case.
    /// </summary>
    private void OnJoined(JoinClanResponse reply)
    {
        // Closing first spares the refetch that the change of clan would start.
        if (Exists(this))
            Close();
        LocalPlayer.UpdateClanMegaBossProgressByServer(reply.MegaBossProgress, "Join clan");
        _callback?.Invoke("", StatusChangeType.Join);
        LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Player joined clan");
    }
}
