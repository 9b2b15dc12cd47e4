/*
 * Turns loose triangles, screen-width lines and sub-meshes into entries of the draw list. Each
 * method binds its texture first and gives up if that fails, then places points with Corner. Mesh
 * picks one of three ways: a reference to geometry on the GPU, a call of Line for each pair of
 * indices, or vertices copied from the mesh's arrays.
 */
namespace Brightoak.Engine;

// Triangles, lines and meshes.
public sealed partial class Painter
{
    /// <summary>
    /// Points, uv and colors run in parallel, so uv and colors need an entry for each point.
    /// </summary>
    public void Triangles(
        Texture? texture,
        ReadOnlySpan<Vec2> points,
        ReadOnlySpan<Vec2> uv,
        ReadOnlySpan<Color32> colors,
        ReadOnlySpan<ushort> triangles
    )
    {
        if (triangles.Length == 0 || !Bind(texture))
            return;
        if (IsClipped)
        {
            // Each triangle is cut alone, so a shared point is placed again for each use. One or
            // two leftover indices are ignored.
            for (var i = 0; i + 2 < triangles.Length; i += 3)
            {
                int a = triangles[i],
                    b = triangles[i + 1],
                    c = triangles[i + 2];
                AddTriangle(
                    Corner(points[a], uv[a], Tint(colors[a])),
                    Corner(points[b], uv[b], Tint(colors[b])),
                    Corner(points[c], uv[c], Tint(colors[c]))
                );
            }
            return;
        }
        _list.Use(_place.Id, _look.Blend);
        var corners = _list.Add(points.Length, triangles.Length, out var index, out var first);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = Corner(points[i], uv[i], Tint(colors[i]));
        // The caller's indices start at its own first point, but the list may already hold
        // vertices: with first at 100, index 2 becomes 102.
        for (var i = 0; i < index.Length; i++)
            index[i] = first + triangles[i];
    }

    /// <summary>A line whose width is given in pixels of the screen.</summary>
    public void Line(Vec2 from, Vec2 to, float pixels, Color32 color)
    {
        if (!Bind(null))
            return;
        var tint = Tint(color);
        Vertex a = Corner(from, Half, tint),
            b = Corner(to, Half, tint);
        // Perpendicular to the line and measured after the transform, so scaling doesn't change
        // the width. From (0, 0) to (10, 0) with 2 pixels, side is (0, 1) and the quad spans y
        // from -1 to 1.
        var side = new Vec2(a.Y - b.Y, b.X - a.X).Normalized * (pixels / 2);
        Span<Vertex> four = [a, b, b, a];
        for (var i = 0; i < 4; i++)
        {
            var sign = i < 2 ? -1 : 1;
            four[i].X += side.x * sign;
            four[i].Y += side.y * sign;
        }
        AddQuad(four);
    }

    /// <summary>One sub-mesh, with the material's own texture.</summary>
    internal void Mesh(Mesh mesh, int part)
    {
        if (!Bind(_look.MainTexture) || !IsInView(mesh.Bounds))
            return;
        // Geometry on the GPU can only be used by the device that holds it. The vertices stay
        // there, and the transform and texture place go along with the entry.
        if (mesh.OnGpu is { } uploaded && uploaded.Device == _device)
        {
            // Colours are multiplied by alpha below: red 0.8 at alpha 0.5 becomes 0.4. If
            // _look.Adds is set, alpha itself is passed as 0.
            var tint = _look.Tint;
            _list.AddMesh(
                _place.Id,
                _look.Blend,
                new DrawList.MeshPlace
                {
                    Id = uploaded.Part(part),
                    XX = _xx,
                    XY = _xy,
                    X0 = _x0,
                    YX = _yx,
                    YY = _yy,
                    Y0 = _y0,
                    U0 = _place.U0,
                    V0 = _place.V0,
                    U = _place.U,
                    V = _place.V,
                    Page = _place.Page,
                    Kind = _stamp.Kind,
                    Tint = new Color(tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, _look.Adds ? 0 : tint.a),
                }
            );
            return;
        }

        var (indices, isLines) = mesh.PartAt(part);
        // Parts that were only created to fill a gap in the numbering end here.
        if (indices.Length == 0)
            return;
        if (isLines)
        {
            for (var i = 0; i + 1 < indices.Length; i += 2)
            {
                // The first vertex of a pair colours the whole line, in white if the mesh has no
                // colour for it.
                var color = indices[i] < mesh.Colors.Length ? mesh.Colors[indices[i]] : s_white32;
                Line(mesh.Vertices[indices[i]], mesh.Vertices[indices[i + 1]], 1, color);
            }
            return;
        }
        _list.Use(_place.Id, _look.Blend);
        // All the mesh's vertices are added, even if this part uses few of them, so that its
        // indices fit after adding first.
        var corners = _list.Add(mesh.VertexCount, indices.Length, out var index, out var first);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = Corner(
                mesh.Vertices[i],
                i < mesh.Uv.Length ? mesh.Uv[i] : default,
                Tint(i < mesh.Colors.Length ? mesh.Colors[i] : s_white32)
            );
        for (var i = 0; i < index.Length; i++)
            index[i] = first + (uint)indices[i];
    }
}
