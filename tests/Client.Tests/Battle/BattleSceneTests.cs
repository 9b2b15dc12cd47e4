using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using Brightoak.Server;
using Brightoak.ZelPooling;
using Effects;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using GameSpeedMode = Proto.Options.Types.GameSpeedMode;

public sealed class BattleSceneTests : BattleSceneTest
{
    [Theory]
    [InlineData("intro/a")]
    [InlineData("blasted_woods/b")]
    public void ABattleIsShownFaithfullyToItsEnd(string level)
    {
        Start(SampleAccount.Veteran);
        Enter(level);
        List<string> lateArt = [];
        ZQPoolManager.ExceptionHandleDelegate note = missing => lateArt.Add(missing.Message);
        ZQPoolManager.ExceptionHandleEvent += note;
        Dictionary<CharacterGo, Vec2> shownAt = [];
        Dictionary<string, object?>? record = null;
        var sawBanner = false;

        Until(
            () =>
            {
                foreach (var replica in Scene.Registry.AllCharacters.Where(static c => c.IsActiveAndNotDead()))
                {
                    var position = (Vec2)replica.Transform.Position;
                    Assert.True(replica.Renderer.IsReady(), $"{replica.TypeId} has no sprites");
                    Assert.InRange(Vec2.Distance(position, shownAt.GetValueOrDefault(replica, position)), 0, 40);
                    shownAt[replica] = position;
                }
                Assert.Contains(Scene.LocalPlayer!.Squad.Members, hero => Scene.IsWorldPointInMapArea(hero.Position));
                sawBanner |= ShownTexts().Contains("Victorious!");
                if (Phase == LevelPhase.Phase.Completed)
                    record ??= Scene.GenerateBattleEndAnalyticsEvent("won");
                return Phase == LevelPhase.Phase.Done;
            },
            20000
        );
        ZQPoolManager.ExceptionHandleEvent -= note;
        WaitUntilBack();

        Assert.True(sawBanner);
        Assert.Empty(lateArt);
        Assert.True((int)record!["hero_1_power"]! > 0 && (float)record["play_time_duration"]! > 1);
        Assert.Equal(5, ((string)record["heroes_key"]!).Split(',').Length);
        Assert.Empty(All<NetworkBehaviour>());
        Assert.DoesNotContain(All<RootVfx>(), static effect => effect.IsPlaying());
        Assert.False(Init.ClientInterface.IsInLevelScene);
    }

    [Fact]
    public void ABattleAgainstTheComputerWaitsWhileThePlayerIsAtAnotherWindow()
    {
        Start(SampleAccount.Veteran);
        Enter();
        Seconds(1);
        string State() => string.Join(' ', BattleServer.Registry.AllCharacters.Select(static c => $"{c.Position} {c.Hitpoints}"));

        Mouse.WindowHasFocus = false;
        Frames(3);
        var left = State();
        Seconds(20);
        Assert.Equal((left, true, false), (State(), Audio.IsHeld, Root.BusySpinner.IsBusy));

        Mouse.WindowHasFocus = true;
        Seconds(2);
        Assert.NotEqual(left, State());
        Assert.False(Audio.IsHeld);
    }

    [Fact]
    public void TheRecallButtonBringsTheSquadHomeOnceItsCooldownIsOver()
    {
        Start();
        new DevBattle(GameModeType.CastleConquest) { TakesLastSeat = true }.Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        var button = Scene.LevelUi.CastleConquestUi().RecallButton;
        var squad = Scene.LocalPlayer!.Squad;
        var home = squad.SquadCenterPosition;
        Assert.False(button.Interactable);
        Until(() => button.Interactable);
        Assert.True(squad.SquadCenterPosition.y > home.y + 500);

        var original = BattleServer.Registry.AllPlayers[1];
        original.Squad.SetAttackOrderTarget(BattleServer.Registry.AllPlayers[0].Squad.AnyAliveHero!, 1);
        Click(button);
        Seconds(0.5f);
        Assert.Equal((1, null), (original.GetRecallCount(), original.Squad.AttackOrderTarget));
        Assert.All(squad.Members.Where(static hero => !hero.IsDead()), hero => Assert.InRange(Vec2.Distance(hero.Position, home), 0, 400));
        // The first recall was possible after ten seconds. The next takes twenty.
        Seconds(14);
        Assert.False(button.Interactable);
    }

