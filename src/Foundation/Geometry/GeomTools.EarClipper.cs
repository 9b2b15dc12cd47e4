public static partial class GeomTools
{
    /// <summary>Triangulates a simple clockwise polygon by ear clipping, always taking the last ear.</summary>
    public struct EarClipper
    {
        private struct Vertex
        {
            /// <summary>
            /// Position in the caller's array, kept because each cut can move vertices to other
            /// slots.
            /// </summary>
            public int originalIndex;
            public Vec2 pos;
            /// <summary>
            /// Set for a convex or straight corner; to be an ear, its triangle must also be free of
            /// other corners.
            /// </summary>
            public bool earCandidate;
            public bool ear;
        }

        private readonly Vertex[] _vertices;
        private readonly int[] _triangles;
        private int _vertexCount,
            _triangleCount;

        public EarClipper(Vec2[] points)
        {
            if (points.Length < 3)
                throw new ArgumentOutOfRangeException(nameof(points), "An outline needs three points");
            _vertices = new Vertex[points.Length];
            _vertexCount = points.Length;
            // Each cut removes one corner, so n points give n - 2 triangles: 5 points fill 9
            // indices.
            _triangles = new int[3 * (points.Length - 2)];
            for (var i = 0; i < points.Length; i++)
                _vertices[i] = new Vertex { originalIndex = i, pos = points[i] };
            Run();
        }

        /// <summary>Three indices of the given points for each triangle, clockwise.</summary>
        public readonly int[] Triangles => _triangles;

        private void Run()
        {
            for (var i = 0; i < _vertexCount; i++)
                UpdateCandidate(i);
            // Needs a second pass, since UpdateEar reads the candidate flags of other corners.
            for (var i = 0; i < _vertexCount; i++)
                UpdateEar(i);
            while (_vertexCount > 3)
            {
                var last = _vertexCount - 1;
                while (last >= 0 && !_vertices[last].ear)
                    last--;
                if (last < 0)
                    throw new ArgumentOutOfRangeException("points", "The outline crosses itself or runs counter-clockwise");
                CutOff(last);
            }
            AddTriangle(0, 1, 2);
        }

        private void CutOff(int i)
        {
            // Has to come before the shift, while the slots still hold these three corners.
            AddTriangle(Before(i), i, After(i));
            _vertexCount--;
            Array.Copy(_vertices, i + 1, _vertices, i, _vertexCount - i);

            // The follower has moved into slot i, or is slot 0 if the last vertex was cut: cutting
            // slot 5 of 6 leaves 4 before and 0 after.
            int before = i == 0 ? _vertexCount - 1 : i - 1,
                after = i == _vertexCount ? 0 : i;
            // Just these two corners get a new neighbour, so the other flags are kept. Each
            // candidate flag must be renewed before its ear test reads it.
            UpdateCandidate(before);
            UpdateCandidate(after);
            UpdateEar(before);
            UpdateEar(after);
        }

        /// <summary>
        /// The area is positive for a right turn, such as 0.5 for (0, 0), (0, 1), (1, 1), and zero
        /// for a straight corner, which may be cut off too.
        /// </summary>
        private readonly void UpdateCandidate(int i) =>
            _vertices[i].earCandidate = Area(_vertices[Before(i)].pos, _vertices[i].pos, _vertices[After(i)].pos) >= 0;

        private readonly void UpdateEar(int i)
        {
            ref var vertex = ref _vertices[i];
            vertex.ear = false;
            if (!vertex.earCandidate)
                return;

            int before = Before(i),
                after = After(i);
            for (var other = 0; other < _vertexCount; other++)
            {
                // PointInTriangle counts edges as inside, so the triangle's own corners would
                // block every ear. Candidates can be skipped because in a simple outline a corner
                // inside the triangle means that a reflex one is inside as well.
                if (other == i || other == before || other == after || _vertices[other].earCandidate)
                    continue;
                if (PointInTriangle(_vertices[other].pos, _vertices[before].pos, vertex.pos, _vertices[after].pos))
                    return;
            }
            vertex.ear = true;
        }

        private void AddTriangle(int a, int b, int c)
        {
            _triangles[_triangleCount++] = _vertices[a].originalIndex;
            _triangles[_triangleCount++] = _vertices[b].originalIndex;
            _triangles[_triangleCount++] = _vertices[c].originalIndex;
        }

        private readonly int Before(int i) => i == 0 ? _vertexCount - 1 : i - 1;

        private readonly int After(int i) => i + 1 < _vertexCount ? i + 1 : 0;
    }
}
