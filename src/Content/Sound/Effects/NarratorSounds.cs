namespace Brightoak.Content.Sound;

/// <summary>A murmur without words that reads a story's page. Each story has a narrator of its own.</summary>
internal static class NarratorSounds
{
    private const int Sentences = 2;

    private static readonly Vowel[] s_vowels = [Vowel.O, Vowel.U, Vowel.Uh, Vowel.A, Vowel.E];

    public static float Make(Foley s, string story)
    {
        // Steps of these lengths spread the stories evenly, so that no two narrators are alike.
        var number = Enum.TryParse<Proto.StoryId>(story, out var id) ? (int)id : 0;
        float age = Spread(number, 0.618034f),
            manner = Spread(number, 0.754878f);
        var size = 0.82f + 0.52f * age;
        var hz = 235 - 145 * age;
        float breath = 0.1f + 0.35f * manner,
            rough = 0.25f * Spread(number, 0.569840f),
            pace = 0.15f + 0.09f * manner,
            lilt = 1.22f - 0.15f * manner;

        var at = 0f;
        for (var sentence = 0; sentence < Sentences; sentence++)
        {
            var syllables = (int)s.Range(6, 11);
            var last = s_vowels[0];
            for (var i = 0; i < syllables; i++)
            {
                // The voice sinks towards the end of a sentence, and its last syllable is drawn out.
                var fall = 1.1f - 0.25f * i / syllables;
                var stress = i % 3 == 1;
                var length = pace * (i == syllables - 1 ? 1.9f : s.Range(0.8f, 1.2f));
                var pitch = hz * fall * s.Range(0.97f, 1.03f);
                var next = s_vowels[(int)s.Range(0, s_vowels.Length - 0.01f)];
                s.Voice(
                    at,
                    length * 1.25f,
                    (pitch, pitch * (stress ? lilt : 1.02f), pitch * 0.95f),
                    last,
                    next,
                    size,
                    rough,
                    breath,
                    stress ? 1 : 0.7f
                );
                if (s.Range(0, 1) > 0.6f)
                    s.Burst(at, 2400, 1500, 0.014f, 0.12f, 0.8f, 0.012f);
                last = next;
                at += length;
            }
            at += s.Range(0.35f, 0.55f);
        }
        s.Room(0.12f, 0.35f);
        return -21;
    }

    private static float Spread(int number, float step) => number * step % 1;
}
