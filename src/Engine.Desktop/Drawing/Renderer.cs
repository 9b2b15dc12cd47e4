namespace Brightoak.Engine.Desktop;

/// <summary>Draws the engine's lists with OpenGL into the window.</summary>
internal sealed unsafe class Renderer : IRenderDevice, IDisposable
{
    private readonly GameWindow _window;
    private readonly Pages _pages;
    private readonly ShaderProgram _shader = new(ShaderSource.Vertex, ShaderSource.Fragment);
    private readonly int _view,
        _axes,
        _origin,
        _texels,
        _meshTint,
        _meshMode;
    private readonly StreamBuffer _stream = new();
    private readonly RampTexture _ramps = new();
    private readonly Slots<ArrayTexture> _textures = new();
    private readonly Slots<StreamBuffer> _meshes = new();
    private readonly SideLight _sides = new();

    /// <param name="memory">Is released for the pages.</param>
    public Renderer(GameWindow window, HeapReserve memory)
    {
        _window = window;
        memory.Release();
        _pages = new Pages();
        _view = _shader.UniformLocation("view");
        _axes = _shader.UniformLocation("axes");
        _origin = _shader.UniformLocation("origin");
        _texels = _shader.UniformLocation("texels");
        _meshTint = _shader.UniformLocation("meshTint");
        _meshMode = _shader.UniformLocation("meshMode");
        Gl.UseProgram(_shader.Id);
        Gl.Uniform1i(_shader.UniformLocation("pages"), 0);
        Gl.Uniform1i(_shader.UniformLocation("ramps"), 1);
        Gl.UseProgram(0);
    }

    public bool IsVisible => true;
    public Vec2i ScreenSize => new(_window.Area.Width, _window.Area.Height);
    public int PageSize => Pages.Size;

    public string Description => $"{GlString(Gl.RendererName)}, {GlString(Gl.Vendor)}, OpenGL {GlString(Gl.Version)}";

    /// <summary>Only vendors' extensions tell it, and AMD's only tells how much is free.</summary>
    public int VideoMemoryMb => Math.Max(GlInteger(Gl.DedicatedVideoMemoryNvx), GlInteger(Gl.TextureFreeMemoryAti)) / 1024;

    public int PagesVersion => _pages.Version;

    /// <summary>The number of draw calls since the frame began.</summary>
    public int DrawCalls { get; private set; }

