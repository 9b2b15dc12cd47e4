/*
 * Turns JSON text into objects by walking a Utf8JsonReader and setting members through reflection.
 * TryRead starts the walk; Read picks a branch by the target type and is called again for
 * elements, entries and members. When Read or one of its helpers is entered, the reader stands on
 * the first token of a value, and on return it stands on the last one, so the loops can simply
 * read on. Errors are thrown as exceptions, which TryRead turns into false. The member tables are
 * static and shared by the strict and the lenient reader, as they depend on the type alone.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brightoak.Engine;

/// <summary>
/// Reads JSON as the serializer would, but through reflection: for the serializer the runtime compiles thousands of generic methods at each
/// start, a few for every type of a field. Whatever is wrong or unusual makes this reader give up, since only the serializer names the line.
/// </summary>
internal sealed class JsonObjectReader(JsonSerializerOptions options)
{
    private sealed record Member(int Index, Type Type, Action<object, object?> Set);

    /// <summary>Null for types that are left to the serializer.</summary>
    private static readonly ConcurrentDictionary<Type, Dictionary<string, Member>?> s_members = new();

    private readonly bool _isStrict = options.UnmappedMemberHandling == JsonUnmappedMemberHandling.Disallow;

    public bool TryRead<T>(string text, [NotNullWhen(true)] out T? value)
    {
        // The listed exceptions mean giving up: GetInt32 on 1.5 throws FormatException, GetString
        // on a number InvalidOperationException, an int as dictionary key NotSupportedException.
        // Other exceptions reach the caller.
        try
        {
            var reader = new Utf8JsonReader(
                Encoding.UTF8.GetBytes(text),
                new JsonReaderOptions { CommentHandling = options.ReadCommentHandling, AllowTrailingCommas = options.AllowTrailingCommas }
            );
            reader.Read();
            value = (T?)Read(ref reader, typeof(T));
            // A top-level null counts as a failure, as does anything after the value.
            return value is not null && !reader.Read();
        }
        catch (Exception exception)
            when (exception
                    is JsonException
                        or FormatException
                        or ArgumentException
                        or InvalidOperationException
                        or InvalidCastException
                        or NotSupportedException
                        or MissingMethodException
            )
        {
            value = default;
            return false;
        }
    }

    private object? Read(ref Utf8JsonReader reader, Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } underlying)
            return reader.TokenType == JsonTokenType.Null ? null : Read(ref reader, underlying);
        // A null for an int or another value type is an error; a reference type takes it, so a key
        // with null overwrites the member's default.
        if (reader.TokenType == JsonTokenType.Null)
            return type.IsValueType ? throw new JsonException() : null;
        if (type.IsEnum)
            return ReadEnum(ref reader, type);
        if (type == typeof(string))
            return reader.GetString();
        if (type == typeof(int))
            return reader.GetInt32();
        if (type == typeof(bool))
            return reader.GetBoolean();
        // "Infinity" is a string.
        if (type == typeof(float) && reader.TokenType == JsonTokenType.Number)
            return reader.GetSingle();
        if (type.IsArray)
            return ReadArray(ref reader, type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return ReadItems(ref reader, type.GetGenericArguments()[0], (IList)Activator.CreateInstance(type)!);
        if (
            type.IsGenericType
            && type.GetGenericTypeDefinition() == typeof(Dictionary<,>)
            && type.GetGenericArguments() is [var key, var item]
        )
            return ReadDictionary(ref reader, key, item, (IDictionary)Activator.CreateInstance(type)!);
        // Types without a branch above, such as long, land here too. They are no classes, so
        // FindMembers returns null and the serializer reads them from the same reader, as it does
        // a float that is written as a string.
        return s_members.GetOrAdd(type, FindMembers) is { } members
            ? ReadObject(ref reader, type, members)
            : JsonSerializer.Deserialize(ref reader, type, options);
    }

    private object ReadObject(ref Utf8JsonReader reader, Type type, Dictionary<string, Member> members)
    {
        Expect(ref reader, JsonTokenType.StartObject);
        // The constructor runs first, so a member without a key keeps its default.
        var made = Activator.CreateInstance(type)!;
        Span<bool> seen = stackalloc bool[members.Count];
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            reader.Read();
            if (!members.TryGetValue(name, out var member))
            {
                if (_isStrict)
                    throw new JsonException();
                // Skip jumps over a nested object or array as a whole and leaves a simple value
                // where it is; the loop then reads the next key.
                reader.Skip();
                continue;
            }
            // Strict reading refuses a repeated key. Lenient reading lets the last one win: {"a":
            // 1, "a": 2} leaves 2.
            if (seen[member.Index] && _isStrict)
                throw new JsonException();
            seen[member.Index] = true;
            member.Set(made, Read(ref reader, member.Type));
        }
        return made;
    }

    private Array ReadArray(ref Utf8JsonReader reader, Type item)
    {
        // The length is unknown until the list ends, so the items are gathered first. CopyTo then
        // unboxes them into the typed array.
        var items = ReadItems(ref reader, item, new ArrayList());
        var array = Array.CreateInstance(item, items.Count);
        items.CopyTo(array, 0);
        return array;
    }

    private IList ReadItems(ref Utf8JsonReader reader, Type item, IList into)
    {
        Expect(ref reader, JsonTokenType.StartArray);
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            into.Add(Read(ref reader, item));
        return into;
    }

    private IDictionary ReadDictionary(ref Utf8JsonReader reader, Type key, Type item, IDictionary into)
    {
        Expect(ref reader, JsonTokenType.StartObject);
        while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
        {
            var name = reader.GetString()!;
            // Keys are strings or enum names. Two enum names with the same value make the same
            // entry, so strict reading counts them as duplicates.
            object entry =
                key == typeof(string) ? name
                : key.IsEnum ? Named(name, key)
                : throw new NotSupportedException();
            reader.Read();
            if (into.Contains(entry) && _isStrict)
                throw new JsonException();
            into[entry] = Read(ref reader, item);
        }
        return into;
    }

    /// <inheritdoc cref="ExactEnumConverter"/>
    private static object ReadEnum(ref Utf8JsonReader reader, Type type)
    {
        if (reader.TokenType == JsonTokenType.Number)
            return Enum.ToObject(type, reader.GetInt64());
        if (reader.TokenType == JsonTokenType.String)
            return Named(reader.GetString()!, type);
        Expect(ref reader, JsonTokenType.StartArray);
        long flags = 0;
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            flags |= Convert.ToInt64(ReadEnum(ref reader, type));
        return Enum.ToObject(type, flags);
    }

    /// <summary>
    /// The exception carries no text, because TryRead drops it.
    /// </summary>
    private static object Named(string name, Type type) =>
        ExactEnumConverter.IsName(name) && Enum.TryParse(type, name, false, out var value) ? value : throw new JsonException();

    private static void Expect(ref Utf8JsonReader reader, JsonTokenType token)
    {
        if (reader.TokenType != token)
            throw new JsonException();
    }

    /// <summary>Describes an object that consists of its public fields and properties. Anything else needs the serializer.</summary>
    private static Dictionary<string, Member>? FindMembers(Type type)
    {
        // These types need more than setting members: attributes, collections, or construction
        // with arguments. The null is cached too, so later reads of the type skip this check.
        if (
            type is not { IsClass: true, IsAbstract: false }
            || type.IsDefined(typeof(JsonAttribute), true)
            || typeof(IEnumerable).IsAssignableFrom(type)
            || type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true
            || type.GetConstructor(Type.EmptyTypes) is null
        )
            return null;

        var members = new Dictionary<string, Member>();
        foreach (var member in type.GetMembers(BindingFlags.Instance | BindingFlags.Public))
        {
            if (member.GetCustomAttribute<JsonAttribute>() is { } attribute)
            {
                // An ignored member is left out of the table, so its key counts as unknown.
                // Another JSON attribute or condition hands the whole type to the serializer.
                if (attribute is JsonIgnoreAttribute { Condition: JsonIgnoreCondition.Always })
                    continue;
                return null;
            }
            // Readonly fields, indexers and properties without a public setter are left out. Count
            // is read before the Add, which numbers the members 0, 1, 2 without gaps, as the seen
            // list of ReadObject needs.
            if (member is FieldInfo { IsInitOnly: false } field)
                members.Add(field.Name, new Member(members.Count, field.FieldType, field.SetValue));
            else if (member is PropertyInfo { SetMethod.IsPublic: true } property && property.GetIndexParameters().Length == 0)
                members.Add(property.Name, new Member(members.Count, property.PropertyType, property.SetValue));
        }
        return members;
    }
}
