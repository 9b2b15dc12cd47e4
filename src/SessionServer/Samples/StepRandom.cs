using System.Security.Cryptography;
using System.Text;

namespace Brightoak.Server;

/// <summary>Keeps samples and tests as they are when content grows: one more draw, or a longer list to pick from, changes little.</summary>
internal sealed class StepRandom : Random
{
    private Random _draws = new(0);

    /// <summary>Starts over, so that more draws in one step change nothing in the next. The same name gives the same draws.</summary>
    public void Begin(string step) => _draws = new(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(step))));

    public override int Next() => _draws.Next();

    /// <summary>
    /// A jump consistent hash: if the limit grows, the result stays the same or becomes one of the new numbers. So a list that has grown at
    /// its end gives the same pick, or one of the new entries.
    /// </summary>
    public override int Next(int maxValue)
    {
        var key = (ulong)_draws.NextInt64();
        var (result, next) = (0L, 0L);
        while (next < maxValue)
        {
            result = next;
            key = key * 2862933555777941757 + 1;
            next = (long)((result + 1) * ((1L << 31) / (double)((key >> 33) + 1)));
        }
        return (int)result;
    }

    public override int Next(int minValue, int maxValue) => minValue + Next(maxValue - minValue);

    public override float NextSingle() => _draws.NextSingle();
}
