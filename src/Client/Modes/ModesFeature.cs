/*
 * Registers the user interface of the game modes in one pass: the panels for the menu's Home
 * column, then the modal templates, then the samples. Types are passed as generic arguments and no
 * instance is made here, so a further mode panel or modal gets its own line in Register.
 * BattleResultModal, which lays itself out through ITemplate, is one of them.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class ModesFeature
{
    public static void Register()
    {
        MenuPanels.Add<ElementalDungeonPanel>(MenuColumn.Home);
        MenuPanels.Add<ExpeditionPanel>(MenuColumn.Home);
        MenuPanels.Add<ArenaModePanel>(MenuColumn.Home);
        MenuPanels.Add<AlmanacPanel>(MenuColumn.Home);
        UiTemplates.AddModal<ElementalDungeonInfoModal>();
        UiTemplates.AddModal<AlmanacArticleModal>();
        UiTemplates.AddModal<ArenaHistoryModal>();
        UiTemplates.AddModal<MatchMakingModal>();
        UiTemplates.AddModal<FriendlyMatchListModal>();
        UiTemplates.AddModal<FriendlyMatchSetupModal>();
        UiTemplates.AddModal<StartWaveChallengeModal>();
        UiTemplates.AddModal<BotBattleModeModal>();
        UiTemplates.AddModal<MegaBossModeModal>();
        UiTemplates.AddModal<InspectMegaBossesModal>();
        UiTemplates.AddModal<CloudBattleInfoModal>();
        UiTemplates.AddModal<EventInfoModal>();
        UiTemplates.AddModal<ReplayRewardInfoModal>();
        UiTemplates.AddModal<BattleResultModal>();
        ModeSamples.Register();
    }
}
