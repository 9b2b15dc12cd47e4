namespace Brightoak.Engine;

/// <summary>A finger on the screen, in screen pixels.</summary>
public readonly record struct Touch(int Id, Vec2 Position, bool Pressed, bool Released);
