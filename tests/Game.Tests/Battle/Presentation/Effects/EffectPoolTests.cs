/*
 * Checks the life of pooled effects: how an id maps to a pool, when an effect goes back, which
 * parts play in which phase, and that reuse carries nothing over. The effect tests build a
 * template with Add, call Preload, and then trigger or borrow from Pool. Each pool is preloaded
 * with one instance, so a second request after the first has ended gets the same object, which is
 * what makes leftovers visible. Time passes through Frames and Seconds alone, and InUse tells
 * whether the instance is back.
 */
using Effects;
using static Effects.RootVfx;
using static Effects.ScriptedVfx;

public sealed class EffectPoolTests : EffectTest
{
    /// <summary>
    /// A single prefix before a dot is dropped, so "Goblin.Slash_FX" shares "Slash_FX" with other
    /// characters. An id with two dots, such as "a.b.c", stays whole.
    /// </summary>
    [Theory]
    [InlineData("Goblin.Slash_FX", "Slash_FX")]
    [InlineData("Slash_FX", "Slash_FX")]
    [InlineData("a.b.c", "a.b.c")]
    public void Effects_of_a_character_share_the_pool_of_their_name(string effectId, string poolId) =>
        Assert.Equal(poolId, EffectPool.GetPoolId(effectId));

    [Theory]
    [InlineData(PlaybackType.Once, 1.1f)]
    [InlineData(PlaybackType.Timed, 1.6f)]
    public void Effects_return_to_their_pool_when_they_end(PlaybackType playback, float seconds)
    {
        // Counts over both rounds, so after round 2 a timed effect must have played its end part
        // twice. The Once case has no such part and stays at 0.
        var plays = 0;
        Add(
            "Effect",
            o =>
            {
                var root = o.Add<RootVfx>();
                root.Playback = playback;
                root.Duration = 0.5f;
                if (playback == PlaybackType.Once)
                    Burst(o, 1);
                else
                    o.Add<CountingEnd>().Played = () => plays++;
                o.Add<ParticleSystemVfx>();
            }
        );
        Preload();
        // The second round takes the instance that the first gave back, which is why UseCount
        // equals the round.
        for (var round = 1; round <= 2; round++)
        {
            var effect = Pool.TriggerEffect("Goblin.Effect", new Vec2(10, 200), -1)!;
            Frames(2);
            Assert.Equal((1, true, 0.02f), (InUse, effect.IsPlaying(), effect.Transform.LocalPosition.z));
            Seconds(seconds);
            Assert.Equal((0, false, false), (InUse, effect.IsPlaying(), effect.Object.ActiveSelf));
            Assert.Equal((playback == PlaybackType.Timed ? round : 0, round), (plays, effect.UseCount));
        }
    }

    [Fact]
    public void Phases_start_and_end_their_parts()
    {
        Add(
            "Effect",
            o =>
            {
                var root = o.Add<RootVfx>();
                (root.Playback, root.InitialDelay, root.StartStateDuration, root.RunToEndMode) = (
                    PlaybackType.Endless,
                    0.5f,
                    0.5f,
                    StopMode.KillImmediately
                );
                // Start and Loop particles live 9 s, longer than the test runs, so any that
                // outlast their phase would still be counted. The End particles live 0.2 s and let
                // the effect finish soon.
                foreach (var state in new[] { ValidRootStates.Start, ValidRootStates.Loop, ValidRootStates.End })
                {
                    var part = New(state.ToString(), o.Transform);
                    Burst(part, state == ValidRootStates.End ? 0.2f : 9, state != ValidRootStates.End);
                    var vfx = part.Add<ParticleSystemVfx>();
                    vfx.ValidState = state;
                    vfx.FetchId = state.ToString();
                }
            }
        );
        Preload();
        var effect = Pool.TriggerEffect("Effect", Vec2.Zero, -1)!;
        Assert.Equal("", Playing());
        // The delay ends at 0.5 s and the start phase at 1 s, so 0.7 s falls into Start and the
        // next check, at 1.2 s, into Loop.
        Seconds(0.7f);
        Assert.Equal("Start", Playing());
        Seconds(0.5f);
        Assert.Equal("Loop", Playing());
        Seconds(5);
        effect.RunToEnd();
        Frames(2);
        Assert.Equal("End", Playing());
        Seconds(0.5f);
        Assert.Equal(0, InUse);

        // Lists the parts with live particles in a fixed order. Two phases that overlap would give
        // "Start Loop" and fail the comparison.
        string Playing() =>
            string.Join(' ', new[] { "Start", "Loop", "End" }.Where(id => effect.FetchVfx(id)!.Get<ParticleEmitter>()!.Count > 0));
    }

