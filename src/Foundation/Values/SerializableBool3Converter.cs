using System.Text.Json;
using System.Text.Json.Serialization;

/// <summary>True and false; none is written by leaving the key out.</summary>
public sealed class SerializableBool3Converter : JsonConverter<SerializableBool3>
{
    public override SerializableBool3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType is JsonTokenType.True or JsonTokenType.False
            ? new SerializableBool3(reader.GetBoolean())
            : throw new JsonException("True or false is written here, or the key is left out.");

    public override void Write(Utf8JsonWriter writer, SerializableBool3 value, JsonSerializerOptions options)
    {
        if (value.HasValue) writer.WriteBooleanValue((bool)value);
        else writer.WriteNullValue();
    }
}
