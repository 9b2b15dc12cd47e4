/*
 * Shows the state of a staged boss fight through two bars, a stage label and a portrait. Build
 * creates every widget once and must run before any setter, because the fields are null until
 * then. After that the setters only push values into the widgets, and the class keeps no fight
 * state of its own. LevelUiMaster builds it hidden and turns it on and off.
 */
using Brightoak.UI;

namespace LevelUi;

/// <summary>A boss fight's stage, its progress, and the boss's next attack with the hero that it is meant for.</summary>
public sealed class StagedFightUi : Component, ITemplate
{
    private const float NoTotal = -1;

    private LevelUiHealthBar _progressBar = null!;
    private LevelUiHealthBar _nextAttackBar = null!;
    private Label _stageText = null!;
    private UiImage _currentTargetPortrait = null!;

    public void Build(UiRect frame)
    {
        // The boss mode puts the frame at this height too, so the content keeps clear of the top panel by itself.
        const float FrameTop = 56;
        // The content's inset is 96 - 56 = 40, the part of the top panel that reaches below the
        // frame's upper edge.
        var root = frame
            .Sized(640, 140)
            .At(Anchor.Top, 20, -FrameTop)
            .Box("Content")
            .Stretch(0, LevelUiMaster.TopPanelHeight - FrameTop, 0, 0);
        _progressBar = root.HealthBar(Tone.Red, 518, 44).At(Anchor.TopRight, 0, -6);
        _nextAttackBar = root.HealthBar(Tone.Gold, 360, 34).At(Anchor.TopLeft, 124, -52);
        _nextAttackBar._titleText = _nextAttackBar.Object.Rect.Text(TextRole.Number).FontSize(22).Stretch(12, -2, 12, -2);
        _stageText = root.Image("panel_dark", 124, 76).At(Anchor.TopLeft).Object.Rect.Number().FontSize(18).Stretch(8, 2, 8, 2);
        _currentTargetPortrait = root.Image(null, 56, 66).Tinted(Color.White).At(Anchor.TopLeft, 490, -52).Hidden();
        _currentTargetPortrait.Object.Rect.Background("frame_legendary").Stretch(-5);
    }

    /// <summary>
    /// Both numbers are printed as given, so the caller counts stages from 1 if players should read
    /// "1 / 3".
    /// </summary>
    public void SetStageText(int currentStage, int numStages) =>
        _stageText.Text = $"<size=250%>{currentStage}</size> / <size=150%>{numStages}</size>";

    public void SetProgressValue(float value, float total = NoTotal) => _progressBar.SetProgress(value, total);

    public void SetNextAttack(LocalizationGlobals.LocalizedKey? name) => _nextAttackBar.SetTitle(name);

    public void SetNextAttackCharge(float value, float total = NoTotal) => _nextAttackBar.SetProgress(value, total);

    public void FlashProgressBar(float time) => _progressBar.DoFlash(time);

    public void SetCurrentTarget(Sprite? portrait)
    {
        _currentTargetPortrait.Sprite = portrait;
        // The legendary frame hangs under the portrait's own object, so it disappears together
        // with a null portrait.
        _currentTargetPortrait.Object.SetActive(portrait is not null);
    }
}