    [Fact]
    public void EachSideOfACastleBattleHasItsOwnBarsEmotesAndNews()
    {
        Start();
        new DevBattle(GameModeType.CastleConquest) { TakesLastSeat = true }.Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        foreach (var (castle, health) in new[] { (CharacterTypeId.RedCastleBase, 0.3f), (CharacterTypeId.BlueCastleBase, 0.7f) })
            BattleServer.Registry.FindFirstCharacter(castle, CombatMaths.TeamId.Everyone)!.SetHitpointsFraction(health, "test");
        Seconds(1);
        var bars = PartsOf<LevelUiHealthBar>(Scene.LevelUi.CastleConquestUi())
            .ConvertAll(static bar => bar._healthBarFront!.Object.Rect.Size.x);
        Assert.InRange(bars[0] / bars[2], 0.4f, 0.5f);
        Assert.Equal(Player.DisplayName, PartsOf<Label>(Scene.LevelUi.CastleConquestUi())[0].Text);

        Scene.SendMultiplayerEmote(EmoteId.EmoteHappy);
        Seconds(0.2f);
        Assert.True(All<EmoteBubble>().Single(static bubble => bubble.Object.Name == "Bottom bubble").ActiveAndEnabled);

        BattleServer.GameMode.OnInactivityForfeit(CombatMaths.TeamId.HeroesA);
        Until(() => ShownTexts().Contains(LocalizationEntries.GM_OPPONENT_INACTIVITY_FORFEIT.GetLocalizedString()));
    }

    [Theory]
    [InlineData(GameModeType.MeetInTheMiddle, CombatMaths.TeamId.HeroesA, true)]
    [InlineData(GameModeType.Basic2V2, CombatMaths.TeamId.HeroesC, false)]
    public void ModesWithoutAMiniCutAtTheirEndTellWhoHasWon(GameModeType mode, CombatMaths.TeamId leaver, bool isVictory)
    {
        Start();
        List<string> lateArt = [];
        ZQPoolManager.ExceptionHandleDelegate note = missing => lateArt.Add(missing.Message);
        ZQPoolManager.ExceptionHandleEvent += note;
        new DevBattle(mode) { TakesLastSeat = true }.Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        BattleServer.GameMode.ConcedeDefeat(leaver);
        var banner = isVictory ? LocalizationEntries.SKELETON_VICTORY : LocalizationEntries.SKELETON_YOU_LOST;
        Until(() => ShownTexts().Contains(banner.GetLocalizedString()));
        ZQPoolManager.ExceptionHandleEvent -= note;
        Assert.Empty(lateArt);
    }

    [Fact]
    public void EachRacersNameStandsOverTheirTrack()
    {
        Start();
        new DevBattle(GameModeType.RaceMode) { TakesLastSeat = true }.Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        Assert.Equal(Player.DisplayName, PartsOf<Label>(Scene.LevelUi.RaceModeUi())[^1].Text);
    }

    [Fact]
    public void TheCaptionCountsTheWaves()
    {
        Start(SampleAccount.Veteran);
        new DevBattle(GameModeType.WaveChallenge).Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        for (var wave = 1; wave <= 3; wave++)
        {
            Until(() => ShownTexts().Exists(text => text.StartsWith($"Wave {wave}/")));
            Until(() =>
            {
                foreach (var enemy in BattleServer.Registry.GetAllServerControlled().Where(static enemy => !enemy.IsDead()).ToList())
                    enemy.DieOnServer(null, CombatMaths.TeamId.None, "test", false);
                return ((GameModeWaveChallenge)BattleServer.GameMode).LastCleanedWave == wave;
            });
        }
    }

