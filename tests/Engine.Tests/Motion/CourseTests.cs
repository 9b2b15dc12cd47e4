/*
 * Runs tweens, sequences, sounds, clips, skeletons and particle emitters frame by frame, writes
 * their values down as text and has the lines compared with Courses.txt. A section registers
 * readers with Follow. Record then advances a frame and samples them, and End turns each course
 * into a line, empties the list and kills the tweens. The sections share the collected lines, the
 * random seed, the clock and the sound engine, so their order is part of the result. Text rounds
 * the values, which keeps tiny numeric differences out of the lines.
 */
using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

/// <summary>
/// Writes down the course of everything that moves by itself, an eighth of a second after the other. A change that is meant shows as few
/// lines in Courses.txt.
/// </summary>
public sealed class CourseTests : MotionTest
{
    /// <summary>Knows each voice with its volume, pitch and side.</summary>
    private sealed class Loudspeakers : SilentOutput
    {
        private readonly SortedDictionary<int, string> _voices = [];
        private readonly HashSet<int> _paused = [];
        private int _last;

        public string Heard => string.Join('+', _voices.Select(voice => voice.Value + (_paused.Contains(voice.Key) ? "(paused)" : "")));

        /// <summary>
        /// Numbers count up from 1 and are not given out twice, so the sorted dictionary lists
        /// voices in the order they started, and a pause mark cannot pass to a later voice.
        /// </summary>
        public override int Start(SoundData data, bool looping, float volume, float pitch, float pan)
        {
            Change(++_last, volume, pitch, pan);
            return _last;
        }

        public override void Change(int voice, float volume, float pitch, float pan) =>
            _voices[voice] = Text($"{volume:0.##}/{pitch:0.##}/{pan:0.##}");

        /// <summary>
        /// Add and Remove both return a bool; assigning it to a discard lets the conditional stand
        /// as a statement.
        /// </summary>
        public override void Pause(int voice, bool paused) => _ = paused ? _paused.Add(voice) : _paused.Remove(voice);

        public override void Stop(int voice) => _voices.Remove(voice);
    }

    private const string Project = """
        {
          "Banks": { "Init": ["tone"] },
          "Buses": { "Sfx": { "Volume": 0.8, "States": { "Room": { "cave": 0.5 } } } },
          "Parameters": { "Pace": { "Default": 1, "Bus": "Sfx", "Volume": [[1, 1], [2, 0.5]], "Pitch": [[1, 1], [3, 2]] } },
          "Events": {
            "drone": { "Sounds": ["tone"], "Bus": "Sfx", "Volume": 0.5, "Pitch": [2, 2], "Loops": true },
            "call": { "Sounds": ["tone"], "Pitch": [0.5, 0.5] },
            "steps": { "Sounds": ["tone"], "Loops": true, "Range": 100 }
          }
        }
        """;

    private readonly List<string> _lines = [];
    /// <summary>
    /// Readers are called in the order they were added, which is also the order of the lines. Each
    /// course gains one entry per recorded frame.
    /// </summary>
    private readonly List<(string Name, Func<string> Value, List<string> Course)> _followed = [];
    /// <summary>
    /// Names of the sequence callbacks that ran since the last sample; reading the "told" line
    /// empties it.
    /// </summary>
    private readonly List<string> _told = [];

