/// <summary>A marker for particles that templates want restarted. No code reads it.</summary>
public sealed class ParticleRestart : Component;
