namespace Brightoak.Engine;

/// <summary>A font's heights in em: above the baseline, below it, and that of a capital letter; all positive.</summary>
public readonly record struct FontMetrics(float Ascent, float Descent, float CapHeight);
