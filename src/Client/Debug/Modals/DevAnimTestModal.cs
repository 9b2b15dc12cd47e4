/*
 * Builds one skeleton in code and shares it between a large view, made in Build, and ten small
 * ones, made in OnStart. The small ones are placed in the area that Build creates, so Build has to
 * run first. OnUpdate then watches the pointer and changes the animation of the large view alone.
 */
using Brightoak.UI;

/// <summary>Animates eleven skeletons at once. Each press gives the large one another animation.</summary>
public sealed class DevAnimTestModal : Modal, ITemplate
{
    private const int Runners = 10;
    private const string Running = "run";

    private SkeletonView _anim = null!;
    private UiRect _area = null!;

    public static DevAnimTestModal Open() => OpenModal<DevAnimTestModal>();

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Animations"), height: 1000, tone: Tone.Blue);
        _area = body.Box("Runners").Grow();
        _anim = AddRunner(CreateSkeleton(), new Vec2(0.5f, 0.5f), 2);
        body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, OnClosePressed);
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        var skeleton = _anim.Skeleton!;
        for (var i = 0; i < Runners; i++)
        {
            var runner = AddRunner(skeleton, new Vec2(Rng.Value(), Rng.Value()), 0.7f);
            var track = runner.Play(skeleton.FindAnimation(Running), looping: true);
            // A random start within the cycle and a slightly different speed keep the runners out
            // of step, though they share one skeleton and one animation.
            track.Time = Rng.Value() * track.Duration;
            runner.Speed = 0.9f + 0.2f * Rng.Value();
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // No widget is asked where the press landed, so a press anywhere counts. The draw may hit
        // the animation that is already playing.
        if (Pointer.Pressed && _anim.Skeleton?.Animations is { } animations)
            _anim.Play(animations[Rng.Range(0, animations.Count)], looping: true);
    }

    /// <summary>A mushroom in boots.</summary>
    private static Skeleton CreateSkeleton()
    {
        static SpriteAttachment Part(string slot, string art, float size)
        {
            var sprite = UiArt.Get(art)!;
            // The scale is the wanted size over the sprite's own: 110 for a sprite 55 wide gives
            // 2. Width and height are scaled separately, so art that isn't square is stretched
            // into a square.
            return new(slot, art, sprite) { ScaleX = size / sprite.Rect.width, ScaleY = size / sprite.Rect.height };
        }
        // The first and last keys are equal, so the loop closes without a jump. Opposite signs of
        // reach put the boots in opposite phase: at 0.25 one is at -24 and the other at 24.
        static BoneTrack Stride(string bone, float reach) => new(bone) { X = Curve.Smooth((0, reach), (0.25f, -reach), (0.5f, reach)) };

        return new Skeleton(
            "Runner",
            [new("Body"), new("Left", Y: -50), new("Right", Y: -50)],
            [new("Left", "Left", "icon_boot"), new("Body", "Body", "icon_mushroom"), new("Right", "Right", "icon_boot")],
            [Part("Left", "icon_boot", 50), Part("Body", "icon_mushroom", 110), Part("Right", "icon_boot", 50)],
            new SkeletonAnimation(Running) { Bones = [Stride("Left", 24), Stride("Right", -24)] },
            new SkeletonAnimation("nod") { Bones = [new("Body") { Rotation = Curve.Smooth((0, -12), (0.4f, 12), (0.8f, -12)) }] }
        );
    }

    private SkeletonView AddRunner(Skeleton skeleton, Vec2 anchor, float scale)
    {
        var rect = NewUi("Runner", _area).Rect.Place(anchor, Vec2.Zero, Vec2.Zero);
        rect.LocalScale = new Vec3(scale, scale, 1);
        var view = rect.Object.Add<SkeletonView>();
        view.Skeleton = skeleton;
        return view;
    }
}
