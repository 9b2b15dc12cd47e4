/*
 * Creates the computer-run accounts and their clans, and sends some of them to a given clan.
 * Settle works on an empty database: it collects names, has Create build an account for each, and
 * deals the accounts from a queue to the clans in s_clans. Those left over have no clan, and Visit
 * draws on them. Ids lists the accounts in a steady order, which InhabitantActivity turns into the
 * index behind each one's results.
 */
using Proto.Plinx;

namespace Brightoak.Server;

/// <summary>
/// The computer-run players who fill clans and leaderboards. They are ordinary accounts that nobody can log in to, and their
/// names say what they are.
/// </summary>
internal static class Inhabitants
{
    private const int Population = 120;
    private const int VisitorsPerClan = 3;

    /// <summary>
    /// Members includes the founder. The sizes add up to 104 of 120, which leaves 16 for Visit; a
    /// sum above Population would empty the queue and make Settle throw. Each entry also needs a
    /// banner at its index.
    /// </summary>
    private static readonly (string Name, string Description, ClanType Type, int Members)[] s_clans =
    [
        ("Old Guard", "Computer-run veterans. There is no room left.", ClanType.Open, 50),
        ("Night Watch", "Computer-run players. Ask, and you are in.", ClanType.Closed, 8),
        ("River Folk", "Computer-run players who take things easy.", ClanType.Open, 10),
        ("Ember Circle", "Computer-run players who like their fireballs.", ClanType.Open, 7),
        ("Hill Giants", "Computer-run players. Few, but loud.", ClanType.Open, 5),
        ("Star Gazers", "Computer-run players who stay up late.", ClanType.Open, 4),
        ("Oak Wardens", "Computer-run players. Everybody is welcome.", ClanType.Open, 20),
    ];

    /// <summary>Fills a new database.</summary>
    public static void Settle(Realm realm)
    {
        if (realm.Db.Number($"SELECT count(*) FROM accounts") > 0)
            return;
        // Each turn adds one name at most, so the loop ends at exactly 120. A repeat when 57 names
        // are held gets 57 as its number, and if that is taken too, the loop tries again.
        var names = new HashSet<string>();
        // The generator has few more names than there are inhabitants, so a repeat gets a number.
        while (names.Count < Population)
            if (NewAccount.MakeUpName(realm) is var name && !names.Add(name))
                names.Add($"{name} {names.Count}");
        var waiting = new Queue<PlayerRecord>(names.Select(name => Create(realm, name)));

        var hierarchy = realm.Config.ClanRules.ClanHierarchy;
        foreach (var (index, (name, description, type, members)) in s_clans.Index())
        {
            var clan = Membership.Found(waiting.Dequeue(), name + NameRules.CpuSuffix, realm.Content.ClanBanners[index], description, type);
            for (var rank = 1; rank < members; rank++)
            {
                var member = waiting.Dequeue();
                // Every third rank steps one role down, starting below the top one. With four
                // roles, ranks 1 and 2 get index 2, ranks 3 to 5 get index 1, and the rest stay at
                // 0.
                Membership.Enrol(member, clan.Id, hierarchy[Math.Max(0, hierarchy.Count - 2 - rank / 3)]);
                if (rank <= VisitorsPerClan)
                    Chat.Announce(member, new() { Type = InfoMessageType.PlayerLevelUp, PlayerLevel = member.Level });
            }
        }
    }

    /// <summary>A few inhabitants without a clan join a new one, or ask to if it is closed.</summary>
    public static void Visit(Clan clan)
    {
        // The longest-standing come first. One who joins is no longer found by the next visit,
        // while one who has merely applied still is.
        var visitors = clan.Realm.Db.Query(
            $"SELECT id FROM accounts WHERE is_cpu AND id NOT IN (SELECT player FROM members) ORDER BY rowid LIMIT {VisitorsPerClan}",
            row => row.GetString(0)
        );
        foreach (var id in visitors)
        {
            if (clan.Info.ClanType == ClanType.Open)
                Membership.Join(clan.Realm.Player(id), clan.Id);
            else
                Membership.Apply(clan.Realm.Db, clan.Id, id);
        }
    }

    /// <summary>
    /// The order decides each inhabitant's index and with it their zeal. Sorting otherwise would
    /// reshuffle all trophies and scores.
    /// </summary>
    public static List<string> Ids(Database db) =>
        db.Query($"SELECT id FROM accounts WHERE is_cpu ORDER BY rowid", row => row.GetString(0));

    private static PlayerRecord Create(Realm realm, string name)
    {
        var player = AccountStore.Create(realm, name + NameRules.CpuSuffix, utcOffset: 0, isCpu: true);
        var inventory = player.Inventory;
        // Set first, since all that follows is derived from it: level 7 means an account 7 weeks
        // old, heroes from 2 to 4, spells from 2 to 3 and 10 levels won.
        inventory.Player.Level = realm.Random.Between(7, 20);
        // Their levels took time, and they have logged in since.
        realm.Db.Execute($"UPDATE accounts SET created = {realm.Now - player.Level * GameCalendar.Week} WHERE id = {player.Id}");
        foreach (var hero in inventory.Heroes)
            hero.Level = realm.Random.Between(player.Level / 3, player.Level / 2 + 1);
        foreach (var spell in inventory.Spells)
            spell.Level = realm.Random.Between(player.Level / 3, player.Level / 2);
        // ToList ends the walk over the levels before the loop below adds to the campaign
        // progress.
        var won = player
            .Rules.IterateAllMainThreadLevels(PlayerRules.DifficultyNormal, skipCompleted: false)
            .Take(player.Level + 3)
            .ToList();
        foreach (var level in won)
            player.Progress.Campaign.UnlockedLevelProgress.Add(new UnlockedLevelProgress { LevelRef = level, BestDifficultyCompleted = 1 });
        return player;
    }
}
