/*
 * Builds the widgets of the clan chat column and keeps them in fields that the rest of the class
 * fills, shows and hides. Build works downwards through header, chest, chat area and button row,
 * and leaves the scrolling part to BuildMessageList. BuildEntryBar stands apart: it is handed to
 * the text entry when the player starts to write. Build has to run before the methods that use
 * those fields, since they start as null.
 */
using Brightoak.UI;
using Proto;
using static ClanScreens;
using static LocalizationEntries;

public partial class ClanChatPanel : ITemplate
{
    public void Build(UiRect root)
    {
        var body = root.Column(Theme.GapSmall).Stretch(12, 12, 12, Theme.BottomBarHeight + 14);
        BuildHeader(body.Row(Theme.GapSmall).Height(112));
        _clanTotalizerChest = body.Widget<ClanTotalizerChest>().Marker(UIElementId.ElementMainmenuClanpanelChest);

        var area = body.Box("Chat").Grow().Backed(PanelStyle.Dark).Marker(UIElementId.ElementMainmenuClanpanelChatArea);
        // Starts hidden. OnStart shows it, and hides the list and the write and share buttons,
        // when clan chat is turned off.
        _chatDisabledText = area.Body(ClanText("chat_disabled")).Stretch(40).Hidden();
        BuildMessageList(area);
        _clanDailyMessageBox = area.Widget<ClanDailyMessageBox>().Sized(724, 60).At(Anchor.Top, 0, -10);

        var buttons = area.Row(Theme.GapSmall).At(Anchor.Bottom, 0, 12);
        _chatInputButton = buttons.Button(ButtonRole.Confirm, ClanText("write"), OnInputButtonPressed, icon: "icon_chat").Sized(300, 84);
        _shareButton = buttons
            .Button(ButtonRole.Neutral, UI_SHARE, OnShareButtonPressed, ButtonSize.Small, "icon_share")
            .Sized(194, 84)
            .Marker(UIElementId.ElementMainmenuClanpanelChatShare);
        buttons.Button(ButtonRole.Primary, ClanText("friendly"), OnLookForMatchPressed, ButtonSize.Small, "icon_swords").Sized(210, 84);
    }

    // The bar replaces the buttons, so the chat can be read while writing.
    private static InputField BuildEntryBar(UiRect canvas, Action submit)
    {
        var bar = canvas.PanelRow(PanelStyle.Paper).Padding(18, 8, 14, 12).Sized(744, 112).At(Anchor.Bottom, 0, Theme.BottomBarHeight + 10);
        // Lets the bar's background take the pointer, so a tap between its controls does not reach
        // what lies underneath.
        bar.Object.Get<UiImage>()!.CatchesPointer = true;
        var input = bar.Input(ClanText("write_hint"));
        bar.Button(ButtonRole.Confirm, ClanText("send"), submit, ButtonSize.Small).Width(140);
        return input;
    }

    private void BuildHeader(UiRect header)
    {
        var clan = header
            .Tappable(ShowClanInfo, "Clan")
            .Height(112)
            .Grow()
            .Face()
            .AsRow(Theme.Gap, Anchor.Left)
            .Backed(PanelStyle.Paper)
            .Padding(16, 6, 18, 10);
        _clanBannerIcon = clan.Image(null, 78, 94);
        var texts = clan.Column(0, Anchor.Left).Grow();
        _clanNameText = texts.PlayerText(TextRole.Heading).FontSize(38).Left().Height(48);
        _clanTrophyCount = texts.Amount("icon_trophy", 40, plate: true).Label;
        clan.Image("icon_people", 64);

        _communityButton = header
            .IconButton("icon_chat", ButtonRole.Special, 88, OnDiscordButtonPressed)
            .Marker(UIElementId.ElementMainmenuClanpanelDiscord);
        _trophyBannerButton = header.Widget<LeaderboardButton>();
        // A child of the button, so it disappears with it. The sticky bit decides whether it
        // shows.
        _trophyBannerHint = _trophyBannerButton.Object.Rect.Image("dot_red", 30).At(Anchor.TopRight, 4, 4).Object;
    }

    // The panel places the boxes itself. Their parent hangs on the lower edge, which keeps the newest in view as it grows.
    private void BuildMessageList(UiRect area)
    {
        _scrollRect = area.ScrollList(out var column).Stretch(0, 14, 0, 6);
        _messagesRoot = _scrollRect.Viewport.Box("Messages");
        // ScrollList brings a content column of its own. It goes at once, and _messagesRoot takes
        // over as Content below, so the scroll view moves the box that the panel fills.
        DestroyNow(column.Object);
        _messagesRoot.AnchorMax = new Vec2(1, 0);
        _messagesRoot.Pivot = new Vec2(0.5f, 0);
        // Measured against the stretched width of the viewport, -36 leaves 18 units free on each
        // side. The height starts at 0.
        _messagesRoot.SizeDelta = new Vec2(-36, 0);
        _messagesRoot.AnchoredPosition = Vec2.Zero;
        _scrollRect.Content = _messagesRoot;
        _chatMessageBoxFactory = _messagesRoot.Object.Add<ChatMessageBoxFactory>();
    }
}
