using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>An image. Without a display it has a size and a source; pixels are made when it is first drawn.</summary>
public class Texture : Asset
{
    private const int LargestSharedImage = 512 * 512;

    // Used within one upload only; all uploads happen on the main thread.
    private static byte[] s_uploadBuffer = [];

    private readonly Func<byte[]>? _source;
    private readonly Action<Span<byte>>? _write;
    private byte[]? _pixels;
    private bool _ownPage,
        _isTarget,
        _isBroken;
    private (Texture Alpha, Texture Whole)? _split;

    private IRenderDevice? _device;
    private int _pagesVersion,
        _ownId,
        _ramp;
    private Region _region;
    private TexturePlace _place;

    /// <summary><paramref name="source"/> produces premultiplied RGBA pixels, top row first; it may be called more than once.</summary>
    public Texture(int width, int height, Func<byte[]>? source = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Width = width;
        Height = height;
        _source = source;
    }

    /// <summary><paramref name="write"/> fills a buffer with such pixels, so that an upload leaves no garbage.</summary>
    public Texture(int width, int height, Action<Span<byte>> write)
        : this(width, height) => _write = write;

    public int Width { get; }
    public int Height { get; }

    /// <summary>False selects nearest-neighbour filtering. Such a texture is not put on the shared pages.</summary>
    public bool Smooth { get; init; } = true;

    /// <summary>The same image in pieces, which it owns. Quads are drawn from these, so that only what comes into view is uploaded.</summary>
    public TextureTile[] Tiles { get; init; } = [];

    internal int LastDrawnFrame { get; private set; }

    /// <summary>A texture from colours with straight alpha, top row first.</summary>
    public static Texture FromPixels(int width, int height, ReadOnlySpan<Color32> pixels, bool smooth = true)
    {
        var texture = new Texture(width, height) { Smooth = smooth };
        texture._pixels = texture.Premultiplied(pixels);
        return texture;
    }

    /// <summary>A PNG or JPEG, decoded when it is first drawn.</summary>
    public static Texture FromEncoded(byte[] encoded, string name = "")
    {
        if (!ImageHeader.TryReadSize(encoded, out var width, out var height))
            throw new InvalidDataException($"\"{name}\" is neither a PNG nor a JPEG image");
        // A large image would need a new page, which takes several times its memory.
        return new Texture(width, height, Decode) { Name = name, _ownPage = width * height > LargestSharedImage };

        byte[] Decode() =>
            EngineHost.Codec.Decode(encoded, out _, out _) ?? throw new InvalidDataException($"the image \"{name}\" is damaged");
    }

    /// <summary>What the screen shows now; complete at the end of the frame.</summary>
    public static Texture FromScreen() => new(Screen.Width, Screen.Height) { _pixels = EngineHost.Device.Read(0), _ownPage = true };

    /// <summary>A texture that cameras can draw into.</summary>
    public static Texture ForCamera(int width, int height) => new(width, height) { _isTarget = true };

    /// <summary>Replaces all pixels by colours with straight alpha, top row first.</summary>
    public void SetPixels(ReadOnlySpan<Color32> pixels)
    {
        if (_isTarget)
            throw new InvalidOperationException("cameras draw into this texture");
        _pixels = Premultiplied(pixels);
        if (_ownId != 0)
            _device!.ChangeTexture(_ownId, _pixels);
        else if (_device is not null)
            Forget();
        _ownPage = true;
    }

    /// <summary>All pixels with straight alpha, top row first.</summary>
    public Color32[] ReadPixels()
    {
        var colors = MemoryMarshal.Cast<byte, Color32>(Pixels()).ToArray();
        foreach (ref var c in colors.AsSpan())
        {
            if (c.a is 0 or 255)
                continue;
            int a = c.a,
                half = a / 2;
            c = new Color32(
                (byte)Math.Min((c.r * 255 + half) / a, 255),
                (byte)Math.Min((c.g * 255 + half) / a, 255),
                (byte)Math.Min((c.b * 255 + half) / a, 255),
                c.a
            );
        }
        return colors;
    }

    public byte[] EncodePng() => EngineHost.Codec.EncodePng(Pixels(), Width, Height);

    public byte[] EncodeJpeg(int quality = 85) => EngineHost.Codec.EncodeJpeg(Pixels(), Width, Height, quality);

    /// <summary>Uploads the pixels if necessary; false while there is nothing to draw.</summary>
    internal bool TryPlace(IRenderDevice device, out TexturePlace place)
    {
        if (_device != device || _ownId == 0 && _pagesVersion != device.PagesVersion)
            Send(device);
        LastDrawnFrame = DrawSystem.DrawnFrames;
        place = _place;
        return _place.U != 0;
    }

    /// <summary>Gives up the region on the shared pages until the next draw.</summary>
    internal void Evict()
    {
        PageEviction.Remove(this);
        if (_region.Width > 0 && _pagesVersion == _device!.PagesVersion)
            _device.Free(_region);
        _region = default;
        _pagesVersion = 0;
    }

