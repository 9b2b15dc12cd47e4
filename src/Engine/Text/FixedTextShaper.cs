namespace Brightoak.Engine;

/// <summary>Text without fonts: every character is half an em wide, every line 1.2 em high.</summary>
public sealed class FixedTextShaper : ITextShaper;
