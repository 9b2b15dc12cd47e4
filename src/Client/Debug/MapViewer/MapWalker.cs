/*
 * Makes a character that wanders over the map for as long as the viewer runs. Make assembles the
 * object and puts it on a random free cell; Live then repeats finding a path, walking it point by
 * point and resting. Paths are in cells of the path finder and transforms in level units, so
 * CellsPerUnit converts between them: one cell is about 33 units wide.
 */
using System.Collections;
using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using static CharacterGo;

namespace Brightoak.Viewers;

/// <summary>A character that walks between points on the paths that battles would find for it.</summary>
public sealed class MapWalker : Component
{
    /// <summary>Cells of the path finder in a level unit.</summary>
    private const float CellsPerUnit = 0.03f;

    /// <summary>Cells to keep away from walls.</summary>
    private const int Room = 2;

    private CharacterRenderer _character = null!;
    private CharacterAsset _asset = null!;
    private AStar _pathFinder = null!;

    public static MapWalker Make(CharacterAsset asset, AStar pathFinder, Transform map)
    {
        var made = New(asset.typeId.ToString(), map);
        var walker = made.Add<MapWalker>();
        walker._asset = asset;
        walker._pathFinder = pathFinder;
        var body = New("Body", made.Transform).Add<SpriteDrawer>();
        body.SortingLayer = "Characters";
        walker._character = new CharacterRenderer(
            null,
            asset.typeId,
            null,
            made.Transform,
            asset.Def.Scale,
            body,
            CharacterShadow.Make(body),
            true,
            null
        );
        // The half moves the character from the cell's corner to its centre.
        walker.StandAt(walker.PickCell() + MathTools.Half);
        return walker;
    }

    protected override void OnStart() => Run(Live());

    /// <summary>
    /// The renderer is a plain object made in Make, so it has to be driven from here each frame.
    /// </summary>
    protected override void OnUpdate() => _character.Update();

    private IEnumerator Live()
    {
        while (true)
        {
            Take(AnimationId.Walk);
            foreach (var place in FindPath())
                yield return WalkTo(place);
            Take(AnimationId.Stand);
            yield return Wait.Seconds(Rng.Range(0.3f, 1.5f));
        }
    }

    /// <summary>
    /// Turns the position into a cell, for example x = 500 into 15, and heads for a random one.
    /// </summary>
    private Vec2[] FindPath()
    {
        var at = (Vec2)Transform.LocalPosition * CellsPerUnit;
        var path = _pathFinder.FindPath(new Vec2i((int)at.x, (int)at.y), PickCell(), Room, true, Object.Name);
        return _pathFinder.OptimizePathExperimental(path.points, Room, Room, 100);
    }

    /// <summary>
    /// Draws cells until one is far enough from walls, so the map must contain at least one such
    /// cell.
    /// </summary>
    private Vec2i PickCell()
    {
        while (true)
        {
            var cell = new Vec2i(Rng.Range(0, _pathFinder.Width), Rng.Range(0, _pathFinder.Height));
            if (_pathFinder.WallDist(cell.x, cell.y) >= Room)
                return cell;
        }
    }

    private IEnumerator WalkTo(Vec2 cell)
    {
        Vec2 from = Transform.LocalPosition,
            way = cell / CellsPerUnit - from;
        // A way shorter than one unit would give no useful direction to face.
        if (way.Length < 1)
            yield break;
        _character.SetAngle(MathF.Atan2(way.y, way.x) * MathTools.RadToDeg);
        for (var gone = 0f; gone < way.Length; gone += Clock.Delta * _asset.Def.WalkSpeed)
        {
            StandAt((from + way * (gone / way.Length)) * CellsPerUnit);
            yield return null;
        }
        // The loop stops short of the end, so the last step lands exactly on the point.
        StandAt(cell);
    }

    private void StandAt(Vec2 cell)
    {
        Transform.SetLocalGoXY(cell / CellsPerUnit);
        // The map itself lies further back.
        Transform.SetLocalZ(Transform.LocalPosition.z - 10);
    }

    private void Take(AnimationId pose)
    {
        // Without a table, or without this pose in it, an empty definition is used.
        var animation = _asset.Def.AnimationTable?.GetValueOrDefault(pose) ?? new AnimationDef();
        _character.SetPose(pose, animation, 1, true, false);
    }
}
