/*
 * Lookups with a fallback, and updates that combine a new value with a stored one, for any
 * IDictionary. The GetOrAdd methods write a missing value back, while the GetOrDefault methods
 * leave the dictionary as it is. A key that is stored with null counts as present throughout.
 */
namespace Morrowen.Utils.Runtime.Extensions;

public static partial class CollectionExtensions
{
    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key)
        where TValue : new()
    {
        if (!dictionary.TryGetValue(key, out var value))
            dictionary[key] = value = new TValue();
        return value;
    }

    /// <summary>
    /// The maker runs only for a missing key, and later calls get the value it made then.
    /// </summary>
    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, Func<TValue> maker)
    {
        if (!dictionary.TryGetValue(key, out var value))
            dictionary[key] = value = maker();
        return value;
    }

    /// <summary>
    /// A result equal to the type's default doesn't tell whether the key was there.
    /// </summary>
    public static TValue? GetOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) =>
        dictionary.TryGetValue(key, out var value) ? value : default;

    public static TValue GetOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue fallback) =>
        dictionary.TryGetValue(key, out var value) ? value : fallback;

    /// <summary>The factory's value for a missing key is not stored.</summary>
    public static TValue GetOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, Func<TValue> maker) =>
        dictionary.TryGetValue(key, out var value) ? value : maker();

    /// <summary>Combines the value with the stored one, if any, and returns what was stored before.</summary>
    public static TValue? AddOrCombine<TKey, TValue>(
        this IDictionary<TKey, TValue> dictionary,
        TKey key,
        TValue value,
        Func<TValue, TValue, TValue> combiner
    )
    {
        // The flag is needed because a stored default looks the same as a missing key.
        var known = dictionary.TryGetValue(key, out var stored);
        dictionary[key] = known ? combiner(stored!, value) : value;
        return stored;
    }

    /// <summary>
    /// With 5 stored, adding 3 stores 8 and returns 5; for a missing key it stores 3 and returns 0.
    /// </summary>
    public static int AddOrCombine<TKey>(this IDictionary<TKey, int> dictionary, TKey key, int value) =>
        dictionary.AddOrCombine(key, value, static (a, b) => a + b);

    public static float AddOrCombine<TKey>(this IDictionary<TKey, float> dictionary, TKey key, float value) =>
        dictionary.AddOrCombine(key, value, static (a, b) => a + b);
}
