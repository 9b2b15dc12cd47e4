/*
 * Looks up clans and memberships in the database. ClanIdOf reads the player's members row, ClanOf
 * passes that id to Find, and the Require methods turn a missing clan into a refusal. InfoFor
 * builds on these to give the client its view of the player's own clan.
 */
namespace Brightoak.Server;

internal static class ClanStore
{
    /// <summary>
    /// The inner joins give one row per member, grouped into one per clan: members with 100, 250
    /// and 50 trophies make a count of 3 and a sum of 400. A clan without members yields no row and
    /// so null, which is why Membership.Found enrols the leader before it calls this.
    /// </summary>
    public static Clan? Find(Realm realm, string? id) =>
        id is null
            ? null
            : realm
                .Db.Query(
                    $"""
                    SELECT clans.name, banner, type, description, clans.created, message, message_time, count(*), sum(trophies)
                    FROM clans JOIN members ON clan = clans.id JOIN accounts ON accounts.id = player WHERE clans.id = {id} GROUP BY clans.id
                    """,
                    row => new Clan(
                        realm,
                        new()
                        {
                            ClanDbKey = id,
                            Name = row.GetString(0),
                            BannerIcon = row.GetString(1),
                            ClanType = (ClanType)row.GetInt32(2),
                            MemberCount = row.GetInt32(7),
                            TrophyCount = row.GetInt32(8),
                        },
                        row.GetString(3),
                        row.GetInt64(4),
                        row.GetString(5),
                        row.GetInt64(6)
                    )
                )
                .FirstOrDefault();

    public static Clan Require(Realm realm, string id) => Find(realm, id) ?? throw new Refusal(Error.ClanNotFound);

    public static Clan RequireOwn(PlayerRecord player) => ClanOf(player) ?? throw new Refusal(Error.ClanNotFound);

    public static string? ClanIdOf(Database db, string playerId) => db.Text($"SELECT clan FROM members WHERE player = {playerId}");

    public static Clan? ClanOf(PlayerRecord player) => Find(player.Realm, ClanIdOf(player.Db, player.Id));

    /// <summary>Null without a clan, which is how a login and the regular polls say so.</summary>
    public static PlayerClanInfo? MembershipOf(PlayerRecord player) => ClanIdOf(player.Db, player.Id) is null ? null : InfoFor(player);

    /// <summary>Present even without a clan; the short info is then absent.</summary>
    public static PlayerClanInfo InfoFor(PlayerRecord player)
    {
        if (ClanOf(player) is not { } clan)
            return new();
        // An expired message stays in the database and is sent as an empty string. With 48
        // expiration hours it is shown until just before MessageTime plus 48 times
        // GameCalendar.Hour.
        var messageEnds = clan.MessageTime + (long)player.Config.ClanRules.ClanMessageExpirationHours * GameCalendar.Hour;
        return new()
        {
            ClanInfo = clan.Info,
            ClanMessageInfo = new() { Message = clan.MessageTime <= player.Soon && player.Now < messageEnds ? clan.Message : "" },
            ChestInfo = new()
            {
                ArenaWins = (int)clan.Wins(GameCalendar.WeekNumber(player.Soon)),
                NewChestTimestamp = GameCalendar.WeekOf(player.Soon).To.Seconds,
                PendingChest = ClanChest.Pending(player),
            },
        };
    }
}
