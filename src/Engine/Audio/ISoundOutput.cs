namespace Brightoak.Engine;

/// <summary>Plays buffers; all that decides what sounds when stands above it.</summary>
public interface ISoundOutput;
