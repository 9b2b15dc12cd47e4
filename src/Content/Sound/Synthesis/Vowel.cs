namespace Brightoak.Content.Sound;

/// <summary>A vowel's formants, in Hz for an adult.</summary>
internal readonly record struct Vowel(float First, float Second, float Third)
{
    public static readonly Vowel A = new(780, 1220, 2600),
        E = new(500, 1850, 2600),
        I = new(320, 2250, 3000),
        O = new(480, 860, 2450),
        U = new(340, 700, 2350),
        Uh = new(620, 1180, 2500);

    public static Vowel Mix(Vowel a, Vowel b, float share) =>
        new(a.First + (b.First - a.First) * share, a.Second + (b.Second - a.Second) * share, a.Third + (b.Third - a.Third) * share);
}
