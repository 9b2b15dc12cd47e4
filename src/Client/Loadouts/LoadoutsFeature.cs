/*
 * Registers the loadout modals with the UI templates and adds samples that open them in various
 * states. Register only stores the sample lambdas; the player, campaign and configuration are read
 * when a sample runs. The editor samples share the OpenEditor helpers, which set up a battle and
 * the stored loadout.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

[Feature]
public static class LoadoutsFeature
{
    private static Player Player => Init.Instance.Player;

    private static LevelLoadout StoredLoadout => Player.GameProgress.LoadoutsById[(int)LoadoutId.CampaignEasy];

    public static void Register()
    {
        UiTemplates.AddModal<LoadoutV2Modal>();
        UiTemplates.AddModal<LowPowerWarningModal>();
        UiTemplates.AddModal<MostUsedHeroesListModal>();
        UiTemplates.AddModal<SynergiesModal>();
        UiTemplates.AddModal<LoadoutBrowserModal>();

        AppSamples.Add("loadout", static () => OpenEditor(false));
        // The second SetLoadout replaces the stored loadout with an empty one.
        AppSamples.Add("loadout-first", static () => OpenEditor(false).SetLoadout(null), "AfterIntro");
        AppSamples.Add("loadout-elements", static () => OpenEditor(true), "Veteran");
        AppSamples.Add(
            "loadout-rules",
            static () =>
            {
                // Needs at least one event with three levels in the configuration. The filter and
                // rule text are copied from it, so the editor shows real rules.
                var rung = Player.GameConfiguration.BotBattles.BotBattleEvents[0].Levels[2];
                OpenEditor(
                    new GameplayConfig
                    {
                        Mode = GameplayConfig.Types.GameModeType.BotBattleCastleConquest,
                        LoadoutFilterId = rung.LoadoutFilterId,
                        GameRuleText = rung.GameRuleText,
                    }
                );
            },
            "Veteran"
        );
        // Having no level, this battle gets the tower's title and not an area's.
        AppSamples.Add(
            "loadout-tower",
            static () => OpenEditor(new GameplayConfig { Mode = GameplayConfig.Types.GameModeType.MagicTower }),
            "Veteran"
        );
        AppSamples.Add("loadout-heroes", static () => ClickSoon(OpenEditor(true).ShowHeroes), "Veteran");
        AppSamples.Add("loadout-spells", static () => ClickSoon(OpenEditor(false).ShowSpells));
        AppSamples.Add("loadout-low-power", static () => LowPowerWarningModal.Open());
        AppSamples.Add(
            "loadout-synergies",
            static () => SynergiesModal.Open().Setup(Player.GameConfiguration.Synergies.Synergies_.Take(3))
        );
        // Both lists come from the same ids, so they pair up one to one. Each id doubles as its
        // score, which ranks higher ids first.
        AppSamples.Add(
            "loadout-most-used",
            static () =>
                MostUsedHeroesListModal.Open(
                    new() { CharacterIds = { World.GetAllHeroIds() }, Scores = { World.GetAllHeroIds().Select(id => (float)id) } }
                )
        );
        // With a null filter every saved hero and spell passes, and with a null callback nobody is
        // told of a loaded one.
        AppSamples.Add(
            "loadout-saved",
            static () => LoadoutBrowserModal.Open().Setup(StoredLoadout, LoadoutId.CampaignEasy, null, null),
            "Veteran"
        );
    }

    private static LoadoutV2Modal OpenEditor(bool withElements)
    {
        // The first level of the campaign's second point of interest, which must exist.
        var level = World.GetMainCampaign().Pois[1].Levels[0];
        // Campaign mode, a level and a difficulty above zero are together what the editor needs to
        // ask for statistics and recommended power.
        var battle = new GameplayConfig
        {
            Mode = GameplayConfig.Types.GameModeType.Campaign,
            LevelRef = level.FullLevelRef,
            DifficultyOfLevel = 1,
        };
        if (withElements)
            battle.ElementalEnhancement = new()
            {
                StrongPresence = { ElementalType.Fire, ElementalType.Air },
                SuperiorPresence = { ElementalType.Water },
            };
        return OpenEditor(battle);
    }

    private static LoadoutV2Modal OpenEditor(GameplayConfig battle) =>
        LoadoutV2Modal.Open().SetLoadout(StoredLoadout).SetGameplayConfig(battle).SetLoadoutId(LoadoutId.CampaignEasy);

    // The editor fills itself in its first frame.
    private static void ClickSoon(ScalingButton button) => new Sequence().AppendInterval(0.1f).Append(button.OnClick.Raise);
}
