/*
 * Fills a server with names, clan texts, chat messages and an inbox entry that hold markup, then
 * walks the client through the screens that show them. Deface writes the data before the client
 * launches, and the test opens screens one after another. The two Check overloads do the judging:
 * one sets up and closes a modal around the other, which waits for a hostile label and then tests
 * its text, its height and the banner images. Deface and the test are coupled, since the chat part
 * expects the six messages that Deface posts last.
 */
using Brightoak;
using Brightoak.Server;
using Proto;
using Proto.Api.Session;
using Proto.Plinx;
using Tabs = LeaderboardModal.ELeaderboardTabs;

/// <summary>Every word that other players can choose is markup, and every clan's banner is a path.</summary>
public class HostilePlayerTests : AppTest
{
    /// <summary>
    /// The text would visibly change if anything interpreted it: the size tag would blow the label
    /// past the height limit in Check, and {0} is a placeholder to string formatting. Check finds
    /// labels by the fragment "9999&gt;", so keep that in the text.
    /// </summary>
    private const string Hostile = "<size=9999><sprite=1>{0}[A/B]";
    /// <summary>
    /// Check searches sprite names for "hostile", so the path must keep that word.
    /// </summary>
    private const string HostileBanner = "../hostile";

    private static string OwnClan => Player.ClanInfo!.ClanDbKey;
    private static LeaderboardModal.Params Season => LeaderboardButton.SeasonToBoardParams(Player.GameConfiguration.Season.CurrentSeason)!;

    [Fact]
    public void EveryScreenShowsTheirWordsAsTyped()
    {
        StartServer(SampleAccount.Veteran);
        var otherId = Server.AddGuest(SampleAccount.Veteran).PlayerId;
        // Done before Launch, so the client meets the hostile data from its first load.
        Server.Server.Realm.Transact(() => Deface(Server.Server.Realm, otherId));

        Launch();
        WaitForMenu();

        var chat = MenuPanels.Show<ClanPanel>().Chat;
        // Deface posts the friendly match last, so its box is the sign to wait for before taking
        // the newest six.
        Until(() => chat.Messages.OfType<ChatFriendlyMatchMessage>().Any());
        Check(chat, hasBanner: true);
        // Six is the number of posts at the end of Deface: speech, level-up, join, loadout,
        // playback and friendly match. They must yield six different box types, so a new post
        // there changes both numbers here.
        var boxes = chat.Messages.TakeLast(6).ToList();
        Assert.Equal(6, boxes.DistinctBy(box => box.GetType()).Count());
        boxes.ForEach(box => Check(box));
        Assert.InRange(boxes.OfType<ChatSpeechBubble>().Single().Height, 90, 160);

        Check(InspectClanModal.Open(), modal => modal.Setup(OwnClan), hasBanner: true);
        Check(ClanRequestsModal.Open(), modal => modal.Setup(Player.ClanInfo!));
        Check(InspectClanTotalizerChestModal.Open(), modal => modal.Setup(OwnClan), hasBanner: true);
        Check(CreateClanModal.Open(), modal => modal.Setup(true, Player.ClanInfo, Hostile), hasBanner: true);
        Check(InspectPlayerModal.Open(), modal => modal.Setup(Hostile, otherId), hasBanner: true);
        Check(ArenaHistoryModal.Open(), modal => modal.Setup(otherId, false));
        Check(FriendlyMatchListModal.Open(), modal => modal.Setup(StartMatchmakingRequest.Types.MatchType.ClanFriendly));
        Check(MatchMakingModal.Open(), modal => modal.SetAssignment(new() { Players = { new PlayerInfo { DisplayName = Hostile } } }));
        Check(LeaderboardModal.Open(), modal => modal.Setup(Season, Season));
        Check(
            LeaderboardModal.Open(),
            modal => modal.Setup(Season.BoardId, Season.BoardPayoutId, Season.LocalizedTitle, Tabs.Clans),
            hasBanner: true
        );
        Check(LeaderboardClanContributionModal.Open(), modal => modal.Setup(Season.BoardId, OwnClan), hasBanner: true);
        // Nothing to set up, because the entry that Deface sent is already in the inbox.
        Check(InboxModal.Open(), _ => { });
        Check(ClanScreens.Notify("msg:no_clan_found", "msg:found_no_clan", Hostile), _ => { });
        Check(MenuPanels.Show<ArenaModePanel>());

        var panel = MenuPanels.Show<ClanPanel>();
        // Leaving turns the clan panel into its view for players without a clan, which must still
        // show defaced clan names and blank banners.
        InspectClanModal.Open().LeaveClan();
        Until(() => !Player.IsClanMember);
        Check(panel, hasBanner: true);
    }

