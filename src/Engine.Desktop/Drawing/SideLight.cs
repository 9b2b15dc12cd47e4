/*
 * Draws a strip of quads on each side of the screen, coloured by averages of the pixels near its
 * edges. Read stores the averages in _wanted; Draw moves _shown towards them and rebuilds the mesh
 * from it. Both are paced by _frame, which only Draw advances. The colour arrays hold the left
 * side's rows first, then the right side's. Draw binds its texture and mesh only, so the shader
 * and its uniforms must be set before.
 */
namespace Brightoak.Engine.Desktop;

/// <summary>
/// Fills what a wide window has beside the screen with a dim glow in the colours of the screen's edges. They are read once a second, and
/// the glow follows slowly.
/// </summary>
internal sealed unsafe class SideLight : IDisposable
{
    private const int Rows = 12;
    private const int FramesBetweenReads = 60;
    private const int FramesBetweenSteps = 3;
    private const float Step = 0.12f;

    /// <summary>The brightness beside the screen and at the window's edge.</summary>
    private const float Inner = 0.5f,
        Outer = 0.22f;

    /// <summary>
    /// One white pixel, so that the shader's product of texture and tint is the tint itself.
    /// </summary>
    private readonly ArrayTexture _white = new(1, 1, 1, false);
    private readonly StreamBuffer _mesh = new();
    private readonly Vertex[] _vertices = new Vertex[4 * (Rows + 1)];
    private readonly uint[] _indices = new uint[2 * 6 * Rows];
    private readonly Vec3[] _wanted = new Vec3[2 * Rows],
        _shown = new Vec3[2 * Rows];
    private byte[] _column = [];
    private int _frame;

    public SideLight()
    {
        _white.Write([255, 255, 255, 255], 0, 0, 0, 1, 1);
        for (uint i = 0, at = 0; i < 2 * Rows; i++)
        {
            // A side has 13 pairs of vertices for 12 quads, and i / Rows skips the pair that ends
            // the left side: quad 11 starts at vertex 22, quad 12 at 26.
            var first = 2 * (i + i / Rows);
            foreach (var corner in (ReadOnlySpan<uint>)[0, 1, 3, 0, 3, 2])
                _indices[at++] = first + corner;
        }
    }

    /// <summary>Draws with the renderer's shader, in pixels of the whole window.</summary>
    public void Draw((int Left, int Bottom, int Width, int Height) screen, int windowWidth)
    {
        // The first call finds 0 here, so the buffers are filled before anything is drawn from
        // them.
        if (_frame++ % FramesBetweenSteps == 0)
        {
            // Each step closes 12% of the gap: a gap of 100 becomes 88, then about 77.
            for (var i = 0; i < _shown.Length; i++)
                _shown[i] += (_wanted[i] - _shown[i]) * Step;
            Build(0, 0, screen.Left, screen.Height, Outer, Inner);
            Build(1, screen.Left + screen.Width, windowWidth, screen.Height, Inner, Outer);
            _mesh.Fill(_vertices, _indices, Gl.StreamDraw);
        }
        _white.Bind();
        _mesh.Draw(0, _indices.Length);
    }

    /// <summary>Looks at the finished frame now and then.</summary>
    public void Read((int Left, int Bottom, int Width, int Height) screen)
    {
        // The remainder 1 allows the first read right after the first Draw, not 60 frames later.
        if (_frame % FramesBetweenReads != 1)
            return;
        if (_column.Length != screen.Height * 4)
            _column = new byte[screen.Height * 4];
        // Both sides share _column, so the means of one must be taken before the other is read.
        // The columns lie one pixel inside the screen's edges.
        for (var side = 0; side < 2; side++)
        {
            fixed (byte* pixels = _column)
                Gl.ReadPixels(
                    screen.Left + (side == 0 ? 1 : screen.Width - 2),
                    screen.Bottom,
                    1,
                    screen.Height,
                    Gl.Rgba,
                    Gl.UnsignedByte,
                    pixels
                );
            // Multiplying before dividing leaves no gaps between rows: a height of 100 gives 0..8,
            // 8..16, 16..25 and so on.
            for (var row = 0; row < Rows; row++)
                _wanted[side * Rows + row] = Mean(screen.Height * row / Rows, screen.Height * (row + 1) / Rows);
        }
    }

    public void Dispose()
    {
        _white.Dispose();
        _mesh.Dispose();
    }

    private Vec3 Mean(int from, int to)
    {
        var sum = Vec3.Zero;
        for (var i = from; i < to; i++)
            sum += new Vec3(_column[4 * i], _column[4 * i + 1], _column[4 * i + 2]);
        // A screen lower than 12 pixels has empty rows; they become black instead of a division by
        // zero.
        return sum / Math.Max(1, to - from);
    }

    private void Build(int side, float left, float right, float height, float leftLight, float rightLight)
    {
        for (var i = 0; i <= Rows; i++)
        {
            // A vertex lies between two rows and takes their average; at both ends the clamping
            // picks the same row twice.
            var color = (_shown[side * Rows + Math.Max(0, i - 1)] + _shown[side * Rows + Math.Min(Rows - 1, i)]) / 2;
            var at = 2 * (side * (Rows + 1) + i);
            _vertices[at] = new Vertex
            {
                X = left,
                Y = height * i / Rows,
                Tint = Pack(color * leftLight),
            };
            _vertices[at + 1] = new Vertex
            {
                X = right,
                Y = height * i / Rows,
                Tint = Pack(color * rightLight),
            };
        }
    }

    /// <summary>
    /// Nothing is clamped, so each channel must be within 0..255. Means of bytes, scaled by less
    /// than 1, are.
    /// </summary>
    private static uint Pack(Vec3 color) => (uint)color.x | (uint)color.y << 8 | (uint)color.z << 16 | 0xFF000000;
}
