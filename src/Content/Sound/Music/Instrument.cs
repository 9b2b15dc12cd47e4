namespace Brightoak.Content.Sound;

/// <summary>How one instrument of the band sounds.</summary>
internal sealed record Instrument
{
    /// <summary>The amplitudes of the partials, from the lowest up.</summary>
    public float[] Partials { get; init; } = [1];

    /// <summary>The partials' frequencies relative to the fundamental; harmonic if absent.</summary>
    public float[]? Ratios { get; init; }

    public float Attack { get; init; } = 0.005f;

    /// <summary>Seconds in which a held tone fades to a third; 0 when it lasts as long as the note.</summary>
    public float Decay { get; init; }

    /// <summary>How much faster each higher partial fades.</summary>
    public float Damping { get; init; }
    public float Release { get; init; } = 0.12f;

    /// <summary>Noise of air or fingers, mostly where a note begins.</summary>
    public float Breath { get; init; }

    /// <summary>The depth of the vibrato on long notes, as a fraction of the frequency.</summary>
    public float Vibrato { get; init; }

    /// <summary>Unison voices, each slightly detuned.</summary>
    public int Players { get; init; } = 1;
    public float Detune { get; init; } = 0.0025f;

    public float Level { get; init; } = 1;

    /// <summary>From -1, left, to 1.</summary>
    public float Pan { get; init; }

    /// <summary>The reverb send.</summary>
    public float Room { get; init; } = 0.25f;

    /// <summary>The lowest note that it plays of a chord.</summary>
    public int Lowest { get; init; } = 55;
}
