using Brightoak.UI;

/// <summary>The energy box: it has a refill clock below it, and a mark while energy refills faster.</summary>
public class EnergyBox : TopBarBoxHook
{
    private SceneObject? _modifierRoot;

    public void BuildEnergy()
    {
        var face = BuildPurse("icon_bolt", true);
        PrimaryText!.Stretch(46, 6, 44, 6);
        _modifierRoot = face.Image("icon_up", 28).Tinted(Theme.GoodBright).At(Anchor.BottomLeft, 26, -2).Hidden().Object;

        // One low line in place of the usual two, to stay clear of the panel below.
        var timer = Timer = Object
            .Rect.Timer(LocalizationEntries.UI_PLUS_N_IN.CopyWithArguments(1))
            .Sized(176, 32)
            .At(Anchor.BottomRight, 0, -30);
        timer._timerBar.Stretch();
        timer._clock!.Hidden();
        timer._infoText!.FontSize(19).Stretch(10, 0, 106, 0);
        timer._timerText.FontSize(21).Stretch(72, 0, 8, 0);
    }

    public override void SetEnableModifierUI(bool enable) => _modifierRoot?.SetActive(enable);
}
