/*
 * Registers named samples that open the clan screens with invented content. Simple samples only
 * show a panel or call a modal's Setup, while the two chat samples build protobuf messages with
 * Line and Special and pass them to ShowChat. ShowChat stamps ids and times, opens the panel,
 * waits for the chat to hold messages and then feeds the entries in through OnRecv. Samples
 * registered with Member include those that dereference the player's clan info and would fail
 * without a clan.
 */
using System.Collections;
using Google.Protobuf;
using Proto;
using Proto.Plinx;
using static ClanScreens;

namespace Brightoak;

internal static class ClanSamples
{
    private const string Member = "Veteran";

    public static void Register()
    {
        AppSamples.Add("clan-locked", static () => MenuPanels.Show<ClanPanel>(), "AfterIntro");
        AppSamples.Add("clan-browser", static () => MenuPanels.Show<ClanPanel>());
        AppSamples.Add("clan-member", static () => MenuPanels.Show<ClanPanel>(), Member);
        AppSamples.Add("clan-search", static () => ClanSearchModal.Open());
        // With false, Setup takes the founding branch and ignores the clan info, so null is fine
        // here.
        AppSamples.Add("clan-create", static () => CreateClanModal.Open().Setup(false, null, ""));
        // Without a callback a tapped banner just closes the modal.
        AppSamples.Add("clan-banners", static () => SelectBannerModal.Open().Setup("clan_banner_01", null));
        AppSamples.Add(
            "clan-edit",
            static () => CreateClanModal.Open().Setup(true, LocalPlayer.ClanInfo, "We play every evening."),
            Member
        );
        AppSamples.Add("clan-inspect", static () => InspectClanModal.Open().Setup(LocalPlayer.ClanInfo!.ClanDbKey), Member);
        AppSamples.Add(
            "clan-requests",
            static () =>
                ClanRequestsModal.Open().Show(new() { PlayerDbKeys = { "a", "b", "c" }, PlayerNames = { "Wren", "Old Tom", "Marigold" } })
        );
        AppSamples.Add("clan-role", OpenRolePicker);
        AppSamples.Add("clan-chest", static () => OpenChest(InspectClanTotalizerChestModal.ClanTab.Progress), Member);
        AppSamples.Add("clan-chest-last-week", static () => OpenChest(InspectClanTotalizerChestModal.ClanTab.LastWeek), Member);
        AppSamples.Add("clan-chest-info", static () => OpenChest(InspectClanTotalizerChestModal.ClanTab.Info), Member);
        AppSamples.Add("clan-share", static () => ShareInChatModal.Open().Setup(), Member);
        AppSamples.Add("clan-share-matches", OpenMatchSharing, Member);
        AppSamples.Add("clan-chat", OpenChat, Member);
        AppSamples.Add("clan-chat-shares", OpenChatWithShares, Member);
    }

    /// <summary>
    /// The local player is given as Leader, so picking Leader here, if it is offered, brings up the
    /// transfer question before the modal closes. The callback does nothing, so no role is changed.
    /// </summary>
    private static void OpenRolePicker() =>
        ChangeClanRoleModal
            .Open()
            .Setup(
                ClanMemberRole.Member,
                Permissions.GetPromotionRoles(ClanMemberRole.Member, ClanMemberRole.Leader),
                ClanMemberRole.Leader,
                static _ => { }
            );

    /// <summary>
    /// Needs a player with a clan, because ClanInfo is dereferenced. The clan is set before the tab
    /// is chosen.
    /// </summary>
    private static void OpenChest(InspectClanTotalizerChestModal.ClanTab tab)
    {
        var modal = InspectClanTotalizerChestModal.Open();
        modal.Setup(LocalPlayer.ClanInfo!.ClanDbKey);
        modal.SetTab(tab);
    }

    private static void OpenMatchSharing()
    {
        var modal = ShareInChatModal.Open();
        modal.Setup();
        modal.SetPlaybacksTab();
    }

    /// <summary>
    /// Puts its values into the player's own clan info first, because ShowChat then tells the chat
    /// to read that info again.
    /// </summary>
    private static void OpenChat()
    {
        LocalPlayer.PlayerClanInfo!.ChestInfo.PendingChest = "";
        LocalPlayer.PlayerClanInfo.ChestInfo.ArenaWins = 45;
        var wren = new UserInfo { Id = "u_wren", Nickname = "Wren" };
        LocalPlayer.PlayerClanInfo.ClanMessageInfo = new()
        {
            Message = "Ten more wins and the big chest is ours. Everybody into the arena tonight!",
        };
        // Argument order becomes time order. The entries cover a join, a line by somebody else, a
        // line under the player's own chat id, a dungeon notice, an error and a departure, so each
        // kind can be checked in one view.
        ShowChat(
            Special(new() { UserJoined = new() { UserInfo = wren } }),
            Line(wren, "Hello everybody! Which heroes do you take into the dungeon? I am stuck on floor 12."),
            Line(new() { Id = LocalPlayer.PlinxPlayerUId, Nickname = "You" }, "Welcome! Bring a healer \U0001F609"),
            Special(
                new()
                {
                    InfoMessage = new()
                    {
                        Type = InfoMessageType.DungeonFloorCompleted,
                        PlayerName = "Wren",
                        DungeonFloor = 12,
                    },
                }
            ),
            new() { SystemMessage = new() { ErrorCode = Proto.Plinx.ChatSystemMessage.Types.ChatErrorCode.ProfanityDetected } },
            Special(
                new()
                {
                    UserLeft = new()
                    {
                        UserInfo = new() { Id = "u_tom", Nickname = "Old Tom" },
                    },
                }
            )
        );
    }