    [Fact]
    public void Everything_moves_as_it_should()
    {
        // Comes first, so that what draws from Rng gets the same numbers on each run. Moving a
        // section that draws would change the numbers of those after it.
        Rng.Seed(1);
        // One line per member of the enum, so a new ease adds a line to the result.
        foreach (var ease in Enum.GetValues<Ease>())
            Note(ease.ToString(), ((float[])[0.15f, 0.35f, 0.5f, 0.65f, 0.85f]).Select(t => Text(ease.At(t))));
        Note("OutBack, strong", ((float[])[0.5f, 0.85f]).Select(static t => Text(Ease.OutBack.At(t, 4))));
        Note("Flash, five times", ((float[])[0.1f, 0.25f, 0.9f]).Select(static t => Text(Ease.Flash.At(t, 5))));
        Note("a smooth curve", ((float[])[0.1f, 0.5f, 0.9f]).Select(static t => Text(Curve.Smooth((0, 0), (0.4f, 2), (1, 1)).At(t))));
        Note(
            "colours",
            ((float[])[-1, 0.25f, 0.5f, 2]).Select(static t =>
                Text(new Gradient((0, Color.Red), (0.5f, Color.Blue), (1, Color.Clear)).At(t))
            )
        );
        Note("noise", ((float[])[0.25f, 0.5f, 3.75f, -1.5f]).Select(static x => Text(Noise.At(x, 2 * x))));
        Tweens();
        Orders();
        Sequences();
        Sounds();
        // Has to stay behind the sections above, whose lengths count on full pace: at half pace a
        // tween of one second needs 16 frames instead of 8.
        Clock.Scale = 0.5f;
        Others();
        AcceptedText.Check("Courses.txt", _lines);
    }

    private void Tweens()
    {
        // The parent stands at 10,0 so that world and local positions differ: "position" is read
        // in the world, "local position" relative to this parent.
        var parent = New("parent").Transform;
        parent.LocalPosition = new Vec3(10, 0);
        Transform Target() => New("target", parent).Transform;
        var (place, local, scale, turned, spun) = (Target(), Target(), Target(), Target(), Target());
        Follow("position", () => place.Position);
        Tween.Position(place, new Vec3(18, 8), 1);
        Follow("local position", () => local.LocalPosition);
        Tween.LocalPosition(local, new Vec3(8, 8), 1);
        Follow("scale", () => scale.LocalScale.x);
        Tween.LocalScale(scale, 3, 1);
        Follow("rotation", () => turned.LocalRotation.Degrees);
        Tween.LocalRotation(turned, Rotation.FromDegrees(90), 1).Eased(Ease.OutBack);
        Follow("turn", () => spun.LocalRotation.Degrees);
        // A full turn ends in the orientation it began with, so only the samples in between show
        // that it moved.
        Tween.Turn(spun, new Vec3(0, 0, -360), 1).Eased(Ease.Linear);
        var (path, punched, shaken, rocked) = (Target(), Target(), Target(), Target());
        Follow("path", () => path.Position);
        Tween.Path(path, [new Vec3(20, 10), new Vec3(30, 0)], 1).Eased(Ease.Linear);
        Follow("punch", () => punched.LocalScale.x);
        Tween.PunchScale(punched, Vec3.One, 1, 4, 0.5f);
        Follow("shake", () => shaken.LocalPosition);
        Tween.ShakePosition(shaken, new Vec3(4, 0), 1);
        Follow("snapping shake", () => rocked.LocalPosition);
        Tween.ShakePosition(rocked, new Vec3(4, 4), 1, snapping: true, fadeOut: false);
        var image = NewUi("image").Add<UiImage>();
        var group = image.Object.Add<UiGroup>();
        var material = new Material("Sprite");
        Tween.AnchoredPosition(image.Object.Rect, new Vec2(8, 16), 1);
        Tween.Size(image.Object.Rect, new Vec2(108, 116), 1);
        Tween.Color(image, Color.Red, 1);
        Tween.Alpha(group, 0, 1);
        Tween.MaterialFloat(material, "_WetDry", 1, 1);
        Follow("anchored position", () => image.Object.Rect.AnchoredPosition);
        Follow("size", () => image.Object.Rect.SizeDelta);
        Follow("colour", () => image.Color);
        Follow("group", () => group.Alpha);
        Follow("material", () => material.GetFloat("_WetDry"));
        // Needs an image of its own: the first one has its colour tweened to red, and both tweens
        // would write the same Color.
        var fading = NewUi("fading").Add<UiImage>();
        Tween.Alpha(fading, 0, 1);
        Follow("alpha", () => fading.Color);
        // Ten frames, two more than the tweens of one second need, so the lines also show that the
        // values stay where they ended.
        End(1.25f);
    }

