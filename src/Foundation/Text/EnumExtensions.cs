using System.Runtime.CompilerServices;

namespace Morrowen.Utils.Runtime.Extensions;

public static class EnumExtensions
{
    /// <summary>The value's number; one outside the range of an int is an error.</summary>
    public static int ToInt<T>(this T enVal)
        where T : struct, Enum => typeof(T).GetEnumUnderlyingType() == typeof(int) ? Unsafe.BitCast<T, int>(enVal) : Convert.ToInt32(enVal);

    public static string ToNumberString<T>(this T enVal)
        where T : struct, Enum => enVal.ToString("D");

    /// <summary>The declared name, or null where the number has no name.</summary>
    public static string? ValueName<T>(this T enVal)
        where T : struct, Enum => Enum.GetName(enVal);
}
