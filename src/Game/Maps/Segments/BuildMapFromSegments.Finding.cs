/*
 * Cuts a template map into segments, the bands of rows from which a map is put together.
 * FindSegments drives the steps in a fixed order: FindBands finds the bands, FindSegment assigns
 * each visible object to one, ParseRule reads objects that carry text as JSON rules, and
 * AddVariants splits bands that have more than one rule. Segments whose weight is not above zero
 * are dropped last. Work and memory are charged to a LoadBudget on the way. The matrix helpers
 * place an object in the template and give the vertical extent by which it is matched to a band.
 */
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

// Reads the template: its bands, their rules and their content.
public static partial class BuildMapFromSegments
{
    /// <summary>
    /// Returns segments in no dependable order, each with a rule that is not null and weighs more
    /// than zero. Throws when the map has no tile layer.
    /// </summary>
    public static List<Segment> FindSegments(Proto.Tiled.Map srcMap, Action<string> logWarning, LoadBudget? budget = null)
    {
        budget ??= new LoadBudget();
        var segments = FindBands(srcMap, budget);
        var extraRules = new List<(Segment Segment, SegmentRule Rule)>();
        for (var layer = 0; layer < srcMap.Layers.Count; layer++)
        {
            foreach (var obj in srcMap.Layers[layer].ObjectGroup?.Objects ?? [])
            {
                // FindSegment walks the whole list, so an object costs as many units as there are
                // segments.
                budget.Spend("segments", segments.Count);
                if (obj.Invisible || FindSegment(segments, obj, srcMap.TileHeight) is not { } segment)
                    continue;
                // An object without text is content. One with text is a rule for its band and
                // stays out of the content, even if it fails to parse.
                if (obj.Text == "")
                    (segment.objectsPerLayerIndex[layer] ??= []).Add(obj);
                else if (ParseRule(obj.Text, segment, logWarning) is not { } rule)
                    continue;
                else if (segment.Rule is null)
                    segment.Rule = rule;
                else
                    extraRules.Add((segment, rule));
            }
        }
        // Has to wait until all layers are read, since it copies the content lists, and has to
        // precede the weight check so that variants are checked too.
        AddVariants(srcMap, segments, extraRules, budget);

        // Runs backwards because removal moves the last segment into the gap: that one has been
        // checked already, so none is skipped.
        for (var i = segments.Count - 1; i >= 0; i--)
        {
            segments[i].Rule ??= new SegmentRule();
            if (segments[i].Rule.Weight > 0)
                continue;
            EngineLog.Write(LogLevel.Log, $"Ignoring disabled segment {segments[i]}");
            segments.RemoveAtByMovingLast(i);
        }
        return segments;
    }

    /// <summary>From the unit square to the object's rectangle in the template.</summary>
    public static Matrix4 GetMatrix(Proto.Tiled.Object obj)
    {
        // Without an area the scale stays 1, as a zero would flatten the matrix and leave it
        // without an inverse. With Y 64 and Height 32, an unrotated tile covers 64 - 32 = 32 to
        // 64, any other object 64 to 96.
        var scale = obj.Width != 0 && obj.Height != 0 ? new Vec3(obj.Width, obj.Height, 1) : Vec3.One;
        // A tile's origin is its lower edge; every other object's is its upper edge.
        return Matrix4.Trs(new Vec3(obj.X, obj.Y, 0), Rotation.FromDegrees(obj.Rotation), scale)
            * Matrix4.Translate(new Vec3(0, obj.Gid != 0 ? -1 : 0, 0));
    }

    public static Matrix4 GetInvertedMatrix(Proto.Tiled.Object obj) => GetMatrix(obj).Inverse;

    /// <summary>
    /// Overwrites whatever the caller passes in. An object with neither area nor polygon is a
    /// single point at its Y.
    /// </summary>
    public static void GetMinMaxY(Proto.Tiled.Object obj, ref float minY, ref float maxY)
    {
        minY = maxY = obj.Y;
        var matrix = GetMatrix(obj);
        if (obj.Width != 0 && obj.Height != 0)
        {
            minY = float.MaxValue;
            maxY = float.MinValue;
            // Rotation can make any corner the highest or lowest, so all four are tried: the two
            // bits of the counter give (0,0), (1,0), (0,1) and (1,1).
            for (var corner = 0; corner < 4; corner++)
                Widen(matrix, new Vec3(corner & 1, corner >> 1, 0), ref minY, ref maxY);
        }
        else if (obj.Polygon is { } polygon)
        {
            // The points are relative to the object's origin. The range starts at obj.Y, so it
            // includes that origin even if the points all lie to one side.
            for (var i = 0; i < polygon.X.Count; i++)
                Widen(matrix, new Vec3(polygon.X[i], polygon.Y[i], 0), ref minY, ref maxY);
        }
    }

