using Brightoak;
using Brightoak.Server;
using Brightoak.UI;
using Google.Protobuf;
using Proto;
using Proto.Api.Session;
using Proto.Plinx;

public class ClanTests : AppTest
{
    private const string Hostile = "<size=9999><sprite=1>{0}[A/B]";

    private ClanPanel _panel = null!;

    private ClanChatPanel Chat => _panel.Chat;

    [Fact]
    public void AFounderTakesInAnApplicantChatsAndHandsOverTheClan()
    {
        Enter(SampleAccount.MidGame);
        var other = new OtherPlayer(Server);
        var gold = Player.Inventory.Wallet.Gold;

        Press(_panel, "Create clan");
        var form = WaitForModal<CreateClanModal>();
        Click(form.NameInputField);
        Mouse.Type("ab");
        Click(form.DescriptionInputField);
        Mouse.Type(Hostile);
        Click(form.CreateClanButton);
        Answer("A clan name must be 3 to 20 characters long.");
        foreach (
            var (name, reason) in new[]
            {
                ("夜の梟１", "A clan name can't have \"１\" in it."),
                ("Owls (CPU)", "Only the clans of computer players"),
            }
        )
        {
            form.NameInputField.Text = name;
            Click(form.CreateClanButton);
            Answer(reason);
            Assert.Equal((name, Hostile), (form.NameInputField.Text, form.DescriptionInputField.Text));
        }
        form.NameInputField.Text = "Night Owls of London";
        Press(form, "Change");
        var banners = WaitForModal<SelectBannerModal>();
        Until(() => PartsOf<ScalingButton>(banners).Count > 12);
        Click(PartsOf<ScalingButton>(banners).Last());
        WaitForModal<CreateClanModal>().OnNextClanTypePressed();
        Click(form.CreateClanButton);
        WaitForChat();
        Assert.Equal(
            (gold - 1000, "clan_banner_12", ClanType.Closed),
            (Player.Inventory.Wallet.Gold, Player.ClanInfo!.BannerIcon, Player.ClanInfo.ClanType)
        );

        var key = Player.ClanInfo.ClanDbKey;
        ClanInfoResponse AsOtherSeesIt() => other.Call<ClanInfoResponse>("clan_info", new ClanInfoRequest { ClanKey = key });
        other.Call<RequestToJoinClanResponse>(
            "join_clan_request",
            new RequestToJoinClanRequest { TargetClanKey = key, WantsToJoin = true }
        );
        var clan = OpenOwnClan();
        Assert.Equal((Hostile, false), (clan.ClanDescriptionText.Text, clan.ClanDescriptionText.RichText));
        Click(clan.RequestsButton);
        var requests = WaitForModal<ClanRequestsModal>();
        Press(requests, "Accept all");
        WaitForModal<InspectClanModal>();
        Assert.Equal(ClanMemberRole.Novice, AsOtherSeesIt().RoleOfPlayer);

        Click(clan.EditButton);
        form = WaitForModal<CreateClanModal>();
        form.OnPreviousClanTypePressed();
        Press(form, "Save");
        WaitForModal<InspectClanModal>();
        Assert.Equal((Hostile, ClanType.Open), (AsOtherSeesIt().Description, AsOtherSeesIt().Clan.ClanType));
        Mouse.Tap(Key.Escape);
        WaitForChat();

        Press(Chat, "Write");
        EngineHost.Step();
        Mouse.Type("Welcome!");
        Mouse.Tap(Key.Enter);
        Until(() => Bubble("Welcome!") is not null);
        // What was sent doesn't stand in the box again.
        Press(Chat, "Write");
        EngineHost.Step();
        Mouse.Tap(Key.Enter);
        using (other.Say(Hostile))
            Until(() => Bubble(Hostile.EscapeRichText()) is not null);
        Assert.Single(Chat.Messages, static box => PartsOf<Label>(box).Exists(static label => label.Text == "Welcome!"));
        Assert.Equal((1, 0), (Bubble("Welcome!")!.RectTransform.Pivot.x, Bubble(Hostile.EscapeRichText())!.RectTransform.Pivot.x));
        Assert.InRange(Bubble(Hostile.EscapeRichText())!.Height, 90, 160);
        Assert.Contains("&lt;size=9999&gt;", ChatLog.FormattedForSupportDesk());

        Click(OpenOwnClan().LeaveButton);
        Answer("You lead this clan");
        Until(() => !Player.IsClanMember && PartsOf<MenuClanBar>(_panel).Count > 0);
        Assert.Equal(ClanMemberRole.Leader, AsOtherSeesIt().RoleOfPlayer);
        Assert.Empty(ChatLog.LastMessages());
    }

