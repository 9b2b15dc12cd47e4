using System.Security.Cryptography;
using System.Text;

namespace Brightoak.Server.Tests;

/// <summary>Starts over with each step of a story, so that one more draw in one step changes nothing in the others.</summary>
internal sealed class StepRandom : Random
{
    private Random _draws = new(0);

    /// <param name="step">The same name gives the same draws.</param>
    public void Begin(string step) => _draws = new(BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(step))));

    public override int Next() => _draws.Next();

    public override int Next(int maxValue) => _draws.Next(maxValue);

    public override int Next(int minValue, int maxValue) => _draws.Next(minValue, maxValue);

    public override float NextSingle() => _draws.NextSingle();
}
