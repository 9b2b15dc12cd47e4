/*
 * Compares the top modal, the current menu panel and the loadout editor with what a trigger asks
 * for, reading them afresh on each call. A menu condition holds only while no modal is open, and a
 * modal condition needs the right one on top. Fields left at their defaults, such as an empty
 * event id or a game mode of 0, match anything. TryMoveToTriggerLocation works the other way round
 * and opens the place that a trigger names.
 */
using Proto;
using CardsTab = Proto.MainMenuScene.Types.CardsPanelTabs;
using ModalKind = Proto.ModalOpen.Types.Modal;
using Panel = Proto.MainMenuScene.Types.Panel;
using State = Proto.Trigger.Types.State;
using StateCase = Proto.Trigger.Types.State.StateOneofCase;

// The parts of triggers that depend on what is on the screen.
public static partial class TutorialHelper
{
    private static Modal? TopModal => Init.Instance.GetTopModal(true);
    private static MainMenuPanelBase? CurrentPanel => MainMenuScene.Instance?.GetCurrentPanel();

    /// <summary>
    /// A null modal matches none of the listed kinds. TutorialRunner tries the enum's nonzero kinds
    /// against an open modal, so a kind added to the enum needs its own arm here or it ends in
    /// Refuse.
    /// </summary>
    public static bool IsModalOfType(Modal? modal, ModalKind kind) =>
        kind switch
        {
            ModalKind.Inspecthero => modal is InspectHeroModal,
            ModalKind.Loadout => modal is LoadoutV2Modal,
            ModalKind.InspectGearslot => modal is InspectGearSlotModal,
            ModalKind.ChestOpen => modal is OpenChestModal,
            ModalKind.WaveChallenge => modal is StartWaveChallengeModal,
            ModalKind.MegaBoss => modal is MegaBossModeModal,
            ModalKind.BotBattle => modal is BotBattleModeModal,
            ModalKind.BattleResult => modal is BattleResultModal,
            ModalKind.EventShop => modal is EventShopModal,
            _ => Refuse($"unknown tutorial modal type: {kind}"),
        };

    /// <summary>For developers: opens the panel or the loadout editor that a trigger names.</summary>
    public static void TryMoveToTriggerLocation(Trigger trigger)
    {
        if (trigger.ModalOpen is { Modal: ModalKind.Loadout })
            LoadoutV2Modal
                .Open()
                .SetGameplayConfig(GameplayConfig.CreateDummy())
                .SetLoadoutId(LoadoutId.CampaignEasy)
                .SetLoadout(Player.GameProgress.GetLoadout(LoadoutId.CampaignEasy));
        else if (trigger.MainMenu is { Panel: not Panel.Any and var panel } && MainMenuScene.Instance is { } menu)
            TutorialRunner.ShowPanel(menu, panel);
    }

    private static bool IsMenuShowing(Proto.MainMenuScene wanted)
    {
        // This comes before the test for Any, so even a trigger that accepts any panel waits until
        // modals are closed and a panel is current.
        if (TopModal is not null || CurrentPanel is not { } panel)
            return false;
        if (wanted.Panel == Panel.Any)
            return true;

        return panel.Object.ActiveSelf
            && panel.TutorialPanelId == wanted.Panel
            && wanted.Panel switch
            {
                Panel.Heroes => wanted.CardsTab == CardsTab.TabAny || wanted.CardsTab == HeroesPanel.CurrentTab,
                Panel.EventMap => IsEventShown(wanted.EventOriginId),
                _ => true,
            };
    }

    /// <summary>
    /// The type test runs first, and its short circuit is what allows the cast to BattleResultModal
    /// below.
    /// </summary>
    private static bool IsModalShowing(ModalOpen wanted) =>
        IsModalOfType(TopModal, wanted.Modal)
        && wanted.Modal switch
        {
            ModalKind.BattleResult => wanted.BattleResultGameMode == 0
                || wanted.BattleResultGameMode == ((BattleResultModal)TopModal!).GameModeShown,
            ModalKind.EventShop => IsEventShown(wanted.EventOriginId),
            _ => true,
        };

    /// <summary>
    /// With no event panel current, the shown id is null, so a trigger that names an event can't
    /// match.
    /// </summary>
    private static bool IsEventShown(string originId) => originId.Length == 0 || originId == ShownEventOriginId;

    /// <summary>
    /// The modal state is compared by number, so both enums must keep the same values. The last arm
    /// reads LoadoutGameplayConfig, which is null while the oneof holds another case, so callers
    /// may pass only loadout states.
    /// </summary>
    private static bool IsLoadoutStateTrue(LoadoutV2Modal modal, State state) =>
        state.StateCase switch
        {
            StateCase.LoadoutHasAllHeroes => modal.AllHeroSlotsAssigned,
            StateCase.LoadoutNotHasAllHeroes => !modal.AllHeroSlotsAssigned,
            StateCase.LoadoutHasAllSpells => modal.AllSpellSlotsAssigned,
            StateCase.LoadoutModalState => (int)modal.State == (int)state.LoadoutModalState.State,
            StateCase.LoadoutState => HasLoadout(modal, state.LoadoutState),
            _ => state.LoadoutGameplayConfig.LevelRef.Length == 0 || state.LoadoutGameplayConfig.LevelRef == modal.LevelRef,
        };

    /// <summary>
    /// Empty lists demand nothing. With heroes 3 and 7 wanted and 9 excluded, a loadout of 3, 5 and
    /// 7 passes, while 3, 7 and 9 fails.
    /// </summary>
    private static bool HasLoadout(LoadoutV2Modal modal, LoadoutState wanted) =>
        wanted.HeroesInLoadout.All(modal.IsHeroAssigned)
        && !wanted.ExcludedHeroes.Any(modal.IsHeroAssigned)
        && wanted.SpellsInLoadout.All(modal.IsSpellAssigned)
        && !wanted.ExcludedSpells.Any(modal.IsSpellAssigned);
}
