using Network;
using Proto;

public sealed class WireFormatTests : NetTest
{
    public static TheoryData<string, Action<TypedBinaryWriter>, Func<TypedBinaryReader, object?>, object?> Values =>
        new()
        {
            { "00 01", w => w.WriteBool(true), r => r.ReadBool(), true },
            { "01 FE", w => w.WriteByte(0xFE, true), r => r.ReadByte(), (byte)0xFE },
            { "02 01", w => w.WriteInt(-1), r => r.ReadInt(), -1 },
            { "02 02", w => w.WriteInt(1), r => r.ReadInt(), 1 },
            { "02 FF FF FF FF 0F", w => w.WriteInt(int.MinValue), r => r.ReadInt(), int.MinValue },
            { "03 AC 02", w => w.WriteUInt(300u), r => r.ReadUInt(), 300u },
            { "03 FF FF FF FF 0F", w => w.WriteUInt(uint.MaxValue), r => (ClientId)r.ReadUInt(), ClientId.Nobody },
            { "04 03", w => w.WriteLong(-2), r => r.ReadLong(), -2L },
            { "05 80 80 80 80 80 80 80 80 80 01", w => w.WriteULong(1ul << 63), r => r.ReadULong(), 1ul << 63 },
            { "06 00 00 80 3F", w => w.WriteFloat(1), r => r.ReadFloat(), 1f },
            { "07 03 61 62 63", w => w.WriteString("abc"), r => r.ReadString(), "abc" },
            { "07 00", w => w.WriteString(""), r => r.ReadString(), "" },
            { "07 02 C3 A9", w => w.WriteString("é"), r => r.ReadString(), "é" },
            { "08 61 62", w => w.WriteChars(['x', 'a', 'b'], 1, 2), _ => null, null },
            { "09 07 08", w => w.WriteRawBytes([7, 8]), r => r.ReadRawBytes(2), new byte[] { 7, 8 } },
            { "0A 01 08", w => w.WriteBytes([7, 8, 9], 1, 1), r => r.ReadBytes(), new byte[] { 8 } },
            { "0B 00 00 80 3F 00 00 00 40", w => w.WriteVector2(new Vec2(1, 2)), r => r.ReadVector2(), new Vec2(1, 2) },
            {
                "0D 00 00 80 3F 00 00 00 40 00 00 80 40 00 00 00 41",
                w => w.WriteRect(new Rect(1, 2, 3, 6)),
                r => r.ReadRect(),
                new Rect(1, 2, 3, 6)
            },
            { "0E 07", w => w.WriteSyncedObjectId((SyncedObjectId)7), r => r.ReadSyncedObjectId(), (SyncedObjectId)7 },
            { "0F 00", w => w.WriteProtoObject(new MapLoaderConfig()), r => r.ReadProtoObject<MapLoaderConfig>(), new MapLoaderConfig() },
            {
                "0F 02 08 05",
                w => w.WriteProtoObject(new MapLoaderConfig { Seed = 5 }),
                r => r.ReadProtoObject<MapLoaderConfig>(),
                new MapLoaderConfig { Seed = 5 }
            },
            { "10 00", w => w.WriteObject(null), r => r.ReadObject<Nested>(), null },
            { "10 01 02 0A", w => w.WriteObject(new Nested { Value = 5 }), r => r.ReadObject<Nested>()!.Value, 5 },
            { "11 64 63 62 61", w => w.WriteDebugTag(TypedBinary.Tag('a', 'b', 'c', 'd')), _ => null, null },
        };

    [Theory]
    [MemberData(nameof(Values), DisableDiscoveryEnumeration = true)]
    public void ValuesKeepTheirBytes(string bytes, Action<TypedBinaryWriter> write, Func<TypedBinaryReader, object?> read, object? value)
    {
        var writer = new TypedBinaryWriter(0);
        write(writer);
        Assert.Equal(bytes, Hex(writer));
        Assert.Equal(value, read(new TypedBinaryReader(writer.ArraySegment, 0)));
    }

    public static TheoryData<string, ICmd> Commands =>
        new()
        {
            {
                "03 41 0A 03 AA BB CC 03 00",
                new LoginReqCmd { AuthCookie = [0xAA, 0xBB, 0xCC] }
            },
            {
                "03 42 03 00 03 01 00 01",
                new LoginRespCmd { ClientId = (ClientId)1, UseDeflate = true }
            },
            {
                "03 42 03 02",
                new LoginRespCmd { Error = LoginRespCmd.ErrorCode.FailedQuickConnect }
            },
            { "03 43", new FinCmd() },
            {
                "03 44 05 01 05 AC 02",
                new PingCmd { Time1 = 1, Time2 = 300 }
            },
            {
                "03 18 03 07",
                new ObjCmdUpdate { objectId = (SyncedObjectId)7 }
            },
            {
                "03 15 03 07",
                new ObjCmdDespawn { objectId = (SyncedObjectId)7 }
            },
            {
                "03 17 03 07 03 02",
                new ObjCmdCall { objectId = (SyncedObjectId)7, cmdId = 2 }
            },
            {
                "03 19 05 00 03 07 03 02",
                new ObjCmdCallWithNetworkTime { objectId = (SyncedObjectId)7, cmdId = 2 }
            },
            {
                "03 14 03 05 03 FF FF FF FF 0F 03 03",
                new ObjCmdSpawnHeader
                {
                    objectId = (SyncedObjectId)5,
                    clientId = ClientId.Nobody,
                    objectType = SyncedObjectTypes.Type.Character,
                }
            },
        };

