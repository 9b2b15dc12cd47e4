namespace Brightoak.Engine;

/// <summary>Pictures without pixels.</summary>
public sealed class NoImageCodec : IImageCodec;
