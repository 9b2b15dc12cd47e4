namespace Brightoak.Rules;

/// <summary>List lookups that allocate nothing, because screens ask some rules every frame.</summary>
public static class ListLookups
{
    public static T? FindBy<T, TKey>(this IReadOnlyList<T>? list, Func<T, TKey> keyOf, TKey key)
        where T : class
    {
        for (var i = 0; i < list?.Count; i++)
            if (EqualityComparer<TKey>.Default.Equals(keyOf(list[i]), key))
                return list[i];
        return null;
    }

    public static T? At<T>(this IReadOnlyList<T>? list, int index)
        where T : class => index >= 0 && index < list?.Count ? list[index] : null;

    /// <summary>Returns the entry nearest to an index, or <paramref name="whenEmpty"/> if there is none.</summary>
    public static T Clamped<T>(this IReadOnlyList<T> list, int index, T whenEmpty) =>
        list.Count == 0 ? whenEmpty : list[Math.Clamp(index, 0, list.Count - 1)];

    /// <summary>Tests a range that may be absent or lack a bound; such a range contains no time.</summary>
    public static bool Holds(this TimeRange? range, long time) => range is { From: not null, To: not null } && range.IsInRange(time);
}
