using static Brightoak.Content.SkeletonBuilder;

namespace Brightoak.Content;

/// <summary>One banner of a skeleton. Each part is added with its entrance animation; all of them leave together.</summary>
internal sealed class Banner(SkeletonBuilder skeleton, string prefix)
{
    private const float EnterSeconds = 0.7f;
    private const float LoopSeconds = 1.6f;
    private const float ExitSeconds = 0.25f;

    private static readonly Curve s_fadeOut = Curve.Lines((0, 1), (ExitSeconds, 0));

    private readonly List<Move> _enter = [];
    private readonly List<Move> _loop = [];

    /// <summary>Turning rays on a glow.</summary>
    public Banner Light(string hex, float y = 60, string? raysBone = null)
    {
        var color = Color.FromHex(hex);
        Shade(color.WithAlpha(0.55f), 700, y);
        var rays = skeleton.Sprite(raysBone ?? $"{prefix}_rays", "signpost_burst", 860, 0, y, color.WithAlpha(0.75f));
        _enter.Add(new(rays, Curve.Smooth((0, 0), (0.4f, 1)), Turn: Curve.Lines((0, 30 * EnterSeconds / LoopSeconds), (EnterSeconds, 0))));
        _loop.Add(new(rays, Turn: Curve.Lines((0, 0), (LoopSeconds, -30))));
        return this;
    }

    public Banner Shade(Color color, float width = 1000, float y = 40) =>
        Still(new(skeleton.Sprite($"{prefix}_glow", "signpost_glow", width, 0, y, color), Alpha: Curve.Lines((0, 0), (0.3f, 1))));

    /// <summary>A drawing that pops up, and then bobs.</summary>
    public Banner Emblem(string art, float width, float x, float y, float delay = 0.1f, float turn = 0)
    {
        var part = skeleton.Sprite($"{prefix}_emblem{_enter.Count}", art, width, x, y, turn: turn);
        _enter.Add(new(part, Curve.Smooth((0, 0), (delay, 0), (delay + 0.16f, 1.25f), (delay + 0.28f, 1))));
        _loop.Add(new(part, Y: Curve.Smooth((0, 0), (LoopSeconds / 2, 8), (LoopSeconds, 0))));
        return this;
    }

    /// <summary>A ribbon that unrolls from its middle.</summary>
    public Banner Ribbon(string tone, float width = 760, float y = 0) =>
        Still(
            new(
                skeleton.Sprite($"{prefix}_ribbon{_enter.Count}", "signpost_" + tone, width, 0, y - width * 0.03f),
                ScaleX: Curve.Smooth((0, 0), (0.2f, 1.08f), (0.32f, 1)),
                Alpha: Curve.Lines((0, 0), (0.08f, 1))
            )
        );

    /// <summary>The place of a label that is stamped onto the banner.</summary>
    public Banner Text(string bone, string slot, float scale, float y = 0, float delay = 0.05f, float x = 0) =>
        Still(
            new(
                skeleton.Bone(bone, x, y, scale, slot),
                Curve.Smooth((0, 2), (delay, 2), (delay + 0.15f, 0.92f), (delay + 0.25f, 1)),
                Curve.Lines((0, 0), (delay, 0), (delay + 0.1f, 1))
            )
        );

    /// <summary>A part that comes in from one side of the screen.</summary>
    public Banner Slide(Part part, float from) => Still(new(part, X: Curve.Smooth((0, from), (0.25f, -from * 0.03f), (0.4f, 0))));

    /// <param name="loops">False for a banner that stays only for a moment, whatever the game asks.</param>
    public void Finish(bool loops = true)
    {
        skeleton.Animate(prefix + "_enter", loops ? EnterSeconds : 1.1f, _enter);
        if (loops)
            skeleton.Animate(prefix + "_loop", LoopSeconds, _loop);
        // Attached objects have no slot to fade with, so their bones shrink away.
        skeleton.Animate(
            prefix + "_exit",
            ExitSeconds,
            _enter.ConvertAll(static move => new Move(
                move.Part,
                Curve.Smooth((0, 1), (ExitSeconds, move.Part.Slots.Length > 0 ? 1.15f : 0)),
                s_fadeOut
            ))
        );
    }

    private Banner Still(Move entrance)
    {
        _enter.Add(entrance);
        _loop.Add(new(entrance.Part));
        return this;
    }
}
