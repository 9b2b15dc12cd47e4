namespace Brightoak.Engine;

/// <summary>Turns text into placed glyphs.</summary>
public interface ITextShaper;
