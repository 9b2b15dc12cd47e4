/*
 * Lets the reward modal offer the next battle. SetNextLevelGameplayConfig stores a config, whose
 * presence changes how the summary looks and how a tap leaves it. PlayNextLevel and
 * ReturnToMainMenu are the two ways on from there, and both finish with Close.
 */
using Proto;

// After a won level the summary offers the next one.
public partial class OpenChestModal
{
    public void SetNextLevelGameplayConfig(GameplayConfig? config)
    {
        if (config is null)
            return;
        _nextLevelConfig = config;
        var cost = config.GetEnergyLevelCost();
        _nextLevelButtonEnergyCostText.Set(cost).Object.SetActive(cost >= 1);
    }

    private void PlayNextLevel()
    {
        // The energy can arrive after the player has left.
        if (!Exists(this) || IsClosing || _nextLevelConfig is not { } config)
            return;
        if (!config.CanAffordLevel())
        {
            // Passes itself as the callback, so a later call repeats the guards and the energy
            // check from the top.
            OutOfEnergyModal.Open(PlayNextLevel, false, null);
            return;
        }

        var root = Init.Instance;
        if (root.PeekSceneStack() == Globals.LEVEL_COMPLETED_SCENE_PATH)
            root.PopSceneStack();
        root.Onboarding?.OnContinueFromChest();
        if (root.MetaGame.GetAreaFromLevelRef(config.LevelRef) is { } area && root.MetaGame.ShowStoryOnEntry(area))
            StorySequencePlayerModal.Open().Setup(area.OpeningStoryId, () => StartBattle(config));
        else
            StartBattle(config);
        // With a story this runs before the battle starts; the callback doesn't need the modal,
        // because StartBattle is static and config is a captured local.
        Close();
    }

    private static void StartBattle(GameplayConfig config) =>
        Init.Instance.GameModeList.GetDescriptor(config.Mode)?.TriggerStartFlow(false, config);

    private void ReturnToMainMenu()
    {
        Init.Instance.PreloadMainMenuScene();
        Init.Instance.GameActions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        Init.Instance.GameActions.Start(false);
        Close();
    }
}
