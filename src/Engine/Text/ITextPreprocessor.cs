namespace Brightoak.Engine;

/// <summary>Changes a label's text each time before it is laid out.</summary>
public interface ITextPreprocessor
{
    string? PreprocessText(string? text);
}
