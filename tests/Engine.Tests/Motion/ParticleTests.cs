/// <summary>
/// Checks how a particle emitter counts, places and ends its particles. The tests get their
/// emitters from one helper with a short, plain setup that each test overrides, then move time on
/// with Frames or Run, or ask for births directly with Emit. A frame lasts 0.125 s, so exact counts
/// can be asserted after a chosen time. Where Emits is false, the particles come from Emit or from
/// another emitter's births.
/// </summary>
public sealed class ParticleTests : MotionTest
{
    /// <summary>
    /// The object is switched off during setup, so the emitter first becomes active with the
    /// caller's settings in place. At a rate of 8, one particle is born per frame of 0.125 s.
    /// </summary>
    private static ParticleEmitter Emitter(Action<ParticleEmitter>? set = null)
    {
        var o = New("fx");
        o.SetActive(false);
        var emitter = o.Add<ParticleEmitter>();
        emitter.RateOverTime = 8;
        emitter.Lifetime = 1;
        emitter.Duration = 2;
        emitter.Looping = false;
        set?.Invoke(emitter);
        o.SetActive(true);
        return emitter;
    }

    [Fact]
    public void An_emitter_ends_by_itself_after_its_last_particle()
    {
        var emitter = Emitter();
        Run(1);
        Assert.Equal((8, true, true), (emitter.Count, emitter.IsPlaying, emitter.IsEmitting));
        // At 2 s the births are over, but the 8 particles of the second second still live: it
        // plays without emitting. By 3 s the last one is gone.
        Run(1);
        Assert.Equal((8, true, false), (emitter.Count, emitter.IsPlaying, emitter.IsEmitting));
        Run(1);
        Assert.Equal((0, false), (emitter.Count, emitter.IsPlaying));

        emitter.Play();
        Run(0.5f);
        // Without an argument Stop ends only the births, so the 4 particles of this half second
        // outlast it; Stop(true) removes them at once.
        emitter.Stop();
        Run(0.25f);
        Assert.Equal((4, true), (emitter.Count, emitter.IsPlaying));
        emitter.Stop(true);
        Assert.Equal((0, false), (emitter.Count, emitter.IsPlaying));
    }

    [Fact]
    public void Bursts_movement_and_requests_add_up_to_the_limit()
    {
        var emitter = Emitter(e =>
        {
            e.RateOverTime = 0;
            e.RateOverDistance = 2;
            e.Looping = true;
            e.Duration = 1;
            e.MaxCount = 20;
            e.Lifetime = 100;
            // Three at the start of each round, then one at 0.5 s and one at 0.75 s. The long
            // lifetime keeps deaths out of the counts.
            e.Bursts.Add(new Burst(0, 3));
            e.Bursts.Add(new Burst(0.5f, 1, 2, 0.25f));
        });
        Frames();
        Assert.Equal(3, emitter.Count);
        Run(0.75f);
        Assert.Equal(5, emitter.Count);
        // The round of 1 s starts again here: 5 + 3 = 8. Next, 2 units of movement at 2 per unit
        // add 4, and Emit(100) gets only the 8 that MaxCount leaves.
        Run(0.125f);
        Assert.Equal(8, emitter.Count);
        emitter.Transform.Position = new Vec3(2, 0);
        Frames();
        Assert.Equal(12, emitter.Count);
        emitter.Emit(100);
        Assert.Equal(20, emitter.Count);
    }

    [Fact]
    public void Particles_in_the_world_stay_behind_and_fall()
    {
        var emitter = Emitter(e => (e.IsLocal, e.Shape, e.StartSpeed, e.Gravity, e.Emits) = (false, EmitterShape.Point, 4, 8, false));
        emitter.Transform.Position = new Vec3(10, 0);
        emitter.Emit(1);
        emitter.Transform.Position = Vec3.Zero;
        Frames();
        var particle = emitter.Particles[0];
        // The speed of 4 loses 8 * 0.125 = 1 to gravity; x stays at 10 although the emitter has
        // moved to 0.
        Assert.Equal((10, 3), (particle.Position.x, particle.Velocity.y));
    }

    /// <summary>
    /// Local particles are stored in the space of the sparks' own object, at 3 and scaled by 2, so
    /// a birth at 10 becomes (10 - 3) / 2 = 3.5. No frame is run: the second birth happens within
    /// Emit.
    /// </summary>
    [Theory]
    [InlineData(true, 3.5f)]
    [InlineData(false, 10)]
    public void A_particle_that_is_born_starts_another_where_it_is(bool isLocal, float x)
    {
        var sparks = Emitter(e => (e.IsLocal, e.Shape, e.StartSpeed, e.Emits) = (isLocal, EmitterShape.Point, 0, false));
        sparks.Transform.Position = new Vec3(3, 0);
        sparks.Transform.LocalScale = Vec3.One * 2;
        var emitter = Emitter(e => (e.IsLocal, e.Shape, e.StartSpeed, e.Emits) = (false, EmitterShape.Point, 0, false));
        emitter.SubEmitters.Add(new SubEmitter(sparks, AtDeath: false));
        emitter.Transform.Position = new Vec3(10, 0);
        emitter.Emit(1);
        Assert.Equal(x, sparks.Particles[0].Position.x);
    }

    [Fact]
    public void Births_on_a_mesh_cover_it_evenly()
    {
        var mesh = new Mesh();
        mesh.SetVertices([Vec3.Zero, new(0, 1), new(9, 1), new(9, 0)]);
        mesh.SetTriangles([0, 1, 2, 0, 2, 3]);
        var emitter = Emitter(e => (e.Shape, e.ShapeMesh, e.Emits, e.MaxCount) = (EmitterShape.Triangles, mesh, false, 2000));
        emitter.Emit(2000);
        var right = 0;
        foreach (var particle in emitter.Particles)
        {
            Assert.True(particle.Position is { x: >= 0 and <= 9, y: >= 0 and <= 1 });
            if (particle.Position.x > 4.5f)
                right++;
        }
        // Half of the area lies right of 4.5, so about 1000 of 2000 are expected; the margin of
        // 150 allows for chance.
        Assert.InRange(right, 850, 1150);

        emitter.Stop(true);
        mesh.SetTriangles([0, 1, 2]);
        emitter.Emit(100);
        Assert.Equal(100, emitter.Count);
    }

    [Fact]
    public void Moving_things_allocate_nothing()
    {
        New("camera").Add<Camera>().IsMain = true;
        var emitter = Emitter(e =>
        {
            e.Looping = true;
            e.RateOverTime = 5000;
            e.MaxCount = 5000;
            e.Lifetime = 1;
            e.Spin = new Spread(-90, 90);
            e.SizeOverLife = Curve.Lines((0, 1), (1, 0));
            e.ColorOverLife = new Gradient((0, Color.Red), (1, Color.Clear));
        });
        emitter.Object.Add<ParticleDrawer>();
        var target = New("target").Transform;
        var sequence = new Sequence().Append(Tween.LocalScale(target, 2, 1)).Join(Tween.LocalRotation(target, Rotation.FromDegrees(90), 1));
        sequence.Loops(-1, LoopKind.Yoyo);
        // Five seconds of warming up let buffers reach their full size before the measurement. The
        // yoyo never ends, so the tweens are still at work while bytes are counted.
        Run(5);
        Assert.InRange(emitter.Count, 4000, 5000);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(5);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
