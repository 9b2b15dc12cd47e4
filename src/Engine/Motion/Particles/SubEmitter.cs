namespace Brightoak.Engine;

/// <summary>An emitter that sends out particles where another's are spawned or die.</summary>
public readonly record struct SubEmitter(ParticleEmitter Emitter, bool AtDeath, int Count = 1);
