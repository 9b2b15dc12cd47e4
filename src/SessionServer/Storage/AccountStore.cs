namespace Brightoak.Server;

internal static class AccountStore
{
    public static PlayerRecord? Load(Realm realm, string id)
    {
        var player = Read(realm, id);
        if (player is not null)
            Deadlines.EnterSeason(player);
        return player;
    }

    public static void Save(PlayerRecord player)
    {
        var bytes = player.Doc.ToByteArray();
        if (bytes.AsSpan().SequenceEqual(player.StoredBytes))
            return;
        var profile = player.Inventory.Player;
        player.Db.Execute(
            $"UPDATE accounts SET record = {bytes}, trophies = {profile.Trophies}, icon = {profile.CurrentIcon}, frame = {profile.CurrentIconFrame} WHERE id = {player.Id}"
        );
        player.StoredBytes = bytes;
    }

    public static PlayerRecord Create(Realm realm, string name, int utcOffset, bool isCpu = false)
    {
        var id = Secrets.NewId();
        realm.Db.Execute(
            $"""
            INSERT INTO accounts (id, name, is_cpu, created, utc_offset, last_login, record)
            VALUES ({id}, {name}, {isCpu}, {realm.Now}, {utcOffset}, {realm.Now}, {NewAccount.EmptyRecord(realm.Config)})
            """
        );
        var player = realm.Player(id);
        NewAccount.Equip(player);
        return player;
    }

    public static void SetGuest(PlayerRecord player, string guestId, string code) =>
        player.Db.Execute($"UPDATE accounts SET guest_id = {guestId}, guest_hash = {Secrets.HashCode(code)} WHERE id = {player.Id}");

    /// <summary>Nobody can open the account any more, so it leaves its clan, and its name is free if a player has chosen it.</summary>
    public static void Abandon(PlayerRecord player)
    {
        if (ClanStore.ClanOf(player) is { } clan)
            Membership.Remove(player, clan, kicked: false);
        player.Db.Execute($"DELETE FROM join_requests WHERE player = {player.Id}");
        if (player.Db.Text($"SELECT login_name FROM accounts WHERE id = {player.Id}") is not null)
            player.Name = Identities.MakeUpFreeName(player.Realm);
        player.Db.Execute(
            $"UPDATE accounts SET name = {player.Name}, login_name = NULL, password_hash = NULL, guest_id = NULL, guest_hash = NULL WHERE id = {player.Id}"
        );
    }

    private static PlayerRecord? Read(Realm realm, string id) =>
        realm
            .Db.Query(
                $"SELECT name, is_cpu, created, utc_offset, last_login, record FROM accounts WHERE id = {id}",
                row => new PlayerRecord(realm, id, row.GetFieldValue<byte[]>(5))
                {
                    Name = row.GetString(0),
                    IsCpu = row.GetBoolean(1),
                    // The clock may have been ahead when the account was made.
                    CreateTimeUtc = Math.Min(row.GetInt64(2), realm.Now),
                    UtcOffset = row.GetInt64(3),
                    LastLogin = row.GetInt64(4),
                }
            )
            .FirstOrDefault();
}
