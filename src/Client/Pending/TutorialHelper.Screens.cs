using Proto.Tutorial;

// TODO: lookups into screens that do not exist yet.
public static partial class TutorialHelper
{
    internal static string? ShownEventOriginId => null;

    private static int? ScratchesLeft() => null;

    private static SceneObject? FindUnopenedDailyBox() => null;

    private static SceneObject? FindTrophyReward(TrophyRoadRewardUIElement wanted) => null;
}
