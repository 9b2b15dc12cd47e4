namespace Brightoak.Engine;

/// <summary>Places children one below the other, from the top.</summary>
public sealed class VerticalLayout() : LinearLayout(1);
