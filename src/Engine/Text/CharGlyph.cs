namespace Brightoak.Engine;

/// <summary>A character's glyph: the shaper's id of the font, the glyph in it, and its advance in em.</summary>
public readonly record struct CharGlyph(int Face, ushort Id, float Advance);
