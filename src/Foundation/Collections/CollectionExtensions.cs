/*
 * Helpers that resize, search, pick from, slice and compare lists and arrays without keeping state
 * of their own. List methods change the list they are given, while slicing and concatenating build
 * new arrays. Apart from InBounds and At, access by index leaves a bad index to the collection's
 * own exception. CompareRange gets both of its results from Unmatched, and the byte array methods
 * rest on span comparison.
 */
namespace Morrowen.Utils.Runtime.Extensions;

/// <summary>Small operations on lists, arrays and byte arrays. Random picks draw from the engine's generator.</summary>
public static partial class CollectionExtensions
{
    /// <summary>Grows the list, never shrinks it. New elements come from the factory, or are defaults.</summary>
    public static void EnsureSize<T>(this IList<T> list, int newSize, Func<int, T>? maker = null)
    {
        // The count is read anew for each element, so growing from 2 to 4 calls the maker with 2
        // and then 3.
        while (list.Count < newSize)
            list.Add(maker is null ? default! : maker(list.Count));
    }

    public static void EnsureSize<T>(ref T[] array, int newSize, Func<int, T>? maker = null)
    {
        var oldSize = array.Length;
        if (oldSize >= newSize)
            return;
        // Resizing allocates another array, hence the ref parameter; other references to the old
        // array don't see the growth.
        Array.Resize(ref array, newSize);
        if (maker is null)
            return;
        for (var i = oldSize; i < newSize; i++)
            array[i] = maker(i);
    }

    /// <summary>
    /// Each slot gets the same value, so with a reference type they all share one object.
    /// </summary>
    public static List<T> ListOfSize<T>(int size, T value)
    {
        var list = new List<T>(size);
        for (var i = 0; i < size; i++)
            list.Add(value);
        return list;
    }

    /// <summary>Swap-remove: the last element fills the gap, in constant time.</summary>
    public static void RemoveAtByMovingLast<T>(this IList<T> list, int index)
    {
        var last = list.Count - 1;
        // Order is lost: removing index 1 from a, b, c, d leaves a, d, c. A loop that runs
        // forwards must look at the same index again.
        list[index] = list[last];
        list.RemoveAt(last);
    }

    public static void RemoveAllButIndex<T>(this List<T> list, int index)
    {
        // The kept element moves to the front before the rest goes; a bad index throws here, with
        // the list still untouched.
        list[0] = list[index];
        list.RemoveRange(1, list.Count - 1);
    }

