namespace Brightoak.Engine;

/// <summary>Lets the pointer find the graphics on and below its object. Switched off, it lets the pointer pass them all.</summary>
public sealed class UiRaycaster : Component;
