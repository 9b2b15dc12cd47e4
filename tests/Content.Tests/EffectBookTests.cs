using Brightoak.Content;
using Brightoak.UI;
using Brightoak.ZelPooling;
using Effects;

/// <summary>
/// Effects.txt holds how each effect is drawn in the course of time, when it points to the right and fits a circle 200 wide: for each part
/// how many sprites it shows, where their middle is, how far they spread, and their colour and strength. Then come the texts that float.
/// </summary>
public sealed class EffectBookTests : GameTest
{
    /// <summary>When an effect is looked at, and when it is told to end, in frames.</summary>
    private static readonly int[] s_looks = [3, 10, 20, 35];
    private const int End = 42,
        Longest = 400;

    private readonly PaintReader _reader;
    private readonly EffectPool _pool;

    public EffectBookTests()
    {
        _reader = new PaintReader();
        _pool = new EffectPool(New("Effects").Transform);
        EffectSetup.Register();
        var pools = EffectTemplates.MakePools();
        foreach (var id in EffectTemplates.Ids)
            _pool.AddPredictedUsage(id, 1);
        while (!pools.IsPreloadingDone)
            Frames();
    }

    [Fact]
    public void Effects_look_as_they_should_each_time()
    {
        var book = new List<string>();
        foreach (var id in EffectTemplates.Ids.Order(StringComparer.Ordinal))
        {
            var first = Watch(id, Vec2.Right, 200);
            Watch(id, Vec2.Down, 50);
            Assert.Equal(first, Watch(id, Vec2.Right, 200));
            book.AddRange([.. first, ""]);
        }
        AcceptedText.Check("Effects.txt", [.. book, "# Texts", .. WatchTexts()]);
    }

    private List<string> WatchTexts()
    {
        Rng.Seed(1);
        var manager = Instantiate(Assets.BuiltIn<Template>(FloatingTexts.Address)!).Get<ZQFloatingTextManager>()!;
        manager.Canvas!.Camera = _reader.Camera;
        Frames();
        var book = new List<string>();
        foreach (var preset in manager.Settings.Presets)
        {
            manager.ShowText(preset.Id, Vec3.Zero, "1");
            var looks = new List<string>();
            for (var frame = 1; frame < Longest; frame++)
            {
                Frames();
                if (manager.Object.AllInChildren<ZQFloatingText>().Find(static text => text.Text.ActiveAndEnabled) is not { } text)
                {
                    looks.Add(FormattableString.Invariant($"ends after {frame / 35f:0.0} s"));
                    break;
                }
                var place = _reader.Camera.WorldToScreen(text.Transform.Position);
                var color = text.Text.Color;
                if (s_looks.Contains(frame))
                    looks.Add(
                        FormattableString.Invariant(
                            $"{frame / 35f:0.0} s at {5 * (int)MathF.Round((place.x - Screen.Width / 2f) / 5)}, {5 * (int)MathF.Round((place.y - Screen.Height / 2f) / 5)}, size {text.Text.FontSize * text.Transform.LocalScale.x:0}, {color.r:0.0}/{color.g:0.0}/{color.b:0.0} {10 * MathF.Round(color.a * 10):0} %"
                        )
                    );
            }
            book.Add($"{preset.Id}: {string.Join("; ", looks)}");
        }
        return book;
    }

    private List<string> Watch(string id, Vec2 direction, float diameter)
    {
        Rng.Seed(1);
        var effect = _pool.TriggerEffectInternal(id, Vec2.Zero, direction, diameter)!;
        effect.GetFirstComponentInChildrenCached<PathVfx>()?.Setup([new PathDef { PathPoints = [new() { Coordinate = [0, 1] }] }], 100, "");
        var parts = effect.Object.AllInChildren<Drawer>(true).ToDictionary(static part => part, static _ => new List<string>());
        var frame = 0;
        for (; frame < Longest && effect.IsPlaying(); frame++)
        {
            if (frame == End && effect.Playback == RootVfx.PlaybackType.Endless)
                effect.RunToEnd();
            Frames();
            if (!s_looks.Contains(frame + 1) || !effect.IsPlaying())
                continue;
            foreach (var (part, looks) in parts)
            {
                if (Exists(part) && part.ActiveAndEnabled && _reader.Read(part) is { } look)
                    looks.Add(FormattableString.Invariant($"{(frame + 1) / 35f:0.0} s {look}"));
            }
        }
        return
        [
            FormattableString.Invariant($"# {id}, {effect.Playback}, {frame / 35f:0.0} s"),
            .. parts
                .Where(static part => part.Value.Count > 0)
                .Select(static part =>
                    $"{part.Key.Object.Name}, {part.Key.SortingLayer} {part.Key.SortingOrder}: {string.Join("; ", part.Value)}"
                ),
        ];
    }
}
