namespace Brightoak.Engine;

/// <summary>What an event does: it ends others, then plays one of its sounds.</summary>
public sealed record SoundEventDef
{
    /// <summary>One of them is chosen at random, but never the one that was heard last. A "*" stands for the event's own name.</summary>
    public string[] Sounds { get; init; } = [];

    /// <summary>The group whose state, or switch on the event's object, chooses among <see cref="Choices"/>; a state without an entry plays <see cref="Sounds"/>.</summary>
    public string Group { get; init; } = "";
    public Dictionary<string, string[]> Choices { get; init; } = [];

    /// <summary>A second group: the choice "state:detail" takes precedence over the choice "state".</summary>
    public string Detail { get; init; } = "";

    public string Bus { get; init; } = "";
    public float Volume { get; init; } = 1;

    /// <summary>The range from which each instance's playback speed is chosen at random.</summary>
    public Vec2 Pitch { get; init; } = Vec2.One;

    /// <summary>A looping sound follows its group: when the state changes, it fades over to the new choice.</summary>
    public bool Loops { get; init; }

    /// <summary>The range from which the seconds between two instances are chosen, for an event of <see cref="SoundProject.Around"/>.</summary>
    public Vec2 Every { get; init; }

    /// <summary>How far to either side an instance may sound, from 0 to 1. The place is chosen at random.</summary>
    public float Spread { get; init; }

    /// <summary>How much softer than <see cref="Volume"/> an instance may sound, from 0 to 1, as if it were farther away.</summary>
    public float Depth { get; init; }

    /// <summary>How far from the listener the sound can be heard, in units of the world; 0 for everywhere.</summary>
    public float Range { get; init; }

    /// <summary>The maximum number of simultaneous instances; the oldest is stopped first.</summary>
    public int Limit { get; init; } = 8;

    /// <summary>The event stays silent if it has sounded less than this many seconds ago: blows that fall together are heard as one.</summary>
    public float Gap { get; init; }

    /// <summary>The names of events to stop, or prefixes ending in "*".</summary>
    public string[] Stops { get; init; } = [];

    /// <summary>Seconds that stopped sounds take to fade, and over which a looping sound changes.</summary>
    public float Fade { get; init; }

    internal SoundEventDef For(string name) =>
        Array.Exists(Sounds, static s => s.Contains('*'))
            ? this with
            {
                Sounds = Array.ConvertAll(Sounds, s => s.Replace("*", name)),
            }
            : this;
}
