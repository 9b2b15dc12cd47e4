using Effects;

/// <summary>Effects that are laid out between points.</summary>
public sealed class AimingEffectTests : EffectTest
{
    [Fact]
    public void A_line_leaves_its_gaps_and_survives_without_caps()
    {
        var line = MakeLine(New("Line"), true);
        line.StartCutAway = 10;
        line.EndCutAway = 20;
        line.AlignToDirection = true;
        line.EndPoint!.Transform.LocalScale = new Vec3(2, 2, 1);
        line.SetEnds(Vec2.Zero, new Vec2(0, 200));
        Assert.Equal(new Vec3(0, 85, 0), line.Line!.Transform.LocalPosition);
        Assert.Equal((150, new Vec3(0, 200, 0)), (line.Line.Size.x, line.EndPoint.Transform.LocalPosition));
        Assert.Equal(90, line.Line.Transform.LocalRotation.Degrees, 0.01f);
        Assert.Equal(90, line.EndPoint.Transform.LocalRotation.Degrees, 0.01f);

        line.SetEnds(new Vec2(7, 7), new Vec2(7, 7));
        Assert.Equal((new Vec3(7, 7, 0), 150), (line.Line.Transform.LocalPosition, line.Line.Size.x));

        var bare = MakeLine(New("Bare"), false);
        bare.StartCutAway = 10;
        bare.EndCutAway = 20;
        bare.SetEnds(Vec2.Zero, new Vec2(100, 0));
        Assert.Equal(70, bare.Line!.Size.x);
    }

    [Fact]
    public void The_marks_of_sweeps_and_fans_are_laid_out()
    {
        var sweep = New("Sweep").Add<AxeSweepVfx>();
        sweep.LineOut = MakeLine(New("Out", sweep.Transform), true);
        sweep.LineUp = MakeLine(New("Up", sweep.Transform), true);
        sweep.LineBack = MakeLine(New("Back", sweep.Transform), true);
        sweep.LineDown = null;
        sweep.Setup(30, 100);
        foreach (
            var (line, end) in new[]
            {
                (sweep.LineOut, new Vec2(-50, 86.6f)),
                (sweep.LineUp, new(-50, 186.6f)),
                (sweep.LineBack, new(50, 86.6f)),
            }
        )
            Assert.True(Vec2.Distance(EndOf(line), end) < 0.01f);

        var fans = New("Fans").Add<BladedFansVfx>();
        fans.FirstLine = MakeLine(New("First", fans.Transform), true);
        fans.SidelLine = MakeLine(New("Side", fans.Transform), true);
        fans.EndLine = MakeLine(New("End", fans.Transform), true);
        fans.Setup(500, 300, 4);
        Assert.Equal(
            (new Vec2(150, 250), new Vec2(-150, 250), new Vec2(0, 500), 4),
            (EndOf(fans.FirstLine), EndOf(fans.SidelLine), EndOf(fans.EndLine), fans.EndLine.Width)
        );

        static Vec2 EndOf(LineVfx line) => line.EndPoint!.Transform.LocalPosition;
    }

