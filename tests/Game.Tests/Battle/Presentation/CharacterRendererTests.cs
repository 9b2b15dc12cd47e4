using CharacterAssets;
using Proto;
using static CharacterGo;

public class CharacterRendererTests : GameTest
{
    private readonly SpriteDrawer _character,
        _shadow;

    // Not in the fields: the engine is reset after them.
    public CharacterRendererTests() => (_character, _shadow) = (New("character").Add<SpriteDrawer>(), New("shadow").Add<SpriteDrawer>());

    private CharacterRenderer Make(string skin = "") =>
        new(null, CharacterTypeId.Goblin, skin, New("effects").Transform, 1, _character, _shadow, true, null);

    /// <summary>A renderer whose images have arrived.</summary>
    private CharacterRenderer MakeReady(int directions = 8, params (string, int)[] poses)
    {
        TestCatalogue.Register(CharacterTypeId.Goblin, directions, [("Stand", 1), .. poses]);
        var renderer = Make();
        Frames(3);
        renderer.Update();
        return renderer;
    }

    [Theory]
    [InlineData(270, 8, 8, false, 0)]
    [InlineData(0, 12, 4, true, 4)]
    [InlineData(180, 4, 4, false, 4)]
    [InlineData(90, 0, 0, false, 8)]
    [InlineData(101.2f, 0, 0, false, 8)]
    [InlineData(101.25f, 1, 1, false, 7)]
    public void DirectionsToTheRightAreMirrored(float angle, int direction, int drawn, bool mirrored, int shadow)
    {
        var renderer = MakeReady(16);
        renderer.SetAngle(angle);
        renderer.SetPose(AnimationId.Stand, new AnimationDef(), 1, true, false);

        Assert.Equal(direction, renderer.CalcDirectionFromAngle(angle));
        Assert.Equal($"Goblin Stand {drawn} 0", _character.Sprite!.Name);
        Assert.Equal($"Goblin Stand {shadow} 0", _shadow.Sprite!.Name);
        Assert.Equal((mirrored, mirrored), (_character.FlipX, _shadow.FlipX));
    }

    [Fact]
    public void AskedDirectionsGoBeforeTheAngle()
    {
        var renderer = MakeReady(16);
        renderer.SetDirection(-3);
        Assert.Equal((13, 382.5f), (renderer.LastRequestedDirection, renderer.Angle));
        renderer.SetDirection(-1);
        Assert.Equal(-1, renderer.LastRequestedDirection);
        renderer.SetDirection(2);
        renderer.SetAngle(45);
        Assert.Equal(45, renderer.Angle);
    }

    [Fact]
    public void APoseThatDoesNotLoopHoldsItsLastFrame()
    {
        var renderer = MakeReady(8, ("Attack", 8));
        renderer.SetPose(AnimationId.Attack, new AnimationDef(), 1, false, false);

        renderer.RunFor(0.72f);
        Assert.Equal((7, true, false), (renderer.FrameIndex, renderer.IsShowingLastFrame, renderer.FirstLoopDone));
        renderer.RunFor(1);
        Assert.Equal((7, true, true), (renderer.FrameIndex, renderer.IsShowingLastFrame, renderer.FirstLoopDone));
    }

    [Fact]
    public void ASequenceRepeatsFramesAndRaisesItsMoments()
    {
        var renderer = MakeReady(8, ("Attack", 3));
        var hits = new List<string>();
        var attack = new AnimationDef { Frames = [0, 0, 1, 2], Events = [new AnimationEvent { Name = "hit", TriggerAtFrame = 1 }] };
        renderer.SetPose(AnimationId.Attack, attack, 1, false, false);
        renderer.animationEvents["hit"].Add(hits.Add);

        renderer.RunFor(0.05f);
        Assert.Empty(hits);
        renderer.RunFor(0.1f);
        Assert.Equal((0, 1), (renderer.FrameIndex, renderer.SequenceIndex));
        renderer.RunFor(1);
        Assert.Equal(["hit"], hits);
        Assert.Equal(2, renderer.FrameIndex);
    }