    /// <summary>
    /// Waits until the modal is gone, so that the next check, which may open the same type again,
    /// starts without it.
    /// </summary>
    private static void Check<T>(T modal, Action<T> setUp, bool hasBanner = false)
        where T : Modal
    {
        setUp(modal);
        Check(modal, hasBanner);
        modal.Close();
        Until(() => !Exists(modal));
    }

    private static void Check(Component screen, bool hasBanner = false)
    {
        var name = screen.GetType().Name;
        // Searches afresh on each call, so Until can poll it and the loop below sees the labels as
        // they are after the waits.
        List<Label> Defaced() => PartsOf<Label>(screen).FindAll(label => label.Text.Contains("9999>"));

        WaitUntilIdle();
        // Without this wait a screen with no hostile label would pass, as the loop below would
        // have nothing to test.
        Until(() => Defaced().Count > 0, text: $"{name} shows a hostile text");
        if (hasBanner)
            Until(
                () => PartsOf<UiImage>(screen).Exists(image => image.Sprite?.Name.Contains(Globals.NO_CLAN_BANNER_IMAGE_NAME) == true),
                text: $"{name} shows the blank banner"
            );

        foreach (var label in Defaced())
        {
            // A rich text label has to hold the escaped form, a plain one the raw form. Contains
            // leaves room for text around it, such as the rowid that Deface puts after a clan's
            // name.
            var expected = label.RichText ? Label.Escape(Hostile) : Hostile;
            Assert.True(label.Text.Contains(expected, StringComparison.Ordinal), $"{name} shows \"{label.Text}\"");
            Assert.True(label.RenderedSize.y < 200, $"{name} has a label that is {label.RenderedSize.y} high");
        }
        Assert.DoesNotContain(PartsOf<UiImage>(screen), image => image.Sprite?.Name.Contains("hostile") == true);
    }

    /// <summary>Goes past the server's own checks, as another server might.</summary>
    private void Deface(Realm realm, string otherId)
    {
        realm.Db.Execute($"UPDATE accounts SET name = {Hostile}");
        // The values stand without quotes, so Execute has to bind them as parameters. Adding rowid
        // gives the clans different names.
        realm.Db.Execute(
            $"UPDATE clans SET name = {Hostile} || rowid, banner = {HostileBanner}, description = {Hostile}, message = {Hostile}, message_time = {realm.Now}"
        );
        var other = realm.Player(otherId);
        // The object's name is set besides the table's, because the match and the messages below
        // are built from this object.
        other.Name = Hostile;
        var clan = ClanStore.RequireOwn(other);
        // Gives the clan requests modal an applicant to list.
        Membership.Apply(realm.Db, clan.Id, Inhabitants.Ids(realm.Db)[^1]);

        var match = SampleAccounts.MatchWithBots(other, GameplayConfig.Types.GameModeType.RaceMode);
        // Booking comes before the summary is read back below by the match's id.
        MatchBook.Book(realm, match, new() { WinningPlayerIds = { otherId } });
        Inbox.Send(
            realm.Player(Server.PlayerId),
            new()
            {
                Title = "inbox:clan_bonus_title",
                Message = "inbox:clan_bonus_message",
                MessageArgs = { Hostile },
            }
        );

        void Post(PlinxSpecialMessage message) => Chat.Post(other, clan.Id, message);
        var summary = MatchViewResult.Parser.ParseFrom(realm.Db.Bytes($"SELECT summary FROM matches WHERE id = {match.Id}"));
        // Unknown ids must give empty cards.
        var loadout = new Proto.Config.LoadoutInstance
        {
            Heroes =
            {
                new Proto.Config.LoadoutInstance.Types.Hero { HeroId = (CharacterTypeId)9999, Level = 1 },
            },
            Spells =
            {
                new Proto.Config.LoadoutInstance.Types.Spell { SpellId = (SpellTypeId)9999, Level = 1 },
            },
        };
        var invitation = new FriendlyMatchData
        {
            PlayerInfo = new() { PlayerId = otherId, DisplayName = Hostile },
            Cookie = new(),
        };
        Chat.Say(other, clan.Id, Hostile);
        // This message and the next carry no hostile text themselves; the name comes from the
        // player passed in.
        Chat.Announce(other, new() { Type = InfoMessageType.PlayerLevelUp, PlayerLevel = 3 });
        Post(new() { UserJoined = new() { UserInfo = Chat.User(other) } });
        Post(
            new()
            {
                Loadout = new() { SharingPlayerName = Hostile, SharedLoadout = loadout },
            }
        );
        Post(
            new()
            {
                Playback = new() { SharingPlayerName = Hostile, Result = summary },
            }
        );
        Post(
            new()
            {
                FriendlyMatch = new() { MatchData = invitation, HideTimestamp = realm.Now + 100 },
            }
        );
    }
}