    [Fact]
    public void A_path_reuses_its_segments_and_circles()
    {
        Add(
            "Path",
            o =>
            {
                o.Add<RootVfx>();
                var path = o.Add<PathVfx>();
                path.LineSegmentTemplate = o.Row("Segment", row => row.Add<SpriteDrawer>().Mode = DrawMode.Tiled).Transform;
                path.SpriteCircleTemplate = o.Row(
                        "Circle",
                        row =>
                        {
                            row.Add<SpriteDrawer>();
                            row.Add<SpriteVfx>().AllowSetDiameter = true;
                        }
                    )
                    .Get<SpriteVfx>()!;
                path.AbilityName = New("Name", o.Transform).Add<WorldLabel>();
            }
        );
        Preload();
        var root = Pool.TriggerEffect("Path", Vec2.Zero, -1)!;
        var path = root.Get<PathVfx>()!;
        PathPointDef there = new() { Coordinate = [1, 2], CanScale = [false, true] },
            same = new();
        var curve = new PathPointDef
        {
            Coordinate = [0, -1],
            CanScale = [true, true],
            SegmentType = PathPointDef.SegmentTypes.Curve,
        };
        var def = new PathDef
        {
            PathPoints = [there, same, curve],
            MinSegmentLength = 10,
            PowerDefTriggerAtPoint = 1,
            Power = new PowerDef { SpellId = (Proto.SpellTypeId)1 },
            PowerCatchArea = new CatchAreaDef { CircleRadius = 50 },
        };

        path.Setup([def, def], 100, "");
        Assert.Equal((42, 2), Shown());
        Assert.Contains(Shapes(), shape => (Vec2)shape.LocalPosition == new Vec2(5, 100));
        Assert.Contains(Shapes(), shape => (Vec2)shape.LocalPosition == new Vec2(10, 200) && shape.LocalScale == new Vec3(0.5f, 0.5f, 1));
        path.Setup([new PathDef { PathPoints = [there] }], 100, "");
        Assert.Equal((1, 0), Shown());
        path.Setup([def, def], 100, "");
        Assert.Equal((42, 2), Shown());
        Assert.Equal(47, root.Transform.ChildCount);

        IEnumerable<Transform> Shapes() =>
            Enumerable.Range(0, root.Transform.ChildCount).Select(root.Transform.Child).Where(c => c.Object.ActiveSelf);
        (int, int) Shown() =>
            (Shapes().Count(s => s.Object.Name.StartsWith("Segment")), Shapes().Count(s => s.Object.Name.StartsWith("Circle")));
    }

    [Fact]
    public void A_fireball_flies_from_its_casters_side_and_needs_no_caster()
    {
        Add(
            "Fireball",
            o =>
            {
                var root = o.Add<FlyingFireballVfx>();
                root.StartPosAnchor = new Vec2(0.25f, 0);
                root.RemotePlayerMirrorY = true;
                root.Playback = RootVfx.PlaybackType.Endless;
                Burst(o, 0.1f, true);
                o.Add<ParticleSystemVfx>();
            }
        );
        Preload();
        foreach (var (initiator, isPartner, startY) in new[] { (0, false, 50), (1, false, 1050), (2, true, 50) })
        {
            var vfx = Pool.BorrowEffect("Fireball")!;
            vfx.SetArgs(
                new VfxPlayArgs
                {
                    InitiatingClient = (ClientId)initiator,
                    LocalClient = 0,
                    IsFromPartner = isPartner,
                    CameraRect = new Rect(100, 50, 400, 1000),
                }
            );
            vfx.Play(new Vec2(300, 500));
            Assert.Equal(new Vec2(200, startY), (Vec2)vfx.Transform.LocalPosition);
            Seconds(0.5f);
            Assert.InRange(vfx.Transform.LocalPosition.x, 245, 255);
            Seconds(0.6f);
            Assert.Equal(new Vec2(300, 500), (Vec2)vfx.Transform.LocalPosition);
            Seconds(0.3f);
            Assert.Equal(0, InUse);
        }

        var alone = Pool.TriggerEffect("Fireball", new Vec2(300, 500), -1)!;
        Frames(5);
        Assert.Equal(new Vec2(300, 500), (Vec2)alone.Transform.LocalPosition);
        Seconds(1.5f);
        Assert.Equal(0, InUse);
    }

    private static LineVfx MakeLine(SceneObject on, bool hasEnd)
    {
        var line = on.Add<LineVfx>();
        line.Line = New("Middle", on.Transform).Add<SpriteDrawer>();
        line.Line.Mode = DrawMode.Tiled;
        if (hasEnd)
            line.EndPoint = New("End", on.Transform).Add<SpriteDrawer>();
        return line;
    }
}