    [Fact]
    public void RunningGoesOnWhereWalkingWas()
    {
        var renderer = MakeReady(8, ("Walk", 8), ("CombatRun", 4), ("Attack", 8));
        AnimationDef walk = new(),
            run = new(),
            attack = new();
        renderer.SetPose(AnimationId.Walk, walk, 1, true, false);
        renderer.RunFor(0.45f);
        renderer.SetPose(AnimationId.CombatRun, run, 1, true, false);
        Assert.Equal(2, renderer.FrameIndex);

        renderer.SetPose(AnimationId.Attack, attack, 1, true, false);
        renderer.RunFor(0.35f);
        var frame = renderer.FrameIndex;
        renderer.SetPose(AnimationId.Attack, attack, 1, true, false);
        Assert.Equal((3, 3), (frame, renderer.FrameIndex));
        renderer.SetPose(AnimationId.Attack, attack, 1, true, true);
        Assert.Equal(0, renderer.FrameIndex);
    }

    [Fact]
    public void TheLastPoseAskedForWaitsForTheSprites()
    {
        TestCatalogue.Register(CharacterTypeId.Goblin, 8, ("Stand", 1), ("Walk", 4), ("Attack", 4));
        var renderer = Make(TestCatalogue.Skinned);
        renderer.SetPose(AnimationId.Walk, new AnimationDef(), 1, true, false);
        renderer.SetPose(AnimationId.Attack, new AnimationDef(), 1, true, false);
        Assert.False(renderer.IsReady());

        Frames(3);
        renderer.Update();
        Assert.StartsWith("GoblinIce Attack", _character.Sprite!.Name);
    }

    [Fact]
    public void AMissingPoseKeepsTheSpriteAndSaysSo()
    {
        var renderer = MakeReady();
        var before = _character.Sprite;
        renderer.SetPose("Dance", new AnimationDef { Id = "Dance" }, 1, true, false);
        renderer.RunFor(0.2f);

        Assert.Same(before, _character.Sprite);
        Assert.Single(ClaimErrors(), fault => fault.Contains("Unable to find sprites in atlas for animation Id Dance"));
    }

    [Fact]
    public void PointsOfMirroredCharactersAreMirrored()
    {
        var renderer = MakeReady(8, ("Attack", 4));
        renderer.SetPose(AnimationId.Attack, new AnimationDef(), 1, true, false);
        renderer.SetSequenceIndex(3);
        foreach (var (direction, x, y) in (ReadOnlySpan<(int, float, float)>)[(2, 30, 200), (6, -30, 200)])
        {
            renderer.SetDirection(direction);
            renderer.Update();
            var at = renderer.GetAttachmentPointOffset("hand") * 0.85f;
            Assert.Equal((x, y), (MathF.Round(at.x, 3), MathF.Round(at.y, 3)));
        }
        Assert.Equal(Vec2.Zero, renderer.GetAttachmentPointOffset("tail"));
    }

    [Fact]
    public void IceFadesInAndOutAndStopsThePose()
    {
        var renderer = MakeReady(8, ("Walk", 8));
        renderer.SetPose(AnimationId.Walk, new AnimationDef(), 1, true, false);
        renderer.Chilled = true;
        renderer.RunFor(0.25f);
        renderer.Frozen = true;
        renderer.Chilled = false;
        var frame = renderer.FrameIndex;
        renderer.RunFor(0.3f);
        Assert.Equal((frame, 1), (renderer.FrameIndex, _character.Params.GetFloat("_FrozenFade")));

        renderer.Frozen = false;
        renderer.RunFor(0.1f);
        Assert.True(_character.Material!.HasKeyword("FROZEN"));
        Assert.InRange(_character.Params.GetFloat("_FrozenFade"), 0.3f, 0.7f);
        renderer.RunFor(0.15f);
        Assert.False(_character.Material.HasKeyword("FROZEN"));
        Assert.NotEqual(frame, renderer.FrameIndex);
    }

