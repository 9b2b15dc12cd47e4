/*
 * Keeps a graph's samples as bytes, scaled to a peak, and uploads them as a texture for the graph
 * shader. Setup has to come first, since it creates the texture and material that the other steps
 * use. AddSample raises the peak if needed, then shifts the history by one and appends the new
 * sample. The stored bytes are shares of _peak, so the two have to change together.
 */
namespace Morrowen.DebugDraw;

/// <summary>A graph's history as a texture one texel high: red is the value, green the shadow's excess over it, both as shares of the peak.</summary>
public sealed class GraphDrawer : SubDrawerBase
{
    public float Timeout;

    private static readonly Color32 s_noSample = new(0, 0, 0);

    private Texture? _texture;
    private Color32[] _samples = [];
    private float _peak;
    private float _primaryMarking;
    private float _gridSpacing;
    private bool _adjustPeak;

    public Mesh Mesh { get; } = Quad.CreateQuadMesh();
    public Material? Material { get; private set; }

    public void Setup(int width, float initialPeak, Color color, float primaryMarking, float gridSpacing, bool adjustPeak)
    {
        _primaryMarking = primaryMarking;
        _gridSpacing = gridSpacing;
        _adjustPeak = adjustPeak;
        // A null texture differs from any width too, so the first call creates it; an equal width
        // reuses it and only the history is blanked.
        if (_texture?.Width != width)
        {
            Destroy(_texture);
            _texture = new Texture(width, 1) { Smooth = false };
            _samples = new Color32[width];
        }
        Array.Fill(_samples, s_noSample);
        _texture.SetPixels(_samples);
        Material ??= new Material("Morrowen/DebugDraw/GraphShader");
        Material.MainTexture = _texture;
        Material.Set("_BaseColor", color);
        SetPeak(initialPeak);
    }

    public void AddSample(float value, float shadowValue)
    {
        var highest = Math.Max(value, shadowValue);
        // With a grid spacing of 10, a highest value of 23 raises the peak to 30. Without
        // _adjustPeak, ToChannel cuts off at 255.
        if (_adjustPeak && highest > _peak)
            RaisePeak(_gridSpacing > 0 ? _gridSpacing * MathF.Ceiling(highest / _gridSpacing) : highest);
        _samples.AsSpan(1).CopyTo(_samples);
        _samples[^1] = new Color32(ToChannel(value), ToChannel(shadowValue - value), 0);
        _texture!.SetPixels(_samples);
    }

    protected override void DisposeInternal(bool disposing)
    {
        Release(Material, disposing, "Material was not destroyed");
        Release(_texture, disposing, "Texture was not destroyed");
        Release(Mesh, disposing, "Mesh was not destroyed");
    }

    private void RaisePeak(float peak)
    {
        // Red 200 at peak 60 becomes 100 at peak 120. This reads the old _peak, so SetPeak has to
        // come after it.
        foreach (ref var sample in _samples.AsSpan())
            sample = new Color32((byte)(_peak * sample.r / peak), (byte)(_peak * sample.g / peak), 0);
        SetPeak(peak);
    }

    private void SetPeak(float peak)
    {
        _peak = peak;
        Material!.Set("_Constants", new Color(0, 0, _primaryMarking / peak, _gridSpacing / peak));
    }

    /// <summary>
    /// At peak 60 a value of 30 gives 127, cut from 127.5; a shadow below the value gives 0.
    /// </summary>
    private byte ToChannel(float value) => (byte)Math.Clamp(value * 255 / _peak, 0, 255);
}
