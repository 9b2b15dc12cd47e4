using Brightoak.Desktop;
using Brightoak.Server;
using LevelUi;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

public sealed class HudTests : GuidedTest
{
    private static ClientLevelScene Scene => ClientLevelScene.FindCurrentClientScene()!;
    private static BottomLayoutDef Bar => Scene.GetBottomLayoutDef;
    private static LevelUiMaster Master => Scene.LevelUi!;
    private static PlayerGo Local => Scene.LocalPlayer!;
    private static PlayerGo OnServer => FindFirst<ServerLevelScene>()!.Registry.AllPlayers.First();
    private static Vec2 OnMap => new(Screen.Width * 0.5f, Screen.Height * 0.7f);
    private static Vec2 OnBar => new(Screen.Width * 0.97f, Screen.Height * 0.13f);

    public HudTests()
    {
        Start(SampleAccount.AfterIntro);
        new DevBattle(GameModeType.Campaign).Start();
        WaitForScene(Globals.LEVEL_SCENE_PATH);
        Until(() => Scene.InteractionsEnabled() && Bar.SpellCardSlots[0].ActiveAndEnabled);
    }

    [Fact]
    public void A_card_is_cast_only_when_it_is_paid_and_released_over_the_map()
    {
        var card = Bar.SpellCardSlots[0];
        var spell = Local.GetAssignedSpell(0)!.Def.Id;
        SetMana(0);
        Mouse.Drag(TestMouse.CenterOf(card), OnMap);
        Assert.Equal(SpellCardSlot.State.CostNotMet, card.CurrentState);
        Assert.Equal(("0", true), (ManaShown(), IsGrey()));

        SetMana(10);
        Assert.Equal(("10", false), (ManaShown(), IsGrey()));
        Mouse.Press(TestMouse.CenterOf(card));
        Mouse.MoveTo(OnMap);
        Mouse.MoveTo(OnBar);
        Mouse.Release();
        Mouse.Press(TestMouse.CenterOf(card));
        Mouse.MoveTo(OnMap);
        Mouse.WindowHasFocus = false;
        Mouse.Release();
        Mouse.WindowHasFocus = true;
        Frames(3);
        Assert.Equal(SpellCardSlot.State.CostMet, card.CurrentState);
        Assert.Empty(Scene.SpellsUsed);

        Mouse.Drag(TestMouse.CenterOf(card), OnMap);
        Until(() => card.ActiveAndEnabled && Local.GetAssignedSpell(0)!.Def.Id != spell);
        Assert.Equal(1, Scene.SpellsUsed[spell]);
        Assert.True(OnServer.ManaCharge < 10);

        static string ManaShown() => PartsOf<Label>(FindFirst<ManaDisplay>()!).Single().Text;

        bool IsGrey() => PartsOf<UiImage>(card).Exists(static image => image.Material?.HasKeyword("GREYSCALE") is true);
    }

    [Fact]
    public void Marks_go_with_what_they_mark()
    {
        // The target of an attack.
        var enemy = Scene.Registry.AllCharacters.First(static character => character.Team == CombatMaths.TeamId.Enemies);
        var mark = PartsOf<SpriteDrawer>(Local).Count;
        Local.Squad.SetAttackOrderTarget(enemy, 1);
        Assert.Equal(mark + 1, PartsOf<SpriteDrawer>(Local).Count);
        Local.Squad.ClearAttackOrderTarget(1);
        Assert.Equal(mark, PartsOf<SpriteDrawer>(Local).Count);

        // Those whom a power would hit.
        var heroes = Local.Squad.Members;
        foreach (var aimed in new[] { heroes.Take(2), heroes.Skip(1).Take(2), [] })
        {
            Local.SetTargetedCharacters([.. aimed]);
            Assert.Equal(
                aimed,
                heroes.Where(static hero =>
                    PartsOf<SpriteDrawer>(hero).Exists(static part => part.Enabled && part.Object.Name == "Reticule")
                )
            );
        }

        // Who is in the thick of a fight steps before the others, but a boss would hide them.
        var outline = CharacterOutline.Make(Scene.RootTransform);
        foreach (var isBoss in new[] { false, true })
        {
            enemy.IsBoss = isBoss;
            outline.Follow(enemy, Color.White);
            Assert.Equal(isBoss, enemy.Visuals.Sprite!.Transform.LocalPosition.z == 0);
            outline.StepBack();
        }

        // Whoever stands.
        var ring = PartsOf<SpriteDrawer>(heroes.First()).Single(static part => part.Object.Name == "Side");
        Assert.True(ring.Color.a > 0.5f);
        OnServer.Squad.Members.First().DieOnServer(null, CombatMaths.TeamId.None, "test", true);
        Frames(5);
        Assert.Equal(0, ring.Color.a);
        // The screen flashes at once, and the flash fades.
        UiImage? flash = null;
        Until(() =>
        {
            flash = PartsOf<UiImage>(Bar).Find(static image => image.Sprite?.Name.EndsWith("hud_fallen") is true);
            return flash is not null;
        });
        Assert.InRange(flash!.Object.Get<UiGroup>()!.Alpha, 0.8f, 1);

        // The encounters that are over.
        var dots = Master.EncounterUi();
        Assert.True(dots.AdvanceToNextEncounterDot(1));
        Assert.Single(PartsOf<UiImage>(dots), static dot => dot.Color == Color.FromHex("ACFF5A"));
    }

