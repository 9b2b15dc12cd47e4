namespace LevelData.Tiled;

public static partial class BuildMapFromSegments
{
    /// <summary>How a segment may be used, written by the author as JSON into a text in the segment.</summary>
    public sealed class SegmentRule
    {
        public string DebugName = "noname";
        public double Weight = 100;

        /// <summary>Percentages of the map's height at which the segment must stand.</summary>
        public List<int>? BreakAt;

        /// <summary>What fits above: anything when there is no list, the end of the map when the list is empty.</summary>
        public List<string>? Top;

        /// <summary>What fits below: anything when there is no list, the start of the map when the list is empty.</summary>
        public List<string>? Bottom;
        public HashSet<string>? Tags;

        /// <summary>Makes it less likely that the same segment follows soon.</summary>
        public int LastPickedAtHeight;
    }

    /// <summary>A band of the template, from one row (inclusive) to another (exclusive), counted from the top.</summary>
    public sealed class Segment
    {
        public int Start;
        public int End;
        public SegmentRule Rule = null!;

        // The connectors at its edges, one bit each.
        public ulong TopMask;
        public ulong BottomMask;

        /// <summary>Null where the layer has no objects in the segment.</summary>
        public List<Proto.Tiled.Object>?[] objectsPerLayerIndex = [];

        public int Height => End - Start;

        public override string ToString() => $"\"{Rule.DebugName}\" (TiledY={Start}-{End - 1})";
    }

    /// <summary>A segment and its rows in the finished map.</summary>
    public sealed class SegmentPick(Segment segment)
    {
        public readonly Segment Segment = segment;
        public int DstStart;
        public int DstEnd;
    }

    /// <summary>A position in the map where only some segments are allowed: the start at 0, the end at 100.</summary>
    public sealed class Break(int breakAtPct)
    {
        public readonly int BreakAtPct = breakAtPct;
        public List<Segment> Segments = [];
    }
}
