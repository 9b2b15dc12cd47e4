/*
 * Pins the binary and JSON forms of configuration messages, so that a changed field number, type
 * or JSON name shows up as a failing row. Forms supplies a message with its expected hex and JSON,
 * and MessageForm.Check compares both and parses them back. The remaining tests cover fields the
 * schema doesn't know and the rule for an empty enhancement.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proto;
using Proto.Config;

public class ConfigurationFormTests
{
    /// <summary>
    /// Each row holds the message, its bytes in hex and its JSON text, spaces included. In "0804",
    /// 08 is field 1 as a varint and 04 is Fire.
    /// </summary>
    public static TheoryData<IMessage, string, string> Forms =>
        new()
        {
            // Names of their own in JSON.
            {
                new ElementalInfo { StrongPresence = ElementalType.Fire },
                "0804",
                """{ "StrongPresence": "Fire" }"""
            },
            {
                new Spells { Spells_ = { new Spell() } },
                "0A00",
                """{ "Spells": [ { } ] }"""
            },
            {
                new Campaign.Types.Level
                {
                    // The fields have numbers 6, 12 and 19, so the config comes first in both
                    // forms although it is set second here. 19 needs a key of two bytes, 9A01.
                    FullLevelRef = "a",
                    GameplayConfig = new GameplayConfig(),
                    LoadoutFilterId = "b",
                },
                "32006201619A010162",
                """{ "_do_not_set_from_json_3": { }, "LevelRef": "a", "loadoutFilterId": "b" }"""
            },
            // Members of a choice are written even when they are zero.
            {
                new Spell
                {
                    // The trailing 4800 is field 9 with value 0. An ordinary number at zero would
                    // be left out.
                    Rarity = Rarity.Rare,
                    TypeId = SpellTypeId.Fireball,
                    ReleasedInContentVersion = 0,
                },
                "200230024800",
                """{ "rarity": "Rare", "typeId": "FIREBALL", "ReleasedInContentVersion": 0 }"""
            },
            {
                new DailyOffer.Types.GearReward { Type = GearPiece.Types.GearType.Attack },
                "1800",
                """{ "type": "Attack" }"""
            },
            // Order by number, not by declaration.
            {
                new GameConfigurationForGameServer
                {
                    Dev = new(),
                    BotEmoting = new(),
                    MegaBosses = new(),
                    BotGameplay = new(),
                },
                "32003A0042004A00",
                """{ "dev": { }, "botEmoting": { }, "megaBosses": { }, "botGameplay": { } }"""
            },
        };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Messages_have_their_exact_form_on_the_wire_and_in_JSON(IMessage message, string wire, string json) =>
        MessageForm.Check(message, wire, json);

    [Fact]
    public void A_field_that_no_longer_exists_is_passed_on_behind_the_others()
    {
        // 2A0132 is field 5 with one byte of content. That byte, 32, equals the key of field 6 and
        // must be skipped as content; the real field 6 follows as 3200.
        var received = GameConfigurationForGameServer.Parser.ParseFrom(Convert.FromHexString("2A0132" + "3200"));

        // Known fields are written first and unknown ones after them, so the order changes but no
        // byte is lost.
        Assert.Equal("32002A0132", Convert.ToHexString(received.ToByteArray()));
    }

    /// <summary>
    /// What counts is whether a list has entries, not which: naming Neutral is enough to make the
    /// enhancement non-empty.
    /// </summary>
    [Theory]
    [InlineData(new ElementalType[0], new ElementalType[0], true)]
    [InlineData(new[] { ElementalType.Neutral }, new ElementalType[0], false)]
    [InlineData(new ElementalType[0], new[] { ElementalType.Fire }, false)]
    public void An_enhancement_is_empty_when_it_names_no_element(ElementalType[] strong, ElementalType[] superior, bool empty)
    {
        Assert.Equal(empty, new ElementalEnhancement { StrongPresence = { strong }, SuperiorPresence = { superior } }.IsEmpty());
    }
}
