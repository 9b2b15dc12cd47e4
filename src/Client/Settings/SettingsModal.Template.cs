/*
 * Lays out the settings window and offers the helpers that append buttons to it. Build creates the
 * controls and stores them in fields that the rest of the class reads: OnStart fills the texts and
 * ShowSwitches sets the marks and the toggle. Build therefore has to run before either of them,
 * and before an AddButton call, because those helpers add to the group it creates.
 */
using Brightoak.UI;
using static LocalizationGlobals;

public partial class SettingsModal : ITemplate
{
    /// <summary>
    /// Also the width of the pair of mute buttons: each gets half of what is left after the gap
    /// between them.
    /// </summary>
    private const float ButtonWidth = 520;
    private const float ButtonHeight = 82;

    public void Build(UiRect root)
    {
        var body = Frame(LocalizationEntries.UI_SETTINGS, out _title, width: 660);
        var mutes = body.Row(Theme.Gap);
        _musicMuteImage = MuteButton(mutes, "icon_music", "ui:settings_music", OnMusicPressed);
        _soundMuteImage = MuteButton(mutes, "icon_sound", "ui:settings_sound", OnSoundPressed);
        _damageNumbersButton = body.ToggleButton(
                AppTexts.General("ui:damage_numbers_on"),
                AppTexts.General("ui:damage_numbers_off"),
                OnDamageNumbersPressed
            )
            .Sized(ButtonWidth, 76);
        body.Divider();
        // Starts empty. Rows appear in the order in which the helpers are called, between the
        // divider and the online battle row.
        _buttonGroup = body.Column(10);
        _cloudGameGroup = body.Row(Theme.GapSmall);
        _cloudGameGroup.Image("icon_people", 44);
        _cloudGameGroup.Caption(AppTexts.General("ui:settings_online_battle"));

        var footer = body.Column(0);
        // The empty argument holds the place until OnStart sets the player's id.
        _supportIdText = footer.Caption(AppTexts.General("ui:settings_support_id").CopyWithArguments("")).MinHeight(Theme.MinHitSize);
        // The knock button sits on this caption's own object, so the caption has to receive the
        // presses.
        _supportIdText.CatchesPointer = true;
        _supportIdText.Object.Add<SecretKnockButton>().OnClick.Add(static () => QaInfoModal.Open());
        _versionText = footer.Literal(TextRole.Caption);
    }

    public ScalingButton AddButton(LocalizedKey? title, Action onClick, string? icon = null) =>
        _buttonGroup.Button(ButtonRole.Neutral, title, onClick, icon: icon).Sized(ButtonWidth, ButtonHeight);

    /// <summary>
    /// For titles that are not localized. The cast selects the overload that takes a key, since a
    /// bare null would fit both, and the text is then written straight into the caption.
    /// </summary>
    public ScalingButton AddButton(string title, Action onClick, string? icon = null)
    {
        var button = AddButton((LocalizedKey?)null, onClick, icon);
        button.CaptionLabel().SetNonLocalizedText(title);
        return button;
    }

    public ScalingButton AddButtonWithBadge(LocalizedKey title, Action onClick, ZQBadgeCountGetter newCount)
    {
        var button = AddButton(title, onClick);
        button.Face().Badge().AddNewGetter(newCount);
        return button;
    }

    /// <summary>Adds a row with an on/off switch. The callback gets the new state.</summary>
    public ScalingButton AddButtonCheck(LocalizedKey title, bool current, Action<bool> onChanged)
    {
        var row = _buttonGroup.PanelRow(PanelStyle.Inset).Padding(20, 8, 10, 8).Named(title.Entry);
        row.Body(title).FontSize(26).Left().Grow();
        var button = row.ToggleButton(AppTexts.General("ui:settings_on"), AppTexts.General("ui:settings_off")).Sized(124, 62);
        button.SetToggle(current);
        // The captured parameter holds the switch's state. If it starts as true, the first click
        // makes it false, shows that and then reports false. A change made to the setting
        // elsewhere doesn't reach this copy.
        button.OnClick.Add(() =>
        {
            current = !current;
            button.SetToggle(current);
            onChanged(current);
        });
        return button;
    }

    /// <summary>Returns the mark that shows while it is muted.</summary>
    private static SceneObject MuteButton(UiRect row, string icon, string caption, Action onClick)
    {
        var face = row.Button(ButtonRole.Confirm, AppTexts.General(caption), onClick, icon: icon)
            .Width((ButtonWidth - Theme.Gap) / 2)
            .Face();
        var mark = face.Background("button_grey");
        mark.Transform.SiblingIndex = 1;
        mark.Object.Rect.Image("dot_red", 44).At(Anchor.TopRight, 8, 10).Object.Rect.Image("icon_close", 26);
        // The dot and the cross are children of the grey plate, so switching this one object shows
        // or hides all three.
        return mark.Object;
    }
}
