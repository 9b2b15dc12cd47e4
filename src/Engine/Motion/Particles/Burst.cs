namespace Brightoak.Engine;

/// <summary>Particles that are spawned together, once or again after an interval.</summary>
public readonly record struct Burst(float Time, Spread Count, int Rounds = 1, float Interval = 0.01f);
