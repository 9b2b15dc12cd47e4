using System.Diagnostics;

namespace Brightoak.Engine;

/// <summary>
/// The graphics of a canvas in drawing order, with the alpha, clip and hit testing that they inherit from their ancestors.
/// </summary>
internal sealed class CanvasContent
{
    private readonly record struct Item(UiGraphic Graphic, float Alpha, Rect Clip, bool CanBeHit);

    /// <summary>The state that an object's descendants inherit.</summary>
    private struct State
    {
        public float Alpha;
        public Rect Clip;
        public bool HasRaycaster,
            LetsPointerThrough,
            OnlyHits;

        public readonly bool CanBeHit => HasRaycaster && !LetsPointerThrough;
    }

    /// <summary>Larger than any world, so that clips can always be compared.</summary>
    private static readonly Rect s_everywhere = new(-1e9f, -1e9f, 2e9f, 2e9f);

    private readonly List<Item> _items = [];

    public int Count => _items.Count;

    /// <summary>The layers that the graphics are on, one bit each.</summary>
    public uint Layers { get; private set; }

    /// <param name="evenIfHidden">Also below an outer canvas that is disabled.</param>
    /// <param name="onlyHits">Without what lets the pointer through, such as floating texts.</param>
    public void Collect(UiCanvas canvas, bool evenIfHidden = false, bool onlyHits = false)
    {
        _items.Clear();
        Layers = 0;
        var state = new State
        {
            Alpha = 1,
            Clip = s_everywhere,
            OnlyHits = onlyHits,
        };
        if (InheritFrom(canvas.Transform.Parent, ref state) || evenIfHidden)
            Visit(canvas.Transform, state, canvas);
    }

    public void Paint(Painter painter) => PaintFrom(0, painter, long.MaxValue);

    /// <summary>Paints until a timestamp. Returns the index of the first graphic that is left, or the count of all.</summary>
    public int PaintFrom(int first, Painter painter, long end)
    {
        var inForce = s_everywhere;
        var index = first;
        for (; index < _items.Count; index++)
        {
            if (end < long.MaxValue && Stopwatch.GetTimestamp() >= end)
                break;
            var (graphic, alpha, clip, _) = _items[index];
            if ((painter.LayerMask >> graphic.Object.Layer & 1) == 0)
                continue;
            var tint = graphic.Tint;
            tint.a *= alpha;
            if (tint.a <= 0)
                continue;

            if (clip != inForce)
            {
                if (inForce != s_everywhere)
                    painter.PopClip();
                if (clip != s_everywhere)
                    painter.PushClip(Matrix4.Identity, clip);
                inForce = clip;
            }
            painter.Place(graphic.Transform.ToWorld);
            painter.Use(graphic.Material);
            try
            {
                graphic.Paint(painter, tint);
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception, graphic);
            }
        }
        if (inForce != s_everywhere)
            painter.PopClip();
        return index;
    }

    /// <summary>Finds the graphics under a point of the canvas's plane, front first.</summary>
    public void Hit(UiCanvas canvas, Vec3 worldPoint, List<PointerHit> into, bool firstOnly)
    {
        for (var i = _items.Count - 1; i >= 0; i--)
        {
            var (graphic, _, clip, canBeHit) = _items[i];
            if (!canBeHit || !graphic.IsRunning || !graphic.CatchesPointer || !clip.Contains(worldPoint))
                continue;
            var rect = graphic.Object.Rect;
            if (!rect.WorldToLocal(worldPoint, out var local) || !rect.Rect.Contains(local))
                continue;
            into.Add(new PointerHit(graphic, canvas));
            if (firstOnly)
                return;
        }
    }

    /// <summary>
    /// A nested canvas with its own sorting order inherits alpha, but not clips. Returns false if an outer canvas is disabled.
    /// </summary>
    private static bool InheritFrom(Transform? above, ref State state)
    {
        for (; above is not null; above = above.Parent)
        {
            foreach (var component in above.Object.Components)
            {
                if (component is UiGroup { Enabled: true } group)
                    Apply(group, ref state);
                else if (component is UiRaycaster raycaster)
                    Apply(raycaster, ref state);
                else if (component is UiCanvas { Enabled: false })
                    return false;
            }
        }
        return true;
    }

    private static void Apply(UiGroup group, ref State state)
    {
        state.Alpha *= group.Alpha;
        state.LetsPointerThrough |= !group.BlocksPointer;
    }

    /// <summary>A disabled raycaster applies to all descendants, other raycasters included.</summary>
    private static void Apply(UiRaycaster raycaster, ref State state)
    {
        state.HasRaycaster = true;
        state.LetsPointerThrough |= !raycaster.Enabled;
    }

    private void Visit(Transform at, State state, UiCanvas canvas)
    {
        var clip = state.Clip;
        var components = at.Object.Components;
        foreach (var component in components)
        {
            switch (component)
            {
                case UiGroup { Enabled: true } group:
                    Apply(group, ref state);
                    break;
                case UiRaycaster raycaster:
                    Apply(raycaster, ref state);
                    break;
                case ClipRect { Enabled: true }:
                    clip = clip.Intersect(at.Object.Rect.WorldBounds);
                    break;
                case UiCanvas inner when inner != canvas && (!inner.Enabled || inner.StandsAlone):
                    return;
            }
        }
        if (state.OnlyHits && state.LetsPointerThrough)
            return;
        foreach (var component in components)
        {
            if (component is not UiGraphic { IsRunning: true } graphic)
                continue;
            _items.Add(new Item(graphic, state.Alpha, state.Clip, state.CanBeHit));
            Layers |= 1u << at.Object.Layer;
        }

        state.Clip = clip;
        for (var i = 0; i < at.ChildCount; i++)
        {
            if (at.Child(i) is var child && child.Object.ActiveInHierarchy)
                Visit(child, state, canvas);
        }
    }
}
