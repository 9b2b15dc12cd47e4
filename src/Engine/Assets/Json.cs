using System.Diagnostics.CodeAnalysis;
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
    private static readonly JsonObjectReader s_strictReader = new(s_strict);
    private static readonly JsonObjectReader s_lenientReader = new(s_lenient);

    /// <summary>
    /// Parses strictly: an unknown key, a duplicate key or a wrong type is an error that names the source and the line. Unknown keys can
    /// be skipped on request, for JSON that other programs write.
    /// </summary>
    public static T Read<T>(string text, string source, bool skipUnknown = false) =>
        TryReadQuickly<T>(text, skipUnknown, out var value) ? value : ReadWithSerializer<T>(text, source, skipUnknown);

    /// <summary>The usual way to read. It gives up on errors, and on types that need the serializer.</summary>
    public static bool TryReadQuickly<T>(string text, bool skipUnknown, [NotNullWhen(true)] out T? value) =>
        (skipUnknown ? s_lenientReader : s_strictReader).TryRead(text, out value);

    /// <summary>The way that names the line of an error. Its first use of each type takes long.</summary>
    public static T ReadWithSerializer<T>(string text, string source, bool skipUnknown = false)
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
