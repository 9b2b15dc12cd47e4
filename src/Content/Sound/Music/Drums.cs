namespace Brightoak.Content.Sound;

/// <summary>What is beaten and shaken in songs. Each is made once and then laid into the song wherever it sounds.</summary>
internal static class Drums
{
    public static bool Has(string name) => name is "drum" or "taiko" or "shaker" or "tambourine" or "block" or "snare" or "cymbal" or "anvil" or "bells";

    public static (float[] Samples, float Pan, float Room) Make(string name)
    {
        var hit = new Foley(name);
        var (loudness, pan, room) = (-24f, 0f, 0.15f);
        switch (name)
        {
            case "drum":
                hit.Tone(0, 92, 0.11f, 1, Timbre.Pure, 0.002f, 0.7f, 0.04f).Burst(0, 900, 350, 0.025f, 0.35f);
                loudness = -19;
                break;
            case "taiko":
                hit.Tone(0, 74, 0.22f, 1, Timbre.Pure, 0.002f, 0.68f, 0.06f).Tone(0, 131, 0.09f, 0.4f, Timbre.Pure, 0.002f, 0.8f).Burst(0, 500, 180, 0.05f, 0.5f);
                (loudness, room) = (-17, 0.35f);
                break;
            case "shaker":
                hit.Burst(0, 7600, 6400, 0.022f, 0.5f, 1, 0.012f);
                (loudness, pan) = (-27, 0.4f);
                break;
            case "tambourine":
                hit.Burst(0, 8200, 7200, 0.05f, 0.5f, 1.2f, 0.002f).Tone(0, 5150, 0.06f, 0.1f, Timbre.Metal);
                (loudness, pan) = (-26, -0.35f);
                break;
            case "block":
                hit.Tone(0, 820, 0.035f, 0.8f, Timbre.Wood, 0.001f);
                (loudness, pan) = (-29, -0.4f);
                break;
            case "snare":
                hit.Tone(0, 190, 0.05f, 0.5f, Timbre.Pure, 0.001f, 0.8f).Burst(0, 3200, 2300, 0.06f, 0.55f, 0.6f);
                (loudness, pan, room) = (-24, 0.1f, 0.25f);
                break;
            case "cymbal":
                hit.Burst(0, 6500, 4800, 0.5f, 0.5f, 0.5f, 0.02f).Burst(0, 9500, 8500, 0.3f, 0.3f, 0.6f, 0.01f);
                (loudness, pan, room) = (-25, 0.25f, 0.4f);
                break;
            case "anvil":
                hit.Tone(0, 1180, 0.16f, 0.6f, Timbre.Metal, 0.001f);
                (loudness, pan, room) = (-32, 0.35f, 0.4f);
                break;
            case "bells":
                hit.Burst(0, 9000, 8500, 0.05f, 0.4f, 4).Tone(0, 4200, 0.12f, 0.3f, Timbre.Glass).Tone(0.012f, 5020, 0.12f, 0.25f, Timbre.Glass);
                (loudness, pan, room) = (-29, 0.3f, 0.35f);
                break;
        }
        var samples = Array.ConvertAll(hit.Finish(loudness).Samples, static s => s / 32767f);
        return (samples, pan, room);
    }
}