    /// <summary>The same way from 0 to 8 in a second, as it can be asked for.</summary>
    private void Orders()
    {
        var slow = Way("half as fast");
        slow.Speed = 0.5f;
        Way("delayed").Delayed(0.5f);
        Way("three rounds").Loops(3);
        Way("there and back").Loops(2, LoopKind.Yoyo).Delayed(0.25f);
        Way("along a curve").Eased(Curve.Lines((0, 0), (0.5f, 1), (1, 0.5f)));
        Way("after all else").In(StepPhase.Late);
        Way("in fixed steps").In(StepPhase.Fixed);
        var paused = Way("paused for a while");
        var again = Way("from the beginning").Delayed(0.25f);
        var without = Way("from the beginning without delay").Delayed(0.25f);
        var back = Way("rewound");
        var done = Way("completed").Loops(2, LoopKind.Yoyo);
        // Advances without sampling, so that the calls below meet tweens already under way. The
        // courses therefore begin only after this half second.
        Run(0.5f);
        paused.Pause();
        again.Restart();
        without.Restart(false);
        back.Rewind();
        done.Complete();
        // Half a second in which the paused tween is seen standing still. End adds 16 more samples
        // to the same courses, 20 in all.
        Record(4);
        paused.Play();
        End(2);
    }

    private void Sequences()
    {
        foreach (var kind in Enum.GetValues<LoopKind>())
        {
            // Declared inside the loop, so the lambdas of each kind capture fresh variables
            // starting at 0.
            float a = 0,
                b = 0;
            _told.Clear();
            // One round lasts 1.5 seconds: 0.25 prepended, 0.5 for the first tween, 0.25 of
            // interval and two loops of 0.25. Two rounds take 3 seconds, and the 3.25 recorded
            // below leave two frames after the end.
            var sequence = new Sequence()
                .Append(Tween.To(() => a, v => a = v, 8, 0.5f).Eased(Ease.Linear))
                .Join(Tween.To(() => b, v => b = v, 8, 0.25f).Eased(Ease.Linear))
                .Join(() => _told.Add("joined"))
                .AppendInterval(0.25f)
                .Append(() => _told.Add("appended"))
                .Append(Tween.To(() => a, v => a = v, 4, 0.25f).Eased(Ease.Linear).Loops(2, LoopKind.Yoyo))
                .Insert(0.375f, () => _told.Add("inserted"))
                .PrependInterval(0.25f);
            sequence.Loops(2, kind);
            sequence.Completed += () => _told.Add("done");
            Follow($"sequence, {kind}", () => a);
            Follow("beside it", () => b);
            // This reader has a side effect: it clears the list, so it must be called just once
            // per frame, as Record does. The dash keeps a place for frames without a callback, so
            // that samples still line up with frames.
            Follow(
                "told",
                () =>
                {
                    var told = string.Join('+', _told);
                    _told.Clear();
                    return told.Length == 0 ? "-" : told;
                }
            );
            End(3.25f);
        }
    }

