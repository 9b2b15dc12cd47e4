namespace Brightoak.Engine;

/// <summary>A bone at rest, placed in its parent's space. Parents stand before their children.</summary>
public sealed record BoneDef(
    string Name,
    string? Parent = null,
    float X = 0,
    float Y = 0,
    float Rotation = 0,
    float ScaleX = 1,
    float ScaleY = 1
);
