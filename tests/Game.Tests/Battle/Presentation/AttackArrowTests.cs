using LevelData;
using Morrowen.Utils.Runtime.Extensions;

public sealed class AttackArrowTests : DuelTest
{
    private readonly List<CharacterGo> _watched = [];
    private readonly List<CharacterGo> _others = [];
    private CharacterServerGo _bystander = null!;
    private AttackArrows _arrows = null!;
    private SceneObject _parent = null!;

    public AttackArrowTests() =>
        Fighter.SpecialAbility = new AbilityDef
        {
            PowerTime = 0.5f,
            CloseCombat = new() { Power = Hit() },
        };

    private AttackArrow? Shown => _parent.AllInChildren<AttackArrow>().SingleOrDefault();

    private CharacterGo TwinOf(CharacterGo character) => Twins(character).First();

    private (CharacterServerGo Fighter, CharacterServerGo Target) PlacePair(AiCrew crew, float distance, bool isBoss = false)
    {
        if (!Exists(_parent))
        {
            Begin();
            _parent = New("Arrows");
            _arrows = new AttackArrows(_parent.Transform);
            _bystander = Place(Dummy, Friends, 700, -300);
        }
        var fighter = Place(Fighter, Friends, _watched.Count * 100, 0);
        var target = Place(Dummy, crew, _watched.Count * 100, distance);
        Run(0.5f);
        var twin = TwinOf(fighter);
        twin.IsBoss = isBoss;
        _watched.Add(twin);
        _others.Add(TwinOf(target));
        if (_others.Count == 1)
            _others.Add(TwinOf(_bystander));
        var camera = Camera.Main ?? New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.OrthoSize = 2000;
        camera.Transform.Position = twin.Transform.Position;
        return (fighter, target);
    }

    private void Follow(float seconds)
    {
        for (var step = 0; step < TestBattle.StepsFor(seconds); step++)
        {
            Battle.Step();
            _watched.ForEach(_arrows.Watch);
            _others.RemoveAll(static other => !Exists(other) || other.IsDead());
            _others.ForEach(_arrows.Watch);
            _arrows.Update();
        }
    }

    /// <summary>The arrow begins on the attacker, and the ground is marked under the target.</summary>
    private void AssertShows(CharacterGo attacker, CharacterGo target)
    {
        Assert.InRange(Vec2.Distance(Shown!.Transform.Position, TwinOf(attacker).Position), 0, 60);
        var mark = _parent.AllInChildren<SpriteDrawer>().Single();
        Assert.InRange(Vec2.Distance(mark.Transform.Position, TwinOf(target).Position), 0, 10);
    }

    [Fact]
    public void AnArrowPointsFromTheAttackerToItsTargetAndGoesAfterTheBlow()
    {
        var (fighter, target) = PlacePair(Foes, 200);
        UseSpecial(fighter, target);
        Follow(0.3f);
        AssertShows(fighter, target);
        Follow(3);
        Assert.Null(Shown);
    }

    [Fact]
    public void TheArrowGoesWithATargetThatVanishesAndHelpForAFriendHasNone()
    {
        var (fighter, target) = PlacePair(Foes, 200);
        UseSpecial(fighter, target);
        Follow(0.3f);
        Destroy(target.Object);
        Follow(0.2f);
        Assert.Null(Shown);

        var (helper, friend) = PlacePair(Friends, 200);
        UseSpecial(helper, friend);
        Follow(0.3f);
        Assert.Null(Shown);
    }

    [Fact]
    public void TwoWhoAreAloneNeedNoArrowUnlessOneIsABoss()
    {
        var (fighter, target) = PlacePair(Foes, 200);
        Destroy(_bystander.Object);
        Run(0.1f);
        UseSpecial(fighter, target);
        Follow(0.3f);
        Assert.Null(Shown);

        TwinOf(fighter).IsBoss = true;
        Follow(0.1f);
        AssertShows(fighter, target);
    }

    [Fact]
    public void WhoeverIsStunnedAttacksNobody()
    {
        var (fighter, target) = PlacePair(Foes, 200);
        UseSpecial(fighter, target);
        Follow(0.3f);
        Assert.NotNull(Shown);
        Apply(fighter, new PowerDef { SideEffectId = CombatMaths.SideEffectId.Stunned, SideEffectTimer = 3 });
        Follow(0.5f);
        Assert.Null(Shown);
    }

    [Fact]
    public void NoArrowPointsAtTheDead()
    {
        var (fighter, target) = PlacePair(Foes, 200);
        UseSpecial(fighter, target);
        Follow(0.3f);
        Apply(target, Hit(FullHealth));
        Follow(0.6f);
        Assert.True(TwinOf(target).IsDead());
        Assert.Null(Shown);
    }

