namespace Brightoak.Server;

/// <summary>The layout of the database. Times are Unix seconds.</summary>
internal static class Tables
{
    public const int Version = 1;

    /// <summary>
    /// Files of earlier versions get it, too. Each player has one row, with the latest call that has changed something, and the digest of the
    /// configuration that the client has.
    /// </summary>
    public const string CreateSessions = """
        DROP TABLE IF EXISTS sessions;
        CREATE TABLE sessions (
            player TEXT PRIMARY KEY, tag TEXT NOT NULL, cookie_hash TEXT NOT NULL, access_hash BLOB NOT NULL, used INTEGER NOT NULL,
            configuration BLOB, call TEXT, reply BLOB);
        """;

    public const string Create = """
        -- Trophies, icon and frame repeat what the record holds, so that lists need not decode it. Home is the address of the latest login by name.
        CREATE TABLE accounts (
            id TEXT PRIMARY KEY, name TEXT NOT NULL, is_cpu INTEGER NOT NULL, created INTEGER NOT NULL, utc_offset INTEGER NOT NULL,
            last_login INTEGER NOT NULL, guest_id TEXT UNIQUE, guest_hash BLOB, login_name TEXT UNIQUE, password_hash BLOB,
            trophies INTEGER NOT NULL DEFAULT 0, icon INTEGER NOT NULL DEFAULT 0, frame INTEGER NOT NULL DEFAULT 0,
            chat_read INTEGER NOT NULL DEFAULT 0, record BLOB NOT NULL, home TEXT);

        -- Each player's latest solo battle. The reply is there once it has ended.
        CREATE TABLE plays (player TEXT PRIMARY KEY, kind TEXT NOT NULL, cookie BLOB NOT NULL, reply BLOB);
        CREATE TABLE hero_wins (level TEXT, difficulty INTEGER, hero INTEGER, wins INTEGER NOT NULL, PRIMARY KEY (level, difficulty, hero));

        CREATE TABLE purchases (id TEXT PRIMARY KEY, player TEXT NOT NULL, tag TEXT NOT NULL, delivered INTEGER NOT NULL);
        CREATE INDEX open_purchases ON purchases (player, tag) WHERE delivered = 0;
        CREATE TABLE vouchers (code TEXT PRIMARY KEY, taken INTEGER NOT NULL);

        CREATE TABLE boards (id TEXT PRIMARY KEY, payout TEXT NOT NULL, title TEXT NOT NULL, subtitle TEXT NOT NULL, ends INTEGER NOT NULL);
        -- The turn grows with each score posted, and settles ties. The clan is null until the board ends, and empty without one.
        CREATE TABLE scores (
            turn INTEGER PRIMARY KEY AUTOINCREMENT, board TEXT NOT NULL, player TEXT NOT NULL, score INTEGER NOT NULL,
            paid INTEGER NOT NULL DEFAULT 0, clan TEXT, UNIQUE (board, player));
        CREATE INDEX scores_by_player ON scores (player, paid);

        CREATE TABLE clans (
            id TEXT PRIMARY KEY, name TEXT NOT NULL UNIQUE COLLATE NOCASE, banner TEXT NOT NULL, description TEXT NOT NULL,
            type INTEGER NOT NULL, created INTEGER NOT NULL, message TEXT NOT NULL DEFAULT '', message_time INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE members (
            player TEXT PRIMARY KEY, clan TEXT NOT NULL, role INTEGER NOT NULL, joined INTEGER NOT NULL, week INTEGER NOT NULL,
            pending_chest TEXT NOT NULL DEFAULT '');
        CREATE INDEX members_by_clan ON members (clan);
        CREATE TABLE join_requests (clan TEXT, player TEXT, PRIMARY KEY (clan, player));
        CREATE TABLE clan_wins (clan TEXT, week INTEGER, player TEXT, wins INTEGER NOT NULL, PRIMARY KEY (clan, week, player));
        CREATE TABLE clan_bosses (clan TEXT, boss TEXT, progress BLOB NOT NULL, PRIMARY KEY (clan, boss));
        CREATE TABLE chat (id INTEGER PRIMARY KEY AUTOINCREMENT, clan TEXT NOT NULL, stamp INTEGER NOT NULL, entry BLOB NOT NULL);
        CREATE INDEX chat_by_clan ON chat (clan);

        CREATE TABLE matches (id TEXT PRIMARY KEY, token TEXT NOT NULL UNIQUE, summary BLOB NOT NULL);
        CREATE TABLE match_results (match TEXT, player TEXT, result BLOB NOT NULL, PRIMARY KEY (match, player));
        CREATE INDEX results_by_player ON match_results (player);
        """;
}
