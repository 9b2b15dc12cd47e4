namespace Brightoak.Engine.Desktop;

/// <summary>A texture of one or more layers of the same size, into which the renderer can also draw.</summary>
internal sealed unsafe class ArrayTexture : IDisposable
{
    private readonly bool _smooth;
    private uint _id, _framebuffer;

    public ArrayTexture(int width, int height, int layers, bool smooth)
    {
        (Width, Height, _smooth) = (width, height, smooth);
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

    /// <summary>Makes the first layer the place that is drawn into and read from.</summary>
    public void BindAsTarget(int layer = 0)
    {
        Gl.BindFramebuffer(Gl.Framebuffer, _framebuffer);
        Gl.FramebufferLayer(Gl.Framebuffer, Gl.ColorAttachment, _id, 0, layer);
    }

    public void Write(ReadOnlySpan<byte> pixels, int x, int y, int layer, int width, int height)
    {
        Bind();
        fixed (byte* p = pixels) Gl.TexSubImage3D(Gl.Texture2DArray, 0, x, y, layer, width, height, 1, Gl.Rgba, Gl.UnsignedByte, p);
    }

    /// <summary>Adds layers behind the present ones, which keep their pixels.</summary>
    public void Grow(int layers)
    {
        var (old, kept) = (_id, Layers);
        Allocate(layers);
        Clear(kept);
        for (var i = 0; i < kept; i++)
        {
            Gl.FramebufferLayer(Gl.Framebuffer, Gl.ColorAttachment, old, 0, i);
            Gl.CopyTexSubImage3D(Gl.Texture2DArray, 0, 0, 0, i, 0, 0, Width, Height);
        }
        Gl.DeleteTextures(1, &old);
    }

    public void Clear(int firstLayer = 0)
    {
        Gl.Disable(Gl.ScissorTest);
        Gl.ClearColor(0, 0, 0, 0);
        for (var i = firstLayer; i < Layers; i++)
        {
            BindAsTarget(i);
            Gl.Clear(Gl.ColorBit);
        }
    }

    public void Dispose()
    {
        uint id = _id, framebuffer = _framebuffer;
        Gl.DeleteTextures(1, &id);
        Gl.DeleteFramebuffers(1, &framebuffer);
        (_id, _framebuffer) = (0, 0);
    }

    private void Allocate(int layers)
    {
        uint id;
        Gl.GenTextures(1, &id);
        (_id, Layers) = (id, layers);
        Bind();
        Gl.TexImage3D(Gl.Texture2DArray, 0, Gl.Rgba8, Width, Height, layers, 0, Gl.Rgba, Gl.UnsignedByte, null);
        var filter = _smooth ? Gl.Linear : Gl.Nearest;
        Gl.TexParameter(Gl.Texture2DArray, Gl.MinFilter, filter);
        Gl.TexParameter(Gl.Texture2DArray, Gl.MagFilter, filter);
        Gl.TexParameter(Gl.Texture2DArray, Gl.WrapS, Gl.ClampToEdge);
        Gl.TexParameter(Gl.Texture2DArray, Gl.WrapT, Gl.ClampToEdge);
    }
}
