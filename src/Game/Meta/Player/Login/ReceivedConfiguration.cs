using Google.Protobuf;
using Proto;
using Proto.Config;

/// <summary>The game's rules, as the server sends them when they have changed.</summary>
internal static class ReceivedConfiguration
{
    private const int MaxConfigurationBytes = 64 << 20;

    /// <summary>Reads the configuration that a login has brought, or else the last one, which the save game holds.</summary>
    public static GameConfiguration Install(ByteString received, SaveGame saveGame)
    {
        if (received.IsEmpty)
            return Decode(saveGame.LastGameCfgBytes);
        var bytes = Inflate(received);
        // Decoded before it is cached, so that bad bytes leave the old cache in place.
        var configuration = Decode(bytes);
        saveGame.LastGameCfgBytes = bytes;
        saveGame.Save();
        return configuration;
    }

    private static ByteString Inflate(ByteString received)
    {
        try
        {
            var inflated = CompressionTools.Inflate(received.ToByteArray(), MaxConfigurationBytes);
            EngineLog.Write(LogLevel.Log, $"inflated game configuration {received.Length} -> {inflated.Length}");
            return UnsafeByteOperations.UnsafeWrap(inflated);
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException)
        {
            EngineLog.Write(
                LogLevel.Warning,
                $"inflation of game configuration failed, assuming old style uncompressed data: {exception.Message}"
            );
            return received;
        }
    }

    private static GameConfiguration Decode(ByteString bytes)
    {
        string problem;
        try
        {
            var configuration = GameConfiguration.Parser.ParseFrom(bytes);
            if (configuration.FindMissingEssential() is not { } missing)
                return configuration.FillAbsentTables();
            problem = $"It lacks {missing}.";
        }
        catch (InvalidProtocolBufferException exception)
        {
            problem = exception.Message;
        }
        throw ErrorBroker.FatalClientError(ErrorBroker.ClientErrorCode.ResourceError, $"Got bad GameplayConfig from server! {problem}");
    }
}
