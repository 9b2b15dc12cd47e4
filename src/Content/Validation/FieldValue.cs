using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Brightoak.Content.Validation;

/// <summary>One value somewhere in a message: a field's, or one entry of a list.</summary>
internal sealed record FieldValue(string Path, FieldDescriptor Field, object Value)
{
    /// <summary>The name of the message that has the field.</summary>
    public string Owner => Field.ContainingType.Name;

    /// <summary>Adds all values below a message, parents first. Fields at their default are left out; list entries never are.</summary>
    public static void Collect(IMessage message, string path, List<FieldValue> values)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            var content = field.Accessor.GetValue(message);
            if (IsUnset(content))
                continue;

            var place = path == "" ? field.Name : $"{path}.{field.Name}";
            if (content is IDictionary map)
                foreach (DictionaryEntry entry in map)
                    Add(new($"{place}[{entry.Key}]", field, entry.Value!), values);
            else if (content is IList list)
                for (var i = 0; i < list.Count; i++)
                    Add(new($"{place}[{i}]", field, list[i]!), values);
            else
                Add(new(place, field, content), values);
        }
    }

    public static bool IsUnset(object? value) =>
        value is null or "" or false or 0 or 0u or 0L or 0f or ICollection { Count: 0 } || (value is Enum id && Convert.ToInt32(id) == 0);

    private static void Add(FieldValue value, List<FieldValue> values)
    {
        values.Add(value);
        if (value.Value is IMessage child)
            Collect(child, value.Path, values);
    }
}
