/*
 * Serializes a month's configuration once and derives the digest and the client form from those
 * bytes. Realm replaces the object when a new day falls outside its month. The compressed forms
 * are made on first use and then kept, so Message must not change after construction, or they
 * would disagree.
 */
using System.IO.Compression;
using System.Security.Cryptography;

namespace Brightoak.Server;

/// <summary>One month's game configuration, in the forms in which it is sent.</summary>
internal sealed class PublishedConfiguration
{
    /// <summary>
    /// Kept because serializing again need not give the same bytes, and the digest must match what
    /// clients unpack.
    /// </summary>
    private readonly byte[] _bytes;

    public PublishedConfiguration(IServerContent content, long now)
    {
        Month = GameCalendar.MonthOf(now);
        Message = content.Configuration(now);
        _bytes = Message.ToByteArray();
        Digest = ByteString.CopyFrom(SHA1.HashData(_bytes));
    }

    public TimeRange Month { get; }

    public GameConfiguration Message { get; }

    public ByteString Digest { get; }

    /// <summary>Raw deflate.</summary>
    public ByteString ForClients => field ??= Compress(_bytes, output => new DeflateStream(output, CompressionLevel.Optimal));

    /// <summary>A zlib stream of the tables that a battle needs.</summary>
    public ByteString ForBattleServers =>
        field ??= Compress(
            new GameConfigurationForGameServer
            {
                Heroes = Message.Heroes,
                DynamicMetaGameSetup = Message.DynamicMetaGameSetup,
                Campaign = Message.Campaign,
                ElementalDungeons = Message.ElementalDungeons,
                BotEmoting = Message.BotEmoting,
                BotGameplay = Message.BotGameplay,
                MegaBosses = Message.MegaBosses,
                BotBattles = Message.BotBattles,
            }.ToByteArray(),
            output => new ZLibStream(output, CompressionLevel.Optimal)
        );

    private static ByteString Compress(byte[] bytes, Func<Stream, Stream> wrap)
    {
        var output = new MemoryStream();
        // The compressor writes its last block when disposed, so the output is read only after
        // this block. ToArray still works on the closed stream.
        using (var compressor = wrap(output))
            compressor.Write(bytes);
        return ByteString.CopyFrom(output.ToArray());
    }
}