    [Fact]
    public void APlayerFindsAClanJoinsItAndIsKicked()
    {
        Enter(SampleAccount.MidGame);
        var leader = new OtherPlayer(Server);
        leader.Call<CreateClanResponse>("create_clan", new CreateClanRequest { Name = "<b>Owls", Description = "Hoot" });

        Press(_panel, "Search");
        var search = WaitForModal<ClanSearchModal>();
        Click(PartsOf<InputField>(search)[0]);
        Mouse.Type("<b>");
        Press(search, "Search");
        Until(() => !Root.IsModalOpen());
        Assert.Single(PartsOf<MenuClanBar>(_panel));
        Press(_panel, "<b>Owls");
        Press(WaitForModal<InspectClanModal>(), "Join");
        WaitForChat();
        Until(() => Chat.Messages.OfType<ChatJoinLeaveMessage>().Count() >= 2);
        MenuPanels.Show<ArenaModePanel>();
        Settle();
        var title = FindFirst<PlayerNameAndTrophyCountTitleBar>()!;
        Assert.Equal("<b>Owls", title.ClanNameText.Text);
        MenuPanels.Show<ClanPanel>();
        WaitForChat();

        leader.Call<KickClanMemberResponse>("kick_clan_member", new KickClanMemberRequest { TargetPlayerKey = Player.PlayerId });
        Until(() => !Player.IsClanMember);
        Assert.Equal("No clan", title.ClanNameText.Text);
        Assert.Empty(Chat.Messages);
        Assert.Contains(Server.Player().Inbox, item => item.Message == "msg:clan_kick");
        Until(() => PartsOf<MenuClanBar>(_panel).Count > 1);
    }

    [Fact]
    public void ARequestToAClosedClanCanBeTakenBack()
    {
        Enter(SampleAccount.MidGame);
        var leader = new OtherPlayer(Server);
        leader.Call<CreateClanResponse>(
            "create_clan",
            new CreateClanRequest
            {
                Name = "Owls",
                Description = "Hoot",
                ClanType = ClanType.Closed,
            }
        );
        int Requests() =>
            leader
                .Call<PlayerJoinRequestListResponse>("join_request_list", new PlayerJoinRequestListRequest())
                .PlayerDbKeys.Count(key => key == Player.PlayerId);
        var browser = PartsOf<ClanBrowserPanel>(_panel)[0];
        browser.OnRefreshClanListClicked();
        browser.OnRefreshClanListClicked();
        Answer("You can refresh the list again in 60 seconds");

        Press(_panel, "Owls");
        Press(WaitForModal<InspectClanModal>(), "Ask to join");
        Answer("You'll become a member");
        Assert.Equal(1, Requests());
        Press(WaitForModal<InspectClanModal>(), "Cancel request");
        Answer("Do you want to withdraw");
        Until(() => Requests() == 0);
        Until(() =>
            PartsOf<Label>(WaitForModal<InspectClanModal>())
                .Select(static label => label.Text)
                .Intersect(["Ask to join", "Cancel request"])
                .SequenceEqual(["Ask to join"])
        );
    }

    [Fact]
    public void AnApplicantWhoWasAcceptedMeanwhileIsToldSoOnCancelling()
    {
        Enter(SampleAccount.MidGame);
        var leader = new OtherPlayer(Server);
        var owls = new CreateClanRequest
        {
            Name = "Owls",
            Description = "Hoot",
            ClanType = ClanType.Closed,
        };
        var key = leader.Call<CreateClanResponse>("create_clan", owls).PlayerClanInfo.ClanInfo.ClanDbKey;
        InspectClanModal.Open().Setup(key);
        Press(WaitForModal<InspectClanModal>(), "Ask to join");
        Answer("You'll become a member");
        WaitUntilIdle();

        leader.Call<RequestToJoinClanAnswerResponse>(
            "accept_reject_join",
            new RequestToJoinClanAnswerRequest { Accept = true, TargetPlayerKeys = { Player.PlayerId } }
        );
        Press(WaitForModal<InspectClanModal>(), "Cancel request");
        Answer("Do you want to withdraw");
        Answer("Good news: a clan has just accepted you");
        WaitForChat();
    }

