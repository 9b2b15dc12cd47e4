namespace Brightoak.Content.Sound;

/// <summary>Notes as MIDI numbers (60 is middle C), and chords as intervals above their root.</summary>
internal static class Pitch
{
    private const string Letters = "c d ef g a b";

    private static readonly Dictionary<string, int[]> s_chords = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["sus4"] = [0, 5, 7],
        ["sus2"] = [0, 2, 7],
        ["dim"] = [0, 3, 6],
        ["5"] = [0, 7, 12],
        ["add9"] = [0, 2, 4, 7],
        ["6"] = [0, 4, 7, 9],
    };

    public static float Hz(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    /// <summary>Reads "c4", "f#5" or "bb3"; -1 when it is no note.</summary>
    public static int Note(string text)
    {
        var at = 1;
        var tone = Tone(text, ref at);
        return tone >= 0 && at == text.Length - 1 && char.IsAsciiDigit(text[at]) ? tone + 12 * (text[at] - '0' + 1) : -1;
    }

    /// <summary>Reads "Am7" or "C/E": the steps of the chord from its root up, and the bass below it.</summary>
    public static (int Root, int[] Steps, int Bass)? Chord(string text)
    {
        var parts = text.Split('/');
        var at = 1;
        var root = Tone(parts[0].ToLowerInvariant(), ref at);
        if (root < 0 || !s_chords.TryGetValue(parts[0][at..], out var steps))
            return null;
        var bassAt = 1;
        var bass = parts.Length > 1 ? Tone(parts[1].ToLowerInvariant(), ref bassAt) : root;
        return bass < 0 ? null : (root, steps, bass);
    }

    private static int Tone(string text, ref int at)
    {
        var tone = text.Length == 0 ? -1 : Letters.IndexOf(text[0], StringComparison.Ordinal);
        if (tone < 0 || text[0] == ' ')
            return -1;
        if (text.Length > 1 && text[1] is '#' or 'b')
        {
            at = 2;
            tone += text[1] == '#' ? 1 : -1;
        }
        return (tone + 12) % 12;
    }
}
