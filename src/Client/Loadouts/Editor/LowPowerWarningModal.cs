/*
 * Builds a warning with a cancel and a play button; the caller decides when it is needed and
 * passes the action for playing to Setup after Open.
 */
using Brightoak.UI;

/// <summary>Asks before a battle whose recommended power is at least twice the loadout's.</summary>
public class LowPowerWarningModal : Modal, ITemplate
{
    private ScalingButton _playButton = null!;

    public static LowPowerWarningModal Open() => OpenModal<LowPowerWarningModal>();

    public void Build(UiRect root)
    {
        var body = Frame(LoadoutTexts.LowPowerTitle);
        body.Image("icon_skull", 140);
        body.Body(LoadoutTexts.LowPower);
        var buttons = body.Row(Theme.GapLarge);
        buttons.Button(ButtonRole.Neutral, LocalizationEntries.UI_CANCEL, OnClosePressed);
        _playButton = buttons.Button(ButtonRole.Primary, LoadoutTexts.PlayAnyway);
    }

    public void Setup(Action onClickPlay)
    {
        // Clearing first keeps a second Setup from running the earlier action as well. Close is
        // added here because clearing removes it too.
        _playButton.OnClick.Clear();
        _playButton.OnClick.Add(onClickPlay);
        _playButton.OnClick.Add(Close);
    }

    public override void OnBackPressed() => OnClosePressed();
}
