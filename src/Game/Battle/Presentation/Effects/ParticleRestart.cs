/// <summary>Marks particles that templates want to have restarted; nobody asks for it.</summary>
public sealed class ParticleRestart : Component;
