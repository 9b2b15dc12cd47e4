namespace Brightoak.Engine;

/// <summary>Clips its object's descendants to its rectangle, for drawing and for hit testing.</summary>
public sealed class ClipRect : Component;