    [Fact]
    public void TheEndOfOneLookLeavesTheOther()
    {
        var renderer = MakeReady();
        renderer.Chilled = true;
        renderer.Ghostly = true;
        renderer.RunFor(0.3f);
        renderer.Chilled = false;
        Assert.True(renderer.Ghostly);
        renderer.Ghostly = false;
        renderer.RunFor(0.3f);
        Assert.False(_character.Material!.HasKeyword("GHOSTLY"));

        renderer.Frozen = true;
        renderer.Ghostly = false;
        Assert.True(renderer.Frozen);
    }

    [Fact]
    public void CharactersAndTheirShadowsFadeTogether()
    {
        var renderer = MakeReady();
        renderer.LerpToAlpha(1, 0, 0.5f);
        renderer.RunFor(0.25f);
        var alpha = _character.Params.GetColor("_Color").a;
        Assert.InRange(alpha, 0.4f, 0.55f);
        Assert.Equal(alpha * 0.78125f, _shadow.Params.GetColor("_Color").a, 5);

        renderer.LerpToAlpha(0, 1, 0);
        renderer.SetTargetVfx();
        renderer.Update();
        Assert.Equal(new Color(1.2f, 1.2f, 1.2f), _character.Params.GetColor("_Color"));
        renderer.SetNotTargeted();
        renderer.Update();
        Assert.Equal(Color.Grey, _character.Params.GetColor("_Color"));
    }

    [Fact]
    public void BlowsShakeAlongTheFirstDirectionAndEndAtRest()
    {
        var renderer = MakeReady();
        renderer.SetCharacterOffsetY(5);
        renderer.TriggerHitImpact(Vec2.Zero, 10);
        renderer.RunFor(0.03f);
        Assert.Equal(new Vec3(0, 5, 0), _character.Transform.LocalPosition);
        Assert.True(_character.Params.GetColor("_Flash").a > 0.5f);

        renderer.TriggerHitImpact(Vec2.Right, 10);
        renderer.RunFor(0.1f);
        renderer.TriggerHitImpact(Vec2.Up, 50);
        renderer.RunFor(0.02f);
        Assert.Equal(new Vec3(10, 5, 0), _character.Transform.LocalPosition);
        renderer.RunFor(0.1f);
        Assert.False(renderer.ShouldUpdatePose);
        renderer.RunFor(0.2f);
        Assert.Equal(new Vec3(0, 5, 0), _character.Transform.LocalPosition);
        Assert.True(renderer.ShouldUpdatePose);
    }

    [Fact]
    public void ACrowdCostsNoMemory()
    {
        TestCatalogue.Register(CharacterTypeId.Goblin, 8, ("Stand", 4), ("Walk", 8));
        var walk = new AnimationDef();
        var crowd = Enumerable
            .Range(0, 100)
            .Select(_ =>
            {
                var (character, shadow) = (New("character").Add<SpriteDrawer>(), New("shadow").Add<SpriteDrawer>());
                var renderer = new CharacterRenderer(
                    null,
                    CharacterTypeId.Goblin,
                    "",
                    _character.Transform,
                    1,
                    character,
                    shadow,
                    true,
                    null
                );
                renderer.SetPose(AnimationId.Walk, walk, 1, true, false);
                return renderer;
            })
            .ToArray();
        void Turn(int frame)
        {
            foreach (var renderer in crowd)
            {
                renderer.SetAngle(frame * 7);
                if (frame % 10 == 0)
                    renderer.TriggerHitImpact(Vec2.Right, 10);
                renderer.Update();
            }
        }
        Frames(3);
        for (var i = 0; i < 40; i++)
            Turn(i);
        Frames();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Turn(i);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
