using System.Diagnostics;

namespace Brightoak.Engine;

public sealed partial class UiCanvas
{
    private readonly CanvasContent _content = new();
    private int _collectedFor = -1;
    private int _preparedCount;

    internal override int Order => SortingOrder;

    /// <summary>What lies on the canvas may be on other layers than the canvas itself, and so be drawn by other cameras.</summary>
    internal override uint Layers => StandsAlone && Camera is not null ? uint.MaxValue : 0;

    /// <summary>
    /// Uploads the sprites and glyphs that a hidden canvas will need when it fills the view, for at most so long. Returns true once it has
    /// them all.
    /// </summary>
    public bool Prepare(TimeSpan time)
    {
        if (Camera is not { } camera || !EngineHost.Device.IsVisible)
            return true;
        var end = Stopwatch.GetTimestamp() + (long)(time.TotalSeconds * Stopwatch.Frequency);
        _collectedFor = -1;
        _content.Collect(this, evenIfHidden: true);
        _preparedCount = _content.PaintFrom(_preparedCount, DrawSystem.BeginUnseen(camera, Object.Rect.WorldBounds.Center), end);
        if (_preparedCount < _content.Count)
            return false;
        _preparedCount = 0;
        return true;
    }

    internal override void PaintEntry(Painter painter)
    {
        if (_collectedFor != DrawSystem.DrawnFrames)
        {
            _content.Collect(this);
            _collectedFor = DrawSystem.DrawnFrames;
        }
        if ((_content.Layers & painter.LayerMask) != 0)
            _content.Paint(painter);
    }

    /// <summary>Adds what lies under a point of the screen, front first.</summary>
    /// <param name="asPainted">
    /// Spares going through the whole canvas again if the last frame painted it. What has come since then is missed, so that only a pointer
    /// that hovers may ask for this.
    /// </param>
    internal void Hit(Vec2 screenPoint, List<PointerHit> into, bool firstOnly, bool asPainted)
    {
        if (Camera is not { } camera || !PixelRect.Contains(screenPoint))
            return;
        if (!asPainted || _collectedFor != DrawSystem.DrawnFrames)
        {
            _collectedFor = -1;
            _content.Collect(this, onlyHits: true);
        }
        _content.Hit(this, camera.ScreenToWorld(new Vec3(screenPoint.x, screenPoint.y, _planeDistance)), into, firstOnly);
    }
}