    [Theory]
    [MemberData(nameof(Commands), DisableDiscoveryEnumeration = true)]
    public void CommandsKeepTheirBytes(string bytes, ICmd command)
    {
        var writer = new TypedBinaryWriter(0);
        writer.WriteUInt(command.CommandId);
        command.Pack(writer);
        Assert.Equal(bytes, Hex(writer));

        var reader = new TypedBinaryReader(writer.ArraySegment, 0);
        reader.ReadUInt();
        var copy = (ICmd)Activator.CreateInstance(command.GetType())!;
        copy.Unpack(reader);
        Assert.Equivalent(command, copy, strict: true);
        Assert.Equal(0, reader.BytesLeft);
    }

    [Fact]
    public void ReaderStopsAtTheFirstThingThatIsWrong()
    {
        ExpectError("Got wrong type");
        var wrong = Assert.Throws<TypedBinaryReader.WrongTypeException>(() => Reader("03 01").ReadInt());
        Assert.Equal("Got wrong type, got=UInt, expected=Int", wrong.Message);
        Assert.Throws<DebugTagException>(() => Reader("11 00 00 00 00").AssertDebugTag(1));
        Assert.Throws<EndOfStreamException>(() => Reader("06 00").ReadFloat());
        // The reader must learn that the stream is lost, as with any other stream error.
        Assert.Throws<NetworkStreamException>(() => new PacketInflater().Inflate([0x07]));
        // Four billion bytes are announced: nothing may be allocated for them.
        foreach (var type in new[] { "07", "0A", "0F" })
        {
            var greedy = Reader(type + " FF FF FF FF 0F 00");
            Assert.Throws<EndOfStreamException>(() =>
                type switch
                {
                    "07" => greedy.ReadString(),
                    "0A" => greedy.ReadBytes(),
                    _ => (object)greedy.ReadProtoObject<MapLoaderConfig>(),
                }
            );
        }
    }

    [Fact]
    public void MirroredClientSeesTheWorldUpsideDown()
    {
        var writer = new TypedBinaryWriter(1200);
        writer.WriteVector2AbsPos(new Vec2(10, 200));
        writer.WriteVector2RelPos(new Vec2(0, 1));
        writer.WriteFloat(90);

        var server = new TypedBinaryReader(writer.ArraySegment, 0);
        Assert.Equal(new Vec2(10, 1000), server.ReadVector2AbsPos());
        Assert.Equal(new Vec2(0, -1), server.ReadVector2RelPos());
        var client = new TypedBinaryReader(writer.ArraySegment, 1200);
        Assert.Equal(new Vec2(10, 200), client.ReadVector2AbsPos());
        Assert.Equal(new Vec2(0, 1), client.ReadVector2RelPos());
        Assert.Equal(270, client.ReadFloatAbsAngle());

        var replica = New("replica").Add<TestCharacter>();
        var endpoint = new NetTestClient(0, new LocalClientTransport()).Endpoint;
        endpoint.SecretMirrorHeightSetter(1200);
        replica.SetNetworkInfo(endpoint, ClientId.Nobody, (SyncedObjectId)1, false);
        Assert.Equal(new Vec2i(4, 35), replica.MirrorAbsPathTilePos(new Vec2i(4, 0)));
        Assert.False(replica.MirrorFlipY(true));
        Assert.Throws<ExpectedServerException>(() => replica.DeleteAfterNextPackUpdate = true);

        // What it aims at is where the server has it, with each call anew.
        for (var i = 0; i < 2; i++)
        {
            var call = replica.BuildCommand(5);
            call.WriteVector2AbsPos(new Vec2(10, 200));
            server = new TypedBinaryReader(call.ArraySegment, 0);
            Assert.Equal((uint)ProjConnectionConfig.ObjCmdRPC, server.ReadUInt());
            new ObjCmdCall().Unpack(server);
            Assert.Equal(new Vec2(10, 1000), server.ReadVector2AbsPos());
            call.Cancel();
        }
    }

    private static TypedBinaryReader Reader(string hex) => new(Convert.FromHexString(hex.Replace(" ", "")), 0);

    private static string Hex(TypedBinaryWriter writer) => BitConverter.ToString(writer.Buffer, 0, writer.Length).Replace('-', ' ');

    private sealed class Nested : TypedBinary.TypedSerialized
    {
        public int Value;

        public void Write(TypedBinaryWriter w) => w.WriteInt(Value);

        public void Read(TypedBinaryReader r) => Value = r.ReadInt();
    }
}
