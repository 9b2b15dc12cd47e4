/*
 * Brings two differently typed tutorial messages into one read-only form, so that code that draws
 * a speech box can treat both alike. Each constructor copies the text and character values from
 * its message and translates enums where the types differ. The button's action comes from the
 * caller in both cases. Nothing can be set after construction, so a changed message needs a new
 * object.
 */
using LevelData;
using BoxStyle = Proto.Tutorial.MessageBox.Types.Style;
using MenuBox = Proto.Tutorial.MessageBox;

/// <summary>The content and look of a speech box, from either a level's or a menu's tutorial.</summary>
public sealed class TutorialMessageBoxConfig
{
    public TutorialMessageBoxConfig(MsgBox box, Action? buttonAction)
    {
        Text = box.Text;
        // Centre is also the fallback for values that have no case here.
        TextAlignment = box.Align switch
        {
            MsgBox.TextAlign.Left => TextAlign.Left,
            MsgBox.TextAlign.Right => TextAlign.Right,
            _ => TextAlign.Center,
        };
        ButtonText = box.ButtonText;
        ButtonAction = buttonAction;
        // The level format has its own style enum, so each value is mapped by hand. A style added
        // there shows as Old until it gets a case here.
        Style = box.Style switch
        {
            MsgBox.BoxStyle.NoCharacter => BoxStyle.NoCharacter,
            MsgBox.BoxStyle.FullBody => BoxStyle.FullBody,
            MsgBox.BoxStyle.Head => BoxStyle.Head,
            _ => BoxStyle.Old,
        };
        CharacterImage = box.CharacterImage;
        CharacterNameLocId = box.CharacterNameLocId;
        CharacterOffsetX = box.CharacterOffsetX;
        CharacterOffsetY = box.CharacterOffsetY;
        CharacterScale = box.CharacterScale;
        CharacterInFront = box.CharacterInFront;
    }

    public TutorialMessageBoxConfig(MenuBox box, string? buttonText, Action? buttonAction)
    {
        Text = box.Text;
        TextAlignment = box.TextAlign switch
        {
            MenuBox.Types.TextAlign.AlignLeft => TextAlign.Left,
            MenuBox.Types.TextAlign.AlignRight => TextAlign.Right,
            _ => TextAlign.Center,
        };
        // The menu message supplies no button text here; a null from the caller becomes the empty
        // string.
        ButtonText = buttonText ?? "";
        ButtonAction = buttonAction;
        // This is already the shared enum, so it passes through unchanged, without the fallback to
        // Old that level messages get.
        Style = box.Style;
        CharacterImage = box.CharacterImage;
        CharacterNameLocId = box.CharacterNameLocId;
        CharacterOffsetX = box.CharacterOffsetX;
        CharacterOffsetY = box.CharacterOffsetY;
        CharacterScale = box.CharacterScale;
        CharacterInFront = box.CharacterInFront;
    }

    public string Text { get; }
    public TextAlign TextAlignment { get; }
    public string ButtonText { get; }
    public Action? ButtonAction { get; }
    public BoxStyle Style { get; }
    public string CharacterImage { get; }
    public string CharacterNameLocId { get; }
    public float CharacterOffsetX { get; }
    public float CharacterOffsetY { get; }
    public float CharacterScale { get; }
    public bool CharacterInFront { get; }
}
