namespace Brightoak.Engine;

/// <summary>Reads and writes encoded pictures.</summary>
public interface IImageCodec;
