// TODO: the in-level tutorial, as far as the battle scene calls it.
public sealed class LevelTutorialRunner : Component
{
    /// <summary>
    /// Null at all times, even after SetTutorialStep, so callers must handle the case of no step.
    /// </summary>
    public Tutorial.TutorialStep? CurrentTutorialStep => null;
    public bool SkipTutorialAllowed => false;

    public void Setup(
        LevelUi.LevelUiMaster levelUiMaster,
        BottomLayoutDef bottomLayout,
        Camera mainCamera,
        Camera worldCamera,
        PlayerGo assignedPlayer
    ) { }

    public void SetTutorialStep(Tutorial.TutorialStep? move, bool onDestroy) { }

    public void UpdateTutorial(bool isUiReady) { }

    public void CloseAllMsgBoxes() { }
}

public sealed partial class PlayerGo
{
    public void AdvanceLevelTutorialStep() { }
}

namespace Tutorial
{
    public partial class TutorialStep
    {
        /// <summary>
        /// Not virtual, so ForcedAutoplay also answers true; a step that is to forbid autoplay
        /// needs this member changed first.
        /// </summary>
        public bool AutoPlayAllowed => true;
        public bool GameSpeedChangeAllowed => true;
    }

    public partial class ForcedAutoplay : TutorialStep;
}
