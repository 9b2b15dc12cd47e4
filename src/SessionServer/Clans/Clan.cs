namespace Brightoak.Server;

/// <summary>A clan as it was when it was read. Its methods query the database again.</summary>
internal sealed record Clan(Realm Realm, ClanShortInfo Info, string Description, long Created, string Message, long MessageTime)
{
    public string Id => Info.ClanDbKey;

    public bool IsFull => Realm.Db.Number($"SELECT count(*) FROM members WHERE clan = {Id}") >= Realm.Config.ClanRules.MemberCapacity;

    /// <summary>Most trophies first.</summary>
    public List<Member> Members() =>
        Realm.Db.Query(
            $"SELECT id, name, is_cpu, role, trophies, last_login, icon, frame FROM members JOIN accounts ON id = player WHERE clan = {Id} ORDER BY trophies DESC, joined, id",
            row => new Member(
                row.GetString(0),
                row.GetString(1),
                row.GetBoolean(2),
                (ClanMemberRole)row.GetInt32(3),
                row.GetInt32(4),
                row.GetInt64(5),
                (PlayerIconId)row.GetInt32(6),
                (PlayerIconFrameId)row.GetInt32(7)
            )
        );

    /// <summary>The other members, without computer players: who gets what a member's purchase brings for the clan.</summary>
    public IEnumerable<Member> MatesOf(string playerId) => Members().Where(member => !member.IsCpu && member.Id != playerId);

    public ClanMemberRole RoleOf(string playerId) =>
        (ClanMemberRole)Realm.Db.Number($"SELECT role FROM members WHERE player = {playerId} AND clan = {Id}");

    public long Wins(long week) => Realm.Db.Number($"SELECT sum(wins) FROM clan_wins WHERE clan = {Id} AND week = {week}");
}