    public string Clipboard
    {
        get => _window.Clipboard;
        set => _window.Clipboard = value;
    }

    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height) => _pages.Add(pixels, width, height);

    public bool HasRoom(int width, int height) => _pages.HasRoom(width, height);

    public void Free(in Region region) => _pages.Free(region);

    public void TrimPages() => _pages.Trim();

    public int NewRamp(ReadOnlySpan<byte> colors) => _ramps.Add(colors);

    public void FreeRamp(int row) => _ramps.Free(row);

    public int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth)
    {
        var texture = new ArrayTexture(width, height, 1, smooth);
        if (pixels.Length > 0)
            texture.Write(pixels, 0, 0, 0, width, height);
        else
            texture.Clear();
        return _textures.Add(texture);
    }

    public void ChangeTexture(int id, ReadOnlySpan<byte> pixels) =>
        _textures[id].Write(pixels, 0, 0, 0, _textures[id].Width, _textures[id].Height);

    public void FreeTexture(int id) => _textures.Remove(id);

    public int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles)
    {
        var mesh = new StreamBuffer();
        fixed (int* indices = triangles)
            mesh.Fill(vertices, new ReadOnlySpan<uint>(indices, triangles.Length), Gl.StaticDraw);
        return _meshes.Add(mesh);
    }

    public void FreeMesh(int id) => _meshes.Remove(id);

    public void BeginFrame()
    {
        _pages.BeginFrame();
        DrawCalls = 0;
        _window.BindSurface();
        Gl.Disable(Gl.ScissorTest);
        Gl.ClearColor(0, 0, 0, 1);
        Gl.Clear(Gl.ColorBit);
        if (HasSides)
            DrawSides();
    }

    public void Draw(DrawList list)
    {
        var (left, bottom, up) = Aim(list);
        Gl.Viewport(left, bottom, list.Width, list.Height);
        if (list.Clear is { } color)
            Clear(left, bottom, list, color);
        if (list.RunCount == 0)
            return;

        if (list.IndexCount > 0)
            _stream.Fill(list.Vertices, list.Indices, Gl.StreamDraw);
        UseShader(list.Width, list.Height, up);
        foreach (ref readonly var run in list.Runs)
        {
            if (run.Mesh == 0 && run.IndexCount == 0)
                continue;
            if (run.Texture <= 0)
                _pages.Bind(run.Texture);
            else
                _textures[run.Texture].Bind();
            Gl.BlendFunc(
                run.Blend == Blend.Multiply ? Gl.TargetColor : Gl.One,
                run.Blend == Blend.Screen ? Gl.OneMinusSourceColor : Gl.OneMinusSourceAlpha
            );
            if (run.Mesh == 0)
                _stream.Draw(run.FirstIndex, run.IndexCount);
            else
                Draw(list.Meshes[run.Mesh - 1]);
            DrawCalls++;
        }
        Gl.BindVertexArray(0);
        Gl.UseProgram(0);
    }

    public byte[] Read(int texture)
    {
        var area = texture == 0 ? _window.Area : (Left: 0, Bottom: 0, _textures[texture].Width, _textures[texture].Height);
        if (texture == 0)
            _window.BindSurface();
        else
            _textures[texture].BindAsTarget();
        var pixels = new byte[area.Width * area.Height * 4];
        fixed (byte* p = pixels)
            Gl.ReadPixels(area.Left, area.Bottom, area.Width, area.Height, Gl.Rgba, Gl.UnsignedByte, p);
        _window.BindSurface();
        if (texture == 0)
            ToOpaqueFromTop(pixels, area.Width * 4);
        return pixels;
    }

    public void Present(int targetFrameRate)
    {
        if (HasSides)
        {
            _window.BindSurface();
            _sides.Read(_window.Area);
        }
        _window.Present(targetFrameRate);
    }

    public void Dispose()
    {
        _textures.Clear();
        _meshes.Clear();
        _sides.Dispose();
        _ramps.Dispose();
        _stream.Dispose();
        _pages.Dispose();
        _shader.Dispose();
    }

    private bool HasSides => _window is { IsHidden: false, Area.Left: > 0 };

    private void DrawSides()
    {
        var screen = _window.Area;
        Gl.Viewport(0, 0, _window.Width, screen.Height);
        UseShader(_window.Width, screen.Height, 1);
        Gl.BlendFunc(Gl.One, Gl.OneMinusSourceAlpha);
        _sides.Draw(screen, _window.Width);
        Gl.BindVertexArray(0);
        Gl.UseProgram(0);
    }

    /// <summary>Prepares for drawing in pixels of an area of this size.</summary>
    private void UseShader(int width, int height, int up)
    {
        Gl.Disable(Gl.ScissorTest);
        Gl.Disable(Gl.DepthTest);
        Gl.Disable(Gl.CullFace);
        Gl.Enable(Gl.BlendTest);
        Gl.UseProgram(_shader.Id);
        Gl.Uniform4f(_view, 2f / width, up * 2f / height, -1, -up);
        PlaceStream();
        Gl.ActiveTexture(Gl.Texture0 + 1);
        _ramps.Bind();
        Gl.ActiveTexture(Gl.Texture0);
    }

    /// <summary>
    /// Binds the render target. Textures are drawn upside down, so that their first row is the top one as in all other textures.
    /// </summary>
    private (int Left, int Bottom, int Up) Aim(DrawList list)
    {
        if (list.Target == 0)
        {
            _window.BindSurface();
            return (_window.Area.Left + list.Left, _window.Area.Bottom + list.Bottom, 1);
        }
        var texture = _textures[list.Target];
        texture.BindAsTarget();
        return (list.Left, texture.Height - list.Bottom - list.Height, -1);
    }

    private static void Clear(int left, int bottom, DrawList list, Color color)
    {
        Gl.Enable(Gl.ScissorTest);
        Gl.Scissor(left, bottom, list.Width, list.Height);
        Gl.ClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        Gl.Clear(Gl.ColorBit);
        Gl.Disable(Gl.ScissorTest);
    }

    private void Draw(in DrawList.MeshPlace place)
    {
        Gl.Uniform4f(_axes, place.XX, place.XY, place.YX, place.YY);
        Gl.Uniform2f(_origin, place.X0, place.Y0);
        Gl.Uniform4f(_texels, place.U, place.V, place.U0, place.V0);
        Gl.Uniform4f(_meshTint, place.Tint.r, place.Tint.g, place.Tint.b, place.Tint.a);
        Gl.Uniform2f(_meshMode, place.Page, place.Kind);
        var mesh = _meshes[place.Id];
        mesh.Draw(0, mesh.IndexCount);
        PlaceStream();
    }

    private void PlaceStream()
    {
        Gl.Uniform4f(_axes, 1, 0, 0, 1);
        Gl.Uniform2f(_origin, 0, 0);
        Gl.Uniform4f(_texels, 1, 1, 0, 0);
        Gl.Uniform4f(_meshTint, 1, 1, 1, 1);
        Gl.Uniform2f(_meshMode, 0, 0);
    }

    private static void ToOpaqueFromTop(byte[] pixels, int row)
    {
        Span<byte> all = pixels,
            kept = new byte[row];
        for (int low = 0, high = pixels.Length - row; low < high; low += row, high -= row)
        {
            all.Slice(low, row).CopyTo(kept);
            all.Slice(high, row).CopyTo(all[low..]);
            kept.CopyTo(all[high..]);
        }
        for (var i = 3; i < pixels.Length; i += 4)
            pixels[i] = 255;
    }

    /// <summary>The first of up to four values; 0 for a name that the driver doesn't know.</summary>
    private static int GlInteger(int name)
    {
        var values = stackalloc int[4] { 0, 0, 0, 0 };
        Gl.GetIntegerv(name, values);
        return values[0];
    }

    private static string? GlString(int name) => System.Runtime.InteropServices.Marshal.PtrToStringUTF8((nint)Gl.GetString(name));
}