    [Fact]
    public void A_card_comes_back_when_the_server_refuses_its_cast()
    {
        var card = Bar.SpellCardSlots[0];
        SetMana(10);
        Mouse.Press(TestMouse.CenterOf(card));
        Mouse.MoveTo(OnMap);
        OnServer.ManaCharge = 0;
        Mouse.Release();

        Assert.False(card.ActiveAndEnabled);
        // The answer to another cast says nothing about this one.
        var other = OnServer.GetAssignedSpell(1)!;
        OnServer.Hand.ReplaceCard(1, other);
        Until(() => Local.GetAssignedSpell(1) != other);
        Frames(2);
        Assert.False(card.ActiveAndEnabled);
        Until(() => card.ActiveAndEnabled);
    }

    [Fact]
    public void A_portrait_fires_when_dragged_to_the_map_but_not_when_dragged_back()
    {
        var portrait = Bar.LevelHeroPortraits[0];
        var hero = portrait.Hero!;
        var home = TestMouse.CenterOf(portrait);
        Mouse.Press(home);
        Mouse.MoveTo(OnMap);
        Assert.False(Local.ValidSpecialAbilityTarget);
        Mouse.MoveTo(home);
        Mouse.Release();

        OnServer.GiveHeroCharge(10);
        Until(hero.CanTriggerSpecialAbilityNow);
        Mouse.Press(home);
        Mouse.MoveTo(OnMap);
        Assert.True(Local.ValidSpecialAbilityTarget);
        Mouse.MoveTo(home);
        Mouse.Release();
        Assert.Equal((0, 0), (hero.Analytics.SpecialsUsed, hero.Analytics.SpecialsAutoAimed));

        Mouse.Drag(home, OnMap);
        Until(() => OnServer.Squad.HeroWithId(hero.TypeId)!.ChargeNormalised < 1);
        Assert.Equal((1, 0), (hero.Analytics.SpecialsUsed, hero.Analytics.SpecialsAutoAimed));
    }

    [Fact]
    public void Auto_play_waits_until_the_player_has_aimed()
    {
        Assert.True(Scene.SetNewAutoPlayState(true));
        Mouse.Press(TestMouse.CenterOf(Bar.SpellCardSlots[0]));
        Mouse.MoveTo(OnMap);
        Assert.Equal(0, UsedWithin(12));
        Mouse.MoveTo(OnBar);
        Mouse.Release();
        Assert.True(UsedWithin(12) > 0);

        static float UsedWithin(int seconds)
        {
            var used = 0f;
            for (var second = 0; second < seconds && used == 0; second++)
            {
                OnServer.GiveMana(10);
                OnServer.GiveHeroCharge(10);
                Frames(35);
                used = Scene.SpellsUsed.Values.Sum() + Local.Squad.Members.Sum(static hero => hero.Analytics.SpecialsUsed);
            }
            return used;
        }
    }

    [Fact]
    public void A_portrait_tells_when_its_hero_is_hurt_and_when_the_power_is_ready()
    {
        var portrait = Bar.LevelHeroPortraits[1];
        var hero = OnServer.Squad.HeroWithId(portrait.Hero!.TypeId)!;
        foreach (var (health, charge) in new[] { (1, 0.2f), (0.05f, 1), (0.5f, 0.2f) })
        {
            hero.SetHitpointsFraction(health, "test");
            hero.SetChargeNormalised(charge);
            Frames(30);
            Assert.Equal((health < 0.25f, charge == 1), (Shows("hud_hurt"), Shows("hud_ready")));
        }

        bool Shows(string art) => PartsOf<UiImage>(portrait).Exists(image => image.Enabled && image.Object.Name == art);
    }

