using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brightoak.Engine;

/// <summary>
/// Reads and writes the game's JSON. Keys are exact field names, enums are exact names or numbers, vectors are [x, y]; comments and
/// trailing commas are allowed.
/// </summary>
public static class Json
{
    private static readonly JsonSerializerOptions s_strict = Options(JsonUnmappedMemberHandling.Disallow);
    private static readonly JsonSerializerOptions s_lenient = Options(JsonUnmappedMemberHandling.Skip);

    /// <summary>
    /// Parses strictly: an unknown key, a duplicate key or a wrong type is an error that names the source and the line. Unknown keys can
    /// be skipped on request, for JSON that other programs write.
    /// </summary>
    public static T Read<T>(string text, string source, bool skipUnknown = false)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, skipUnknown ? s_lenient : s_strict)
                ?? throw new FormatException($"{source} holds nothing");
        }
        catch (JsonException exception)
        {
            var message = exception.Message.Split(" Path: ")[0];
            throw new FormatException($"{source}, line {exception.LineNumber + 1}: {message} ({exception.Path})", exception);
        }
    }

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, s_lenient);

    private static JsonSerializerOptions Options(JsonUnmappedMemberHandling unknownKeys) =>
        new()
        {
            IncludeFields = true,
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            AllowDuplicateProperties = unknownKeys == JsonUnmappedMemberHandling.Skip,
            UnmappedMemberHandling = unknownKeys,
            NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
            WriteIndented = true,
            Converters = { new ExactEnumConverter(), new VectorConverterFactory() },
        };
}
