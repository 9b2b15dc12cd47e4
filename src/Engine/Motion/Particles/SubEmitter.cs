namespace Brightoak.Engine;

/// <summary>An emitter that emits where another's particles spawn or die.</summary>
public readonly record struct SubEmitter(ParticleEmitter Emitter, bool AtDeath, int Count = 1);
