/*
 * Registers the reward modals and adds named samples that open them with made-up rewards. The
 * sample rewards are built from the current player's inventory and the game's configuration. That
 * happens inside the lambdas, so the data is read when a sample is opened and not during Register.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

[Feature]
public static class RewardsFeature
{
    /// <summary>
    /// Looked up on each use, so the samples follow the player that Init holds at that moment.
    /// </summary>
    private static Player Player => Init.Instance.Player;

    public static void Register()
    {
        UiTemplates.AddModal<OpenChestModal>();
        UiTemplates.AddModal<DisplayPrizeModal>();
        UiTemplates.AddModal<CardLevelUpModal>();
        UiTemplates.AddModal<PlayerLevelUpModal>();

        AppSamples.Add("chest", static () => OpenChestModal.Open(SampleChest()));
        AppSamples.Add(
            "chest-new-hero",
            static () => OpenChestModal.Open(new ChestReward { ChestId = SampleChestId(ChestVisual.LargeRoyal), HeroCards = { NewHero() } })
        );
        // Runs as a coroutine, because reaching the summary takes several frames.
        AppSamples.Add("chest-summary", static () => Init.Instance.Run(TapToSummary()));
        AppSamples.Add(
            "prize",
            static () =>
                DisplayPrizeModal
                    .Open()
                    .Setup(
                        new Prize
                        {
                            Gold = 500,
                            Gems = 20,
                            Energy = 15,
                            Keys = 2,
                            GearMaterials = new() { Rare = 12 },
                        }
                    )
        );
        // The prize is looked up for the same level that the modal announces, so change both
        // numbers together.
        AppSamples.Add(
            "player-level-up",
            static () => PlayerLevelUpModal.Open(5, Player.MetaGame.GetPlayerLevelUpPrize(5), [SampleChest()])
        );
        // Uses the first hero of the inventory, so the player must own at least one.
        AppSamples.Add(
            "card-level-up",
            static () => CardLevelUpModal.Open().Setup(CardSetup.CreateHeroCardFromInventory(Player.Inventory.Heroes[0].Id, -8))
        );
        AppSamples.Add(
            "spell-level-up",
            static () => CardLevelUpModal.Open().Setup(CardSetup.CreateSpellCardFromInventory(Proto.SpellTypeId.Freeze, -8)!),
            "Veteran"
        );
        AppSamples.Add("player-level-info", static () => PlayerLevelUpModal.Open());
    }

    private static System.Collections.IEnumerator TapToSummary()
    {
        var modal = OpenChestModal.Open(SampleChest());
        var level = World.GetMainCampaign().Pois[0].Levels[0];
        // The next level is set before the tapping starts, so that the modal already knows it when
        // the summary appears.
        modal.SetNextLevelGameplayConfig(GameplayConfig.CreateIntroPoi(level.FullLevelRef, level.LevelPath));
        // Presses back once a frame until the summary is reached, and gives up if the modal is
        // gone. The yield lets the modal react between two presses.
        while (Exists(modal) && !modal.IsInSummary)
        {
            modal.OnBackPressed();
            yield return null;
        }
    }

    private static string SampleChestId(ChestVisual visual)
    {
        var chests = Player.GameConfiguration.Chests.Chests;
        // Falls back to the first chest when none has the wanted look, so the configuration must
        // hold at least one.
        return (chests.FirstOrDefault(chest => chest.ChestVisual == visual) ?? chests[0]).Id;
    }

    /// <summary>
    /// Gives half of the cards owned for up to two heroes, but at least one: 9 owned cards give 4,
    /// and 1 gives 1 instead of 0. The player needs at least one spell, and the drop table at least
    /// one rare piece of gear.
    /// </summary>
    private static ChestReward SampleChest() =>
        new()
        {
            ChestId = SampleChestId(ChestVisual.MediumRegular),
            Gold = 340,
            Gems = 5,
            GearMaterial = new() { Common = 14 },
            GearPieces =
            {
                new GearPiece { Id = World.GetGearInDropTable(null, Rarity.Rare)[0].Id, Level = 1 },
            },
            HeroCards =
            {
                Player
                    .Inventory.Heroes.Take(2)
                    .Select(hero => new HeroCardStack { Id = hero.Id, Count = Math.Max(1, hero.CardsOwned / 2) }),
            },
            SpellCards =
            {
                new SpellCardStack { TypeId = Player.Inventory.Spells[0].TypeId, Count = 2 },
            },
        };

    private static HeroCardStack NewHero()
    {
        // Takes the last hero that the player does not own. Last throws if there is none, so the
        // sample needs a player with a hero still missing.
        var stack = new HeroCardStack { Id = World.GetAllHeroIds().Last(id => id.GetInventoryHero() is null), Count = 1 };
        // The local inventory is first set from the player's and then receives the card, so the
        // order of these two calls matters.
        RewardLocalInventory.SetLocalInventory(Player.Inventory);
        RewardLocalInventory.ApplyHeroCards([stack]);
        return stack;
    }
}
