namespace Brightoak.Engine.Desktop;

/// <summary>Colour ramps: rows of 256 colours, indexed by brightness. Row 0 means no ramp.</summary>
internal sealed unsafe class RampTexture : IDisposable
{
    private readonly bool[] _used = new bool[256];
    private readonly uint _id;

    public RampTexture()
    {
        uint id;
        Gl.GenTextures(1, &id);
        _id = id;
        Bind();
        Gl.TexImage2D(Gl.Texture2D, 0, Gl.Rgba8, 256, 256, 0, Gl.Rgba, Gl.UnsignedByte, null);
        Gl.TexParameter(Gl.Texture2D, Gl.MinFilter, Gl.Linear);
        Gl.TexParameter(Gl.Texture2D, Gl.MagFilter, Gl.Linear);
        Gl.TexParameter(Gl.Texture2D, Gl.WrapS, Gl.ClampToEdge);
        Gl.TexParameter(Gl.Texture2D, Gl.WrapT, Gl.ClampToEdge);
        _used[0] = true;
    }

    public void Bind() => Gl.BindTexture(Gl.Texture2D, _id);

    public int Add(ReadOnlySpan<byte> colors)
    {
        var row = Array.IndexOf(_used, false);
        if (row < 0)
            return 0;
        _used[row] = true;
        Bind();
        fixed (byte* p = colors)
            Gl.TexSubImage2D(Gl.Texture2D, 0, 0, row, 256, 1, Gl.Rgba, Gl.UnsignedByte, p);
        return row;
    }

    public void Free(int row) => _used[row] = row == 0;

    public void Dispose()
    {
        var id = _id;
        Gl.DeleteTextures(1, &id);
    }
}
