/*
 * Ties a vertex buffer and an index buffer to one vertex array, whose attributes are described
 * once in the constructor. Fill replaces the contents of both buffers, and Draw takes triangles
 * from what was filled last. Both leave the vertex array bound.
 */
namespace Brightoak.Engine.Desktop;

/// <summary>A streaming vertex and index buffer on the GPU.</summary>
internal sealed unsafe class StreamBuffer : IDisposable
{
    private uint _layout,
        _vertices,
        _indices;

    public StreamBuffer()
    {
        uint layout,
            vertices,
            indices;
        Gl.GenVertexArrays(1, &layout);
        Gl.GenBuffers(1, &vertices);
        Gl.GenBuffers(1, &indices);
        _layout = layout;
        _vertices = vertices;
        _indices = indices;
        Gl.BindVertexArray(_layout);
        Gl.BindBuffer(Gl.ArrayBuffer, _vertices);
        // The vertex array remembers this binding, so Fill and Draw get the index buffer back by
        // binding the array.
        Gl.BindBuffer(Gl.ElementBuffer, _indices);
        // The position in the list is the location in the vertex shader, and the offsets are bytes
        // within Vertex, so all three must change together. Fraction maps bytes 0..255 to 0..1;
        // the fifth entry stays unscaled because the shader takes whole numbers for page and kind
        // from it.
        ReadOnlySpan<(int Size, int Type, bool Fraction, int Offset)> attributes =
        [
            (2, Gl.Float, false, 0),
            (2, Gl.Float, false, 8),
            (4, Gl.UnsignedByte, true, 16),
            (4, Gl.UnsignedByte, true, 20),
            (4, Gl.UnsignedByte, false, 24),
            (4, Gl.UnsignedByte, true, 28),
        ];
        for (uint i = 0; i < attributes.Length; i++)
        {
            var (size, type, fraction, offset) = attributes[(int)i];
            Gl.Attribute(i, size, type, (byte)(fraction ? 1 : 0), sizeof(Vertex), (void*)offset);
            Gl.EnableAttribute(i);
        }
        Gl.BindVertexArray(0);
    }

    public int IndexCount { get; private set; }

    /// <summary>Orphans the buffer before the upload, so that it doesn't wait for the previous frame.</summary>
    public void Fill(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<uint> indices, int usage)
    {
        Gl.BindVertexArray(_layout);
        // Unlike the index buffer, this binding isn't part of the vertex array and must be
        // renewed.
        Gl.BindBuffer(Gl.ArrayBuffer, _vertices);
        fixed (Vertex* v = vertices)
            Gl.BufferData(Gl.ArrayBuffer, (nint)vertices.Length * sizeof(Vertex), v, usage);
        fixed (uint* i = indices)
            Gl.BufferData(Gl.ElementBuffer, (nint)indices.Length * sizeof(uint), i, usage);
        IndexCount = indices.Length;
    }

    public void Draw(int firstIndex, int count)
    {
        Gl.BindVertexArray(_layout);
        // The last argument is an offset in bytes: index 6 starts at byte 24.
        Gl.DrawElements(Gl.Triangles, count, Gl.UnsignedInt, (void*)((nint)firstIndex * sizeof(uint)));
    }

    public void Dispose()
    {
        uint layout = _layout,
            vertices = _vertices,
            indices = _indices;
        Gl.DeleteVertexArrays(1, &layout);
        Gl.DeleteBuffers(1, &vertices);
        Gl.DeleteBuffers(1, &indices);
        // GL ignores the name 0 when deleting, so a second Dispose does nothing.
        _layout = 0;
        _vertices = 0;
        _indices = 0;
    }
}
