namespace Brightoak.Engine.Desktop;

/// <summary>A texture of one or more layers of the same size, into which the renderer can also draw. Its pixels start undefined.</summary>
internal sealed unsafe class ArrayTexture : IDisposable
{
    private uint _id,
        _framebuffer;

    public ArrayTexture(int width, int height, int layers, bool smooth, int levels = 1)
    {
        Width = width;
        Height = height;
        uint id;
        Gl.GenTextures(1, &id);
        _id = id;
        Bind();
        // Before the levels, or the driver guesses that there is only one and allocates everything twice.
        Gl.TexParameter(Gl.Texture2DArray, Gl.MaxLevel, levels - 1);
        var filter = smooth ? Gl.Linear : Gl.Nearest;
        Gl.TexParameter(Gl.Texture2DArray, Gl.MinFilter, levels > 1 ? Gl.LinearOfNearestLevel : filter);
        Gl.TexParameter(Gl.Texture2DArray, Gl.MagFilter, filter);
        Gl.TexParameter(Gl.Texture2DArray, Gl.WrapS, Gl.ClampToEdge);
        Gl.TexParameter(Gl.Texture2DArray, Gl.WrapT, Gl.ClampToEdge);
        for (var level = 0; level < levels; level++)
            Gl.TexImage3D(Gl.Texture2DArray, level, Gl.Rgba8, width >> level, height >> level, layers, 0, Gl.Rgba, Gl.UnsignedByte, null);
    }

    public int Width { get; }
    public int Height { get; }

    public void Bind() => Gl.BindTexture(Gl.Texture2DArray, _id);

    /// <summary>Binds the first layer as the framebuffer for drawing and reading.</summary>
    public void BindAsTarget()
    {
        if (_framebuffer == 0)
        {
            uint framebuffer;
            Gl.GenFramebuffers(1, &framebuffer);
            _framebuffer = framebuffer;
        }
        Gl.BindFramebuffer(Gl.Framebuffer, _framebuffer);
        Gl.FramebufferLayer(Gl.Framebuffer, Gl.ColorAttachment, _id, 0, 0);
    }

    public void Write(ReadOnlySpan<byte> pixels, int x, int y, int layer, int width, int height, int level = 0)
    {
        Bind();
        fixed (byte* p = pixels)
            Gl.TexSubImage3D(Gl.Texture2DArray, level, x, y, layer, width, height, 1, Gl.Rgba, Gl.UnsignedByte, p);
    }

    /// <summary>Makes the first layer transparent.</summary>
    public void Clear()
    {
        BindAsTarget();
        Gl.Disable(Gl.ScissorTest);
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear(Gl.ColorBit);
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
}