    [Fact]
    public void TheMirroredPlayerStandsAtTheBottomAndAimsWhereTheyPoint()
    {
        Start();
        new DevBattle(GameModeType.CastleConquest) { TakesLastSeat = true }.Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        var height = Scene.LevelGo!.Map.renderSize.y;
        var original = BattleServer.Registry.AllPlayers[1];
        Assert.True(original.Squad.SquadCenterPosition.y > height / 2);
        Assert.All(
            Scene.LocalPlayer!.Squad.Members,
            hero => Assert.True(hero.Position.y < height / 2 && Scene.IsWorldPointInMapArea(hero.Position))
        );

        original.GiveMana(10);
        Seconds(1);
        var pointer = new Vec2(200, 600);
        Mouse.Drag(TestMouse.CenterOf(Scene.GetBottomLayoutDef.SpellCardSlots[0]), pointer);
        var pointedAt = Scene.ScreenToRootPoint(pointer);
        PlayerMagicInstanceGo? Cast() =>
            BattleServer.Registry.AllMagic.OfType<PlayerMagicInstanceGo>().FirstOrDefault(magic => magic.Owner == original);
        Until(() => Cast() is not null, 35);
        Assert.InRange(Vec2.Distance(Cast()!.Position, pointedAt with { y = height - pointedAt.y }), 0, 40);

        BattleServer.Registry.AllPlayers[0].ConcedeDefeat();
        WaitUntilBack();
    }

    [Fact]
    public void AFullChargeGlowsUntilItIsSpent()
    {
        Start();
        SaveGame.Load().Dev = new() { EnableDragHeroAbilities = true };
        Enter();
        var hero = BattleServer.Registry.GetAllHeroes().First();
        var shown = Scene.Registry.AllCharacters.First(character => character.SyncedObjectId == hero.SyncedObjectId);
        var glow = Scene.Effects.GetVfxPath(GlobalEffectId.CharacterAbilityReady)!.Split('/')[^1];
        int Glows() => shown.Object.AllInChildren<RootVfx>().Count(effect => effect.IsPlaying() && effect.Object.Name.Contains(glow));

        for (var charge = 0; charge < 3; charge++)
        {
            hero.SetChargeNormalised(1);
            Until(() => Glows() == 1, 100);
            Assert.True(shown.HealthBar!._specialReadyGlow.Enabled);
            hero.SetChargeNormalised(0);
            Until(() => Glows() == 0, 200);
            Assert.False(shown.HealthBar!._specialReadyGlow.Enabled);
        }
    }

    [Fact]
    public void APlayerWhoIdlesInADuelIsWarnedAndThenForfeits()
    {
        Start();
        var settings = Player.GameConfiguration!.DynamicMetaGameSetup.InactivityForfeiting;
        settings.InactivityForfeitTime = 8;
        settings.InactivityWarningTimes.Clear();
        settings.InactivityWarningTimes.Add(2);
        new DevBattle(GameModeType.CastleConquest).Start();
        Until(() => Phase == LevelPhase.Phase.Running);
        var original = BattleServer.Registry.AllPlayers[0];

        Seconds(3);
        // The server doesn't take the client's word for it.
        Assert.False(original.OnInactivityForfeitCmd());
        Warning()!.Text = "";
        // Back again, and away once more.
        Scene.LocalPlayer!.UserActivityTimer.OnAction();
        Seconds(4);
        Assert.NotNull(Warning());
        Assert.False(original.ExecutedInactivityForfeit);

        Until(() => original.ExecutedInactivityForfeit, TestBattle.StepsFor(10));
        Until(() => ShownTexts().Contains("You were idle for too long and have forfeited the battle."));
        Assert.True(BattleServer.GameMode.IsGameOver);
        Assert.False(CombatMaths.IsTeamInMask(original.Team, BattleServer.GameMode.WinningTeam));
        WaitUntilBack();

        static Label? Warning() => All<Label>().Find(static label => label.Text.Contains("you may forfeit"));
    }

    [Fact]
    public void EachBattleStartsItsMusicAndUnloadsItsBanks()
    {
        var output = new RecordingOutput();
        EngineHost.Start(new SteppedClock(), Mouse, new NoRenderDevice(), new FixedTextShaper(), new NoImageCodec(), output);
        Start();
        for (var battle = 0; battle < 2; battle++)
        {
            output.Posts.Clear();
            Enter("blasted_woods/b");
            Until(() => output.Posts.Any(static name => name.StartsWith("play_mus")) && GlobalAudioHandler.IsBankLoaded("Game"));
            // The enemies cry out when they see the squad.
            Until(() => output.Posts.Any(static name => name.EndsWith("_awake")));
            Until(() => output.Posts.Any(static name => name == "play_ability_sword"));
            Scene.CleanExit();
            WaitUntilBack();
            Until(() => !GlobalAudioHandler.IsBankLoaded("Game"));
        }
    }

