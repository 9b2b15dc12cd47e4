using Brightoak.UI;
using Brightoak.ZelPooling;
using static LevelSkeletonAnimations;

public sealed class BannerTests : GameTest
{
    private const string Pool = "banner",
        Glow = "glow";

    private readonly List<LocalizedRichText> _labels = [];
    private readonly UiRect _container;
    private LevelSkeletonAnimations _banners = null!;

    public BannerTests() => _container = UiCanvas.Make("Canvas").Object.Rect;

    private static ZQPoolEntry Entry => ZQPoolManager.Instance!.DevGetPoolEntryCollection()[0];
    private SkeletonView? View => _container.Object.GetInChildren<SkeletonView>();

    // Enter lasts 0.4 s, the loop 0.6 s and exit 0.2 s.
    [Theory]
    [InlineData("enter loop exit", 2, "enter loop exit", 2.6f)]
    [InlineData("loop", 2, "loop", 2)]
    [InlineData("loop", 0.0005f, "loop", 0.6f)]
    [InlineData("enter loop", 2, "enter loop", 2)]
    [InlineData("enter loop", 0, "enter loop", 1)]
    [InlineData("enter exit", 2, "enter exit", 0.6f)]
    [InlineData("enter", 2, "enter", 0.4f)]
    [InlineData("other exit", 2, "other", 2)]
    public void AnUnnamedBannerPlaysWhatItHasAndEnds(string has, float duration, string plays, float seconds)
    {
        Define(has);
        var ends = 0;
        var start = Clock.Time;
        _banners.DisplayLevelTriggerSkeletonAnim(
            "s",
            "",
            "P",
            new()
            {
                DisplayDuration = duration,
                OnAnimationEndFn = () => ends++,
                AttachedTexts = [Text("slot")],
            }
        );

        Assert.Equal(plays, Play(10));
        Assert.Equal(seconds, Clock.Time - start, 0.07f);
        Assert.Equal((1, 0), (ends, Entry.CountActive));
        Assert.Same(_container, _labels[0].Transform.Parent);
        Assert.False(_labels[0].Object.ActiveSelf);
    }

    [Fact]
    public void ANamedBannerStaysUntilItIsStoppedOrReplaced()
    {
        Define("enter loop exit");
        List<AttachedEffectParams> glow = [new() { BoneId = "bone", EffectId = Glow }];
        _banners.DisplayLevelTriggerSkeletonAnim("s", "wave", "P", new() { AttachedTexts = [Text("slot")], AttachedEffects = glow });
        _banners.DisplayLevelTriggerSkeletonAnim(
            "s",
            "wave",
            "P",
            new() { AttachedTexts = [Text("slot"), Text("no such slot"), Text("slot")], AttachedEffects = glow }
        );
        Assert.Equal("enter loop", Play(5));
        Assert.Equal((1, 1), (_banners.Count, Entry.CountActive));
        Assert.Equal(new Vec3(10, 20, 0), _labels[0].Transform.LocalPosition);
        Assert.Equal(2, View!.Transform.LocalScale.x);
        Assert.False(_labels[1].Object.ActiveSelf);
        // The effect of the banner that was replaced has gone. The other stays on its bone, in its own size.
        var effect = Assert.Single(_container.Object.AllInChildren<Effects.RootVfx>()).Transform;
        Assert.Same(View.Transform, effect.Parent);
        Assert.Equal((new Vec2(10, 20), 0.5f), ((Vec2)effect.LocalPosition, effect.LocalScale.x));

        _banners.StopAll();
        Assert.Equal("exit", Play(5));
        Assert.Equal(0, Entry.CountActive);
        Assert.Empty(_container.Object.AllInChildren<Effects.RootVfx>());
    }

    [Fact]
    public void ABannerWithoutBoundsGoesBackToItsPool()
    {
        Define("enter", hasBounds: false);
        _banners.DisplayLevelTriggerSkeletonAnim("s", "", "P", new());
        Assert.Equal((0, 0), (_banners.Count, Entry.CountActive));
    }

    private static AttachedTextParams Text(string slot) =>
        new()
        {
            BoneId = "bone",
            SlotId = slot,
            FontSizeMax = 50,
        };

    private void Define(string animations, bool hasBounds = true)
    {
        var bounds = hasBounds ? "bounds" : "frame";
        var skeleton = new Skeleton(
            "s",
            [new("bone", X: 10, Y: 20)],
            [new(bounds, "bone", "box"), new("slot", "bone")],
            [new BoxAttachment(bounds, "box", new(0, 0), new(384, 0), new(384, 100))],
            [
                .. animations
                    .Split(' ')
                    .Select(static name => new SkeletonAnimation("P_" + name)
                    {
                        Duration = name switch
                        {
                            "enter" => 0.4f,
                            "exit" => 0.2f,
                            _ => 0.6f,
                        },
                    }),
            ]
        );
        Templates.AddUi(Pool, root => root.Add<SkeletonView>().Skeleton = skeleton);
        Templates.Add(Glow, static root => root.Add<Effects.RootVfx>().Playback = Effects.RootVfx.PlaybackType.Endless);
        Build(
            "Pools",
            null,
            static o =>
                o.Add<ZQPoolManager>().PoolEntryCollection = new()
                {
                    Entries = [new ZQPoolEntry { Id = Pool, AssetReference = Pool }, new ZQPoolEntry { Id = Glow, AssetReference = Glow }],
                }
        );
        _labels.AddRange([_container.Title().Hidden(), _container.Title().Hidden()]);
        _banners = new LevelSkeletonAnimations(_container, new Effects.EffectPool(_container), _labels);
        _banners.PrepareSkeletonAnim("s", Pool);
        ZQPoolManager.Preload(Glow);
        _banners.Preload();
        Until(() => ZQPoolManager.Instance!.IsPreloadingDone);
    }

    /// <summary>The names of the animations that play until the banner ends or the time is up.</summary>
    private string Play(float seconds)
    {
        List<string> played = [];
        for (var end = Clock.Time + seconds; _banners.Count > 0 && Clock.Time < end; _banners.UpdateSkeletonAnims())
        {
            played.Add(View!.Current!.Animation!.Name[2..]);
            Frames();
        }
        return string.Join(' ', played.Distinct());
    }
}