    public static T RemoveLast<T>(this List<T> list)
    {
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    /// <summary>
    /// An n above the count makes the start negative, which throws and removes nothing.
    /// </summary>
    public static void RemoveLastN<T>(this List<T> list, int n) => list.RemoveRange(list.Count - n, n);

    public static void Push<T>(this IList<T> list, T item) => list.Add(item);

    /// <summary>
    /// Together with Push this treats the list's end as the top of a stack.
    /// </summary>
    public static T Pop<T>(this IList<T> list)
    {
        if (list.Count == 0)
            throw new InvalidOperationException("list is empty");
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    public static T First<T>(this List<T> list) => list[0];

    public static T First<T>(this T[] array) => array[0];

    public static T Last<T>(this List<T> list) => list[^1];

    public static T Last<T>(this T[] array) => array[^1];

    public static bool InBounds<T>(this IReadOnlyList<T>? list, int index) => list is not null && index >= 0 && index < list.Count;

    /// <summary>
    /// The list can't be null where it is indexed, since InBounds is false for null.
    /// </summary>
    public static T At<T>(this IReadOnlyList<T>? list, int index, T fallback) => list.InBounds(index) ? list![index] : fallback;

    /// <summary>
    /// Without a predicate each element counts.
    /// </summary>
    public static int Count<T>(this IReadOnlyList<T> list, Func<T, bool>? predicate)
    {
        var count = 0;
        for (var i = 0; i < list.Count; i++)
        {
            if (predicate is null || predicate(list[i]))
                count++;
        }
        return count;
    }

    public static T GetRandom<T>(this IReadOnlyList<T> list) => list[Rng.Range(0, list.Count)];

    /// <summary>Picks an element with a probability proportional to its weight; the default if all weights are zero.</summary>
    public static T GetRandomFromWeightedList<T>(this IReadOnlyList<T> list, Func<T, int> weight, T defaultValue)
    {
        // The weights are asked for twice, here and in the pick below, so the function must give
        // the same answer both times.
        var sum = 0;
        for (var i = 0; i < list.Count; i++)
            sum += weight(list[i]);
        if (sum < 1)
            return defaultValue;

        var left = Rng.Range(0, sum);
        for (var i = 0; i < list.Count; i++)
        {
            var own = weight(list[i]);
            // For weights 1, 3 and 2, a draw of 4 passes the first (3 left) and the second (0
            // left) and picks the third. An element of weight 0 is never picked, as left is not
            // below 0.
            if (left < own)
                return list[i];
            left -= own;
        }
        return defaultValue;
    }

    /// <summary>Copies the elements from one index (inclusive) to another (exclusive); negative indexes count from the end.</summary>
    public static T[] Slice<T>(this T[] array, int from, int to)
    {
        // In an array of 5, from 1 to -1 becomes 1 to 4 and copies three elements. Zero always
        // means the start, so a slice up to the end needs the array's length.
        if (from < 0)
            from += array.Length;
        if (to < 0)
            to += array.Length;
        if (to < from)
            throw new OverflowException($"A slice cannot run from {from} to {to}");
        var slice = new T[to - from];
        Array.Copy(array, from, slice, 0, slice.Length);
        return slice;
    }

    /// <summary>The array with one more item.</summary>
    public static T[] Concat<T>(this T[] array, T item) => [.. array, item];

    public static T[] ConcatAll<T>(this T[] array, T[] other) => [.. array, .. other];

    /// <summary>Reports the added and the removed elements. The comparison gets the element in question first.</summary>
    public static void CompareRange<T>(
        this IReadOnlyList<T> oldItems,
        IReadOnlyList<T> newItems,
        out List<T> added,
        out List<T> removed,
        Func<T, T, bool> match
    )
    {
        // An element counts as known if it matches any on the other side, so a second copy of an
        // old item isn't reported as added. Each call compares up to every pair.
        added = Unmatched(newItems, oldItems, match);
        removed = Unmatched(oldItems, newItems, match);
    }

    /// <summary>Compares unsigned bytes lexicographically and returns -1, 0 or 1; a null array comes first.</summary>
    public static int Compare(this byte[]? a, byte[]? b)
    {
        if (a is null || b is null)
            return (a is null ? 0 : 1) - (b is null ? 0 : 1);
        // SequenceCompareTo promises only a sign, which is reduced to -1, 0 or 1 here. Where one
        // array begins with the whole of the other, the shorter comes first.
        return Math.Sign(a.AsSpan().SequenceCompareTo(b));
    }

    public static int Compare(this byte[]? a, int aOffset, byte[]? b, int bOffset, int length)
    {
        if (a is null)
            throw new ArgumentOutOfRangeException(nameof(a));
        if (b is null)
            throw new ArgumentOutOfRangeException(nameof(b));
        // Subtracting the length avoids the overflow that adding it to a large offset could cause.
        // A length of zero is refused as well.
        if (length < 1 || aOffset < 0 || aOffset > a.Length - length)
            throw new ArgumentOutOfRangeException(nameof(aOffset));
        if (bOffset < 0 || bOffset > b.Length - length)
            throw new ArgumentOutOfRangeException(nameof(bOffset));
        return Math.Sign(a.AsSpan(aOffset, length).SequenceCompareTo(b.AsSpan(bOffset, length)));
    }

    /// <summary>
    /// With a null on either side the reference comparison is true only if both are null.
    /// </summary>
    public static bool IsEqual(this byte[]? a, byte[]? b) => a is null || b is null ? a == b : a.AsSpan().SequenceEqual(b);

    private static List<T> Unmatched<T>(IReadOnlyList<T> items, IReadOnlyList<T> others, Func<T, T, bool> match)
    {
        var unmatched = new List<T>();
        for (var i = 0; i < items.Count; i++)
        {
            var at = 0;
            while (at < others.Count && !match(items[i], others[at]))
                at++;
            // The search ran through all others without a match; with no others, each item ends up
            // here.
            if (at == others.Count)
                unmatched.Add(items[i]);
        }
        return unmatched;
    }
}
