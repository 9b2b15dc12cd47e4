using Effects;

namespace Brightoak.Content;

/// <summary>What all parts have in common while they are authored: a position, a depth and the phases in which they play.</summary>
internal abstract class EffectPart<TSelf, TVfx>(SceneObject on, Drawer drawer)
    where TSelf : EffectPart<TSelf, TVfx>
    where TVfx : ScriptedVfx, new()
{
    /// <summary>Enough to stand before a character from its feet to above its head.</summary>
    private const float FrontZ = -0.012f,
        BehindZ = 0.0008f;

    public TVfx Vfx { get; } = on.Add<TVfx>();

    protected SceneObject On => on;
    private TSelf Self => (TSelf)this;

    public TSelf At(float x, float y)
    {
        on.Transform.LocalPosition = on.Transform.LocalPosition with { x = x, y = y };
        return Self;
    }

    public TSelf In(Depth depth)
    {
        drawer.SortingLayer = depth switch
        {
            Depth.Ground => "World UI Below Characters",
            Depth.Air => "Projectiles",
            _ => "Characters",
        };
        on.Transform.LocalPosition = on.Transform.LocalPosition with
        {
            z = depth switch
            {
                Depth.Front => FrontZ,
                Depth.Behind => BehindZ,
                _ => 0,
            },
        };
        return Self;
    }

    public TSelf During(ScriptedVfx.ValidRootStates phases)
    {
        Vfx.ValidState = phases;
        return Self;
    }

    public TSelf Named(string fetchId)
    {
        Vfx.FetchId = fetchId;
        return Self;
    }

    protected static Gradient Fading(Color color, (float Time, float Alpha)[] alphas) =>
        new([.. alphas.Select(key => (key.Time, color.WithAlpha(key.Alpha)))]);
}
