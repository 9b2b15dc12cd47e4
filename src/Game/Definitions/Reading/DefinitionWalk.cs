/*
 * Lists a definition and its nested definitions by reflection, so that checks need not know where
 * each type can occur. Visit calls itself for array items and public fields, adding each object
 * before its contents. Definitions must not refer back to themselves, or the recursion would not
 * end.
 */
using System.Reflection;

/// <summary>Finds everything that a definition holds.</summary>
internal static class DefinitionWalk
{
    /// <summary>The definition itself and all within it, each with its path: "Def.Actions[1].Charge".</summary>
    public static List<(string Path, object Value)> Everything(string path, object definition)
    {
        var found = new List<(string, object)>();
        Visit(path, definition, found);
        return found;
    }

    private static void Visit(string path, object value, List<(string, object)> found)
    {
        // The array itself is not listed, only its items. Null items are skipped, yet the others
        // keep their true index.
        if (value is Array items)
        {
            for (var i = 0; i < items.Length; i++)
            {
                if (items.GetValue(i) is { } item)
                    Visit($"{path}[{i}]", item, found);
            }
            return;
        }

        found.Add((path, value));
        foreach (var field in value.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (IsDefinition(field.FieldType) && field.GetValue(value) is { } inner)
                Visit(path.Length == 0 ? field.Name : $"{path}.{field.Name}", inner, found);
        }
    }

    private static bool IsDefinition(Type type)
    {
        // Only this assembly's own types and arrays of them are followed; strings, numbers and
        // lists such as List<T> are not.
        var single = type.IsArray ? type.GetElementType()! : type;
        return single.Assembly == typeof(DefinitionWalk).Assembly && !single.IsEnum;
    }
}
