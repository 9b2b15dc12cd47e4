namespace Brightoak.Engine;

/// <summary>Enables hit testing for the graphics on and below its object. While it is disabled, the pointer passes through them.</summary>
public sealed class UiRaycaster : Component;
