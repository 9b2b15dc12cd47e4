/*
 * Makes an audio event from the last part of its path, whose words choose the cooldown and
 * probability.
 */
namespace Brightoak.Content.Sound;

/// <summary>The playback rules of the audio events that definitions name, chosen by the phase in the event's path.</summary>
internal static class AudioEvents
{
    /// <summary>
    /// The first rule that matches wins: a name with "critical" and "hit" gets 0.25 and 100, not
    /// 0.14 and 80.
    /// </summary>
    private static readonly (string[] Words, float Cooldown, int Probability)[] s_rules =
    [
        (["step", "footstep"], 0.12f, 100),
        (["critical"], 0.25f, 100),
        (["hurt"], 0.4f, 45),
        (["hit", "damage"], 0.14f, 80),
        (["awake"], 0.6f, 70),
        (["death", "die"], 0.08f, 100),
        (["attack", "shoot", "swing"], 0.1f, 85),
    ];

    public static AudioEvent Make(string path)
    {
        // Without a slash, LastIndexOf gives -1 and the whole path remains.
        var name = path[(path.LastIndexOf('/') + 1)..];
        var words = new EffectWords(name);
        foreach (var (known, cooldown, probability) in s_rules)
        {
            if (words.Has(known))
                return new AudioEvent
                {
                    Name = name,
                    Cooldown = cooldown,
                    Probability = probability,
                };
        }
        // No rule matched, so AudioEvent's own defaults apply.
        return new AudioEvent { Name = name };
    }
}
