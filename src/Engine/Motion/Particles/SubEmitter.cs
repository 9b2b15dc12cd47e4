namespace Brightoak.Engine;

/// <summary>An emitter that sends out particles where another's are born or die.</summary>
public readonly record struct SubEmitter(ParticleEmitter Emitter, bool AtDeath, int Count = 1);
