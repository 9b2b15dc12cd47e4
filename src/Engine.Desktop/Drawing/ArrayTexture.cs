namespace Brightoak.Engine.Desktop;

/// <summary>A texture of one or more layers of the same size, into which the renderer can also draw.</summary>
internal sealed unsafe class ArrayTexture : IDisposable
{
    private readonly bool _smooth;
    private readonly int _levels;
    private uint _id,
        _framebuffer;

    public ArrayTexture(int width, int height, int layers, bool smooth, int levels = 1)
    {
        Width = width;
        Height = height;
        _smooth = smooth;
        _levels = levels;
        uint framebuffer;
        Gl.GenFramebuffers(1, &framebuffer);
        _framebuffer = framebuffer;
        Allocate(layers);
        Clear();
    }

    public int Width { get; }
    public int Height { get; }
    public int Layers { get; private set; }

    public void Bind() => Gl.BindTexture(Gl.Texture2DArray, _id);

    /// <summary>Binds the first layer as the framebuffer for drawing and reading.</summary>
    public void BindAsTarget(int layer = 0, int level = 0)
    {
        Gl.BindFramebuffer(Gl.Framebuffer, _framebuffer);
        Gl.FramebufferLayer(Gl.Framebuffer, Gl.ColorAttachment, _id, level, layer);
    }

    public void Write(ReadOnlySpan<byte> pixels, int x, int y, int layer, int width, int height, int level = 0)
    {
        Bind();
        fixed (byte* p = pixels)
            Gl.TexSubImage3D(Gl.Texture2DArray, level, x, y, layer, width, height, 1, Gl.Rgba, Gl.UnsignedByte, p);
    }

    /// <summary>Appends uninitialized layers; the existing ones keep their pixels.</summary>
    public void Grow(int layers)
    {
        var (old, kept) = (_id, Layers);
        Allocate(layers);
        Gl.BindFramebuffer(Gl.Framebuffer, _framebuffer);
        for (var i = 0; i < kept * _levels; i++)
        {
            var (layer, level) = (i / _levels, i % _levels);
            Gl.FramebufferLayer(Gl.Framebuffer, Gl.ColorAttachment, old, level, layer);
            Gl.CopyTexSubImage3D(Gl.Texture2DArray, level, 0, 0, layer, 0, 0, Width >> level, Height >> level);
        }
        BindAsTarget();
        Gl.DeleteTextures(1, &old);
    }

    public void Clear()
    {
        Gl.Disable(Gl.ScissorTest);
        Gl.ClearColor(0, 0, 0, 0);
        for (var i = 0; i < Layers * _levels; i++)
        {
            BindAsTarget(i / _levels, i % _levels);
            Gl.Clear(Gl.ColorBit);
        }
    }

    public void Dispose()
    {
        uint id = _id,
            framebuffer = _framebuffer;
        Gl.DeleteTextures(1, &id);
        Gl.DeleteFramebuffers(1, &framebuffer);
        _id = 0;
        _framebuffer = 0;
    }

    private void Allocate(int layers)
    {
        uint id;
        Gl.GenTextures(1, &id);
        _id = id;
        Layers = layers;
        Bind();
        // Before the levels, or the driver guesses that there is only one and allocates everything twice.
        Gl.TexParameter(Gl.Texture2DArray, Gl.MaxLevel, _levels - 1);
        var filter = _smooth ? Gl.Linear : Gl.Nearest;
        Gl.TexParameter(Gl.Texture2DArray, Gl.MinFilter, _levels > 1 ? Gl.LinearOfNearestLevel : filter);
        Gl.TexParameter(Gl.Texture2DArray, Gl.MagFilter, filter);
        Gl.TexParameter(Gl.Texture2DArray, Gl.WrapS, Gl.ClampToEdge);
        Gl.TexParameter(Gl.Texture2DArray, Gl.WrapT, Gl.ClampToEdge);
        for (var level = 0; level < _levels; level++)
            Gl.TexImage3D(Gl.Texture2DArray, level, Gl.Rgba8, Width >> level, Height >> level, layers, 0, Gl.Rgba, Gl.UnsignedByte, null);
    }
}
