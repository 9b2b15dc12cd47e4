/*
 * Registers the inspector modals with the template registry, then adds named samples that each
 * open one of those modals, or a card's examine view, on ready data. The sample bodies are static
 * lambdas, so the player's inventory is read when a sample runs and not during registration. Most
 * samples take their hero, spell or soul from the current player, and the ones for missing or
 * examined items take the last id of the world tables instead. OpenHero and Soul hold the steps
 * that several samples share. A sample works only if the player has what it asks for, such as a
 * second hero or a soul in the wanted state.
 */
using Brightoak.UI;
using Proto;
using static Modal.InspectModalViewMode;
using Hero = Proto.Player.Inventory.Types.Hero;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;
using Tab = InspectHeroV2Modal.InspectHeroTab;

namespace Brightoak;

/// <summary>The inspectors of heroes, spells, abilities, skins and souls.</summary>
[Feature]
public static class InspectorsFeature
{
    private const string Veteran = "Veteran";

    private static Player Player => Init.Instance.Player;

    /// <summary>
    /// Evaluated on each use, so it follows the current inventory; the hero list must not be empty.
    /// </summary>
    private static Hero FirstHero => Player.Inventory.Heroes[0];

    public static void Register()
    {
        UiTemplates.AddModal<InspectHeroModal>();
        UiTemplates.AddModal<InspectHeroV2Modal>();
        UiTemplates.AddModal<HeroBackstoryModal>();
        UiTemplates.AddModal<InspectSpellModal>();
        UiTemplates.AddModal<InspectSpecialAbilityModal>();
        UiTemplates.AddModal<InspectPassiveAbilityModal>();
        UiTemplates.AddModal<SelectHeroSkinModal>();
        UiTemplates.AddModal<InspectHeroSoulModal>();
        UiTemplates.AddModal<InspectCapturedSoulModal>();
        UiTemplates.AddModal<ActivateSoulInHeroModal>();
        UiTemplates.AddModal<CaptureHeroSoulModal>();
        UiTemplates.AddModal<SoulTierInfoModal>();

        AppSamples.Add("inspect-hero-story", static () => OpenHero(Tab.Background));
        AppSamples.Add("inspect-hero-stats", static () => OpenHero(Tab.StatsAndPowers));
        AppSamples.Add("inspect-hero-skills", static () => OpenHero(Tab.SkillsAndGear), Veteran);
        // Index 1 needs a player with at least two heroes.
        AppSamples.Add("inspect-hero-compact", static () => InspectHeroModal.Open().SetHero(Player.Inventory.Heroes[1], Owned), Veteran);
        AppSamples.Add(
            "inspect-hero-examined",
            static () => CardSetup.CreateHeroCard(World.GetAllHeroIds().Last(), 1).OpenInspectModalInExamineMode()
        );
        // The hero is built from a world id and not looked up in the inventory, so the sample does
        // not depend on the heroes the player has.
        AppSamples.Add(
            "inspect-hero-missing",
            static () => InspectHeroV2Modal.OpenV2().SetHero(InspectModalTools.CreateHero(World.GetAllHeroIds().Last(), 1), NotOwned)
        );
        AppSamples.Add(
            "inspect-spell-missing",
            static () => InspectSpellModal.Open().SetSpell(InspectModalTools.CreateSpell(World.GetAllSpellIds().Last(), 1), NotOwned)
        );
        AppSamples.Add("inspect-backstory", static () => HeroBackstoryModal.Open().Setup(MetaGameTools.GetHeroBackstory(FirstHero.Id)!));
        // The modal receives a linked-list node and not a bare card, which lets it reach the
        // neighbouring spells. With no spells in the inventory, First is null.
        AppSamples.Add(
            "inspect-spell",
            static () =>
                InspectSpellModal
                    .Open()
                    .SetSpell(
                        new LinkedList<CardSetup>(
                            Player.Inventory.Spells.Select(spell => CardSetup.CreateSpellCardFromInventory(spell.TypeId)!)
                        ).First
                    )
        );
        AppSamples.Add("inspect-special", static () => InspectSpecialAbilityModal.Open().Setup(FirstHero, null, Owned), Veteran);
        AppSamples.Add(
            "inspect-passive",
            static () => InspectPassiveAbilityModal.Open().Setup(0, Player.MetaGame.GetPassiveLevel(FirstHero, 0), true, FirstHero)
        );
        AppSamples.Add("inspect-skins", static () => SelectHeroSkinModal.Open().Setup(FirstHero), Veteran);
        AppSamples.Add("soul-collecting", static () => InspectHeroSoulModal.Open().Setup(Soul(SoulState.Collecting), Owned), Veteran);
        AppSamples.Add("soul-capture", static () => CaptureHeroSoulModal.Open().Setup(Soul(SoulState.ReadyToCapture)), Veteran);
        AppSamples.Add("soul-captured", static () => InspectCapturedSoulModal.Open().Setup(Soul(SoulState.Captured), true), Veteran);
        AppSamples.Add("soul-activated", static () => InspectCapturedSoulModal.Open().Setup(Soul(SoulState.Activated), true), Veteran);
        AppSamples.Add("soul-activate", static () => ActivateSoulInHeroModal.Open().Setup(Player.Inventory.Heroes[1]), Veteran);
        AppSamples.Add("soul-tiers", static () => SoulTierInfoModal.OpenModal().Setup(1, 2, false), Veteran);
    }

    /// <summary>
    /// First throws when no owned soul has the wanted state, so each soul sample needs a player
    /// with a matching soul.
    /// </summary>
    private static HeroSoul Soul(SoulState state) => Player.Inventory.HeroSouls.SoulsOwned.First(soul => soul.State == state);

    /// <summary>
    /// Opens the hero inspector on the given tab, with all the player's heroes in one linked list
    /// so that the node passed on gives access to its neighbours.
    /// </summary>
    private static void OpenHero(Tab tab)
    {
        // Neither OpenV2 nor SetHero is given the tab, so it travels through this saved option and
        // is written before the modal opens. The option keeps the new value afterwards.
        Player.SaveGame.Options.InspectHeroTabIndex = (uint)tab;
        var cards = new LinkedList<CardSetup>(Player.Inventory.Heroes.Select(hero => CardSetup.CreateHeroCardFromInventory(hero.Id)));
        // The stats tab starts on the second hero and the other tabs on the first. With a single
        // hero, Next is null and SetHero receives null.
        InspectHeroV2Modal.OpenV2().SetHero(tab == Tab.StatsAndPowers ? cards.First!.Next : cards.First);
    }
}
