/*
 * Checks that data kept in serializable side fields comes back after a round trip through
 * OnBeforeSerialize and OnAfterDeserialize. The first hook copies values out to the side fields
 * and the second rebuilds the properties from them, so the tests spoil the properties in between.
 * A last test covers the names of chest art.
 */
using Proto;
using Proto.Math;
using Vec2 = Proto.Math.Vec2;

public class StoredFormTests
{
    [Fact]
    public void Placements_survive_in_the_flat_fields()
    {
        var card = new CardArrangement
        {
            ImageTrs = new()
            {
                Position = Vec2.Create(1, 2),
                RotationDegrees = 3,
                Scale = 4,
            },
        };
        card.OnBeforeSerialize();
        Assert.Equal((1, 2, 3, 4), (card.imageTrsX, card.imageTrsY, card.imageTrsA, card.imageTrsS));

        // With the properties cleared, what comes back can come just from the flat fields.
        card.CardTrs = null;
        card.ImageTrs = null;
        card.CounterTrs = null;
        card.OnAfterDeserialize();

        // Placements that were never set return as a transform with scale 1 and no position, not
        // as null.
        var untouched = new Uniform2dTRS { Scale = 1 };
        Assert.Equal(
            new CardArrangement
            {
                CardTrs = untouched,
                CounterTrs = untouched,
                ImageTrs = new()
                {
                    Position = Vec2.Create(1, 2),
                    RotationDegrees = 3,
                    Scale = 4,
                },
            },
            card
        );
    }

    [Fact]
    public void References_survive_in_their_proxies()
    {
        // The values are all different, so a field restored from another one's proxy would be
        // noticed.
        var stored = new RewardResourceRef
        {
            Type = RewardResourceRef.Types.RewardResourceType.Gear,
            Rarity = (Rarity)1,
            Element = (ElementalType)2,
            Token = (TokenType)3,
            Stone = (StoneType)4,
            Character = (CharacterTypeId)5,
            Spell = (SpellTypeId)6,
            Gear = (GearPiece.Types.GearId)7,
            Soul = (HeroSoulId)8,
            SoulQuality = (SoulQuality)9,
            ResourceIndex = 10,
        };
        // The copy has to be taken before the hooks and the merge change the message.
        var expected = stored.Clone();
        stored.OnBeforeSerialize();
        // Merging overwrites the fields that are set in the other message, here Rarity with 11 and
        // ResourceIndex with 12. The hook must bring back 1 and 10.
        stored.MergeFrom(new RewardResourceRef { Rarity = (Rarity)11, ResourceIndex = 12 });
        stored.OnAfterDeserialize();

        Assert.Equal(expected, stored);
    }

    /// <summary>
    /// The name is the schema's own spelling, not the C# one, and a number without a name gives
    /// null.
    /// </summary>
    [Theory]
    [InlineData(ChestVisual.SmallWoodenLog, "Small_wooden_log")]
    [InlineData((ChestVisual)999, null)]
    public void Chests_know_the_name_of_their_art(ChestVisual visual, string? name) =>
        Assert.Equal(name, visual.GetOriginalEnumValueName());
}
