/// <summary>Looks names up in lists that are sorted ordinally.</summary>
internal static class SortedNames
{
    /// <summary>The index, or -1.</summary>
    public static int Find<T>(T[]? items, string? name, Func<T, string> nameOf)
    {
        int low = 0,
            high = (items?.Length ?? 0) - 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            var order = string.CompareOrdinal(nameOf(items![middle]), name);
            if (order == 0)
                return middle;
            if (order < 0)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return -1;
    }
}
