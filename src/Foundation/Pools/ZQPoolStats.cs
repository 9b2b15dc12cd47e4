using System.Globalization;
using System.Text;

namespace Brightoak.ZelPooling;

/// <summary>How many instances each pool created, how many of them because it ran empty, and the peak number in use.</summary>
public sealed class ZQPoolStats
{
    private readonly Dictionary<string, float> _poolSizeDict = [],
        _poolMaxUsageDict = [],
        _poolExtensionDict = [];

    public void OnAssetLoaded(string id, int count) => _poolSizeDict[id] = _poolSizeDict.GetValueOrDefault(id) + count;

    public void OnAssetPoolExtended(string id, int count) => _poolExtensionDict[id] = _poolExtensionDict.GetValueOrDefault(id) + count;

    public void OnGetPooledAsset(string id, int totalUsage)
    {
        if (!_poolMaxUsageDict.TryGetValue(id, out var most) || totalUsage > most)
            _poolMaxUsageDict[id] = totalUsage;
    }

    public void Reset()
    {
        _poolSizeDict.Clear();
        _poolMaxUsageDict.Clear();
        _poolExtensionDict.Clear();
    }

    /// <summary>Keeps the greater of both values for each pool.</summary>
    public void CombineAsMax(ZQPoolStats other)
    {
        CombineDictAsMax(_poolSizeDict, other._poolSizeDict);
        CombineDictAsMax(_poolMaxUsageDict, other._poolMaxUsageDict);
        CombineDictAsMax(_poolExtensionDict, other._poolExtensionDict);
    }

    /// <summary>Takes the mean of both values for each pool, ignoring those of a pool that was not used.</summary>
    public void CombineAsZeroExcludingAverage(ZQPoolStats other)
    {
        CombineDictAsZeroExcludingAverage(_poolSizeDict, other._poolSizeDict);
        CombineDictAsZeroExcludingAverage(_poolMaxUsageDict, other._poolMaxUsageDict);
        CombineDictAsZeroExcludingAverage(_poolExtensionDict, other._poolExtensionDict);
    }

    public float GetTotalPoolSize() => _poolSizeDict.Values.Sum();

    public float GetTotalMaxUsage() => _poolMaxUsageDict.Values.Sum();

    public float GetTotalPoolExpansions() => _poolExtensionDict.Values.Sum();

    /// <summary>The ratio of instances that were never needed to those that were; not a number if none was used.</summary>
    public float GetPoolOversizeFraction() => (GetTotalPoolSize() - GetTotalMaxUsage()) / GetTotalMaxUsage();

    /// <summary>The fraction of instances that were created because a pool ran empty; NaN if there are no instances.</summary>
    public float GetExtendedPoolFraction() => GetTotalPoolExpansions() / GetTotalPoolSize();

    /// <summary>A header line, and a line for each pool that created instances.</summary>
    public string GetCsvDataDump()
    {
        var text = new StringBuilder("id,total_loaded,expansion_loaded,max_usage");
        foreach (var (id, size) in _poolSizeDict)
        {
            text.Append(
                CultureInfo.InvariantCulture,
                $"\n{id},{size},{_poolExtensionDict.GetValueOrDefault(id)},{_poolMaxUsageDict.GetValueOrDefault(id)}"
            );
        }
        return text.ToString();
    }

    private static void CombineDictAsMax(Dictionary<string, float> own, Dictionary<string, float> other)
    {
        foreach (var id in own.Keys.ToArray())
            own[id] = MathF.Max(own[id], other.GetValueOrDefault(id));
        foreach (var (id, value) in other)
            own.TryAdd(id, value);
    }

    private static void CombineDictAsZeroExcludingAverage(Dictionary<string, float> own, Dictionary<string, float> other)
    {
        foreach (var id in own.Keys.ToArray())
        {
            float a = MathF.Max(own[id], 0),
                b = MathF.Max(other.GetValueOrDefault(id), 0);
            own[id] = a > 0 && b > 0 ? (a + b) / 2 : a + b;
        }
        foreach (var (id, value) in other)
            own.TryAdd(id, value);
    }
}
