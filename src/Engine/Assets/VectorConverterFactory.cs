/*
 * Converts five types to and from JSON arrays of numbers. CreateConverter configures one generic
 * converter per type with a count and two functions: make builds the value from a number buffer,
 * take writes it into one. Read and Write do the shared work on a buffer of four floats, the
 * largest count in use.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brightoak.Engine;

/// <summary>Vectors as lists of numbers, colours also as "#RRGGBB" or "#RRGGBBAA".</summary>
internal sealed class VectorConverterFactory : JsonConverterFactory
{
    public override bool CanConvert(Type type) =>
        type == typeof(Vec2) || type == typeof(Vec2i) || type == typeof(Vec3) || type == typeof(Color) || type == typeof(Rect);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options)
    {
        if (type == typeof(Vec2))
            return new Converter<Vec2>(2, static n => new Vec2(n[0], n[1]), static (v, n) => (n[0], n[1]) = (v.x, v.y));
        // The casts cut towards zero: 2.7 becomes 2 and -2.7 becomes -2.
        if (type == typeof(Vec2i))
            return new Converter<Vec2i>(2, static n => new Vec2i((int)n[0], (int)n[1]), static (v, n) => (n[0], n[1]) = (v.x, v.y));
        if (type == typeof(Vec3))
            return new Converter<Vec3>(3, static n => new Vec3(n[0], n[1], n[2]), static (v, n) => (n[0], n[1], n[2]) = (v.x, v.y, v.z));
        if (type == typeof(Rect))
            return new Converter<Rect>(
                4,
                static n => new Rect(n[0], n[1], n[2], n[3]),
                static (v, n) => (n[0], n[1], n[2], n[3]) = (v.x, v.y, v.width, v.height)
            );
        // CanConvert admits five types and four are handled above, so this is Color.
        return new Converter<Color>(
            4,
            static n => new Color(n[0], n[1], n[2], n[3]),
            static (v, n) => (n[0], n[1], n[2], n[3]) = (v.r, v.g, v.b, v.a)
        );
    }

    /// <summary>
    /// Make is handed the whole buffer of four, not just count numbers, so it must read no further
    /// than its own count.
    /// </summary>
    private delegate T Make<T>(ReadOnlySpan<float> numbers);
    private delegate void Take<T>(T value, Span<float> numbers);

    private sealed class Converter<T>(int count, Make<T> make, Take<T> take) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.String && type == typeof(Color))
            {
                // Json.ReadWithSerializer catches JsonException to name the source and the line,
                // so a bad colour string has to arrive as one.
                try
                {
                    return (T)(object)Color.FromHex(reader.GetString()!);
                }
                catch (FormatException exception)
                {
                    throw new JsonException(exception.Message);
                }
            }
            if (reader.TokenType != JsonTokenType.StartArray)
                throw new JsonException($"{type.Name} is written as a list of {count} numbers.");

            Span<float> numbers = stackalloc float[4];
            numbers[3] = 1; // a colour without alpha is opaque
            var read = 0;
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                // The count is checked before the write, so a fifth number is refused before it
                // could leave the buffer.
                if (read == count || reader.TokenType != JsonTokenType.Number)
                    throw new JsonException($"{type.Name} is written as a list of {count} numbers.");
                numbers[read++] = reader.GetSingle();
            }
            // For a colour, [1, 0, 0] passes and keeps the alpha of 1 set above; [1, 0] fails, as
            // does a Vec3 with two numbers.
            if (read < count && !(type == typeof(Color) && read == 3))
                throw new JsonException($"{type.Name} is written as a list of {count} numbers.");
            return make(numbers);
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
        {
            Span<float> numbers = stackalloc float[4];
            take(value, numbers);
            writer.WriteStartArray();
            // The slice drops the slots that take did not fill: a Vec2 writes two numbers.
            foreach (var number in numbers[..count])
                writer.WriteNumberValue(number);
            writer.WriteEndArray();
        }
    }
}
