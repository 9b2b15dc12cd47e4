/*
 * Holds the content and layout of one message box in mutable fields, which Read and Write transfer
 * and == compares. The defaults make a new box usable before anything is read into it.
 */
namespace LevelData;

/// <summary>A box of text that a level shows.</summary>
public partial class MsgBox
{
    public enum CornerAnchor
    {
        TopLeft = 0,
        TopCenter = 1,
        TopRight = 2,
        CenterLeft = 3,
        CenterCenter = 4,
        CenterRight = 5,
        BottomLeft = 6,
        BottomCenter = 7,
        BottomRight = 8,
        BottomBarLeft = 9,
        BottomBarCenter = 10,
        BottomBarRight = 11,
    }

    public enum TextAlign
    {
        Left = 0,
        Center = 1,
        Right = 2,
    }

    /// <summary>
    /// Old is 0 and thus the style of a new box, whose Style has no initializer.
    /// </summary>
    public enum BoxStyle
    {
        Old = 0,
        NoCharacter = 1,
        FullBody = 2,
        Head = 3,
    }

    public string Text = "Missing text";
    public CornerAnchor Anchor = CornerAnchor.CenterCenter;
    public TextAlign Align = TextAlign.Center;
    public float OffsetX;
    public float OffsetY;
    public float Width = 0.75f;
    /// <summary>
    /// Starts with a key-like name, whereas Text starts with a readable sentence.
    /// </summary>
    public string ButtonText = "ok_button";
    public BoxStyle Style;
    public string CharacterImage = "";
    public string CharacterNameLocId = "";
    public float CharacterOffsetX;
    public float CharacterOffsetY;
    /// <summary>
    /// Starts at 0, not 1, unless it is set or read.
    /// </summary>
    public float CharacterScale;
    public bool CharacterInFront;
}
