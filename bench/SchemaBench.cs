/*
 * Times encoding and decoding of a configuration and a battle start, each beside a SHA-1 digest of
 * its bytes. Setup grows both messages through Fill, which walks the protobuf descriptors and
 * calls Value for each entry; Value calls Fill again for nested messages, one level less deep. The
 * finished messages are serialized once, and those bytes feed the digests and the decoders.
 */
using System.Security.Cryptography;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proto.Api;
using Proto.Config;

namespace Brightoak.Bench;

/// <summary>
/// The two largest messages that a player waits for. A digest over the same bytes, which each login takes of the configuration,
/// is the measure.
/// </summary>
[MemoryDiagnoser]
[GroupBenchmarksBy(BenchmarkLogicalGroupRule.ByCategory)]
[CategoriesColumn]
public class SchemaBench
{
    /// <summary>
    /// A lower bound: filling stops after the first pass that reaches it, so the message ends
    /// somewhat larger.
    /// </summary>
    private const int ConfigurationSize = 2_000_000;
    private const int InventorySize = 50_000;

    private readonly GameConfiguration _configuration = new();
    private readonly GameServerStartArgs _battleStart = new();
    private byte[] _configurationBytes = [];
    private byte[] _battleStartBytes = [];

    [GlobalSetup]
    public void Setup()
    {
        // Each pass replaces single fields but adds to the lists, so only the message's own lists
        // make it grow; without one the loop would not end.
        while (_configuration.CalculateSize() < ConfigurationSize)
            Fill(_configuration, depth: 5);
        // This creates the two players and their inventories, so it must come before the loop that
        // enlarges them.
        Fill(_battleStart, depth: 4);
        foreach (var player in _battleStart.Players)
            while (player.Inventory.CalculateSize() < InventorySize)
                Fill(player.Inventory, depth: 3);
        _configurationBytes = _configuration.ToByteArray();
        _battleStartBytes = _battleStart.ToByteArray();
        Console.WriteLine($"// configuration: {_configurationBytes.Length} bytes, battle start: {_battleStartBytes.Length} bytes");
    }

    [Benchmark(Baseline = true), BenchmarkCategory("Configuration")]
    public byte[] DigestConfiguration() => SHA1.HashData(_configurationBytes);

    [Benchmark, BenchmarkCategory("Configuration")]
    public GameConfiguration DecodeConfiguration() => GameConfiguration.Parser.ParseFrom(_configurationBytes);

    [Benchmark, BenchmarkCategory("Configuration")]
    public byte[] EncodeConfiguration() => _configuration.ToByteArray();

    [Benchmark(Baseline = true), BenchmarkCategory("Battle start")]
    public byte[] DigestBattleStart() => SHA1.HashData(_battleStartBytes);

    [Benchmark, BenchmarkCategory("Battle start")]
    public GameServerStartArgs DecodeBattleStart() => GameServerStartArgs.Parser.ParseFrom(_battleStartBytes);

    [Benchmark, BenchmarkCategory("Battle start")]
    public byte[] EncodeBattleStart() => _battleStart.ToByteArray();

    /// <summary>Sets every field and adds two entries to every list, some levels deep.</summary>
    private static void Fill(IMessage message, int depth)
    {
        // Within a oneof, setting a field clears the others, so the last one set remains.
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder())
        {
            // Depth 0 still sets scalars but no messages, which ends the recursion even for a type
            // that contains itself.
            if (field.IsMap || (field.FieldType == FieldType.Message && depth == 0))
                continue;
            if (field.IsRepeated)
            {
                // The accessor hands out the message's own list, so adding to it is enough;
                // repeated fields cannot be set.
                var list = (System.Collections.IList)field.Accessor.GetValue(message);
                list.Add(Value(field, depth));
                // A second call, so that nested messages are two objects and not one listed twice.
                list.Add(Value(field, depth));
            }
            else
            {
                field.Accessor.SetValue(message, Value(field, depth));
            }
        }
    }

    private static object Value(FieldDescriptor field, int depth)
    {
        switch (field.FieldType)
        {
            case FieldType.Message:
                // Parsing no bytes yields a new message with defaults, which creates a type known
                // only by its descriptor.
                var message = field.MessageType.Parser.ParseFrom(ByteString.Empty);
                Fill(message, depth - 1);
                return message;
            case FieldType.Enum:
                // The accessor expects the generated enum type, so the number is converted to it.
                return Enum.ToObject(field.EnumType.ClrType, field.EnumType.Values[^1].Number);
            case FieldType.String:
                return field.Name;
            case FieldType.Bytes:
                return ByteString.CopyFromUtf8(field.Name);
            case FieldType.Bool:
                return true;
            case FieldType.Float:
                return 1.5f;
            case FieldType.Double:
                return 1.5;
            // The boxed type must match the property exactly: an int would fail the cast to long.
            // As a varint this value takes five bytes, while 300 takes two.
            case FieldType.Int64 or FieldType.SInt64 or FieldType.SFixed64:
                return 1_700_000_000L;
            case FieldType.UInt64 or FieldType.Fixed64:
                return 1_700_000_000UL;
            case FieldType.UInt32 or FieldType.Fixed32:
                return 300u;
            default:
                return 300;
        }
    }
}
