using Google.Protobuf.Collections;

namespace Brightoak.Server;

internal static class Lists
{
    public static void RemoveAll<T>(this RepeatedField<T> list, Func<T, bool> matches)
    {
        for (var i = list.Count - 1; i >= 0; i--)
            if (matches(list[i]))
                list.RemoveAt(i);
    }

    /// <summary>Returns the entry at an index; the last entry serves for all further ones.</summary>
    public static T? OrLast<T>(this IReadOnlyList<T> list, int index) => list.Count == 0 ? default : list[Math.Min(index, list.Count - 1)];

    public static T Pick<T>(this Random random, IReadOnlyList<T> list) => list[random.Next(list.Count)];

    /// <summary>Both ends can be drawn.</summary>
    public static int Between(this Random random, int min, int max) => random.Next(min, Math.Max(min, max) + 1);
}
