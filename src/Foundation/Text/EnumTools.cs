using System.Text;
using Morrowen.Utils.Runtime.Extensions;

namespace Morrowen.Utils.Runtime;

/// <summary>Finds values of enumerations and turns their names into texts.</summary>
public static class EnumTools
{
    /// <summary>One value for each declared name, the smallest first and negative ones last.</summary>
    public static T[] GetValues<T>()
        where T : struct, Enum => Enum.GetValues<T>();

    /// <summary>Finds a value by its name in any case. Blanks around the name and numbers are not understood.</summary>
    public static T Parse<T>(string? input, T def)
        where T : struct, Enum
    {
        if (string.IsNullOrEmpty(input))
            return def;
        var at = Array.FindIndex(Table<T>.Names, name => name.Equals(input, StringComparison.OrdinalIgnoreCase));
        return at < 0 ? def : Table<T>.Values[at];
    }

    public static T FromInt<T>(int value, T def)
        where T : struct, Enum
    {
        var at = Array.IndexOf(Table<T>.Numbers, value);
        return at < 0 ? def : Table<T>.Values[at];
    }

    /// <summary>The value as T, or T's default where T declares no such value.</summary>
    public static T Cast<T>(object value)
        where T : struct, Enum => Enum.IsDefined(typeof(T), value) && value is not string ? (T)value : default;

    /// <summary>The next value, or the first after the last. Meant for enums numbered from 0 without gaps.</summary>
    public static TEnum CycleOne<TEnum>(TEnum enumValue)
        where TEnum : struct, Enum
    {
        var next = enumValue.ToInt() + 1;
        return Table<TEnum>.Values[next < Table<TEnum>.Values.Length ? next : 0];
    }

    public static int CycleOne(int currentIndex, Type enumType) => currentIndex + 1 < Enum.GetNames(enumType).Length ? currentIndex + 1 : 0;

    /// <summary>DamagePercent becomes "Damage Percent".</summary>
    public static string PascalCaseToFormattedText<T>(T value)
        where T : struct, Enum => SplitName(value.ToString(), ' ');

    /// <summary>AttackBeltOfStrength becomes "Attack_Belt_Of_Strength", from which the keys of texts are made.</summary>
    public static string GetOriginalEnumName<T>(T value)
        where T : struct, Enum => SplitName(value.ToString(), '_');

    private static string SplitName(string name, char separator)
    {
        var split = new StringBuilder(name.Length + 8);
        foreach (var c in name)
        {
            if (split.Length > 0 && char.IsUpper(c))
                split.Append(separator);
            split.Append(c);
        }
        return split.ToString();
    }

    private static class Table<T>
        where T : struct, Enum
    {
        public static readonly T[] Values = Enum.GetValues<T>();
        public static readonly string[] Names = Enum.GetNames<T>();
        public static readonly long[] Numbers = Array.ConvertAll(Values, static value => Convert.ToInt64(value));
    }
}
