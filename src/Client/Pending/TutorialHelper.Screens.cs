using Proto;
using Proto.Tutorial;

// TODO: lookups into screens that do not exist yet.
public static partial class TutorialHelper
{
    internal static string? ShownEventOriginId => null;
    private static Proto.MainMenuScene.Types.CardsPanelTabs CurrentHeroesTab => 0;
    private static GameplayConfig.Types.GameModeType ShownBattleResultMode => 0;

    private static int? ScratchesLeft() => null;

    private static SceneObject? FindHeroCard(Predicate<HeroCardSetup> matches) => null;

    private static SceneObject? FindUnopenedDailyBox() => null;

    private static SceneObject? FindGearSlot(GearSlotUIElement wanted) => null;

    private static SceneObject? FindHeroSoul(HeroSoulUIElement wanted) => null;

    private static SceneObject? FindDungeonFloor(ElementalDungeonFloorUIElement wanted) => null;

    private static SceneObject? FindDungeonReward(ElementalDungeonRewardUIElement wanted) => null;

    private static SceneObject? FindPassiveButton(int index) => null;

    private static SceneObject? FindTrophyReward(TrophyRoadRewardUIElement wanted) => null;
}