    /// <summary>Runs of rows whose first tile is set.</summary>
    private static List<Segment> FindBands(Proto.Tiled.Map srcMap, LoadBudget budget)
    {
        // Only the first tile layer decides where bands begin and end.
        var layer = srcMap.Layers.FirstOrDefault(static layer => layer.TileLayer is not null) ?? throw new Error("no tile layers found");
        var tiles = layer.TileLayer.Tiles;
        var segments = new List<Segment>();
        Segment? open = null;
        for (var y = 0; y < srcMap.Height; y++)
        {
            // Looks at the first column only: values 5, 5, 0, 7 give the bands 0-2 and 3-4. An
            // empty row closes the band and belongs to none.
            if (tiles[y * (int)srcMap.Width] == 0)
            {
                open = null;
                continue;
            }
            if (open is null)
            {
                // Charged before the array with one slot per layer is allocated.
                budget.Spend("segments", 1, (long)IntPtr.Size * srcMap.Layers.Count);
                open = new Segment { Start = y, objectsPerLayerIndex = new List<Proto.Tiled.Object>?[srcMap.Layers.Count] };
                segments.Add(open);
            }
            // End is exclusive, so it moves on with each row that the band gains.
            open.End = y + 1;
        }
        return segments;
    }

    /// <summary>The segment that holds most of an object, or else the nearest one.</summary>
    private static Segment? FindSegment(List<Segment> segments, Proto.Tiled.Object obj, uint tileHeight)
    {
        float minY = 0,
            maxY = 0;
        GetMinMaxY(obj, ref minY, ref maxY);
        Segment? best = null;
        var mostCommon = float.MinValue;
        foreach (var segment in segments)
        {
            // With 16 pixels a row, bands 0-2 and 3-5 span 0-32 and 48-80. An object from 30 to 60
            // shares 2 and 12, so the second wins; one from 35 to 40 scores -3 and -8, so the
            // first does.
            float start = segment.Start * tileHeight,
                end = segment.End * tileHeight;
            // Below zero: how far it is away.
            var common =
                maxY < start ? maxY - start
                : minY > end ? end - minY
                : Math.Min(maxY, end) - Math.Max(minY, start);
            // Strictly greater, so the earlier band wins a tie. The result is null only when there
            // are no bands.
            if (common > mostCommon)
            {
                best = segment;
                mostCommon = common;
            }
        }
        return best;
    }

    /// <summary>
    /// Null means that the object sets no rule, and the caller then passes over it.
    /// </summary>
    private static SegmentRule? ParseRule(string text, Segment segment, Action<string> logWarning)
    {
        if (text.Trim() == "null")
            return null;
        try
        {
            // A rule that cannot be read costs a warning and not the whole load; its band may
            // still get a rule from another object.
            return JsonTools.DeserializeWithErrorParsing<SegmentRule>(text, "<unknown>");
        }
        catch (Exception exception)
        {
            logWarning($"failed to parse rules for segment at {segment.Start}-{segment.End}: {exception.Message}");
            return null;
        }
    }

    /// <summary>A segment with several rules yields one segment per rule, each with the objects that are meant for it.</summary>
    private static void AddVariants(
        Proto.Tiled.Map srcMap,
        List<Segment> segments,
        List<(Segment Segment, SegmentRule Rule)> extraRules,
        LoadBudget budget
    )
    {
        // Bands with a single rule do not come through here and keep all their objects, whatever
        // filter those name.
        foreach (var rulesOfSegment in extraRules.GroupBy(static extra => extra.Segment, static extra => extra.Rule))
        {
            var segment = rulesOfSegment.Key;
            foreach (var rule in rulesOfSegment)
            {
                segments.Add(
                    new Segment
                    {
                        Start = segment.Start,
                        End = segment.End,
                        Rule = rule,
                        objectsPerLayerIndex = Filter(srcMap, segment.objectsPerLayerIndex, rule.DebugName, budget),
                    }
                );
            }
            // Comes after the loop because the variants are filtered from the complete lists;
            // narrowing the segment's own first would lose their objects.
            segment.objectsPerLayerIndex = Filter(srcMap, segment.objectsPerLayerIndex, segment.Rule.DebugName, budget);
        }
    }

    /// <summary>
    /// Builds a new array of new lists and leaves the given ones alone, so variants can share the
    /// objects but not the lists. A layer without objects stays null.
    /// </summary>
    private static List<Proto.Tiled.Object>?[] Filter(
        Proto.Tiled.Map srcMap,
        List<Proto.Tiled.Object>?[] objectsPerLayer,
        string variant,
        LoadBudget budget
    )
    {
        budget.Spend("segments", objectsPerLayer.Length, (long)IntPtr.Size * objectsPerLayer.Length);
        return Array.ConvertAll(objectsPerLayer, objects => objects?.FindAll(IsMeant));

        bool IsMeant(Proto.Tiled.Object obj)
        {
            budget.Spend("segments", 1, IntPtr.Size);
            budget.SpendOnProperties(srcMap, obj.Properties);
            // The variant's own name is the fallback, so an object without the property is meant
            // for every variant.
            return srcMap.GetString(obj.Properties, "segmentfilter", variant, true) == variant;
        }
    }

    private static void Widen(in Matrix4 matrix, Vec3 point, ref float minY, ref float maxY)
    {
        var y = matrix.MultiplyPoint(point).y;
        minY = Math.Min(minY, y);
        maxY = Math.Max(maxY, y);
    }
}
