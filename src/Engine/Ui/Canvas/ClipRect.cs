namespace Brightoak.Engine;

/// <summary>Shows the parts of its object only inside its rectangle; outside they cannot be hit either.</summary>
public sealed class ClipRect : Component;
