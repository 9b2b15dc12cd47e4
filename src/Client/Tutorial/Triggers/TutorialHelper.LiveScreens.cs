/*
 * Finds tutorial targets and state in menu panels that are live right now. A missing panel gives
 * null rather than an error, so callers treat it like a target that isn't there.
 */
using Proto.Tutorial;

// Lookups into the event map, the scratch boxes and the trophy road.
public static partial class TutorialHelper
{
    internal static string? ShownEventOriginId => (MainMenuScene.Instance?.GetCurrentPanel() as EventPanel)?.CurrentEvent?.OriginId;

    private static ScratchBonusPanel? ScratchPanel =>
        MainMenuScene.Instance?.GetPanel(Proto.MainMenuScene.Types.Panel.Gamemode)
            is GameModePanel { ScratchPanel: { IsSetUp: true } panel }
            ? panel
            : null;

    /// <summary>
    /// Null means that no scratch panel is set up, which differs from 0 scratches left.
    /// </summary>
    private static int? ScratchesLeft() => ScratchPanel?.ScratchesLeft;

    private static SceneObject? FindUnopenedDailyBox() => ScratchPanel?.Buttons.FirstOrDefault(static button => !button.Completed)?.Object;

    /// <summary>
    /// Takes the last match: if entries 2, 3 and 4 can all be collected, the result is the button
    /// of entry 4.
    /// </summary>
    private static SceneObject? FindTrophyReward(TrophyRoadRewardUIElement wanted) =>
        (MainMenuScene.Instance?.GetCurrentPanel() as TrophyProgressPanel)
            ?.Entries.LastOrDefault(entry =>
                wanted.TypeCase switch
                {
                    TrophyRoadRewardUIElement.TypeOneofCase.CanBeCollected => entry.CollectionState == TrophyProgressEntry.State.Available,
                    TrophyRoadRewardUIElement.TypeOneofCase.Id => entry.Id == wanted.Id,
                    _ => false,
                }
            )
            ?.Button.Object;
}
