/*
 * Turns a clan's weekly arena wins into chests for its members. CountWin adds to clan_wins; Tally
 * later goes through the finished weeks, finds the tier reached and leaves the chest id in the
 * player's members row. That column holds one chest, so MailPending moves a waiting one to the
 * inbox before Tally writes the next or Membership.Remove deletes the row. Collect hands out the
 * waiting chest.
 */
namespace Brightoak.Server;

/// <summary>A clan's arena wins of one week earn each of its members a chest.</summary>
internal static class ClanChest
{
    /// <summary>
    /// A player without a clan adds nothing. The first win of a week inserts a row with 1 and later
    /// ones raise it.
    /// </summary>
    public static void CountWin(PlayerRecord player)
    {
        if (ClanStore.ClanIdOf(player.Db, player.Id) is { } clanId)
            player.Db.Execute(
                $"INSERT INTO clan_wins VALUES ({clanId}, {GameCalendar.WeekNumber(player.Soon)}, {player.Id}, 1) ON CONFLICT DO UPDATE SET wins = wins + 1"
            );
    }

    /// <summary>Settles the weeks that have ended since the player was last seen. Staying away costs a member nothing.</summary>
    public static void Tally(PlayerRecord player)
    {
        var thisWeek = GameCalendar.WeekNumber(player.Soon);
        // The stored week is the first one not yet settled; Enrol sets it to the week of joining.
        // A result of 0 is taken as no row to settle.
        var week = player.Db.Number($"SELECT week FROM members WHERE player = {player.Id} AND week < {thisWeek}");
        if (week == 0 || player.IsCpu)
            return;

        var clan = ClanStore.ClanOf(player)!;
        // Moved forward before the loop, so a second call in the same week settles nothing. The
        // local variable keeps the old value: with 10 stored and 13 now, weeks 10, 11 and 12 are
        // settled.
        player.Db.Execute($"UPDATE members SET week = {thisWeek} WHERE player = {player.Id}");
        for (; week < thisWeek; week++)
        {
            var wins = clan.Wins(week);
            // Requirements add up from tier to tier. With 10, 20 and 30, a clan with 35 wins has
            // 25 left after the first, 5 after the second and fails the third, so the second
            // tier's chest is earned.
            var reached = player.Config.ClanRules.TotalizerChests.TakeWhile(tier => (wins -= tier.WinRequirement) >= 0).LastOrDefault();
            if (reached is null)
                continue;
            MailPending(player);
            SetPending(player, reached.ChestId);
        }
    }

    /// <summary>Moves a chest that still waits into the inbox, where neither the next one nor leaving the clan can take it away.</summary>
    public static void MailPending(PlayerRecord player)
    {
        if (Pending(player) is "" or null)
            return;
        Inbox.Send(
            player,
            new()
            {
                Type = InboxItem.Types.Type.Gift,
                Title = "inbox:clan_chest_title",
                Message = "inbox:clan_chest_message",
                Prize = new() { ChestPrizes = { new ChestPrize { Id = Pending(player) } } },
            }
        );
        SetPending(player, "");
    }

    public static string? Pending(PlayerRecord player) => player.Db.Text($"SELECT pending_chest FROM members WHERE player = {player.Id}");

    public static void SetPending(PlayerRecord player, string chestId) =>
        player.Db.Execute($"UPDATE members SET pending_chest = {chestId} WHERE player = {player.Id}");

    public static ConsumeClanChestResponse Collect(PlayerRecord player, ConsumeClanChestRequest request)
    {
        var chest = Pending(player);
        Refusal.If(string.IsNullOrEmpty(chest), Error.InvalidItem);
        SetPending(player, "");
        return new() { ChestReward = player.GrantChest(chest, ChestSource.ClanChest) };
    }

    public static ClanChestInfoResponse Describe(PlayerRecord player, ClanChestInfoRequest request)
    {
        var clan = request.ClanKey == "" ? ClanStore.RequireOwn(player) : ClanStore.Require(player.Realm, request.ClanKey);
        var members = clan.Members();
        var week = GameCalendar.WeekNumber(player.Soon);
        var wins = WinsIn(clan, week).ToDictionary(row => row.Id, row => row.Wins);
        // Taken from clan_wins and not from the members, so it can name players who have left
        // since.
        var previous = WinsIn(clan, week - 1);
        return new()
        {
            RoleOfPlayer = clan.RoleOf(player.Id),
            PlayerDbKeys = { members.Select(member => member.Id) },
            PlayerNames = { members.Select(member => member.Name) },
            PlayerWins = { members.Select(member => wins.GetValueOrDefault(member.Id)) },
            PlayerRoles = { members.Select(member => member.Role) },
            PlayerIcons = { members.Select(member => member.Icon) },
            PlayerIconFrames = { members.Select(member => member.Frame) },
            PlayerLastLoginTimeUnix = { members.Select(member => member.LastLogin) },
            PreviousNames = { previous.Select(row => row.Name) },
            PreviousWins = { previous.Select(row => row.Wins) },
        };
    }

    private static List<(string Id, string Name, int Wins)> WinsIn(Clan clan, long week) =>
        clan.Realm.Db.Query(
            $"SELECT id, name, wins FROM clan_wins JOIN accounts ON id = player WHERE clan = {clan.Id} AND week = {week} ORDER BY wins DESC",
            row => (row.GetString(0), row.GetString(1), row.GetInt32(2))
        );
}
