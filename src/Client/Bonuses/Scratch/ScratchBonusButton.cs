/*
 * Draws one box of the scratch bonus and reports presses to its panel. Build makes a closed box;
 * the panel's Setup then gives it its bit and its state from the server's mask. A press goes
 * through OnClick to the panel, which calls Complete to swap the gift for the key and later
 * SetUsed to fade the key out.
 */
using Brightoak.UI;
using Proto;

/// <summary>One covered box. It opens when pressed, and vanishes once its keys have flown.</summary>
public class ScratchBonusButton : Component, ITemplate
{
    private ScalingButton _scallingButton = null!;
    private UiImage _keyBoxCloseImage = null!;
    private UiImage _keyBoxOpenImage = null!;
    private TutorialUiElement _marker = null!;
    private ScratchBonusPanel? _scratchBonusPanel;

    public bool Completed { get; private set; }

    /// <summary>The box's bit in the server's mask.</summary>
    public int Slot { get; private set; }

    public Vec3 KeyRewardPosition => Transform.Position;

    public void Build(UiRect root)
    {
        _scallingButton = Object.Add<ScalingButton>();
        _scallingButton.OnClick.Add(OnClick);
        _marker = Object.Add<TutorialUiElement>();
        var face = _scallingButton.Face();
        root.Sized(90, 106);
        face.Image("circle", 82).Tinted(Theme.Ink.WithAlpha(0.35f));
        _keyBoxCloseImage = face.Image("icon_gift", 92);
        _keyBoxOpenImage = face.Image("icon_key", 80);
        Complete(false);
    }

    public void Setup(ScratchBonusPanel panel, int slot, int scratchedStatus)
    {
        _scratchBonusPanel = panel;
        // Slot 3 becomes bit 8, so a mask of 10 (binary 1010) opens it, while slot 2 with bit 4
        // stays closed.
        Slot = 1 << slot;
        // An earlier fade has to end before the images are set, or it would go on working on the
        // icon of the new state.
        Tween.KillOf(_keyBoxOpenImage, true);
        Complete((scratchedStatus & Slot) != 0);
        if (Completed)
            SetUsed(true);
    }

    public void Complete(bool complete)
    {
        Completed = complete;
        // Tutorials take the first match, so they point at the first box that is still closed.
        _marker.Id = complete ? default : UIElementId.ElementMainmenuGamemodepanelDailyBonus;
        _scallingButton.Interactable = !complete;
        _keyBoxCloseImage.Enabled = !complete;
        _keyBoxOpenImage.Enabled = complete;
    }

    public void SetUsed(bool instant)
    {
        _keyBoxCloseImage.Enabled = false;
        if (instant)
            HideOpenBox();
        else
            Tween.Alpha(_keyBoxOpenImage, 0, 0.25f).Completed += HideOpenBox;
    }

    /// <summary>
    /// Completed stays false, so the next Setup makes a closed box pressable again.
    /// </summary>
    public void DisableButton() => _scallingButton.Interactable = false;

    public void OnClick()
    {
        if (!Completed)
            _scratchBonusPanel?.OnClickScratchButton(this);
    }

    /// <summary>
    /// The fade leaves the icon's alpha at 0; white makes it opaque again for the next time the box
    /// opens.
    /// </summary>
    private void HideOpenBox() => _keyBoxOpenImage.Tinted(Color.White).Enabled = false;
}
