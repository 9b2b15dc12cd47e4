/*
 * Plays the opening of chests through the real user interface, from the first card to the closing
 * of the modal. Some tests hand OpenChestModal a reward directly, while others prepare the
 * server's player first and then launch the client, so that it loads the changed state. Card gives
 * the card that is on show, and TapUntilClosed taps through whatever is left. The timing checks
 * use Clock.Time, the game's own clock.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;

public sealed class ChestTests : CollectionTest
{
    private static string ChestId => Player.GameConfiguration.Chests.Chests[0].Id;

    /// <summary>
    /// Null while no card is on show, so callers wait for it before they read its setup.
    /// </summary>
    private static CardFromChest? Card => Shown<CardFromChest>().LastOrDefault();

    [Fact]
    public void Of_two_bought_chests_with_one_hero_only_the_first_holds_taps_back()
    {
        Start();
        // The player must not own this hero, or the first chest wouldn't count as new either.
        var hero = World.GetAllHeroIds().First(id => id.GetInventoryHero() is null);
        var chest = new ChestReward
        {
            ChestId = ChestId,
            HeroCards =
            {
                new HeroCardStack { Id = hero, Count = 2 },
            },
        };
        // The second chest has to know what the first one held. Both count on this local
        // inventory, which must be set before the queue starts and is cleaned by the last action.
        RewardLocalInventory.SetLocalInventory(Player.Inventory);
        Root.GameActions.Queue(new GameActionOpenChest(chest));
        Root.GameActions.Queue(new GameActionOpenChest(chest));
        Root.GameActions.Queue(new GameActionCleanLocalInventory());
        Root.GameActions.Start(false);

        var (first, firstSeconds) = TapThrough();
        var (second, secondSeconds) = TapThrough();

        // The first chest brings 2 cards of a new hero. The second adds 2 more, so it shows 4 and
        // is no longer new.
        Assert.Equal((true, 2), (first.IsItNewCard, first.CardsOwned));
        Assert.Equal((false, 4), (second.IsItNewCard, second.CardsOwned));
        // Both chests are tapped without a pause, so the time over 4 seconds is what the reveal of
        // a new hero holds back.
        Assert.InRange(firstSeconds, 4.15f, 5.5f);
        Assert.InRange(secondSeconds, 0, 1);
        WaitUntilIdle();
        // The chests were made up here and not granted by the server, so the hero is gone once the
        // local inventory is cleaned.
        Assert.Null(RewardLocalInventory.Inventory!.FindHero(hero));

        (CardSetup Card, float Seconds) TapThrough()
        {
            var modal = WaitForModal<OpenChestModal>();
            Until(() => Card is not null);
            // Card and time are taken before the first tap, because the taps replace the card and
            // end with the modal closed.
            var (card, start) = (Card!.CardSetup, Clock.Time);
            TapUntilClosed(modal);
            return (card, Clock.Time - start);
        }
    }

    [Fact]
    public void Taps_wait_for_a_late_reward_and_a_double_tap_advances_once()
    {
        Start();
        // A ChestPrize names the chest but not what is in it. The modal has to wait until
        // SetupReward brings the contents.
        var modal = OpenChestModal.Open(new ChestPrize { Id = ChestId });
        Wait(2);
        TapScreen();
        Mouse.Tap(Key.Escape);
        Wait(1);
        modal.SetupReward(
            new ChestReward
            {
                ChestId = ChestId,
                Gold = 5,
                Gems = 5,
                Keys = 5,
            }
        );
        Until(() => Card is not null);
        // Gold is the first card, so neither the early tap nor Escape was saved up to skip it or
        // to close the modal.
        Assert.Equal(CardType.Gold, Card!.CardSetup.CardType);

        // There is no Wait between these taps. If both counted, the keys would be on show below
        // instead of the gems.
        TapScreen();
        TapScreen();
        Wait(1);

        Assert.Equal(CardType.Gems, Assert.Single(Shown<CardFromChest>()).CardSetup.CardType);
        TapUntilClosed(modal);
    }

    [Theory]
    [InlineData(true, false, Globals.MAINMENU_SCENE_PATH)]
    [InlineData(false, false, Globals.MAINMENU_SCENE_PATH)]
    [InlineData(true, true, Globals.LEVEL_SCENE_PATH)]
    public void The_chest_of_a_won_level_leads_away_from_the_result(bool hasChest, bool playsOn, string expectedScene)
    {
        StartServer();
        Server.Grant(
            new()
            {
                Stones =
                {
                    new StoneStack { Type = StoneType.StoneEnergy5, Count = 1 },
                },
            }
        );
        // Without energy, going on to the next level must pass through the stone that refills it.
        // Like the grant, this comes before Launch.
        Server.Edit(static player => player.Inventory.Wallet.Energy = 0);
        Launch();
        WaitForMenu();
        var stones = StonesOnServer();
        LevelCompletedScene.Open(null, null);
        WaitForScene(Globals.LEVEL_COMPLETED_SCENE_PATH);
        Player.MetaGame.GetFirstUncompletedMainThreadLevel(null, out var area, out var level, out var difficulty);
        var next = GameplayConfig.CreateFromMapPanel(
            GameplayConfig.Types.GameModeType.Campaign,
            1,
            difficulty,
            level!.FullLevelRef,
            level.LevelPath,
            area!.ElementalEnhancement,
            "",
            "",
            new() { ContextType = GameModeContextType.NormalContext }
        );
        // An empty ChestId makes a reward that has gold but no chest.
        var modal = OpenChestModal.Open(new ChestReward { ChestId = hasChest ? ChestId : "", Gold = 5 });
        modal.SetNextLevelGameplayConfig(next);

        // Playing on leads from the button to the missing energy, then to the stone that is used,
        // and at last to the level. Story sequences may lie on top and are tapped away.
        if (playsOn)
        {
            Until(() => Card?.IsCardVisible == true);
            TapScreen();
            Wait(1);
            Press("Next level");
            Click(WaitForModal<OutOfEnergyModal>().OKButton);
            Click(WaitForModal<InspectStoneModal>().UseButton);
            Until(() => !Exists(modal));
            while (Root.GetTopModal(true) is StorySequencePlayerModal)
                TapScreen();
        }
        else
        {
            TapUntilClosed(modal);
        }

        WaitForScene(expectedScene);
        // The server's count shows that exactly one stone was spent, and none when the player goes
        // back to the menu.
        Assert.Equal(playsOn ? stones - 1 : stones, StonesOnServer());
        // The next battle doesn't lead back to this result.
        Assert.NotEqual(Globals.LEVEL_COMPLETED_SCENE_PATH, Root.PeekSceneStack());

        int StonesOnServer() => Server.Player().Inventory.GetStoneCountByType(StoneType.StoneEnergy5);
    }

    [Fact]
    public void The_key_chest_can_be_claimed_after_a_refusal()
    {
        StartServer();
        Server.Edit(player => player.Inventory.Rewards.DailyModeKeys = 1000);
        Launch();
        WaitForMenu();
        Wait(1);
        var info = Shown<ChestInfo>()[0];

        // Replaces the answer to one request. The second click on the chest then reaches the
        // server as usual.
        AnswerOnce("consume_reward", new ConsumeRewardResponse { Error = new() { Error = Error.GenericError } });
        Click(info.ChestButton);
        DismissError();
        // Read after the refusal is dismissed, as the state that must return once the chest is
        // closed.
        var music = GlobalAudioHandler.Instance!.LastGameState;
        Click(info.ChestButton);

        var chest = WaitForModal<OpenChestModal>();
        Assert.NotEqual(music, GlobalAudioHandler.Instance.LastGameState);
        TapUntilClosed(chest);
        Assert.Equal(music, GlobalAudioHandler.Instance.LastGameState);
        var perChest = Player.MetaGameSetup.KeyRewards.KeysPerChest;
        // The keys of one chest are gone, so the refused attempt cost nothing. The menu must show
        // the same number.
        Assert.Equal(1000 - perChest, Server.Player().Inventory.Rewards.DailyModeKeys);
        Assert.Contains($"{1000 - perChest}/{perChest}", ShownTexts());
    }

    [Theory]
    [InlineData("prize", "+500")]
    [InlineData("card-level-up", "Level 5")]
    public void The_first_tap_completes_a_reveal_and_the_second_closes(string sample, string finalText)
    {
        OpenSample(sample);
        // Long enough for the reveal to begin, but too short for it to end by itself.
        Wait(0.3f);
        var modal = Root.GetTopModal(true)!;

        TapScreen();
        Assert.False(modal.IsClosing);
        // The first tap jumps to the end of the reveal: the final text is there and fully opaque,
        // while the modal stays open.
        Assert.Contains(Shown<Label>(), label => label.Text == finalText && label.Color.a == 1);

        TapScreen();
        Until(() => !Exists(modal), 20);
    }

    [Fact]
    public void A_tap_during_a_boosts_reveal_brings_its_banner()
    {
        Start();
        var boost = new HeroLevelBoost { HeroId = Player.Inventory.Heroes[0].Id, LevelsToBoost = 1 };
        OpenChestModal.Open(new ChestReward { ChestId = ChestId, HeroLevelBoosts = { boost } });
        Until(() => Card is CardFromChestLevelBoost);
        // The banner is still invisible this early in the reveal, so its full alpha after the tap
        // can only come from the tap.
        Wait(0.2f);
        Assert.Equal(0, Banner().Alpha);
        TapScreen();
        Assert.Equal(1, Banner().Alpha);

        // Finds the banner by its text: the last group among the card's parts that contains a
        // label with the toast. It is looked up again for each check.
        UiGroup Banner()
        {
            var text = Card!.CardSetup.ToastLocalizedText!.GetLocalizedString();
            return PartsOf<UiGroup>(Card).Last(group => PartsOf<Label>(group).Exists(label => label.Text == text));
        }
    }

    /// <summary>
    /// The limit turns a modal that ignores taps into a failed test instead of an endless loop.
    /// </summary>
    private void TapUntilClosed(Modal modal)
    {
        for (var taps = 0; Exists(modal); taps++)
        {
            Assert.True(taps < 1000, "The modal never closes");
            TapScreen();
        }
    }
}
