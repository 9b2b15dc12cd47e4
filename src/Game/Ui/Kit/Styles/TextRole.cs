namespace Brightoak.UI;

/// <summary>Titles, headings and numbers are one line that shrinks to fit. Body and caption wrap.</summary>
public enum TextRole
{
    Title,
    Heading,
    Number,
    Body,
    Caption,
}
