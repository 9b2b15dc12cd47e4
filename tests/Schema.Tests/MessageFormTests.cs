/*
 * Pins the binary and JSON forms of messages from across the schema, since stored data and other
 * programs depend on field numbers, types and names. Forms supplies the rows, and
 * MessageForm.Check compares the bytes and the text exactly, then parses both back and expects an
 * equal message. The last test goes the other way: it starts from bytes with unknown fields and
 * expects them back unchanged after a clone.
 */
using Google.Protobuf;
using Proto;
using Proto.Ad;
using Proto.Admin.V2.Common;
using Proto.Api;
using Proto.Api.Session;
using Proto.Player;
using Proto.Plinx;
using Proto.Redis;
using Proto.Vantor.LiveopsCalendar;

public class MessageFormTests
{
    /// <summary>
    /// A field's key is its number times 8 plus its wire type: 0 for varints, 2 for content with a
    /// length, 5 for four fixed bytes. So 7800 is 15 * 8 + 0 with value 0, and 1500000000 is field
    /// 2 as a float of zero. From field 16 on the key takes two bytes, seven bits each with the low
    /// ones first: E801 is 0x68 + (1 &lt;&lt; 7) = 232, field 29. Strings joined with + split the
    /// bytes by top-level field.
    /// </summary>
    public static TheoryData<IMessage, string, string> Forms =>
        new()
        {
            // Order by number, not by declaration; a member of a choice is written even when it is zero.
            {
                new GameplayConfig
                {
                    // The initializer runs backwards on purpose of the check: the output must
                    // still be fields 1, 2 and 16. In 8201020800, 8201 is the key of field 16, 02
                    // the length, and 0800 the floor, present in spite of its zero.
                    ParamsElementalDungeon = new() { Floor = 0 },
                    LevelPath = "x",
                    Mode = GameplayConfig.Types.GameModeType.Campaign,
                },
                "0801120178" + "8201020800",
                """{ "mode": "Campaign", "levelPath": "x", "paramsElementalDungeon": { "floor": 0 } }"""
            },
            {
                new AdConfig.Types.PlacementRule { MaxKeysInPool = 0 },
                "7800",
                """{ "maxKeysInPool": 0 }"""
            },
            {
                new Proto.Matchmaker.Config.Types.Session.Types.Overrides { BotChance = 0 },
                "1500000000",
                """{ "botChance": 0 }"""
            },
            {
                new CombatModifier
                {
                    // 0000C03F is 1.5 as a float with the lowest byte first, 0x3FC00000. The keys
                    // 08, 1D and 20 stand for fields 1, 3 and 4.
                    Type = CombatModifier.Types.CombatModifierType.GlobalAttackScale,
                    Value = 1.5f,
                    Source = CombatModifier.Types.CombatModifierSource.SourceCampaignStuckFactor,
                },
                "08011D0000C03F2001",
                """{ "type": "GlobalAttackScale", "value": 1.5, "source": "SourceCampaignStuckFactor" }"""
            },
            // Numbers that don't begin at 1.
            {
                new GameResult { Version = GameResult.Types.Version.V1 },
                "5801",
                """{ "version": "v1" }"""
            },
            {
                new GameResult.Types.WaveChallengeParams { LastCleanedWave = 5 },
                "1805",
                """{ "lastCleanedWave": 5 }"""
            },
            {
                new GameServerStartArgs { ServerPort = 1, Players = { new GameServerStartArgs.Types.Player() } },
                "10011A00",
                """{ "serverPort": 1, "players": [ { } ] }"""
            },
            {
                new Proto.Playback.Message { Broadcast = new() },
                "1200",
                """{ "broadcast": { } }"""
            },
            {
                new ShopPack { GemPrice = -1 },
                "30FFFFFFFFFFFFFFFFFF01",
                """{ "gemPrice": -1 }"""
            },
            {
                new LoginCookie
                {
                    // A map entry travels as a small message with the key in field 1 and the value
                    // in field 2: 0A0161 is "a" and 120101 the single byte 1, which JSON shows in
                    // base64 as "AQ==". ClientVersion is packed under one key, 6A, with its length
                    // 2 before the two numbers.
                    PlayerId = "p",
                    Analytics = new() { ClanId = "c" },
                    ClientVersion = { 1, 2 },
                    VantorAppId = "x",
                    DevOverridesV2 = { ["a"] = ByteString.CopyFrom(1) },
                },
                "0A0170" + "1A031A0163" + "2A060A0161120101" + "6A020102" + "720178",
                """{ "playerId": "p", "analytics": { "clanId": "c" }, "devOverridesV2": { "a": "AQ==" }, "clientVersion": [ 1, 2 ], "vantorAppId": "x" }"""
            },
            // Names of their own in JSON.
            {
                new DevOptions { DarkenNonTargets = true },
                "E80101",
                """{ "_darken_non_targets": true }"""
            },
            {
                new Inventory.Types.NewItems { Features = 8 },
                "2008",
                """{ "Features": "8" }"""
            },
            {
                new ABTesting
                {
                    // These JSON names keep their capitals, as stored JSON with other spelling
                    // would not match the expected text. On the wire the names don't appear, just
                    // fields 1 to 4.
                    CurrentId = "a",
                    CurrentBucketIndex = 1,
                    PastBuckets = "b",
                    CurrentTestIndex = 2,
                },
                "0A016110011A01622002",
                """{ "CurrentId": "a", "CurrentBucketIndex": 1, "PastBuckets": "b", "CurrentTestIndex": 2 }"""
            },
            {
                new DropTables
                {
                    // The table is field 2 with 5 bytes inside: 0A0161 for the id and 1200 for the
                    // gear. The gear is an empty message, but setting it is enough to have it
                    // written.
                    Tables =
                    {
                        new DropTables.Types.DropTable { Id = "a", CommonGear = new() },
                    },
                },
                "12050A01611200",
                """{ "Tables": [ { "Id": "a", "CommonGear": { } } ] }"""
            },
            {
                new Chest.Types.FixedSpellReward { Amount = 1, Id = "a" },
                "0A01611001",
                """{ "Id": "a", "Amount": 1 }"""
            },
            {
                new LoginResponse.Types.Features { ClanChatEnabled = true },
                "1001",
                """{ "ClanChatEnabled": true }"""
            },
            {
                new CreateClanResponse { Inventory = new() },
                "1A00",
                """{ "Inventory": { } }"""
            },
            // Members of a choice that are zero.
            {
                new Chest.Types.VersionFilter.Types.VersionReference { RelativeContentVersion = 0 },
                "1000",
                """{ "RelativeContentVersion": 0 }"""
            },
            {
                new GearPiece { Id = GearPiece.Types.GearId.AttackBeltOfStrength, ReleasedInContentVersion = 0 },
                "08013000",
                """{ "Id": "AttackBeltOfStrength", "ReleasedInContentVersion": 0 }"""
            },
            {
                new CheatRequest.Types.SetHiddenPvPRatings { RaceBotHandicap = 0 },
                "1500000000",
                """{ "raceBotHandicap": 0 }"""
            },
            {
                new PlinxSpecialMessage { UserKicked = new() },
                "3A00",
                """{ "userKicked": { } }"""
            },
            // Lists of numbers in one piece; signed numbers in few bytes.
            {
                new SavedLoadout
                {
                    // D00F is 0x50 + (0x0F << 7) = 2000, the hero's id. The zero in GearPieces is
                    // kept, because packed list entries are written whatever their value: 12020005
                    // is two bytes, 0 and 5. The spells 2 and 5 are packed the same way in
                    // 1A020205.
                    GivenName = "1",
                    Heroes =
                    {
                        new SavedLoadout.Types.SavedLoadoutHero { HeroId = CharacterTypeId.Raebert, GearPieces = { 0, 5 } },
                    },
                    Spells = { SpellTypeId.Fireball, SpellTypeId.Heal },
                    HeroLeader = CharacterTypeId.Raebert,
                },
                "0A0131" + "120708D00F12020005" + "1A020205" + "20D00F",
                """{ "givenName": "1", "heroes": [ { "heroId": "RAEBERT", "gearPieces": [ 0, 5 ] } ], "spells": [ "FIREBALL", "HEAL" ], "heroLeader": "RAEBERT" }"""
            },
            {
                new ValueChange { Before = 1, Diff = -1 },
                "10011801",
                """{ "before": 1, "diff": -1 }"""
            },
            {
                new Proto.Admin.V2.Meriq.Map { LocationCounts = { ["a"] = 3 } },
                "22050A01611003",
                """{ "locationCounts": { "a": 3 } }"""
            },
        };

    /// <summary>
    /// A row fails at the first of the four comparisons that doesn't hold, so a wrong byte is
    /// reported before any difference in JSON.
    /// </summary>
    [Theory]
    [MemberData(nameof(Forms))]
    public void Messages_have_their_exact_form_on_the_wire_and_in_JSON(IMessage message, string wire, string json) =>
        MessageForm.Check(message, wire, json);

    [Fact]
    public void What_a_newer_version_saved_is_kept_at_every_depth()
    {
        // Options (2) with a field 100, and a field 500 behind them: neither exists.
        var saved = Convert.FromHexString("1205" + "0801" + "A0060A" + "A21F0178");
        // 1205 opens Options with 5 bytes: 0801 mutes the music and A0060A is field 100 with value
        // 10. A21F0178 follows outside of it, field 500 with the text "x".
        var game = SaveGame.Parser.ParseFrom(saved);

        Assert.True(game.Options.MuteMusic);
        // Parsing, cloning and writing each have to carry the unknown fields along, in the nested
        // message as well as in the outer one. The bytes match exactly because the unknown fields
        // already stood behind the known ones.
        Assert.Equal(saved, game.Clone().ToByteArray());
    }
}
