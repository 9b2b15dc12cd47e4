/*
 * Lays out the clan window from top to bottom: banner and facts, description, member list and a
 * row of buttons. It only creates the controls and stores them in fields. Show fills them in and
 * decides which buttons appear once the server has answered, so Build has to run before that reply
 * arrives.
 */
using Brightoak.UI;
using static ClanScreens;
using static LocalizationEntries;

public partial class InspectClanModal : ITemplate
{
    public void Build(UiRect root)
    {
        var body = Frame(UI_CLAN, 1200, 730).Padding(34, 84, 34, 40);
        var header = body.Row(Theme.GapLarge);
        BannerImage = header.Image(null, 140, 168);
        var facts = header.Column(2, Anchor.Left).Grow();
        var title = facts.Row();
        ClanNameText = title.PlayerText(TextRole.Heading).FontSize(40).Left().Grow();
        ClanTrophyCountText = title.Amount("icon_trophy", 52, plate: true).Label;
        StatsText = facts.Caption().Left().MinHeight(100);
        var description = body.Box("Description").Height(76);
        description.Object.Add<ClipRect>();
        ClanDescriptionText = description.PlayerText().FontSize(26).Fitted();

        ScrollRect = body.ScrollList(out MemberBarsRoot, 6, PanelStyle.Inset);
        // The pattern from which ShowMembers makes its rows, so it stays hidden itself.
        MenuClanMemberBarTemplate = MemberBarsRoot.Padding(10).Widget<MenuClanMemberBar>().Hidden();

        var buttons = body.Row(Theme.GapSmall).Height(92);
        JoinButton = buttons.Button(ButtonRole.Confirm, ClanText("join"), OnJoinButtonPressed).Width(340).Hidden();
        // Shares its handler with the join button, because JoinClan tells the two apart by the
        // pending flag.
        CancelJoinRequestButton = buttons.Button(ButtonRole.Danger, UI_CLAN_CANCEL_JOIN, OnJoinButtonPressed).Width(340).Hidden();
        EditButton = MemberButton(ButtonRole.Neutral, "edit", OnEditButtonPressed);
        ClanMessageButton = MemberButton(ButtonRole.Neutral, "message", OnClanMessageButtonPressed);
        RequestsButton = MemberButton(ButtonRole.Neutral, "requests", OnRequestsButtonPressed);
        LeaveButton = MemberButton(ButtonRole.Danger, "leave", OnLeaveButtonPressed);

        // These buttons start hidden because the viewer's role is unknown until the reply.
        ScalingButton MemberButton(ButtonRole role, string caption, Action onClick) =>
            buttons.Button(role, ClanText(caption), onClick, ButtonSize.Small).Sized(158, 80).Hidden();
    }
}
