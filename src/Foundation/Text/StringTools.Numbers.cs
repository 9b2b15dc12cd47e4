using System.Globalization;

/// <summary>Numbers as text without allocation: the shared buffer holds a result until the next call.</summary>
public static partial class StringTools
{
    private const int SignificantDigits = 7;
    private const float FirstTooLarge = 9223372036854775808f;

    private static readonly char[] _charCache = new char[32];
    private static readonly string _overflow = "Ovf",
        _nan = "NaN",
        _posInf = "+Inf",
        _negInf = "-Inf";

    public static (char[] Buffer, int Length) IntegerToSharedCharArray(long n) => (_charCache, IntegerToString(n, _charCache, 0));

    public static (char[] Buffer, int Length) FloatToSharedCharArray(float n, int decimalPlaces, int alignRight) =>
        (_charCache, FloatToString(n, decimalPlaces, alignRight, _charCache, 0, false));

    public static string IntegerToNewString(long n) => new(_charCache, 0, IntegerToString(n, _charCache, 0));

    public static string FloatToNewString(float n, int decimalPlaces, int alignRight) =>
        new(_charCache, 0, FloatToString(n, decimalPlaces, alignRight, _charCache, 0, false));

    /// <summary>Writes the number into the array and returns how many characters it took.</summary>
    public static int IntegerToString(long n, char[] dest, int startIndex)
    {
        CheckDestination(dest, startIndex);
        return n.TryFormat(dest.AsSpan(startIndex), out var written, default, NumberFormatInfo.InvariantInfo) ? written : throw TooSmall();
    }

    /// <summary>
    /// Writes at most seven significant digits into the array and returns how many characters belong to the result. A positive number of
    /// decimals is a maximum, 0 shows no decimals, and a negative one shows as many as needed. With <paramref name="decimalAt"/> above 0
    /// the point falls on that index of the array.
    /// </summary>
    public static int FloatToString(
        float input,
        int decimalPlaces,
        int decimalAt,
        char[] dest,
        int startIndex,
        bool allocatingFallbackForLargeValues
    )
    {
        CheckDestination(dest, startIndex);
        if (float.IsNaN(input))
            return WriteWord(_nan, dest, startIndex);
        if (float.IsInfinity(input))
            return WriteWord(input < 0 ? _negInf : _posInf, dest, startIndex);
        if (MathF.Abs(input) >= FirstTooLarge)
        {
            if (!allocatingFallbackForLargeValues)
                return WriteWord(_overflow, dest, startIndex);
            var fits = input.TryFormat(dest.AsSpan(startIndex), out var length, default, NumberFormatInfo.InvariantInfo);
            return fits ? length : throw TooSmall();
        }

        // The conversion rounds to seven significant digits.
        var value = (decimal)input;
        var whole = (long)value;
        var point = startIndex + WriteWhole(whole, input < 0, dest, startIndex);
        var digitsLeft = SignificantDigits - (whole == 0 ? 0 : point - startIndex - (whole < 0 ? 1 : 0));
        if (decimalAt > point)
        {
            AlignRight(dest, startIndex, point, decimalAt);
            point = decimalAt;
        }

        var rest = Math.Abs(value - whole);
        if (decimalPlaces == 0 || (decimalPlaces < 0 && rest == 0))
            return point - startIndex;
        Put(dest, point, '.');
        return digitsLeft < 1 ? point - startIndex : WriteFraction(rest, decimalPlaces, digitsLeft, dest, point) - startIndex;
    }

    private static int WriteWhole(long whole, bool negative, char[] dest, int startIndex)
    {
        if (whole != 0 || !negative)
            return IntegerToString(whole, dest, startIndex);
        if (dest.Length - startIndex < 2)
            throw TooSmall();
        dest[startIndex] = '-';
        dest[startIndex + 1] = '0';
        return 2;
    }

    private static void AlignRight(char[] dest, int start, int end, int newEnd)
    {
        if (newEnd > dest.Length)
            throw TooSmall();
        var newStart = newEnd - (end - start);
        Array.Copy(dest, start, dest, newStart, end - start);
        Array.Fill(dest, ' ', start, newStart - start);
    }

    /// <summary>Returns where the result ends. The last digit is rounded, but never carries into the one before it.</summary>
    private static int WriteFraction(decimal rest, int decimalPlaces, int digitsLeft, char[] dest, int point)
    {
        var last = decimalPlaces > 0 ? Math.Min(decimalPlaces, digitsLeft) - 1 : digitsLeft - 1;
        var end = point;
        for (var i = 0; i <= last && (i == 0 || rest != 0); i++)
        {
            rest *= 10;
            var digit = (int)rest;
            rest -= digit;
            if (i == last && rest > 0.5m && digit < 9)
                digit++;
            Put(dest, point + 1 + i, (char)('0' + digit));
            if (digit != 0 || i < decimalPlaces)
                end = point + 2 + i;
        }
        return end;
    }

    private static int WriteWord(string word, char[] dest, int startIndex)
    {
        var length = Math.Min(word.Length, dest.Length - startIndex);
        word.CopyTo(0, dest, startIndex, length);
        return length;
    }

    private static void Put(char[] dest, int at, char c)
    {
        if (at >= dest.Length)
            throw TooSmall();
        dest[at] = c;
    }

    private static void CheckDestination(char[] dest, int startIndex)
    {
        if (dest is null)
            throw new ArgumentNullException(nameof(dest), "destination array is null");
        if (startIndex < 0 || startIndex >= dest.Length)
            throw new ArgumentOutOfRangeException(nameof(startIndex), startIndex, "startIndex is out of bounds");
    }

    private static ArgumentException TooSmall() => new("destination array is not large enough", "dest");
}
