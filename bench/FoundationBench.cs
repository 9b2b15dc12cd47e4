/*
 * Formats numbers into a StringBuilder and passes variable-length integers through a MemoryStream.
 * The buffers are made once and reused, so their own creation does not count as allocation by a
 * benchmark.
 */
using System.Text;
using BenchmarkDotNet.Attributes;
using Morrowen.Utils.Runtime.Extensions;

namespace Brightoak.Bench;

/// <summary>What is done to every number that is shown or sent. Nothing here may allocate.</summary>
[MemoryDiagnoser]
public class FoundationBench
{
    private readonly StringBuilder _text = new(64);
    private readonly MemoryStream _stream = new(64);
    private readonly BinaryWriter _writer;
    private readonly BinaryReader _reader;

    public FoundationBench()
    {
        _writer = new BinaryWriter(_stream);
        _reader = new BinaryReader(_stream);
    }

    [Benchmark]
    public int Integer() => _text.Clear().AppendNoAlloc(-1234567).Length;

    [Benchmark]
    public int Float() => _text.Clear().AppendNoAlloc(59.94f, 1, 4).Length;

    [Benchmark]
    public long VarInts()
    {
        // Writer and reader share one position, hence a rewind before each; the values must be
        // read in the order written.
        _stream.Position = 0;
        _writer.WriteVarInt(-1234567);
        _writer.WriteVarLong(1L << 40);
        _stream.Position = 0;
        return _reader.ReadVarInt() + _reader.ReadVarLong();
    }
}