    /// <summary>The device's id of the render target.</summary>
    internal int TargetId(IRenderDevice device)
    {
        if (!_isTarget)
            throw new InvalidOperationException($"the texture \"{Name}\" was not made for cameras");
        TryPlace(device, out _);
        return _ownId;
    }

    /// <summary>The ramp row made of this texture's colours, sampled along its longer side.</summary>
    internal byte RampRow(IRenderDevice device)
    {
        if (_ramp != 0 && _device == device)
            return (byte)_ramp;
        TryPlace(device, out _);
        var pixels = Pixels();
        Span<byte> row = stackalloc byte[256 * 4];
        for (var i = 0; i < 256; i++)
        {
            var at = Width >= Height ? Height / 2 * Width + i * Width / 256 : i * Height / 256 * Width + Width / 2;
            pixels.AsSpan(at * 4, 4).CopyTo(row[(i * 4)..]);
        }
        return (byte)(_ramp = device.NewRamp(row));
    }

    /// <summary>This texture's colours with the brightness of another as alpha.</summary>
    internal Texture WithAlpha(Texture alpha)
    {
        if (_split is { } known && known.Alpha == alpha)
            return known.Whole;
        Objects.DestroyNow(_split?.Whole);
        var whole = new Texture(Width, Height, () => Join(Pixels(), alpha)) { Name = Name };
        _split = (alpha, whole);
        return whole;
    }

    protected override void OnDestroyed()
    {
        Forget();
        Objects.DestroyNow(_split?.Whole);
        _split = null;
        _pixels = null;
        foreach (var tile in Tiles)
            Objects.DestroyNow(tile.Texture);
    }

    private byte[] Pixels()
    {
        if (_isTarget)
            return _ownId != 0 ? _device!.Read(_ownId) : new byte[Width * Height * 4];
        if (_pixels is not null)
            return _pixels;
        var made = _source?.Invoke() ?? new byte[Width * Height * 4];
        _write?.Invoke(made);
        return made.Length == Width * Height * 4
            ? made
            : throw new InvalidDataException($"the source of \"{Name}\" made {made.Length} bytes for {Width} x {Height} pixels");
    }

    private ReadOnlySpan<byte> PixelsToUpload()
    {
        if (_write is null || _pixels is not null)
            return Pixels();
        var length = Width * Height * 4;
        if (s_uploadBuffer.Length < length)
            s_uploadBuffer = new byte[length];
        var pixels = s_uploadBuffer.AsSpan(0, length);
        _write(pixels);
        return pixels;
    }

    private void Send(IRenderDevice device)
    {
        if (_isBroken || IsDestroyed)
            return;
        if (_device != device)
        {
            _ownId = 0;
            _ramp = 0;
            _region = default;
        } // they were the other device's
        _device = device;
        // A region from before the pages were cleared now belongs to others. Making room would free it.
        Evict();
        _pagesVersion = device.PagesVersion;
        try
        {
            if (_isTarget || _ownPage || !Smooth || Math.Max(Width, Height) + 8 > device.PageSize)
            {
                _ownId = device.NewTexture(Width, Height, _isTarget ? [] : PixelsToUpload(), Smooth);
                _place = new TexturePlace(_ownId, 0, 0, 1, 1, -1);
                return;
            }
            _region = PageEviction.Upload(device, PixelsToUpload(), Width, Height);
            var texel = 1f / device.PageSize;
            _place = new TexturePlace(
                _region.Texture,
                (byte)_region.Page,
                _region.X * texel,
                (_region.Y + _region.Height) * texel,
                _region.Width * texel,
                -_region.Height * texel
            );
            if (_region.Width == 0)
                _pagesVersion = 0; // the pages were full: try again
            else if (_write is not null)
                PageEviction.Add(this); // other sources may take longer than a frame
        }
        catch (Exception exception)
        {
            _isBroken = true;
            EngineLog.Write(exception, this);
        }
    }

    private void Forget()
    {
        if (_device is null)
            return;
        if (_ownId != 0)
            _device.FreeTexture(_ownId);
        Evict();
        if (_ramp != 0)
            _device.FreeRamp(_ramp);
        _device = null;
        _ownId = 0;
        _ramp = 0;
        _place = default;
    }

    private byte[] Premultiplied(ReadOnlySpan<Color32> pixels)
    {
        if (pixels.Length != Width * Height)
            throw new ArgumentException($"{pixels.Length} colours do not fill {Width} x {Height} pixels");
        var bytes = _pixels ?? new byte[pixels.Length * 4];
        var packed = MemoryMarshal.Cast<byte, uint>(bytes.AsSpan());
        for (var i = 0; i < pixels.Length; i++)
            packed[i] = Painter.Premultiply(pixels[i]);
        return bytes;
    }

    private byte[] Join(byte[] colors, Texture alpha)
    {
        byte[] joined = [.. colors],
            mask = alpha.Pixels();
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var a = mask[(y * alpha.Height / Height * alpha.Width + x * alpha.Width / Width) * 4];
                var at = (y * Width + x) * 4;
                for (var channel = 0; channel < 4; channel++)
                    joined[at + channel] = (byte)((joined[at + channel] * a + 127) / 255);
            }
        }
        return joined;
    }
}
