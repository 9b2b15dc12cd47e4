using System.Globalization;
using System.Numerics;

namespace Morrowen;

/// <summary>Collects error messages about authored data.</summary>
public sealed class DataValidator
{
    private readonly List<string> _errors = new(10);

    public void Gt<T>(string varName, T a, T b)
        where T : IComparisonOperators<T, T, bool> => Check(a > b, varName, a, "<=", b);

    public void GtEq<T>(string varName, T a, T b)
        where T : IComparisonOperators<T, T, bool> => Check(a >= b, varName, a, "<", b);

    public void Lt<T>(string varName, T a, T b)
        where T : IComparisonOperators<T, T, bool> => Check(a < b, varName, a, ">=", b);

    public void LtEq<T>(string varName, T a, T b)
        where T : IComparisonOperators<T, T, bool> => Check(a <= b, varName, a, ">", b);

    /// <summary>The checker returns an element's error message, or null.</summary>
    public void Array<T>(string varName, IReadOnlyList<T> list, int minCount, int maxCount, Func<T, string?> elementChecker)
    {
        GtEq(varName + " count", list.Count, minCount);
        LtEq(varName + " count", list.Count, maxCount);
        for (var i = 0; i < list.Count; i++)
        {
            if (elementChecker(list[i]) is { Length: > 0 } error)
                _errors.Add($"{varName}[{i}] failed: {error}");
        }
    }

    public void ArrayUnique<T, TKey>(string varName, IReadOnlyList<T> list, Func<T, TKey> elementExtractor)
    {
        var seen = new HashSet<TKey>();
        for (var i = 0; i < list.Count; i++)
        {
            var key = elementExtractor(list[i]);
            if (!seen.Add(key))
                _errors.Add($"{varName}[{i}] contained duplicate element '{key}'");
        }
    }

    /// <summary>Null when all checks passed.</summary>
    public List<string>? GetErrors() => _errors.Count > 0 ? _errors : null;

    private void Check<T>(bool passed, string varName, T a, string relation, T b)
    {
        if (!passed)
            _errors.Add(string.Create(CultureInfo.InvariantCulture, $"{varName}, {a} {relation} {b}"));
    }
}