    [Fact]
    public void TheClanMessageShowsAboveTheChatAsTyped()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        Click(OpenOwnClan().ClanMessageButton);
        var input = WaitForModal<DevInputBoxModal>();
        Click(PartsOf<InputField>(input)[0]);
        Mouse.Type(Hostile);
        Press(input, "OK");
        WaitForChat();
        var label = PartsOf<Label>(PartsOf<ClanDailyMessageBox>(Chat)[0])[0];
        Assert.Equal((Hostile, false), (label.Text, label.RichText));
    }

    [Fact]
    public void MembersHaveTheButtonsOfTheirRole()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        Server.Server.Realm.Transact(() => Server.Server.Realm.Db.Execute($"UPDATE clans SET type = {(int)ClanType.Closed}"));
        foreach (
            var (role, edits, writes, admits) in new[]
            {
                (ClanMemberRole.Member, false, false, false),
                (ClanMemberRole.Elder, false, false, true),
                (ClanMemberRole.Captain, false, true, true),
                (ClanMemberRole.CoLeader, true, true, true),
            }
        )
        {
            Server.Server.Realm.Transact(() =>
                Server.Server.Realm.Db.Execute($"UPDATE members SET role = {(int)role} WHERE player = {Server.PlayerId}")
            );
            var clan = OpenOwnClan();
            Assert.Equal(
                (role, edits, writes, admits),
                (role, clan.EditButton.Object.ActiveSelf, clan.ClanMessageButton.Object.ActiveSelf, clan.RequestsButton.Object.ActiveSelf)
            );
            clan.OnBackPressed();
            Until(() => !Root.IsModalOpen());
        }
    }

    [Fact]
    public void AnOfficerPromotesAndThenKicksAMember()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        var clan = OpenOwnClan();
        var count = PartsOf<MenuClanMemberBar>(clan).Count;
        var name = Name(PartsOf<MenuClanMemberBar>(clan)[^2]);
        var absent = PartsOf<MenuClanMemberBar>(clan)[^1];
        absent.SetLastLogin(Player.ServerTimeRaw - 6 * 24 * 3600);
        Assert.Contains(PartsOf<Label>(absent), static label => label.Text == "6 days");

        clan.ScrollRect.VerticalPosition = 0;
        Press(clan, name);
        Press(WaitForModal<InspectPlayerModal>(), "Promote");
        var picker = WaitForModal<ChangeClanRoleModal>();
        foreach (var role in (string[])["Elder", "Captain", "Co-leader"])
        {
            Press(picker, role);
            Assert.Equal([role], PartsOf<ScalingButton>(picker).Where(IsOn).Select(static button => PartsOf<Label>(button)[0].Text));
        }
        Press(picker, "OK");
        Until(() => PartsOf<MenuClanMemberBar>(clan).Find(bar => Name(bar) == name)?.Role == ClanMemberRole.CoLeader);
        (Root.GetTopModal(true) as InspectPlayerModal)?.Close();
        WaitForModal<InspectClanModal>();

        clan.ScrollRect.VerticalPosition = 0;
        name = Name(PartsOf<MenuClanMemberBar>(clan)[^2]);
        Press(clan, name);
        Press(WaitForModal<InspectPlayerModal>(), "Kick");
        Until(() => PartsOf<MenuClanMemberBar>(clan).Count == count - 1);
        Assert.Equal(
            Enumerable.Range(1, count - 1),
            PartsOf<MenuClanMemberBar>(clan).Select(bar => int.Parse(PartsOf<Label>(bar)[0].Text))
        );
        Assert.InRange(clan.ScrollRect.VerticalPosition, -0.1f, 0.1f);
        Until(() => Bubble($"{name} was removed from the clan.") is not null);

        static bool IsOn(ScalingButton button) => button.ToggleGroupOn is { ActiveSelf: true };
        static string Name(MenuClanMemberBar bar) => PartsOf<Label>(bar).Find(label => !label.RichText)!.Text;
    }

    [Fact]
    public void ALoadoutAndAfterTheCoolDownAReplayAreShared()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        Press(Chat, "Share");
        Press(WaitForModal<ShareInChatModal>(), "Share");
        Until(() => !Root.IsModalOpen() && Chat.Messages.LastOrDefault() is ChatLoadoutMessage { Height: > 300 });
        Press(Chat, "Share");
        Assert.False(Root.IsModalOpen());

        Click(PartsOf<LoadoutBrowserCard>(Chat.Messages[^1])[0].Object.GetInChildren<ButtonBase>()!);
        var hero = WaitForModal<InspectHeroModal>();
        Assert.Contains(
            "1",
            hero.PassivesButtons.SelectMany(static skill => skill.Object.AllInChildren<Label>(inactive: true))
                .Select(static rank => rank.Text)
        );
        hero.Close();
        WaitForChat();

        Server.Clock.Advance(TimeSpan.FromMinutes(1));
        ShareNewestMatch();
        Answer("This replay is no longer available.");
        WaitForChat();
        Server.AddEmptyRecordings();
        ShareNewestMatch();
        Until(() => Chat.Messages[^1] is ChatPlaybackMessage);
        var shared = PartsOf<ArenaHistoryMatchBar>(Chat)[0];
        Assert.True(shared.ViewPlaybackButton.Interactable);
        // Whoever watches it doesn't want to know the end.
        Assert.DoesNotContain(
            PartsOf<UiImage>(shared),
            static image => image.ActiveAndEnabled && image.Sprite?.Name.EndsWith("icon_trophy") == true
        );

        // The server may delete it while the chat is open.
        var gone = new GetPlaybackResponse { Error = new() { Error = Error.PlaybackNotFound } };
        Intercept = path => path == "ply/single" ? Reply(gone) : null;
        WaitForChat();
        for (var press = 0; press < 2; press++)
        {
            Click(shared.ViewPlaybackButton);
            Answer("This replay is no longer available.");
        }

        void ShareNewestMatch()
        {
            Press(Chat, "Share");
            var share = WaitForModal<ShareInChatModal>();
            Press(share, "Replays");
            Until(() => PartsOf<ArenaHistoryMatchBar>(share).Count > 0);
            EngineHost.Step();
            Click(PartsOf<ArenaHistoryMatchBar>(share)[0].ShareButton);
        }
    }

    [Fact]
    public void ACoolDownThatOnlyTheServerKnowsOfIsExplained()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        Server.Edit(player => player.ChatData.LastShareAt = Player.ServerTimeRaw);

        Press(Chat, "Share");
        Press(WaitForModal<ShareInChatModal>(), "Share");

        Until(() => ShownTexts().Contains(LocalizationEntries.MSG_SHARE_WAIT_NOTIME.GetLocalizedString()));
        Until(() => !Root.IsModalOpen());
    }

    [Fact]
    public void TheColumnStaysSortedAndCappedAndSurvivesABrokenStream()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        var later = (Player.ServerTimeRaw + 100) * 1000;
        PlinxClientMessage Line(int number) =>
            new()
            {
                MsgId = 10_000 + number,
                TimeStamp = later + number,
                PlinxNotification = new()
                {
                    MessageCreated = new()
                    {
                        Message = new()
                        {
                            AuthorInfo = new() { Id = "u_x", Nickname = "X" },
                            Text = new string('m', number * 3),
                        },
                    },
                },
            };
        void Receive(long marker, params IEnumerable<PlinxClientMessage> lines) =>
            Chat.OnRecv(new PlinxClientMessages { ReadMarker = marker, Messages = { lines } }.ToByteArray());

        Receive(later + 40, Enumerable.Range(20, 32).Reverse().Select(Line));
        Receive(0, Enumerable.Range(1, 19).Append(51).Select(Line));
        Chat.OnRecv(new byte[] { 0xFF, 0xFF });
        Assert.Equal(11, Chat.UnreadMessagesCount);
        Until(() => Chat.UnreadMessagesCount == 0);
        var column = Chat.Messages.Where(box => box.MsgId > 10_000).ToList();
        Assert.Equal(Enumerable.Range(10_002, 50), column.Select(box => (int)box.MsgId));
        Assert.All(
            column.Zip(column.Skip(1)),
            pair =>
                Assert.True(pair.Second.RectTransform.AnchoredPosition.y <= pair.First.RectTransform.AnchoredPosition.y - pair.First.Height)
        );

        ExpectError("the chat broke");
        Receive(0, new PlinxClientMessage { Error = new() { DevError = "the chat broke" } }, Line(60));
        EngineHost.Step();
        Assert.Empty(Chat.Messages);
        _panel.OnEnter();
        WaitForChat();
    }

    [Fact]
    public void OwnEntriesAndInvitationsThatEndAreNotNew()
    {
        Enter(SampleAccount.Veteran);
        WaitForChat();
        var realm = Server.Server.Realm;
        bool HasReadAll() =>
            realm.Transact(() =>
                realm.Db.Number(
                    $"SELECT chat_read < (SELECT max(stamp) FROM chat JOIN members USING (clan) WHERE player = {Player.PlayerId}) FROM accounts WHERE id = {Player.PlayerId}"
                )
            ) == 0;
        Until(HasReadAll);
        MenuPanels.Show<ArenaModePanel>();
        Settle();

        Player.SessionClient.StartMatchmaking(
            new() { MatchType = StartMatchmakingRequest.Types.MatchType.ClanFriendly, PvpModeKey = Player.ActivePvpModes[0].Key }
        );
        var closed = LocalizationEntries.CHAT_FRIENDLY_DELETED.GetLocalizedString();
        Until(() => Chat.Messages.Any(static box => box is ChatFriendlyMatchMessage));
        Player.SessionClient.DeleteFriendlyMatchMessages(new());
        Until(() => PartsOf<Label>(Chat).Exists(label => label.Text == closed));
        Assert.Equal(0, Chat.UnreadMessagesCount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OpeningTheLeaderboardTakesItsHintAway(bool afterReconnecting)
    {
        const Proto.Player.Inventory.Types.ClientStickyBitsType seen = Proto
            .Player
            .Inventory
            .Types
            .ClientStickyBitsType
            .ClanTrophyLeaderBoardInfoSeen;
        Enter(SampleAccount.Veteran);
        if (afterReconnecting)
        {
            Chat.CleanUp();
            _panel.OnEnter();
        }
        WaitForChat();
        Player.Inventory.ClientStickyBits = 0;

        Click(PartsOf<LeaderboardButton>(Chat).Single());
        WaitForModal<LeaderboardModal>();
        Assert.True(Player.Inventory.HasStickyBit(seen));
    }

    [Theory]
    [InlineData(9, "0/3", "9/10")]
    [InlineData(45, "2/3", "15/30")]
    [InlineData(70, "3/3", "Completed")]
    public void TheChestClimbsItsLadder(int wins, string rung, string progress)
    {
        Enter(SampleAccount.Veteran);
        var chest = PartsOf<ClanTotalizerChest>(Chat)[0];
        chest.Setup(new() { ArenaWins = wins });
        Assert.Superset(new HashSet<string> { rung, progress }, PartsOf<Label>(chest).Select(label => label.Text).ToHashSet());
    }

    [Fact]
    public void LastWeeksChestIsCollected()
    {
        Enter(SampleAccount.Veteran);
        var gold = Player.Inventory.Wallet.Gold;
        Press(Chat, "Collect");
        WaitForModal<OpenChestModal>();
        Assert.Equal("", Player.PlayerClanInfo!.ChestInfo.PendingChest);
        Assert.True(Player.Inventory.Wallet.Gold > gold);
        Assert.True(PartsOf<ClanTotalizerChest>(Chat)[0].ProgressBar.Object.ActiveSelf);
    }

    private static void Settle()
    {
        for (var i = 0; i < 30; i++)
            EngineHost.Step();
    }

    private void Enter(SampleAccount account)
    {
        OpenSample(account == SampleAccount.Veteran ? "clan-member" : "clan-browser");
        _panel = MenuPanels.Show<ClanPanel>();
        Settle();
        WaitUntilIdle();
    }

    private void WaitForChat()
    {
        Until(() => Chat.IsConnectedToPlinx && !Root.IsModalOpen());
        Settle();
    }

    private void Press(Component screen, string caption)
    {
        ScalingButton? Find() =>
            PartsOf<ScalingButton>(screen).Find(button => PartsOf<Label>(button).Exists(label => label.Text == caption));
        Until(() => Find() is not null, text: $"there is a button \"{caption}\"");
        Settle();
        Click(Find()!);
    }

    private void Answer(string message)
    {
        var box = WaitForModal<MessageBoxSmallModal>();
        Assert.StartsWith(message, box.BodyText.Text);
        Click(box.OKButton);
        Until(() => !Exists(box));
    }

    private InspectClanModal OpenOwnClan()
    {
        Press(Chat, Player.ClanInfo!.Name);
        var modal = WaitForModal<InspectClanModal>();
        Until(() => modal.LeaveButton.Object.ActiveSelf);
        Settle();
        return modal;
    }

    private ChatMessage? Bubble(string text) =>
        Chat.Messages.FirstOrDefault(box => PartsOf<Label>(box).Exists(label => label.Text == text));
}
