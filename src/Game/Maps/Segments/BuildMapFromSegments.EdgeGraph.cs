using System.Numerics;

namespace LevelData.Tiled;

public static partial class BuildMapFromSegments
{
    /// <summary>What is known of the chains of segments that lead from one connector up to another.</summary>
    public struct Edge()
    {
        /// <summary>Without bound.</summary>
        public const ushort Inf = 30000;

        public ushort minNodes = Inf;
        public ushort maxNodes;
        public ushort minTiles = Inf;
        public ushort maxTiles;
        public ushort minBreaks = Inf;
        public ushort maxBreaks;

        public readonly bool Exists => maxNodes != 0;

        public void Update(in Edge e)
        {
            minNodes = Math.Min(minNodes, e.minNodes);
            maxNodes = Math.Max(maxNodes, e.maxNodes);
            minTiles = Math.Min(minTiles, e.minTiles);
            maxTiles = Math.Max(maxTiles, e.maxTiles);
            minBreaks = Math.Min(minBreaks, e.minBreaks);
            maxBreaks = Math.Max(maxBreaks, e.maxBreaks);
        }
    }

    /// <summary>
    /// The connectors of all segments and the paths between them. A set of connectors is a mask with one bit for each, the first two
    /// being the start and the end of the map.
    /// </summary>
    public sealed class EdgeGraph
    {
        public const int MaxNodes = 64;
        public const int StartNodeIndex = 0;
        public const int EndNodeIndex = 1;
        public const ulong StartNodeEdgeMask = 1ul << StartNodeIndex;
        public const ulong EndNodeEdgeMask = 1ul << EndNodeIndex;

        private readonly Dictionary<string, int> _nameToIndex = [];
        private readonly List<string> _indexToName = [];

        // From the row's node up to the column's.
        private Edge[,] _edges = new Edge[0, 0];

        public EdgeGraph()
        {
            AddNode("[start]");
            AddNode("[end]");
        }

        public int NodeCount => _indexToName.Count;

        /// <summary>Every connector but the start and the end: what a segment without named ones fits to.</summary>
        public ulong DefaultEdgeMask => ulong.MaxValue >> MaxNodes - NodeCount & ~(StartNodeEdgeMask | EndNodeEdgeMask);

        public int AddNode(string name)
        {
            if (_nameToIndex.TryGetValue(name, out var index))
                return index;
            _indexToName.Add(name);
            return _nameToIndex[name] = NodeCount - 1;
        }

        /// <summary>Where no segment names a connector they all share one.</summary>
        public void AddDefaultNode()
        {
            if (NodeCount == 2)
                AddNode("[any]");
        }

        public int GetNodeIndex(string name) => _nameToIndex[name];

        /// <summary>Joins each connector below a segment with each one above it.</summary>
        public void AddSegment(ulong bottomMask, ulong topMask, int tileHeight, bool isBreak)
        {
            for (var bottoms = bottomMask; bottoms != 0; bottoms &= bottoms - 1)
            {
                for (var tops = topMask; tops != 0; tops &= tops - 1)
                {
                    AddEdge(BitOperations.TrailingZeroCount(bottoms), BitOperations.TrailingZeroCount(tops), tileHeight, isBreak);
                }
            }
        }

        /// <summary>A segment that fits on top of itself can be repeated without end.</summary>
        public void AddEdge(int bottomEdgeIndex, int topEdgeIndex, int tileHeight, bool isBreak)
        {
            if (_edges.Length == 0)
                MakeEdges();
            var rows = (ushort)Math.Min(tileHeight, Edge.Inf);
            var repeats = bottomEdgeIndex == topEdgeIndex;
            _edges[bottomEdgeIndex, topEdgeIndex]
                .Update(
                    new Edge
                    {
                        minNodes = 1,
                        maxNodes = repeats ? Edge.Inf : (ushort)1,
                        minTiles = rows,
                        maxTiles = repeats ? Edge.Inf : rows,
                        minBreaks = isBreak ? (ushort)1 : (ushort)0,
                        maxBreaks =
                            !isBreak ? (ushort)0
                            : repeats ? Edge.Inf
                            : (ushort)1,
                    }
                );
        }

