/*
 * Adds a character to the message box: three image slots, of which ShowCharacter shows at most
 * one, and a name plate. Setup fills the whole box from a config, and its order matters, since
 * several of the inherited setters overwrite alignment or padding. Build creates the parts from
 * back to front.
 */
using Brightoak.UI;
using static LocalizationGlobals;
using BoxStyle = Proto.Tutorial.MessageBox.Types.Style;

namespace TutorialUI;

/// <summary>A message box that a character speaks: with their head and name beside the text, or standing behind or before the box.</summary>
public sealed class TutorialMessageBoxV2 : MessageBox
{
    private const float HeadWidth = 150;

    private AsyncImageLoader _fullBodyImage = null!;
    private AsyncImageLoader _fullBodyImageFront = null!;
    private AsyncImageLoader _headImage = null!;
    private LocalizedRichText _nameText = null!;
    private UiRect _namePlate = null!;

    public override void Build(UiRect root)
    {
        // The root's own background would lie behind the character, so it gets a second one in front of it.
        _fullBodyImage = root.AsyncImage(300, 380).At(Anchor.TopLeft, 10, 300);
        root.Background("bubble");
        base.Build(root);
        // Made after base.Build, so that this character stands before the box and its text.
        _fullBodyImageFront = root.AsyncImage(240, 300).At(Anchor.TopLeft, -10, 276);
        _headImage = root.AsyncImage(HeadWidth - 22, (HeadWidth - 22) * 1.2f).At(Anchor.Left, Margin - 2);
        _headImage.Object.Rect.Background("frame_legendary").Stretch(-8);
        _nameText = root.Tag(null, out _namePlate, Tone.Purple);
        _namePlate.At(Anchor.TopLeft, HeadWidth + Margin, 18);
    }

    public void Setup(Vec2 pos, Vec2 pivot, float width, TutorialMessageBoxConfig config, float height)
    {
        // A button needs both a caption and an action; with one missing it stays hidden.
        var hasButton = config.ButtonText.Length > 0 && config.ButtonAction is not null;
        // Comes before the caption and the action, which are refused while the button is hidden.
        ShowButton(hasButton);
        if (hasButton)
        {
            SetButtonText(config.ButtonText);
            SetButtonAction(config.ButtonAction!);
        }

        SetTutorialText(config.Text, 0);
        // SetTutorialText has just centred the text, so the configured alignment has to be set
        // after it.
        Text.Align = config.TextAlignment;
        SetPosition(pos, pivot, width, height, 0);

        var isHead = config.Style == BoxStyle.Head;
        var hasName = isHead && config.CharacterNameLocId.Length > 0;
        _namePlate.Object.SetActive(hasName);
        if (hasName)
            _nameText.SetLocalizationReferenceWithTableFromEntry(LOC_GENERAL_TEXTS, config.CharacterNameLocId);
        // Has to follow SetPosition, which resets the padding. The text starts at 150 + 26 = 176,
        // to the right of the head.
        if (isHead)
            Object.Rect.Padding(HeadWidth + Margin, Margin + 6, Margin, Margin).MinHeight(196);
        ShowCharacter(config);
    }

    private AsyncImageLoader? SelectImage(TutorialMessageBoxConfig config) =>
        config switch
        {
            { CharacterImage: "" } => null,
            { Style: BoxStyle.FullBody } => config.CharacterInFront ? _fullBodyImageFront : _fullBodyImage,
            { Style: BoxStyle.Head } => _headImage,
            _ => null,
        };

    private void ShowCharacter(TutorialMessageBoxConfig config)
    {
        var shown = SelectImage(config);
        foreach (var image in (ReadOnlySpan<AsyncImageLoader>)[_fullBodyImage, _fullBodyImageFront, _headImage])
            image.Object.SetActive(image == shown);
        if (shown is null)
            return;

        // An asynchronous load would bring the speaker a moment later than the text.
        var address = $"TutorialPopups/{config.CharacterImage}.png";
        if (UiArt.Get(address) is { } sprite)
            shown.SetStaticSprite(sprite);
        else
            shown.LoadSpriteByAddress(address, useFadeIn: false);
        var rect = shown.Object.Rect;
        // Offsets of 0 keep the place given in Build. Otherwise the vertical offset counts from
        // the middle, so 0.1 becomes 0.6, while position and size are passed on unchanged.
        if (config.CharacterOffsetX != 0 || config.CharacterOffsetY != 0)
            rect.Place(new Vec2(config.CharacterOffsetX, config.CharacterOffsetY + 0.5f), rect.AnchoredPosition, rect.SizeDelta);
        // A scale of 0 or less leaves the image's scale as it is.
        if (config.CharacterScale > 0)
            rect.LocalScale = new Vec3(config.CharacterScale, config.CharacterScale, 1);
    }
}
