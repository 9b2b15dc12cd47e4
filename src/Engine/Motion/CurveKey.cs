namespace Brightoak.Engine;

/// <summary>A point of a curve with the slopes at which it is reached and left. An infinite slope holds the value until the next key.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);
