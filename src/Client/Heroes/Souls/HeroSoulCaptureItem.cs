/*
 * Shows one capture length as a row with its name, hours, affinity and price button. Build lays
 * out the row with placeholder numbers and a free caption, and Setup fills in the rules of one
 * capture type and passes clicks to the caller's action.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static LocalizationGlobals;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>One length of time for which a soul can be captured, with its affinity and its price.</summary>
public class HeroSoulCaptureItem : Component, ITemplate
{
    private LocalizedRichText _titletext = null!;
    private LocalizedRichText _hoursText = null!;
    private LocalizedRichText _affinityEarnedText = null!;

    public ScalingButton CaptureButton { get; private set; } = null!;

    public void Build(UiRect root)
    {
        root.AsRow().Backed(PanelStyle.Paper).Padding(16, 10, 14, 10);
        root.Image("icon_clock", 68);
        var texts = root.Column(0).Grow();
        _titletext = texts.Heading().FontSize(30).Left();
        var terms = texts.Row();
        _hoursText = terms.Caption().Show(InspectorTexts.Hours, 0).Left().Width(120);
        _affinityEarnedText = terms.Caption().Show(InspectorTexts.Affinity, 0).Tinted(Theme.Good).Left().Grow();
        CaptureButton = root.Button(ButtonRole.Confirm, UI_FREE, size: ButtonSize.Small);
    }

    /// <summary>
    /// Adds a click handler without clearing earlier ones, so each row is set up once;
    /// CaptureHeroSoulModal creates new rows for each soul.
    /// </summary>
    public void Setup(HeroSoul heroSoul, SoulCaptureType captureType, Action<HeroSoul, SoulCaptureType>? captureAction)
    {
        _titletext.Show(GetCaptureName(captureType));
        // Without rules only the title is filled in, and the button gets no handler.
        if (Init.Instance.MetaGame.GetCaptureInfo(captureType) is not { } info)
        {
            EngineLog.Write(LogLevel.Error, $"Unable to find capture type {captureType}");
            return;
        }

        _hoursText.SetArguments(info.HoursCaptured);
        _affinityEarnedText.SetArguments(info.AffinityGained);
        // Gems win if both prices are set. With neither set, the free caption from Build stays.
        if (info.HasGems || info.HasGold)
            CaptureButton
                .CaptionLabel()
                .SetNonLocalizedText(info.HasGems ? $"{info.Gems} <sprite name=\"gems\"/>" : $"{info.Gold} <sprite name=\"gold\"/>");
        var wallet = Init.Instance.Player.Inventory.Wallet;
        // Both currencies must suffice, and an unset price reads as 0. A price of 50 gems with 40
        // in the wallet disables the button.
        CaptureButton.Interactable = wallet.Gems >= info.Gems && wallet.Gold >= info.Gold;
        CaptureButton.OnClick.Add(() => captureAction?.Invoke(heroSoul, captureType));
    }
}
