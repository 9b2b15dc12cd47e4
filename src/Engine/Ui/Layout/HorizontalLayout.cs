namespace Brightoak.Engine;

/// <summary>Places children side by side, from the left.</summary>
public sealed class HorizontalLayout() : LinearLayout(0);
