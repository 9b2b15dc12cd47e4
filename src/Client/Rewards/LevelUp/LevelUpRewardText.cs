/*
 * Shows one reward as a localized text with an optional image. The overloads all lead to the one
 * that takes just a LocalizedKey and arguments, which sets the text and hides the image. Those
 * with a sprite or an address call it first and then turn the image on. A string is a text id,
 * which AppTexts.General resolves.
 */
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>One line of a list of rewards, with or without an image.</summary>
public class LevelUpRewardText : Component, ITemplate
{
    private LocalizedRichText _rewardText = null!;
    private UiImage _rewardImage = null!;

    public void Build(UiRect root)
    {
        root.AsRow(Theme.Gap, Anchor.Left).Backed(PanelStyle.Paper).Padding(20, 8, 20, 8).MinHeight(68);
        _rewardImage = root.Image(null, 64);
        _rewardText = root.Body().Left().Grow();
    }

    public void Setup(string textKey, IList<object>? arguments = null) => Setup(AppTexts.General(textKey), arguments);

    public void Setup(LocalizedKey textKey, IList<object>? arguments = null)
    {
        // Arguments passed in win, and null falls back to those that the key carries.
        _rewardText.SetLocalizationReference(textKey, arguments ?? textKey.Arguments);
        _rewardImage.Object.SetActive(false);
    }

    public void Setup(string text, string spriteAddress, IList<object>? arguments = null) =>
        Setup(AppTexts.General(text), spriteAddress, arguments);

    public void Setup(LocalizedKey localizedKey, string spriteAddress, IList<object>? arguments = null)
    {
        // This call hides the image, so it has to come before the image is activated.
        Setup(localizedKey, arguments);
        _rewardImage.Object.SetActive(true);
        Init.Instance.LoadSpriteFromAddress(_rewardImage, spriteAddress, releaseAfterLoad: true);
    }

    public void Setup(string text, Sprite? sprite, IList<object>? arguments = null)
    {
        Setup(text, arguments);
        _rewardImage.Object.SetActive(true);
        Init.SetSprite(_rewardImage, sprite);
    }
}
