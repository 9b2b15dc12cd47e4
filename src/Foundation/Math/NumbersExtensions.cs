/*
 * Counts the set bits of an unsigned integer: 11 gives 3.
 */
using System.Numerics;

namespace Morrowen.Utils.Runtime.Extensions;

public static class NumbersExtensions
{
    public static int CountBits(this uint v) => BitOperations.PopCount(v);
}
