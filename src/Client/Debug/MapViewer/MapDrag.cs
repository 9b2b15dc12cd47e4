/*
 * Moves and zooms a map camera. MapViewer must call ShowStart right after adding the component,
 * because OnUpdate needs the map size stored there; both then place the view through MoveTo.
 */
using LevelData;

namespace Brightoak.Viewers;

/// <summary>Lets the pointer drag the camera over a map, up to its edges.</summary>
public sealed class MapDrag : Component
{
    private const float LeastWidth = 400;

    private Camera _camera = null!;
    private Vec2 _size,
        _dragged;
    private float _width;

    /// <summary>Centres the view on the players' spawn point.</summary>
    public void ShowStart(Map map)
    {
        _size = map.renderSize;
        _width = MathF.Min(map.renderSize.x, 1100);
        var start = map.teamSpawnInfo.Count > 0 && map.teamSpawnInfo[0].SpawnArea is { } area ? area.CalcCenter() : Vec2.Zero;
        MoveTo(start + new Vec2(0, 500));
    }

    protected override void OnWake() => _camera = Get<Camera>()!;

    protected override void OnUpdate()
    {
        // One wheel step up narrows the view by a tenth, from 1100 to 990.
        _width = Math.Clamp(_width * MathF.Pow(0.9f, Pointer.Wheel.y), LeastWidth, _size.x);
        Vec2 pointer = Pointer.Position;
        // The frame of the press is skipped, since the pointer may have jumped there. The factor
        // turns pixels into world units.
        Vec2 moved = Pointer.Held && !Pointer.Pressed ? (_dragged - pointer) * (_width / _camera.PixelWidth) : Vec2.Zero;
        _dragged = pointer;
        MoveTo((Vec2)Transform.LocalPosition + moved);
    }

    private void MoveTo(Vec2 place)
    {
        _camera.OrthoSize = _width / 2 / _camera.Aspect;
        var seen = new Vec2(_width / 2, _camera.OrthoSize);
        Transform.LocalPosition = new Vec3(Within(place.x, seen.x, _size.x), Within(place.y, seen.y, _size.y), Transform.LocalPosition.z);
    }

    /// <summary>
    /// With size 1000 and seen 300, the centre stays within 300 to 700; a map smaller than the view
    /// is centred.
    /// </summary>
    private static float Within(float place, float seen, float size) => size < 2 * seen ? size / 2 : Math.Clamp(place, seen, size - seen);
}
