namespace Brightoak.Engine;

/// <summary>A sound device that nobody hears.</summary>
public sealed class SilentOutput : ISoundOutput;