    [Fact]
    public void FiveBattlesInARowLeaveNothingBehind()
    {
        Start();
        List<(int Objects, long TextureBytes, int Assets)> after = [];
        for (var battle = 0; battle < 5; battle++)
        {
            Enter();
            Seconds(4);
            // In mid-fight, with effects and numbers in the air.
            Scene.CleanExit();
            Scene.CleanExit();
            WaitUntilBack();
            Seconds(3);
            var live = LiveObjects.Find();
            // How far a pool has grown depends on the fight; that all effects are back in theirs is checked below.
            var pools = ZQPoolManager.Instance!;
            after.Add(
                (
                    live.OfType<SceneObject>().Count(o => !Exists(o) || !IsUnder(o.Transform, pools.Transform)),
                    live.OfType<Texture>().Sum(LiveObjects.SizeOf),
                    Catalogue.LoadedCount
                )
            );
            Assert.Equal(Globals.MAINMENU_SCENE_PATH, Root.PeekSceneStack());
            Assert.Equal(
                All<RootVfx>().Count,
                pools
                    .DevGetPoolEntryCollection()
                    .Where(static pool =>
                        Brightoak.Content.EffectTemplates.Ids.Append(LevelSkeletonAnimations.VictoryEffect).Contains(pool.Id)
                    )
                    .Sum(static pool => pool.CountInactive)
            );
        }
        Assert.All(after, counts => Assert.Equal(after[0], counts));

        static bool IsUnder(Transform? child, Transform root) => child is not null && (child == root || IsUnder(child.Parent, root));
    }

    [Theory]
    [InlineData(540, 960, 0)]
    [InlineData(540, 1170, 0)]
    [InlineData(768, 1024, 0.125f)]
    public void TheViewFitsTheWindowAndStaysOnTheMap(int width, int height, float sideBar)
    {
        Screen.MaxAspect = 4;
        ((NoRenderDevice)EngineHost.Device).ScreenSize = new Vec2i(width, height);
        Start();
        Enter();
        var camera = Root.MainCamera;
        Assert.Equal(sideBar, camera.Viewport.xMin, 0.001f);
        Assert.Equal(1 - sideBar, Root.UICamera.Viewport.xMax, 0.001f);

        var map = Scene.LevelGo!.Map.renderSize;
        var controller = Scene.LocalPlayer!.CameraOperator!.CameraController;
        foreach (
            var (zoom, wanted) in (ReadOnlySpan<(float, Vec2)>)
                [(1, map / 2), (2, map / 2), (2, new Vec2(-5000, -5000)), (2, map * 3), (0.5f, Vec2.Zero)]
        )
        {
            controller.SetZoomValue(zoom, 0);
            Scene.CameraPos = wanted;
            Scene.Shock.Clear();
            Scene.CalcRootTransform(controller);
            var seen = Scene.LocalPlayer.ClientsLastVisibleCameraRect;
            Assert.Equal(900 / zoom, seen.width, 0.01f);
            Assert.Equal(Scene.VisibleMapHeight, seen.height);
            var halfView = Vec2.Min(seen.Size, map) / 2;
            Assert.InRange(Vec2.Distance(seen.Center, Vec2.Max(halfView, Vec2.Min(wanted, map - halfView))), 0, 0.1f);

            // The rectangle's corners are drawn on the corners of the band between the HUD's panels.
            var band = Scene.GetBottomLayoutDef.CameraArea.WorldBounds;
            var lowerLeft = new Vec2(sideBar * width, Root.UICamera.WorldToScreen(band.Min).y);
            var upperRight = new Vec2((1 - sideBar) * width, Root.UICamera.WorldToScreen(band.Max).y);
            Assert.InRange(Vec2.Distance((Vec2)camera.WorldToScreen(seen.Min), lowerLeft), 0, 0.5f);
            Assert.InRange(Vec2.Distance(Scene.ScreenToRootPoint(upperRight), seen.Max), 0, 0.5f);

            // The hardest shake shows nothing beyond the map either.
            Vec2[] corners = [lowerLeft, upperRight, new(lowerLeft.x, upperRight.y), new(upperRight.x, lowerLeft.y)];
            var allowed = new Rect(Vec2.Min(seen.Min, Vec2.Zero) - Vec2.One, Vec2.Max(seen.Size, map) + Vec2.One * 2);
            for (var i = 0; i < 20; i++)
            {
                Scene.Shock.Update();
                Scene.Shock.AddShock(1);
                Scene.CalcRootTransform(controller);
                Assert.All(corners, corner => Assert.True(allowed.Contains(Scene.ScreenToRootPoint(corner))));
            }
        }
    }

