/*
 * Sends aims with catch areas of several shapes from a server character to its replica on a plain
 * or mirrored client and back, and compares what arrives. Send does one leg: the writer comes from
 * the sender and the reader from the receiver, so each side works in its own view of the battle. A
 * separate test gives the server's reader a mode it does not know.
 */
using Network;

public sealed class AimResultTests : SkirmishTest
{
    private static readonly CatchArea[] s_areas =
    [
        CatchArea.None,
        CatchArea.AimTarget,
        new() { AreaShape = CatchArea.Shape.Circle, CircleRadius = 1 },
        new()
        {
            AreaShape = CatchArea.Shape.Line,
            LineLength = 2,
            LineWidth = 3,
        },
        new()
        {
            AreaShape = CatchArea.Shape.Cone,
            ConeAngle = 4,
            ConeLength = 5,
            ConeMinWidth = 6,
        },
        new()
        {
            AreaShape = CatchArea.Shape.Path,
            PathScale = 7,
            PathWidth = 8,
        },
        new()
        {
            AreaShape = CatchArea.Shape.MultiplePaths,
            PathScale = 9,
            PathWidth = 10,
        },
    ];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EveryAimTravelsToAClientAndBack(bool mirrored)
    {
        var hero = Start().Hero;
        var replica = Battle.AddClient(mirrored).Find(hero)!;
        var (position, direction) = (new Vec2(100, 700), new Vec2(0.6f, 0.8f));
        // Each area is tried once with a bare position and once with a character, so seven areas
        // give fourteen aims.
        var aims = s_areas.SelectMany(area =>
            new[] { AimResult.Create(position, direction, area), AimResult.Create(hero, position, direction, area) }
        );

        foreach (var aim in aims)
        {
            var received = Send(aim, hero, replica);
            // Mirroring flips y on a map 3000 high: 700 becomes 3000 - 700 = 2300 and the
            // direction's y changes sign, while x stays.
            var expected = mirrored ? (new Vec2(100, 2300), new Vec2(0.6f, -0.8f)) : (position, direction);
            Assert.Equal((expected, aim.Character is null ? null : replica), ((received.Position, received.Direction), received.Character));
            Assert.Equal(aim, Send(received, replica, hero));
        }
        Assert.True(Send(AimResult.NoneResults, hero, replica).IsNone());
    }

    [Fact]
    public void AnUnknownModeIsAStreamErrorOnTheServer()
    {
        var hero = Start().Hero;
        var written = new TypedBinaryWriter(0).WriteInt(7);
        Assert.Throws<NetworkStreamException>(() => AimResult.Deserialize(new TypedBinaryReader(written.ArraySegment, 0), hero));
    }

    private static AimResult Send(AimResult aim, NetworkBehaviour from, NetworkBehaviour to)
    {
        var writer = from.NewTypedBinaryWriter();
        AimResult.Serialize(aim, writer);
        var reader = to.NewTypedBinaryReader(writer.Buffer, writer.Length);
        var received = AimResult.Deserialize(reader, to);
        // A byte left over would mean that Serialize and Deserialize disagree about the layout of
        // this aim.
        Assert.Equal(0, reader.BytesLeft);
        return received;
    }
}
