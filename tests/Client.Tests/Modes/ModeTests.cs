using Brightoak.Content.Configuration;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

public sealed class ModeTests : ModeFlowTest
{
    [Theory]
    [InlineData(GameModeType.WaveChallenge, false, new[] { typeof(BattleResultModal) })]
    [InlineData(GameModeType.MegaBoss, false, new[] { typeof(BattleResultModal) })]
    [InlineData(GameModeType.BotBattleCastleConquest, true, new[] { typeof(BattleResultModal), typeof(BotBattleModeModal) })]
    [InlineData(GameModeType.BotBattleRaceMode, false, new[] { typeof(BotBattleModeModal) })]
    [InlineData(GameModeType.EventsModeLevel, true, new[] { typeof(BattleResultModal), typeof(OpenChestModal) })]
    [InlineData(GameModeType.MagicTower, false, new Type[0])]
    public void An_event_mode_leads_through_its_battle_to_its_results(GameModeType mode, bool won, Type[] results)
    {
        // One ticket is enough.
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Veteran);
        Server.Edit(static player => player.Inventory.Wallet.TimedCurrency.ToList().ForEach(static tickets => tickets.Amount = 1));
        Launch();
        WaitForMenu();
        EnterEventArea(mode);
        ConfirmLoadout();
        WaitForBattle(mode);
        EndBattle(won);

