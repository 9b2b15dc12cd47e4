public static class DevRandom
{
    /// <summary>Draws without putting back, until there are enough or none is left.</summary>
    public static List<T> Draw<T>(IEnumerable<T> candidates, int count)
    {
        List<T> left = [.. candidates],
            drawn = [];
        while (drawn.Count < count && left.Count > 0)
        {
            var index = Rng.Range(0, left.Count);
            drawn.Add(left[index]);
            left.RemoveAt(index);
        }
        return drawn;
    }
}
