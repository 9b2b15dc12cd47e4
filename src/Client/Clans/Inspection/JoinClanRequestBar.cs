/*
 * Shows one applicant with buttons to accept or reject, and sends the answer for that single
 * player. Build creates the controls, Setup binds them to a player and a clan, and
 * OnAcceptCancelledCallback registers who is told of the outcome. After the reply the bar either
 * replaces its buttons with the result or, if the applicant already has a clan, removes itself,
 * and it runs the callback in both cases. Other refusals leave the buttons in place.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;

/// <summary>One request to join, with its two answers.</summary>
public class JoinClanRequestBar : Component, ITemplate
{
    private Label _nameText = null!;
    private ScalingButton _bgBarButton = null!;
    private ScalingButton _rejectButton = null!;
    private ScalingButton _acceptButton = null!;
    private LocalizedRichText _acceptedRejectedText = null!;
    private string _playerDbKey = "";
    private string _clanDbKey = "";
    private Action? _callback;

    public void Build(UiRect root)
    {
        root.AsRow(10, Anchor.Left).Backed(PanelStyle.Paper).Height(104);
        _bgBarButton = root.Tappable().Height(72).Grow();
        var face = _bgBarButton.Face().AsRow(10, Anchor.Left);
        face.Image("icon_helmet", 56);
        _nameText = face.PlayerText(TextRole.Heading).FontSize(30).Left().Grow();
        _rejectButton = root.IconButton("icon_close", ButtonRole.Danger, 72, () => AcceptReject(false));
        _acceptButton = root.IconButton("icon_check", ButtonRole.Confirm, 72, () => AcceptReject(true));
        _acceptedRejectedText = root.Heading().FontSize(28).Width(154).Hidden();
    }

    public void Setup(string playerName, string playerDbKey, string clanDbKey)
    {
        _nameText.Text = playerName;
        _playerDbKey = playerDbKey;
        _clanDbKey = clanDbKey;
        // This adds to the click handlers instead of replacing them, so Setup should run once for
        // each bar.
        _bgBarButton.OnClick.Add(() =>
            InspectPlayerModal
                .Open()
                ?.Setup(playerName, playerDbKey, ClanMemberRole.NotMember, LocalPlayer.ClanInfo ?? new(), ClanMemberRole.Leader)
        );
    }

    /// <summary>The callback runs once the request has been dealt with, in whatever way.</summary>
    public void OnAcceptCancelledCallback(Action callback) => _callback = callback;

    public void AcceptReject(bool accepted) =>
        this.Send(
            Calls.AcceptRejectJoinRequestAnswer(
                new RequestToJoinClanAnswerRequest
                {
                    Accept = accepted,
                    TargetClanKey = _clanDbKey,
                    TargetPlayerKeys = { _playerDbKey },
                }
            ),
            apply: reply =>
            {
                // If the applicant turns out to be in a clan already, no member was gained and the
                // player's clan data stays as it is. A rejection doesn't touch it either.
                if (accepted && reply.PlayersAlreadyInClanKeys.Count == 0)
                    LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Join request accepted");
            },
            show: reply =>
            {
                if (reply.PlayersAlreadyInClanKeys.Count > 0)
                    Remove();
                else
                    ShowAnswer(accepted);
            },
            refused: reply =>
            {
                // An applicant who already has a clan can't be answered either way, so the bar
                // goes. A full clan matters only when accepting, and the bar then stays, so that
                // the request can still be rejected or accepted later.
                if (reply.Error.Error == Error.AlreadyMemberOfClan)
                    Remove();
                else if (accepted && reply.Error.Error == Error.ClanIsFull)
                    Notify("ui:clan_is_full_title", "ui:clan_is_full_message");
                else
                    return false;
                return true;
            }
        );

    private void ShowAnswer(bool accepted)
    {
        _rejectButton.SetShown(false);
        _acceptButton.SetShown(false);
        _acceptedRejectedText
            .Show(AppTexts.General(accepted ? "ui:accepted" : "ui:deleted"))
            .Tinted(accepted ? Theme.Good : Theme.Bad)
            .SetShown(true);
        _callback?.Invoke();
    }

    private void Remove()
    {
        Destroy(Object);
        // The callback is a plain field of this component, so running it doesn't depend on the
        // scene object just given up. It lets the list strike off the request.
        _callback?.Invoke();
    }
}