    [Fact]
    public void What_cant_be_used_yet_shakes_when_it_is_tapped()
    {
        var portrait = Bar.LevelHeroPortraits[0];
        OnServer.ManaCharge = 0;
        Until(() => Local.ManaCharge < 1 && !portrait.Hero!.CanTriggerSpecialAbilityNow());
        Frames(2);
        (Component, Transform)[] both =
        [
            (Bar.SpellCardSlots[0], Bar.SpellCardSlots[0].Transform),
            (
                portrait,
                portrait.Object.AllInChildren<UiImage>(inactive: true).First(static image => image.Object.Name == "frame_common").Transform
            ),
        ];
        foreach (var (widget, shaken) in both)
        {
            var place = shaken.Position.x;
            Mouse.Click(TestMouse.CenterOf(widget));
            Frames(2);
            Assert.NotEqual(place, shaken.Position.x);
            Frames(30);
            Assert.Equal(place, shaken.Position.x, 2f);
        }
    }

    [Fact]
    public void A_power_without_a_target_says_so_and_keeps_its_charge()
    {
        var portrait = Bar.LevelHeroPortraits[0];
        var hero = portrait.Hero!;
        OnServer.GiveHeroCharge(10);
        Until(hero.CanTriggerSpecialAbilityNow);

        Mouse.Click(TestMouse.CenterOf(portrait));
        Frames(2);
        Assert.Contains("Nobody in reach", ShownTexts());
        Assert.Equal((true, 0), (hero.CanTriggerSpecialAbilityNow(), hero.Analytics.SpecialsAutoAimed));
    }

    [Fact]
    public void The_stairs_come_towards_those_who_climb_them()
    {
        var squad = Local.Squad.Members.ToList();
        foreach (var climbing in new[] { squad, squad[..2] })
        {
            Master.ClimbStairs(2, climbing);
            Master.BeginFade(0, 0.1f);
            Until(() => Heroes().Count == climbing.Count, 100);
            // They run up to the left. Each step starts anew when it has gone its way.
            var step = Images(static art => art.Contains("tower_step"))[6].Transform;
            var down = 0;
            for (var frame = 0; frame < 7; frame++)
            {
                var from = step.Position;
                Frames(1);
                down += step.Position.x > from.x && step.Position.y < from.y ? 1 : 0;
            }
            Assert.InRange(down, 5, 7);
            Assert.Equal(climbing.Count, Heroes().Count);
            // The number that gave way to a title comes back with the next climb.
            Assert.Equal(1, PartsOf<Label>(FindFirst<TowerStairs>()!).Single().Color.a);
            Master.FadeFloorNumber();
            Frames(12);
        }

        static List<UiImage> Heroes() => Images(static art => !art.Contains("tower_"));

        static List<UiImage> Images(Predicate<string> isWanted) =>
            FindFirst<TowerStairs>() is { } stairs
                ? PartsOf<UiImage>(stairs).FindAll(image => image.Sprite is { } sprite && isWanted(sprite.Name))
                : [];
    }

    [Fact]
    public void An_element_is_visible_only_while_nobody_hides_it()
    {
        const LevelUiMaster.Element Kind = LevelUiMaster.Element.RaceIntroPlayerName;
        var first = Master.RaceIntroPlayerUis(1)[0];
        Master.SetVisible(Kind, false, "a");
        Master.SetVisible(Kind, false, "b");
        var both = Master.RaceIntroPlayerUis(2);
        Master.SetVisible(Kind, true, "a");
        Assert.Same(first, both[0]);
        Assert.All(both, label => Assert.False(label.Object.ActiveSelf));

        Master.SetVisible(Kind, true, "b");
        Assert.All(both, label => Assert.True(label.Object.ActiveSelf));
    }

    [Fact]
    public void Aiming_into_the_other_lane_is_refused()
    {
        var lanes = Master.InteractionAreas();
        lanes.SetMode(InteractionAreas.Mode.TwoVerticalLanes);

        Assert.True(lanes.Hit(OnMap with { x = Screen.Width * 0.4f }, Root.UICamera, 0));
        Assert.False(lanes.Hit(OnMap with { x = Screen.Width * 0.6f }, Root.UICamera, 0));
    }

    private static void SetMana(float mana)
    {
        OnServer.ManaCharge = mana;
        Until(() => (int)Local.ManaCharge == mana);
        Frames(2);
    }
}