    private static void OpenChatWithShares()
    {
        var inventory = LocalPlayer.Inventory;
        var loadout = new Proto.Config.LoadoutInstance();
        // Take stops early when the player owns fewer heroes than the nominal count, which gives a
        // shorter loadout and no error. The spells below work the same way.
        foreach (var hero in inventory.Heroes.Take(Globals.NOMINAL_HERO_COUNT))
            loadout.Heroes.Add(new Proto.Config.LoadoutInstance.Types.Hero { HeroId = hero.Id, Level = hero.Level });
        foreach (var spell in inventory.Spells.Take(Globals.NOMINAL_SPELL_COUNT))
            loadout.Spells.Add(new Proto.Config.LoadoutInstance.Types.Spell { SpellId = spell.TypeId, Level = spell.Level });
        var castle = GameplayConfig.Types.GameModeType.CastleConquest;
        var match = new MatchViewResult { ServerTag = LocalPlayer.GetServerTag(), GameMode = castle };
        // The names double as player ids, and both players borrow the local player's icon and
        // frame, so these refer to something the inventory really holds.
        foreach (var name in new[] { "Wren", "Old Tom" })
            match.Players.Add(
                item: new()
                {
                    PlayerId = name,
                    DisplayName = name,
                    PlayerIcon = inventory.Player.CurrentIcon,
                    PlayerIconFrame = inventory.Player.CurrentIconFrame,
                }
            );
        // An invitation from somebody else; its copy below becomes the player's own, so the chat
        // shows both cases.
        var invitation = new Proto.Api.Session.FriendlyMatchData
        {
            PlayerInfo = new() { PlayerId = "marigold", DisplayName = "Marigold" },
            Cookie = new() { SignedData = new() { OwnerGameplayConfig = new() { Mode = castle } } },
        };

        // Clone makes a deep copy. Without it both entries would share one message, and setting
        // PlayerInfo would turn Marigold's invitation into the player's own as well.
        var own = invitation.Clone();
        own.PlayerInfo = new() { PlayerId = LocalPlayer.PlayerId, DisplayName = "You" };
        // Both invitations get a HideTimestamp 600 ahead of the current server time, so they are
        // not yet due to be hidden when they appear.
        ShowChat(
            Special(
                new()
                {
                    Loadout = new() { SharingPlayerName = "Wren", SharedLoadout = loadout },
                }
            ),
            Special(
                new()
                {
                    Playback = new() { SharingPlayerName = "Wren", Result = match },
                }
            ),
            Special(
                new()
                {
                    FriendlyMatch = new() { MatchData = invitation, HideTimestamp = LocalPlayer.ServerTimeRaw + 600 },
                }
            ),
            Special(
                new()
                {
                    FriendlyMatch = new() { MatchData = own, HideTimestamp = LocalPlayer.ServerTimeRaw + 600 },
                }
            )
        );
    }

    private static PlinxClientMessage Special(PlinxSpecialMessage special) => new() { SpecialMsg = special };

    /// <summary>
    /// The icon and frame are the local player's, whoever the author is; only the id, nickname and
    /// text tell the lines apart.
    /// </summary>
    private static PlinxClientMessage Line(UserInfo author, string text) =>
        new()
        {
            PlinxNotification = new()
            {
                MessageCreated = new()
                {
                    Message = new() { AuthorInfo = author, Text = text },
                },
            },
            MessageData = new()
            {
                PlayerIconId = LocalPlayer.Inventory.Player.CurrentIcon,
                PlayerIconFrameId = LocalPlayer.Inventory.Player.CurrentIconFrame,
            },
        };

    /// <summary>Shows entries as the newest, under ids that the server never gives.</summary>
    private static void ShowChat(params PlinxClientMessage[] entries)
    {
        // Ids run -1, -2, -3 and so on. The time is one whole unit ahead of the server's, times
        // 1000, plus the index: at server time 50 the third entry gets 51 * 1000 + 2 = 51002. That
        // puts the entries after anything stamped up to now and keeps them in order.
        foreach (var (index, entry) in entries.Index())
            (entry.MsgId, entry.TimeStamp) = (-1 - index, (LocalPlayer.ServerTimeRaw + 1) * 1000 + index);
        var chat = MenuPanels.Show<ClanPanel>().Chat;
        // Called by hand, because assigning fields of a message raises no event and the chat would
        // not notice what OpenChat changed.
        chat.OnClanInfoChanged();
        Init.Instance.Run(AddToHistory());

        IEnumerator AddToHistory()
        {
            // Lets the chat receive its first messages before the samples are added. While the
            // chat stays empty, this keeps waiting and the samples do not appear.
            yield return Wait.Until(() => chat.Messages.Count > 0);
            // OnRecv takes serialized bytes, so the samples pass through the chat's own receiving
            // code.
            chat.OnRecv(new PlinxClientMessages { Messages = { entries } }.ToByteArray());
        }
    }
}