        var modals = BackToMenu();
        Assert.Equal(results, modals.Intersect(results));
        Assert.DoesNotContain(typeof(ErrorMessageModal), modals);
        Assert.Equal(Server.Player().Inventory.Wallet, Player.Inventory.Wallet);
    }

    [Fact]
    public void The_dungeon_of_the_day_after_next_opens_without_a_new_login()
    {
        StartWithoutGuidance(SampleAccount.MidGame);
        Show<ElementalDungeonPanel>();
        // The hub's way there shows the element of the day.
        var tile = MainMenuScene.Instance!.GetCurrentPanel().Root.Widget<DungeonNavigationButton>();
        HashSet<string?> pictures = [];
        for (var hour = 0; hour < 48; hour++)
        {
            Server.Clock.Advance(TimeSpan.FromHours(1));
            Frames(2);
            WaitUntilIdle();
            pictures.UnionWith(
                PartsOf<UiImage>(tile).Select(static image => image.Sprite?.Name).Where(static name => name?.Contains("element") == true)
            );
        }
        Destroy(tile.Object);
        Assert.Equal(["element_air", "element_dark", "element_water"], pictures.Order());

        // At midnight this dungeon closes, too.
        ChooseFloor();
        WaitForModal<LoadoutV2Modal>();
        Server.Clock.Advance(TimeSpan.FromHours(12));
        ConfirmLoadout();
        Until(() => ShownTexts().Contains("This dungeon is closed today."));
        WaitUntilIdle();
        Assert.False(Root.IsModalOpen());

        ChooseFloor();
        ConfirmLoadout();
        WaitForBattle(Proto.GameplayConfig.Types.GameModeType.ElementalDungeon);
        Assert.Single(Calls, "login");

        void ChooseFloor()
        {
            Frames(40);
            Click(TutorialHelper.GetNormalElementalFloor(0)!.Object.GetInChildren<ButtonBase>()!);
        }
    }

    [Fact]
    public void A_bot_battle_without_a_configuration_does_not_start()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        Intercept = static path => path == "bot_battle_start" ? Reply(new BotBattleModeStartResponse()) : null;
        EnterEventArea(GameModeType.BotBattleRaceMode);
        ConfirmLoadout();
        Assert.Contains(typeof(ErrorMessageModal), BackToMenu());
        ClaimErrors();
    }

    [Fact]
    public void A_cleared_dungeon_floor_opens_the_next()
    {
        StartWithoutGuidance(SampleAccount.MidGame);
        Click(Show<ElementalDungeonPanel>().Floors[0]);
        ConfirmLoadout();
        WaitForBattle(GameModeType.ElementalDungeon);
        EndBattle(true);

        Assert.Contains(typeof(DisplayPrizeModal), BackToMenu());
        Assert.Equal(
            [1, 2],
            ((ElementalDungeonPanel)TopPanel).Floors.Where(static floor => floor.IsOpen).Select(static floor => floor.Floor)
        );
    }

    [Fact]
    public void An_expedition_survives_a_refused_start_then_runs_and_pays()
    {
        StartWithoutGuidance(SampleAccount.MidGame);
        var trips = Show<ExpeditionPanel>().Buttons;
        var gold = Player.Inventory.Wallet.Gold;
        Intercept = static _ => Reply(new StartExpeditionResponse { Error = new() { Error = Error.GenericError } });
        Click(trips[0]);
        WaitForModal<ErrorMessageModal>();
        BackToMenu();
        ClaimErrors();
        Assert.All(trips, static trip => Assert.True(trip.IsInState(ExpeditionButton.EState.Idle)));

        Intercept = null;
        Click(trips[0]);
        WaitUntilIdle();
        Assert.True(trips[0].IsInState(ExpeditionButton.EState.Running) && trips[1].IsInState(ExpeditionButton.EState.Disabled));

        Server.Clock.Advance(TimeSpan.FromMinutes(2));
        Until(() => trips[0].IsInState(ExpeditionButton.EState.WaitToCollect));
        Click(trips[0]);
        WaitUntilIdle();
        Assert.True(Server.Player().Inventory.Wallet.Gold > gold);
        Assert.Equal(Server.Player().Inventory.Wallet.Gold, Player.Inventory.Wallet.Gold);
        Assert.True(trips[0].IsInState(ExpeditionButton.EState.Idle));
    }

    [Fact]
    public void A_boosted_expedition_takes_as_long_as_its_row_says()
    {
        DebugGlobals.EnableTutorials = false;
        StartServer();
        Server.Edit(player =>
            player.Modifiers.Add(
                new Modifier
                {
                    ModifierType = ModifierType.ExpeditionTimeScale,
                    Value = 2,
                    ExpireAt = Server.Clock.UnixTime + 3600,
                }
            )
        );
        Launch();
        WaitForMenu();
        var trips = Show<ExpeditionPanel>().Buttons;
        Assert.Equal(["30s", "1m 30s", "2m 30s"], trips.Select(static trip => trip.Object.AllInChildren<Label>()[1].Text));

        Click(trips[1]);
        WaitUntilIdle();
        Server.Clock.Advance(TimeSpan.FromSeconds(85));
        Seconds(1);
        Assert.True(trips[1].IsInState(ExpeditionButton.EState.Running));
        Server.Clock.Advance(TimeSpan.FromSeconds(5));
        Until(() => trips[1].IsInState(ExpeditionButton.EState.WaitToCollect));
    }

    [Fact]
    public void The_key_pool_catches_up_and_stops_when_full()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var (pool, settings) = (Player.Inventory.Rewards, Player.MetaGameSetup.KeyRewards);
        pool.ArenaModeKeyPool = settings.KeysInArenaPool - 2 * settings.ArenaPoolRechargeKeyCount - 1;
        pool.ArenaModeTimerStarted = 1;
        pool.ArenaModeTimer = Player.ServerTimeRaw - 3 * (long)(settings.ArenaPoolRechargeTimeMinutes * 60);

        Assert.True(Show<ArenaModePanel>().ArenaKeysAvaliable.IsInState(ArenaKeysAvaliableInfo.EState.Idle));
        Assert.Equal(settings.KeysInArenaPool, pool.ArenaModeKeyPool);
    }

    [Fact]
    public void A_coop_level_is_played_with_a_partner_on_a_battle_server()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var world = Show<CampaignPanel>();
        world.SetDifficulty(CampaignPanel.Difficulty.Normal);
        var map = world.PreparePoiPanel(world.AreaButtons[0].Poi!);
        Click(Show<MapPanel>().CoOpButton);
        map.CenterViewToLevel(map.LevelButtons[1]);
        Click(map.LevelButtons[1].Button);
        ConfirmLoadout();
        WaitForBattle(GameModeType.CoopCampaign);
        Scene.LocalPlayer!.ConcedeDefeat();

        // Frames that run ahead of a busy server would take it for lost.
        Until(static () => Scenes.Active.Path == Globals.LEVEL_FAILED_SCENE_PATH, 1);
        WaitForScene(Globals.LEVEL_FAILED_SCENE_PATH);
        Assert.Contains("A team's battle is also lost if a partner gives up.", ShownTexts());
        Assert.Empty(BackToMenu());
        Assert.True(((MapPanel)TopPanel).CoOpButton.ToggleGroupOn!.ActiveSelf);
    }

    [Fact]
    public void Collecting_a_boss_result_replays_the_damage_before_the_modal_can_close()
    {
        OpenSample("result-mega-boss");
        Click(WaitForModal<BattleResultModal>().CollectButton);
        Until(static () => ShownTexts().Exists(static text => text.StartsWith("9000/")));
        var boss = WaitForModal<MegaBossModeModal>();
        Frames(3);
        Mouse.Tap(Key.Escape);
        Assert.False(boss.IsClosing);

        Seconds(2);
        Mouse.Tap(Key.Escape);
        Until(() => !Exists(boss));
    }

    [Fact]
    public void A_clans_boss_is_hurt_as_soon_as_the_battle_is_over()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        EnterEventArea(GameModeType.MegaBoss, EventTable.ClanBossArea);
        // Somebody else of the clan has been at it meanwhile.
        var before = Player.ClanMegaBossProgress.Single().Clone();
        before.HpLeft -= 321;
        Player.UpdateClanMegaBossProgressByServer(before, "Test");
        Frames(2);
        Assert.Contains("-321", ShownTexts());
        ConfirmLoadout();
        WaitForBattle(GameModeType.MegaBoss);
        EndBattle(won: true);

        Until(() => Root.GetTopModal(true) is BattleResultModal);
        Assert.Equal(before.CurrentBossIndex + 1, Player.ClanMegaBossProgress.Single().CurrentBossIndex);
    }

    /// <summary>He returns each time, and battles name him by the same place in the list.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_clans_last_boss_falls_only_when_he_is_defeated(bool isDefeated)
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var context = new GameModeContext
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = Player.CurrentSpecialEvents[0].Id, AreaId = EventTable.ClanBossArea },
        };
        var progress = Player.ClanMegaBossProgress.Single().Clone();
        var bosses = Player.GameConfiguration.MegaBosses.MegaBossEvents.Single(chain => chain.Id == EventModeTable.ClanBoss).Levels;
        var battle = new GameResult.Types.MegaBossParams
        {
            LevelIndex = bosses.Count - 1,
            HpAtStart = isDefeated ? 1000 : 40_000,
            DamageDealt = 1000,
        };
        progress.CurrentBossIndex = bosses.Count;
        progress.HpLeft = isDefeated ? bosses[^1].BossHp : 39_000;
        Player.UpdateClanMegaBossProgressByServer(progress, "Test");

        MegaBossModeModal.Open().Setup(context, new() { MegaBossParams = battle });
        var seen = new HashSet<string>();
        for (var frame = 0; frame < 150; frame++)
        {
            Frames(1);
            seen.UnionWith(ShownTexts());
        }
        var healths = seen.Where(text => text.Contains($"/{bosses[^1].BossHp}")).Select(static text => int.Parse(text.Split('/')[0]));
        Assert.InRange(healths.Min(), isDefeated ? 0 : 39_000, isDefeated ? 200 : 39_000);
        // Nor has anybody else dealt as much damage as he has health.
        Assert.DoesNotContain($"{bosses[^1].BossHp}", seen);
        Assert.Contains(ShownTexts(), text => text.StartsWith($"{progress.HpLeft}/"));
    }

    [Fact]
    public void Keys_that_fly_to_the_arena_chest_are_counted_once()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        var (keys, perChest) = (
            Player.Inventory.Rewards.DailyModeKeys,
            Player.GameConfiguration.DynamicMetaGameSetup.KeyRewards.KeysPerChest
        );
        var poolSize = Player.MetaGameSetup.KeyRewards.KeysInArenaPool;
        Player.Inventory.Rewards.ArenaModeKeyPool = 10;
        Player.Pending.ArenaKeys.Add(5);
        Brightoak.MenuPanels.Show<ArenaModePanel>();
        Until(() => ShownTexts().Contains($"{keys - 5}/{perChest}"));
        Assert.Contains($"15/{poolSize}", ShownTexts());

        Until(static () => !Player.Pending.ArenaKeys.Has());
        Seconds(4);
        Assert.Contains($"{keys}/{perChest}", ShownTexts());
        Assert.Contains($"10/{poolSize}", ShownTexts());
    }

    [Fact]
    public void Played_deeper_floors_reopen_for_gems()
    {
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Veteran);
        Server.Edit(player =>
        {
            player.Progress.ElementalDungeon.CompletedFloors = 10;
            player.Progress.ElementalDungeon.DeeperFloors[0].OpensAtTime = Server.Clock.GetUtcNow().AddHours(1).ToUnixTimeSeconds();
        });
        Launch();
        WaitForMenu();
        var gems = Player.Inventory.Wallet.Gems - Player.MetaGame.DeeperDungeonResetGemPrice();
        var dungeon = Show<ElementalDungeonPanel>();
        Click(dungeon.DeeperFloors[0]);
        Assert.False(Root.IsModalOpen());
        Until(static () => ShownTexts().Contains("Try again in 1h 0m"));

        Assert.False(dungeon.ResetDeeperTimersButton.IsDimmed);
        Click(dungeon.ResetDeeperTimersButton);
        Click(WaitForModal<MessageBoxSmallModal>().OKButton);
        Until(() => !Root.IsModalOpen() && Player.Inventory.Wallet.Gems == gems);
        WaitUntilIdle();
        Assert.True(dungeon.ResetDeeperTimersButton.IsDimmed);
        Click(dungeon.DeeperFloors[0]);
        WaitForModal<LoadoutV2Modal>();
        Mouse.Tap(Key.Escape);
        Until(() => !Root.IsModalOpen());

        // The next day's floors have to be won first.
        Server.Clock.Advance(TimeSpan.FromDays(0.5));
        Frames(2);
        Assert.False(dungeon.ResetDeeperTimersButton.ActiveAndEnabled);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void A_deeper_floor_that_can_give_no_soul_offers_essence_and_asks_first(int slots)
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        Player.GameProgress.ElementalDungeon.CompletedFloors = 10;
        var souls = Player.Inventory.HeroSouls;
        souls.SoulsOwned.Clear();
        souls.SoulSlotCap = slots;
        if (slots > 0)
            souls.SoulsOwned.Add(
                Player.MetaGame.GetSoulsToBegin().Select(static id => new HeroSoul { Id = id, State = SoulState.ReadyToCapture })
            );
        var floor = Show<ElementalDungeonPanel>().DeeperFloors[0];
        Assert.Contains("essence", ShownTexts());

        Click(floor);
        Click(WaitForModal<MessageBoxSmallModal>().Button2);
        Until(() => !Root.IsModalOpen());

        Click(floor);
        Click(WaitForModal<MessageBoxSmallModal>().OKButton);
        WaitForModal<LoadoutV2Modal>();
    }

    [Fact]
    public void The_back_key_waits_for_a_panels_call()
    {
        StartWithoutGuidance(SampleAccount.MidGame);
        var panel = Show<ExpeditionPanel>();
        LoseReply = static (_, _) => true;
        Click(panel.Buttons[0]);
        Assert.True(Root.BusySpinner.IsBusy);
        Mouse.Tap(Key.Escape);

        LoseReply = null;
        WaitUntilIdle();
        Seconds(1);
        Assert.Same(panel, TopPanel);
        Assert.True(panel.Buttons[0].IsInState(ExpeditionButton.EState.Running));
    }

    [Fact]
    public void A_stone_starts_no_floor_after_the_player_has_left_the_dungeon()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        Server.Edit(static player => player.Inventory.Wallet.Energy = 0);
        Player.TentativelyAddEnergy(-Player.Energy());
        var dungeon = Show<ElementalDungeonPanel>();
        Click(dungeon.Floors.Last(static floor => floor.IsOpen));
        Click(WaitForModal<OutOfEnergyModal>().OKButton);
        LoseReply = static (_, _) => true;
        Click(WaitForModal<InspectStoneModal>().UseButton);
        Assert.False(Root.BusySpinner.IsBusy);
        dungeon.PopStack();

        LoseReply = null;
        Until(() => Player.Energy() > 0);
        Seconds(1);
        Assert.False(Root.IsModalOpen());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_wave_retry_without_energy_offers_a_stone_or_the_shop(bool hasStone)
    {
        OpenSample("result-waves");
        Server.Edit(static player => player.Inventory.Wallet.Energy = 0);
        Player.TentativelyAddEnergy(-Player.Energy());
        if (!hasStone)
            Player.Inventory.Stones.Clear();
        Click(WaitForModal<BattleResultModal>().NextButton);
        Click(WaitForModal<OutOfEnergyModal>().OKButton);
        if (hasStone)
        {
            Click(WaitForModal<InspectStoneModal>().UseButton);
            WaitForBattle(GameModeType.WaveChallenge);
            Until(() => !Root.IsModalOpen());
        }
        else
        {
            Until(() => !Root.IsModalOpen());
            Assert.IsType<ShopPanel>(TopPanel);
        }
    }

    private void EnterEventArea(GameModeType mode, uint? id = null)
    {
        var running = Player.MetaGame.GetCurrentActiveSpecialEventMode()!;
        var area = running.AreaScheduler.First(area =>
            area.GamePlay?.GameMode == (mode == GameModeType.EventsModeLevel ? GameModeType.Campaign : mode) && (id ?? area.Id) == area.Id
        );
        var context = new GameModeContext
        {
            ContextType = GameModeContextType.SpecialEventContext,
            SpecialEventParams = new() { EventId = running.Id, AreaId = area.Id },
        };
        switch (mode)
        {
            case GameModeType.MagicTower:
                Root.GameModeList.GetDescriptor(mode)!.TriggerStartFlow(true, GameplayConfig.CreateMagicTower(mode, 0));
                return;
            case GameModeType.EventsModeLevel:
                var map = Show<CampaignPanel>().MapAnimRoot;
                map.Setup(
                    new()
                    {
                        AreaId = area.GamePlay.LevelId,
                        GameModeType = mode,
                        Difficulty = 1,
                        Context = context,
                        CoopEnabled = false,
                    }
                );
                Click(Show<MapPanel>().LevelButtons[0].Button);
                return;
            case GameModeType.WaveChallenge:
                StartWaveChallengeModal.Open().Setup(context);
                break;
            case GameModeType.MegaBoss:
                MegaBossModeModal.Open().Setup(context, null);
                break;
            default:
                BotBattleModeModal.Open().Setup(context, -1);
                break;
        }
        Click(WaitForModal<EventModeModal>().PlayButton);
    }
}