    /// <summary>Volume, pitch and side of what is heard.</summary>
    private void Sounds()
    {
        var speakers = new Loudspeakers();
        // Starts the host with the device, shaper and codec it already holds, but with the
        // recording output. This precedes Audio.Open and the first Post, so that the voices reach
        // it.
        EngineHost.Start(Clock.Source, new NoInput(), EngineHost.Device, EngineHost.Shaper, EngineHost.Codec, speakers);
        // The samples are all zero; the lines show volume, pitch and side, not the sound itself.
        Catalogue.Add("tone", static () => new SoundData(8, 1, new short[4]));
        // Other clocks than that of battles load in the background.
        Assets.Load<SoundData>("tone").FinishNow();
        Audio.Open(SoundProject.Read(Project, "sounds"));
        Frames(2);
        // Runs the acts first and follows only afterwards, so frames that pass inside an act are
        // not recorded. End(0) adds no frame and just writes the line. Sounds play on from one
        // call to the next, so the calls build on each other.
        void Hear(string name, int frames, params Action[] acts)
        {
            foreach (var act in acts)
                act();
            Follow(name, () => speakers.Heard);
            Record(frames);
            End(0);
        }
        var drone = Audio.EventId("drone");
        Hear("a drone", 4, static () => Audio.Post("drone"));
        Hear("in a cave", 4, static () => Audio.SetState("Room", "cave"));
        Hear("at a high pace", 4, static () => Audio.SetParameter("Pace", 2));
        // Takes back the cave and the pace, so that the pauses below start from the plain drone.
        Hear("as before", 4, static () => Audio.SetState("Room", "None"), static () => Audio.SetParameter("Pace", 1));
        Hear("paused", 5, () => Audio.Act(drone, AudioAction.Pause, null, 500));
        Hear("resumed", 5, () => Audio.Act(drone, AudioAction.Resume, null, 500, FadeCurve.Sine));
        // The two frames between the acts let the pause get under way before the resume interrupts
        // it.
        Hear(
            "resumed while it fades",
            6,
            () => Audio.Act(drone, AudioAction.Pause, null, 500),
            () => Frames(2),
            () => Audio.Act(drone, AudioAction.Resume, null, 250)
        );
        Hear("stopped", 5, () => Audio.Act(drone, AudioAction.Stop, null, 500, FadeCurve.Sine));
        Hear("a low call, which takes twice as long", 10, static () => Audio.Post("call"));
        var walker = New("walker");
        var listener = New("listener").Add<AudioListener>().Transform;
        Hear("steps at the listener", 1, () => Audio.Post("steps", walker));
        Hear("at the right", 1, () => walker.Transform.Position = new Vec3(50, 0));
        // The walker at 50,0 is now 30 to the left and 40 below, which is again a distance of 50,
        // as in the line before; the side is what differs.
        Hear("at the left, and above", 1, () => listener.Position = new Vec3(80, 40));
        // The steps loop, so this line shows what destroying their object does to them.
        Hear("gone", 3, () => DestroyNow(walker));
    }

