/*
 * Reads a plain true or false or the object form, and rejects other tokens, numbers and strings
 * included. An unset value that does reach Write becomes the object form, which Read takes back as
 * None.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>True and false, also as { "value": "True" }; the unset state is written by leaving the key out.</summary>
public sealed class SerializableBool3Converter : JsonConverter<SerializableBool3>
{
    private sealed class LongForm
    {
        /// <summary>
        /// Starts as None, so an object without the key reads as unset rather than False.
        /// System.Text.Json fills a field only when the options include fields.
        /// </summary>
        public SerializableBool3.Enum value = SerializableBool3.Enum.None;
    }

    public override SerializableBool3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType switch
        {
            JsonTokenType.True => SerializableBool3.True,
            JsonTokenType.False => SerializableBool3.False,
            JsonTokenType.StartObject => new SerializableBool3(JsonSerializer.Deserialize<LongForm>(ref reader, options)!.value),
            _ => throw new JsonException("True or false is written here, or the key is left out."),
        };

    public override void Write(Utf8JsonWriter writer, SerializableBool3 value, JsonSerializerOptions options)
    {
        if (value.HasValue)
            writer.WriteBooleanValue((bool)value);
        else
            JsonSerializer.Serialize(writer, new LongForm(), options);
    }
}
