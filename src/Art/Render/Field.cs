using System.Numerics;
using System.Runtime.Intrinsics;
using Wide = System.Runtime.Intrinsics.Vector256<float>;

namespace Brightoak.Art;

/// <summary>A model's signed distance field, evaluated for eight points at once.</summary>
internal static class Field
{
    /// <summary>Distances are clamped to this.</summary>
    private const float Far = 0.3f;

    /// <summary>Solids blend smoothly within a group, and not at all between groups.</summary>
    public static Wide Distance(ReadOnlySpan<Solid> solids, ReadOnlySpan<int> list, Wide x, Wide y, Wide z)
    {
        var best = Vector256.Create(Far);
        var melted = best;
        var group = -1;
        foreach (var i in list)
        {
            ref readonly var s = ref solids[i];
            if (s.Group != group)
            {
                best = Distances.Min(best, melted);
                melted = Vector256.Create(Far);
                group = s.Group;
            }

            var limit = Distances.Min(best, melted + Vector256.Create(s.Blend));
            if (IsBeyond(s, x, y, z, Distances.Max(limit, Vector256.Create(0.02f))))
            {
                continue;
            }

            var d = Distances.To(s, x, y, z);
            var joined = Distances.Min(d, melted);
            if (s.Blend > 0)
            {
                var h = Distances.Max(Vector256.Create(s.Blend) - Vector256.Abs(d - melted), Wide.Zero);
                joined -= h * h * (0.25f / s.Blend);
            }

            melted = joined;
        }

        return Distances.Min(best, melted);
    }

    /// <summary>The solid that gives each point its colour: the nearest one of the nearest group.</summary>
    public static Vector256<int> Nearest(ReadOnlySpan<Solid> solids, ReadOnlySpan<int> list, Wide x, Wide y, Wide z)
    {
        var far = Vector256.Create(Far);
        var (best, melted, raw) = (far, far, far);
        var nearest = Vector256.Create(list[0]);
        var candidate = nearest;
        var group = -1;
        foreach (var i in list)
        {
            ref readonly var s = ref solids[i];
            if (s.Group != group)
            {
                nearest = Vector256.ConditionalSelect(Vector256.LessThan(melted, best).AsInt32(), candidate, nearest);
                best = Distances.Min(best, melted);
                melted = far;
                raw = far;
                candidate = Vector256.Create(i);
                group = s.Group;
            }

            if (IsBeyond(s, x, y, z, Vector256.Create(0.02f + s.Blend)))
            {
                continue;
            }

            var d = Distances.To(s, x, y, z);
            candidate = Vector256.ConditionalSelect(Vector256.LessThan(d, raw).AsInt32(), Vector256.Create(i), candidate);
            raw = Distances.Min(raw, d);
            var joined = Distances.Min(d, melted);
            if (s.Blend > 0)
            {
                var h = Distances.Max(Vector256.Create(s.Blend) - Vector256.Abs(d - melted), Wide.Zero);
                joined -= h * h * (0.25f / s.Blend);
            }

            melted = joined;
        }

        return Vector256.ConditionalSelect(Vector256.LessThan(melted, best).AsInt32(), candidate, nearest);
    }

    /// <summary>How much of the light reaches each point: 0 in the shadow of another part, 1 in the open.</summary>
    public static Wide Open(ReadOnlySpan<Solid> solids, ReadOnlySpan<int> list, Wide x, Wide y, Wide z, Wide lit, Vector3 light)
    {
        const float Reach = 0.19f;
        var t = Vector256.Create(0.015f);
        var open = Vector256.ConditionalSelect(Vector256.GreaterThan(lit, Wide.Zero), Wide.One, Wide.Zero);
        for (var step = 0; step < 10; step++)
        {
            var active = Vector256.LessThan(t, Vector256.Create(Reach)) & Vector256.GreaterThan(open, Vector256.Create(0.05f));
            if (active == Wide.Zero)
            {
                break;
            }

            var d = Vector256.Create(0.2f);
            var qx = x + t * light.X;
            var qy = y + t * light.Y;
            var qz = z + t * light.Z;
            foreach (var i in list)
            {
                ref readonly var s = ref solids[i];
                if (!IsBeyond(s, qx, qy, qz, Distances.Max(d, Wide.Zero)))
                {
                    d = Distances.Min(d, Distances.To(s, qx, qy, qz));
                }
            }

            open = Vector256.ConditionalSelect(active, Distances.Min(open, d / (t * 0.12f)), open);
            t += Distances.Max(d, Vector256.Create(0.02f));
        }

        return Vector256.ConditionalSelect(Vector256.LessThan(open, Vector256.Create(0.05f)), Wide.Zero, open);
    }

    private static bool IsBeyond(in Solid s, Wide x, Wide y, Wide z, Wide limit)
    {
        x -= Vector256.Create(s.Middle.X);
        y -= Vector256.Create(s.Middle.Y);
        z -= Vector256.Create(s.Middle.Z);
        limit += Vector256.Create(s.Reach);
        return Vector256.GreaterThanOrEqualAll(x * x + y * y + z * z, limit * limit);
    }
}