    [Fact]
    public void OfManyAttacksTheLongestIsShownUntilABossStrikes()
    {
        var near = PlacePair(Foes, 120);
        var far = PlacePair(Foes, 400);
        var boss = PlacePair(Foes, -120, isBoss: true);
        UseSpecial(near.Fighter, near.Target);
        UseSpecial(far.Fighter, far.Target);
        Follow(0.3f);
        AssertShows(far.Fighter, far.Target);
        UseSpecial(boss.Fighter, boss.Target);
        Follow(0.3f);
        AssertShows(boss.Fighter, boss.Target);
    }

    [Fact]
    public void TheArrowEndsOnTheTargetAndNotOnAFriendBeforeIt()
    {
        var (fighter, server) = PlacePair(Foes, 300);
        var other = Place(Dummy, Friends, 0, 270);
        Run(0.5f);
        CharacterGo attacker = TwinOf(fighter),
            target = TwinOf(server),
            friend = TwinOf(other);
        foreach (var aside in new[] { -25, 25 })
        {
            var ground = (Vec2)target.Transform.Position + new Vec2(aside, -30);
            friend.Transform.SetLocalGoXY(ground.x, ground.y);
            var end = AttackPath.Between(attacker, target, AttackPath.FindClearest(attacker, target).End).End;
            Assert.False(BodyInView.Of(friend).Contains(end), $"{aside}: {end}");
            Assert.True(BodyInView.Of(target).Contains(end), $"{aside}: {end}");
        }
    }

    [Fact]
    public void AnotherAttackFollowsWhereTheTargetFalls()
    {
        var far = PlacePair(Foes, 400);
        var near = PlacePair(Foes, 120);
        UseSpecial(far.Fighter, far.Target);
        UseSpecial(near.Fighter, near.Target);
        Follow(0.3f);
        AssertShows(far.Fighter, far.Target);
        Apply(far.Target, Hit(FullHealth));
        Follow(0.3f);
        AssertShows(near.Fighter, near.Target);
    }

    [Fact]
    public void EachSideHasAnArrowInItsColour()
    {
        var reader = new PaintReader();
        foreach (var art in (string[])["Art/fx_aim_tail", "Art/fx_aim_head"])
            Catalogue.Add(
                art,
                static () => new Sprite { Texture = Texture.FromPixels(4, 4, new Color32[16]), Rect = new Rect(0, 0, 4, 4) }
            );
        var (ours, foe) = PlacePair(Foes, 200);
        var enemy = Place(Fighter, Foes, 100, 200);
        Run(0.5f);
        _watched.Add(TwinOf(enemy));
        foreach (var twin in new[] { ours, foe, enemy }.Select(TwinOf))
        {
            twin.Visuals.Sprite = New("Sprite", twin.Transform).Add<SpriteDrawer>();
            twin.Visuals.Sprite.Sprite = Assets.BuiltIn<Sprite>("Art/fx_aim_head");
        }
        foreach (var (attacker, target, colour, other) in new[] { (ours, foe, "29F", "F32"), (enemy, ours, "F32", "29F") })
        {
            UseSpecial(attacker, target);
            Follow(0.3f);
            reader.Camera.Transform.Position = Shown!.Transform.Position + new Vec3(0, 0, -100);
            Assert.Contains(colour, reader.Read(Shown));
            // So do the lines around both.
            var outlines = _parent.AllInChildren<CharacterOutline>();
            Assert.Equal(2, outlines.Count);
            Assert.Contains(colour, reader.Read(outlines[0]));
            Assert.Contains(other, reader.Read(outlines[1]));
            Follow(3);
        }
    }

    [Fact]
    public void TheArrowHidesNeitherTheAttackersFaceNorTheTargets()
    {
        const float Height = 62,
            Radius = 25;
        var (fighter, server) = PlacePair(Foes, 200);
        CharacterGo attacker = TwinOf(fighter),
            target = TwinOf(server);
        foreach (var place in new Vec2[] { new(0, 120), new(0, -120), new(120, 0), new(-120, 0), new(90, 90), new(-90, -90), new(30, 400) })
        {
            var ground = (Vec2)attacker.Transform.Position + place;
            target.Transform.SetLocalGoXY(ground.x, ground.y);
            var path = AttackPath.Between(attacker, target, AttackPath.FindClearest(attacker, target).End);
            foreach (var character in new[] { attacker, target })
            {
                var face = (Vec2)character.Transform.Position + new Vec2(0, Height);
                var nearest = Enumerable.Range(0, 21).Min(i => Vec2.Distance(path.At(i / 20f), face));
                Assert.True(nearest > Radius, $"{place}: {nearest}");
            }
        }
    }
}