        /// <summary>Adds the paths that lead over several segments.</summary>
        public void Fill()
        {
            var count = _edges.GetLength(0);
            for (var changed = true; changed; )
            {
                changed = false;
                for (var i = 0; i < count; i++)
                {
                    for (var j = 0; j < count; j++)
                    {
                        var first = _edges[i, j];
                        if (!first.Exists)
                            continue;
                        for (var k = 0; k < count; k++)
                        {
                            if (_edges[j, k].Exists)
                                changed |= Join(first, _edges[j, k], ref _edges[i, k]);
                        }
                    }
                }
            }
        }

        /// <summary>What is known of the paths from any connector of one set to any of another. Sets with a common one are joined already.</summary>
        public Edge GetEdge(ulong topEdgeMask, ulong bottomEdgeMask)
        {
            var result = new Edge();
            if ((topEdgeMask & bottomEdgeMask) != 0)
                result.minNodes = result.minTiles = result.minBreaks = 0;
            foreach (var (from, to) in Pairs(topEdgeMask, bottomEdgeMask))
                result.Update(_edges[from, to]);
            return result;
        }

        public bool CanConnectWithoutBreaks(ulong topMask, ulong bottomMask)
        {
            if ((topMask & bottomMask) != 0)
                return true;
            foreach (var (from, to) in Pairs(topMask, bottomMask))
            {
                if (_edges[from, to].minBreaks == 0)
                    return true;
            }
            return false;
        }

        public bool CanConnectFromStart(ulong bottomMask) =>
            (bottomMask & StartNodeEdgeMask) != 0 || Pairs(StartNodeEdgeMask, bottomMask).Any();

        public bool CanConnectToEnd(ulong topMask) => (topMask & EndNodeEdgeMask) != 0 || Pairs(topMask, EndNodeEdgeMask).Any();

        public string EdgeMaskToNames(ulong mask) => string.Join(",", _indexToName.Where((_, i) => (mask >> i & 1) != 0));

        public void PrintGraph()
        {
            foreach (var (from, to) in Pairs(ulong.MaxValue, ulong.MaxValue))
            {
                var e = _edges[from, to];
                EngineLog.Write(
                    LogLevel.Log,
                    $"Edge: {_indexToName[from]}-{_indexToName[to]} : tiles:{e.minTiles}-{e.maxTiles}  "
                        + $"segments:{e.minNodes}-{e.maxNodes}  breaks:{e.minBreaks}-{e.maxBreaks}"
                );
            }
        }

        private void MakeEdges()
        {
            _edges = new Edge[NodeCount, NodeCount];
            for (var i = 0; i < NodeCount; i++)
            {
                for (var j = 0; j < NodeCount; j++)
                    _edges[i, j] = new Edge();
            }
        }

        /// <summary>Whether the chain adds anything to the path; a change of rows alone does not count.</summary>
        private static bool Join(in Edge first, in Edge second, ref Edge path)
        {
            var joined = path;
            joined.Update(
                new Edge
                {
                    minNodes = Sum(first.minNodes, second.minNodes),
                    maxNodes = Sum(first.maxNodes, second.maxNodes),
                    minTiles = Sum(first.minTiles, second.minTiles),
                    maxTiles = Sum(first.maxTiles, second.maxTiles),
                    minBreaks = Sum(first.minBreaks, second.minBreaks),
                    maxBreaks = Sum(first.maxBreaks, second.maxBreaks),
                }
            );
            var sameNodes = joined.minNodes == path.minNodes && joined.maxNodes == path.maxNodes;
            if (sameNodes && joined.minBreaks == path.minBreaks && joined.maxBreaks == path.maxBreaks)
                return false;
            path = joined;
            return true;
        }

        private static ushort Sum(ushort a, ushort b) => (ushort)Math.Min(a + b, Edge.Inf);

        /// <summary>All pairs between which there is a path.</summary>
        private IEnumerable<(int From, int To)> Pairs(ulong fromMask, ulong toMask)
        {
            var count = _edges.GetLength(0);
            for (var from = 0; from < count; from++)
            {
                if ((fromMask >> from & 1) == 0)
                    continue;
                for (var to = 0; to < count; to++)
                {
                    if ((toMask >> to & 1) != 0 && _edges[from, to].Exists)
                        yield return (from, to);
                }
            }
        }
    }
}
