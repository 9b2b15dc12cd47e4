using Effects;
using Proto;
using static CharacterGo;

public class AttachedEffectTests : EffectTest
{
    private readonly SpriteDrawer _character;
    private readonly Transform _parent;

    // Not in the fields: the engine is reset after them.
    public AttachedEffectTests() => (_character, _parent) = (New("character").Add<SpriteDrawer>(), New("parent").Transform);

    private CharacterRenderer MakeReady(params (string, int)[] poses)
    {
        Add(
            "Glow",
            root =>
            {
                Burst(root, 0.2f, true);
                root.Add<ParticleSystemVfx>();
                var vfx = root.Add<RootVfx>();
                vfx.Playback = RootVfx.PlaybackType.Endless;
                vfx.MirrorWithCharacterSprite = true;
            }
        );
        Preload();
        TestCatalogue.Register(CharacterTypeId.Goblin, 8, [("Stand", 1), .. poses]);
        var renderer = new CharacterRenderer(null, CharacterTypeId.Goblin, "", _parent, 1, _character, null, true, Pool);
        Frames(3);
        renderer.Update();
        return renderer;
    }

    [Fact]
    public void EffectsOfAPoseRunWithinTheirFramesAndComeBack()
    {
        var renderer = MakeReady(("Attack", 10));
        var glow = new VfxSetupDef
        {
            Vfx = new VfxRefDef("Glow"),
            AttachPoint = "hand",
            StartAtFrame = 3,
            StopAtFrame = 6,
        };
        renderer.SetAngle(180);
        renderer.SetPose(AnimationId.Attack, new AnimationDef { AttachedEffects = [glow] }, 1, false, false);

        renderer.RunFor(0.2f);
        Assert.Equal((0, 0), (InUse, _parent.ChildCount));
        renderer.RunFor(0.25f);
        Assert.Equal((1, 1), (InUse, _parent.ChildCount));
        var expected = renderer.GetAttachmentPointOffset("hand");
        Assert.Equal(expected, (Vec2)_parent.Child(0).LocalPosition);
        renderer.RunFor(1.2f);
        Assert.Equal(0, InUse);
    }

    [Fact]
    public void AnEffectMirrorsWithTheCharacterAndStaysBehindWhenItIsLetGo()
    {
        var renderer = MakeReady();
        renderer.SetPose(AnimationId.Stand, new AnimationDef(), 1, true, false);
        var vfx = renderer.PlayEffect(new VfxSetupDef { Vfx = new VfxRefDef("Glow"), DetachTime = 0.5f }, Vec2.Zero)!;
        foreach (var (angle, scale) in (ReadOnlySpan<(float, float)>)[(0, -1), (180, 1), (0, -1)])
        {
            renderer.SetAngle(angle);
            renderer.RunFor(0.05f);
            Assert.Equal(scale, vfx.Transform.LocalScale.x);
        }
        renderer.RunFor(0.5f);
        Assert.Same(Pool.DefaultEffectPool, vfx.Transform.Parent);
        Assert.True(vfx.IsPlaying());
    }

    [Fact]
    public void AStoppedEffectBelongsToItsNextBorrower()
    {
        var renderer = MakeReady();
        renderer.SetPose(AnimationId.Stand, new AnimationDef(), 1, true, false);
        var vfx = renderer.PlayEffect(new VfxSetupDef { Vfx = new VfxRefDef("Glow") }, Vec2.Zero)!;
        vfx.Stop();
        Assert.Same(vfx, Pool.TriggerEffect("Glow", new Vec2(50, 60), -1));
        renderer.RunFor(0.1f);
        Assert.Equal(new Vec2(50, 60), (Vec2)vfx.Transform.LocalPosition);
        Assert.True(vfx.IsPlaying());
    }
}
