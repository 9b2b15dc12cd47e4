using System.Text;

namespace Brightoak.Engine;

/// <summary>Prepares text that is read from right to left for labels.</summary>
public static class RtlShaper
{
    /// <summary>Whether any character belongs to a script that runs from right to left.</summary>
    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
        {
            if (c is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC')
                return true;
        }
        return false;
    }

    /// <summary>
    /// Appends the text from its last character to its first. Reversing the buffer again gives the reading order with all tags intact,
    /// which is what a label with <see cref="Label.RightToLeft"/> lays out; it joins letters itself.
    /// </summary>
    public static void Fix(ReadOnlySpan<char> text, StringBuilder into)
    {
        for (var i = text.Length - 1; i >= 0; i--)
            into.Append(text[i]);
    }
}
