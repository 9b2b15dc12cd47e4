/*
 * Supplies System.Text.Json with converters for enum types. The factory closes the nested generic
 * converter over the type it is asked for; that converter reads numbers, names and arrays, and
 * sends names and property keys through Named. IsName is shared with JsonObjectReader, so both
 * ways of reading refuse the same strings.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brightoak.Engine;

/// <summary>Converts enums by exact name or by number, and flags also as lists of names.</summary>
internal sealed class ExactEnumConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

    /// <summary>Parsing an enum would accept numbers and lists too.</summary>
    public static bool IsName(string text) =>
        text.Length > 0 && !char.IsDigit(text[0]) && text[0] is not ('-' or '+') && !text.Contains(',');

    private sealed class Converter<T> : JsonConverter<T>
        where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number)
                return (T)Enum.ToObject(type, reader.GetInt64());
            if (reader.TokenType == JsonTokenType.String)
                return Named(reader.GetString()!);
            if (reader.TokenType != JsonTokenType.StartArray)
                throw new JsonException($"{type.Name} is written as a name or a number.");

            // Entries are combined with OR through a recursive call, so they may be names or
            // numbers: values 1 and 4 give 5, and an empty list gives 0.
            long flags = 0;
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                flags |= Convert.ToInt64(Read(ref reader, type, options));
            return (T)Enum.ToObject(type, flags);
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
        {
            // A combination of flags without a name of its own is not defined; it goes out as a
            // number, which Read accepts.
            if (Enum.IsDefined(value))
                writer.WriteStringValue(value.ToString());
            else
                writer.WriteNumberValue(Convert.ToInt64(value));
        }

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Named(reader.GetString()!);

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.ToString());

        private static T Named(string name)
        {
            // The false keeps the match case-sensitive. Failing with a JsonException lets the
            // serializer add the path and the line.
            if (IsName(name) && Enum.TryParse<T>(name, false, out var value))
                return value;
            throw new JsonException($"{typeof(T).Name} has no \"{name}\".");
        }
    }
}