    /// <summary>While the game runs at half its pace.</summary>
    private void Others()
    {
        float looped = 0,
            asked = 0;
        var clip = New("clip").Add<Clip>().Add(Curve.Lines((0, 0), (0.5f, 8)), v => looped = v);
        clip.Looping = true;
        // Stopped before its first frame, so its line shows whether a stopped clip still writes
        // its value.
        var still = New("clip").Add<Clip>().Add(Curve.Lines((0, 0), (0.5f, 8)), v => asked = v);
        still.Stop();
        Follow("looping clip", () => looped);
        Follow("stopped clip", () => asked);
        // Builds the same set twice, once on game time and once on real time. In the 16 frames
        // recorded below, one second of game time passes but two of real time: the plain tween
        // needs them all to reach 8, the unscaled one only 8.
        foreach (var unscaled in (bool[])[false, true])
        {
            var image = NewUi("image").Add<UiImage>();
            image.FadeRenderAlpha(0, 0.5f, unscaled);
            Follow(unscaled ? "fade in real time" : "fade", () => image.RenderAlpha);
            float x = 0;
            Tween.To(() => x, v => x = v, 8, 1).Eased(Ease.Linear).Unscaled(unscaled);
            Follow(unscaled ? "tween in real time" : "tween", () => x);
            var runner = New("runner").Add<Clip>();
            var waited = runner.Run(WaitFor(unscaled ? Wait.RealSeconds(0.5f) : Wait.Seconds(0.5f)));
            Follow(unscaled ? "wait in real time" : "wait", () => waited.Done);
            var view = NewUi("view").Add<SkeletonView>();
            view.Skeleton = new Skeleton(
                "door",
                [new("door")],
                [],
                [],
                new SkeletonAnimation("open") { Bones = [new BoneTrack("door") { Rotation = Curve.Lines((0, 0), (1, 80)) }] }
            );
            view.Unscaled = unscaled;
            view.Speed = 0.5f;
            view.Play(view.Skeleton.Animations[0], true).Speed = unscaled ? 4 : 1;
            Follow(unscaled ? "skeleton in real time" : "skeleton", () => view.FindBone("door")!.WorldRotation);
        }
        // At half pace a frame is 1/16 of a second of game time, so a rate of 16 means one
        // particle per frame, and a lifetime of 0.25 keeps about four of them alive besides the
        // bursts.
        var emitter = New("emitter").Add<ParticleEmitter>();
        (emitter.RateOverTime, emitter.Lifetime, emitter.Duration) = (16, 0.25f, 0.5f);
        emitter.Bursts.Add(new Burst(0.125f, 10, 2, 0.125f));
        Follow("particles", () => emitter.Count);
        // A duration of 0.3 is no whole number of frames, so emission ends within one. The second
        // recorded is long enough for the last particles to die.
        var brief = New("emitter").Add<ParticleEmitter>();
        (brief.RateOverTime, brief.Lifetime, brief.Duration, brief.Looping) = (16, 0.25f, 0.3f, false);
        Follow("particles once", () => brief.Count);
        End(2);
    }

    private static IEnumerator WaitFor(object what)
    {
        yield return what;
    }

    /// <summary>
    /// Linear from 0 to 8 in a second gives a step of 1 per frame, so what a caller changes on the
    /// returned tween is easy to read from the line. Each call captures its own x.
    /// </summary>
    private Tween Way(string name)
    {
        float x = 0;
        Follow(name, () => x);
        return Tween.To(() => x, v => x = v, 8, 1).Eased(Ease.Linear);
    }

    private void Follow(string name, Func<object> value) => _followed.Add((name, () => Text(value()), []));

    private void Record(int frames)
    {
        // Advances before it samples, so a course begins with the value after the first frame, not
        // with the starting value.
        for (; frames > 0; frames--)
        {
            Frames();
            foreach (var (_, value, course) in _followed)
                course.Add(value());
        }
    }

    private void End(float seconds)
    {
        // The cast drops fractions of a frame, so lengths should be multiples of 0.125: 1.25 gives
        // 10 frames.
        Record((int)(seconds * 8));
        foreach (var (name, _, course) in _followed)
            Note(name, course);
        _followed.Clear();
        // Keeps tweens that are still running out of the next section.
        Tween.KillAll();
    }

    private void Note(string name, IEnumerable<string> course) => _lines.Add($"{name}: {string.Join(' ', course)}");

    /// <summary>
    /// The interpolated strings bind to the FormattableString overload, since it is more specific
    /// than object; that is what makes them independent of the culture. The z of a Vec3 is left
    /// out, and strings and bools fall through to ToString.
    /// </summary>
    private static string Text(object value) =>
        value switch
        {
            Vec2 v => Text($"{v.x:0.##},{v.y:0.##}"),
            Vec3 v => Text($"{v.x:0.##},{v.y:0.##}"),
            Color c => Text($"{c.r:0.##}/{c.g:0.##}/{c.b:0.##}/{c.a:0.##}"),
            float f => Text($"{f:0.##}"),
            _ => value.ToString()!,
        };

    /// <summary>
    /// Small negative numbers round to "-0", which would make lines differ over nothing. The
    /// lookahead spares real values: "-0,-0.25" becomes "0,-0.25".
    /// </summary>
    private static string Text(FormattableString text) => Regex.Replace(text.ToString(CultureInfo.InvariantCulture), @"-0(?![.\d])", "0");
}
