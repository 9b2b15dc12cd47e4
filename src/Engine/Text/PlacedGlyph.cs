namespace Brightoak.Engine;

/// <summary>A glyph in its line; <see cref="X"/> counts from the line's left end, in the label's units.</summary>
public record struct PlacedGlyph(int Face, ushort Id, float X, float Advance, int Run, bool IsSpace);
