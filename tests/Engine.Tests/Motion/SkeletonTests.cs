/// <summary>
/// Checks that a skeleton view plays queued animations in turn, reports their events and places
/// bones and slots. One helper builds a small skeleton whose timings are multiples of an eighth of
/// a second, so that changes fall exactly on frames. Tests queue entries with Play and Add, run
/// frames, then read Current, the logged events or the bones and slots.
/// </summary>
public sealed class SkeletonTests : MotionTest
{
    private static readonly Sprite s_sprite = Sprite.Of(new Texture(10, 20));

    private static SkeletonAnimation Animation(string name, float seconds, params SkeletonEvent[] events) =>
        new(name) { Duration = seconds, Events = events };

    /// <summary>
    /// The arm turns the hand's offset by 90 degrees and doubles it: 5 becomes 10 upwards from (10,
    /// 0), so the hand rests at (10, 10). The glove has two attachments to switch between and
    /// starts with "red". "wave" sets no Duration; the tests count on a length of 1 s, where its
    /// last keys lie.
    /// </summary>
    private static SkeletonView View()
    {
        var skeleton = new Skeleton(
            "banner",
            [new("root"), new("arm", "root", X: 10, Rotation: 90, ScaleX: 2), new("hand", "arm", X: 5)],
            [new("bounds", "root", "box"), new("glove", "hand", "red")],
            [
                new BoxAttachment("bounds", "box", Vec2.Zero, Vec2.One, Vec2.Up),
                new SpriteAttachment("glove", "red", s_sprite),
                new SpriteAttachment("glove", "blue", s_sprite),
            ],
            Animation("enter", 1, new SkeletonEvent(0, "begin"), new SkeletonEvent(0.5f, "middle")),
            Animation("loop", 0.5f, new SkeletonEvent(0.25f, "beat")),
            Animation("exit", 1),
            new SkeletonAnimation("wave")
            {
                Bones = [new BoneTrack("arm") { Rotation = Curve.Lines((0, 0), (1, 90)) }],
                Slots =
                [
                    new SlotTrack("glove")
                    {
                        Attachments = [(0.5f, "blue"), (0.75f, null)],
                        Color = new Gradient((0, Color.White), (1, Color.White.WithAlpha(0))),
                    },
                ],
            }
        );
        var view = New("banner").Add<SkeletonView>();
        view.Skeleton = skeleton;
        return view;
    }

    /// <summary>A banner enters, loops for a time and leaves; the rows are the ways in which it can be asked for.</summary>
    [Theory]
    [InlineData("enter,0,loop+,0,exit,2", "enter@0 loop@1 exit@3 end@4")]
    [InlineData("enter,0,exit,0", "enter@0 exit@1 end@2")]
    [InlineData("loop+,0,,2", "loop@0 rest@2 end@2")]
    [InlineData("enter,0,loop+,0,,1.5", "enter@0 loop@1 rest@2.5 end@2.5")]
    [InlineData("enter,0,loop,0,,0", "enter@0 loop@1 rest@1.5 end@1.5")]
    public void Entries_take_their_turns(string queue, string expected)
    {
        // A queue is a list of pairs, name and delay. A "+" marks a looping entry and an empty
        // name a rest, added as null. A delay above 0 counts from the start of the entry before
        // it, so "exit,2" after a loop begun at 1 starts at 3; a delay of 0 waits for that entry
        // to finish.
        var view = View();
        var steps = queue.Split(',');
        for (var i = 0; i < steps.Length; i += 2)
        {
            var name = steps[i].TrimEnd('+');
            view.Add(name == "" ? null : view.Skeleton!.FindAnimation(name), steps[i].EndsWith('+'), float.Parse(steps[i + 1]));
        }

        List<string> seen = [];
        TrackEntry? last = null;
        for (var i = 0; i <= 40; i++)
        {
            // Looking before the frame is run makes i / 8 the time already passed, so the first
            // entry is seen at 0. A rest counts as complete at once, hence "rest@2 end@2". Forty
            // frames bound the search, as a looping entry at the end would never finish.
            if (view.Current != last)
                seen.Add($"{view.Current!.Animation?.Name ?? "rest"}@{i / 8f}");
            last = view.Current;
            if (last is { Next: null, Looping: false, IsComplete: true })
            {
                seen.Add($"end@{i / 8f}");
                break;
            }
            Frames();
        }
        Assert.Equal(expected, string.Join(" ", seen));
    }

    [Fact]
    public void Events_and_ends_are_told_in_order_and_in_every_round()
    {
        var view = View();
        List<string> log = [];
        // The handlers are attached before Play, so that "begin" at time 0 cannot be missed. Two
        // seconds hold "enter" and two rounds of "loop", and Completed is raised for each round.
        view.EventReached += (entry, moment) => log.Add(moment.Name);
        view.Completed += entry => log.Add($"{entry.Animation}.");
        view.Play(view.Skeleton!.FindAnimation("enter"));
        view.Add(view.Skeleton.FindAnimation("loop"), true);
        Run(2);
        Assert.Equal("begin middle enter. beat loop. beat loop.", string.Join(" ", log));
    }

    [Fact]
    public void Bones_follow_their_parents_and_slots_what_is_set()
    {
        var view = View();
        var hand = view.FindBone("hand")!;
        Assert.True(hand.WorldPosition == new Vec2(10, 10));
        Assert.Equal(90, hand.WorldRotation, 0.01f);
        Assert.Equal(2, hand.WorldScaleX, 0.01f);
        Assert.True(hand.ToLocal(hand.ToWorld(new Vec2(3, 4))) == new Vec2(3, 4));

        view.SetAttachment("glove", "blue");
        Assert.Throws<ArgumentException>(() => view.SetAttachment("glove", "green"));
        Assert.Throws<ArgumentException>(() => view.SetAttachment("hat", "red"));
        view.SetAttachment("glove", "red");
        // The track's colour is multiplied with the one set here: white at half alpha over red
        // gives red at half alpha.
        view.FindSlot("glove")!.Color = Color.Red;
        view.Play(view.Skeleton!.FindAnimation("wave"));
        view.Add(null);
        Run(0.5f);
        Assert.Equal("blue", view.FindSlot("glove")!.Attachment!.Name);
        Assert.Equal(Color.Red.WithAlpha(0.5f), view.FindSlot("glove")!.Color);
        // Keys are added to the bone's own pose: 90 + 45 at half time.
        Assert.Equal(135, hand.WorldRotation, 0.01f);
        Run(0.25f);
        Assert.Null(view.FindSlot("glove")!.Attachment);
        // At 1.25 s the rest entry has taken over from "wave", and the slot shows its "red" again
        // instead of the empty key of 0.75 s.
        Run(0.5f);
        Assert.Equal("red", view.FindSlot("glove")!.Attachment!.Name);

        view.Play(view.Skeleton.FindAnimation("wave"), true);
        // Two and a half rounds end in the middle of the third, so the angle is that of 0.5 s.
        Run(2.5f);
        Assert.Equal(135, hand.WorldRotation, 0.01f);

        // BonesPlaced is raised after the animation has posed the bones in a frame, so a bone
        // moved in the handler keeps its place. MoveTo takes a place in the same space as
        // WorldPosition.
        view.BonesPlaced += v => v.FindBone("hand")!.MoveTo(new Vec2(-7, 3));
        Frames();
        Assert.True(hand.WorldPosition == new Vec2(-7, 3));
    }
}