    [Fact]
    public void A_borrowed_effect_shows_nothing_of_its_last_use()
    {
        Add(
            "Effect",
            o =>
            {
                var root = o.Add<RootVfx>();
                root.Playback = PlaybackType.Endless;
                root.WaitTime = 0.5f;
                Burst(o, 1, true);
                var particles = o.Add<ParticleSystemVfx>();
                particles.ParticleSize = new Vec3(30, 20, 1);
                particles.ScaleParticles = true;
                particles.AllowSetDiameter = true;
                particles.EmitterScaleRadius = true;
                particles.BaseEmitterRadius = 50;
                var sprite = New("Sprite", o.Transform);
                sprite.Add<SpriteDrawer>().Color = Color.Red.WithAlpha(0.8f);
                (sprite.Add<SpriteVfx>().Looping, sprite.Get<SpriteVfx>()!.AllowSetDiameter) = (true, true);
            }
        );
        Preload();

        // A diameter of 400 doubles the sizes set above: 30 by 20 becomes 60 by 40, the radius 50
        // becomes 100 and the sprite's scale 2. Facing right is a turn of -90 degrees from up.
        var effect = Pool.TriggerEffect("Effect", null, Vec2.Zero, Vec2.Right, 400)!;
        var (emitter, drawer) = (effect.Get<ParticleEmitter>()!, effect.Object.GetInChildren<SpriteDrawer>()!);
        Frames(3);
        Assert.Equal((60, 40, 100), (emitter.StartSizeX.Min, emitter.StartSizeY.Min, emitter.ShapeRadius));
        // The handle has to be taken during the first use, as it is tried again below, when the
        // same object serves another borrower.
        var lastUse = new VfxHandle(effect);
        Assert.Equal((2, -90), (drawer.Transform.LocalScale.x, MathF.Round(effect.Transform.LocalRotation.Degrees)));
        effect.RunToEnd();
        // Nine frames are 0.26 s, about half of the WaitTime of 0.5 s, so the sprite has lost
        // about half of its alpha of 0.8. After 21 frames, 0.6 s, it is gone, yet the effect still
        // counts as in use.
        Frames(9);
        Assert.Equal(0.8f * 0.5f, drawer.Color.a, 0.05f);
        Frames(12);
        Assert.Equal((1, 0), (InUse, drawer.Color.a));
        Seconds(2);
        Assert.Equal(0, InUse);

        // This trigger gives neither facing nor diameter, so the values of the first use would
        // show here if they were kept.
        Assert.Same(effect, Pool.TriggerEffect("Effect", Vec2.Zero, -1));
        Frames(3);
        Assert.Equal((30, 20, 50), (emitter.StartSizeX.Min, emitter.StartSizeY.Min, emitter.ShapeRadius));
        Assert.Equal((1, 0, 0.8f), (drawer.Transform.LocalScale.x, effect.Transform.LocalRotation.Degrees, drawer.Color.a));
        Assert.True(emitter.Count > 0);

        // Whoever held it then has no power over it now.
        lastUse.Stop();
        Assert.True(effect.IsPlaying());

        // Not every borrower asks for a size.
        effect.SetDiameter(400);
        effect.Stop();
        // Borrowing without triggering is enough to bring back the sizes of the template.
        Assert.Same(effect, Pool.BorrowEffect("Effect"));
        Assert.Equal((30, 1), (emitter.StartSizeX.Min, drawer.Transform.LocalScale.x));
    }

    /// <summary>Plays for a moment at the end of its effect.</summary>
    private sealed class CountingEnd : ScriptedVfx
    {
        /// <summary>
        /// Updates left until the part stops itself. Play sets it anew, so a reused instance runs
        /// its full time again.
        /// </summary>
        private int _frames;

        /// <summary>
        /// Must be set in the template before the part plays, since Play calls it without a null
        /// check.
        /// </summary>
        public Action Played { get; set; } = null!;

        public override bool IsPlaying() => IsRunning();

        public override void Play()
        {
            base.Play();
            _frames = 5;
            Played();
        }

        /// <summary>
        /// Ties the part to the end phase, so Played counts ends of the effect and not starts.
        /// </summary>
        protected override void OnWake() => ValidState = ValidRootStates.End;

        protected override void OnUpdate()
        {
            base.OnUpdate();
            // The count falls only while the part runs, because the second operand is skipped
            // otherwise. From 5 it reaches 0 on the fifth running update.
            if (IsRunning() && --_frames == 0)
                Stop();
        }
    }
}
