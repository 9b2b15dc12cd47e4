using System.Numerics;

namespace Brightoak.Art;

/// <summary>Draws the sprite sets of characters. Any name yields a character; the same name always gives the same one.</summary>
public static class Characters
{
    /// <summary>Height in pixels of a hero.</summary>
    private const int HighSize = 96;
    private const int LowSize = 48;

    /// <summary>Turned from the camera, from looking up over left to looking down. Side views lean to the camera, so that faces show.</summary>
    private static readonly float[] s_yaws = [176, 132, 66, 38, 6];

    private static readonly (string Id, Motion Motion)[] s_poses =
    [
        ("Arrive", Motion.Walk),
        ("Attack", Motion.Attack),
        ("CombatRun", Motion.Walk),
        ("CombatStand", Motion.Stand),
        ("Death", Motion.Death),
        ("Special", Motion.Special),
        ("Stand", Motion.Stand),
        ("Victory", Motion.Victory),
        ("Walk", Motion.Walk),
    ];

    /// <summary>All poses in all directions. Uses up to the given number of threads, or all when it is not positive.</summary>
    public static ArtSet Draw(string codeName, Quality quality = Quality.High, int threads = 0) =>
        WithForms(codeName, name => Make(name, quality, threads, true));

    /// <summary>The same set without its images: poses, frame counts and attachment points. Takes a twentieth of the time.</summary>
    public static ArtSet Describe(string codeName, Quality quality = Quality.High) =>
        WithForms(codeName, name => Make(name, quality, 1, false));

    /// <summary>Poses and frame counts alone. Costs nothing.</summary>
    public static ArtSet Outline(string codeName) => WithForms(codeName, MakeOutline);

    /// <summary>A shapeshifter's second form adds its poses, prefixed with the name of the form.</summary>
    private static ArtSet WithForms(string codeName, Func<string, ArtSet> make)
    {
        var set = make(codeName);
        if (Heroes.OtherForm(new Words(codeName)) is not { } form)
            return set;
        var other = make(codeName + form).Poses.Select(pose => pose with { Id = form + pose.Id });
        return set with { Poses = [.. set.Poses.Concat(other).OrderBy(pose => pose.Id, StringComparer.Ordinal)] };
    }

    private static ArtSet MakeOutline(string codeName)
    {
        var frame = new ArtFrame(Bitmap.Empty, []);
        ArtPose Pose(string id, Motion motion)
        {
            var direction = new ArtDirection(false, [.. Enumerable.Repeat(frame, Beat.Frames(motion))]);
            return new ArtPose(id, AllAround([.. s_yaws.Select(_ => direction)]));
        }
        return new ArtSet(codeName, Quality.High, HighSize, [.. s_poses.Select(pose => Pose(pose.Id, pose.Motion))]);
    }

    private static ArtSet Make(string codeName, Quality quality, int threads, bool drawn)
    {
        var design = CharacterDesigns.For(codeName);
        var size = quality == Quality.High ? HighSize : LowSize;
        var scale = size * 1.12f;
        var jobs = (
            from motion in Enum.GetValues<Motion>()
            from direction in Enumerable.Range(0, s_yaws.Length)
            from frame in Enumerable.Range(0, Beat.Frames(motion))
            select (Motion: motion, Direction: direction, Frame: frame)
        ).ToArray();
        var frames = new ArtFrame[jobs.Length];
        var options = new ParallelOptions { MaxDegreeOfParallelism = threads > 0 ? threads : -1 };
        Parallel.For(0, jobs.Length, options, i => frames[i] = Draw(design, jobs[i].Motion, jobs[i].Direction, jobs[i].Frame, size, drawn));
        var directions = Enum.GetValues<Motion>()
            .ToDictionary(
                motion => motion,
                motion =>
                    Enumerable
                        .Range(0, s_yaws.Length)
                        .Select(d => new ArtDirection(
                            false,
                            [.. frames.Where((_, i) => jobs[i].Motion == motion && jobs[i].Direction == d)]
                        ))
                        .ToArray()
            );
        return new ArtSet(codeName, quality, scale, [.. s_poses.Select(p => new ArtPose(p.Id, AllAround(directions[p.Motion])))]);
    }

    private static ArtFrame Draw(CharacterDesign design, Motion motion, int direction, int frame, int size, bool drawn)
    {
        var beat = Beat.At(motion, frame);
        var model = CharacterModels.Build(design, beat, out var anchors);
        var view = new View(size * 1.12f * design.Size, s_yaws[direction])
        {
            // Left views show the character in a mirror, so that the right hand is in front as in the right views.
            Mirror = direction is > 0 and < 4,
            Outline = size / 54f,
            InnerLine = size / 105f,
        };
        Vector3 chest = Rasterizer.Project(anchors.Chest, view),
            hand = Rasterizer.Project(anchors.Hand, view),
            head = Rasterizer.Project(anchors.Head, view),
            tip = Rasterizer.Project(anchors.WeaponTip, view);
        ArtPoint[] points = [At(chest, chest), At(Vector3.Zero, Vector3.Zero), At(hand, chest), At(head, chest), At(tip, chest)];
        return new ArtFrame(drawn ? Trail.Add(Rasterizer.Draw(model, view), design, beat, view) : Bitmap.Empty, points);
    }

    /// <summary>A point that lies clearly farther from the viewer than the chest is behind the body.</summary>
    private static ArtPoint At(Vector3 point, Vector3 chest) => new(new Vector2(point.X, point.Y), point.Z < chest.Z - 1);

    private static ArtDirection[] AllAround(ArtDirection[] drawn) => [.. drawn, Mirrored(drawn[3]), Mirrored(drawn[2]), Mirrored(drawn[1])];

    private static ArtDirection Mirrored(ArtDirection direction) =>
        new(
            true,
            [
                .. direction.Frames.Select(f =>
                    f with
                    {
                        Points = [.. f.Points.Select(p => p with { Offset = p.Offset with { X = -p.Offset.X } })],
                    }
                ),
            ]
        );
}