    [Fact]
    public void EffectsArePreloadedByHowOftenTheLevelUsesThem() =>
        Assert.Equal(
            [0, 8, 15, 18, 20, 30, 40, 40, 40],
            new[] { 0, 5, 10, 15, 20, 40, 60, 61, 500 }.Select(ClientLevelScene.GetPooledAssetPreloadCount)
        );

    [Fact]
    public void DoubleSpeedEndsWithItsButtonAndWithTheBattle()
    {
        Start();
        Enter("blasted_woods/b");
        Assert.True(Scene.SetNewGameSpeedState(GameSpeedMode.Speed2X));
        Until(() => Clock.Scale == 2);
        var time = Scene.GameMode.Timers.ClientGameModeTimer!;
        var before = time.Value;
        Seconds(2);
        Assert.Equal(before + 4, time.Value, 0.5f);
        Scene.LevelUi.GameSpeedButton.Object.SetActive(false);
        Until(() => Clock.Scale == 1);

        Scene.LevelUi.GameSpeedButton.Object.SetActive(true);
        Scene.SetNewGameSpeedState(GameSpeedMode.Speed2X);
        Until(() => Clock.Scale == 2);
        Scene.CleanExit();
        WaitUntilBack();
        Assert.Equal(1, Clock.Scale);

        // A pause ends with the battle too.
        Enter("blasted_woods/b");
        Click(Scene.LevelUi.SettingsButton);
        Until(() => Clock.Scale == 0);
        Scene.CleanExit();
        WaitUntilBack();
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void AutoPlayAndSpeedAreEachRememberedForTheNextBattle()
    {
        Start(SampleAccount.Veteran);
        foreach (
            var (auto, speed) in new[] { (false, GameSpeedMode.Speed1X), (false, GameSpeedMode.Speed2X), (true, GameSpeedMode.Speed2X) }
        )
        {
            Enter("blasted_woods/b");
            Assert.Equal((auto, speed), (Scene.LocalPlayer!.CurrentAutoPlayEnabled, Scene.LocalPlayer.CurrentGameSpeedMode));
            Click(speed == GameSpeedMode.Speed1X ? Scene.LevelUi.GameSpeedButton : Scene.LevelUi.AutoPlayButton);
            Scene.CleanExit();
            WaitUntilBack();
        }
    }

    [Fact]
    public void AMapThatFailsToLoadIsReportedInTheMenu()
    {
        Start();
        new DevBattle(GameModeType.Campaign, "no/such_map").Start();
        WaitForModal<ErrorMessageModal>();
        WaitForMenu();
        Assert.Single(All<ErrorMessageModal>());
        Assert.Null(ClientLevelScene.LevelLoader);
        ExpectError("failed to load level no/such_map");
    }

    [Fact]
    public void AStoneRevivesTheSquadAndWithoutOneThePlayerGivesUp()
    {
        StartServer();
        Server.Edit(static player =>
        {
            player.Inventory.Stones.Clear();
            player.Inventory.Stones.Add(new Proto.Player.Inventory.Types.Stone { Type = StoneType.StoneResurrection, NumberOwned = 1 });
        });
        Launch();
        WaitForMenu();
        Enter("blasted_woods/b");

        BattleServer.Registry.AllPlayers[0].Squad.KillSquad("test");
        var offer = WaitForModal<ContinueModal>();
        Intercept = static path =>
            path == "use_stone" ? Reply(new Proto.Api.Session.UseStoneResponse { Error = Proto.Error.GenericError }) : null;
        offer.OnContinue();
        var error = WaitForModal<ErrorMessageModal>();
        error.Close();
        ClaimErrors();
        Intercept = null;
        WaitForModal<ContinueModal>();
        offer.OnContinue();
        offer.OnContinue();
        Until(() => Phase == LevelPhase.Phase.Running && Scene.LocalPlayer!.Squad.NumberAlive == 5);
        Assert.Equal(1, Scene.LevelGo!.ResurrectionStonesUsed);

        BattleServer.Registry.AllPlayers[0].Squad.KillSquad("test");
        Until(() => Phase == LevelPhase.Phase.GameOver);
        offer = WaitForModal<ContinueModal>();
        var calls = Calls.Count;
        offer.OnContinue();
        var refusal = WaitForModal<MessageBoxSmallModal>();
        Assert.Equal(calls, Calls.Count);

        // The time-out waits for the focus, and then gives up exactly once.
        var cancels = 0;
        offer.Setup(1).onCancel += () => cancels++;
        Seconds(2);
        Assert.Equal(0, cancels);
        refusal.Close();
        WaitUntilBack();
        Assert.Equal(1, cancels);
    }

    [Fact]
    public void TitlesShowOneAfterAnother()
    {
        Start();
        Enter("blasted_woods/b");
        Scene.UiEvents.Display(UiEvent.DefaultUnlocalized(CombatMaths.TeamId.None, "for nobody"));
        Scene.UiEvents.Display(UiEvent.DefaultUnlocalized(CombatMaths.TeamId.Everyone, "first"));
        Scene.DisplayLevelTriggerTitle(
            new LevelData.TriggerEffect
            {
                Text = "second",
                DisplayTime = 1,
                TransitionInTime = 0,
                TransitionOutTime = 0,
            }
        );
        Seconds(2.5f);
        var label = All<Label>().Single(static label => label.Text == "first");
        Assert.Equal(Screen.Width / 2f, TestMouse.CenterOf(label).x, 1f);
        Seconds(1);
        Assert.Equal("second", label.Text);
        Assert.Equal(Screen.Width / 2f, TestMouse.CenterOf(label).x, 1f);

        Scene.DisplayLevelTriggerTitle(
            new LevelData.TriggerEffect
            {
                Text = "leaving",
                DisplayTime = 0,
                TransitionInTime = 0,
                TransitionOut = LevelData.TransitionType.Right,
                TransitionOutTime = 2,
            }
        );
        Until(() => label.Text == "leaving");
        Seconds(0.3f);
        Assert.InRange(TestMouse.CenterOf(label).x, Screen.Width * 0.5f, Screen.Width);
        Seconds(1.4f);
        Assert.InRange(TestMouse.CenterOf(label).x, Screen.Width * 1.5f, Screen.Width * 4);
    }

    [Fact]
    public void TheSameManaDoesNotPayForTwoCasts()
    {
        Start();
        Enter("blasted_woods/b");
        var player = Scene.LocalPlayer!;
        var slot = Enumerable.Range(0, PlayerGo.SPELL_SLOTS).First(slot => player.GetAssignedSpell(slot) is { Def.KeepTargets: false });
        var spell = player.GetAssignedSpell(slot)!;
        var server = BattleServer.Registry.AllPlayers[0];
        server.SetManaChargeModifier(0);
        server.ManaCharge = spell.Def.ManaCost;
        Seconds(0.5f);
        Assert.True(player.CanCastSpell(spell.Def));

        var here = player.Squad.SquadCenterPosition;
        player.HandleSpellCardDragStart(spell, here, true);
        Assert.True(player.HandleSpellCardDragEnd(spell, slot, here, true));
        Assert.False(player.CanCastSpell(spell.Def));

        Until(() => server.ManaCharge == 0);
        Seconds(0.5f);
        server.ManaCharge = spell.Def.ManaCost;
        Seconds(0.5f);
        Assert.True(player.CanCastSpell(spell.Def));
    }

    [Fact]
    public void ACastThatTheServerRefusesEndsItsEffects()
    {
        Start();
        Enter("blasted_woods/b");
        var player = Scene.LocalPlayer!;
        var spell = player
            .GetInitialSpells()
            .Select(static id => CharacterAssets.NewCharacterAssets.Instance!.GetSpellAsset(id)!)
            .First(static spell => spell.Def.StartEffect.IsSet);
        var before = All<RootVfx>().Where(static effect => effect.IsPlaying()).ToList();
        var handler = new SpellVfxHandler(player, spell, player.Squad.SquadCenterPosition, Scene.CreateVfxPlayArgs(player.ClientId));
        handler.ShowStartVfx();
        var start = new VfxHandle(All<RootVfx>().Where(static effect => effect.IsPlaying()).Except(before).Single());
        Seconds(1);
        Assert.False(handler.IsDone);
        Until(() => handler.IsDone, 200);
        handler.Cleanup();
        Until(() => start.Playing is null, 200);
    }
}
